import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Bottoni"
    azioni: [
        BottoneTestata { icona: "cerca.png" },
        BottoneTestata { icona: "menupallini.png" }
    ]

    component Riga: Row {
        id: riga
        property string nome
        property size misura: Qt.size(190, 48)
        property string icona
        property string testo: qsTrId("ANNULLA")
        spacing: 16
        Bottone { width: riga.misura.width; height: riga.misura.height; stile: ZelvoTheme[riga.nome]; text: riga.testo; icona: riga.icona; descrizione: riga.nome }
        Bottone { width: riga.misura.width; height: riga.misura.height; stile: ZelvoTheme[riga.nome]; text: riga.testo; icona: riga.icona; descrizione: riga.nome; enabled: false }
    }

    Flow {
        anchors { fill: parent; margins: 16 }
        spacing: 8

        Riga { nome: "BOTTONE_PRIMARIO" }
        Riga { nome: "BOTTONE_SECONDARIO" }
        Riga { nome: "LONG_ROUND_BUTTON" }
        Riga { nome: "LONG_ROUND_BUTTON_SECONDARY" }
        Riga { nome: "ROUND_CORNER_BUTTON" }
        Riga { nome: "RECTANGULAR_BUTTON"; icona: "cerca.png"; testo: "Ok" }
        Riga { nome: "RAISED_SQUARE_BUTTON" }
        Riga { nome: "FLAT_BUTTON" }
        Riga { nome: "TRANSPARENT_BUTTON" }
        Riga { nome: "PREDEFINITO" }
        Riga { nome: "FLOATING_ACTION_BUTTON"; misura: Qt.size(64, 64); icona: "plus.png"; testo: "" }
        Riga { nome: "ROUND_SMALL_BUTTON"; misura: Qt.size(64, 64); icona: "edit.png"; testo: "" }
        Riga { nome: "ROUND_BIG_BUTTON"; misura: Qt.size(80, 80); icona: "ordini.png"; testo: "" }
        Riga { nome: "ROUND_BIG_CORNER_BUTTON"; misura: Qt.size(80, 80); icona: "ordini.png"; testo: "" }
        Riga { nome: "CORNER_BIG_BUTTON"; misura: Qt.size(80, 80); icona: "ordini.png"; testo: "" }
    }
}
