import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A radio button: one of those that share a parent.
T.RadioButton {
    id: scelta

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Scelta)

    implicitWidth: contentItem.implicitWidth
    implicitHeight: 48
    spacing: aspetto.spazio

    indicator: Spunta {
        controllo: scelta
        aspetto: scelta.aspetto
    }
    contentItem: TestoSpunta {
        controllo: scelta
    }
}
