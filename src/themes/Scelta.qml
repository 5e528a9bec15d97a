import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A radio button: one of those that share a parent.
T.RadioButton {
    id: scelta

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Scelta)

    implicitWidth: Math.min(contentItem.implicitWidth, Window.width - 48) // what the widest callout has
    implicitHeight: 48
    spacing: aspetto.spazio

    indicator: Spunta {
        controllo: scelta
        aspetto: scelta.aspetto
    }
    contentItem: TestoSpunta { controllo: scelta }
}
