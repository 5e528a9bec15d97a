import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SelezionaRapportiView vista

    titolo: qsTrId("RAPPORTI_SELEZIONA")

    PaginaElenco {
        larghezzaMassima: 640
        model: pagina.vista.titoli
        delegate: RigaElenco {
            required property string modelData
            required property int index

            objectName: "rapporto" + index
            titolo: modelData
            icona: "rapporti.png"
            conFreccia: true
            onClicked: pagina.vista.scegli(index)
        }
        immagineVuota: "rapporti.png"
    }
}
