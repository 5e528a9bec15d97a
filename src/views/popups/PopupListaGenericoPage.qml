import QtQuick
import Zelvo

PaginaLista {
    id: pagina

    required property PopupListaGenerico popup

    titolo: popup.titolo
    conRicerca: popup.isRicerca
    onCerca: testo => popup.cerca(testo)
    model: popup.righe
    delegate: RigaLista {
        required property string testo
        required property int index

        objectName: "riga" + index
        text: testo
        onClicked: pagina.popup.scegli(index)
    }
    pulsanti: Bottone {
        objectName: "annulla"
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        text: qsTrId("POPUP_GENERICO_ANNULLA")
        onClicked: pagina.popup.annulla()
    }
}
