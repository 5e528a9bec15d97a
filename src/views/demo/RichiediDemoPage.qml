import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property RichiediDemoView vista

    titolo: qsTrId("RICHIEDI_DEMO_TITLE")

    PaginaModulo {
        enabled: !pagina.vista.lavoro.isInCorso

        Paragrafo {
            text: qsTrId("RICHIEDI_DEMO_RICHIEDI_DEMO")
            horizontalAlignment: Text.AlignHCenter
        }
        LabeledTextInput {
            objectName: "nome"
            width: parent.width
            etichetta: qsTrId("RICHIEDI_DEMO_NOME")
            text: pagina.vista.nome
            onTextChanged: pagina.vista.nome = text
            onAccepted: email.campo.forceActiveFocus()
        }
        LabeledTextInput {
            id: email
            width: parent.width
            etichetta: qsTrId("RICHIEDI_DEMO_EMAIL")
            campo.inputMethodHints: Qt.ImhEmailCharactersOnly
            text: pagina.vista.email
            onTextChanged: pagina.vista.email = text
            onAccepted: telefono.campo.forceActiveFocus()
        }
        LabeledTextInput {
            id: telefono
            width: parent.width
            etichetta: qsTrId("RICHIEDI_DEMO_TELEFONO")
            campo.inputMethodHints: Qt.ImhDialableCharactersOnly
            text: pagina.vista.telefono
            onTextChanged: pagina.vista.telefono = text
            onAccepted: {
                campo.focus = false
                pagina.vista.invia()
            }
        }
        Column {
            width: parent.width

            Scelta {
                text: qsTrId("RICHIEDI_DEMO_SONO_AZIENDA")
                checked: pagina.vista.isAzienda
                onToggled: pagina.vista.isAzienda = true
            }
            Scelta {
                text: qsTrId("RICHIEDI_DEMO_SONO_AGENTE")
                checked: !pagina.vista.isAzienda
                onToggled: pagina.vista.isAzienda = false
            }
        }
        BottoneAttesa {
            objectName: "invia"
            width: parent.width
            isInCorso: pagina.vista.lavoro.isInCorso
            text: qsTrId("RICHIEDI_DEMO_BUTTON")
            onClicked: pagina.vista.invia()
        }
    }
}
