import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A field for one line of text.
T.TextField {
    id: campo

    property int stile: ZelvoTheme.PREDEFINITO
    property bool inErrore: false
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.CampoTesto, stile)

    implicitWidth: 200
    implicitHeight: Math.max(48, contentHeight + topPadding + bottomPadding)
    padding: aspetto.margine
    leftPadding: aspetto.margineLati
    rightPadding: aspetto.margineLati
    color: aspetto.testo
    placeholderTextColor: "#b3b3b3"
    selectionColor: ZelvoTheme.firstColor
    selectedTextColor: "white"
    selectByMouse: true
    font.pixelSize: aspetto.carattere
    horizontalAlignment: aspetto.allineamento
    verticalAlignment: TextInput.AlignVCenter

    background: Pelle {
        figura: campo.aspetto.figura
        tinta: !campo.enabled ? campo.aspetto.spento : campo.inErrore ? campo.aspetto.errore
             : campo.activeFocus ? campo.aspetto.fuoco : campo.aspetto.riposo
        opacity: campo.aspetto.opacita
    }
}
