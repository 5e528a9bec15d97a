import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property PickingOrdineView vista

    titolo: qsTrId("PICKING_ORDINE_TITLE")
    conIndietro: false
    azioni: [
        BottoneTestata {
            objectName: "annulla"
            horizontalPadding: 12
            text: qsTrId("ANNULLA")
            onClicked: pagina.vista.chiudi()
        },
        BottoneTestata {
            objectName: "completa"
            horizontalPadding: 12
            text: qsTrId("PICKING_ORDINE_COMPLETA")
            onClicked: pagina.vista.chiudi()
        }
    ]

    PaginaElenco {
        id: elenco

        model: pagina.vista.righe
        delegate: RigaElenco {
            id: riga

            required property int index
            required property string testo
            required property string foto
            required property bool isPresa

            objectName: "riga" + index
            altezzaMinima: 80
            titolo: testo
            immagine: foto
            icona: "articoli.png"
            coloreSegno: ZelvoTheme.faintColor
            highlighted: ListView.isCurrentItem
            onClicked: elenco.lista.currentIndex = index
            azioni: [
                BottoneRiga {
                    objectName: "conferma"
                    rigaDi: riga
                    icona: "conferma.png"
                    descrizione: qsTrId("PICKING_POPUP_CONFERMA")
                    onClicked: pagina.vista.setPresa(riga.index, !riga.isPresa)
                },
                BottoneRiga {
                    objectName: "modifica"
                    rigaDi: riga
                    icona: "edit.png"
                    onClicked: pagina.vista.modifica(riga.index)
                }
            ]

            Rectangle {
                objectName: "fascia"
                z: 1
                width: riga.isPresa ? riga.width : 0
                height: riga.height
                visible: width > 0
                radius: 8
                color: Qt.alpha(ZelvoTheme.firstColor, 0.15)

                Behavior on width {
                    enabled: !elenco.lista.moving // a row that is taken up for another line only shows its mark
                    NumberAnimation { duration: 500; easing.type: Easing.OutCubic }
                }
                MouseArea {
                    anchors.fill: parent
                    onClicked: pagina.vista.setPresa(riga.index, false)
                }
            }
        }
    }
}
