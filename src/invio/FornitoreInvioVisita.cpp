#include "invio/FornitoreInvioVisita.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>
#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// None when it is gone, or no longer waits.
std::shared_ptr<Visita> getVisitaInAttesa(const QString &id)
{
    std::shared_ptr<Visita> visita = ResolverGenerico::getInstance().getOggetto<Visita>(id);
    return visita && D::ORDINE_STATO_INVIATO != visita->getStato() ? visita : nullptr;
}

QString getFotoDaInviare(const Visita &visita)
{
    return Preferenze::getPreferenzaBoolean(D::VISITE_INVIA_ALLEGATO)
               ? visita.getFileAllegatoNull(QString::fromLatin1(Visita::ESTENSIONE_IMMAGINE))
               : QString();
}

/// Changes with what the company is told. The row's time would not do: a save that changes nothing moves it, and a
/// collection that goes twice is booked twice.
std::pair<QJsonObject, QDateTime> getImprontaVisita(const Visita &visita)
{
    const QString foto = getFotoDaInviare(visita);
    return {visita.toObject(), foto.isEmpty() ? QDateTime() : QFileInfo(foto).lastModified()};
}

RichiestaURL getRichiestaVisita(const Visita &visita)
{
    QStringList nomi, valori;
    GestoreServer::aggiungiParametriAutenticazione(nomi, valori);
    CorpoRichiesta corpo;
    for (qsizetype i = 0; i < nomi.size(); ++i)
        corpo.aggiungiCampo(nomi[i], valori[i].toUtf8());
    QJsonObject oggetto = visita.toObjectCompleto();
    // The company may know it with an amount.
    if (visita.isPartita() && !visita.isIncasso())
        oggetto.insert(Visita::XML_ACCONTO, 0);
    corpo.aggiungiCampo(u"corpo"_s, QJsonDocument(oggetto).toJson(QJsonDocument::Compact));
    // Tells one that comes again, its answer being lost, from another payment of that day.
    corpo.aggiungiCampo(u"id"_s, visita.getId().toUtf8());
    if (const QString foto = getFotoDaInviare(visita); !foto.isEmpty())
        corpo.aggiungiCampoFile(u"imm"_s, foto);
    return {QNetworkRequest(QUrl(GestoreServer::getUrlVisita())), {}, corpo, true};
}

void controllaRispostaVisita(const QString &testo)
{
    if (HelperXML::isPaginaWeb(testo))
        throw Errore(M::m(MCatalogo::RISPOSTA_INATTESA));
    // Within a list, for Qt reads no bare value.
    const QJsonValue risposta = QJsonDocument::fromJson('[' + testo.toUtf8() + ']').array().at(0);
    if (!risposta.isObject() && !risposta.isArray() && !risposta.toVariant().toBool())
        throw Errore(u"Risposta visita non JSON"_s);
    const QJsonValue rifiuto = risposta["err"_L1];
    // A code in place of the words is a refusal too.
    if (!rifiuto.toString().isEmpty() || rifiuto.toDouble() != 0 || rifiuto.toBool())
        throw EccezioneUtente(rifiuto.toVariant().toString());
}

/// Its answer may be lost: what is corrected later must reach the company all the same, also an amount that becomes 0.
/// Another photo is no correction: the company's figures may know the payment by now.
void segnaVisitaPartita(const Visita &visita)
{
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE visite SET inviata = ? WHERE id = ? AND stato IS NOT 'F'"_s,
        {QDateTime::currentMSecsSinceEpoch(), visita.getId()});
}

/// Writes these columns alone. The order that holds the visit gets the mark too, or its next save would take it back.
void segnaVisitaInviata(Visita &visita)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    // The figures that are stored don't hold it, whatever the clock said when they came.
    resolver.eseguiQueryUpdate(u"UPDATE visite SET stato = 'I', ts = ?1, inviata = IIF(stato = 'F', inviata, MAX(?1,"
                               " IFNULL((SELECT data FROM datesospesi WHERE id = soggetto), 0))) WHERE id = ?2"_s,
                               {QDateTime::currentMSecsSinceEpoch(), visita.getId()});
    if (resolver.isRegistraModifiche())
        resolver.registraModifica(Visita::tabella().nome());
    punto.conferma();

    visita.setStato(D::ORDINE_STATO_INVIATO);
    const std::shared_ptr<Ordine> aperto = OrdineCorrente::getOrdine();
    if (aperto && aperto->getId() == visita.getIdOrdine() && aperto->getVisita()->getId() == visita.getId())
        aperto->getVisita()->setStato(D::ORDINE_STATO_INVIATO);
}
} // namespace

void FornitoreInvioVisita::inviaVisita(const std::shared_ptr<Visita> &visita, const ProgressListenerPtr &listener)
{
    tenta(listener, [&] {
        const std::shared_ptr<Visita> salvata = getVisitaInAttesa(visita->getId());
        if (!salvata)
            return listener->completato();
        const auto risposto = [visita, listener, impronta = getImprontaVisita(*salvata),
                               account = std::make_shared<TrasferimentoInCorso>()](const std::any &risposta) {
            const auto *testo = std::any_cast<QString>(&risposta);
            if (!testo)
                throw Errore(u"Risposta non stringa"_s);
            controllaRispostaVisita(*testo);
            const std::shared_ptr<Visita> adesso = getVisitaInAttesa(visita->getId());
            if (adesso && getImprontaVisita(*adesso) == impronta)
                segnaVisitaInviata(*visita);
            listener->completato();
        };
        const RichiestaURL richiesta = getRichiestaVisita(*salvata);
        segnaVisitaPartita(*salvata);
        HelperURL(Esito().datiQualsiasi(risposto).inoltra(listener)).getStringdaRequest(richiesta);
    });
}
