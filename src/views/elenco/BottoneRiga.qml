import QtQuick
import Zelvo

/// An icon button in a row. The Tab key comes to it only in the row that has the keyboard.
Bottone {
    required property Item rigaDi

    implicitWidth: 44
    focusPolicy: Qt.NoFocus // a touch must not end what is being typed in the search
    activeFocusOnTab: activeFocus || !rigaDi.ListView.view || rigaDi.ListView.isCurrentItem
}
