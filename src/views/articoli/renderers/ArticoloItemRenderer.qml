import QtQuick
import Zelvo

/// An article in the catalogue's grid, in whatever layout: its screen's geometry says where each part lies.
TesseraGriglia {
    id: tessera

    required property CatalogoView vista
    readonly property var dati: vista.articoli.versione >= 0 && vista.articoli.getTessera(indice)
    readonly property GeometriaTessere misure: vista.geometria
    readonly property alias piu: piu

    component Testo: Etichetta {
        required property rect area

        x: area.x
        y: area.y
        width: area.width
        height: area.height
        visible: area.width > 0
        lineHeight: 1
        Accessible.ignored: true
    }
    component Tasto: BottoneQuantita {
        required property rect area

        x: area.x
        y: area.y
        width: area.width
        height: area.height
        focusPolicy: Qt.NoFocus // a scanner goes on typing in the search; the keyboard has + and -
    }

    objectName: "tessera" + indice
    leftInset: misure.carta.x
    rightInset: misure.carta.x
    topInset: misure.carta.y
    bottomInset: misure.carta.y
    text: dati.descrizione || " "
    contentItem: Item { }
    containmentMask: vista.isSoloImmagine && quadro.visible ? quadro : null
    Accessible.description: dati.codice + " " + dati.prezzo + " " + dati.ordinati
    onClicked: vista.apri(indice)
    onTastoLungo: if (piu.visible) vista.piuLungo(indice)
    onTasto: codice => {
        if (codice === Qt.Key_Plus && piu.visible)
            vista.piu(indice)
        else if (codice === Qt.Key_Minus && meno.visible)
            vista.meno(indice)
    }

    Item {
        id: quadro
        x: tessera.misure.immagine.x
        y: tessera.misure.immagine.y
        width: tessera.misure.immagine.width
        height: tessera.misure.immagine.height
        visible: width > 0

        Rectangle {
            anchors { fill: parent; margins: -2 }
            visible: color.a > 0
            color: tessera.misure.fondoImmagine
        }
        ImmagineArticolo {
            objectName: "immagine"
            anchors.fill: parent
            indirizzo: tessera.dati.immagine
        }
        Icona {
            id: triangolo
            objectName: "triangolo"
            anchors { right: parent.right; bottom: parent.bottom }
            visible: tessera.dati.iconaTriangolo !== ""
            rotation: 180
            nome: visible ? "triangle.png" : ""
            lato: Math.max(40, Math.min(quadro.height / 3, 72))
            tinta: tessera.dati.tintaTriangolo
        }
        Icona {
            anchors { right: parent.right; bottom: parent.bottom; margins: 2 }
            visible: triangolo.visible
            nome: tessera.dati.iconaTriangolo
            lato: triangolo.lato * 0.45
            tinta: ZelvoTheme.testoSu(tessera.dati.tintaTriangolo)
        }
        Icona {
            objectName: "pallino"
            x: tessera.vista.isPallinoBasso ? quadro.width - width - 5 : 5
            y: tessera.vista.isPallinoBasso ? quadro.height - height - 5 : 5
            visible: nome !== ""
            nome: tessera.dati.pallino
            lato: 18
        }
    }
    Testo {
        objectName: "codice"
        area: tessera.misure.codice
        text: area.width > 0 ? tessera.dati.codice : ""
        font.pixelSize: tessera.misure.carattereCodice
        fontSizeMode: Text.HorizontalFit // half a code would be another one
        minimumPixelSize: 8
    }
    Testo {
        objectName: "descrizione"
        area: tessera.misure.descrizione
        text: tessera.dati.descrizione
        colore: tessera.misure.coloreDescrizione.a > 0 ? tessera.misure.coloreDescrizione : ZelvoTheme.strongTextColor
        font.pixelSize: tessera.misure.carattere
        wrapMode: Text.Wrap
        verticalAlignment: tessera.misure.isCentrato ? Text.AlignVCenter : Text.AlignTop
    }
    Testo {
        objectName: "dettagli"
        area: tessera.misure.dettagli
        text: area.width > 0 ? tessera.dati.dettagli : ""
        font.pixelSize: tessera.misure.carattereCodice
        wrapMode: Text.Wrap
        verticalAlignment: Text.AlignTop
    }
    Testo {
        objectName: "prezzo"
        area: tessera.misure.prezzo
        text: tessera.dati.prezzo
        colore: tessera.vista.colorePrezzo
        font { pixelSize: tessera.misure.caratterePrezzo; bold: true }
        fontSizeMode: Text.Fit // half a price would be a wrong one
        minimumPixelSize: 8
    }
    Testo {
        objectName: "ordinati"
        area: tessera.misure.ordinati
        text: tessera.dati.ordinati
        colore: !tessera.dati.isOrdinato ? ZelvoTheme.textColor
                : tessera.misure.coloreOrdinati.a > 0 ? tessera.misure.coloreOrdinati : ZelvoTheme.firstColor
        font { pixelSize: tessera.misure.carattere; bold: tessera.dati.isOrdinato }
        fontSizeMode: Text.Fit
        minimumPixelSize: 8
    }
    Tasto {
        id: meno
        objectName: "meno"
        area: tessera.misure.meno
        visible: area.width > 0 && tessera.dati.isArticolo
        isPiu: false
        onClicked: tessera.vista.meno(tessera.indice)
    }
    Tasto {
        id: piu
        objectName: "piu"
        area: tessera.misure.piu
        visible: area.width > 0 && tessera.dati.isArticolo
        onClicked: tessera.vista.piu(tessera.indice)
        onPressAndHold: tessera.vista.piuLungo(tessera.indice)
    }
    Rectangle {
        anchors.fill: tessera.background
        visible: tessera.down
        radius: 12
        color: ZelvoTheme.strongTextColor
        opacity: 0.08
    }
}
