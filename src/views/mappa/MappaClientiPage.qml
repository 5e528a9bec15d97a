import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property MappaClientiView vista

    titolo: qsTrId("GEO_TITOLO_VIEW")

    PaginaModulo {
        spazio: 12

        IntestazioneMappa {
            icona: "clienti.png"
            titolo: qsTrId("MAPPA_CERCA_PER")
        }
        Grid {
            id: scelte
            width: parent.width
            columns: pagina.height < 480 && width > 400 ? 2 : 1

            Repeater {
                model: [
                    { nome: "radioTutti", testo: "MAPPA_TUTTI", modo: MappaClientiView.Tutti },
                    { nome: "radioGiorno", testo: "MAPPA_APPUNTAMENTI", modo: MappaClientiView.Giorno },
                    { nome: "radioGruppo", testo: "MAPPA_GRUPPO", modo: MappaClientiView.Gruppo },
                    { nome: "radioDistanza", testo: "MAPPA_DISTANZA", modo: MappaClientiView.Distanza }
                ]

                Scelta {
                    required property var modelData

                    objectName: modelData.nome
                    width: scelte.width / scelte.columns
                    text: qsTrId(modelData.testo)
                    checked: pagina.vista.modo === modelData.modo
                    onClicked: pagina.vista.modo = modelData.modo
                }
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
