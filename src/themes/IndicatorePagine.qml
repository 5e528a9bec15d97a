import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The dots that tell which of several pages is in view.
T.PageIndicator {
    id: indicatore

    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.IndicatorePagine)

    implicitWidth: contentItem.implicitWidth
    implicitHeight: 25
    spacing: aspetto.spazio
    delegate: Pelle {
        required property int index
        readonly property bool isCorrente: index === indicatore.currentIndex

        anchors.verticalCenter: parent.verticalCenter
        width: indicatore.aspetto.icona + (isCorrente ? 5 : 0)
        height: width
        figura: indicatore.aspetto.figura
        tinta: isCorrente ? indicatore.aspetto.scelto : indicatore.aspetto.riposo
    }
    contentItem: Row {
        spacing: indicatore.spacing

        Repeater {
            model: indicatore.count
            delegate: indicatore.delegate
        }
    }
}
