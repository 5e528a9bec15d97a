#include "objects/ordini/Ordine.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperJSON.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

const Tabella &Ordine::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Ordine::m_data>("data", "BIGINT"),
        colonna<&Ordine::getIdCliente, &Ordine::setIdCliente>("cliente", "BIGINT"),
        colonna<&Ordine::m_stato>("stato", "VARCHAR(50)"),
        colonna<&Ordine::m_dataPrevista>("dataprevista", "BIGINT"),
        colonna<&Ordine::m_luogoConsegna>("luogoconsegna", "VARCHAR(255)"),
        colonna<&Ordine::m_numeroOrdine>("numeroordine", "VARCHAR(50)"),
        colonna<&Ordine::m_nota>("nota", "VARCHAR(255)"),
        colonna<&Ordine::m_tipoPagamento>("tipopagamento", "VARCHAR(50)"),
        colonna<&Ordine::m_spedizione>("spedizione", "VARCHAR(50)"),
        colonna<&Ordine::m_speseSpedizione>("spesespedizione", "FLOAT"),
        colonna<&Ordine::m_spesePagamento>("spesepagamento", "FLOAT"),
        colonna<&Ordine::m_tipoDocumento>("tipodocumento", "VARCHAR(5)"),
        colonna<&Ordine::m_scontoImporto>("scontoimporto", "FLOAT DEFAULT 0"),
        colonna<&Ordine::m_scontoPercentuale>("scontopercentuale", "FLOAT DEFAULT 0"),
        colonna<&Ordine::m_tsRighe>("tsrighe", "BIGINT"),
        colonna<&Ordine::m_dataFine>("datafine", "BIGINT"),
        colonna<&Ordine::m_isInviaMailCliente>("inviamailcliente", "SMALLINT"),
        colonna<&Ordine::getIdSede, &Ordine::setIdSede>("sede", "BIGINT"),
        colonna<&Ordine::m_isReinvia>("reinvia", "SMALLINT"),
        colonna<&Ordine::m_azienda>("azienda", "VARCHAR(50)"),
        colonna<&Ordine::m_agente>("agente", "VARCHAR(50)"),
        colonna<&Ordine::m_cloud>("cloud", "SMALLINT"),
        colonnaIntatta("inviato", "BIGINT"), // when the company last took it, 0 once its stock knows
        colonna<&Ordine::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&Ordine::m_scontiPredefinitiRighe>("scontipredefinitirighe", "VARCHAR(50)"),
        colonna<&Ordine::m_listino>("listino", "VARCHAR(50)"),
        colonna<&Ordine::m_firma1>("firma1", "VARCHAR(20000)"),
        colonna<&Ordine::m_firma2>("firma2", "VARCHAR(20000)"),
        colonna<&Ordine::m_stato2>("stato2", "SMALLINT"),
        colonna<&Ordine::m_isIgnoraSconti>("ignorasconti", "SMALLINT"),
        colonna<&Ordine::m_isSpeseSpedizioneManuali>("spesespedizionemanuali", "SMALLINT"),
        colonna<&Ordine::m_sezionale>("sezionale", "VARCHAR(10)"),
        colonna<&Ordine::m_stato3>("stato3", "VARCHAR(2000)"),
        colonna<&Ordine::m_cacheTotali>("cachetotali", "VARCHAR(2000)"),
        colonna<&Ordine::m_campo1>("campo1", "VARCHAR(200)"),
        colonna<&Ordine::m_campo2>("campo2", "VARCHAR(200)"),
        colonna<&Ordine::m_campo3>("campo3", "VARCHAR(200)"),
        colonna<&Ordine::m_campo4>("campo4", "VARCHAR(200)"),
        colonnaIntatta("filecaricato", "VARCHAR(255)"), // see FornitoreInvioMailFTP
    };
    static const Tabella tabella{"ordini", colonne};
    return tabella;
}

QString Ordine::getColonneSenzaFirme()
{
    QString colonne = u"ordini.id, ordini.ts"_s;
    for (const Colonna &colonna : tabella().colonne()) {
        if (const QLatin1StringView nome(colonna.nome); colonna.leggi && !nome.startsWith("firma"_L1))
            colonne += ", ordini."_L1 + nome;
    }
    return colonne;
}

Ordine::Ordine()
    : m_stato(Definizioni::ORDINE_STATO_BOZZA.toString()),
      m_tipoDocumento(PreferenzeStatiche::tipoDocumentoPredefinito),
      m_isInviaMailCliente(Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_PROPONI_EMAIL_CLIENTE))
{
    setIsSelezionatoInvio(true);
    cominciaOggi();
}

/// An order is of the day on which its first goods come: a new one may have been left open for days.
void Ordine::cominciaOggi()
{
    const auto isConMerce = [](const auto &righe) { return righe && !righe->isEmpty(); };
    const QDate oggi = QDate::currentDate();
    if (m_proposta.giorno == oggi || isSalvato() || isConMerce(m_righe) || isConMerce(m_righeFuoriMagazzino))
        return;
    const Proposta prima = std::exchange(m_proposta, {oggi, QDateTime::currentMSecsSinceEpoch(), 0});
    if (const uint giorni = Preferenze::getPreferenzaUInt(Definizioni::DATA_PREVISTA_GIORNI_FUTURI))
        m_proposta.consegna = QDateTime::fromMSecsSinceEpoch(m_proposta.data).addDays(giorni).toMSecsSinceEpoch();
    if (m_data != prima.data)
        return;
    m_data = m_proposta.data;
    if (m_dataPrevista == prima.consegna)
        m_dataPrevista = m_proposta.consegna;
    if (prima.giorno.year() != oggi.year()) // each year has numbers of its own
        m_numeroOrdine = 0;
}

void Ordine::getFromRS(const Riga &riga)
{
    DBObject::getFromRS(riga);
    static const auto firma = std::ranges::find(tabella().colonne(), "firma1"_L1,
                                                [](const Colonna &colonna) { return QLatin1StringView(colonna.nome); })
                              - tabella().colonne().begin();
    m_rigaDelleFirme = riga.getPosizioni(tabella())[firma] < 0 ? getId() : QString();
    m_righe.reset();
    m_righeFuoriMagazzino.reset();
    m_ordinati.reset();
    m_isCalcolato = false;
}

std::shared_ptr<Soggetto> Ordine::getCliente() const
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(m_cliente);
}

std::shared_ptr<Soggetto> Ordine::getSede() const
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(m_sede);
}

QString Ordine::getAgente() const
{
    return m_agente.isEmpty() ? Modalita::getCodiceAgenteOppureCliente() : m_agente;
}

void Ordine::setAzienda(const QString &codice)
{
    m_azienda = codice.left(50);
    Articoli::svuotaCache(false);
}

void Ordine::setDataPrevistaGui(qint64 data)
{
    m_dataPrevista = data;
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_DATA_CONSEGNA_RICALCOLA))
        ricalcola(false, true);
}

QString Ordine::getTipoDocumento() const
{
    return m_tipoDocumento.isEmpty() ? Definizioni::TIPODOCUMENTO_ORDINE.toString() : m_tipoDocumento;
}

void Ordine::setTipoDocumento(const QString &tipo, bool conEffetti)
{
    const QString precedente = getTipoDocumento();
    m_tipoDocumento = tipo.left(5);
    if (!conEffetti || isSalvato() || getTipoDocumento() == precedente)
        return;
    m_numeroOrdine = 0;
    getNumeroOrdine();
    HelperDisponibilita::azzeraStimata(getTipoDocumento());
    OrdineCorrente::modificatoTipoDocumento(getTipoDocumento());
}

qint64 Ordine::getNumeroOrdine() const
{
    if (m_numeroOrdine == 0)
        m_numeroOrdine =
            OperazioniPianificateCatalogo::getFornitoreNumerazione()->getNuovoNumero(getTipoDocumento(), m_data);
    return m_numeroOrdine;
}

QString Ordine::getSezionaleForzato() const
{
    if (m_sezionale.isEmpty() && Preferenze::getPreferenzaBoolean(Definizioni::SEZIONALE_FORZATO_FALLBACK))
        return Modalita::getCodiceAgenteOppureCliente();
    return m_sezionale;
}

bool Ordine::isModificabile() const
{
    if (m_stato != Definizioni::ORDINE_STATO_INVIATO)
        return true;
    if (PreferenzeStatiche::isOrdineInviatoBloccato)
        return false;
    const qint64 giorni = Preferenze::getPreferenzaUInt(Definizioni::ORDINE_INVIATO_MODIFICABILE_GIORNI);
    return giorni == 0 || m_dataPrevista == 0
           || QDate::currentDate().daysTo(QDateTime::fromMSecsSinceEpoch(m_dataPrevista).date()) >= giorni;
}

QString Ordine::getStato3(const QString &chiave) const
{
    return HelperJSON::getValoreDaString(m_stato3, chiave);
}

QJsonObject Ordine::getStato3Object() const
{
    return HelperJSON::getObjectDaString(m_stato3);
}

QString Ordine::aggiungiStato3(const QString &chiave, const QString &valore)
{
    return m_stato3 = HelperJSON::aggiungiValoreDaString(m_stato3, chiave, valore);
}

void Ordine::setNota(const QString &nota)
{
    m_nota = nota.left(PreferenzeStatiche::lunghezzaNotaOrdine);
    setOrigine(&OriginiOrdine::isNotaDelCliente, false);
}

void Ordine::setNotaDelCliente(const QString &nota)
{
    setNota(nota);
    setOrigine(&OriginiOrdine::isNotaDelCliente, !nota.isEmpty());
}

std::optional<QString> Ordine::getCampo(const QString &nome) const
{
    if (nome.isNull())
        return u""_s;
    if (nome == "[numb]"_L1)
        return QString::number(getNumeroOrdine());
    int numero = 0;
    for (const QString *campo : {&m_campo1, &m_campo2, &m_campo3, &m_campo4}) {
        const QString cifra = QString::number(++numero);
        if (nome == cifra || nome == "campo"_L1 + cifra)
            return *campo;
    }
    return std::nullopt;
}

std::shared_ptr<Visita> Ordine::getVisita() const
{
    return m_visita = leggiVisita();
}

std::shared_ptr<Visita> Ordine::leggiVisita() const
{
    std::shared_ptr<Visita> visita = m_visita;
    if (!visita && isSalvato()) {
        visita = ResolverGenerico::getInstance()
                     .getLista<Visita>(u"SELECT * FROM visite WHERE ordine = ? ORDER BY rowid LIMIT 1"_s, {getId()})
                     .value(0);
    }
    return visita ? visita : std::make_shared<Visita>();
}

double Ordine::getAcconto() const
{
    return leggiVisita()->getAcconto();
}

QString Ordine::getRisposta(const QString &domanda) const
{
    const std::shared_ptr<Visita> visita = leggiVisita();
    return visita->getIdSoggetto() == m_cliente ? visita->getCampiOggetto().value(domanda).toString() : QString();
}

bool Ordine::isAllegatoCambiato() const
{
    return m_visita && m_visita->isAllegatoCambiato();
}

QString Ordine::getListino() const
{
    if (!PreferenzeStatiche::isListiniAbilitati)
        return u""_s;
    return m_listino.isEmpty() ? OrdineCorrente::getCodiceListinoNonFissato(this) : m_listino;
}

void Ordine::setListino(const QString &codice)
{
    if (std::exchange(m_listino, codice) != codice)
        Articoli::svuotaCache(false);
    setOrigine(&OriginiOrdine::isListinoDelCliente, false);
}

void Ordine::setListinoDelCliente(const QString &codice)
{
    m_listino = codice;
    setOrigine(&OriginiOrdine::isListinoDelCliente, !codice.isEmpty());
}

void Ordine::setScontoImporto(double importo)
{
    m_scontoImporto = numeroFinito(importo);
}

QString Ordine::getOggettoEmail() const
{
    const QString modello = Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_OGGETTO_EMAIL_ORDINE);
    if (!modello.isEmpty())
        return DescrizioniOrdini::elaboraOrdine(modello, this);
    QString oggetto = M::m(MCatalogo::ORDINE_ORDINE) + u' ' + QString::number(getNumeroOrdine()) + u'/'
                      + Modalita::getCodiceAgenteOppureCliente();
    if (const std::shared_ptr<Soggetto> cliente = getCliente())
        oggetto += u' ' + cliente->getDenominazione();
    const QString agente = Preferenze::getPreferenzaString(Definizioni::NOME_AGENTE);
    return agente.isEmpty() ? oggetto : oggetto + ", "_L1 + M::m(MCatalogo::ORDINE_AGENTE) + u' ' + agente;
}

QString Ordine::getTipoOggettoInviabile() const
{
    return Definizioni::OGGETTO_INVIABILE_ORDINE;
}

QString Ordine::getDescrizioneOggettoInviabile() const
{
    return DescrizioniOrdini::interpretaOrdineStringa(*this, PreferenzeStatiche::descrizioneOrdini);
}
