#include "objects/clienti/Visita.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperJSON.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/DescrizioniVisite.h"
#include "control/ordini/OrdineInInvio.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>
#include <QFile>
#include <QJsonDocument>
#include <QRandomGenerator>

#include <cmath>

using namespace Qt::StringLiterals;

const Tabella &Visita::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Visita::m_dataPrevista>("dataprevista", "BIGINT"),
        colonna<&Visita::m_dataEffettiva>("dataeffettiva", "BIGINT"),
        colonna<&Visita::getIdOrdine, &Visita::setIdOrdine>("ordine", "BIGINT"),
        colonna<&Visita::getIdSoggetto, &Visita::setIdSoggetto>("soggetto", "BIGINT"),
        colonna<&Visita::m_acconto>("acconto", "FLOAT"),
        colonna<&Visita::m_gruppoVisita>("gruppovisita", "VARCHAR(50)"),
        colonna<&Visita::m_isRicorrente>("ricorrente", "SMALLINT"),
        colonna<&Visita::getIdSede, &Visita::setIdSede>("sede", "BIGINT"),
        colonna<&Visita::m_campi>("campi", "VARCHAR(2000)"),
        colonna<&Visita::m_stato>("stato", "VARCHAR(1)"),
        colonna<&Visita::m_note>("note", "VARCHAR(200)"),
        colonna<&Visita::m_giornata>("giornata", "VARCHAR(50)"),
        colonnaSoloLetta<&Visita::m_inviata>("inviata", "BIGINT"),
    };
    static const Tabella tabella{"visite", colonne};
    return tabella;
}

namespace {
const QLatin1StringView FOTO_IN_ATTESA = "F"_L1;
const QLatin1StringView SENZA_ORDINE = "(ordine IS NULL OR ordine IN ('', '0'))"_L1;
const QLatin1StringView DALLA_PIU_RECENTE = "ORDER BY dataeffettiva DESC"_L1;

ListaDi<Visita> leggi(const QString &coda, const Valori &valori = {})
{
    return ResolverGenerico::getInstance().getLista<Visita>("SELECT * FROM visite "_L1 + coda, valori);
}

ListaDi<Visita> leggiDalUltima(const Soggetto *cliente, const Soggetto *sede, QLatin1StringView limite)
{
    if (!cliente || !cliente->isSalvato())
        return {};
    Valori valori{cliente->getId()};
    QString coda = u"WHERE soggetto = ?"_s;
    if (sede) {
        coda += " AND sede = ?"_L1;
        valori.append(sede->getId());
    }
    return leggi(coda + " ORDER BY dataeffettiva DESC, rowid DESC"_L1 + limite, valori);
}

/// The list of customers shows the note of each one's latest visit, and who is overdue.
void dimenticaNellElenco()
{
    PreferenzeStatiche::cacheUltimeVisite.reset();
    PreferenzeStatiche::mappaSospesiScaduti.reset();
}

template<class T>
std::shared_ptr<T> carica(const QString &id)
{
    return DBObject::isIdValido(id) ? ResolverGenerico::getInstance().getOggetto<T>(id) : nullptr;
}
} // namespace

ListaDi<Visita> Visita::getIncassi(const Soggetto *cliente, bool isOrdini)
{
    if (!cliente || !cliente->isSalvato() || Modalita::isModalitaCliente())
        return {};
    return leggi("WHERE soggetto = ? AND acconto <> 0"_L1 + (isOrdini ? QString() : " AND "_L1 + SENZA_ORDINE),
                 {cliente->getId()});
}

ListaDi<Visita> Visita::getIncassiNuovi(const Soggetto &cliente)
{
    return leggi("WHERE soggetto = ? AND "_L1 + getCondizioneIncassiNuovi(), {cliente.getId()});
}

QString Visita::getCondizioneIncassiNuovi()
{
    if (Modalita::isModalitaCliente()) // he can't write that he has paid
        return u"0"_s;
    return "acconto <> 0 AND "_L1 + SENZA_ORDINE + " AND "_L1 + getCondizioneIgnota();
}

/// The company knows of a payment what was sent before it wrote its figures, a cheque of next month too. Visits that an
/// older database has as sent have the moment as their time.
QString Visita::getCondizioneIgnota()
{
    return u"(IFNULL(stato, '') NOT IN ('I', 'F') OR IFNULL(NULLIF(visite.inviata, 0), visite.ts)"
           " >= IFNULL((SELECT data FROM datesospesi WHERE datesospesi.id = visite.soggetto), 0))"_s;
}

ListaDi<Visita> Visita::getVisite(const Soggetto *cliente, const Soggetto *sede)
{
    return leggiDalUltima(cliente, sede, {});
}

std::shared_ptr<Visita> Visita::getUltimaVisita(const Soggetto *cliente, const Soggetto *sede)
{
    return leggiDalUltima(cliente, sede, " LIMIT 1"_L1).value(0);
}

ListaDi<Visita> Visita::getVisiteTutte()
{
    return leggi(DALLA_PIU_RECENTE);
}

QStringList Visita::getIdVisiteTutte()
{
    return ResolverGenerico::getInstance().getValoriCampoQuery("SELECT id FROM visite "_L1 + DALLA_PIU_RECENTE);
}

ListaDi<Visita> Visita::getVisiteDaInviare()
{
    const QString daInviare = u"WHERE (stato IS NULL OR stato IN ('', 'C', 'F')) AND "_s;
    // What a customer wrote as a collection of his own is none, and nothing else either.
    ListaDi<Visita> visite =
        leggi(daInviare + SENZA_ORDINE + (Modalita::isModalitaCliente() ? " AND IFNULL(acconto, 0) = 0"_L1 : ""_L1));
    if (Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_ORDINI)) {
        const bool isBozze = Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_ORDINI_BOZZA);
        visite += leggi(
            daInviare
            + (isBozze ? "NOT "_L1 + SENZA_ORDINE : u"ordine IN (SELECT id FROM ordini WHERE stato IN ('C', 'I'))"_s));
    }

    const bool isEsclusi = !Preferenze::getPreferenzaString(Definizioni::VISITE_INVIA_ESCLUDI_TIPI).isEmpty();
    const bool isConFoto = Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_ALLEGATO);
    const bool isSeImmagine = Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_SE_IMMAGINE);
    const bool isSePdf = Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_SE_PDF);
    visite.removeIf([&](const std::shared_ptr<Visita> &visita) {
        if ((visita->m_stato == FOTO_IN_ATTESA && !(isConFoto && visita->isFileImmagineAllegato()))
            || (!visita->isPartita() && !visita->isIncasso() && visita->m_campi.isEmpty()
                && !(isSeImmagine && visita->isFileImmagineAllegato())
                && !(isSePdf && visita->isFileAllegato(QString::fromLatin1(ESTENSIONE_PDF)))))
            return true;
        const std::shared_ptr<Ordine> ordine = isEsclusi ? visita->getOrdine() : nullptr;
        return ordine && !isInviataCon(*ordine);
    });
    return visite;
}

bool Visita::isInviataCon(const Ordine &ordine)
{
    const QString esclusi = Preferenze::getPreferenzaString(Definizioni::VISITE_INVIA_ESCLUDI_TIPI);
    return Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_ORDINI)
           && !esclusi.split(u',').contains(ordine.getTipoDocumento());
}

void Visita::eliminaVisita(const Visita &visita)
{
    if (!visita.isSalvato())
        return;
    if (ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM visite WHERE id = ?"_s, {visita.getId()}) == 0)
        throw Errore(u"Nessuna visita eliminata"_s);
}

qint64 Visita::getProssimaVisita(const Soggetto &cliente)
{
    if (cliente.getIntervalloVisita() == 0)
        return 0;
    const qint64 data = cliente.getDataVisita();
    const QDateTime da = data != 0 ? QDateTime::fromMSecsSinceEpoch(data) : QDateTime::currentDateTime();
    return da.addDays(cliente.getIntervalloVisita()).toMSecsSinceEpoch();
}

std::shared_ptr<Ordine> Visita::getOrdine() const
{
    return carica<Ordine>(m_ordine);
}

std::shared_ptr<Soggetto> Visita::getSoggetto() const
{
    return carica<Soggetto>(m_soggetto);
}

std::shared_ptr<Soggetto> Visita::getSede() const
{
    return carica<Soggetto>(m_sede);
}

double Visita::getAcconto() const
{
    return Modalita::isModalitaCliente() ? 0 : m_acconto;
}

bool Visita::isIncasso() const
{
    return getAcconto() != 0 && !std::isnan(m_acconto);
}

bool Visita::isIncassoSalvabile() const
{
    return isIdValido(m_soggetto) && isIncasso() && m_dataEffettiva != 0;
}

QJsonObject Visita::getCampiOggetto() const
{
    return HelperJSON::getObjectDaString(m_campi);
}

bool Visita::rimpiazzaCampo(const QString &chiave, const QJsonValue &valore)
{
    if (chiave.isEmpty())
        return false;
    const auto testo = [](const QJsonValue &v) {
        return v.isDouble() ? QJsonValue(HelperNumber::getTesto(v.toDouble())) : v;
    };
    const QJsonValue nuovo = valore.isNull() || valore.isUndefined() ? QJsonValue(u""_s) : valore;
    QJsonObject campi = getCampiOggetto();
    const bool isCambiato = testo(campi.value(chiave)) != testo(nuovo);
    if (isCambiato)
        campi.insert(chiave, nuovo);
    m_campi = QString::fromUtf8(QJsonDocument(campi).toJson(QJsonDocument::Compact));
    return isCambiato;
}

QJsonObject Visita::toObject() const
{
    QJsonObject oggetto;
    const auto aggiungi = [&oggetto](Chiave chiave, bool isPresente, const QJsonValue &valore) {
        if (isPresente)
            oggetto.insert(chiave, valore);
    };
    aggiungi(XML_DATAPREVISTA, m_dataPrevista != 0, HelperDate::getYMDm(m_dataPrevista));
    aggiungi(XML_DATAEFFETTIVA, m_dataEffettiva != 0, HelperDate::getYMDm(m_dataEffettiva));
    aggiungi(XML_ORDINE, isIdValido(m_ordine), m_ordine);
    aggiungi(XML_SOGGETTO, isIdValido(m_soggetto), m_soggetto);
    aggiungi(XML_SEDE, isIdValido(m_sede), m_sede);
    aggiungi(XML_ACCONTO, isIncasso(), m_acconto);
    aggiungi(XML_GRUPPOVISITA, !m_gruppoVisita.isEmpty(), m_gruppoVisita);
    aggiungi(XML_RICORRENTE, m_isRicorrente, true);
    aggiungi(XML_CAMPI, !m_campi.isEmpty(), getCampiOggetto());
    aggiungi(XML_STATO, !m_stato.isEmpty() && m_stato != FOTO_IN_ATTESA, m_stato);
    aggiungi(XML_DETTAGLI, !m_note.isEmpty(), m_note);
    aggiungi(XML_GIORNATA, !m_giornata.isEmpty(), m_giornata);
    return oggetto;
}

QJsonObject Visita::toObjectCompleto() const
{
    QJsonObject oggetto = toObject();
    if (const std::shared_ptr<Soggetto> cliente = getSoggetto()) {
        QJsonObject dati = cliente->toObject();
        if (dati.contains(Soggetto::XML_STATISTICHE_STRINGA))
            dati.insert(Soggetto::XML_STATISTICHE_STRINGA, u""_s); // long, and the company's own
        oggetto.insert(XML_SOGGETTO, dati);
    }
    if (const std::shared_ptr<Soggetto> sede = getSede())
        oggetto.insert(XML_SEDE, sede->toObject());
    return oggetto;
}

void Visita::cambiaSoggetto(const QString &id)
{
    if (isIdValido(m_soggetto) && m_soggetto != id)
        m_campi = u""_s;
    m_soggetto = id;
}

void Visita::segui(const Ordine &ordine)
{
    for (auto campo : {&Visita::m_ordine, &Visita::m_soggetto, &Visita::m_sede, &Visita::m_stato, &Visita::m_campi})
        conserva(campo);
    conserva(&Visita::m_dataEffettiva);
    m_ordine = ordine.getId();
    cambiaSoggetto(ordine.getIdCliente());
    m_sede = ordine.getIdSede();
    m_dataEffettiva = ordine.getData();
    if (m_stato != FOTO_IN_ATTESA && m_stato != Definizioni::ORDINE_STATO_INVIATO)
        return;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const std::shared_ptr<Visita> salvata = resolver.getOggetto<Visita>(getId());
    // Another photo reaches the company with the order, or else with this one.
    const bool isAltraFoto = Preferenze::getPreferenzaBoolean(Definizioni::VISITE_INVIA_ALLEGATO)
                             && isImmagineAllegata() && (m_stato == FOTO_IN_ATTESA || isAllegatoCambiato())
                             && !OrdineInInvio::getVisitaAllegata(ordine);
    const bool isUguale = !salvata || salvata->toObject() == toObject();
    m_stato = !isUguale ? u""_s : isAltraFoto ? FOTO_IN_ATTESA : Definizioni::ORDINE_STATO_INVIATO.toString();
    if (m_stato == Definizioni::ORDINE_STATO_INVIATO)
        return setTsObbligato(salvata ? salvata->getTs() : 0); // an older database tells by it when it was sent
    // Of one that an older database has as sent, only its state tells that it has left.
    resolver.eseguiQueryUpdate(u"UPDATE visite SET inviata = ts WHERE id = ? AND IFNULL(inviata, 0) = 0"_s, {getId()});
}

QString Visita::getTipoOggettoInviabile() const
{
    return isIncasso() ? Definizioni::OGGETTO_INVIABILE_INCASSO : Definizioni::OGGETTO_INVIABILE_VISITA;
}

QString Visita::getDescrizioneOggettoInviabile() const
{
    return DescrizioniVisite::interpretaVisita(this);
}

/// The company tells a user's payments apart by it, whichever of his devices took them. 15 digits stay exact also for
/// who reads them as a number.
QString Visita::getNuovoId() const
{
    constexpr quint64 SEDICI_CIFRE = 1'000'000'000'000'000;
    return QString::number(QRandomGenerator::global()->bounded(SEDICI_CIFRE - 1) + 1);
}

void Visita::salva()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    if (PreferenzeStatiche::isTentataVendita && !isSalvato()) {
        const QString attiva = Preferenze::getPreferenzaString(Definizioni::TENTATA_VENDITA_GIORNATA_ATTIVA);
        if (!attiva.isEmpty()) {
            conserva(&Visita::m_giornata);
            m_giornata = attiva;
        }
    }
    Record::salva();
    punto.conferma();
    dimenticaNellElenco();
    salvaAllegati();
}

void Visita::elimina()
{
    const QStringList allegati = getFileAllegati();
    Record::elimina();
    dimenticaNellElenco();
    ResolverGenerico::getInstance().getTransazioni().dopoConferma([allegati] {
        for (const QString &file : allegati)
            QFile::remove(file);
    });
}
