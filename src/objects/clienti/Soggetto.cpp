#include "objects/clienti/Soggetto.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/clienti/DateSospesi.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/prezzi/Sconto.h"

#include <cmath>

using namespace Qt::StringLiterals;

const Tabella &Soggetto::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Soggetto::m_denominazione>("denominazione", "VARCHAR(255)"),
        colonna<&Soggetto::m_indirizzo>("indirizzo", "VARCHAR(255)"),
        colonna<&Soggetto::m_comune>("comune", "VARCHAR(255)"),
        colonna<&Soggetto::m_codiceFiscale>("codicefiscale", "VARCHAR(16)"),
        colonna<&Soggetto::m_partitaIva>("partitaiva", "VARCHAR(13)"),
        colonna<&Soggetto::m_telefono>("telefono", "VARCHAR(50)"),
        colonna<&Soggetto::m_fax>("fax", "VARCHAR(50)"),
        colonna<&Soggetto::m_cellulare>("cellulare", "VARCHAR(50)"),
        colonna<&Soggetto::m_email>("email", "VARCHAR(50)"),
        colonna<&Soggetto::m_pec>("pec", "VARCHAR(50)"),
        colonnaDisusata("sconto", "FLOAT"),
        colonna<&Soggetto::m_pagamento>("pagamento", "VARCHAR(50)"),
        colonna<&Soggetto::m_banca>("banca", "VARCHAR(255)"),
        colonna<&Soggetto::m_iban>("iban", "VARCHAR(50)"),
        colonna<&Soggetto::m_cap>("cap", "VARCHAR(5)"),
        colonna<&Soggetto::m_provincia>("provincia", "VARCHAR(50)"),
        colonna<&Soggetto::m_chiusura>("chiusura", "VARCHAR(50)"),
        colonna<&Soggetto::m_listino>("listino", "VARCHAR(50)"),
        colonna<&Soggetto::m_fidomax>("fidomax", "FLOAT"),
        colonna<&Soggetto::m_scoperto>("scoperto", "FLOAT"),
        colonna<&Soggetto::m_agente>("agente", "VARCHAR(50)"),
        colonna<&Soggetto::m_tipo>("tipo", "VARCHAR(50)"),
        colonna<&Soggetto::m_nazione>("nazione", "VARCHAR(255)"),
        colonna<&Soggetto::m_note>("note", "VARCHAR(2000)"),
        colonna<&Soggetto::m_codice>("codice", "VARCHAR(50)"),
        colonna<&Soggetto::getCampo1, &Soggetto::setCampo1>("campo1", "VARCHAR(255)"),
        colonna<&Soggetto::getCampo2, &Soggetto::setCampo2>("campo2", "VARCHAR(255)"),
        colonna<&Soggetto::getCampo3, &Soggetto::setCampo3>("campo3", "VARCHAR(255)"),
        colonna<&Soggetto::m_coordinate>("coordinate", "VARCHAR(255)"),
        colonna<&Soggetto::m_sedeAggiuntiva>("sedeaggiuntiva", "VARCHAR(50)"),
        colonna<&Soggetto::m_gruppo>("gruppo", "VARCHAR(50)"),
        colonna<&Soggetto::m_dataVisita>("datavisita", "BIGINT"),
        colonna<&Soggetto::m_intervalloVisita>("intervallovisita", "SMALLINT"),
        colonna<&Soggetto::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&Soggetto::m_isNascosto>("nascosto", "SMALLINT"),
        colonna<&Soggetto::m_codiceFattura>("codicefattura", "VARCHAR(50)"),
        {"aliquota", "FLOAT",
         [](Istruzione &istruzione, int posizione, const DBObject &oggetto) {
             istruzione.lega(posizione, static_cast<const Soggetto &>(oggetto).m_aliquota);
         },
         [](DBObject &oggetto, const Riga &riga, int indice) {
             static_cast<Soggetto &>(oggetto).m_aliquota =
                 riga.isNullo(indice) ? ALIQUOTA_ASSENTE : riga.getNumero(indice);
         }},
        colonna<&Soggetto::m_statistiche>("statistiche", "VARCHAR(10000)"),
        colonna<&Soggetto::m_isBloccato>("bloccato", "SMALLINT"),
    };
    static const Tabella tabella{"soggetti", colonne};
    return tabella;
}

Soggetto::Soggetto() : m_sconti(PreferenzeStatiche::scontiPredefinitiCliente)
{ }

double Soggetto::getSospeso() const
{
    return m_sospeso ? *m_sospeso : PreferenzeStatiche::isCaricaSempreSospesi ? Sospeso::getSaldoCliente(*this) : 0;
}

QString Soggetto::limitaCampo(const QString &campo)
{
    if (campo.isNull())
        return u""_s;
    return PreferenzeStatiche::isLimitaCampiDatabase ? campo.left(255) : campo;
}

void Soggetto::setCoordinate(const QString &coordinate)
{
    if (!coordinate.isEmpty())
        m_coordinate = coordinate;
}

void Soggetto::setAliquota(double aliquota)
{
    m_aliquota = std::isnan(aliquota) ? ALIQUOTA_ASSENTE : aliquota;
}

void Soggetto::setStatisticheStringa(const QString &statistiche)
{
    m_statistiche = statistiche.isNull() ? u""_s : statistiche;
}

QString Soggetto::getCampoNumero(int numero) const
{
    return numero == 1 ? m_campo1 : numero == 2 ? m_campo2 : numero == 3 ? m_campo3 : u""_s;
}

QString Soggetto::getAvviso() const
{
    return getCampoNumero(int(Preferenze::getPreferenzaUInt(Definizioni::CLIENTE_CAMPO_AVVISO)));
}

QString Soggetto::getComuneCompleto() const
{
    QString testo = getCap();
    if (!testo.isEmpty())
        testo += u' ';
    testo += getComune();
    if (!getProvincia().isEmpty())
        testo += " ("_L1 + getProvincia() + u')';
    return testo;
}

QString Soggetto::getIndirizzoCompleto() const
{
    QString testo = getCap();
    const auto aggiungi = [&testo](const QString &parte, QLatin1StringView separatore) {
        if (!parte.isEmpty())
            testo += testo.isEmpty() ? parte : separatore + parte;
    };
    aggiungi(getIndirizzo(), " "_L1);
    aggiungi(getComune(), ", "_L1);
    aggiungi(getProvincia().isEmpty() ? QString() : u'(' + getProvincia() + u')', " "_L1);
    return testo;
}

double Soggetto::getCoordinata(int posizione) const
{
    const QList<QStringView> parti = QStringView(getCoordinate()).split(u' ');
    return parti.size() == 2 ? HelperNumber::parse(parti[posizione]) : std::numeric_limits<double>::quiet_NaN();
}

bool Soggetto::isSospesiScaduti() const
{
    if (!isSalvato())
        return false;
    try {
        const QDate oggi = QDate::currentDate();
        static QDate giorno = oggi; // whose debts the map has
        if (std::exchange(giorno, oggi) != oggi || !PreferenzeStatiche::mappaSospesiScaduti)
            Clienti::precaricaSospesiScaduti();
        return PreferenzeStatiche::mappaSospesiScaduti->value(getId()) > 0;
    } catch (const std::exception &) {
        return false;
    }
}

ListaDi<Sospeso> Soggetto::getSospesi(bool isAcconti) const
{
    return Sospeso::getSospesi(*this, isAcconti);
}

void Soggetto::setSospesi(const ListaDi<Sospeso> &sospesi)
{
    m_unaVolta.sospesi = sospesi;
}

void Soggetto::setDataSospesi(qint64 data)
{
    m_unaVolta.dataSospesi = data;
    for (const std::shared_ptr<Soggetto> &sede : m_sediAggiuntive.value_or(ListaDi<Soggetto>()))
        sede->setDataSospesi(data);
}

void Soggetto::salva()
{
    setTsObbligato(0); // the time of a customer is always that of its save
    Record::salva();

    // The save may be part of a transaction that is undone later.
    conserva(&Soggetto::m_unaVolta);
    m_unaVolta = {};
    const auto dimenticaScaduti = [] { PreferenzeStatiche::mappaSospesiScaduti.reset(); };
    dimenticaScaduti();
    ResolverGenerico::getInstance().getTransazioni().seAnnullata(dimenticaScaduti);
}

void Soggetto::salvaSottoliste()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    resolver.salvaSottolista(*this, m_unaVolta.sospesi);
    if (m_unaVolta.sospesi && m_unaVolta.dataSospesi != 0)
        DateSospesi::setData(getId(), m_unaVolta.dataSospesi);
    resolver.salvaSottolista(*this, getSediDaSalvare());
    resolver.salvaSottolista(*this, m_scontiCliente);
}

/// The branches as they are to be stored: those that were taken off the list while they are named stay, hidden.
SottolistaDi<Soggetto> Soggetto::getSediDaSalvare() const
{
    if (!m_sediAggiuntive)
        return {};
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    ListaDi<Soggetto> sedi = *m_sediAggiuntive;
    QStringList tolte = resolver.getValoriCampoQuery(u"SELECT id FROM soggetti WHERE sedeaggiuntiva = ?"_s, {getId()});
    for (const std::shared_ptr<Soggetto> &sede : sedi)
        tolte.removeOne(sede->getId());
    for (const QString &id : tolte) {
        if (!isNominato(id))
            continue;
        const auto nominata = resolver.getOggetto<Soggetto>(id);
        nominata->setNascosto(true);
        nominata->setSospesi({});
        sedi.append(nominata);
    }
    return sedi;
}

bool Soggetto::isNominato(const QString &id)
{
    QStringList nominati = AntiCRASH::getNominati(u"cli"_s) + AntiCRASH::getNominati(u"sed"_s);
    if (const std::shared_ptr<Ordine> aperto = OrdineCorrente::getOrdine())
        nominati += {aperto->getIdCliente(), aperto->getIdSede()};
    if (isIdValido(id) && nominati.contains(id))
        return true;
    return ResolverGenerico::getInstance().eseguiQueryUpdate(
               u"WITH RECURSIVE suoi(id) AS (SELECT CAST(? AS INTEGER)"
               " UNION SELECT s.id FROM suoi JOIN soggetti s ON s.sedeaggiuntiva = CAST(suoi.id AS TEXT))"
               " SELECT EXISTS (SELECT 1 FROM ordini WHERE cliente IN suoi)"
               " OR EXISTS (SELECT 1 FROM ordini WHERE sede IN suoi)"
               " OR EXISTS (SELECT 1 FROM visite WHERE soggetto IN suoi AND stato IS NOT 'I')"
               " OR EXISTS (SELECT 1 FROM visite WHERE sede IN suoi AND stato IS NOT 'I')"
               // what was collected since the company wrote his open items
               " OR EXISTS (SELECT 1 FROM visite WHERE soggetto IN suoi AND acconto <> 0"
               " AND soggetto IN (SELECT id FROM datesospesi) AND "_s
                   + Visita::getCondizioneIgnota() + ") AS numero"_L1,
               {id})
           != 0;
}

void Soggetto::elimina()
{
    if (isSalvato() && isNominato(getId()))
        return nascondi();
    Record::elimina();
    // What went with the customer stays away should it be saved again.
    conserva(&Soggetto::m_unaVolta);
    conserva(&Soggetto::m_sediAggiuntive);
    m_unaVolta.sospesi.reset();
    m_sediAggiuntive.reset();
}

void Soggetto::eliminaSottoliste()
{
    eliminaSospesi();
    DateSospesi::elimina(getId());
    for (const std::shared_ptr<Soggetto> &sede : Clienti::getSedi(*this))
        sede->elimina();
}

void Soggetto::eliminaSospesi()
{
    // Rows without a customer are commissions.
    if (isSalvato())
        ResolverGenerico::getInstance().getConnection().esegui(u"DELETE FROM sospesi WHERE soggetto = ?"_s, {getId()});
}

void Soggetto::nascondi()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    conserva(&Soggetto::m_isNascosto);
    conserva(&Soggetto::m_isSegnatoNascosto);
    conserva(&Soggetto::m_unaVolta);
    m_isNascosto = true;
    m_isSegnatoNascosto = true;
    m_unaVolta.sospesi.reset();
    try {
        eliminaSospesi();
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
    }
    salva();
    punto.conferma();
}
