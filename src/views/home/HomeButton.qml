import QtQuick
import Zelvo

/// A tile with a picture and its name below. A finger that moves away does not open it.
Item {
    id: riquadro

    enum Tipo { TIPO_BANNER, TIPO_FOTO, TIPO_ICONA_MEDIA, TIPO_ICONA_PICCOLA }

    readonly property int tapThresold: 30
    readonly property var proporzioni: [0.2, 0.5, 0.8, 0.9]

    property int tipo: HomeButton.TIPO_ICONA_MEDIA
    property string text
    /// The picture's address, or the icon's name in the atlas.
    property string source
    readonly property bool isIcona: tipo >= HomeButton.TIPO_ICONA_MEDIA
    readonly property bool isBanner: tipo === HomeButton.TIPO_BANNER

    signal triggered

    implicitHeight: Math.round(width * proporzioni[tipo])
    activeFocusOnTab: !isBanner
    Accessible.role: isBanner ? Accessible.Graphic : Accessible.Button
    Accessible.name: text
    Accessible.onPressAction: if (!isBanner) triggered()
    Keys.onReturnPressed: if (!isBanner) triggered()
    Keys.onEnterPressed: if (!isBanner) triggered()
    Keys.onSpacePressed: if (!isBanner) triggered()

    Item {
        anchors.fill: parent
        scale: tocco.isPremuto ? 0.95 : 1
        Behavior on scale { NumberAnimation { duration: 80 } }

        Rectangle {
            anchors.fill: parent
            color: ZelvoTheme.firstColor
            opacity: riquadro.isIcona ? 0.8 : 1
        }
        Icona {
            x: (parent.width - lato) / 2
            y: (parent.height - striscia.height - lato) / 2
            visible: riquadro.isIcona
            nome: riquadro.isIcona ? riquadro.source : ""
            lato: Math.round(Math.min(riquadro.height / 2, riquadro.height - striscia.height - 12))
            colore: ZelvoTheme.textOnFirstColor
        }
        Image {
            anchors { fill: parent; bottomMargin: riquadro.isBanner ? 0 : striscia.height }
            source: riquadro.isIcona ? "" : riquadro.source
            sourceSize.width: Math.max(640, riquadro.width)
            fillMode: Image.PreserveAspectCrop
            asynchronous: true
        }
        Rectangle {
            id: striscia
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
            height: testo.height + 2
            visible: !riquadro.isBanner
            color: Qt.alpha(ZelvoTheme.firstColorDown, 0.7)

            Etichetta {
                id: testo
                anchors { left: parent.left; right: parent.right; leftMargin: 10; rightMargin: 10 }
                anchors.verticalCenter: parent.verticalCenter
                height: text ? 35 : 0
                text: riquadro.text
                color: ZelvoTheme.textOnFirstColor
                font.pixelSize: ZelvoTheme.fontSize2
                fontSizeMode: Text.HorizontalFit
            }
        }
        // Soft corners: what lies outside them takes the colour of the page.
        Rectangle {
            anchors { fill: parent; margins: -border.width }
            radius: 12 + border.width
            color: Qt.alpha(ZelvoTheme.backgroundColor, 0)
            border { width: 5; color: ZelvoTheme.backgroundColor }
        }
        Fuoco {
            visible: riquadro.activeFocus
        }
    }
    MouseArea {
        id: tocco

        property bool isPremuto: false
        property bool isTocco: false
        property point inizio

        function isVicino(punto) {
            return Math.hypot(punto.x - inizio.x, punto.y - inizio.y) < riquadro.tapThresold
                && punto.x > 0 && punto.y > 0 && punto.x < width && punto.y < height
        }

        anchors.fill: parent
        enabled: !riquadro.isBanner
        onPressed: mouse => {
            inizio = Qt.point(mouse.x, mouse.y)
            isPremuto = true
            isTocco = true
        }
        onPositionChanged: mouse => {
            isPremuto = isVicino(mouse)
            isTocco = isTocco && isPremuto
        }
        onReleased: mouse => {
            isPremuto = false
            if (isTocco && isVicino(mouse))
                riquadro.triggered()
        }
        onCanceled: isPremuto = false
    }
}
