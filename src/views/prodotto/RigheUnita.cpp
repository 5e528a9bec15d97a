#include "views/prodotto/RigheUnita.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "views/articoli/renderers/RigheArticoli.h"
#include "views/prodotto/Digitazione.h"

using namespace Qt::StringLiterals;

namespace {
/// A field that shows 0 is entered empty.
QString senzaZero(const QString &quantita)
{
    return HelperNumber::parse(quantita) == 0 ? u""_s : quantita;
}
} // namespace

RigheUnita::RigheUnita(Digitazione &digitazione)
    : m_digitazione(digitazione), m_isVerticale(PreferenzeStatiche::isArticoloOrdinabileRendererVerticale),
      m_conImmagini(Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_VIEW_IMMAGINE)),
      m_isBloccatoVisibile(PreferenzeStatiche::isArticoloOrdinabileBloccatoVisibile),
      m_altezza(PreferenzeStatiche::altezzaVarianti > 0 ? int(std::min(PreferenzeStatiche::altezzaVarianti, 1e3)) : 0),
      m_larghezzaQuantita(PreferenzeStatiche::larghezzaQuantitaAO)
{ }

void RigheUnita::aggiorna()
{
    const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
    for (int riga = 0; riga < unita.size(); ++riga) {
        if (PreferenzeStatiche::isOmaggiGestioneNuova && unita[riga]->getQuantitaOmaggio() != 0)
            m_righeConOmaggi.insert(riga);
    }
    const int presenti = getNumeroRighe();
    if (unita.size() > presenti) {
        beginInsertRows({}, presenti, int(unita.size()) - 1);
        m_unita = unita;
        endInsertRows();
    }
    if (presenti > 0)
        Q_EMIT dataChanged(index(0), index(presenti - 1));
    Q_EMIT totaleChanged();
}

QString RigheUnita::getTotale() const
{
    double pezzi = 0;
    bool isInConfezioni = PreferenzeStatiche::isArticoliStepMultipli;
    for (const std::shared_ptr<ArticoloOrdinabile> &una : m_unita) {
        pezzi += una->isClone() ? 0 : una->getQuantitaTotale();
        isInConfezioni |= AggiuntaOrdine::getPezziConfezione(*una) != 1;
    }
    if (!isInConfezioni || pezzi == 0)
        return u""_s;
    const QString misura = m_unita.first()->getArticolo()->getUnitadimisura();
    return (HelperNumber::rappresentaQuantitaEsatta(pezzi) + u' ' + misura).trimmed();
}

int RigheUnita::getProssima(int riga) const
{
    const std::shared_ptr<ArticoloOrdinabile> qui = m_unita.value(riga);
    const bool isSola =
        qui && std::ranges::all_of(m_unita, [&](const auto &una) { return una->isOmaggio() || una->isCloneDi(*qui); });
    int prossima = -1;
    for (int i = riga + 1; i < getNumeroRighe(); ++i) {
        const ArticoloOrdinabile &altra = *m_unita[i];
        if (altra.isSolaLettura || altra.isOmaggio() || (qui && !isSola && altra.isCloneDi(*qui)))
            continue;
        if (prossima >= 0 && !altra.isCloneDi(*m_unita[prossima]))
            break;
        if (!qui || isSola || altra.getStepDescrizione() == qui->getStepDescrizione())
            return i;
        if (prossima < 0)
            prossima = i;
    }
    return prossima;
}

void RigheUnita::aggiungiOmaggi()
{
    m_isOmaggiOvunque = true;
    aggiorna();
}

void RigheUnita::aggiungi(int riga, int variazione, bool isOmaggio)
{
    m_digitazione.applica();
    AggiuntaOrdine::aggiungiAO(riga + 1, variazione, isOmaggio);
    aggiorna();
    Q_EMIT modificate();
}

void RigheUnita::digita(int riga, const QString &testo, bool isOmaggio)
{
    const int ruolo = isOmaggio ? OMAGGIO_DA_MODIFICARE : QUANTITA_DA_MODIFICARE;
    m_digitazione.ricorda(u"%1 %2"_s.arg(riga).arg(ruolo), [=, this] {
        // A field may show less than its quantity, or a pack's part of it: read back, it would change it.
        if (testo == data(index(riga), ruolo).toString())
            return;
        Digitazione::controllaQuantita(testo, *m_unita.at(riga));
        const std::optional<QString> digitato = testo.isEmpty() ? u"0"_s : testo;
        const bool isBastata = AggiuntaOrdine::modificataQuantita(riga, isOmaggio ? std::nullopt : digitato,
                                                                  isOmaggio ? digitato : std::nullopt);
        aggiorna();
        Q_EMIT modificate();
        if (!isBastata) // and nobody leaves with a quantity that he has not seen
            throw EccezioneUtente(M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE));
    });
}

void RigheUnita::digitaSconto(int riga, const QString &testo)
{
    m_digitazione.ricorda(u"%1 %2"_s.arg(riga).arg(SCONTO), [=, this] {
        if (testo == data(index(riga), SCONTO).toString())
            return;
        Digitazione::controllaSconto(testo);
        AggiuntaOrdine::modificatoScontoUnita(riga, testo);
        aggiorna();
    });
}

QHash<int, QByteArray> RigheUnita::roleNames() const
{
    return {{TESTO, "testo"},
            {QUANTITA, "quantita"},
            {QUANTITA_DA_MODIFICARE, "quantitaDaModificare"},
            {CON_OMAGGI, "conOmaggi"},
            {TESTO_OMAGGI, "testoOmaggi"},
            {OMAGGIO, "omaggio"},
            {OMAGGIO_DA_MODIFICARE, "omaggioDaModificare"},
            {CON_SCONTO, "conSconto"},
            {SCONTO, "sconto"},
            {IS_ORDINATA, "isOrdinata"},
            {IS_SOLA_LETTURA, "isSolaLettura"},
            {PALLINO, "pallino"},
            {IMMAGINE, "immagine"}};
}

QVariant RigheUnita::getDato(int riga, int ruolo) const
{
    const ArticoloOrdinabile &unita = *m_unita[riga];
    switch (Ruolo(ruolo)) {
    case TESTO:
        return GestoreDescrizioni::interpretaLabelAO(unita).trimmed();
    case QUANTITA:
        return GestoreDescrizioni::interpretaQuantitaAO(unita);
    case QUANTITA_DA_MODIFICARE:
        return senzaZero(GestoreDescrizioni::interpretaQuantitaAO(unita));
    case CON_OMAGGI:
        return m_isOmaggiOvunque || m_righeConOmaggi.contains(riga);
    case TESTO_OMAGGI:
        return GestoreDescrizioni::interpretaLabelOmaggiAO(unita);
    case OMAGGIO:
        return GestoreDescrizioni::interpretaOmaggioAO(unita);
    case OMAGGIO_DA_MODIFICARE:
        return senzaZero(GestoreDescrizioni::interpretaOmaggioAO(unita));
    case CON_SCONTO: // packs have that of their unit, and free goods need none
        return PreferenzeStatiche::isArticoloOrdinabileScontoPercentuale && !unita.isClone() && !unita.isOmaggio();
    case SCONTO: // worked out from the rules: not for rows that don't show it
        return getDato(riga, CON_SCONTO).toBool() ? AggiuntaOrdine::getScontoUnitaS(riga) : u""_s;
    case IS_ORDINATA: // one that can't be changed only tells what the others make
        return !unita.isSolaLettura && AggiuntaOrdine::getParte(unita) != RegoleQuantita::Quantita();
    case IS_SOLA_LETTURA:
        return unita.isSolaLettura;
    case PALLINO:
        return PreferenzeStatiche::isPallinoDisponibilitaVarianti
                   ? RigheArticoli::getIconaPallino(HelperDisponibilita::getColore(unita))
                   : u""_s;
    case IMMAGINE:
        return m_conImmagini ? unita.getImmagine() : u""_s;
    }
    return {};
}
