import QtQuick
import Zelvo

/// A value that is only read, at the right of its caption.
BaseCampo {
    id: riga

    implicitHeight: valore.implicitHeight

    RigaValore {
        id: valore
        objectName: riga.campo.nome
        etichetta: riga.campo.etichetta
        valore: riga.campo.testo
        colore: riga.campo.isErrato ? ZelvoTheme.errorTextColor : ZelvoTheme.strongTextColor
    }
}
