#include "common/eccezioni/GestoreEccezioni.h"

#include "common/Ganci.h"
#include "common/HelperRuntime.h"
#include "common/OperazioniPianificate.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/Segreti.h"
#include "common/rete/HelperURL.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QDeadlineTimer>
#include <QLoggingCategory>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

namespace {

// A fault that comes back with every frame has told its story after a few reports.
constexpr int MASSIMO_RAPPORTI_AL_MINUTO = 20;

Q_LOGGING_CATEGORY(diarioErrori, "zelvo.errori")

bool s_isSegnalazioneInCorso = false;

bool isTroppi()
{
    static QDeadlineTimer minuto;
    static int rapporti = 0;
    if (minuto.hasExpired()) {
        minuto.setRemainingTime(std::chrono::minutes(1));
        rapporti = 0;
    }
    return ++rapporti > MASSIMO_RAPPORTI_AL_MINUTO;
}

DocumentoXML creaRapporto(const EccezioneNonGestita &eccezione, const QString &messaggio, const QString &dettagli)
{
    const QString schermata = OperazioniPianificate::getInstance().getActiveView();
    const auto documento = std::make_shared<pugi::xml_document>();
    ElementoXML rapporto = documento->append_child("eccezionetrasmessa");
    const auto aggiungi = [&rapporto](const char *nome, const QString &testo) {
        rapporto.append_child(nome).text().set(testo.trimmed().toUtf8().constData());
    };
    aggiungi("versione", HelperRuntime::getVersione());
    aggiungi("data", QString::number(QDateTime::currentMSecsSinceEpoch()));
    aggiungi("chiaveattivazione", Preferenze::getApplicationId());
    aggiungi("eccezione", dettagli + u' ' + schermata + u" - "_s + QString::number(eccezione.numero) + u": "_s
                              + Segreti::maschera(messaggio) + u" - "_s + Segreti::maschera(eccezione.traccia));
    aggiungi("det", dettagli);
    aggiungi("vie", schermata);
    return documento;
}

bool isIgnorata(const QString &messaggio)
{
    QStringList frammenti;
    try {
        frammenti = OperazioniPianificate::getInstance().getEccezioniIgnorate();
    } catch (const std::exception &) {
        // Rather a report too many than none.
    }
    return std::any_of(frammenti.cbegin(), frammenti.cend(),
                       [&messaggio](const QString &frammento) { return messaggio.contains(frammento); });
}

} // namespace

void GestoreEccezioni::gestisciEccezioneNascosta(const std::exception &errore) noexcept
{
    gestisciEccezioneNascosta(Errore::da(errore).messaggio());
}

void GestoreEccezioni::gestisciEccezioneNascosta(const QString &messaggio) noexcept
{
    // What fails while a report is made would report itself for ever.
    if (s_isSegnalazioneInCorso)
        return;
    const QScopedValueRollback inCorso(s_isSegnalazioneInCorso, true);
    try {
        qCWarning(diarioErrori).noquote() << Segreti::maschera(messaggio); // offline, the report reaches nobody
        OperazioniPianificate::getInstance().gestisciEccezione({0, messaggio, {}});
    } catch (...) { }
}

void GestoreEccezioni::gestisciEccezione(const EccezioneNonGestita &eccezione, const QString &dettagli) noexcept
{
    const QScopedValueRollback inCorso(s_isSegnalazioneInCorso, true);
    try {
        const QString messaggio = eccezione.messaggio.isEmpty() ? u"null"_s : eccezione.messaggio;
        const QString url = Ganci::get().urlEccezioni(HelperRuntime::isDebugBuild());
        if (url.isEmpty() || !QCoreApplication::instance() || isIgnorata(messaggio) || isTroppi())
            return;
        HelperURL().getXMLdaXML(url, creaRapporto(eccezione, messaggio, dettagli));
    } catch (...) { }
}

void GestoreEccezioni::gestisciEccezioneGui(const std::exception &errore, QObject *schermata)
{
    OperazioniPianificate::getInstance().mostraPopupOverride(schermata, Errore::da(errore).messaggio());
}
