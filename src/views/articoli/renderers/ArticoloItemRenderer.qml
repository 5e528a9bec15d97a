import QtQuick
import Zelvo

/// An article in the catalogue's grid, in whatever layout: its screen's geometry says where each part lies.
RigaLista {
    id: tessera

    required property CatalogoView vista
    required property int index
    required property string descrizione
    required property string codice
    required property string dettagli
    required property string prezzo
    required property string ordinati
    required property bool isOrdinato
    required property bool isSeparatore
    required property string immagine
    required property string pallino
    required property string iconaTriangolo
    required property color tintaTriangolo
    readonly property GeometriaTessere misure: vista.geometria
    readonly property alias piu: piu

    component Testo: Etichetta {
        required property rect posto

        x: posto.x
        y: posto.y
        width: posto.width
        height: posto.height
        visible: posto.width > 0
        lineHeight: 1
        Accessible.ignored: true
    }
    component Tasto: BottoneQuantita {
        required property rect posto

        x: posto.x
        y: posto.y
        width: posto.width
        height: posto.height
        focusPolicy: Qt.NoFocus // a scanner goes on typing in the search; the keyboard has + and -
    }

    objectName: "tessera" + index
    width: misure.cella.width
    height: misure.cella.height
    leftInset: misure.carta.x
    rightInset: misure.carta.x
    topInset: misure.carta.y
    bottomInset: misure.carta.y
    stile: ZelvoTheme.LAYOUTGROUP_ITEMRENDERER_WHITE
    text: descrizione
    contentItem: Item { }
    containmentMask: vista.isSoloImmagine && quadro.visible ? quadro : null
    Accessible.description: codice + " " + prezzo + " " + ordinati
    onClicked: vista.apri(index)
    Keys.onPressed: evento => {
        if (evento.key === Qt.Key_Plus && piu.visible)
            vista.piu(index)
        else if (evento.key === Qt.Key_Minus && meno.visible)
            vista.meno(index)
    }

    Item {
        id: quadro
        x: tessera.misure.immagine.x
        y: tessera.misure.immagine.y
        width: tessera.misure.immagine.width
        height: tessera.misure.immagine.height
        visible: width > 0

        ImmagineArticolo {
            objectName: "immagine"
            anchors.fill: parent
            indirizzo: tessera.immagine
        }
        Icona {
            id: triangolo
            objectName: "triangolo"
            anchors { right: parent.right; bottom: parent.bottom }
            visible: tessera.iconaTriangolo !== ""
            rotation: 180
            nome: visible ? "triangle.png" : ""
            lato: Math.max(40, Math.min(quadro.height / 3, 72))
            tinta: tessera.tintaTriangolo
        }
        Icona {
            anchors { right: parent.right; bottom: parent.bottom; margins: 2 }
            visible: triangolo.visible
            nome: tessera.iconaTriangolo
            lato: triangolo.lato * 0.45
            tinta: ZelvoTheme.testoSu(tessera.tintaTriangolo)
        }
        Icona {
            objectName: "pallino"
            x: tessera.vista.isPallinoBasso ? quadro.width - width - 5 : 5
            y: tessera.vista.isPallinoBasso ? quadro.height - height - 5 : 5
            visible: nome !== ""
            nome: tessera.pallino
            lato: 18
        }
    }
    Testo {
        objectName: "codice"
        posto: tessera.misure.codice
        text: visible ? tessera.codice : ""
        font.pixelSize: tessera.misure.carattereCodice
    }
    Testo {
        objectName: "descrizione"
        posto: tessera.misure.descrizione
        text: tessera.descrizione
        colore: ZelvoTheme.strongTextColor
        font.pixelSize: tessera.misure.carattere
        wrapMode: Text.Wrap
        verticalAlignment: tessera.misure.isCentrato ? Text.AlignVCenter : Text.AlignTop
    }
    Testo {
        objectName: "dettagli"
        posto: tessera.misure.dettagli
        text: visible ? tessera.dettagli : ""
        font.pixelSize: tessera.misure.carattereCodice
        wrapMode: Text.Wrap
        verticalAlignment: Text.AlignTop
    }
    Testo {
        objectName: "prezzo"
        posto: tessera.misure.prezzo
        text: tessera.prezzo
        colore: tessera.vista.colorePrezzo
        font { pixelSize: tessera.misure.caratterePrezzo; bold: true }
        fontSizeMode: Text.Fit // half a price would be a wrong one
        minimumPixelSize: 8
    }
    Testo {
        objectName: "ordinati"
        posto: tessera.misure.ordinati
        text: tessera.ordinati
        colore: tessera.isOrdinato ? ZelvoTheme.firstColor : ZelvoTheme.textColor
        font { pixelSize: tessera.misure.carattere; bold: tessera.isOrdinato }
        fontSizeMode: Text.Fit
        minimumPixelSize: 8
    }
    Tasto {
        id: meno
        objectName: "meno"
        posto: tessera.misure.meno
        visible: posto.width > 0 && !tessera.isSeparatore
        isPiu: false
        onClicked: tessera.vista.meno(tessera.index)
    }
    Tasto {
        id: piu
        objectName: "piu"
        posto: tessera.misure.piu
        visible: posto.width > 0 && !tessera.isSeparatore
        onClicked: tessera.vista.piu(tessera.index)
        onPressAndHold: tessera.vista.piuLungo(tessera.index)
    }
    Rectangle {
        anchors.fill: tessera.background
        visible: tessera.down
        radius: 12
        color: ZelvoTheme.strongTextColor
        opacity: 0.08
    }
}
