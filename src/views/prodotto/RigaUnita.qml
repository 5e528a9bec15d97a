import QtQuick
import Zelvo

/// One unit of the article that is being ordered: its caption and quantity, and below them its free goods and discount.
Rectangle {
    id: riga

    required property OrdinaArticoloView vista
    required property int index
    required property string testo
    required property string quantita
    required property string quantitaDaModificare
    required property bool conOmaggi
    required property string testoOmaggi
    required property string omaggio
    required property string omaggioDaModificare
    required property bool conSconto
    required property string sconto
    required property bool isOrdinata
    required property bool isSolaLettura
    required property string pallino
    required property string immagine
    readonly property RigheUnita righe: vista.righe
    readonly property color fondo: color
    readonly property int margine: width < 480 ? 12 : 16
    /// The caption stands above the quantity where larger letters would break it into many lines beside it.
    readonly property bool isSopra: righe.isVerticale || (width < 300 && conta.x - 8 - didascalia.x < 92)
    /// Where its quantity is typed.
    readonly property CampoDigitato campo: conta.campo

    signal ingrandisci(Item origine, string immagine)

    component Quantita: ContaQuantita {
        required property OrdinaArticoloView vista
        required property int posto
        property bool isOmaggio: false

        nome: (isOmaggio ? "omaggio" : "quantita") + posto
        conPulsanti: isPremibile || vista.righe.isBloccatoVisibile
        campo.width: Math.min(vista.righe.larghezzaQuantita, Math.floor(parent.width * (vista.righe.isVerticale ? 0.5 : 0.2)))
        campo.font.bold: isPremibile && campo.daModificare !== ""
        campo.onDigitato: testo => vista.righe.digita(posto, testo, isOmaggio)
        campo.onAccepted: vista.prosegui(posto)
        campo.onFinito: vista.applicaDigitato()
        onPremuto: verso => vista.righe.aggiungi(posto, verso, isOmaggio)
    }

    height: principale.height + omaggi.height + suoSconto.height
    radius: 12
    color: ZelvoTheme.cardColor
    border { width: isOrdinata ? 2 : 1; color: isOrdinata ? ZelvoTheme.firstColor : ZelvoTheme.lineColor }

    Item {
        id: principale

        readonly property real contenuto: riga.isSopra ? intestazione.height + 10 + conta.height
                                                       : Math.max(intestazione.height, conta.height)

        x: riga.margine
        width: riga.width - x - 10
        height: riga.righe.altezza ? Math.max(riga.righe.altezza, contenuto) : contenuto + 20

        Row {
            id: intestazione
            y: Math.floor((parent.height - (riga.isSopra ? principale.contenuto : height)) / 2)
            width: riga.isSopra ? parent.width : conta.x - 8
            spacing: 8

            Icona {
                anchors.verticalCenter: parent.verticalCenter
                visible: nome
                nome: riga.pallino
                lato: 14
            }
            Loader {
                anchors.verticalCenter: parent.verticalCenter
                active: riga.righe.conImmagini
                visible: active
                sourceComponent: Pulsante {
                    id: figura
                    objectName: "immagine" + riga.index
                    width: 44
                    height: 44
                    descrizione: qsTrId("COMANDO_INGRANDISCI")
                    activeFocusOnTab: false
                    contentItem: ImmagineArticolo { indirizzo: riga.immagine }
                    onClicked: if (riga.immagine) riga.ingrandisci(figura, riga.immagine)
                }
            }
            Etichetta {
                id: didascalia
                anchors.verticalCenter: parent.verticalCenter
                width: intestazione.width - x
                colore: ZelvoTheme.strongTextColor
                text: riga.testo
                wrapMode: Text.Wrap
                horizontalAlignment: riga.righe.isVerticale ? Text.AlignHCenter : Text.AlignLeft
            }
        }
        Quantita {
            id: conta
            x: riga.righe.isVerticale ? Math.floor((parent.width - width) / 2) : parent.width - width
            y: riga.isSopra ? intestazione.y + intestazione.height + 10 : Math.floor((parent.height - height) / 2)
            vista: riga.vista
            posto: riga.index
            isPremibile: !riga.isSolaLettura
            descrizione: riga.testo
            campo.mostrato: riga.quantita
            campo.daModificare: riga.quantitaDaModificare
        }
    }
    Loader {
        id: omaggi
        anchors { left: principale.left; right: principale.right; top: principale.bottom }
        active: riga.conOmaggi
        sourceComponent: Item {
            height: gratis.height + 10

            Etichetta {
                width: gratis.x - 12
                height: gratis.height
                text: riga.testoOmaggi
                fontSizeMode: Text.HorizontalFit
                horizontalAlignment: Text.AlignRight
            }
            Quantita {
                id: gratis
                x: conta.x
                vista: riga.vista
                posto: riga.index
                isPremibile: !riga.isSolaLettura
                isOmaggio: true
                descrizione: riga.testoOmaggi + " " + riga.testo
                campo.mostrato: riga.omaggio
                campo.daModificare: riga.omaggioDaModificare
            }
        }
    }
    Loader {
        id: suoSconto
        anchors { left: principale.left; right: principale.right; top: omaggi.bottom }
        active: riga.conSconto && riga.vista.condizioni.conSconto && riga.vista.condizioni.isScontoModificabile
        sourceComponent: Item {
            height: campoSconto.height + 10

            Etichetta {
                id: etichettaSconto
                width: campoSconto.x - 12
                height: campoSconto.height
                text: qsTrId("ORDINA_ARTICOLO_SCONTO_PERCENTUALE")
                horizontalAlignment: Text.AlignRight
            }
            CampoDigitato {
                id: campoSconto
                objectName: "sconto" + riga.index
                x: conta.x + conta.campo.x
                width: conta.campo.width
                height: 44
                horizontalAlignment: Text.AlignHCenter
                inputMethodHints: Qt.ImhPreferNumbers | Qt.ImhNoPredictiveText
                mostrato: riga.sconto
                Accessible.name: etichettaSconto.text + " " + riga.testo
                onDigitato: testo => riga.righe.digitaSconto(riga.index, testo)
                onAccepted: riga.vista.prosegui(riga.index)
                onFinito: riga.vista.applicaDigitato()
            }
        }
    }
}
