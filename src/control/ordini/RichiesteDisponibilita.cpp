#include "control/ordini/RichiesteDisponibilita.h"

#include "common/HelperNumber.h"
#include "common/MappaOrdinata.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/rete/TestoJSON.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
/// Lives as long as the account that asks: one company's answer must not reach the articles of the next.
struct AccountRichiedente
{
    std::shared_ptr<const void> vita = std::make_shared<char>();
};
DellAccount<AccountRichiedente> s_richiedente;

void applicaGiacenze(const QString &risposta)
{
    const QString traRighe = Preferenze::getPreferenzaString(Definizioni::DISPONIBILITA_TEMPO_REALE_SEP1);
    const QString traValori = Preferenze::getPreferenzaString(Definizioni::DISPONIBILITA_TEMPO_REALE_SEP2);
    for (const QString &riga : risposta.split(traRighe, Qt::SkipEmptyParts)) {
        if (const QStringList valori = riga.split(traValori); valori.size() == 2)
            AggiuntaOrdine::aggiornaDisponibilita(valori[0], HelperNumber::parse(valori[1]));
    }
}

/// For each article of the completed orders: its code, how much they hold of it, and their numbers.
QJsonArray getArticoliDaControllare()
{
    struct Richiesto
    {
        double quantita = 0;
        QStringList ordini;
    };
    MappaOrdinata<QString, Richiesto> richiesti;
    const auto ordini = ResolverGenerico::getInstance().getLista<Ordine>(
        "SELECT "_L1 + Ordine::getColonneSenzaFirme() + " FROM ordini WHERE stato = ? ORDER BY rowid"_L1,
        {Definizioni::ORDINE_STATO_COMPLETATO.toString()});
    for (const std::shared_ptr<Ordine> &ordine : ordini) {
        const QString numero = QString::number(ordine->getNumeroOrdine());
        for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe(false)) {
            Richiesto &richiesto = richiesti[riga->getCodiceArticolo()];
            richiesto.quantita =
                HelperNumber::pulisci(richiesto.quantita + riga->getQuantita() + riga->getQuantitaOmaggio());
            if (!richiesto.ordini.contains(numero))
                richiesto.ordini.append(numero);
        }
    }
    QJsonArray articoli;
    for (const QString &codice : richiesti.keys()) {
        const Richiesto richiesto = richiesti.value(codice);
        articoli.append(QJsonObject{
            {u"a"_s, codice}, {u"q"_s, richiesto.quantita}, {u"o"_s, QJsonArray::fromStringList(richiesto.ordini)}});
    }
    return articoli;
}

/// "" for an entry that lacks something.
QString descriviMancante(const QJsonObject &voce)
{
    if (!voce.contains(u"a") || !voce.contains(u"r") || !voce.contains(u"q") || !voce[u"o"].isArray())
        return {};
    const auto quantita = [&](QStringView nome) {
        return HelperNumber::rappresentaQuantitaEsatta(HelperNumber::parse(getTestoJSON(voce[nome])));
    };
    QStringList ordini;
    for (const QJsonValue numero : voce[u"o"].toArray())
        ordini.append(getTestoJSON(numero));
    return u"%1 %2 %3/%4 (%5 %6)"_s.arg(getTestoJSON(voce[u"a"]), M::m(MCatalogo::EMAILORDINE_QUANTITA), quantita(u"r"),
                                        quantita(u"q"), M::m(MCatalogo::ORDINE_TITLE_DOCUMENTI), ordini.join(", "_L1));
}

/// Throws unless the service says that all can be served.
void leggiControllo(const QString &risposta)
{
    const auto inattesa = [&](const QString &messaggio, const QString &segnalazione) {
        GestoreEccezioni::gestisciEccezioneNascosta(segnalazione + ": "_L1 + risposta);
        return Errore(messaggio);
    };
    // Within brackets any JSON value can be parsed.
    QJsonParseError errore;
    const QJsonValue valore = QJsonDocument::fromJson('[' + risposta.toUtf8() + ']', &errore).array().at(0);
    if (errore.error != QJsonParseError::NoError)
        throw Errore(errore.errorString());
    if (valore.isNull())
        throw inattesa(u"Risultato disponibilita non JSON"_s, u"Errore disponibilita non JSON"_s);
    if (getTestoJSON(valore[u"ok"]) == u'1' || valore[u"ok"].toBool())
        return;

    QStringList mancanti;
    for (const QJsonValue voce : valore[u"miss"].toArray())
        mancanti.append(descriviMancante(voce.toObject()));
    mancanti.removeAll(QString());
    if (!mancanti.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::DISPONIBILITA_MANCANTE) + ": "_L1 + mancanti.join(", "_L1));
    const QString messaggio = valore[u"miss"].isArray() ? u"Lista articoli senza disponibilita vuota"_s
                                                        : u"Risposta disponibilita non supportata"_s;
    throw inattesa(messaggio, messaggio);
}

/// Posts a form; the listener hears completato once the reply has been read, or else one error.
void chiediDisponibilita(const QString &url, const QStringList &nomi, const QStringList &valori,
                         const ProgressListenerPtr &listener, std::function<void(const QString &)> leggi)
{
    const auto ricevi = [listener, leggi = std::move(leggi)](const QString &risposta) {
        leggi(risposta);
        listener->completato();
    };
    HelperURL(Esito().dati<QString>(ricevi).errore([listener](const Errore &errore) {
        listener->errore(errore);
    })).getStringdaParametriPOST(url, nomi, valori);
}
} // namespace

void RichiesteDisponibilita::aggiornaDisponibilita(const ProgressListenerPtr &listener)
{
    const QString url = Preferenze::getPreferenzaString(Definizioni::DISPONIBILITA_TEMPO_REALE_URL);
    if (url.isEmpty())
        return;
    const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
    chiediDisponibilita(url, {u"q"_s}, {unita.isEmpty() ? u""_s : unita.last()->getCodice()}, listener,
                        [account = std::weak_ptr(s_richiedente.vita)](const QString &risposta) {
                            if (!account.expired())
                                applicaGiacenze(risposta);
                        });
}

void RichiesteDisponibilita::controllaDisponibilita(const ProgressListenerPtr &listener)
{
    QJsonArray articoli;
    if (!tenta(listener, [&] { articoli = getArticoliDaControllare(); }))
        return;
    if (articoli.isEmpty())
        return listener->completato();
    QStringList nomi, valori;
    GestoreServer::aggiungiParametriAutenticazione(nomi, valori);
    nomi.append(u"articoli"_s);
    valori.append(QString::fromUtf8(QJsonDocument(articoli).toJson(QJsonDocument::Compact)));
    chiediDisponibilita(GestoreServer::getUrlDisponibilita(), nomi, valori, listener, leggiControllo);
}
