import QtQuick
import Zelvo

Schermata {
    id: pagina

    required property CatalogoView vista
    readonly property GeometriaTessere misure: vista.geometria
    /// The order button stands in the bar; on a narrow page it floats over the tiles, unless they are hardly higher.
    readonly property bool isLarga: width >= (height < 500 ? altroInBarra + 142 : 700)
    /// What a short search and the bar's other buttons take.
    readonly property int altroInBarra: vista.isAggiungiTutto ? 326 : 278
    /// Where the grid was while its cells change.
    property real posizioneTenuta

    function misura() {
        if (misure && header && height > header.height) // the first sizes are not yet those of the stage
            misure.ridimensiona(width, height, height - header.height - categorie.height)
    }
    function scorri(posizione: real) {
        if (posizione === 0)
            categorie.y = 0
        if (!elenco.count) // it is asked again when the tiles have their size
            return
        elenco.setPosizione(posizione)
        vista.posizione = elenco.getPosizione()
    }

    titolo: qsTrId("BOTTONI_CATALOGO")
    onWidthChanged: misura()
    onHeightChanged: misura()
    Component.onCompleted: misura()
    Keys.onDownPressed: {
        vista.concludi()
        elenco.entra()
    }
    // A scanner may begin while the keyboard is on a tile or a button. Plus and minus are a tile's, and "=" is the plus
    // of many a keyboard, without Shift.
    Keys.onPressed: evento => {
        evento.accepted = /^[^\x00-\x20\x7f+=-]/.test(evento.text)
        if (evento.accepted)
            cerca.comincia(evento.text)
    }

    background: Rectangle { color: ZelvoTheme.backgroundColor } // even, as the bar that slides over it
    header: Rectangle {
        readonly property color fondo: color

        implicitHeight: ZelvoTheme.actionbarHeight
        color: ZelvoTheme.firstColor

        BackButton {
            id: indietro
            anchors { left: parent.left; leftMargin: 4; verticalCenter: parent.verticalCenter }
            colore: ZelvoTheme.textOnFirstColor
        }
        CampoRicerca {
            id: cerca
            anchors { left: indietro.right; verticalCenter: parent.verticalCenter }
            width: pagina.width < 1280 ? Math.min(comandi.x - x, 640) : comandi.x - x
            ricerca: pagina.vista.ricerca
        }
        Row {
            id: comandi
            anchors { right: parent.right; rightMargin: 4; verticalCenter: parent.verticalCenter }

            BottoneTestata {
                objectName: "aggiungiTutto"
                visible: pagina.vista.isAggiungiTutto
                icona: "doubleplus.png"
                descrizione: qsTrId("INTERA_LABEL")
                onClicked: pagina.vista.aggiungiTutto()
            }
            BottoneTestata {
                objectName: "renderers"
                visible: pagina.vista.isRenderers
                icona: "renderers.png"
                descrizione: qsTrId("ARTICOLI_TIPO_RENDERER")
                onClicked: pagina.vista.apriRenderers()
            }
            Item {
                id: postoOrdine
                width: ordine.width + 16
                height: 48
                visible: pagina.isLarga && pagina.vista.isBottoneOrdine
            }
        }
    }

    Connections {
        target: pagina.vista
        function onScorriA(posizione) { pagina.scorri(posizione) }
        function onSuggerimentoDovuto() {
            const prima = elenco.itemAtIndex(0) as ArticoloItemRenderer
            if (prima && prima.piu.visible && elenco.scorrimento < prima.piu.y && !cerca.isInUso)
                pagina.vista.suggerisci(prima.piu)
        }
    }
    Connections {
        target: pagina.vista.articoli
        function onSostituite() {
            elenco.sostituisci()
            pagina.scorri(0)
        }
    }
    Connections {
        target: pagina.misure
        function onStaPerCambiare() { pagina.posizioneTenuta = pagina.vista.posizione }
        function onAssestata() { pagina.scorri(pagina.posizioneTenuta) }
    }

    Item {
        id: corpo
        anchors.fill: parent
        clip: true

        BarraCategorie {
            id: categorie
            objectName: "categorie"
            z: 1
            width: parent.width
            categorie: pagina.vista.categorie
            pagina: Qt.size(pagina.width, pagina.height)
            margine: Math.max(8, elenco.x + pagina.misure.carta.x)
            onHeightChanged: pagina.misura()

            NumberAnimation on y {
                id: scatto
                running: false
                duration: 100
            }
        }
        GrigliaTessere {
            id: elenco

            property real partenza
            property real precedente

            objectName: "articoli"
            x: Math.floor((corpo.width - width) / 2)
            height: corpo.height
            topMargin: categorie.height + 2
            bottomMargin: ordine.visible && !pagina.isLarga ? 76 : 8
            colonne: pagina.misure.colonne
            cellWidth: pagina.misure.cella.width
            cellHeight: pagina.misure.cella.height
            maximumFlickVelocity: pagina.vista.velocitaMassima
            count: cellWidth > 1 ? pagina.vista.articoli.numero : 0
            Keys.enabled: !pagina.vista.isInCorso // no more than a finger may it order what stood there before
            delegate: ArticoloItemRenderer {
                griglia: elenco
                vista: pagina.vista
            }

            onMovementStarted: {
                scatto.stop()
                partenza = precedente = scorrimento
            }
            onScorrimentoChanged: {
                if (count)
                    pagina.vista.posizione = getPosizione()
                if (!pagina.vista.isDraggingEnabled)
                    return
                let alto = categorie.y
                const qui = Math.min(scorrimento, fine)
                if (moving && Math.abs(qui - partenza) >= pagina.vista.sogliaTrascinamento) {
                    alto -= qui - precedente
                    precedente = qui
                }
                categorie.y = Math.min(0, Math.max(alto, -categorie.height, -scorrimento))
            }
            onMovementEnded: {
                scatto.to = categorie.y < -categorie.height / 2 && scorrimento >= categorie.height ? -categorie.height : 0
                scatto.start()
            }
        }
        Loader {
            anchors { fill: parent; topMargin: elenco.topMargin; bottomMargin: elenco.bottomMargin }
            active: elenco.count === 0 && !pagina.vista.isInCorso
            sourceComponent: GroupListaVuota {
                readonly property bool isVuoto: pagina.vista.motivoVuoto !== ""

                objectName: isVuoto ? "vuoto" : "nessunRisultato"
                immagine: isVuoto ? "nientearticoli.png" : "cerca.png"
                icona: isVuoto ? "sync.png" : ""
                isPremibile: isVuoto && pagina.vista.isDaScaricare
                onPremuto: pagina.vista.vaiAggiorna()
                testoNiente: qsTrId(isVuoto ? "ARTICOLI_NIENTE_ARTICOLI"
                                            : pagina.vista.isInAttesaScelta ? "CERCA" : "ELENCO_NESSUN_RISULTATO")
                labelOperazioni: isVuoto ? pagina.vista.motivoVuoto
                                         : pagina.vista.isInAttesaScelta ? "" : qsTrId("ELENCO_CAMBIA_RICERCA")
            }
        }
        Rectangle {
            objectName: "inCorso"
            anchors.fill: parent
            visible: pagina.vista.isInCorso
            color: Qt.alpha(ZelvoTheme.cardColor, 0.7)

            Scudo { anchors.fill: parent } // the tiles are those of the list before
            Attesa { anchors.centerIn: parent }
        }
        Bottone {
            id: ordine
            objectName: "ordine"
            parent: pagina.isLarga ? postoOrdine : corpo
            x: Math.floor((parent.width - width) / 2)
            y: pagina.isLarga ? 5 : corpo.height - height - 14
            width: Math.min(implicitWidth + 8, pagina.width - (pagina.isLarga ? pagina.altroInBarra : 32))
            height: pagina.isLarga ? 38 : 50
            visible: pagina.vista.isBottoneOrdine
            stile: pagina.isLarga ? ZelvoTheme.BOTTONE_SECONDARIO : ZelvoTheme.BOTTONE_PRIMARIO
            icona: pagina.vista.isOrdine ? "picking.png" : "plus.png"
            latoIcona: 22
            text: pagina.vista.testoOrdine
            onClicked: pagina.vista.vaiOrdine()
        }
    }
}
