import QtQuick
import Zelvo

/// A field with its caption above, which follows the state of the field. A field with a picker sends tapped in place of
/// opening the keyboard; a long press copies the text.
Item {
    id: campo

    property string etichetta
    property alias carattereEtichetta: titolo.font.pixelSize
    property alias campo: testo
    property alias text: testo.text
    property alias echoMode: testo.echoMode
    property alias stile: testo.stile
    property alias inErrore: testo.inErrore
    property alias placeholderText: testo.placeholderText
    /// The field is filled by a picker that opens when it is tapped.
    property bool conScelta: false
    readonly property color coloreStato: inErrore ? ZelvoTheme.errorColor
                                       : testo.activeFocus || testo.attivo ? ZelvoTheme.firstColor : ZelvoTheme.textColor

    signal tapped
    signal accepted
    /// The user changed the text.
    signal textEdited

    /// Marks the field while its picker is open.
    function setActive(attivo: bool) { testo.attivo = attivo }
    /// Gives the caption a colour of its own until the state of the field changes.
    function setColor(colore: color) { titolo.color = colore }

    implicitWidth: 200
    implicitHeight: titolo.height + testo.height
    onColoreStatoChanged: titolo.color = coloreStato

    Etichetta {
        id: titolo
        width: parent.width
        height: campo.etichetta ? implicitHeight : 0
        leftPadding: testo.leftPadding
        text: campo.etichetta
        font.pixelSize: ZelvoTheme.fontSize3
    }
    CampoTesto {
        id: testo
        anchors.top: titolo.bottom
        width: parent.width
        readOnly: campo.conScelta
        onAccepted: campo.accepted()
        onTextEdited: campo.textEdited()

        TapHandler {
            longPressThreshold: 1
            onTapped: if (campo.conScelta) campo.tapped()
            onLongPressed: if (testo.echoMode === TextInput.Normal) Appunti.copia(testo.text)
        }
    }
}
