import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property OrdiniView vista
    readonly property bool isLibera: !vista.lavoro.isInCorso

    titolo: qsTrId(vista.isDocumenti ? "ORDINI_TITLE_DOCUMENTI" : "ORDINI_TITLE")
    azioni: [
        BottoneTestata {
            objectName: "rapporti"
            visible: pagina.vista.isRapporti
            icona: "rapporti.png"
            descrizione: qsTrId("ORDINI_RAPPORTI")
            onClicked: pagina.vista.apriRapporti()
        },
        BottoneTestata {
            objectName: "riepilogo"
            visible: pagina.vista.isRiepilogo
            enabled: pagina.isLibera
            icona: "mail2.png"
            descrizione: qsTrId("ORDINI_RIEPILOGO_INVIA")
            onClicked: pagina.vista.inviaRiepilogo()
        }
    ]

    Connections {
        target: pagina.vista
        function onAperta() { elenco.lista.setPosizione(pagina.vista.getPosizione()) }
    }
    PaginaElenco {
        id: elenco

        filtri: [
            Bottone {
                id: stato
                objectName: "stato"
                enabled: pagina.isLibera
                stile: ZelvoTheme.BOTTONE_FILTRO
                icona: pagina.vista.iconaStato
                latoIcona: 20
                text: pagina.vista.stato
                Accessible.name: qsTrId("ORDINE_STATO") + " " + text
                onClicked: {
                    stati.active = true
                    const fumetto = stati.item as StatiOrdini
                    fumetto.open()
                }
            },
            FiltroOrdini {
                id: cliente
                objectName: "cliente"
                enabled: pagina.isLibera && pagina.vista.isFiltroCliente
                nome: qsTrId("ORDINE_CLIENTE")
                valore: pagina.vista.cliente
                onClicked: pagina.vista.scegliCliente()
            },
            Bottone {
                readonly property var posto: [cliente.valore, elenco.width] // it comes into sight when these change
                objectName: "annullaCliente"
                visible: pagina.vista.cliente
                enabled: pagina.isLibera
                stile: ZelvoTheme.BOTTONE_FILTRO
                icona: "x.png"
                latoIcona: 20
                descrizione: qsTrId("COMANDO_SVUOTA")
                onPostoChanged: if (cliente.valore) Qt.callLater(elenco.mostraFiltro, this)
                onClicked: {
                    cliente.forceActiveFocus(focusReason) // this button goes
                    pagina.vista.annullaCliente()
                }
            },
            FiltroOrdini {
                id: inizio
                objectName: "dataInizio"
                enabled: pagina.isLibera
                nome: qsTrId("ORDINI_DATA_INIZIO")
                valore: pagina.vista.dataInizio
                onClicked: pagina.vista.scegliDataInizio(inizio)
            },
            FiltroOrdini {
                id: fine
                objectName: "dataFine"
                enabled: pagina.isLibera
                nome: qsTrId("ORDINI_DATA_FINE")
                valore: pagina.vista.dataFine
                onClicked: pagina.vista.scegliDataFine(fine)
            },
            Bottone {
                readonly property var posto: [inizio.valore, fine.valore, elenco.width]
                objectName: "annullaDate"
                visible: inizio.valore || fine.valore
                enabled: pagina.isLibera
                stile: ZelvoTheme.BOTTONE_FILTRO
                icona: "x.png"
                latoIcona: 20
                descrizione: qsTrId("COMANDO_SVUOTA")
                onPostoChanged: if (inizio.valore || fine.valore) Qt.callLater(elenco.mostraFiltro, this)
                onClicked: {
                    inizio.forceActiveFocus(focusReason)
                    pagina.vista.annullaDate()
                }
            },
            FiltroOrdini {
                id: tipo
                objectName: "tipo"
                visible: pagina.vista.isDocumenti
                enabled: pagina.isLibera
                nome: qsTrId("ORDINE_TIPO_DOCUMENTO")
                valore: pagina.vista.tipo
                onClicked: pagina.vista.scegliTipo(tipo)
            },
            FiltroOrdini {
                objectName: "azienda"
                visible: pagina.vista.isAziende
                nome: qsTrId("ORDINE_AZIENDA")
                valore: pagina.vista.azienda
                onClicked: pagina.vista.scegliAzienda()
            }
        ]
        model: pagina.vista.ordini
        delegate: RigaElenco {
            id: riga

            required property int index
            required property string idOrdine
            required property string testo
            required property string dettaglio
            required property string figura

            objectName: "riga" + index
            altezzaMinima: pagina.vista.altezzaItemRenderer
            titolo: testo
            righeTitolo: dettaglio ? 2 : 3
            sottotitolo: dettaglio
            righeSottotitolo: 4 // on a phone the first one wraps, and the total comes last
            icona: figura
            coloreSegno: ZelvoTheme.faintColor
            onClicked: pagina.vista.apri(index, elenco.lista.getPosizione())
            azioni: [
                BottoneRiga {
                    objectName: "condividi"
                    rigaDi: riga
                    visible: pagina.vista.isCondivisibile
                    // A disabled button would let the tap through to the row.
                    opacity: pagina.vista.idInCondivisione ? 0.45 : 1
                    icona: "share.png"
                    descrizione: qsTrId("COMANDO_CONDIVIDI")
                    onClicked: pagina.vista.condividi(riga.index)
                },
                BottoneRiga {
                    id: menu
                    objectName: "menu"
                    rigaDi: riga
                    opacity: pagina.vista.idInCondivisione === riga.idOrdine ? 0.45 : 1
                    icona: "menupallini.png"
                    onClicked: pagina.vista.apriMenu(riga.index, menu)
                }
            ]
        }

        isInCorso: !pagina.isLibera || pagina.vista.idInCondivisione !== ""
        isFiltrato: !pagina.vista.isVuota
        immagineVuota: conNuovo ? "nienteordini.png" : "elenco.png"
        testoVuoto: qsTrId(!conNuovo ? "ELENCO_VUOTO"
                           : pagina.vista.isDocumenti ? "ORDINI_NIENTE_DOCUMENTI" : "ORDINI_NIENTE_ORDINI")
        iconaSuggerimento: conNuovo ? "plusgrigio.png" : ""
        suggerimento: conNuovo ? qsTrId("ORDINI_PREMI_PLUS") : ""

        conNuovo: pagina.vista.isNuovoVisibile
        testoNuovo: qsTrId("ORDINI_CREA_NUOVO")
        onNuovo: pagina.vista.nuovo()

        piede: Pulsante {
            id: totale

            objectName: "totale"
            width: parent.width
            height: Math.max(28, contentItem.implicitHeight)
            text: pagina.vista.totale
            onClicked: pagina.vista.calcolaTotale()
            onPressAndHold: Appunti.copia(text)
            contentItem: Etichetta {
                stile: ZelvoTheme.TESTO_FORTE
                text: totale.text
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
                Accessible.ignored: true
            }

            Fuoco {
                anchors.fill: parent
                visible: totale.visualFocus
            }
        }
    }
    Loader {
        id: stati
        active: false
        sourceComponent: StatiOrdini {
            origine: stato
            vista: pagina.vista
        }
    }
}
