import QtQuick
import Zelvo

/// The terms of the lines that are about to be written.
Carta {
    id: carta

    required property OrdinaArticoloView vista
    readonly property CondizioniArticolo termini: vista.condizioni
    readonly property bool conComandi: termini.conListini || termini.conSconto || termini.conStorico

    component Didascalia: Etichetta {
        width: parent.width
        stile: ZelvoTheme.TESTO_DIDASCALIA
        Accessible.ignored: true // its field says it
    }
    component Comando: Bottone {
        implicitHeight: 44
        horizontalPadding: 8
        stile: ZelvoTheme.BOTTONE_SECONDARIO
    }

    /// The user goes on writing where he was, in the card that was here before.
    function riprendi(scrittura: var) {
        const campo = ({ prezzo: prezzo, sconto: sconto, nota: nota.campo })[scrittura?.campo]
        if (!campo)
            return
        campo.forceActiveFocus()
        if (scrittura.isScelto)
            return
        if (campo.text !== scrittura.testo)
            campo.text = scrittura.testo
        campo.cursorPosition = campo.length
    }

    visible: termini.conPrezzo || termini.conForza || conComandi || termini.conTipoOmaggio || termini.conNota
    margine: 16

    Flow {
        id: importi

        /// A price that tells the list's beside it needs the whole line of a phone.
        readonly property bool isUnaRiga: width >= 400 && carta.termini.conSconto

        width: parent.width
        visible: carta.termini.conPrezzo || carta.termini.conSconto
        spacing: 12

        Column {
            width: importi.isUnaRiga ? Math.floor(parent.width * 0.58) : parent.width
            visible: carta.termini.conPrezzo
            spacing: 4

            Didascalia { text: prezzo.Accessible.name }
            CampoDigitato {
                id: prezzo
                objectName: "prezzo"
                width: parent.width
                readOnly: !carta.termini.isPrezzoModificabile
                inputMethodHints: carta.termini.tastieraPrezzo
                mostrato: carta.termini.prezzo
                daModificare: carta.termini.prezzoDaModificare
                Accessible.name: qsTrId("ORDINA_ARTICOLO_PREZZO_MANUALE")
                onDigitato: testo => carta.termini.digitaPrezzo(testo)
                onFinito: carta.vista.applicaDigitato()
            }
        }
        Column {
            width: importi.isUnaRiga && carta.termini.conPrezzo ? Math.ceil(parent.width * 0.42) - 12 : parent.width
            visible: carta.termini.conSconto
            spacing: 4

            Didascalia {
                text: sconto.activeFocus && !sconto.readOnly ? carta.termini.didascaliaSconto : qsTrId("ORDINA_ARTICOLO_SCONTO")
            }
            CampoDigitato {
                id: sconto
                objectName: "sconto"
                width: parent.width
                visible: !carta.termini.isScontoDaLista
                readOnly: !carta.termini.isScontoModificabile
                inputMethodHints: Qt.ImhPreferNumbers | Qt.ImhNoPredictiveText
                mostrato: carta.termini.sconto
                daModificare: carta.termini.scontoDaModificare
                Accessible.name: qsTrId("ORDINA_ARTICOLO_SCONTO")
                onDigitato: testo => carta.termini.digitaSconto(testo)
                onFinito: carta.vista.applicaDigitato()
            }
            CampoScelto {
                objectName: "sconti"
                visible: carta.termini.isScontoDaLista
                descrizione: qsTrId("ORDINA_ARTICOLO_SCONTO")
                text: carta.termini.sconto
                onClicked: carta.termini.apriSconti()
            }
        }
    }
    Casella {
        objectName: "forza"
        width: parent.width
        height: 36
        visible: carta.termini.conForza
        text: qsTrId("ORDINA_ARTICOLO_FORZA_PREZZO")
        checked: carta.termini.isForzato
        onToggled: carta.termini.isForzato = checked
    }
    RigaPulsanti {
        visible: carta.conComandi
        spacing: 8

        Comando {
            objectName: "listini"
            visible: carta.termini.conListini
            text: qsTrId("ORDINA_ARTICOLO_LISTINI")
            onClicked: carta.termini.apriListini()
        }
        Comando {
            id: storico
            objectName: "storico"
            visible: carta.termini.conStorico
            enabled: carta.termini.storico
            text: qsTrId("ORDINA_ARTICOLO_STORICO_ARTICOLO")
            onClicked: carta.termini.apriStorico(storico)
        }
        Comando {
            id: legenda
            objectName: "legenda"
            visible: carta.termini.conSconto
            text: qsTrId("ORDINA_ARTICOLO_LEGENDA")
            onClicked: carta.termini.apriLegenda(legenda)
        }
    }
    TestoLimitato {
        visible: text
        etichetta: qsTrId("ORDINA_ARTICOLO_STORICO_ARTICOLO")
        text: carta.termini.storico
        altezza: carta.termini.altezzaStorico
    }
    Column {
        width: parent.width
        visible: carta.termini.conTipoOmaggio
        spacing: 4

        Didascalia { text: tipoOmaggio.descrizione }
        CampoScelto {
            id: tipoOmaggio
            objectName: "tipoOmaggio"
            descrizione: qsTrId("ORDINA_ARTICOLO_TIPO_OMAGGIO")
            text: carta.termini.tipoOmaggio
            onClicked: carta.termini.apriTipiOmaggio(tipoOmaggio)
        }
    }
    Column {
        width: parent.width
        visible: carta.termini.conNota
        spacing: 4

        Didascalia { text: nota.descrizione }
        AreaTesto {
            id: nota
            objectName: "nota"
            width: parent.width
            height: Math.max(64, Math.min(campo.contentHeight + 24, 160))
            stile: ZelvoTheme.CAMPO_MODULO
            descrizione: qsTrId("ORDINA_ARTICOLO_NOTE")
            text: carta.termini.nota
            onTextChanged: if (campo.activeFocus) carta.termini.nota = text
        }
    }
}
