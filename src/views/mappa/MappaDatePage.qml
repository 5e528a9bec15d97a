import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaSelezioneDate vista

    titolo: qsTrId("GEO_TITOLO_VIEW")

    PaginaModulo {
        IntestazioneMappa {
            icona: "calendario.png"
            titolo: qsTrId("MAPPA_SELEZIONA_DATE")
        }
        Grid {
            id: date

            readonly property real larghezza: (width + spacing) / columns - spacing

            width: parent.width
            columns: width > 400 ? 2 : 1
            spacing: 12

            LabeledTextInput {
                id: inizio
                objectName: "textDataInizio"
                width: date.larghezza
                etichetta: qsTrId("MAPPA_DATA_INIZIO")
                text: pagina.vista.dataInizio
                conScelta: true
                conFreccia: true
                onTapped: pagina.vista.scegliInizio(inizio)
            }
            LabeledTextInput {
                id: fine
                objectName: "textDataFine"
                width: date.larghezza
                etichetta: qsTrId("MAPPA_DATA_FINE")
                text: pagina.vista.dataFine
                conScelta: true
                conFreccia: true
                onTapped: pagina.vista.scegliFine(fine)
            }
        }
        Bottone {
            objectName: "btnCerca"
            width: parent.width
            stile: ZelvoTheme.BOTTONE_PRIMARIO
            text: qsTrId("MAPPA_CERCA")
            onClicked: pagina.vista.cerca()
        }
    }
}
