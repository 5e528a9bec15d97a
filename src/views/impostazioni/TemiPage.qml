import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property TemiView vista

    /// A tile as it would be.
    component Campione: Rectangle {
        id: campione

        required property TemiView tema
        property bool isRotondo: tema.isRotondi
        property string icona

        height: width
        radius: isRotondo ? width / 2 : width / 6
        color: tema.primo

        Icona {
            anchors.centerIn: parent
            nome: campione.icona
            lato: Math.max(16, Math.round(campione.width * 0.44))
            tinta: ZelvoTheme.testoSu(campione.color)
        }
    }
    component Forma: Pulsante {
        id: forma

        required property TemiView tema
        required property bool isRotonda
        readonly property bool isScelta: isRotonda === tema.isRotondi

        width: (parent.width - 12) / 2
        height: nome.y + nome.height + 12
        Accessible.role: Accessible.RadioButton
        Accessible.checked: isScelta
        onClicked: tema.isRotondi = isRotonda

        background: Rectangle {
            radius: 12
            color: forma.isScelta ? ZelvoTheme.firstColorLight : ZelvoTheme.cardColor
            border { width: forma.isScelta ? 2 : 1; color: forma.isScelta ? ZelvoTheme.firstColor : ZelvoTheme.lineColor }

            Fuoco {
                visible: forma.visualFocus
            }
        }
        Campione {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 16
            width: 72
            tema: forma.tema
            isRotondo: forma.isRotonda
            icona: forma.isScelta ? "conferma.png" : ""
        }
        Etichetta {
            id: nome
            x: 8
            y: 96
            width: forma.width - 16
            stile: ZelvoTheme.TESTO_FORTE
            text: forma.text
            horizontalAlignment: Text.AlignHCenter
            Accessible.ignored: true
        }
    }

    titolo: qsTrId("TEMI_SELEZIONA")

    PaginaScheda {
        testoSalva: qsTrId("TEMI_OK")
        testoAnnulla: qsTrId("TEMI_ANNULLA")
        onSalva: pagina.vista.salva()

        Carta {
            titolo: qsTrId("TEMI_ANTEPRIMA")

            Rectangle {
                width: parent.width
                height: esempi.height + 32
                radius: 12
                color: pagina.vista.sfondo
                border.color: ZelvoTheme.lineColor

                Row {
                    id: esempi
                    anchors.centerIn: parent
                    spacing: 12

                    Repeater {
                        model: ["articoli.png", "clienti.png", "ordini.png", "impostazioni.png"]

                        Campione {
                            required property string modelData

                            width: Math.min(pagina.height < 480 ? 56 : 96, Math.floor((esempi.parent.width - 68) / 4))
                            tema: pagina.vista
                            icona: modelData
                        }
                    }
                }
            }
            GrigliaCampi {
                campi: pagina.vista.modulo.campi
            }
        }
        Carta {
            titolo: qsTrId("TEMI_PULSANTI_HOME")

            Row {
                width: parent.width
                spacing: 12

                Forma {
                    objectName: "rotondi"
                    tema: pagina.vista
                    isRotonda: true
                    text: qsTrId("TEMI_ROTONDI")
                }
                Forma {
                    objectName: "quadrati"
                    tema: pagina.vista
                    isRotonda: false
                    text: qsTrId("TEMI_QUADRATI")
                }
            }
        }
    }
}
