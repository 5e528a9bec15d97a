import QtQuick
import Zelvo

/// A large square button with its icon above its text.
Pulsante {
    id: riquadro

    /// ROUND_BIG_BUTTON or ROUND_BIG_CORNER_BUTTON, as the user likes them.
    required property int stile
    /// The icon's name in the atlas.
    required property string icona
    property int lato: 200
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Bottone, stile)
    readonly property color testo: sbiadito(aspetto.testo)

    /// Disabled, it fades into the page as one. Its opacity would let the ground shine through the caption.
    function sbiadito(colore) {
        return enabled ? colore : Qt.tint(ZelvoTheme.backgroundColor, Qt.alpha(colore, 0.45))
    }

    implicitWidth: lato
    implicitHeight: lato
    // Air between the tiles
    topInset: Math.round(lato * 0.035)
    bottomInset: topInset
    leftInset: topInset
    rightInset: topInset

    // Drawn, not a picture: it stays sharp at any size.
    background: Rectangle {
        radius: riquadro.stile === ZelvoTheme.ROUND_BIG_BUTTON ? width / 2 : 24
        color: riquadro.sbiadito(riquadro.down ? riquadro.aspetto.premuto : riquadro.aspetto.riposo)

        Fuoco {
            radius: riquadro.stile === ZelvoTheme.ROUND_BIG_BUTTON ? width / 2 : 24
            visible: riquadro.visualFocus
        }
    }
    contentItem: Item {
        Column {
            anchors.centerIn: parent
            width: parent.width * 0.74
            spacing: riquadro.lato * 0.04

            Icona {
                anchors.horizontalCenter: parent.horizontalCenter
                nome: riquadro.icona
                lato: Math.round(riquadro.lato * 0.34)
                colore: riquadro.testo
            }
            Etichetta {
                width: parent.width
                text: riquadro.text
                color: riquadro.testo
                font.pixelSize: Math.max(riquadro.aspetto.carattere, riquadro.lato * 0.08)
                fontSizeMode: Text.HorizontalFit
                horizontalAlignment: Text.AlignHCenter
                Accessible.ignored: true
            }
        }
    }
}
