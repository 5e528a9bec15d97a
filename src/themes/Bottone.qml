import QtQuick
import Zelvo

/// A button with a text, an icon, or both.
Pulsante {
    id: bottone

    property int stile: ZelvoTheme.PREDEFINITO
    /// The icon's name in the atlas.
    property string icona
    property int latoIcona: 24
    property bool isIconaDopo: false
    property color colore: aspetto.testo
    /// Down to this size its text shrinks where it lacks room.
    property int carattereMinimo: 10
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Bottone, stile)
    readonly property real postoIcona: icona ? latoIcona + (text ? spacing : 0) : 0
    /// What its text must be readable on; a text in the colour of the skin stands within an outline.
    readonly property color fondo: Qt.colorEqual(aspetto.riposo, aspetto.testo) ? "transparent" : aspetto.riposo

    implicitWidth: Math.max(48, leftPadding + Math.ceil(misura.advanceWidth) + postoIcona + rightPadding + 2)
    implicitHeight: aspetto.altezza || 48
    padding: aspetto.margine || aspetto.rientro
    horizontalPadding: aspetto.margineLati
    topInset: aspetto.rientro
    bottomInset: aspetto.rientro
    spacing: aspetto.spazio || 8
    scale: down ? aspetto.riduzione : 1
    opacity: !enabled && Qt.colorEqual(aspetto.spento, aspetto.riposo) ? 0.45 : 1
    descrizione: !text && ZelvoTheme.didascalia(icona) ? qsTrId(ZelvoTheme.didascalia(icona)) : ""

    TextMetrics {
        id: misura
        font: testo.font
        text: bottone.text
    }
    background: Pelle {
        figura: bottone.down ? bottone.aspetto.figuraPremuta : bottone.aspetto.figura
        tinta: !bottone.enabled ? bottone.aspetto.spento : bottone.down ? bottone.aspetto.premuto
             : bottone.checked ? bottone.aspetto.scelto : bottone.aspetto.riposo
        opacity: bottone.aspetto.opacita
        radius: bottone.stile === ZelvoTheme.PREDEFINITO ? 12 : 0
    }
    contentItem: Item {
        Row {
            x: bottone.aspetto.allineamento === Text.AlignLeft ? 0 : Math.round((parent.width - width) / 2)
            height: parent.height
            spacing: bottone.spacing
            layoutDirection: bottone.isIconaDopo ? Qt.RightToLeft : Qt.LeftToRight

            Icona {
                anchors.verticalCenter: parent.verticalCenter
                visible: bottone.icona
                nome: bottone.icona
                lato: bottone.latoIcona
                colore: bottone.colore
            }
            Etichetta {
                id: testo

                readonly property real posto: bottone.availableWidth - bottone.postoIcona
                /// Where the interface is enlarged, two words stand below each other rather than in tiny letters.
                readonly property bool isDoppio: bottone.carattereMinimo < aspetto.carattere && text.includes(" ")
                                                 && misura.advanceWidth * 12 > posto * font.pixelSize

                width: Math.min(Math.ceil(misura.advanceWidth) + 1, posto)
                height: parent.height
                visible: text
                text: bottone.text
                aspetto: bottone.aspetto
                colore: bottone.colore
                wrapMode: isDoppio ? Text.WordWrap : Text.NoWrap
                lineHeight: 1
                fontSizeMode: isDoppio ? Text.Fit : Text.HorizontalFit
                minimumPixelSize: bottone.carattereMinimo
                Accessible.ignored: true
            }
        }
    }
    Loader {
        anchors { fill: parent; topMargin: bottone.topInset; bottomMargin: bottone.bottomInset }
        active: bottone.visualFocus
        sourceComponent: Fuoco { radius: bottone.stile === ZelvoTheme.FLOATING_ACTION_BUTTON ? width / 2 : 12 }
    }
}
