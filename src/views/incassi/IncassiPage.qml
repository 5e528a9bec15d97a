import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property IncassiView vista

    titolo: qsTrId("INCASSI_TITLE")

    PaginaElenco {
        model: pagina.vista.visite
        delegate: RigaElenco {
            id: riga

            required property var voce
            required property int index

            objectName: "incasso" + index
            titolo: voce.data
            sottotitolo: voce.descrizione
            valore: voce.importo
            azioni: BottoneRiga {
                objectName: "elimina" + riga.index
                rigaDi: riga
                icona: "cestino.png"
                onClicked: pagina.vista.chiediElimina(riga.index)
            }
        }
        immagineVuota: "provvigioni.png"
        testoVuoto: qsTrId("INCASSI_VUOTI")
    }
}
