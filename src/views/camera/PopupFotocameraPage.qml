import QtQuick
import Zelvo

PaginaPopup {
    id: pagina

    required property PopupFotocamera popup

    width: schermo.width - 16
    height: schermo.height - 16
    padding: 12
    velo: ZelvoTheme.VELO_FITTO

    Rectangle {
        id: quadro
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: pulsanti.top; bottomMargin: 12 }
        color: ZelvoTheme.strongTextColor

        Mirino {
            anchors.fill: parent
            fillMode: Mirino.PreserveAspectFit // all that the photo will hold
        }
        Etichetta {
            anchors { fill: parent; margins: 24 }
            visible: pagina.popup.isGuasta
            text: qsTrId("CAMERA_ERRORE")
            color: ZelvoTheme.testoSu(quadro.color)
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
        Attesa {
            anchors.centerIn: parent
            running: pagina.popup.isScatto
        }
    }
    RigaPulsanti {
        id: pulsanti
        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        width: Math.min(parent.width, 480)

        BottoneAnnulla {
            popup: pagina.popup
            objectName: "annullaScatto"
        }
        Bottone {
            objectName: "otturatore"
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            icona: "camera.png"
            text: qsTrId("ORDINE_SCATTA_FOTO")
            onClicked: pagina.popup.scatta()
        }
    }
}
