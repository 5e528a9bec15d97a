import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupImmagine popup

    width: Math.floor(Math.min(schermo.width * 0.95, 840))
    pulsanti: Bottone {
        objectName: "chiudi"
        stile: ZelvoTheme.BOTTONE_SECONDARIO
        text: qsTrId("COMANDO_CHIUDI")
        onClicked: pagina.popup.close()
    }

    Quadro {
        objectName: "foto"
        width: parent.width
        height: Math.floor(Math.min(width * pagina.popup.misura.height / pagina.popup.misura.width,
                                    pagina.schermo.height - 150))
        immagine: pagina.popup.immagine
    }
}
