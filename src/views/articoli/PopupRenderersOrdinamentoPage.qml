import QtQuick
import Zelvo

PaginaColonna {
    id: pagina

    required property PopupRenderersOrdinamento popup
    /// On a phone that lies on its side the layouts stand in one row.
    readonly property bool isBasso: schermo.height < Math.min(560, schermo.width)

    width: Math.min(schermo.width - 24, isBasso ? 720 : 520)
    spazio: 12

    Item {
        width: parent.width
        height: 40

        Etichetta {
            anchors { fill: parent; rightMargin: 48 }
            stile: ZelvoTheme.TESTO_TITOLO
            text: qsTrId("ARTICOLI_TIPO_RENDERER")
            Accessible.role: Accessible.Heading
        }
        Bottone {
            objectName: "chiudi"
            anchors.right: parent.right
            width: 44
            height: 40
            icona: "x.png"
            onClicked: pagina.popup.close()
        }
    }
    Grid {
        id: scelte
        width: parent.width
        columns: pagina.isBasso ? pagina.popup.layout.length : 3
        spacing: 8

        Repeater {
            model: pagina.popup.layout

            Pulsante {
                id: scelta

                required property var modelData
                required property int index
                readonly property color colore: modelData.isScelto ? ZelvoTheme.firstColor : ZelvoTheme.strongTextColor

                objectName: "layout" + index
                width: (scelte.width + 8) / scelte.columns - 8
                height: 60 + Math.ceil(2.5 * nome.font.pixelSize)
                text: modelData.testo
                Accessible.checked: modelData.isScelto
                onClicked: pagina.popup.scegliLayout(index)

                background: Rectangle {
                    radius: 12
                    color: scelta.modelData.isScelto || scelta.down ? ZelvoTheme.firstColorLight : ZelvoTheme.cardColor
                    border.width: scelta.modelData.isScelto ? 2 : 1
                    border.color: scelta.modelData.isScelto ? ZelvoTheme.firstColor : ZelvoTheme.lineColor
                }
                Icona {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 12
                    nome: scelta.modelData.icona
                    lato: 36
                    colore: scelta.colore
                }
                Etichetta {
                    id: nome
                    anchors { fill: parent; margins: 6; topMargin: 52 }
                    stile: ZelvoTheme.TESTO_DIDASCALIA
                    colore: scelta.colore
                    text: scelta.text
                    wrapMode: Text.Wrap
                    lineHeight: 1
                    fontSizeMode: Text.Fit
                    minimumPixelSize: 11
                    horizontalAlignment: Text.AlignHCenter
                    Accessible.ignored: true
                }
                Fuoco { visible: scelta.visualFocus }
            }
        }
    }
    Item {
        width: parent.width
        height: 56

        Etichetta {
            id: invito
            anchors { left: parent.left; right: dimensione.left; top: parent.top; bottom: parent.bottom }
            stile: ZelvoTheme.TESTO_FORTE
            text: qsTrId("ARTICOLI_DIMENSIONE_TESTO")
            wrapMode: Text.WordWrap
            lineHeight: 1
            fontSizeMode: Text.Fit
            minimumPixelSize: 10
        }
        Contatore {
            id: dimensione
            objectName: "dimensioneTesto"
            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
            editable: false
            from: pagina.popup.dimensioneMinima
            to: pagina.popup.dimensioneMassima
            value: pagina.popup.dimensioneTesto
            Accessible.name: invito.text
            onValueModified: pagina.popup.dimensioneTesto = value
        }
    }
    Grid {
        width: parent.width
        visible: pagina.popup.isOrdinamento
        columns: pagina.isBasso ? 2 : 1

        Etichetta {
            width: pagina.isBasso ? parent.width / 2 : parent.width
            height: pagina.isBasso ? 48 : 36
            stile: ZelvoTheme.TESTO_FORTE
            text: qsTrId("ARTICOLI_ORDINAMENTO")
        }
        Bottone {
            objectName: "ordinamento"
            width: pagina.isBasso ? parent.width / 2 : parent.width
            stile: ZelvoTheme.BOTTONE_SECONDARIO
            text: pagina.popup.ordinamento
            icona: "dropdown.png"
            isIconaDopo: true
            descrizione: qsTrId("ARTICOLI_ORDINAMENTO")
            onClicked: pagina.popup.scegliOrdinamento()
        }
    }
}
