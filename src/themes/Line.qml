import QtQuick
import Zelvo

/// The thin line between the parts of a page.
Image {
    height: 1
    fillMode: Image.Stretch
    source: "image://icone/line.png/"
}
