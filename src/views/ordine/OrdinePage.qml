import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property OrdineView vista
    readonly property SchedaOrdine scheda: vista.scheda
    readonly property var gruppi: scheda.modulo ? scheda.modulo.gruppi : []
    /// The road of the order stands beside its conditions.
    readonly property bool isDoppia: width >= 760

    titolo: vista.titolo
    azioni: Attesa {
        padding: 10
        colore: ZelvoTheme.textOnFirstColor
        running: pagina.vista.isInAnteprima
    }

    PaginaScheda {
        larghezzaMassima: 1200
        isSalvabile: !pagina.vista.isInAnteprima
        onSalva: pagina.vista.salvaHandler()
        piede: [
            RigaValore {
                objectName: "totScontato"
                width: Math.min(parent.width, strada.width)
                etichetta: qsTrId("ORDINE_PREZZO_SCONTATO")
                valore: pagina.scheda.totScontato + " " + pagina.scheda.valuta
            },
            RigaValore {
                objectName: "totIvato"
                width: Math.min(parent.width, strada.width)
                isTotale: true
                etichetta: qsTrId("ORDINE_PREZZO_IVATO")
                valore: pagina.scheda.totIvato + " " + pagina.scheda.valuta
            }
        ]

        Flow {
            width: parent.width
            spacing: 12

            Column {
                id: strada
                width: pagina.isDoppia ? Math.max(380, Math.floor(parent.width * 0.38)) : parent.width
                spacing: 12

                ModuloCampi {
                    modulo: pagina.scheda.modulo
                    gruppi: pagina.gruppi.slice(0, 1)
                }
                ArticoliOrdine {
                    vista: pagina.vista
                }
                BarraAzioni {
                    azioni: pagina.vista.azioni
                    onScelta: nome => pagina.vista.agisci(nome)
                }
                StatoOrdine {
                    scheda: pagina.scheda
                    enabled: !pagina.vista.isInAnteprima
                }
            }
            ModuloCampi {
                width: pagina.isDoppia ? parent.width - strada.width - 12 : parent.width
                modulo: pagina.scheda.modulo
                gruppi: pagina.gruppi.slice(1)
            }
        }
    }
}
