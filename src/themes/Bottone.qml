import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A button with a text, an icon, or both.
T.Button {
    id: bottone

    property int stile: ZelvoTheme.PREDEFINITO
    /// The icon's name in the atlas.
    property string icona
    property int latoIcona: 28
    property color colore: aspetto.testo
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Bottone, stile)

    implicitWidth: Math.max(48, leftPadding + misura.advanceWidth + (icona ? latoIcona + spacing : 0) + rightPadding + 8)
    implicitHeight: aspetto.altezza || 48
    padding: aspetto.margine
    horizontalPadding: aspetto.margineLati
    spacing: aspetto.spazio || 8
    scale: down ? aspetto.riduzione : 1
    // What a button does counts with the word that is still being composed.
    onPressed: Qt.inputMethod.commit()
    opacity: !enabled && Qt.colorEqual(aspetto.spento, aspetto.riposo) ? 0.45 : 1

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

        Fuoco {
            visible: bottone.visualFocus
        }
    }
    contentItem: Item {
        Row {
            id: riga
            x: bottone.aspetto.allineamento === Text.AlignLeft ? 0 : (parent.width - width) / 2
            height: parent.height
            spacing: bottone.spacing

            Icona {
                anchors.verticalCenter: parent.verticalCenter
                visible: bottone.icona
                nome: bottone.icona
                lato: bottone.latoIcona
                colore: bottone.colore
            }
            Text {
                id: testo
                width: Math.min(implicitWidth, bottone.availableWidth - x)
                height: parent.height
                visible: text
                text: bottone.text
                textFormat: Text.PlainText
                color: bottone.colore
                font.pixelSize: bottone.aspetto.carattere
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 12
                elide: Text.ElideRight
                verticalAlignment: Text.AlignVCenter
            }
        }
    }
}
