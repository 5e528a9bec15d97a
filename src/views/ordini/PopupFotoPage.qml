import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupFoto popup

    width: Math.floor(Math.min(schermo.width * 0.95, 600))
    spazio: 12
    closePolicy: opened ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose // not by the second touch of a double tap
    onAboutToHide: popup.close()
    pulsanti: [
        BottoneAnnulla { popup: pagina.popup },
        BottoneOk {
            objectName: "conferma"
            enabled: !pagina.popup.isInLettura
            onClicked: pagina.popup.conferma()
        }
    ]

    Rectangle {
        readonly property color fondo: color

        width: parent.width
        height: Math.max(96, Math.min(width, pagina.schermo.height - 200))
        radius: 8
        color: ZelvoTheme.lineColor

        Quadro {
            objectName: "foto"
            anchors.fill: parent
            immagine: pagina.popup.immagine
        }
        Column {
            anchors.centerIn: parent
            width: parent.width - 32
            visible: !pagina.popup.isImmagine && !pagina.popup.isInLettura
            spacing: 8

            Icona {
                anchors.horizontalCenter: parent.horizontalCenter
                nome: pagina.popup.messaggio ? "pdf.png" : "immagine.png"
                lato: 72
                colore: ZelvoTheme.faintColor
            }
            Paragrafo {
                visible: text
                text: pagina.popup.messaggio
                horizontalAlignment: Text.AlignHCenter
            }
        }
        Attesa {
            anchors.centerIn: parent
            running: pagina.popup.isInLettura
        }
        Loader {
            id: scelta
        }
    }
    RigaPulsanti {
        Bottone {
            objectName: "scatta"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            icona: "camera.png"
            text: qsTrId("ORDINE_SCATTA_FOTO")
            onClicked: pagina.popup.scatta()
        }
        Bottone {
            objectName: "ruota"
            visible: pagina.popup.isImmagine
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            icona: "reload.png"
            text: qsTrId("COMANDO_RUOTA")
            onClicked: pagina.popup.ruota()
        }
    }
    Connections {
        target: pagina.popup
        function onChiediFile() {
            scelta.source = ""
            scelta.setSource("SceltaFoto.qml", { popup: pagina.popup })
        }
    }
}
