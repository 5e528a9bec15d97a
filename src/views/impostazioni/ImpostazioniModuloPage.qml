import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property ImpostazioniModuloView vista

    titolo: qsTrId(vista.titolo)

    PaginaScheda {
        conPulsanti: false

        ModuloCampi {
            modulo: pagina.vista.modulo
        }
    }
}
