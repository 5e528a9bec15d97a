import QtQuick
import Zelvo

/// A filter of the order list: its name, or what it is set to. A long press copies that.
Filtro {
    required property string nome
    required property string valore

    width: Math.min(implicitWidth, 280)
    text: valore || nome
    checked: valore !== ""
    Accessible.name: nome + " " + valore
    onPressAndHold: if (valore) Appunti.copia(valore); else clicked()
}
