import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaPosizionaClienti vista
    readonly property int fase: vista.fase
    /// On a low screen the buttons stand beside the customer, and leave the room to the page.
    readonly property bool isBassa: height < 480 && width >= 640

    titolo: qsTrId("MAPPA_POSIZIONA_IL_CLIENTE")
    azioni: Etichetta {
        rightPadding: 12
        text: pagina.vista.avanzamento
        colore: ZelvoTheme.textOnFirstColor
    }
    onFaseChanged: {
        if (fase !== MappaPosizionaClienti.Uscita && fase !== MappaPosizionaClienti.Entrata)
            return
        scorrimento.stop()
        scorrimento.from = fase === MappaPosizionaClienti.Uscita ? 0 : width
        scorrimento.to = fase === MappaPosizionaClienti.Uscita ? -width : 0
        scorrimento.start()
    }

    Rectangle {
        id: fascia

        readonly property color fondo: color

        width: parent.width
        height: Math.max(72, cliente.height + 24)
        color: ZelvoTheme.cardColor

        Item {
            width: pagina.isBassa ? parent.width - pulsanti.width - 24 : parent.width
            height: parent.height
            clip: true

            IntestazioneMappa {
                id: cliente
                objectName: "groupCliente"
                x: 16
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width - 32
                icona: "map2.png"
                titolo: pagina.vista.denominazione
                testo: pagina.vista.indirizzo
                transform: Translate {
                    NumberAnimation on x {
                        id: scorrimento
                        running: false
                        duration: pagina.vista.durataScorrimento
                    }
                }
            }
        }
    }
    GroupListaVuota {
        anchors { topMargin: fascia.height; bottomMargin: piede.height }
        visible: pagina.fase === MappaPosizionaClienti.Ferma && !centrale.web.richiesta
        immagine: "map2.png"
        testoNiente: qsTrId("MAPPA_NON_SUPPORTATA")
    }
    RiquadroWeb {
        id: centrale
        objectName: "groupCentrale"
        anchors { left: parent.left; right: parent.right; top: fascia.bottom; bottom: piede.top }
        web: pagina.vista.web
    }
    BarraPiede {
        id: piede
        larghezzaMassima: 480

        Item {
            id: postoPulsanti
            width: parent.width
            height: pagina.isBassa ? 0 : pulsanti.height
        }
    }
    RigaPulsanti {
        id: pulsanti
        parent: pagina.isBassa ? fascia : postoPulsanti
        x: pagina.isBassa ? fascia.width - width - 12 : 0
        y: pagina.isBassa ? (fascia.height - height) / 2 : 0
        width: pagina.isBassa ? 300 : postoPulsanti.width

        Bottone {
            objectName: "btnSalta"
            enabled: pagina.fase === MappaPosizionaClienti.Ferma
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("MAPPA_POSIZIONA_SALTA")
            onClicked: pagina.vista.salta()
        }
        Bottone {
            objectName: "btnOk"
            enabled: pagina.fase === MappaPosizionaClienti.Ferma
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("MAPPA_POSIZIONA_OK")
            onClicked: pagina.vista.conferma()
        }
    }
}
