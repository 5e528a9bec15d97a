#include "objects/clienti/Sospeso.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
const QLatin1StringView PROVVIGIONI = "(soggetto IS NULL OR soggetto IN ('', '0'))"_L1;

/// The direction in which statements are sorted, in SQL.
QLatin1StringView getVerso()
{
    return Preferenze::getPreferenzaBoolean(Definizioni::ESTRATTI_CONTO_ORDINAMENTO_RECENTE) ? " DESC"_L1 : ""_L1;
}
} // namespace

const Tabella &Sospeso::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Sospeso::m_soggetto>("soggetto", "VARCHAR(50) REFERENCES soggetti(id) ON DELETE CASCADE"),
        colonna<&Sospeso::m_dataDocumento>("datadocumento", "BIGINT", "dat"),
        colonna<&Sospeso::m_dataScadenza>("datascadenza", "BIGINT", "das"),
        colonna<&Sospeso::m_importo>("totale", "FLOAT", "tot"),
        colonna<&Sospeso::m_acconto>("saldato", "FLOAT", "sal"),
        colonna<&Sospeso::m_riferimento>("descrizione", "VARCHAR(255)", "des"),
        colonna<&Sospeso::m_agente>("agente", "VARCHAR(50)", "age"),
        colonna<&Sospeso::m_soggettoProvvigione>("soggettop", "VARCHAR(50)", "sop"),
        colonna<&Sospeso::m_imponibile>("imponibile", "FLOAT", "imp"),
        colonna<&Sospeso::m_totaleDocumento>("totaledocumento", "FLOAT", "tod"),
        colonna<&Sospeso::m_pagato>("pagato", "FLOAT", "pag"),
        colonna<&Sospeso::m_codice>("codice", "VARCHAR(50)", "cod"),
    };
    static const Tabella tabella{"sospesi", colonne};
    return tabella;
}

ListaDi<Sospeso> Sospeso::getSospesi(const Soggetto &cliente, bool isAcconti)
{
    if (!cliente.isSalvato())
        return {};
    const QLatin1StringView verso = getVerso();
    const ListaDi<Sospeso> sospesi = ResolverGenerico::getInstance().getLista<Sospeso>(
        "SELECT * FROM sospesi WHERE soggetto = ? ORDER BY datascadenza"_L1 + verso + ", datadocumento"_L1 + verso,
        {cliente.getId()});
    return isAcconti ? sospesi + getAcconti(cliente) : sospesi;
}

ListaDi<Sospeso> Sospeso::getAcconti(const Soggetto &cliente)
{
    ListaDi<Sospeso> acconti;
    if (!cliente.isSalvato() || Modalita::isModalitaCliente()
        || !Preferenze::getPreferenzaBoolean(Definizioni::ACCONTO_DURANTE_ORDINE))
        return acconti;
    const auto aggiungi = [&](const Riga &riga) {
        const auto acconto = std::make_shared<Sospeso>();
        acconto->setSoggetto(&cliente);
        acconto->setAcconto(riga.getNumero(0));
        acconto->setDataDocumento(riga.getIntero(1));
        acconto->setDataScadenza(riga.getIntero(1));
        acconto->setRiferimento(M::m(MCatalogo::ORDINE_ACCONTO_RICEVUTO));
        acconti.append(acconto);
    };
    ResolverGenerico::getInstance().perOgniRiga(
        "SELECT acconto, dataeffettiva FROM visite WHERE ordine IN "
        "(SELECT id FROM ordini WHERE cliente = ? AND stato = ?) ORDER BY dataeffettiva"_L1
            + getVerso(),
        {cliente.getId(), Definizioni::ORDINE_STATO_COMPLETATO.toString()}, aggiungi);
    return acconti;
}

// An amount that was no number is stored as NULL: TOTAL counts it as 0, SUM could lose the whole balance.
double Sospeso::getTotaleSospesi()
{
    double totale = 0;
    ResolverGenerico::getInstance().perOgniRiga("SELECT TOTAL(totale) - TOTAL(saldato) FROM sospesi WHERE NOT "_L1
                                                    + PROVVIGIONI,
                                                {}, [&](const Riga &riga) { totale = riga.getNumero(0); });
    return totale;
}

double Sospeso::getSaldoCliente(const Soggetto &cliente)
{
    double saldo = 0;
    if (cliente.isSalvato()) {
        ResolverGenerico::getInstance().perOgniRiga("SELECT "_L1 + getEspressioneSaldo(u"?1"_s), {cliente.getId()},
                                                    [&saldo](const Riga &riga) { saldo = riga.getNumero(0); });
    }
    return HelperNumber::arrotondaTotale(saldo);
}

QString Sospeso::getEspressioneSaldo(const QString &idCliente)
{
    // The column is text: compared with a number, it would be read to its end for each customer.
    const QString id = u"CAST(%1 AS TEXT)"_s.arg(idCliente);
    QString saldo = u"(SELECT TOTAL(totale) - TOTAL(saldato) FROM sospesi AS voci WHERE voci.soggetto = %1)"_s.arg(id);
    if (Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO))
        saldo += u" - (SELECT TOTAL(acconto) FROM visite WHERE visite.soggetto = %1 AND %2)"_s.arg(
            id, Visita::getCondizioneIncassiNuovi());
    return u'(' + saldo + u')';
}

void Sospeso::eliminaProvvigioni()
{
    ResolverGenerico::getInstance().eseguiQueryUpdate("DELETE FROM sospesi WHERE "_L1 + PROVVIGIONI);
}

QString Sospeso::getCondizioneProvvigioni()
{
    return PROVVIGIONI;
}

ListaDi<Sospeso> Sospeso::getProvvigioni(const QString &agente)
{
    if (agente.isEmpty())
        return {};
    return ResolverGenerico::getInstance().getLista<Sospeso>(
        "SELECT * FROM sospesi WHERE "_L1 + PROVVIGIONI + " AND agente = ? ORDER BY datadocumento"_L1, {agente});
}

ListaDi<Sospeso> Sospeso::getProvvigioniPagate(const QString &agente, bool isPagate)
{
    ListaDi<Sospeso> provvigioni = getProvvigioni(agente);
    provvigioni.removeIf([isPagate](const std::shared_ptr<Sospeso> &provvigione) {
        return (provvigione->getImporto() == provvigione->getPagato()) != isPagate;
    });
    return provvigioni;
}

std::shared_ptr<Soggetto> Sospeso::getSoggetto() const
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(m_soggetto);
}

void Sospeso::setSoggetto(const Soggetto *cliente)
{
    m_soggetto = cliente ? cliente->getId() : Record::getRiferimento({});
}

void Sospeso::setGenitore(const DBObject &genitore)
{
    if (genitore.getTipoBean() == Soggetto::TIPO)
        m_soggetto = genitore.getId();
}

QString Sospeso::getRiferimento() const
{
    if (!m_descrizioneTemporanea.isEmpty())
        return m_descrizioneTemporanea;
    if (PreferenzeStatiche::isSospesoDataRiferimento || m_dataDocumento == 0)
        return m_riferimento;
    return m_riferimento + u' ' + M::m(MCatalogo::ESTRATTICONTO_DEL) + u' '
           + HelperDate::getDMYnumerico(m_dataDocumento);
}

double Sospeso::getSaldo() const
{
    return HelperNumber::arrotondaTotale(m_importo - m_acconto);
}

bool Sospeso::isScaduto() const
{
    return m_importo - m_acconto > 0
           && m_dataScadenza < HelperDate::getDataMaxOrario(QDateTime::currentMSecsSinceEpoch());
}
