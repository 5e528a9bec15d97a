import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupFirma2 popup
    /// A pad takes every touch, so both must show without scrolling: on a low screen they stand side by side.
    readonly property bool isAffiancate: popup.isSecondaFirma && schermo.height < 640 && schermo.width > schermo.height
    readonly property bool isMinima: isAffiancate && schermo.height < 320 // what height there is belongs to them
    readonly property int larghezza: isAffiancate ? Math.floor((availableWidth - 16) / 2) : availableWidth
    readonly property int altezzaLibera: schermo.height - 2 * margine - 2 * padding - 68
    readonly property int altezza: Math.max(96, Math.min(0.62 * larghezza, 300,
        !popup.isSecondaFirma || isAffiancate ? altezzaLibera - 76 : altezzaLibera / 2 - 84))

    width: Math.floor(Math.min(schermo.width * 0.95, isAffiancate ? 1000 : 760))
    pulsanti: [
        BottoneAnnulla { popup: pagina.popup },
        BottoneOk { onClicked: pagina.popup.ok() }
    ]

    Grid {
        columns: pagina.isAffiancate ? 2 : 1
        spacing: 16
        verticalItemAlignment: Grid.AlignBottom

        Column {
            spacing: 8

            Etichetta {
                width: pagina.larghezza
                height: pagina.isAffiancate ? condizioni.height : implicitHeight + 4
                stile: ZelvoTheme.TESTO_TITOLO
                text: pagina.popup.titolo
                wrapMode: Text.Wrap
                Accessible.role: Accessible.Heading
            }
            RiquadroFirma {
                id: prima
                width: pagina.larghezza
                altezza: pagina.altezza
                nome: "firma1"
                descrizione: pagina.popup.titolo
                firma: pagina.popup.firma1
            }
        }
        Column {
            visible: pagina.popup.isSecondaFirma
            spacing: 8

            Item {
                id: condizioni
                width: pagina.larghezza
                height: Math.max(accetta.height, leggi.height)

                Etichetta {
                    id: accetta
                    anchors { left: parent.left; right: leggi.left; rightMargin: 12; verticalCenter: parent.verticalCenter }
                    height: pagina.isMinima ? leggi.height : implicitHeight
                    stile: ZelvoTheme.TESTO_TITOLO
                    text: qsTrId("ORDINE_ACCETTA_CONDIZIONI")
                    wrapMode: Text.Wrap
                    fontSizeMode: pagina.isMinima ? Text.Fit : Text.FixedSize
                    minimumPixelSize: 10
                }
                Bottone {
                    id: leggi
                    objectName: "condizioni"
                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                    stile: ZelvoTheme.BOTTONE_FILTRO
                    icona: "estratto.png"
                    latoIcona: 20
                    text: qsTrId("COMANDO_LEGGI")
                    Accessible.name: qsTrId("ORDINE_CONDIZIONI_VENDITA")
                    onClicked: pagina.popup.apriCondizioni()
                }
            }
            RiquadroFirma {
                width: pagina.larghezza
                altezza: pagina.altezza
                nome: "firma2"
                descrizione: accetta.text
                firma: pagina.popup.firma2
                penna.enabled: !prima.penna.active // the hand that signs above rests here
            }
        }
    }
}
