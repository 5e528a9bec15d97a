import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property SediAggiuntiveView vista

    titolo: qsTrId("SEDI_AGGIUNTIVE_TITLE")

    PaginaElenco {
        ricerca: pagina.vista.ricerca
        model: pagina.vista.sedi
        delegate: RigaElenco {
            id: riga

            required titolo
            required sottotitolo
            required property int index

            objectName: "sede" + index
            righeTitolo: 3
            icona: "sedi.png"
            onClicked: pagina.vista.scegli(index)
            azioni: BottoneRiga {
                objectName: "elimina" + riga.index
                rigaDi: riga
                visible: pagina.vista.isEliminabile
                icona: "cestino.png"
                onClicked: pagina.vista.chiediElimina(riga.index)
            }
        }
        immagineVuota: "sedi.png"
        testoVuoto: qsTrId("SEDI_AGGIUNTIVE_VUOTE")
        conNuovo: pagina.vista.isModificabile
        onNuovo: pagina.vista.apriNuovaSede()
    }
}
