import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property CatalogoInfoView vista

    titolo: "Informazioni azienda"

    PaginaElenco {
        larghezzaMassima: 640
        immagineVuota: "azienda.png"
        testata: Paragrafo {
            visible: text
            padding: 4
            stile: ZelvoTheme.TEXT_HEADER_2
            colore: ZelvoTheme.strongTextColor
            text: pagina.vista.nomeAzienda
            Accessible.role: Accessible.Heading
        }
        model: pagina.vista.gruppo
        delegate: RigaElenco {
            required property var modelData
            required property int index

            objectName: "recapito" + index
            icona: modelData.figura
            titolo: modelData.testo
            righeTitolo: 6
            onClicked: pagina.vista.apri(index)
        }
    }
}
