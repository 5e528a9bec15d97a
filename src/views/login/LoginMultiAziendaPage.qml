import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property LoginMultiAziendaView vista

    titolo: qsTrId("LOGIN_LOGINS_ATTIVI")

    PaginaElenco {
        larghezzaMassima: 640
        immagineVuota: "omino.png"
        testoVuoto: qsTrId("LOGIN_NESSUNO")
        model: pagina.vista.logins
        delegate: RigaElenco {
            id: riga

            required property var modelData
            required property int index

            objectName: "riga" + index
            titolo: modelData.descrizione
            immagine: modelData.logo
            icona: highlighted ? "conferma.png" : "agente.png"
            highlighted: index === pagina.vista.selezionato
            onClicked: pagina.vista.seleziona(index)
            azioni: BottoneRiga {
                objectName: "elimina"
                rigaDi: riga
                icona: "cestino.png"
                onClicked: pagina.vista.eliminaLogin(riga.index)
            }
        }
        piede: Bottone {
            objectName: "aggiungi"
            width: parent.width
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            icona: "plus.png"
            text: qsTrId("LOGIN_AGGIUNGI_LOGIN")
            onClicked: pagina.vista.aggiungiLogin()
        }
    }
}
