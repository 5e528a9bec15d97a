import QtQuick
import Zelvo

Schermata {
    id: pagina

    property QtObject vista
    property Modulo modulo

    objectName: "foglioModulo"
    titolo: "Modulo"

    PaginaScheda {
        piede: RigaValore { etichetta: "Totale"; valore: "1.284,50 €"; isTotale: true }

        ModuloCampi { modulo: pagina.modulo }
    }
}
