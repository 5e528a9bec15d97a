#include "geo/VistaWeb.h"

#include "common/HelperString.h"
#include "common/file/HelperFile.h"

#include <QDir>
#include <QJsonDocument>
#include <QRegularExpression>

#ifdef Q_OS_LINUX
#include <unistd.h>
#endif

using namespace Qt::StringLiterals;

/// Addresses come from settings too: of what lies on the device only the maps' own pages are shown.
static bool isAmmesso(const QUrl &indirizzo)
{
    const QString schema = indirizzo.scheme();
    if (schema == "qrc"_L1)
        return QDir::cleanPath(indirizzo.path(QUrl::FullyDecoded)).startsWith("/geo/"_L1);
    if (indirizzo.isLocalFile())
        return QDir::cleanPath(indirizzo.toLocalFile()).startsWith(HelperFile::getCartellaInterna() + "/geo/"_L1);
    return schema == "http"_L1 || schema == "https"_L1 || indirizzo == QUrl(u"about:blank"_s);
}

/// The browser ends the whole application when it can't lock its pages in, as for an administrator.
bool VistaWeb::isSupportata()
{
#ifdef Q_OS_LINUX
    return geteuid() != 0 || qEnvironmentVariableIsSet("QTWEBENGINE_DISABLE_SANDBOX");
#else
    return true;
#endif
}

bool VistaWeb::isSenzaRete(const QString &errore)
{
    return errore.contains("ERR_INTERNET_DISCONNECTED"_L1);
}

QString VistaWeb::getMotivo(const QString &errore)
{
    static const QRegularExpression indirizzi(u"\\S+:/\\S+"_s);
    const QString motivo = HelperString::rimuoviTag(errore).remove(indirizzi).simplified();
    return motivo.endsWith(u':') ? motivo.chopped(1) : motivo;
}

QString VistaWeb::getChiamata(const char *funzione, const QJsonArray &valori)
{
    QString json = QString::fromUtf8(QJsonDocument(valori).toJson(QJsonDocument::Compact));
    json.replace(u'<', "\\u003c"_L1).replace(QChar::LineSeparator, "\\u2028"_L1);
    json.replace(QChar::ParagraphSeparator, "\\u2029"_L1);
    return QLatin1StringView(funzione) + u'(' + json.sliced(1, json.size() - 2) + ");\n"_L1;
}

void VistaWeb::carica(const QUrl &indirizzo)
{
    const bool isMostrato = isSupportata() && isAmmesso(indirizzo);
    cambia(isMostrato ? indirizzo : QUrl());
    if (!isMostrato)
        Q_EMIT fallita(isSupportata() && !indirizzo.isEmpty() ? indirizzo.scheme() : u"WebView"_s);
}

void VistaWeb::cambia(const QUrl &indirizzo)
{
    ++m_richieste;
    m_indirizzo = m_luogo = indirizzo;
    m_titolo.clear();
    m_isInCorso = !indirizzo.isEmpty();
    m_isInAttesa = false;
    Q_EMIT statoChanged();
    Q_EMIT richiestaChanged();
}

void VistaWeb::setVisibile(bool visibile)
{
    m_isVisibile = visibile;
    Q_EMIT statoChanged();
}

void VistaWeb::setInAttesa(bool inAttesa)
{
    m_isInAttesa = inAttesa;
    Q_EMIT statoChanged();
}

bool VistaWeb::concludi(int richiesta)
{
    if (richiesta != m_richieste)
        return false;
    m_isInCorso = false;
    Q_EMIT statoChanged();
    return true;
}

void VistaWeb::riferisciCaricata(int richiesta)
{
    if (concludi(richiesta))
        Q_EMIT caricata();
}

void VistaWeb::riferisciErrore(int richiesta, const QString &errore)
{
    if (concludi(richiesta))
        Q_EMIT fallita(errore);
}

void VistaWeb::riferisciTitolo(int richiesta, const QString &titolo)
{
    if (richiesta != m_richieste)
        return;
    m_titolo = titolo;
    Q_EMIT titoloChanged();
}

void VistaWeb::riferisciLuogo(int richiesta, const QUrl &luogo)
{
    if (richiesta != m_richieste || luogo == m_luogo)
        return;
    m_luogo = luogo;
    // On its way to the page the browser spells the address anew and follows redirections.
    if (!m_isInCorso || luogo.hasFragment())
        Q_EMIT spostata(luogo);
}
