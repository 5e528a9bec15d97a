import QtQuick
import Zelvo

/// The mark at the left of a row: its picture, or without one its icon or its letter.
Rectangle {
    id: segno

    property string iniziale
    property string icona
    property url immagine
    property color colore
    readonly property bool isImmagine: figura.status === Image.Ready

    width: 40
    height: 40
    radius: 20
    color: isImmagine ? ZelvoTheme.cardColor : icona ? Qt.alpha(colore, 0.12) : colore

    Etichetta {
        anchors.centerIn: parent
        visible: !segno.icona && !segno.isImmagine
        stile: ZelvoTheme.TESTO_TITOLO
        color: ZelvoTheme.testoSu(segno.colore)
        text: segno.iniziale
        Accessible.ignored: true
    }
    Icona {
        anchors.centerIn: parent
        visible: !segno.isImmagine
        nome: segno.icona
        colore: segno.colore
    }
    Image {
        id: figura
        anchors.fill: parent
        sourceSize { width: 40; height: 40 }
        fillMode: Image.PreserveAspectFit
        asynchronous: true
        source: segno.immagine
    }
}
