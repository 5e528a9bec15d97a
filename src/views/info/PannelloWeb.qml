import QtQuick
import QtWebView

/// The system's browser, for one page. It is large: it is loaded with the first page that needs it, and nothing else may
/// import or link it.
WebView {
    signal completato
    signal errore(testo: string)

    onLoadingChanged: richiesta => {
        if (richiesta.status === WebView.LoadSucceededStatus)
            completato()
        else if (richiesta.status === WebView.LoadFailedStatus)
            errore(richiesta.errorString)
    }
}
