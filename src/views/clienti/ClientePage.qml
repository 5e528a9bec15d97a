import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ClienteView vista

    titolo: vista.titolo
    azioni: AttesaTestata { lavoro: pagina.vista.lavoro }

    PaginaScheda {
        isInCorso: pagina.vista.registrazione.isInCorso
        onSalva: pagina.vista.salva()

        BarraAzioni {
            azioni: pagina.vista.azioni
            onScelta: nome => pagina.vista.agisci(nome)
        }
        ModuloCampi {
            modulo: pagina.vista.scheda
        }
        ModuloCampi {
            modulo: pagina.vista.visite
        }
    }
}
