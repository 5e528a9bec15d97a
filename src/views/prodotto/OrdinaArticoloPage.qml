import QtQuick
import QtQuick.Templates as T
import Zelvo

/// Where there is room the article and its terms stand beside its units; else the units lie between the two.
Schermata {
    id: pagina

    required property OrdinaArticoloView vista
    property bool isAmpia: false
    /// What the user is writing while the card of the terms is made anew.
    property var scrittura: null
    readonly property int margine: isAmpia && height >= 600 ? 16 : 12
    readonly property int larghezza: Math.min(width - 2 * margine, 1180)
    readonly property int bordo: Math.floor((width - larghezza) / 2)
    readonly property int larghezzaLato: isAmpia ? Math.min(Math.floor(larghezza * 0.44), 480) : 0
    /// A turned phone has no height for a bar at its foot.
    readonly property bool isBassa: height < (isAmpia ? 480 : Math.max(0.6 * width, Math.min(width, 300)))

    titolo: qsTrId("ORDINA_ARTICOLO_TITLE")
    // Who just types means the first quantity. A letter does so too: without those that it begins with, a code would
    // pass for a quantity.
    Keys.onPressed: evento => {
        const fuoco = Window.activeFocusItem
        if (fuoco instanceof T.AbstractButton || fuoco instanceof TextInput || fuoco instanceof TextEdit
            || !/^[^\x00-\x20\x7f]$/.test(evento.text))
            return
        vista.prosegui(-1)
        const campo = Window.activeFocusItem as CampoDigitato
        evento.accepted = campo !== null
        if (campo)
            campo.comincia(evento.text)
    }
    azioni: [
        BottoneTestata {
            visible: pagina.isBassa && pagina.vista.conScheda
            enabled: !pagina.vista.invio.isInCorso
            horizontalPadding: 12
            icona: "mail2.png"
            text: qsTrId("CLIENTE_INVIA_SCHEDA")
            onClicked: pagina.vista.inviaScheda()
        },
        BottoneTestata {
            objectName: "conferma"
            visible: pagina.isBassa
            horizontalPadding: 12
            focusPolicy: Qt.TabFocus
            icona: "conferma.png"
            text: qsTrId("ORDINA_ARTICOLO_CONFERMA")
            onClicked: pagina.vista.salva()
        }
    ]
    onWidthChanged: {
        if (isAmpia === width >= 720)
            return
        if (!vista) { // the page is just being made
            isAmpia = !isAmpia
            return
        }
        Qt.inputMethod.commit() // the word that is still being composed goes along
        const campo = Window.activeFocusItem
        let nominato = campo
        while (nominato && !nominato.objectName)
            nominato = nominato.parent
        if (nominato && campo.selectedText !== undefined)
            scrittura = { campo: nominato.objectName, testo: campo.text, isScelto: campo.selectedText !== "" }
        vista.applicaDigitato()
        isAmpia = !isAmpia
        scrittura = null
        Qt.callLater(unita.portaFuoco) // when the rows have their new height
    }

    Loader {
        x: pagina.bordo - pagina.margine
        width: pagina.larghezzaLato + 2 * pagina.margine
        height: unita.height
        active: pagina.isAmpia
        sourceComponent: Scorrimento {
            margine: pagina.margine
            spacing: 12

            CartaArticolo {
                vista: pagina.vista
                latoImmagine: pagina.isBassa ? 72 : 140
            }
            CartaCondizioni {
                vista: pagina.vista
                Component.onCompleted: riprendi(pagina.scrittura)
            }
        }
    }
    ListView {
        id: unita

        readonly property Item fuoco: Window.activeFocusItem
        /// Where in a note the user writes.
        readonly property var riga: (fuoco as TextEdit)?.cursorRectangle
        property bool isInCima: true

        /// What has the focus stays in sight, also above a keyboard that comes up.
        function portaFuoco() {
            let dentro = fuoco
            while (dentro && dentro !== contentItem)
                dentro = dentro.parent
            const tasto = fuoco as Pulsante
            if (!dentro || (tasto && !tasto.visualFocus)) // a button must not move from under the finger
                return
            isInCima = false
            const parte = fuoco.mapToItem(contentItem, riga ?? Qt.rect(0, 0, 0, fuoco.height))
            const didascalia = Math.max(0, Math.min(32, height - parte.height)) // a turned phone's keyboard leaves no room
            const voluta = Math.min(parte.y - didascalia, Math.max(contentY, parte.y + parte.height + 16 - height))
            contentY = Math.max(originY, Math.min(voluta, originY + contentHeight - height))
        }

        objectName: "unita"
        x: pagina.bordo + (pagina.isAmpia ? pagina.larghezzaLato + pagina.margine : 0)
        width: pagina.bordo + pagina.larghezza - x
        height: parent.height - (barra.visible ? barra.height : 0)
        model: pagina.vista.righe
        spacing: 8
        clip: true
        // The rows that Tab leads to next are there at once, and whole: one that is made ahead, between frames, has no
        // place yet, and Tab would find it after the first.
        displayMarginBeginning: 320
        displayMarginEnd: 320
        cacheBuffer: 0
        currentIndex: -1
        keyNavigationEnabled: false
        boundsBehavior: Flickable.DragOverBounds
        onFuocoChanged: {
            portaFuoco()
            forceLayout()
            GiroTab.ordina(contentItem)
        }
        onRigaChanged: if (riga) Qt.callLater(portaFuoco) // the note grows with its lines
        onHeightChanged: portaFuoco()
        // The list would keep its first row in place, and lose the top of a header that is still growing.
        onOriginYChanged: if (isInCima) contentY = originY
        onMovementStarted: isInCima = false
        T.ScrollBar.vertical: BarraScorrimento { }

        header: Column {
            width: unita.width
            topPadding: pagina.margine
            bottomPadding: 8
            spacing: 12

            Loader {
                width: parent.width
                active: !pagina.isAmpia
                visible: active
                sourceComponent: CartaArticolo { vista: pagina.vista }
            }
            CartaVariante { varianti: pagina.vista.varianti }
            Item {
                width: parent.width
                height: Math.max(titolo.implicitHeight, comandi.height)

                Etichetta {
                    id: titolo
                    x: 4
                    width: comandi.x - 8
                    height: parent.height
                    stile: ZelvoTheme.TESTO_GRUPPO
                    text: qsTrId("FUORI_MAGAZZINO_QUANTITA") + (pagina.vista.righe.totale && ": " + pagina.vista.righe.totale)
                    Accessible.role: Accessible.Heading
                }
                // Touched, they leave the keyboard where it is: the Enter of the next quantity would press them again.
                Row {
                    id: comandi
                    anchors.right: parent.right
                    spacing: 8

                    Filtro {
                        objectName: "omaggio"
                        focusPolicy: Qt.TabFocus
                        visible: pagina.vista.conOmaggio
                        icona: "plus.png"
                        isIconaDopo: false
                        rightPadding: 12
                        text: qsTrId("ORDINA_ARTICOLO_OMAGGIO")
                        onClicked: pagina.vista.omaggio()
                    }
                    Filtro {
                        objectName: "doublePlus"
                        focusPolicy: Qt.TabFocus
                        visible: pagina.vista.conDoublePlus
                        icona: "doubleplus.png"
                        isIconaDopo: false
                        rightPadding: 12
                        text: qsTrId("ORDINA_ARTICOLO_AGGIUNGI_TUTTE")
                        onClicked: pagina.vista.righe.aggiungi(-1, 1)
                    }
                }
            }
            Paragrafo {
                padding: 4
                visible: unita.count === 0
                text: qsTrId(pagina.vista.varianti.isTestoLibero || pagina.vista.varianti.livelli ? "VARIANTE_NON_SELEZIONATA"
                                                                                                  : "AGGIUNTA_NO_ARTICOLO_ORDINABILE")
            }
        }
        delegate: RigaUnita {
            width: unita.width
            vista: pagina.vista
            onIngrandisci: (origine, immagine) => ingrandita.createObject(pagina, { origine: origine, immagine: immagine }).open()
        }
        footer: Column {
            width: unita.width
            topPadding: pagina.isAmpia ? 0 : 16
            bottomPadding: pagina.margine

            Loader {
                width: parent.width
                active: !pagina.isAmpia
                visible: active
                sourceComponent: CartaCondizioni {
                    vista: pagina.vista
                    Component.onCompleted: riprendi(pagina.scrittura)
                }
            }
        }
    }
    BarraPiede {
        id: barra
        visible: !pagina.isBassa
        larghezzaMassima: pagina.larghezza

        RigaPulsanti {
            x: parent.width - width
            width: pagina.isAmpia ? unita.width : parent.width

            BottoneAttesa {
                objectName: "inviaScheda"
                visible: pagina.vista.conScheda
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                text: qsTrId("CLIENTE_INVIA_SCHEDA")
                isInCorso: pagina.vista.invio.isInCorso
                onClicked: pagina.vista.inviaScheda()
            }
            Bottone {
                objectName: "conferma"
                focusPolicy: Qt.TabFocus // the save itself takes what is being typed, and stops when it is refused
                stile: ZelvoTheme.BOTTONE_PRIMARIO
                icona: "conferma.png"
                text: qsTrId("ORDINA_ARTICOLO_CONFERMA")
                onClicked: pagina.vista.salva()
            }
        }
    }

    Connections {
        target: pagina.vista
        function onRigaAggiunta() {
            unita.isInCima = false
            unita.forceLayout()
            unita.positionViewAtIndex(unita.count - 1, ListView.Contain)
        }
        function onRaggiunta(riga) {
            if (!unita.itemAtIndex(riga)) {
                unita.isInCima = false
                unita.positionViewAtIndex(riga, ListView.Contain)
                unita.forceLayout()
            }
            (unita.itemAtIndex(riga) as RigaUnita).campo.forceActiveFocus(Qt.TabFocusReason)
        }
    }
    Component {
        id: ingrandita

        Fumetto {
            id: fumetto

            property string immagine

            contentWidth: Math.floor(0.9 * Math.min(palco.width, palco.height))
            contentHeight: contentWidth
            height: implicitHeight
            padding: 0
            onClosed: destroy()

            ImmagineArticolo {
                anchors.fill: parent
                indirizzo: fumetto.immagine
                isRiempi: true
            }
        }
    }
}
