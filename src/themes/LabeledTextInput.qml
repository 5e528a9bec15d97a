import QtQuick
import Zelvo

/// A field with its caption above, which follows the state of the field. A field with a picker sends tapped in place of
/// opening the keyboard, and on Enter unless it can be typed in; a long press copies the text.
Item {
    id: campo

    property string etichetta
    property alias campo: testo
    property alias text: testo.text
    property alias echoMode: testo.echoMode
    property alias stile: testo.stile
    property alias inErrore: testo.inErrore
    property alias placeholderText: testo.placeholderText
    /// The field is filled by a picker that opens when it is tapped.
    property bool conScelta: false
    /// An arrow shows that, where no button of the page does.
    property bool conFreccia: false
    /// It has a picker, and can be typed in as well.
    property bool isScrivibile: !conScelta
    /// Who comes to the field types over what it has: a 5 before the 0 that stood there would be 50.
    property bool isDaSovrascrivere: false
    readonly property color coloreStato: inErrore ? ZelvoTheme.errorTextColor
                                       : testo.activeFocus || testo.attivo ? ZelvoTheme.firstColor : ZelvoTheme.textColor

    signal tapped
    signal accepted
    /// The user changed the text.
    signal textEdited

    /// Marks the field while its picker is open.
    function setActive(attivo: bool) { testo.attivo = attivo }
    /// Gives the caption a colour of its own until the state of the field changes.
    function setColor(colore: color) { titolo.colore = colore }

    implicitWidth: 200
    implicitHeight: titolo.height + testo.height
    onColoreStatoChanged: titolo.colore = coloreStato

    Etichetta {
        id: titolo
        width: parent.width
        height: campo.etichetta ? implicitHeight + 4 : 0
        stile: ZelvoTheme.TESTO_DIDASCALIA
        text: campo.etichetta
        fontSizeMode: Text.HorizontalFit
        verticalAlignment: Text.AlignTop
        Accessible.ignored: true // the field says it
    }
    CampoTesto {
        id: testo
        anchors.top: titolo.bottom
        width: parent.width
        stile: ZelvoTheme.CAMPO_MODULO
        readOnly: !campo.isScrivibile
        isDaSovrascrivere: campo.isDaSovrascrivere && !readOnly
        Accessible.name: campo.etichetta || placeholderText
        onAccepted: if (campo.conScelta && !campo.isScrivibile) campo.tapped(); else campo.accepted()
        onTextEdited: campo.textEdited()

        Loader {
            anchors { right: parent.right; rightMargin: 10; verticalCenter: parent.verticalCenter }
            active: campo.conFreccia && testo.contentWidth + 48 <= testo.width
            sourceComponent: Icona { nome: "dropdown.png" }
        }
        TapHandler {
            // Who touches a field again that he can type in wants to type.
            property bool isDiNuovo: false

            longPressThreshold: 1
            onPressedChanged: if (pressed) isDiNuovo = campo.isScrivibile && testo.activeFocus
            onTapped: if (campo.conScelta && !isDiNuovo) campo.tapped()
            onLongPressed: if (testo.echoMode === TextInput.Normal) Appunti.copia(testo.text)
        }
    }
}
