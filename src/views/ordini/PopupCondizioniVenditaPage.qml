import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupCondizioniVendita popup

    width: Math.min(Math.floor(schermo.width * 0.9), 760)
    height: Math.floor(schermo.height * 0.8)
    titolo: qsTrId("ORDINE_CONDIZIONI_VENDITA")
    pulsanti: Bottone {
        objectName: "chiudi"
        stile: ZelvoTheme.BOTTONE_PRIMARIO
        text: qsTrId("COMANDO_CHIUDI")
        onClicked: pagina.popup.close()
    }

    Paragrafo {
        rightPadding: 8
        text: pagina.popup.text
    }
}
