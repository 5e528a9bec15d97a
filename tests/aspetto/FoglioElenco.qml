import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Elenco"
    azioni: BottoneTestata { icona: "menupallini.png" }

    PaginaElenco {
        conNuovo: true
        filtri: [
            Filtro { text: "Tutti i clienti" },
            Filtro { text: "Da inviare"; checkable: true; checked: true }
        ]
        piede: RigaValore { etichetta: "12 documenti"; valore: "15.414,00 €"; isTotale: true }
        model: 12
        delegate: RigaElenco {
            required property int index

            titolo: index % 2 ? "Bar Centrale" : "Cantina Sociale Cooperativa dei Colli Euganei"
            sottotitolo: "Ordine " + (index + 1) + " del 12 maggio"
            icona: index % 3 ? "stato_inviato.png" : "stato_bozza.png"
            valore: "1.284,50 €"
            sottovalore: "36 pezzi"
            conMenu: true
        }
    }
}
