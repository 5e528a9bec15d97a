import QtQuick
import Zelvo

/// The buttons that lead on from a record, side by side and in as many rows as they need: an icon above its text.
Gruppo {
    id: barra

    /// Values with nome, testo, icona and isAttiva.
    required property var azioni
    readonly property int righe: Math.ceil(azioni.length / Math.max(1, Math.floor((width - 8) / (6.5 * ZelvoTheme.fontSize2))))
    readonly property int colonne: Math.max(1, Math.ceil(azioni.length / Math.max(1, righe)))

    signal scelta(nome: string)

    width: parent.width
    height: griglia.height + 8
    visible: azioni.length
    stile: ZelvoTheme.LAYOUTGROUP_WHITE

    Grid {
        id: griglia
        anchors.centerIn: parent
        columns: barra.colonne

        Repeater {
            model: barra.azioni.map(azione => azione.nome) // a button that only changes keeps the focus

            Bottone {
                id: tasto

                required property int index
                // None for a moment, where there are fewer than before
                readonly property var azione: barra.azioni[index] ?? { nome: "", testo: "", icona: "", isAttiva: false }

                objectName: azione.nome
                width: Math.floor((barra.width - 8) / barra.colonne)
                height: Math.max(72, testo.y + testo.height + 8)
                enabled: azione.isAttiva
                descrizione: azione.testo
                onClicked: barra.scelta(azione.nome)

                Icona {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 12
                    nome: tasto.azione.icona
                    lato: 26
                    colore: ZelvoTheme.firstColor
                }
                Etichetta {
                    id: testo
                    x: 2
                    y: 42
                    width: tasto.width - 4
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    colore: ZelvoTheme.strongTextColor
                    text: tasto.descrizione
                    lineHeight: 1
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                    horizontalAlignment: Text.AlignHCenter
                    Accessible.ignored: true
                }
            }
        }
    }
}
