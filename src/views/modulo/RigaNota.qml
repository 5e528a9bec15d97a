import QtQuick
import Zelvo

/// A note: it grows with its lines, and then scrolls.
BaseCampo {
    id: riga

    implicitHeight: area.y + area.height
    controllo: area.campo

    Etichetta {
        id: titolo
        width: riga.width
        stile: ZelvoTheme.TESTO_DIDASCALIA
        colore: riga.campo.isErrato ? ZelvoTheme.errorTextColor : area.campo.activeFocus ? ZelvoTheme.firstColor : aspetto.testo
        text: riga.campo.etichetta
        Accessible.ignored: true
    }
    AreaTesto {
        id: area
        objectName: riga.campo.nome
        y: titolo.height + 4
        width: riga.width
        height: Math.max(readOnly ? 44 : 88, Math.min(campo.contentHeight + 24, 200))
        stile: readOnly ? ZelvoTheme.CAMPO_LETTURA : ZelvoTheme.CAMPO_MODULO
        inErrore: riga.campo.isErrato
        readOnly: !riga.campo.isModificabile
        descrizione: riga.campo.etichetta
        text: riga.campo.testo
        campo.onEditingFinished: riga.campo.conferma()
        onTextChanged: {
            if (campo.activeFocus && campo.length > riga.campo.lunghezza) // what was just written beyond the limit goes
                campo.remove(Math.max(0, campo.cursorPosition - campo.length + riga.campo.lunghezza), campo.cursorPosition)
            else if (campo.activeFocus)
                riga.campo.testo = text
        }
    }
}
