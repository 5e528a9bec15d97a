import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property QtObject vista
    property int tocchi: 0

    objectName: "pagina"

    Column {
        anchors.centerIn: parent
        spacing: 16

        LabeledTextInput { objectName: "nome"; etichetta: "nome"; text: "Rossi" }
        LabeledTextInput { objectName: "password"; etichetta: "password"; text: "segreta"; echoMode: TextInput.Password }
        LabeledTextInput { objectName: "data"; conScelta: true; onTapped: ++pagina.tocchi }
        LabeledTextInput { objectName: "spento"; conScelta: true; enabled: false; text: "Antica Trattoria dell'Orologio"; onTapped: ++pagina.tocchi }
        Bottone { id: origine; objectName: "fumetto"; text: "apri"; onClicked: fumetto.open() }
    }
    Scorrimento {
        anchors.bottom: parent.bottom
        width: 200
        height: 96
        spacing: 8

        Bottone { objectName: "intero"; height: 60; text: "intero" }
        Bottone { objectName: "tagliato"; text: "tagliato"; onClicked: ++pagina.tocchi }
        Bottone { text: "ultimo" }
    }
    Fumetto {
        id: fumetto
        origine: origine
        contentWidth: 100
        contentHeight: 40
        Etichetta { objectName: "contenuto"; text: "testo" }
    }
}
