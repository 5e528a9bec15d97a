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
    }
}
