import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaWebView vista

    titolo: vista.titoloPagina || qsTrId("GEO_TITOLO_VIEW")
    azioni: [
        BottoneTestata {
            objectName: "btnMostra"
            icona: "visiblesi.png"
            descrizione: qsTrId("MAPPA_WEB_MOSTRA")
            onClicked: pagina.vista.mostra()
        },
        BottoneTestata {
            objectName: "btnNascondi"
            icona: "visibleno.png"
            descrizione: qsTrId("MAPPA_WEB_NASCONDI")
            onClicked: pagina.vista.nascondi()
        },
        BottoneTestata {
            objectName: "btnUrl"
            icona: "web2.png"
            descrizione: qsTrId("GEO_INDIRIZZO")
            onClicked: pagina.vista.chiediUrl()
        },
        BottoneTestata {
            objectName: "btnAzioni"
            icona: "menupallini.png"
            descrizione: qsTrId("MAPPA_WEB_AZIONI")
            onClicked: pagina.vista.apriAzioni()
        }
    ]

    RiquadroWeb {
        objectName: "browser"
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: piede.top }
        web: pagina.vista.web
    }
    BarraPiede {
        id: piede

        Row {
            objectName: "groupTesting"
            width: parent.width
            visible: pagina.vista.isPannelloTesting
            spacing: 12

            Icona {
                nome: "smile.png"
                lato: 35
                colore: ZelvoTheme.errorColor

                Icona {
                    id: verde
                    nome: "smile.png"
                    lato: 35
                    colore: ZelvoTheme.successColor
                    opacity: 0
                }
            }
            Etichetta {
                width: parent.width - 47
                height: 35
                text: pagina.vista.titoloPagina
            }
        }
        IntestazioneMappa {
            objectName: "groupInformazioni"
            visible: titolo !== ""
            icona: "info.png"
            titolo: pagina.vista.titoloPagina
            testo: titolo
        }
    }
    SequentialAnimation {
        id: lampo
        NumberAnimation { target: verde; property: "opacity"; to: 1; duration: 500 }
        NumberAnimation { target: verde; property: "opacity"; to: 0; duration: 500 }
    }
    Connections {
        target: pagina.vista
        function onTrattenuta() { lampo.restart() }
    }
}
