#include "sync/RichiesteServizio.h"

#include "common/OperazioniPianificate.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/TestoJSON.h"
#include "control/account/GestoreServer.h"
#include "control/ordini/Ordini.h"
#include "control/scarico/Percorso.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/RegoleSync.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/ordini/LetturaXML.h"
#include "objects/ordini/Ordine.h"
#include "sync/Testi.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
/// setDati with the reply as a QString.
void chiediAlServizio(
    const QString &url, QStringList chiavi, QStringList valori, const ProgressListenerPtr &listener,
    const HelperURL::FunzioneStato &stato = [](int) {})
{
    GestoreServer::aggiungiParametriAutenticazione(chiavi, valori);
    HelperURL richiesta(listener);
    richiesta.setFunctionStatus(stato);
    richiesta.getStringdaParametriPOST(url, chiavi, valori);
}

QJsonObject leggiImpostazioni(const QString &testo)
{
    if (testo.trimmed().isEmpty())
        throw Errore(u"EXTRA: lunghezza zero"_s);
    // Only within a list does the parser take any value.
    const QJsonArray valori = QJsonDocument::fromJson((u'[' + testo + u']').toUtf8()).array();
    if (valori.size() != 1)
        throw Errore(u"EXTRA: errore parse"_s);
    if (valori.first().isNull())
        throw Errore(u"EXTRA: parse null"_s);
    const QJsonObject risposta = valori.first().toObject();
    if (const QString errore = getTestoJSON(risposta.value("err"_L1)); !errore.isEmpty())
        throw Errore(errore);
    return risposta;
}

int applicaImpostazioni(const QJsonArray &voci)
{
    const Preferenze::Gruppo gruppo;
    int applicate = 0;
    for (const QJsonValue &voce : voci) {
        const QString chiave = getTestoJSON(voce["chiave"_L1]);
        const QString valore = getTestoJSON(voce["valore"_L1]);
        if (voce["tipo"_L1] != "e"_L1 || !OperazioniPianificate::getInstance().controllaPreferenza(chiave, valore))
            continue;
        Preferenze::setPreferenzaString(chiave, valore);
        ++applicate;
    }
    return applicate;
}

void sostituisciTabelle(const QString &testo)
{
    if (testo.trimmed().isEmpty())
        throw Errore(u"TABELLE: lunghezza zero"_s);
    DocumentoXML documento;
    try {
        if (HelperXML::isPaginaWeb(testo))
            throw Errore(M::m(M::ERRORE_DATI_NON_XML));
        documento = HelperXML::getXMLdaStringSincrono(testo);
        HelperXML::controllaElenco(documento->document_element());
    } catch (const std::exception &errore) {
        throw Errore("TABELLE: errore XML "_L1 + Errore::da(errore).messaggio());
    }
    try {
        sostituisciTabella<TabellaGenerica>(documento->document_element());
    } catch (const std::exception &errore) {
        throw Errore("TABELLE: errore generico "_L1 + Errore::da(errore).messaggio());
    }
}

/// Answers how many orders have a new state.
int applicaStato(const ElementoXML &xml)
{
    QString numero = HelperXML::getString(xml, "num");
    if (const QString serie = HelperXML::getString(xml, "ser"); !serie.isEmpty())
        numero += u'/' + serie;
    const QString tipo = HelperXML::getString(xml, "tip");
    const qint64 data = HelperXML::getDate(xml, "dat");
    const QString stato = HelperXML::getString(xml, "st2");
    const bool isEliminato = stato == Definizioni::ORDINE_STATO_ELIMINAZIONE_REMOTA
                             && Preferenze::getPreferenzaBoolean(Definizioni::ORDINI_ELIMINAZIONE_REMOTA);

    int aggiornati = 0;
    for (const std::shared_ptr<Ordine> &ordine :
         Ordini::getOrdiniNumeroTipoData(numero, data != 0 ? data : QDateTime::currentMSecsSinceEpoch(),
                                         tipo.isEmpty() ? QString(Definizioni::TIPODOCUMENTO_ORDINE) : tipo)) {
        if (isEliminato && ordine->getStato() == Definizioni::ORDINE_STATO_INVIATO) {
            ordine->elimina();
            continue;
        }
        const QString precedente = ordine->getStato3();
        ordine->aggiungiStato3(Definizioni::ORDINE_STATO3_STATO, stato);
        ordine->aggiungiStato3(Definizioni::ORDINE_STATO3_TRACKING, HelperXML::getString(xml, "tra"));
        ordine->aggiungiStato3(Definizioni::ORDINE_STATO3_DESCRIZIONE, HelperXML::getString(xml, "stt"));
        // Not its time: a later one would say that the order has changed since it was sent. Most states come again as
        // they were, and a company may name those of all years.
        if (ordine->getStato3() != precedente) {
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE ordini SET stato3 = ? WHERE id = ?"_s,
                                                              {ordine->getStato3(), ordine->getId()});
        }
        if (const std::shared_ptr<Ordine> aperto = Ordini::getOrdine(); aperto && aperto->getId() == ordine->getId())
            aperto->setStato3(ordine->getStato3());
        ++aggiornati;
    }
    return aggiornati;
}

void applicaStati(const QString &testo, const ProgressListenerPtr &listener)
{
    DocumentoXML documento;
    try {
        documento = HelperXML::getXMLdaStringSincrono(testo);
    } catch (const std::exception &) {
        throw Errore(u"xml error"_s);
    }
    if (!documento->document_element())
        throw Errore(u"xml null"_s);
    const QList<ElementoXML> stati = HelperXML::getListaElementi(documento->document_element(), "xor");
    if (stati.isEmpty())
        return listener->completato();

    // A failure ends the walk, but what came before it stays.
    const auto aggiornati = std::make_shared<int>();
    const auto guasto = std::make_shared<std::optional<Errore>>();
    const auto applica = [documento, aggiornati, guasto](const ElementoXML &xml) {
        try {
            *aggiornati += *guasto ? 0 : applicaStato(xml);
        } catch (const std::exception &errore) {
            *guasto = Errore::da(errore);
        }
    };
    const auto fine = [=] {
        if (*guasto)
            throw Errore(**guasto);
        listener->info(Testi::conNumero(MCatalogo::STATO_ORDINI_AGGIORNATI, *aggiornati));
        listener->completato();
    };
    Percorso(Percorso::Scrittura::PerFetta).perOgni(stati, applica).avvia(Esito().completato(fine).inoltra(listener));
}
} // namespace

void RichiesteServizio::getPreferenze(const ProgressListenerPtr &listener)
{
    Testi::annuncia(*listener, M::m(MCatalogo::SYNC_DOWNLOAD_PREFERENZE));
    const auto arrivate = [listener](const QString &testo) {
        if (const QJsonValue voci = leggiImpostazioni(testo).value("sets"_L1); voci.isArray()) {
            listener->info(Testi::con(MCatalogo::LOGIN_IMPOSTAZIONI_RICEVUTE, applicaImpostazioni(voci.toArray())));
            tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_SYNC); });
            PreferenzeStatiche::isDownloadImmagini = RegoleSync::isDownloadImmagini();
        }
        listener->completato();
    };
    chiediAlServizio(GestoreServer::getUrlExtra(), {u"m"_s}, {u"extra"_s},
                     Esito().dati<QString>(arrivate).inoltra(listener));
}

void RichiesteServizio::getTabelleGeneriche(const ProgressListenerPtr &listener)
{
    if (!PreferenzeStatiche::isTabelleGeneriche)
        return listener->completato();
    Testi::annuncia(*listener, M::m(MCatalogo::SYNC_DOWNLOAD_TABELLE));
    const auto arrivate = [listener](const QString &testo) {
        sostituisciTabelle(testo);
        listener->completato();
    };
    const auto nessuna = [listener] {
        listener->info(M::m(MCatalogo::TABELLA_GENERICA_NESSUN_DATO));
        listener->completato();
    };
    const ProgressListenerPtr esito = Esito().dati<QString>(arrivate).completato(nessuna).inoltra(listener);
    chiediAlServizio(GestoreServer::getUrlSyncFile(), {u"f"_s}, {u"tabelle.xml"_s}, esito, [esito](int stato) {
        if (stato == 404)
            esito->completato();
    });
}

void RichiesteServizio::getStatoOrdini(const ProgressListenerPtr &listener)
{
    if (!PreferenzeStatiche::isStatoOrdiniAbilitato)
        return listener->completato();
    listener->info(M::m(MCatalogo::STATO_ORDINI_DOWNLOAD));
    const auto rinuncia = [listener](const Errore &errore) {
        listener->info(Testi::con(MCatalogo::STATO_ORDINI_ERRORE, errore.messaggio()));
        listener->completato();
    };
    const ProgressListenerPtr esito = Esito().errore(rinuncia).inoltra(listener);
    chiediAlServizio(
        GestoreServer::getUrlStatoOrdini(), {}, {},
        Esito().dati<QString>([esito](const QString &testo) { applicaStati(testo, esito); }).inoltra(esito));
}
