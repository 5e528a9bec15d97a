import QtQuick
import QtWebView

/// The system's browser, for one page. It is large: it is loaded with the first page that needs it, and nothing else may
/// import or link it. Qt's desktop engine then logs that it was initialised late: it wants to be loaded before the
/// application is made, which every start would pay for. The shared graphics context that it needs, main asks for.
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
