import QtQuick
import Zelvo

PaginaFumetto {
    id: pagina

    contentWidth: ruote.width
    contentHeight: ruote.height

    RuoteData {
        id: ruote
        selettore: pagina.popup.selettore
    }
}
