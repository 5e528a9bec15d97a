import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property VisiteView vista

    titolo: qsTrId("BOTTONI_VISITE")
    azioni: AttesaTestata { lavoro: pagina.vista.lavoro }

    PaginaElenco {
        id: elenco
        model: pagina.vista.visite
        delegate: RigaElenco {
            id: riga

            required property var voce
            required property int index
            readonly property string stato: voce.isInviata ? qsTrId("VISITE_INVIATA") : qsTrId("VISITE_NON_INVIATA")

            objectName: "visita" + index
            leftPadding: segno.visible ? 20 : 0
            titolo: voce.data
            sottotitolo: voce.descrizione
            valore: voce.importo
            highlighted: ListView.isCurrentItem
            Accessible.description: sottotitolo + " " + valore + (segno.visible ? " " + stato : "")
            onClicked: elenco.lista.currentIndex = index
            azioni: [
                BottoneRiga {
                    objectName: "allegato" + riga.index
                    rigaDi: riga
                    icona: "allegati.png"
                    colore: riga.voce.isAllegato ? ZelvoTheme.firstColor : ZelvoTheme.faintColor
                    descrizione: qsTrId("ALLEGATI_TITLE")
                    onClicked: pagina.vista.apriAllegato(riga.index)
                },
                BottoneRiga {
                    objectName: "elimina" + riga.index
                    rigaDi: riga
                    visible: pagina.vista.isEliminabili
                    icona: "cestino.png"
                    onClicked: pagina.vista.chiediElimina(riga.index)
                }
            ]

            Icona {
                id: segno
                objectName: "stato" + riga.index
                x: 12
                anchors.verticalCenter: parent.verticalCenter
                visible: pagina.vista.isInviabili
                nome: riga.voce.isInviata ? "green.png" : "yellow2.png"
                lato: 14
            }
        }
        immagineVuota: "visite.png"
        testoVuoto: qsTrId("VISITE_VUOTE")
    }
}
