import QtQuick
import QtQuick.Controls.Basic
import Zelvo

Schermata {
    id: pagina

    required property WelcomeView vista
    readonly property int altezzaFascia: Math.floor(Math.min(width, height) * (height < 480 ? 0.3 : 0.4))
    /// Not yet while the splash screen covers it.
    readonly property bool isInVista: enabled && StackView.status === StackView.Active

    header: null
    onIsInVistaChanged: if (isInVista) arrivo.start()

    /// A widget of the lower group, which fades in when its turn comes.
    component Comparsa: SequentialAnimation {
        id: comparsa

        required property int turno
        required property Item voce
        PauseAnimation { duration: comparsa.turno * 100 }
        NumberAnimation { target: comparsa.voce; property: "opacity"; to: 1; duration: 1200; easing.type: Easing.OutCubic }
    }

    Column {
        y: omino.discesa < 1 ? -height : fascia.height
        width: parent.width
        topPadding: pagina.height < 480 ? 4 : 24
        spacing: pagina.height < 480 ? 4 : 16

        Etichetta {
            id: benvenuto
            width: parent.width
            opacity: 0
            stile: ZelvoTheme.TEXT_HEADER_2
            text: qsTrId("WELCOME_BENVENUTO")
            horizontalAlignment: Text.AlignHCenter
        }
        Etichetta {
            id: catalogo
            width: parent.width
            opacity: 0
            stile: ZelvoTheme.TEXT_HEADER_1
            text: qsTrId("WELCOME_APP")
            colore: ZelvoTheme.firstColor
            font.bold: true
            horizontalAlignment: Text.AlignHCenter
        }
        Etichetta {
            id: testo
            x: (parent.width - width) / 2
            width: Math.min(parent.width - 64, 520)
            opacity: 0
            text: qsTrId("WELCOME_TESTO")
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
        Item {
            width: 1
            height: 8
        }
        Bottone {
            id: ok
            objectName: "ok"
            x: (parent.width - width) / 2
            width: Math.min(parent.width - 64, 320)
            opacity: 0
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("WELCOME_INIZIA")
            focus: true
            onClicked: pagina.vista.ok()
        }
    }
    Image {
        id: fascia

        property real discesa: 0 ///< from above the window to its place, wherever that is by then

        objectName: "fascia"
        y: (discesa - 1) * height
        width: parent.width
        height: pagina.altezzaFascia
        source: "image://icone/welcomebar.png/" + String(ZelvoTheme.firstColor).slice(1)
    }
    Image {
        id: omino

        property real discesa: 0

        anchors.horizontalCenter: parent.horizontalCenter
        y: discesa * (fascia.height * 0.2 + height) - height
        width: height * 0.83
        height: fascia.height * 0.6
        source: "image://icone/omino.png/"
    }

    SequentialAnimation {
        id: arrivo
        NumberAnimation { target: fascia; property: "discesa"; to: 1; duration: 400; easing.type: Easing.OutCubic }
        NumberAnimation { target: omino; property: "discesa"; to: 1; duration: 400; easing.type: Easing.OutBack }
        ParallelAnimation {
            Comparsa { turno: 0; voce: benvenuto }
            Comparsa { turno: 1; voce: catalogo }
            Comparsa { turno: 2; voce: testo }
            Comparsa { turno: 3; voce: ok }
        }
    }
}
