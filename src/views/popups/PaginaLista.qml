import QtQuick
import QtQuick.Templates as T
import Zelvo

/// The page base of the popups that hold a long list: large, over a dark screen, and gone at a touch beside it.
PaginaPopup {
    id: pagina

    property alias titolo: titolo.text
    property alias model: lista.model
    property alias delegate: lista.delegate
    /// What stands between the title and the rows.
    property alias testata: testata.data
    property bool conRicerca: false
    property string suggerimentoRicerca: qsTrId("CERCA")
    property string testoVuoto: qsTrId("ELENCO_VUOTO")
    /// What a turned phone's keyboard leaves is for the field that is written and the rows.
    readonly property bool isStretta: schermo.height < 200
    /// They share the width.
    property alias pulsanti: pulsanti.data

    signal cerca(testo: string)

    width: Math.min(Math.floor(schermo.width * 0.9), 640)
    height: Math.floor(Math.max(schermo.height * 0.7, Math.min(420, schermo.height - 16)))
    velo: ZelvoTheme.VELO_FITTO
    closePolicy: opened ? T.Popup.CloseOnPressOutside : T.Popup.NoAutoClose // not by the second touch of a double tap
    onAboutToHide: gestito.close()

    FocusScope {
        anchors.fill: parent
        focus: true
        Keys.onPressed: evento => {
            evento.accepted = true
            if (evento.key === Qt.Key_Down)
                lista.entra()
            else if (pagina.conRicerca && !ricerca.activeFocus && /^[^\x00-\x20\x7f]$/.test(evento.text))
                ricerca.aggiungi(evento.text) // who just types means the search
            else
                evento.accepted = false
        }

        Column {
            id: testata
            width: parent.width
            spacing: 10

            Etichetta {
                id: titolo
                width: parent.width
                visible: text && pagina.schermo.height >= (pagina.conRicerca ? 260 : 200) // a row is worth more
                padding: 4
                stile: ZelvoTheme.TESTO_TITOLO
                Accessible.role: Accessible.Heading
            }
            CampoTesto {
                id: ricerca
                objectName: "ricerca"
                width: parent.width
                visible: pagina.conRicerca
                leftPadding: 44
                stile: ZelvoTheme.CAMPO_MODULO
                placeholderText: pagina.suggerimentoRicerca
                inputMethodHints: Qt.ImhNoPredictiveText // each letter counts at once, not each word
                onTextEdited: cercaTesto()
                onAccepted: {
                    if (CodiceLetto.isCodice(text)) // the next one takes its place
                        selectAll()
                }

                function cercaTesto() {
                    pagina.cerca(text)
                    lista.sostituisci()
                }
                function aggiungi(lettera: string) {
                    forceActiveFocus()
                    insert(length, lettera)
                    cercaTesto()
                }

                Icona {
                    x: 12
                    anchors.verticalCenter: parent.verticalCenter
                    nome: "cerca.png"
                    lato: 22
                }
            }
        }
        Lista {
            id: lista
            anchors { top: testata.bottom; topMargin: 8; left: parent.left; right: parent.right }
            anchors.bottom: pagina.isStretta ? parent.bottom : linea.top
            conBarraFissa: true
            onHeightChanged: if (activeFocus) positionViewAtIndex(currentIndex, ListView.Contain) // a keyboard came up
        }
        Loader {
            anchors.fill: lista
            active: lista.count === 0
            sourceComponent: GroupListaVuota {
                objectName: "vuoto"
                immagine: ricerca.text ? "cerca.png" : "elenco.png"
                testoNiente: ricerca.text ? qsTrId("ELENCO_NESSUN_RISULTATO") : pagina.testoVuoto
            }
        }
        Line {
            id: linea
            anchors { bottom: pulsanti.top; bottomMargin: 12 }
            width: parent.width
        }
        RigaPulsanti {
            id: pulsanti
            anchors { bottom: parent.bottom; bottomMargin: pagina.isStretta ? -100 : 0; right: parent.right }
            width: parent.width < 560 ? parent.width : 220 * visibleChildren.length
        }
    }
}
