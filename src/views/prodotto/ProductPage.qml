import QtQuick
import Zelvo

/// Where there is room the texts and the order's buttons stand beside the picture; else below it, over a bar.
Schermata {
    id: pagina

    required property ProductView vista
    readonly property bool isAmpia: width >= 640 && width > height
    readonly property bool isBassa: height < 480

    titolo: qsTrId("PRODUCT_TITLE")
    focus: true
    Keys.onLeftPressed: vista.sfoglia(-1)
    Keys.onRightPressed: vista.sfoglia(1)

    Scorrimento {
        id: scorri
        anchors { left: parent.left; right: parent.right; top: parent.top; bottom: barra.top }
        margine: pagina.isAmpia && !pagina.isBassa ? 16 : 12
        larghezzaMassima: 1180

        Gruppo {
            id: scheda

            readonly property int margine: pagina.isBassa || width < 480 ? 16 : 24
            /// What the picture may take of the height, so that what follows it begins in sight.
            readonly property real posto: scorri.height - 2 * scorri.margine - 2 * margine - (pagina.isAmpia && pagina.isBassa ? 0
                                          : !pagina.isAmpia ? 200 : correlati.visible ? correlati.height + scorri.spacing : 0)

            width: parent.width
            height: Math.max(galleria.y + galleria.height, testi.y + testi.height) + margine
            stile: ZelvoTheme.LAYOUTGROUP_WHITE

            GalleriaProdotto {
                id: galleria
                x: scheda.margine
                y: scheda.margine
                width: Math.floor((scheda.width - 2 * x) * (pagina.isAmpia ? 0.52 : 1))
                height: latoMassimo + altezzaScelta
                vista: pagina.vista
                latoMassimo: Math.floor(Math.min(width, pagina.vista.scalaImmagine * Math.min(width, Math.max(160, scheda.posto - altezzaScelta))))
            }
            Column {
                id: testi
                x: pagina.isAmpia ? galleria.x + galleria.width + (pagina.isBassa ? 24 : 40) : scheda.margine
                y: pagina.isAmpia ? galleria.y + Math.max(0, Math.floor((galleria.height - height) / 2)) : galleria.y + galleria.height + 16
                width: scheda.width - x - scheda.margine
                spacing: pagina.isAmpia && !pagina.isBassa ? 20 : 10

                Paragrafo {
                    objectName: "descrizione"
                    stile: ZelvoTheme.TESTO_VETRINA
                    text: pagina.vista.descrizione
                    Accessible.role: Accessible.Heading
                }
                Paragrafo {
                    objectName: "prezzo"
                    visible: text
                    stile: ZelvoTheme.TESTO_VETRINA
                    colore: ZelvoTheme.firstColor
                    text: pagina.vista.prezzo
                }
                Loader {
                    width: Math.min(parent.width, 380)
                    active: pagina.isAmpia && pagina.vista.isOrdine
                    visible: active
                    sourceComponent: ComandiProdotto { vista: pagina.vista }
                }
                Paragrafo {
                    objectName: "dettagli"
                    visible: text
                    text: pagina.vista.dettagli
                }
            }
        }
        CorrelatiProdotto {
            id: correlati
            vista: pagina.vista
        }
    }
    BarraPiede {
        id: barra
        height: comandi.active ? comandi.height + 24 : 0
        larghezzaMassima: 480

        Loader {
            id: comandi
            width: parent.width
            active: !pagina.isAmpia && pagina.vista.isOrdine
            sourceComponent: ComandiProdotto { vista: pagina.vista }
        }
    }

    NumberAnimation { id: inCima; target: scorri; property: "contentY"; to: 0; duration: 150 }
    Connections {
        target: pagina.vista
        function onArticoloChanged() { inCima.restart() }
    }
}
