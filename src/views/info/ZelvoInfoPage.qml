import QtQuick
import QtQuick.Templates as T
import Zelvo

Schermata {
    id: pagina

    required property ZelvoInfoView vista

    titolo: vista.nome

    Flickable {
        anchors.fill: parent
        contentHeight: Math.max(height, colonna.height + 64)
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: BarraScorrimento { }

        Column {
            id: colonna
            anchors.centerIn: parent
            width: Math.min(parent.width - 48, 480)
            spacing: 12

            Image {
                anchors.horizontalCenter: parent.horizontalCenter
                width: pagina.vista.misuraLogo.width
                height: pagina.vista.misuraLogo.height
                visible: pagina.vista.logo.toString()
                source: pagina.vista.logo
                fillMode: Image.PreserveAspectFit
            }
            Item {
                width: parent.width
                height: 72
                visible: !pagina.vista.logo.toString()

                Icona {
                    anchors.centerIn: parent // the picture is square, what it shows is not
                    nome: "velmora.png"
                    lato: 240
                }
            }
            Etichetta {
                width: parent.width
                topPadding: 12
                text: pagina.vista.nome
                stile: ZelvoTheme.TEXT_HEADER_2
                font.bold: true
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
            }
            Etichetta {
                width: parent.width
                bottomPadding: 12
                visible: text
                text: pagina.vista.indirizzo
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
            }
            Icona {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: pagina.vista.isItalia
                nome: "italy.png"
                lato: 48
            }
            Repeater {
                model: [
                    { azione: "telefona", icona: "tel2.png", testo: pagina.vista.tel },
                    { azione: "scrivi", icona: "mail2.png", testo: pagina.vista.mail },
                    { azione: "apriSito", icona: "web2.png", testo: pagina.vista.sito },
                ]

                Bottone {
                    required property var modelData

                    objectName: modelData.azione
                    width: colonna.width
                    height: 52
                    visible: text
                    stile: ZelvoTheme.LONG_ROUND_BUTTON
                    icona: modelData.icona
                    text: modelData.testo
                    onClicked: pagina.vista[modelData.azione]()
                }
            }
        }
    }
}
