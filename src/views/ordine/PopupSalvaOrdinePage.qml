import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupSalvaOrdine popup

    pulsanti: [
        Bottone {
            objectName: "no"
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: pagina.popup.testoNo
            onClicked: pagina.popup.rispondi(false)
        },
        Bottone {
            objectName: "si"
            focus: true
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: pagina.popup.testoSi
            onClicked: pagina.popup.rispondi(true)
        }
    ]

    Paragrafo {
        topPadding: 12
        bottomPadding: 12
        stile: ZelvoTheme.TESTO_TITOLO
        text: pagina.popup.text
        horizontalAlignment: Text.AlignHCenter
    }
}
