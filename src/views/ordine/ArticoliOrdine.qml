import QtQuick
import Zelvo

/// What an order holds, and the ways to the catalogue.
Carta {
    id: carta

    required property OrdineView vista
    readonly property SchedaOrdine scheda: vista.scheda

    titolo: qsTrId("ORDINE_ARTICOLI_ORDINATI")

    Paragrafo {
        visible: carta.scheda.isVuota
        text: qsTrId("ORDINE_NESSUN_ARTICOLO")
    }
    Column {
        width: parent.width
        visible: !carta.scheda.isVuota
        spacing: 4

        RigaValore {
            visible: valore
            etichetta: qsTrId("ORDINEPDF_TOTALE_PEZZI")
            valore: carta.scheda.pezzi
        }
        RigaValore {
            objectName: "totListino"
            etichetta: qsTrId("ORDINE_PREZZO_LISTINO")
            valore: carta.scheda.valuta + " " + carta.scheda.totListino
        }
    }
    RigaPulsanti {
        visible: !carta.scheda.isBloccata
        enabled: !carta.vista.isInAnteprima

        Bottone {
            objectName: "aggiungiButton"
            horizontalPadding: 8
            stile: carta.scheda.isVuota ? ZelvoTheme.BOTTONE_PRIMARIO : ZelvoTheme.BOTTONE_SECONDARIO
            icona: carta.scheda.isVuota ? "plus.png" : ""
            text: qsTrId("ORDINE_AGGIUNGI_ARTICOLI")
            onClicked: carta.vista.aggiungiArticoli()
        }
        Bottone {
            objectName: "modificaButton"
            visible: !carta.scheda.isVuota
            horizontalPadding: 8
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: qsTrId("ORDINE_MODIFICA_ARTICOLI")
            onClicked: carta.vista.modificaArticoli()
        }
    }
}
