// The map of the pages beside this file. Markers are drawn on one canvas, which bears thousands of them.
"use strict";

const ZOOM_VICINO = 15;
const LARGHEZZA = 26; // of a marker, which stands on its point
const ALTEZZA = 36;
const GOCCIA = new Path2D("M13 35C10 27 1 21 1 13a12 12 0 0 1 24 0c0 8-9 14-12 22z");
const OCCHIO = new Path2D("M8.5 13a4.5 4.5 0 0 1 9 0a4.5 4.5 0 0 1-9 0z");
const TINTE = {
    MARKER_RED: "#d93a2f", MARKER_YELLOW: "#f2b705", MARKER_GREEN: "#23984f", MARKER_BLUE: "#1565d8",
    MARKER_ORANGE: "#ef7d14", MARKER_PURPLE: "#8443b8", MARKER_AZURE: "#29a8e0",
};

var map;
const markers = new Map();
const stato = { tocchi: 0, toccato: -1 };
let cerchio = null;
let riferisci = () => {};

// As paths: without a GPU, a picture that is copied onto the canvas costs a hundred times more.
function disegnaSpillo(pennello, angolo, { icona, lettera }) {
    pennello.save();
    pennello.translate(angolo.x, angolo.y);
    pennello.globalAlpha = 1;
    pennello.fillStyle = TINTE[icona];
    pennello.fill(GOCCIA);
    pennello.fillStyle = pennello.strokeStyle = "#fff";
    pennello.lineWidth = 1.5;
    pennello.stroke(GOCCIA);
    if (lettera) {
        pennello.font = "bold 14px sans-serif";
        pennello.textAlign = "center";
        pennello.fillText(lettera, 13, 18);
    } else {
        pennello.fill(OCCHIO);
    }
    pennello.restore();
}

const Spillo = L.CircleMarker.extend({
    options: { bubblingMouseEvents: false },
    _updateBounds() {
        this._pxBounds = L.bounds(this._point.subtract([LARGHEZZA / 2, ALTEZZA]), this._point.add([LARGHEZZA / 2, 1]));
    },
    _containsPoint(punto) {
        return this._pxBounds.contains(punto);
    },
    _updatePath() {
        if (this._renderer._drawing && !this._empty())
            disegnaSpillo(this._renderer._ctx, this._pxBounds.min, this.options.figura);
    },
});

// What lies below the tiles, and shows the map moving where there are none.
const Griglia = L.GridLayer.extend({ createTile: () => L.DomUtil.create("div", "griglia") });

function comeTesto(elemento, testo) {
    return Object.assign(document.createElement(elemento), { textContent: testo });
}

function nuovaMappa(centro, zoom, sfondo) {
    map = L.map("map-canvas", {
        preferCanvas: true, zoomSnap: 0.1, minZoom: 1, maxZoom: 19, zoomControl: false, attributionControl: false,
    }).setView(centro, zoom);
    new Griglia({ tileSize: 64 }).addTo(map);
    if (sfondo.tessere) {
        L.tileLayer(sfondo.tessere, { maxZoom: 19, zIndex: 2 }).addTo(map);
        L.control.attribution({ prefix: false }).addAttribution(comeTesto("p", sfondo.attribuzione).innerHTML).addTo(map);
    }
    L.control.zoom({ position: "bottomright", zoomInTitle: "+", zoomOutTitle: "-" }).addTo(map);
    L.control.scale({ imperial: false }).addTo(map);
}

// From now on the title tells where the map is and what was tapped.
function riferisciNelTitolo() {
    riferisci = () => document.title = JSON.stringify({ ...stato, ...map.getCenter().wrap() });
    map.on("moveend", riferisci);
}

// All that the map was given so far stands.
function riferisciPronta() {
    stato.isPronta = true;
    riferisci();
}

function metti(numero, latitudine, longitudine, figura, toccato) {
    markers.set(numero, new Spillo([latitudine, longitudine], { figura }).on("click", toccato).addTo(map));
}

function aggiungiMarker(righe) {
    // The rarer a colour, the higher it lies: the few must not vanish below the many.
    const quanti = {};
    for (const [, , , icona] of righe)
        quanti[icona] = (quanti[icona] || 0) + 1;
    righe.sort((a, b) => quanti[b[3]] - quanti[a[3]]);
    for (const [numero, latitudine, longitudine, icona] of righe) {
        metti(numero, latitudine, longitudine, { icona }, () => {
            stato.toccato = numero;
            ++stato.tocchi;
            riferisci();
        });
    }
}

// A marker that brings its texts along.
function aggiungiCliente(numero, latitudine, longitudine, colore, lettera, nome, testo) {
    metti(numero, latitudine, longitudine, { icona: "MARKER_" + colore.toUpperCase(), lettera },
          () => descrivi(numero, nome, testo));
}

function descrivi(numero, titolo, testo) {
    const contenuto = document.createElement("div");
    contenuto.id = "content" + numero;
    contenuto.append(comeTesto("b", titolo), comeTesto("span", testo));
    L.popup({ maxWidth: 200, offset: [0, 8 - ALTEZZA] })
        .setLatLng(markers.get(numero).getLatLng()).setContent(contenuto).openOn(map);
}

function aggiungiCerchio(centro, metri, bordo, fondo) {
    cerchio = L.circle(centro, {
        radius: metri, color: bordo, weight: 2, fillColor: fondo, fillOpacity: 1, interactive: false,
    }).addTo(map);
}

function adatta(sudOvest, nordEst, margine) {
    const area = L.latLngBounds(sudOvest, nordEst);
    if (cerchio)
        area.extend(cerchio.getLatLng().toBounds(2 * cerchio.getRadius()));
    const inquadra = () => map.fitBounds(area, {
        paddingTopLeft: [margine, margine + ALTEZZA], paddingBottomRight: [margine, margine],
        maxZoom: ZOOM_VICINO, animate: false,
    });
    // A view that is still being laid out has no size to fit into.
    if (map.getSize().y > 2 * margine + ALTEZZA)
        inquadra();
    else
        map.once("resize", () => adatta(sudOvest, nordEst, margine));
}
