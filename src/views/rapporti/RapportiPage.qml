import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property RapportiView2 vista
    /// On a wide screen the series stand beside the chart, which would leave no room below it.
    readonly property bool isAffiancati: vista.conGrafico && width > 1.2 * height

    titolo: vista.titolo
    azioni: [
        BottoneTestata {
            objectName: "tutti"
            visible: pagina.vista.conGrafico
            icona: pagina.vista.serie.isQualcunaVisibile ? "visiblesi.png" : "visibleno.png"
            descrizione: qsTrId("RAPPORTI_MOSTRA_NASCONDI_TUTTI")
            onClicked: pagina.vista.serie.mostraNascondiTutte()
        },
        BottoneTestata {
            id: opzioni
            objectName: "btnImpostazioni"
            visible: pagina.vista.conGrafico
            icona: "opzioni.png"
            descrizione: qsTrId("RAPPORTI_OPZIONI")
            onClicked: pagina.vista.apriOpzioni(opzioni)
        }
    ]

    Loader {
        id: carta
        x: 12
        y: 12
        width: pagina.isAffiancati ? legenda.x - x : parent.width - 2 * x
        height: Math.floor(Math.min(parent.width / pagina.vista.riduzioneAltezza,
                                    parent.height - (pagina.isAffiancati ? 2 * y : 160)))
        active: pagina.vista.conGrafico
        sourceComponent: Gruppo {
            stile: ZelvoTheme.LAYOUTGROUP_WHITE

            Grafico {
                objectName: "grafico"
                anchors { fill: parent; margins: parent.width < 600 ? 8 : 24 }
                serie: pagina.vista.serie
                Accessible.role: Accessible.Chart
                Accessible.name: pagina.titolo
            }
        }
    }
    Item {
        id: legenda
        x: pagina.isAffiancati ? Math.floor(parent.width - Math.max(300, parent.width * 0.27)) : 0
        y: carta.active && !pagina.isAffiancati ? carta.y + carta.height : 0
        width: parent.width - x
        height: parent.height - y

        PaginaElenco {
            model: pagina.vista.serie
            delegate: RigaElenco {
                id: riga

                required titolo
                required sottotitolo
                required icona
                required property color colore
                required property bool isVisibile
                required property int index

                objectName: "serie" + index
                coloreSegno: isVisibile ? colore : ZelvoTheme.faintColor
                onClicked: pagina.vista.apriDettagli(index)
                azioni: BottoneRiga {
                    objectName: "btnNascondi" + riga.index
                    rigaDi: riga
                    icona: riga.isVisibile ? "visiblesi.png" : "visibleno.png"
                    descrizione: qsTrId(riga.isVisibile ? "RAPPORTI_NASCONDI_SERIE" : "RAPPORTI_MOSTRA_SERIE")
                    onClicked: pagina.vista.serie.mostraNascondi(riga.index)
                }
            }
            immagineVuota: "rapporti.png"
            testoVuoto: qsTrId("RAPPORTI_VUOTO")
        }
    }
}
