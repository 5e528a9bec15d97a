import QtQuick
import QtQuick.Templates as T
import Zelvo

PaginaPopup {
    id: pagina

    required property PopupTaglieColori popup
    readonly property var intestazioni: popup.intestazioni
    readonly property int colonne: intestazioni.length
    readonly property bool isAmpia: availableWidth >= 640
    readonly property bool isBassa: schermo.height < 480
    /// The letters are large, or the keyboard is up: what there is belongs to the colours.
    readonly property bool isMinima: schermo.height < 320
    /// A turned phone has no height for buttons below the quantity.
    readonly property bool isInRiga: isAmpia || (isBassa && availableWidth >= (isMinima ? 320 : 440))
    readonly property int altezzaRiga: isAmpia && !isBassa ? 60 : 48
    readonly property int cellaMinima: 45 // six sizes on a phone
    /// No colour's name breaks within a word while the sizes have room.
    readonly property int larghezzaColori: Math.max(popup.larghezzaColori + (isAmpia ? 40 : 0),
                                                    Math.min(Math.ceil(parole.implicitWidth) + 9, availableWidth - colonne * cellaMinima))
    /// Sizes that would get narrower than a finger scroll sideways; those in view are whole.
    readonly property int inVista: Math.max(1, Math.min(colonne, Math.floor((availableWidth - larghezzaColori) / cellaMinima)))
    readonly property int larghezzaCella: Math.floor((availableWidth - larghezzaColori) / inVista)

    /// What is typed next is the quantity of what has just been chosen.
    function attendiQuantita() {
        if (!quantita.campo.activeFocus)
            tastiera.forceActiveFocus()
    }

    /// A cell, or the head of a row or of a column.
    component Tasto: Pulsante {
        id: tasto

        property color fondo: "transparent"
        property color bordo: "transparent"
        property alias colore: scritta.colore
        property alias allineamento: scritta.horizontalAlignment
        /// A text that may take several lines keeps its size.
        property int righe: 1

        padding: 4
        focusPolicy: Qt.TabFocus
        background: Item {
            Rectangle {
                anchors { fill: parent; margins: 2 }
                radius: 8
                color: tasto.down ? ZelvoTheme.lineColor : tasto.fondo
                border { width: tasto.visualFocus ? 2 : 1; color: tasto.visualFocus ? ZelvoTheme.strongTextColor : tasto.bordo }
            }
        }
        contentItem: Etichetta {
            id: scritta
            stile: ZelvoTheme.TESTO_FORTE
            text: tasto.text
            horizontalAlignment: Text.AlignHCenter
            wrapMode: tasto.righe > 1 ? Text.Wrap : Text.NoWrap
            maximumLineCount: tasto.righe
            lineHeight: 1
            fontSizeMode: tasto.righe > 1 ? Text.FixedSize : Text.HorizontalFit
            minimumPixelSize: 11
            Accessible.ignored: true
        }
    }
    component Comando: Bottone {
        implicitHeight: 44
        horizontalPadding: text ? 12 : 0
        focusPolicy: Qt.TabFocus
        stile: ZelvoTheme.BOTTONE_SECONDARIO
    }

    width: Math.min(schermo.width - 16, Math.max(720, 240 + colonne * 88))
    height: Math.min(altezzaContenuto + 2 * padding, schermo.height - 16)
    altezzaContenuto: colori.y + colori.count * altezzaRiga + 16 + piede.height // with room for a bar below the last colour
    padding: schermo.width < 480 || isBassa ? 12 : 24
    velo: ZelvoTheme.VELO_SCURO

    Etichetta {
        id: parole
        visible: false
        stile: ZelvoTheme.TESTO_FORTE
        text: pagina.popup.paroleColori
        Accessible.ignored: true
    }
    Row {
        id: testata
        width: parent.width
        visible: !pagina.isMinima
        spacing: 12

        ImmagineArticolo {
            width: pagina.isAmpia ? 80 : 56
            height: width
            visible: indirizzo && !pagina.isBassa
            indirizzo: pagina.popup.immagine
        }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width - x
            spacing: 2

            Paragrafo {
                stile: ZelvoTheme.TESTO_TITOLO
                text: pagina.popup.titolo
                maximumLineCount: 2
                Accessible.role: Accessible.Heading
            }
            Etichetta {
                width: parent.width
                visible: text && !pagina.isBassa
                text: pagina.popup.sottotitolo
            }
        }
    }
    Item {
        id: taglie
        Keys.forwardTo: [tastiera]
        x: pagina.larghezzaColori
        y: (testata.visible ? testata.height : 0) + (pagina.isBassa ? 0 : 8)
        width: parent.width - x
        height: 40
        visible: colori.height > 0
        clip: true

        Repeater {
            model: pagina.intestazioni

            Tasto {
                id: testa

                required property int index
                required property string modelData
                /// With a pack below it, as in "×6 CF".
                readonly property var taglia: modelData.split("\n")

                objectName: "taglia" + index
                x: index * width - colori.contentX
                width: pagina.larghezzaCella
                height: taglie.height
                topPadding: taglia.length > 1 ? 0 : padding
                bottomPadding: taglia.length > 1 ? 16 : padding
                text: taglia[0]
                descrizione: qsTrId("POPUP_TAGLIE_COLORI_TAGLIE_MULTIPLE")
                allineamento: pagina.popup.isSinistra ? Text.AlignLeft : Text.AlignHCenter
                Accessible.name: modelData.replace("\n", " ")
                onClicked: {
                    pagina.popup.selezionaColonna(index)
                    pagina.attendiQuantita()
                }

                Etichetta {
                    anchors.bottom: parent.bottom
                    x: 2
                    width: parent.width - 4
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    text: testa.taglia[1] ?? ""
                    horizontalAlignment: testa.allineamento
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 11
                    Accessible.ignored: true
                }
            }
        }
    }
    ListView {
        id: colori
        Keys.forwardTo: [tastiera]
        y: taglie.y + taglie.height
        width: parent.width
        height: piede.y - 8 - y
        contentWidth: pagina.larghezzaColori + pagina.colonne * pagina.larghezzaCella
        flickableDirection: Flickable.AutoFlickIfNeeded
        boundsBehavior: Flickable.DragOverBounds
        clip: true
        model: pagina.popup.righe
        T.ScrollBar.vertical: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }
        T.ScrollBar.horizontal: BarraScorrimento { policy: T.ScrollBar.AlwaysOn }

        delegate: Item {
            id: riga

            required property int index
            required property string colore
            required property var celle

            width: colori.contentWidth
            height: pagina.altezzaRiga

            Repeater {
                model: pagina.colonne

                Tasto {
                    id: cella

                    required property int index
                    readonly property var dati: riga.celle[index] ?? { testo: "", taglia: "", isVera: false, isPiena: false,
                                                                       isScelta: false, isFuoriColonna: false }

                    objectName: "cella" + riga.index + "_" + index
                    x: pagina.larghezzaColori + index * width
                    width: pagina.larghezzaCella
                    height: riga.height
                    topPadding: dati.isFuoriColonna ? 18 : 4
                    text: dati.testo
                    fondo: dati.isScelta ? ZelvoTheme.firstColor : dati.isPiena ? ZelvoTheme.firstColorLight : ZelvoTheme.cardColor
                    focusPolicy: Qt.NoFocus // the keyboard goes from cell to cell by itself
                    bordo: !dati.isVera ? ZelvoTheme.cardColor : dati.isScelta || dati.isPiena ? ZelvoTheme.firstColor : ZelvoTheme.lineColor
                    colore: dati.isScelta ? ZelvoTheme.textOnFirstColor : dati.isPiena ? ZelvoTheme.strongTextColor : ZelvoTheme.faintColor
                    Accessible.name: riga.colore + " " + dati.taglia + ": " + text
                    Accessible.selected: dati.isScelta
                    onClicked: {
                        pagina.popup.toccaCella(riga.index, index)
                        pagina.attendiQuantita()
                    }

                    Loader {
                        y: 4
                        width: cella.width
                        active: cella.dati.isFuoriColonna
                        sourceComponent: Etichetta {
                            stile: ZelvoTheme.TESTO_DIDASCALIA
                            text: cella.dati.taglia
                            colore: cella.dati.isScelta ? ZelvoTheme.textOnFirstColor : ZelvoTheme.strongTextColor
                            horizontalAlignment: Text.AlignHCenter
                            Accessible.ignored: true
                        }
                    }
                }
            }
            Rectangle {
                x: colori.contentX // the colours stay while the sizes scroll
                width: pagina.larghezzaColori
                height: riga.height
                color: ZelvoTheme.cardColor

                Tasto {
                    objectName: "colore" + riga.index
                    anchors.fill: parent
                    text: riga.colore
                    descrizione: qsTrId("POPUP_TAGLIE_COLORI_TAGLIE_MULTIPLE")
                    allineamento: Text.AlignLeft
                    righe: 2
                    onClicked: {
                        pagina.popup.selezionaRiga(riga.index)
                        pagina.attendiQuantita()
                    }
                }
            }
        }

        Etichetta {
            width: colori.width
            visible: colori.count === 0
            text: qsTrId("AGGIUNTA_NO_ARTICOLO_ORDINABILE")
        }
    }
    // Takes a real keyboard's keys, also those that a button has no use for. The field would do, but its focus calls up
    // the keyboard on the glass.
    Item {
        id: tastiera

        readonly property bool isScrivibile: true

        objectName: "griglia"
        focus: true
        activeFocusOnTab: true
        Accessible.role: Accessible.Table
        Accessible.name: selezione.text
        Keys.onPressed: evento => {
            const isInvio = evento.key === Qt.Key_Return || evento.key === Qt.Key_Enter
            const isTab = evento.key === Qt.Key_Tab || evento.key === Qt.Key_Backtab
            if (quantita.campo.activeFocus && !isTab) // the field writes by itself
                evento.accepted = false
            else
                evento.accepted = isInvio && evento.isAutoRepeat || pagina.popup.premi(evento.key, evento.text)
            if (evento.accepted && !quantita.campo.activeFocus)
                forceActiveFocus()
        }
    }
    Item {
        id: piede

        /// Copy and paste have a row of their own where there is height for it, or no room beside the quantity.
        readonly property bool isRigaAppunti: appunti.visible && !(pagina.isBassa && width >= 560)
        readonly property int aria: pagina.isMinima || !isRigaAppunti ? 2 : 8

        Keys.forwardTo: [tastiera]
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: pulsanti.y + pulsanti.height

        Rectangle {
            width: parent.width
            height: 1
            color: ZelvoTheme.lineColor
        }
        Etichetta {
            id: selezione
            objectName: "selezione"
            y: piede.aria
            width: (piede.isRigaAppunti ? appunti.x : parent.width) - 8
            height: piede.isRigaAppunti ? appunti.height : pagina.isBassa ? 30 : 40
            colore: pagina.popup.descrizione ? ZelvoTheme.strongTextColor : ZelvoTheme.textColor
            text: pagina.popup.descrizione || qsTrId("POPUP_TAGLIE_COLORI_SCEGLI")
            wrapMode: Text.Wrap
        }
        Row {
            id: appunti
            x: piede.isRigaAppunti ? parent.width - width : comandi.width + 10
            y: piede.isRigaAppunti ? piede.aria : comandi.y + 2
            visible: pagina.popup.conCopiaIncolla
            enabled: pagina.popup.isRigaSelezionata
            spacing: 4

            Comando {
                objectName: "copia"
                icona: "copia.png"
                descrizione: qsTrId("COMANDO_COPIA")
                text: pagina.isAmpia && piede.isRigaAppunti ? descrizione : ""
                onClicked: pagina.popup.copia()
            }
            Comando {
                objectName: "incolla"
                icona: "incolla.png"
                descrizione: qsTrId("COMANDO_INCOLLA")
                text: pagina.isAmpia && piede.isRigaAppunti ? descrizione : ""
                onClicked: pagina.popup.incolla()
            }
        }
        Item {
            id: comandi

            /// On the narrowest phones the quantity needs the room of the arrows.
            readonly property bool conFrecce: width >= 244

            y: selezione.y + selezione.height + (piede.isRigaAppunti ? piede.aria : 0)
            width: pagina.isAmpia ? 320 : !pagina.isInRiga ? parent.width : parent.width >= 440 ? 244 : 148
            height: 48

            Comando {
                objectName: "precedente"
                anchors.verticalCenter: parent.verticalCenter
                visible: comandi.conFrecce
                enabled: pagina.popup.isSpostabile
                icona: "indietro.png"
                onClicked: pagina.popup.sposta(-1)
            }
            ContaQuantita {
                id: quantita
                anchors.centerIn: parent
                nome: "quantita"
                ascoltatore: tastiera
                descrizione: qsTrId("FUORI_MAGAZZINO_QUANTITA")
                campo.width: Math.min(96, comandi.width - (comandi.conFrecce ? 192 : 96))
                campo.mostrato: pagina.popup.quantita
                campo.onDigitato: testo => pagina.popup.digita(testo)
                campo.onFinito: pagina.popup.applicaDigitato()
                onPremuto: verso => {
                    pagina.popup.incrementaSelezione(verso)
                    pagina.attendiQuantita()
                }
            }
            Comando {
                objectName: "successiva"
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                visible: comandi.conFrecce
                enabled: pagina.popup.isSpostabile
                icona: "avanti.png"
                onClicked: pagina.popup.sposta(1)
            }
        }
        RigaPulsanti {
            id: pulsanti
            x: parent.width - width
            y: pagina.isInRiga ? comandi.y : comandi.y + comandi.height + 16
            width: !pagina.isInRiga ? parent.width
                   : appunti.visible && !piede.isRigaAppunti ? Math.min(280, parent.width - appunti.x - appunti.width - 10)
                   : pagina.isAmpia ? 280 : parent.width - comandi.width - 16
            layoutDirection: Qt.RightToLeft
            Keys.enabled: false // the arrows are the grid's

            BottoneOk { onClicked: pagina.popup.ok() }
            BottoneAnnulla { popup: pagina.popup }
        }
    }

    Connections {
        target: pagina.popup
        function onSelezioneChanged() {
            quantita.campo.allinea() // the keyboard stays up from cell to cell
        }
        function onRaggiunta(riga, colonna) {
            const sinistra = colonna * pagina.larghezzaCella
            const x = Math.min(sinistra, Math.max(colori.contentX, sinistra + pagina.larghezzaCella - taglie.width))
            colori.positionViewAtIndex(riga, ListView.Contain)
            colori.contentX = x
        }
    }
}
