import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ProvvigioniView vista

    titolo: qsTrId("PROVVIGIONI_TITLE")

    PaginaElenco {
        filtri: [
            Filtro {
                id: agente
                objectName: "agente"
                visible: pagina.vista.isSceltaAgente
                text: pagina.vista.agente
                onClicked: pagina.vista.apriAgenti(agente)
            },
            Filtro {
                objectName: "sospese"
                checkable: true
                checked: pagina.vista.isSospese
                text: qsTrId("PROVVIGIONI_SOSPESE")
                onToggled: pagina.vista.isSospese = checked
            }
        ]
        model: pagina.vista.provvigioni
        delegate: RigaElenco {
            required titolo
            required sottotitolo
            required valore
            righeSottotitolo: 3 // the customer comes last
        }
        immagineVuota: "provvigioni.png"
        testoVuoto: pagina.vista.isSospese ? qsTrId("PROVVIGIONI_NESSUNA_SOSPESA") : qsTrId("PROVVIGIONI_NESSUNA_PAGATA")
        piede: Paragrafo {
            objectName: "totali"
            visible: text
            stile: ZelvoTheme.TESTO_FORTE
            text: pagina.vista.totali
            horizontalAlignment: Text.AlignHCenter
            Accessible.description: qsTrId("PROVVIGIONI_TOTALE")
        }
    }
}
