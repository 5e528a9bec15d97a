import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ClientiHomeView vista
    readonly property bool isBassa: height < 480

    header: IntestazioneHome {
        vista: pagina.vista
    }
    background: Rectangle {
        color: ZelvoTheme.backgroundColor
    }

    Scorrimento {
        id: area
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: contatti.top }
        margine: 12
        conBarraFissa: false
        conRiquadri: true

        Column {
            id: colonna

            readonly property bool isAmpia: area.width > 724 && pagina.vista.isOrdini
            /// The height of all tiles for a width of 1, when they lie side by side.
            readonly property real proporzione: pagina.vista.isBanner ? 0.62 : 0.42

            x: Math.floor((parent.width - width) / 2)
            width: Math.min(area.width - 24, isAmpia ? Math.max(700, (area.height - 60) / proporzione) : 720)
            spacing: 12

            HomeButton {
                id: banner
                width: parent.width
                height: implicitHeight
                visible: pagina.vista.isBanner
                tipo: HomeButton.TIPO_BANNER
                source: pagina.vista.figuraBanner

                Row {
                    anchors.centerIn: parent
                    visible: !banner.source
                    spacing: parent.height * 0.1

                    Icona {
                        nome: "logocatalogo.png"
                        lato: Math.round(pagina.vista.isBanner ? banner.height * 0.6 : 0)
                        colore: ZelvoTheme.textOnFirstColor
                    }
                    Etichetta {
                        height: parent.height
                        text: qsTrId("HOME_TITLE")
                        color: ZelvoTheme.textOnFirstColor
                        stile: ZelvoTheme.TEXT_HEADER_1
                        font.bold: true
                    }
                }
            }
            Grid {
                id: foto

                readonly property int larghezza: columns === 2 ? (width - spacing) / 2 : width

                width: parent.width
                columns: colonna.isAmpia ? 2 : 1
                spacing: 12

                HomeButton {
                    objectName: "goArticoli"
                    width: foto.larghezza
                    height: implicitHeight
                    tipo: HomeButton.TIPO_FOTO
                    source: pagina.vista.figuraCatalogo
                    text: qsTrId("BOTTONI_CATALOGO")
                    onTriggered: pagina.vista.apri(objectName)
                }
                HomeButton {
                    objectName: "goOrdini"
                    width: foto.larghezza
                    height: implicitHeight
                    visible: pagina.vista.isOrdini
                    tipo: HomeButton.TIPO_FOTO
                    source: pagina.vista.figuraOrdini
                    text: qsTrId("BOTTONI_ORDINI")
                    onTriggered: pagina.vista.apri(objectName)
                }
            }
            Grid {
                id: righe

                readonly property int medi: pagina.vista.rigaMedia.length
                readonly property int piccoli: pagina.vista.rigaPiccola.length
                readonly property bool isAffiancate: colonna.isAmpia && piccoli
                /// Of each tile, where all of them share a row.
                readonly property real larghezza: (width - 12 * (medi + piccoli - 1)) / (medi + piccoli)

                width: parent.width
                columns: isAffiancate ? 2 : 1
                spacing: 12

                RigaRiquadri {
                    id: media
                    width: righe.isAffiancate ? righe.medi * (righe.larghezza + spacing) - spacing : righe.width
                    riquadri: pagina.vista.rigaMedia
                    tipo: righe.isAffiancate ? HomeButton.TIPO_ICONA_PICCOLA : HomeButton.TIPO_ICONA_MEDIA
                    onScelto: evento => pagina.vista.apri(evento)
                }
                RigaRiquadri {
                    width: righe.isAffiancate ? righe.width - media.width - spacing : righe.width
                    riquadri: pagina.vista.rigaPiccola
                    tipo: HomeButton.TIPO_ICONA_PICCOLA
                    onScelto: evento => pagina.vista.apri(evento)
                }
            }
            Loader {
                anchors.horizontalCenter: parent.horizontalCenter
                active: pagina.isBassa && pagina.vista.iconeContatti.length > 0
                visible: active
                sourceComponent: barraContatti
            }
        }
    }
    // Below the tiles; where the window is low it goes after them and leaves them its room.
    Loader {
        id: contatti
        anchors { bottom: parent.bottom; horizontalCenter: parent.horizontalCenter }
        height: active ? 79 : 0
        active: !pagina.isBassa && pagina.vista.iconeContatti.length > 0
        sourceComponent: barraContatti
    }
    Component {
        id: barraContatti

        Row {
            topPadding: 12
            spacing: 24

            Repeater {
                model: pagina.vista.iconeContatti

                Bottone {
                    required property string modelData
                    required property int index

                    objectName: "contatto" + index
                    width: 55
                    height: 55
                    stile: ZelvoTheme.ROUND_SMALL_BUTTON
                    icona: modelData
                    latoIcona: 30
                    onClicked: pagina.vista.apriContatto(index)
                }
            }
        }
    }
}
