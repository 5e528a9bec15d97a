import QtQuick
import Zelvo

/// The search field of a list, for a bar in the colour of the header.
Item {
    id: barra

    required property SearchInput ricerca
    readonly property color colore: ZelvoTheme.textOnFirstColor
    /// Somebody is writing in it.
    readonly property alias isInUso: testo.activeFocus

    /// Begins a new search with what was typed elsewhere.
    function comincia(lettera: string) {
        testo.forceActiveFocus()
        ricerca.text = lettera
        testo.cursorPosition = testo.length // the same text would stay selected
    }

    component Tasto: Bottone {
        implicitWidth: 44
        implicitHeight: 44
        focusPolicy: Qt.TabFocus
        latoIcona: 22
        colore: ZelvoTheme.textOnFirstColor
    }

    implicitWidth: 320
    implicitHeight: 44

    Pelle {
        id: pillola

        /// Where the interface is enlarged, what is written needs the room of the lens. Enter searches too.
        readonly property bool conLente: width >= 150

        anchors { left: parent.left; right: lettori.left; verticalCenter: parent.verticalCenter }
        height: 35
        figura: testo.activeFocus ? "textfieldroundfocused.png" : "textfieldround.png"
        // It stands out from the bar on the side that is far from its text.
        tinta: Qt.alpha(ZelvoTheme.testoSu(barra.colore), testo.activeFocus ? 0.4 : 0.25)

        TextInput {
            id: testo
            objectName: "testoRicerca"
            anchors { fill: parent; leftMargin: pillola.conLente ? 44 : 12; rightMargin: svuota.visible ? 44 : 16 }
            clip: true
            activeFocusOnTab: true
            selectByMouse: true
            color: barra.colore
            selectionColor: barra.colore
            selectedTextColor: ZelvoTheme.firstColor
            inputMethodHints: Qt.ImhNoPredictiveText // each letter counts at once, not each word
            text: barra.ricerca.text
            font.pixelSize: ZelvoTheme.fontSize3
            verticalAlignment: TextInput.AlignVCenter
            Accessible.role: Accessible.EditableText
            Accessible.name: qsTrId("CERCA")
            Accessible.searchEdit: true
            // Held down it counts once: each search may order what it finds.
            Keys.onReturnPressed: evento => evento.accepted = evento.isAutoRepeat
            Keys.onEnterPressed: evento => evento.accepted = evento.isAutoRepeat
            Keys.onDownPressed: evento => { barra.ricerca.lascia(); evento.accepted = false } // to what that has found
            onTextEdited: barra.ricerca.text = text
            onAccepted: {
                barra.ricerca.cercaManuale()
                scudo.isToccato = false
                if (CodiceLetto.isCodice(text)) // the next one takes its place; a word may go on
                    selectAll()
            }
            onActiveFocusChanged: {
                scudo.isToccato = false
                if (!activeFocus)
                    barra.ricerca.lascia()
                else if (barra.ricerca.isDaSovrascrivere || CodiceLetto.isCodice(text))
                    selectAll()
            }
        }
        // Who touches the field before each scan means its next code, not a place within the last one. A second touch
        // puts the cursor there.
        Scudo {
            id: scudo

            property bool isToccato

            anchors.fill: testo
            visible: CodiceLetto.isCodice(testo.text)
                     && (!testo.activeFocus || (!isToccato && testo.selectedText === testo.text))
            onClicked: {
                testo.forceActiveFocus(Qt.MouseFocusReason)
                isToccato = true
            }
        }
        Etichetta {
            anchors.fill: testo
            visible: !testo.length && !testo.preeditText
            text: qsTrId("CERCA")
            colore: barra.colore
            opacity: 0.85
            fontSizeMode: Text.HorizontalFit
            Accessible.ignored: true
        }
        Tasto {
            objectName: "cercaManuale"
            anchors.verticalCenter: parent.verticalCenter
            visible: pillola.conLente
            icona: "cerca.png"
            onClicked: barra.ricerca.cercaManuale()
        }
        Tasto {
            id: svuota
            objectName: "svuota"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            visible: barra.ricerca.isX
            opacity: testo.length ? 1 : 0.5
            icona: "x.png"
            descrizione: qsTrId("COMANDO_SVUOTA")
            onClicked: barra.ricerca.svuota()
        }
    }
    Row {
        id: lettori
        anchors.right: parent.right
        leftPadding: barra.ricerca.isBarcode || barra.ricerca.isQr ? spacing : 0
        spacing: barra.ricerca.spazio

        Tasto {
            objectName: "leggiBarcode"
            visible: barra.ricerca.isBarcode
            icona: "barcode.png"
            onClicked: barra.ricerca.leggiBarcode()
        }
        Tasto {
            objectName: "leggiQr"
            visible: barra.ricerca.isQr
            icona: "qr.png"
            onClicked: barra.ricerca.leggiQr()
        }
    }
    Connections {
        target: barra.ricerca
        function onFuoco(isSeleziona) {
            testo.forceActiveFocus()
            if (isSeleziona)
                testo.selectAll()
        }
    }
}
