import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property RipristinoView vista

    titolo: qsTrId("RIPRISTINO_TITLE")
    azioni: Attesa {
        width: 32
        height: 32
        colore: ZelvoTheme.aspetto(ZelvoTheme.Intestazione, pagina.stileIntestazione).testo
        running: pagina.vista.lavoro.isInCorso
    }

    Scorrimento {
        anchors.fill: parent
        margine: 12
        larghezzaMassima: 880
        spacing: 12

        Repeater {
            model: pagina.vista.azioni

            Carta {
                id: carta

                required property var modelData
                readonly property bool isLarga: width >= 640

                margine: 16

                Item {
                    width: parent.width
                    height: carta.isLarga ? Math.max(testo.height, tasto.height) : testo.height + 12 + tasto.height

                    Icona {
                        anchors.verticalCenter: testo.verticalCenter
                        nome: carta.modelData.icona
                        lato: 28
                        colore: carta.modelData.isPericolo ? ZelvoTheme.errorTextColor : ZelvoTheme.firstColor
                    }
                    Etichetta {
                        id: testo
                        x: 44
                        y: carta.isLarga ? (parent.height - height) / 2 : 0
                        width: (carta.isLarga ? tasto.x - 24 : parent.width) - x
                        text: carta.modelData.descrizione
                        wrapMode: Text.Wrap
                    }
                    Bottone {
                        id: tasto
                        objectName: carta.modelData.nome
                        x: parent.width - width
                        y: carta.isLarga ? (parent.height - height) / 2 : testo.height + 12
                        width: carta.isLarga ? 320 : parent.width
                        enabled: carta.modelData.isAttiva && !pagina.vista.lavoro.isInCorso
                        stile: ZelvoTheme.BOTTONE_SECONDARIO
                        colore: carta.modelData.isPericolo ? ZelvoTheme.errorTextColor : aspetto.testo
                        text: carta.modelData.titolo
                        Accessible.description: carta.modelData.descrizione
                        onClicked: pagina.vista.premi(carta.modelData.nome)
                    }
                }
            }
        }
    }
}
