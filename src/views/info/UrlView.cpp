#include "views/info/UrlView.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Installazione.h"
#include "geo/VistaWeb.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<std::optional<bool>> s_isBrowserDellAccount;

bool isAmmesso(const QUrl &indirizzo)
{
    return indirizzo.scheme() == "https"_L1 || indirizzo.scheme() == "http"_L1 || indirizzo.isLocalFile();
}
} // namespace

void UrlView::inizializza()
{
    m_indirizzo = QUrl(std::exchange(url, QString()));
    if (m_indirizzo.isEmpty())
        m_indirizzo = QUrl(QString(Installazione::SERVER_SITO));
}

void UrlView::transizioneCompletata()
{
    if (!isAmmesso(m_indirizzo))
        return errore(m_indirizzo.scheme());
    if (!VistaWeb::isSupportata())
        return errore(u"root"_s);
    m_isDaRipulire = !s_isBrowserDellAccount.value_or(false);
    m_isAperta = true;
    Q_EMIT cambiata();
}

/// The browser goes first: on some systems it lies over whatever the application draws.
void UrlView::goBack()
{
    m_isAperta = false;
    Q_EMIT cambiata();
    CatalogoView::goBack();
}

void UrlView::completato()
{
    s_isBrowserDellAccount = true;
    m_isCaricata = true;
    Q_EMIT cambiata();
}

void UrlView::errore(const QString &testo)
{
    PopupOk::apriPopupOk(VistaWeb::isSenzaRete(testo)
                             ? u"Connessione a internet assente"_s
                             : u"Errore o connessione a Internet ("_s + VistaWeb::getMotivo(testo) + u')');
    goBack();
}

SCHERMATA(UrlView, "UrlPage");
