import QtQuick
import Zelvo

/// The row of a customer, and its strip of visits when that is unfolded.
RigaElenco {
    id: riga

    required property SoggettoItemRenderer voce

    titolo: voce.riga1
    sottotitolo: voce.riga2
    iniziale: voce.iniziale || " "
    coloreSegno: voce.isScaduto ? voce.coloreScaduto : ZelvoTheme.firstColor
    conMenu: true
    onMenu: origine => voce.apriMenu(origine)
    azioni: Loader {
        active: riga.voce.isGiroVisite
        sourceComponent: BottoneRiga {
            objectName: "apriVisite"
            rigaDi: riga
            icona: riga.voce.isDropDownAperto ? "sopra.png" : "sotto.png"
            onClicked: riga.voce.isDropDownAperto = !riga.voce.isDropDownAperto
        }
    }
    isAperta: voce.isDropDownAperto
    sotto: StrisciaVisite {
        voce: riga.voce
    }
}
