#include "common/rete/HelperURL.h"

#include "common/Ganci.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"

#include <QMap>
#include <QRandomGenerator>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {

using Campi = QMap<QString, QString>;

constexpr int ATTESA_DEFAULT = 60'000;
/// Long: who gives up while the server still works on what it has received sends it twice.
constexpr int ATTESA_CONSEGNA = 120'000;
constexpr qsizetype BYTE_DI_INIZIO = 2048; // enough to tell a web page

RichiestaURL richiestaPer(const QString &url, const std::optional<CorpoRichiesta> &corpo = {})
{
    return {QNetworkRequest(QUrl(url)), {}, corpo};
}

Campi campi(const QStringList &nomi, const QStringList &valori)
{
    Campi campi;
    for (qsizetype i = 0; i < qMin(nomi.size(), valori.size()); ++i)
        campi.insert(nomi.at(i), valori.at(i));
    return campi;
}

CorpoRichiesta codifica(const Campi &campi)
{
    CorpoRichiesta corpo;
    for (auto campo = campi.begin(); campo != campi.end(); ++campo)
        corpo.aggiungiCampo(campo.key(), campo.value().toUtf8());
    return corpo;
}

RichiestaURL richiestaInParti(const QString &url, const QStringList &nomi, const QStringList &valori)
{
    const QByteArray tutto = (nomi + valori).join(u'\n').toUtf8();
    QByteArray confine;
    do {
        confine = QByteArray::number(QRandomGenerator::global()->bounded(100000001));
    } while (tutto.contains(confine));

    QByteArray corpo;
    for (qsizetype i = 0; i < qMin(nomi.size(), valori.size()); ++i) {
        QByteArray nome = nomi.at(i).toUtf8();
        nome.replace('"', "%22").replace('\r', "%0D").replace('\n', "%0A");
        corpo += "--" + confine + "\r\nContent-Disposition: form-data; name=\"" + nome + "\"\r\n\r\n"
                 + valori.at(i).toUtf8() + "\r\n";
    }
    corpo += "--" + confine + "--\r\n";

    RichiestaURL richiesta = richiestaPer(url, corpo);
    richiesta.richiesta.setRawHeader("Content-Type", "multipart/form-data; boundary=" + confine);
    return richiesta;
}

void leggiTesto(ProgressListener &listener, const QByteArray &risposta)
{
    listener.setDati(HelperFile::decodifica(risposta));
}

void leggiXML(ProgressListener &listener, const QByteArray &risposta)
{
    if (HelperXML::isPaginaWeb(QString::fromUtf8(risposta.left(BYTE_DI_INIZIO))))
        return listener.errore(Errore(M::m(MCatalogo::RISPOSTA_INATTESA)));
    DocumentoXML documento;
    try {
        if (risposta.contains('<')) {
            documento = HelperXML::analizza(risposta);
        } else {
            documento = std::make_shared<pugi::xml_document>();
            documento->append_child(pugi::node_pcdata).set_value(HelperFile::getUtf8(risposta).trimmed().constData());
        }
    } catch (const Errore &errore) {
        // The text opens a parenthesis.
        listener.errore(Errore(M::m(M::HELPERURL_ERRORE_PARSE_XML) + u": "_s + errore.messaggio() + u')'));
        return;
    }
    listener.setDati(documento);
}

} // namespace

HelperURL::HelperURL(const ProgressListenerPtr &listener)
    : m_ricevitori(std::make_shared<Ricevitori>()), m_attesa(getAttesa())
{
    setListener(listener);
}

void HelperURL::setListener(const ProgressListenerPtr &listener)
{
    if (listener) {
        m_ricevitori = std::make_shared<Ricevitori>(*m_ricevitori);
        m_ricevitori->listener = listener;
    } else {
        m_ricevitori->listener = std::make_shared<ProgressListenerVuoto>();
    }
}

void HelperURL::getStringdaUrl(const QString &url)
{
    chiedi(richiestaPer(url), leggiTesto);
}

void HelperURL::getStringdaRequest(const RichiestaURL &richiesta)
{
    chiedi(richiesta, leggiTesto);
}

void HelperURL::getXMLdaRequest(const RichiestaURL &richiesta)
{
    chiedi(richiesta, leggiXML);
}

void HelperURL::getXMLdaXML(const QString &url, const DocumentoXML &documento)
{
    if (documento)
        chiedi(richiestaPer(url, HelperXML::getMarkup(*documento).toUtf8()), leggiXML);
    else
        m_ricevitori->listener->errore(Errore(u"Nessun documento XML da inviare"_s));
}

void HelperURL::getStringdaString(const QString &url, const QString &testo,
                                  const std::optional<RichiestaURL> &richiesta)
{
    RichiestaURL completa = richiesta.value_or(richiestaPer(url));
    completa.corpo = testo.toUtf8();
    chiedi(completa, leggiTesto);
}

void HelperURL::getStringdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori)
{
    chiedi(richiestaPer(url, codifica(campi(nomi, valori))), leggiTesto);
}

void HelperURL::getXMLdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori)
{
    chiedi(richiestaPer(url, codifica(campi(nomi, valori))), leggiXML);
}

void HelperURL::getXMLdaParametriPOST2(const QString &url, const QStringList &nomi, const QStringList &valori)
{
    chiedi(richiestaInParti(url, nomi, valori), leggiXML);
}

void HelperURL::getXMLdaPostFile(const QString &url, const QStringList &file, const QStringList &nomi,
                                 const QStringList &valori, const QString &prefissoNome, const QString &prefissoFile)
{
    Campi tutti = nomi.size() == valori.size() ? campi(nomi, valori) : Campi();
    for (qsizetype i = 0; i < file.size(); ++i) {
        const QString indice = QString::number(i);
        tutti.insert(prefissoNome + indice, HelperFile::getSoloNomeFile(file.at(i)));
        tutti.remove(prefissoFile + indice);
    }
    CorpoRichiesta corpo = codifica(tutti);
    for (qsizetype i = 0; i < file.size(); ++i)
        corpo.aggiungiCampoFile(prefissoFile + QString::number(i), file.at(i));
    RichiestaURL richiesta = richiestaPer(url, corpo);
    richiesta.richiesta.setRawHeader("Cache-Control", "no-cache");
    richiesta.isConsegna = true;
    chiedi(richiesta, leggiXML);
}

void HelperURL::downloadFile(const QString &file, const QString &url, bool preventBackup,
                             const std::optional<RichiestaURL> &richiesta, bool isText)
{
    RichiestaURL completa = richiesta.value_or(RichiestaURL());
    completa.richiesta.setUrl(QUrl(url));

    const RicevitoriPtr r = m_ricevitori;
    Trasferimento::Riscontri riscontri;
    riscontri.stato = r->stato ? r->stato : [](int) {};
    riscontri.eta = r->eta;
    riscontri.guasto = riscontri.rifiuto = [r](const Errore &errore) { r->listener->errore(errore); };
    riscontri.fine = [=](const QByteArray &) {
        if (preventBackup && !file.isEmpty())
            HelperFile::escludiDaBackup(file);
        r->listener->completato();
    };
    avvia(completa, std::move(riscontri), Trasferimento::Deposito{file, isText});
}

void HelperURL::downloadFileDaParametriPost(const QString &file, const QString &url, const QStringList &nomi,
                                            const QStringList &valori)
{
    downloadFile(file, url, true, richiestaPer(url, codifica(campi(nomi, valori))));
}

void HelperURL::chiedi(const RichiestaURL &richiesta, LetturaRisposta lettura)
{
    const RicevitoriPtr r = m_ricevitori;
    Trasferimento::Riscontri riscontri;
    riscontri.stato = [r](int stato) {
        if (r->stato)
            r->stato(stato);
        else if (stato >= 400)
            r->listener->errore(getErroreStato(stato));
    };
    riscontri.fine = [r, lettura](const QByteArray &risposta) {
        if (risposta.isEmpty())
            r->listener->errore(Errore(M::m(M::HELPERURL_RISPOSTA_VUOTA)));
        else
            lettura(*r->listener, risposta);
    };
    riscontri.guasto = [r](const Errore &errore) {
        if (r->erroreIO)
            r->erroreIO(errore);
        else
            r->listener->errore(errore);
    };
    riscontri.rifiuto = [r](const Errore &errore) { r->listener->errore(errore); };
    avvia(richiesta, std::move(riscontri));
}

void HelperURL::avvia(const RichiestaURL &richiesta, Trasferimento::Riscontri riscontri,
                      const std::optional<Trasferimento::Deposito> &deposito)
{
    riscontri.progresso = [r = m_ricevitori](qint64 ricevuti, qint64 totale) {
        if (r->progresso)
            r->progresso(ricevuti, totale);
    };
    riscontri.spiegazione = m_ricevitori->spiegazione;
    m_inCorso.removeAll(nullptr);
    const int attesa = richiesta.isConsegna && m_attesa == ATTESA_DEFAULT ? ATTESA_CONSEGNA : m_attesa;
    m_inCorso.append(Trasferimento::avvia(richiesta, attesa, riscontri, deposito));
}

void HelperURL::annulla()
{
    for (const QPointer<Trasferimento> &trasferimento : std::exchange(m_inCorso, {})) {
        if (trasferimento)
            trasferimento->annulla();
    }
}

int HelperURL::getAttesa()
{
    const double attesa = Preferenze::getPreferenzaNumber(DefinizioniCommon::URLREQUEST_TIMEOUT);
    return attesa >= 1 && attesa <= std::numeric_limits<int>::max() ? int(attesa) : ATTESA_DEFAULT;
}

void HelperURL::isInternetCollegato(const std::function<void(bool)> &risposta)
{
    Esito listener;
    listener.dati<QString>([risposta](const QString &) { tenta([&risposta] { risposta(true); }); })
        .errore([risposta](const Errore &) { risposta(false); });
    HelperURL(listener).getStringdaUrl(Ganci::get().urlWellknown());
}

bool HelperURL::isDellaRete(const Errore &errore)
{
    const int numero = errore.numero();
    return (numero >= 100 && numero < 600) || numero == TRASFERIMENTO_FALLITO || numero == TRASFERIMENTO_RIFIUTATO;
}

bool HelperURL::isAssente(const Errore &errore)
{
    constexpr int MANCANTE = 404;
    constexpr int ELIMINATO = 410;
    return errore.numero() == MANCANTE || errore.numero() == ELIMINATO;
}

Errore HelperURL::getErroreStato(int stato)
{
    constexpr int TROPPO_GRANDE = 413;
    const QString inizio = stato == TROPPO_GRANDE ? M::m(MCatalogo::INVIO_TROPPO_GRANDE) + u' ' : QString();
    return Errore(inizio + M::m(M::HELPERURL_ERRORE_SERVER) + u": "_s + QString::number(stato), stato);
}

QString HelperURL::getIndirizzoMostrabile(const QString &url)
{
    QUrl indirizzo = QUrl(url).adjusted(QUrl::RemoveUserInfo | QUrl::RemoveQuery | QUrl::RemoveFragment);
    indirizzo.setPath(Segreti::mascheraNome(indirizzo.path()));
    return indirizzo.toString();
}
