import QtQuick
import Zelvo

/// The page base of the popups that hold a title, a column and buttons: as high as these are. Where the screen is lower,
/// the column scrolls between the two.
PaginaPopup {
    id: pagina

    default property alias contenuto: colonna.contenuto
    property alias titolo: titolo.text
    /// They share the width.
    property alias pulsanti: pulsanti.data
    /// From right to left below a form.
    property alias versoPulsanti: pulsanti.layoutDirection
    property alias spazio: colonna.spacing
    /// What a turned phone's keyboard leaves is for the line that is written.
    readonly property bool isStretta: schermo.height < 240 && colonna.riga !== undefined

    altezzaContenuto: colonna.y + colonna.implicitHeight + (pulsanti.height ? pulsanti.height + 20 : 0)
    height: Math.min(Math.ceil(altezzaContenuto) + 2 * padding, schermo.height - 2 * margine)
    padding: 20
    velo: ZelvoTheme.VELO_SCURO

    contentData: [
        Paragrafo {
            id: titolo
            visible: text && !pagina.isStretta
            stile: ZelvoTheme.TESTO_TITOLO
            Accessible.role: Accessible.Heading
        },
        Scorrimento {
            id: colonna
            y: titolo.text && !pagina.isStretta ? titolo.height + 16 : 0
            x: -14 // its scroll bar runs in the panel's padding
            width: parent.width - 2 * x
            larghezzaMassima: parent.width
            height: parent.height - y - (pulsanti.height && !pagina.isStretta ? pulsanti.height + 20 : 0)
            interactive: contentHeight > height // else a key takes the thumb that slips on it
        },
        RigaPulsanti {
            id: pulsanti
            anchors { bottom: parent.bottom; bottomMargin: pagina.isStretta ? -100 : 0 } // Tab still finds them
        }
    ]
}
