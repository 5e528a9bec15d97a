import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property IncassoView vista

    titolo: qsTrId("INCASSO_TITLE")

    PaginaScheda {
        onSalva: pagina.vista.salva()

        Etichetta {
            width: parent.width
            leftPadding: 4
            visible: text
            stile: ZelvoTheme.TESTO_TITOLO
            text: pagina.vista.cliente
        }
        ModuloCampi {
            modulo: pagina.vista.modulo
        }
        Carta {
            visible: sospesi.count > 0

            Repeater {
                id: sospesi
                model: pagina.vista.sospesi

                RigaValore {
                    required property var modelData

                    etichetta: modelData.riferimento
                    valore: modelData.saldo
                }
            }
        }
        Carta {
            visible: pagina.vista.isFotocamera

            Quadro {
                objectName: "foto"
                width: parent.width
                height: 180
                visible: pagina.vista.isFoto
                immagine: pagina.vista.anteprima
            }
            Bottone {
                objectName: "scatta"
                width: parent.width
                stile: ZelvoTheme.BOTTONE_SECONDARIO
                icona: "camera.png"
                text: qsTrId("ORDINE_SCATTA_FOTO")
                onClicked: pagina.vista.scatta()
            }
        }
    }
}
