import QtQuick
import Zelvo

/// The header of a home: nothing leads back from there, so that the information has the place of the back button.
Pelle {
    id: intestazione

    required property HomeView vista
    readonly property Aspetto aspetto: ZelvoTheme.aspetto(ZelvoTheme.Intestazione, ZelvoTheme.HEADER_FIRST_COLOR)

    implicitHeight: aspetto.altezza
    figura: aspetto.figura
    tinta: aspetto.riposo

    Connections {
        property bool isPronta: false

        target: StackScreenNavigatorCatalogo.coperto ? null : intestazione.Window.window
        function onAfterSynchronizing() { isPronta = true } // the frame under way had no home on it
        function onFrameSwapped() {
            if (!isPronta)
                return
            enabled = false
            intestazione.vista.disegnata()
        }
    }
    Bottone {
        id: info
        objectName: "info"
        anchors.verticalCenter: parent.verticalCenter
        visible: intestazione.vista.isInfoVisibile
        icona: "info.png"
        latoIcona: 26
        colore: intestazione.aspetto.testo
        onClicked: intestazione.vista.apriInfo()
    }
    Etichetta {
        anchors { fill: parent; leftMargin: 56; rightMargin: 56 }
        text: intestazione.vista.titolo
        Accessible.role: Accessible.Heading
        colore: intestazione.aspetto.testo
        font.bold: true
        fontSizeMode: Text.HorizontalFit
        horizontalAlignment: Text.AlignHCenter
    }
    Bottone {
        objectName: "produttore"
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        visible: intestazione.vista.isProduttoreVisibile
        icona: intestazione.vista.figuraProduttore.toString() ? "" : "emailzelvo.png"
        latoIcona: 26
        colore: intestazione.aspetto.testo
        descrizione: qsTrId("COMANDO_PRODUTTORE")
        onClicked: intestazione.vista.apriProduttore()

        Image {
            anchors { fill: parent; margins: 8 }
            source: intestazione.vista.figuraProduttore
            sourceSize: Qt.size(96, 96)
            fillMode: Image.PreserveAspectFit
            asynchronous: true
        }
    }
}
