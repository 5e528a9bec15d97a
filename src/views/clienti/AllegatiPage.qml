import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property AllegatiView vista

    titolo: qsTrId("ALLEGATI_TITLE")
    azioni: AttesaTestata { lavoro: pagina.vista.lavoro }

    PaginaElenco {
        filtri: Filtro {
            id: gruppo
            objectName: "gruppo"
            text: pagina.vista.gruppo || qsTrId("ALLEGATI_SELEZIONE")
            checked: pagina.vista.gruppo !== ""
            Accessible.name: qsTrId("ALLEGATI_SELEZIONE") + " " + pagina.vista.gruppo
            onClicked: pagina.vista.apriGruppi(gruppo)
        }
        model: pagina.vista.allegati
        delegate: RigaElenco {
            id: riga

            required property string testo
            required property int index

            titolo: testo
            icona: "allegati.png"
            azioni: [
                BottoneRiga {
                    objectName: "condividi" + riga.index
                    rigaDi: riga
                    enabled: !pagina.vista.lavoro.isInCorso
                    icona: "share.png"
                    colore: ZelvoTheme.firstColor
                    descrizione: qsTrId("COMANDO_CONDIVIDI")
                    onClicked: pagina.vista.condividi(riga.index)
                },
                BottoneRiga {
                    objectName: "apri" + riga.index
                    rigaDi: riga
                    enabled: !pagina.vista.lavoro.isInCorso
                    icona: "visiblesi.png"
                    colore: ZelvoTheme.firstColor
                    descrizione: qsTrId("ALLEGATI_APRI")
                    onClicked: pagina.vista.apri(riga.index)
                }
            ]
        }
        immagineVuota: "allegati.png"
        testoVuoto: qsTrId("ALLEGATI_VUOTI")
    }
}
