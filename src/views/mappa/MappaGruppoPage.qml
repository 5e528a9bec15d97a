import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaSelezionaGruppo vista

    titolo: qsTrId("MAPPA_SELEZIONA_GRUPPO")

    PaginaElenco {
        larghezzaMassima: 640
        model: pagina.vista.gruppi
        delegate: RigaElenco {
            required property string testo
            required property int index

            objectName: "gruppo" + index
            titolo: testo
            icona: "clienti.png"
            conFreccia: true
            onClicked: pagina.vista.scegli(testo)
        }
        immagineVuota: "clienti.png"
        testoVuoto: qsTrId("MAPPA_GRUPPI_ASSENTI")
    }
}
