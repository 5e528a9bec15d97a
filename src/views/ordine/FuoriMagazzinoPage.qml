import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property FuoriMagazzinoView vista

    titolo: qsTrId("FUORI_MAGAZZINO_TITLE")

    PaginaScheda {
        conPulsanti: false

        Carta {
            GrigliaCampi {
                campi: pagina.vista.modulo.campi
            }
            Bottone {
                objectName: "aggiungi"
                x: parent.width - width
                width: parent.width < 560 ? parent.width : 240
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                icona: "plus.png"
                text: qsTrId("COMANDO_AGGIUNGI")
                onClicked: pagina.vista.aggiungi()
            }
        }
        Paragrafo {
            padding: 16
            visible: !righe.count
            text: qsTrId("FUORI_MAGAZZINO_NESSUNO")
            horizontalAlignment: Text.AlignHCenter
        }
        Repeater {
            id: righe
            model: pagina.vista.righe

            RigaElenco {
                id: riga

                required property var modelData
                required property int index

                objectName: "riga" + index
                width: parent.width
                titolo: modelData.sopra
                sottotitolo: modelData.sotto
                azioni: BottoneRiga {
                    objectName: "buttonElimina"
                    rigaDi: riga
                    icona: "cestino.png"
                    onClicked: pagina.vista.elimina(riga.index)
                }
            }
        }
    }
}
