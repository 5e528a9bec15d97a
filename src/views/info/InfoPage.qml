import QtQuick
import QtQuick.Templates as T
import Zelvo

Schermata {
    id: pagina

    required property InfoView vista

    titolo: qsTrId("INFORMAZIONI")

    Flickable {
        anchors.fill: parent
        contentHeight: Math.max(height, colonna.height + 64)
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }

        Column {
            id: colonna
            anchors.centerIn: parent
            width: Math.min(parent.width - 48, 560)
            spacing: 24

            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 112
                height: 112
                radius: 28
                color: ZelvoTheme.firstColor

                Icona {
                    anchors.centerIn: parent
                    nome: "logocatalogo.png"
                    lato: 72
                    colore: "white"
                }
            }
            Column {
                width: parent.width
                spacing: 8
                visible: pagina.vista.isContattiVisibili

                Etichetta {
                    width: parent.width
                    text: qsTrId("INFO_ABOUT1")
                    font.bold: true
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                }
                Etichetta {
                    width: parent.width
                    text: qsTrId("INFO_ABOUT2")
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                }
            }
            Etichetta {
                width: parent.width
                text: qsTrId("INFO_TESTO_LUNGO")
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
            }
            Column {
                width: parent.width
                spacing: 12
                visible: pagina.vista.isContattiVisibili

                Bottone {
                    objectName: "email"
                    width: parent.width
                    height: 52
                    stile: ZelvoTheme.LONG_ROUND_BUTTON
                    icona: "mail2.png"
                    text: pagina.vista.email
                    onClicked: pagina.vista.scrivi()
                }
                Bottone {
                    objectName: "sito"
                    width: parent.width
                    height: 52
                    stile: ZelvoTheme.LONG_ROUND_BUTTON_SECONDARY
                    icona: "web2.png"
                    text: pagina.vista.sito
                    onClicked: pagina.vista.apriSito()
                }
            }
        }
    }
}
