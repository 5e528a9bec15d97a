#include "objects/ordini/Ordine.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/OrdinamentoRighe.h"
#include "objects/ordini/EspansioneRighe.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
QLatin1StringView getOrdinamentoRighe()
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_DESCRIZIONE))
        return "a.descrizione"_L1;
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_TIMESTAMP))
        return "r.ts"_L1;
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_ORDINAMENTO_CODICE))
        return "a.ordinamento, a.codice"_L1;
    return "a.codice"_L1;
}

ListaDi<RigaOrdine> leggiRighe(const Ordine &ordine)
{
    if (!ordine.isSalvato())
        return {};
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_NUOVO)) {
        const ListaDi<RigaOrdine> righe = OrdinamentoRighe::getRigheOrdine(ordine);
        RigaOrdine::caricaCodici(righe);
        return righe;
    }
    return ResolverGenerico::getInstance().getLista<RigaOrdine>(
        "SELECT r.*, IFNULL(NULLIF(a.codice, ''), a.id) AS codicearticolo FROM righe r"
        " LEFT JOIN articoli a ON a.id = r.articolo WHERE r.ordine = ? AND r.articolo NOT IN (0, '') ORDER BY "_L1
            + getOrdinamentoRighe() + ", r.rowid"_L1,
        {ordine.getId()});
}

ListaDi<RigaOrdine> leggiRigheFuoriMagazzino(const Ordine &ordine)
{
    if (!ordine.isSalvato())
        return {};
    const bool isPerNota = Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_DESCRIZIONE);
    return ResolverGenerico::getInstance().getLista<RigaOrdine>(
        "SELECT * FROM righe WHERE ordine = ? AND IFNULL(articolo, '') IN (0, '') ORDER BY "_L1
            + (isPerNota ? u"nota"_s : u"codice"_s) + ", rowid"_L1,
        {ordine.getId()});
}

void togliRigheVuote(ListaDi<RigaOrdine> &righe)
{
    righe.removeIf([](const std::shared_ptr<RigaOrdine> &riga) { return riga->isVuota(); });
}

/// By which an article's pieces are counted.
const QString &getChiaveOrdinati(const RigaOrdine &riga)
{
    return PreferenzeStatiche::isCalcolaOrdinatiPerID ? riga.getIdArticolo() : riga.getCodiceArticolo();
}
} // namespace

ListaDi<RigaOrdine> &Ordine::getRigheVive() const
{
    if (!m_righe)
        m_righe = leggiRighe(*this);
    return *m_righe;
}

ListaDi<RigaOrdine> &Ordine::getRigheViveFuoriMagazzino() const
{
    if (!m_righeFuoriMagazzino)
        m_righeFuoriMagazzino = leggiRigheFuoriMagazzino(*this);
    return *m_righeFuoriMagazzino;
}

const ListaDi<RigaOrdine> &Ordine::numera(const ListaDi<RigaOrdine> &righe) const
{
    m_tsRigheCaricamento = EspansioneRighe::rinumeraRigheGetTS(righe, m_tsRigheCaricamento);
    return righe;
}

const ListaDi<RigaOrdine> Ordine::getRighe(bool legacyOmaggi, bool legacyNote, bool legacyNotaOrdine,
                                           bool scontiPadre) const
{
    // Copies have no moment of their own, so the order's lines are asked for theirs first.
    ListaDi<RigaOrdine> righe = numera(getRigheVive());
    if (!legacyOmaggi && !legacyNote && !legacyNotaOrdine)
        return righe;
    // Who asks for a view describes its lines, and the copies then share the articles.
    RigaOrdine::caricaArticoli(righe);
    if (legacyOmaggi)
        righe = EspansioneRighe::getRigheLegacyOmaggi(righe, scontiPadre);
    if (legacyNote)
        righe = EspansioneRighe::getRigheLegacyNote(righe);
    if (legacyNotaOrdine)
        righe = EspansioneRighe::getRigheLegacyNotaOrdine(righe, *this);
    return numera(righe);
}

const ListaDi<RigaOrdine> Ordine::getRigheFuoriMagazzino() const
{
    return numera(getRigheViveFuoriMagazzino());
}

const ListaDi<RigaOrdine> Ordine::getRigheTutte(bool legacyOmaggi) const
{
    return numera(getRighe(legacyOmaggi) + getRigheViveFuoriMagazzino());
}

void Ordine::segnaRigheCambiate()
{
    m_tsRighe = QDateTime::currentMSecsSinceEpoch();
    m_isCalcolato = false;
}

void Ordine::setRighe(const ListaDi<RigaOrdine> &righe)
{
    togliRigheVuote(m_righe.emplace(righe));
    segnaRigheCambiate();
    ricalcola(true, true);
}

void Ordine::setRigheFuoriMagazzino(const ListaDi<RigaOrdine> &righe)
{
    cominciaOggi();
    m_righeFuoriMagazzino = righe;
    segnaRigheCambiate();
    ricalcola(true, true);
}

void Ordine::rimpiazzaRighe(const ListaDi<RigaOrdine> &righe, bool cache)
{
    ListaDi<RigaOrdine> superate;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        aggiungiRiga(riga);
        superate += riga->getRigheImportate();
    }
    rimuoviRighe(superate, cache);
}

void Ordine::rimuoviRighe(const ListaDi<RigaOrdine> &righe, bool cache)
{
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        rimuoviRiga(riga);
    ricalcola(false, cache);
}

void Ordine::aggiungiRiga(const std::shared_ptr<RigaOrdine> &riga)
{
    cominciaOggi();
    (riga->isFuoriMagazzino() ? getRigheViveFuoriMagazzino() : getRigheVive()).append(riga);
    segnaRigheCambiate();
}

void Ordine::rimuoviRiga(const std::shared_ptr<RigaOrdine> &riga)
{
    if (!riga)
        return;
    // A screen may still hold the line from before a save, after which the order has read its lines anew.
    ListaDi<RigaOrdine> &righe = getRigheVive();
    auto trovata = std::ranges::find(righe, riga);
    if (trovata == righe.end() && riga->isSalvato())
        trovata = std::ranges::find(righe, riga->getId(), &RigaOrdine::getId);
    if (trovata == righe.end())
        return;
    righe.erase(trovata);
    segnaRigheCambiate();
}

bool Ordine::isUltimaRiga(const RigaOrdine &riga) const
{
    return m_righe && !m_righe->isEmpty()
           && (m_righe->constLast().get() == &riga || qsizetype(riga.getNumeroRiga()) == m_righe->size());
}

void Ordine::aggiornaCacheArticoli()
{
    const ListaDi<RigaOrdine> &righe = getRigheVive();
    if (!PreferenzeStatiche::isCalcolaOrdinatiPerID)
        RigaOrdine::caricaCodici(righe);
    m_ordinati.emplace().reserve(righe.size());
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        aggiornaCacheArticolo(*riga);
}

void Ordine::aggiornaCacheArticolo(const RigaOrdine &riga, bool sostituisci)
{
    if (!m_ordinati)
        m_ordinati.emplace();
    double &quantita = (*m_ordinati)[getChiaveOrdinati(riga)];
    quantita = HelperNumber::pulisci((sostituisci ? 0 : quantita) + riga.getQuantita() + riga.getQuantitaOmaggio());
}

double Ordine::getQuantitaOrdinataCodice(const QString &chiave) const
{
    return m_ordinati ? m_ordinati->value(chiave) : 0;
}

double Ordine::getPrezzoOrdinatoCodice(const QString &chiave) const
{
    if (getQuantitaOrdinataCodice(chiave) == 0)
        return 0;
    const ListaDi<RigaOrdine> &righe = getRigheVive();
    const auto isSua = [&](const auto &riga) { return getChiaveOrdinati(*riga) == chiave && !riga->isOmaggio(); };
    const auto ultima = std::find_if(righe.crbegin(), righe.crend(), isSua);
    return ultima == righe.crend() ? 0 : (*ultima)->getPrezzoUnitarioScontato();
}
