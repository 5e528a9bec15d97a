import QtQuick
import Zelvo

Schermata {
    property QtObject vista

    titolo: "Controlli"

    Flow {
        anchors { fill: parent; margins: 16 }
        spacing: 16

        Casella { text: "Casella" }
        Casella { text: "Casella"; checked: true }
        Casella { text: "Spenta"; checked: true; enabled: false }
        Scelta { text: "Scelta" }
        Scelta { text: "Scelta"; checked: true }
        ToggleSwitchZelvo { Accessible.name: "ToggleSwitchZelvo" }
        ToggleSwitchZelvo { Accessible.name: "ToggleSwitchZelvo"; checked: true }
        Contatore { Accessible.name: "Contatore"; value: 12; to: 999 }
        Contatore { Accessible.name: "Contatore"; value: 12; enabled: false }
        Cursore { Accessible.name: "Cursore"; width: 220; value: 0.4 }
        CursoreMedia { Accessible.name: "CursoreMedia"; width: 220; value: 0.4 }
        BottoneMedia { }
        BottoneMedia { checked: true }
        Avanzamento { width: 220; value: 60 }
        IndicatorePagine { count: 5; currentIndex: 2 }
        Schede { width: 460; testi: ["Ordini", "Clienti", "Articoli"]; currentIndex: 1 }
        CircularProgressBar { percentuale: 42 }
        Attesa { }
        Ruota { model: 31; currentIndex: 11 }
        Ruota { model: 31; currentIndex: 11; stile: ZelvoTheme.DATE_TIME_SPINNER_WHITE }
        ListaSuggerimenti { width: 200; model: ["Milano", "Modena", "Monza"] }
        Gruppo {
            width: 220
            height: 48
            stile: ZelvoTheme.LAYOUTGROUP_TOOLBAR
            Etichetta { anchors.centerIn: parent; text: "Barra"; color: "white" }
        }
    }
}
