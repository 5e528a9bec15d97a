import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property QtObject vista
    property string premuti

    objectName: "pagina"
    azioni: [
        LabeledTextInput { objectName: "scelta"; width: 20; conScelta: true; onTapped: pagina.premuti += "scelta " },
        CampoTesto { objectName: "campo"; width: 100; onAccepted: pagina.premuti += text + " " },
        HomeButton { objectName: "tessera"; width: 20; onTriggered: pagina.premuti += "tessera " },
        BottoneTestata { objectName: "tasto"; icona: "cerca.png"; onClicked: pagina.premuti += "tasto " },
        RiquadroIcona {
            objectName: "riquadro"
            stile: ZelvoTheme.ROUND_BIG_BUTTON
            icona: "clienti.png"
            lato: 48
            onClicked: pagina.premuti += "riquadro "
        }
    ]

    PaginaElenco {
        filtri: Filtro { objectName: "filtro"; checkable: true; onToggled: pagina.premuti += checked + " " }
        model: 100
        delegate: RigaElenco {
            required property int index

            objectName: "riga" + index
            titolo: objectName
            conMenu: true
            onClicked: pagina.premuti += objectName + " "
            onMenu: pagina.premuti += "menu" + index + " "
        }
    }
}
