import QtQuick
import Zelvo

/// A text as wide as what it stands in, on as many lines as it needs.
Etichetta {
    width: parent.width
    wrapMode: Text.Wrap
}
