import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    required property PopupData popup

    contentWidth: ruote.larghezza
    contentHeight: ruote.height

    RuoteData {
        id: ruote
        width: pagina.availableWidth
        selettore: pagina.popup.selettore
        // Who goes on by keyboard would type into the wheels.
        Keys.onReturnPressed: evento => { if (!evento.isAutoRepeat) pagina.popup.close() }
        Keys.onEnterPressed: evento => { if (!evento.isAutoRepeat) pagina.popup.close() }
    }
}
