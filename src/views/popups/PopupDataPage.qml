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
        // Who goes on by keyboard would type into the wheels. The second of two quick ones chooses no date unseen.
        Keys.onReturnPressed: evento => { if (pagina.opened && !evento.isAutoRepeat) pagina.popup.close() }
        Keys.onEnterPressed: evento => { if (pagina.opened && !evento.isAutoRepeat) pagina.popup.close() }
    }
}
