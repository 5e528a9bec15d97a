import QtQuick
import QtQuick.Templates as T

/// Keeps touches from what lies below it. A MouseArea would let the second of two quick taps through.
T.AbstractButton {
    focusPolicy: Qt.NoFocus
    Accessible.ignored: true
}
