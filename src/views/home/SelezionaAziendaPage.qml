import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SelezionaAziendaView vista

    titolo: qsTrId("ORDINE_AZIENDA")

    PaginaElenco {
        larghezzaMassima: 640
        immagineVuota: "azienda.png"
        model: pagina.vista.aziende
        delegate: RigaElenco {
            required property string modelData
            required property int index

            objectName: "azienda" + index
            titolo: modelData
            icona: "azienda.png"
            conFreccia: true
            onClicked: pagina.vista.scegli(modelData)
        }
    }
}
