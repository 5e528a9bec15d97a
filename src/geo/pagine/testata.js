// The head of the pages beside this file. It is written, so that all of it is there before a page's own script runs.
document.write(`
    <meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
    <title>...</title>
    <link rel="stylesheet" href="leaflet.css">
    <link rel="stylesheet" href="mappa.css">
    <script src="leaflet.min.js"></script>
    <script src="mappa.js"></script>`);
