import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property OrdineView vista
    readonly property SchedaOrdine scheda: vista.scheda
    readonly property var gruppi: scheda.modulo ? scheda.modulo.gruppi : []
    readonly property int dopoCondizioni: {
        const posto = gruppi.findIndex(gruppo => gruppo.titolo === "ORDINE_GRUPPO_CONSEGNA")
        return posto < 0 ? gruppi.length : posto
    }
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
                valore: pagina.scheda.valuta + " " + pagina.scheda.totScontato
            },
            RigaValore {
                objectName: "totIvato"
                width: Math.min(parent.width, strada.width)
                isTotale: true
                etichetta: qsTrId("ORDINE_PREZZO_IVATO")
                valore: pagina.scheda.valuta + " " + pagina.scheda.totIvato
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
                Column {
                    id: sottoStato
                    width: parent.width
                }
            }
            Column {
                width: pagina.isDoppia ? parent.width - strada.width - 12 : parent.width
                spacing: 12

                ModuloCampi {
                    modulo: pagina.scheda.modulo
                    gruppi: pagina.gruppi.slice(1, pagina.dopoCondizioni)
                }
                Column {
                    id: sottoCondizioni
                    width: parent.width

                    // One and the same wherever it stands: who types in it goes on when the phone is turned.
                    ModuloCampi {
                        parent: pagina.isDoppia ? sottoStato : sottoCondizioni
                        modulo: pagina.scheda.modulo
                        gruppi: pagina.gruppi.slice(pagina.dopoCondizioni, pagina.dopoCondizioni + 1)
                    }
                }
                ModuloCampi {
                    modulo: pagina.scheda.modulo
                    gruppi: pagina.gruppi.slice(pagina.dopoCondizioni + 1)
                }
            }
        }
    }
}
