import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Campi"

    Flow {
        id: campi
        anchors { fill: parent; margins: 16 }
        spacing: 16

        LabeledTextInput { width: 222; etichetta: "Nome"; text: "Rossi Giorgio" }
        LabeledTextInput { width: 222; etichetta: "Password"; text: "segreta"; echoMode: TextInput.Password }
        LabeledTextInput { width: 222; etichetta: "In errore"; text: "giorgio@"; inErrore: true }
        LabeledTextInput { width: 222; etichetta: "Scelta"; text: "1 gennaio"; conScelta: true; Component.onCompleted: setActive(true) }
        LabeledTextInput { width: 222; etichetta: "Spento"; text: "Rossi"; enabled: false }
        LabeledTextInput { width: 222; etichetta: "Vuoto"; placeholderText: "facoltativo" }
        LabeledTextInput { width: 222; etichetta: "Colorato"; text: "Rossi"; Component.onCompleted: setColor(ZelvoTheme.firstColor) }
        CampoTesto { Accessible.name: "CampoTesto"; width: 222; stile: ZelvoTheme.GREY_TEXT_INPUT; text: "GREY_TEXT_INPUT" }
        CampoTesto { Accessible.name: "CampoTesto"; width: 222; stile: ZelvoTheme.BLANK_TEXT_INPUT; text: "BLANK_TEXT_INPUT" }
        CampoTesto { Accessible.name: "CampoTesto"; width: 460; stile: ZelvoTheme.TEXT_INPUT_ROUND; text: "TEXT_INPUT_ROUND" }
        AreaTesto { descrizione: "Nota"; width: 460; height: 90; text: "TEXT_INPUT_AREA\nLa nota di un ordine può avere più righe" }
        AreaTesto { descrizione: "Nota"; width: 460; height: 60; stile: ZelvoTheme.BLANK_TEXT_INPUT_AREA; text: "BLANK_TEXT_INPUT_AREA" }
        AreaTesto { descrizione: "Nota"; width: 460; height: 60; stile: ZelvoTheme.LONG_TEXT_AREA; text: "LONG_TEXT_AREA" }
    }
}
