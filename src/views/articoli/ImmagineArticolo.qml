import QtQuick
import Zelvo

/// A picture of the company, read off the interface's thread at the size that it is drawn. A placeholder stands for one
/// that is on its way, missing or broken.
Item {
    id: immagine

    /// As GestoreImmaginiArticoli gives it.
    property string indirizzo
    /// It fills its place and is cut, where otherwise it is shown whole.
    property bool isRiempi: false
    /// Read so many times larger, to be zoomed into.
    property real ingrandimento: 1
    readonly property bool isPronta: figura.status === Image.Ready && figura.implicitWidth * figura.implicitHeight > 1
    /// The picture that was shown last, and its place when it came.
    readonly property var mostrata: ({ })

    // Read to the pixel it is copied, far quicker than it is scaled. In steps once its place changes, so that a window
    // that is being resized does not read it at each pixel.
    function arrotonda(lato: real): int {
        const isRidimensionata = mostrata.indirizzo === indirizzo && (mostrata.width !== width || mostrata.height !== height)
        const passo = isRidimensionata ? 64 : 1
        return Math.ceil(lato * ingrandimento / passo) * passo
    }

    Icona {
        anchors.centerIn: parent
        visible: !immagine.isPronta
        nome: "placeholder.png"
        lato: Math.min(immagine.width, immagine.height) < 120 ? 24 : 48
        colore: ZelvoTheme.lineColor
    }
    Image {
        id: figura
        anchors.fill: parent
        visible: immagine.isPronta
        asynchronous: true
        autoTransform: true
        fillMode: immagine.isRiempi ? Image.PreserveAspectCrop : Image.PreserveAspectFit
        sourceSize: Qt.size(immagine.arrotonda(immagine.width), immagine.arrotonda(immagine.height))
        source: immagine.width > 0 && immagine.height > 0 && FigureArticoli.arrivi >= 0
                ? FigureArticoli.getSorgente(immagine.indirizzo, immagine.isRiempi) : ""
        onStatusChanged: {
            if (status === Image.Ready && immagine.mostrata.indirizzo !== immagine.indirizzo)
                Object.assign(immagine.mostrata, { indirizzo: immagine.indirizzo, width: immagine.width, height: immagine.height })
        }
    }
}
