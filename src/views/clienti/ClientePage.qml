import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ClienteView vista

    titolo: qsTrId("CLIENTE_TITLE")

    PaginaScheda {
        anchors.fill: parent
        isInCorso: pagina.vista.isInvio
        onSalva: pagina.vista.salva()

        BarraAzioni {
            width: parent.width
            visible: azioni.length
            azioni: pagina.vista.azioni
            onScelta: nome => pagina.vista.agisci(nome)
        }
        CartaCampi {
            width: parent.width
            modulo: pagina.vista.scheda
        }
        CartaCampi {
            width: parent.width
            visible: modulo
            titolo: qsTrId("CLIENTE_GIRO_VISITE")
            modulo: pagina.vista.visite
        }
    }
}
