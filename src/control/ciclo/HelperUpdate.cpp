#include "control/ciclo/HelperUpdate.h"

#include "common/HelperRuntime.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/FunzioniNative.h"

#include <QFileInfo>
#include <QTemporaryDir>
#include <QVersionNumber>
#include <QXmlStreamReader>

using namespace Qt::StringLiterals;

namespace {
/// The address of one of the application's files in the maker's update folder. Throws unless that is reached by HTTPS.
QString getUrlAggiornamento(const QString &coda)
{
    const QString cartella = Installazione::CARTELLA_AGGIORNAMENTI;
    if (QUrl(cartella).scheme() != "https"_L1)
        throw Errore(M::m(MCatalogo::UPDATE_URL_NON_VALIDO));
    return cartella + u'/' + HelperRuntime::getFilenameRuntime() + coda;
}

QString leggiVersionePubblicata(const QString &descrittore)
{
    QXmlStreamReader xml(HelperFile::getByteArray(descrittore));
    xml.readNextStartElement();
    const QString spazio = xml.namespaceUri().toString();
    for (; xml.readNextStartElement(); xml.skipCurrentElement()) {
        if (xml.name() == "versionNumber"_L1 && xml.namespaceUri() == spazio)
            return xml.readElementText().trimmed();
    }
    return {};
}
} // namespace

void HelperUpdate::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void HelperUpdate::controllaAggiornamento()
{
    if (!isSupportato())
        return m_listener->completato();
    try {
        const QString descrittore = HelperFile::getCartellaInterna() + "/update.xml"_L1;
        scarica(descrittore, getUrlAggiornamento(u"-app.xml"_s), poi([=, this] { confronta(descrittore); }));
    } catch (const std::exception &errore) {
        rinuncia(errore);
    }
}

void HelperUpdate::confronta(const QString &descrittore)
{
    const QString versione = leggiVersionePubblicata(descrittore);
    qsizetype letti = 0;
    const QVersionNumber pubblicata = QVersionNumber::fromString(versione, &letti);
    if (pubblicata.isNull() || letti != versione.size()) // nothing but numbers goes into an address
        throw Errore(u"The update descriptor names no version"_s);
    if (pubblicata.normalized() <= QVersionNumber::fromString(HelperRuntime::getVersione()).normalized())
        return;
    const QString normalizzata = HelperRuntime::correggiVersione(versione);
    m_nuovaVersione = versione;
    m_urlRuntime = getUrlAggiornamento(u'_' + QString(normalizzata).remove(u'.') + installatore.value().estensione);
    m_listener->setDati(normalizzata);
}

void HelperUpdate::scaricaAggiornamento()
{
    try {
        if (m_urlRuntime.isEmpty())
            throw Errore(M::m(MCatalogo::UPDATE_URL_NON_VALIDO));
        if (Preferenze::getPreferenzaString(Definizioni::UPDATE_ULTIMO_TENTATIVO) == m_urlRuntime)
            return FunzioniNative::aprisito(m_urlRuntime, false);
        Preferenze::setPreferenzaString(Definizioni::UPDATE_ULTIMO_TENTATIVO, m_urlRuntime);

        const auto cartella = std::make_shared<QTemporaryDir>();
        if (!cartella->isValid())
            throw Errore(cartella->errorString());
        const QString pacchetto = cartella->filePath("update"_L1 + installatore.value().estensione);
        scarica(pacchetto, m_urlRuntime, poi([=, this] {
                    if (!QFileInfo::exists(pacchetto))
                        return m_listener->errore(Errore(M::m(MCatalogo::UPDATE_RUNTIME_NON_TROVATO)));
                    installatore.value().installa(pacchetto, m_nuovaVersione);
                    cartella->setAutoRemove(false); // the updater reads it when we have gone
                }));
    } catch (const std::exception &errore) {
        rinuncia(errore);
    }
}

void HelperUpdate::scarica(const QString &file, const QString &url, const ProgressListenerPtr &listener)
{
    HelperURL(listener).downloadFile(file, url);
}

Esito HelperUpdate::poi(std::function<void()> passo)
{
    const auto io = shared_from_this();
    return Esito().completato([io, passo = std::move(passo)] { passo(); }).errore([io](const Errore &errore) {
        io->rinuncia(errore);
    });
}

void HelperUpdate::rinuncia(const std::exception &errore)
{
    GestoreEccezioni::gestisciEccezioneNascosta(errore);
    m_listener->completato();
}
