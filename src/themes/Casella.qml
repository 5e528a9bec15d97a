import QtQuick
import QtQuick.Templates as T
import Zelvo

/// A check box.
T.CheckBox {
    id: casella

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Casella)

    implicitWidth: Math.min(contentItem.implicitWidth, Window.width - 48) // what the widest callout has
    implicitHeight: 48
    spacing: aspetto.spazio

    indicator: Spunta {
        controllo: casella
        aspetto: casella.aspetto
    }
    contentItem: TestoSpunta { controllo: casella }
}
