import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ZelvoInfoView vista

    titolo: vista.nome

    PaginaModulo {
        spazio: 12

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
        Paragrafo {
            text: pagina.vista.nome
            stile: ZelvoTheme.TEXT_HEADER_2
            colore: ZelvoTheme.strongTextColor
            horizontalAlignment: Text.AlignHCenter

            // The service console's button, which nobody sees: the name and the logo above it.
            MouseArea {
                objectName: "btnTest"
                anchors { fill: parent; topMargin: -84 }
                Accessible.ignored: true
                onClicked: pagina.vista.apriConsole()
            }
        }
        Paragrafo {
            visible: text
            text: pagina.vista.indirizzo
            horizontalAlignment: Text.AlignHCenter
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
                width: parent.width
                visible: text
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                icona: modelData.icona
                text: modelData.testo
                onClicked: pagina.vista[modelData.azione]()
            }
        }
    }
}
