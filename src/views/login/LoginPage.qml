import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property LoginView vista

    titolo: qsTrId("LOGIN_TITLE")

    PaginaModulo {
        Icona {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: pagina.height >= 480
            nome: "logo.png"
            lato: 72
        }
        Paragrafo {
            visible: text
            text: pagina.vista.nota
            horizontalAlignment: Text.AlignHCenter
        }
        CampiLogin {
            width: parent.width
            visible: pagina.vista.isLoginPossibile
            modulo: pagina.vista.modulo
            onInviato: pagina.vista.login()
        }
        Paragrafo {
            visible: text
            text: pagina.vista.testo
            horizontalAlignment: Text.AlignHCenter
        }
        BottoneAttesa {
            objectName: "accedi"
            width: parent.width
            visible: pagina.vista.isLoginPossibile
            isInCorso: !pagina.vista.modulo.isAttivo
            text: qsTrId("LOGIN_TITLE")
            onClicked: pagina.vista.login()
        }
        Bottone {
            width: parent.width
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            visible: pagina.vista.isRegistrazionePossibile
            enabled: pagina.vista.modulo.isAttivo
            text: qsTrId("LOGIN_REGISTRA")
            onClicked: pagina.vista.registra()
        }
        Bottone {
            width: parent.width
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            visible: pagina.vista.isLogoutPossibile
            enabled: pagina.vista.modulo.isAttivo
            text: qsTrId("LOGIN_LOGOUT")
            onClicked: pagina.vista.logout()
        }
    }
}
