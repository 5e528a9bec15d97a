#include "views/prodotto/PopupTaglieColori.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/Toast.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"
#include "views/prodotto/Digitazione.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// As in "Taglia M" when the cells share the value of that level, counted from 0.
QString descriviLivello(const ListaDi<ArticoloOrdinabile> &celle, size_t livello, Chiave nome, Chiave diversi)
{
    const QString &valore = celle.first()->getVarianti()[livello];
    const auto isUguale = [&](const auto &cella) { return cella->getVarianti()[livello] == valore; };
    if (valore.isEmpty() || !std::ranges::all_of(celle, isUguale))
        return M::m(diversi);
    return Preferenze::getPreferenzaString(nome, nome) + u' ' + valore;
}

double getPezzi(const std::shared_ptr<ArticoloOrdinabile> &cella)
{
    return AggiuntaOrdine::getParte(*cella).pagata;
}

/// Whether a cell is a further pack of one of the others.
bool isAltraConfezione(const ArticoloOrdinabile &cella, const ListaDi<ArticoloOrdinabile> &altre)
{
    return std::ranges::any_of(altre, [&](const auto &altra) { return altra->isCloneDi(cella); });
}

/// What is copied from cell to cell: of a size, or of one of its packs.
QString getTagliaConfezione(const ArticoloOrdinabile &cella)
{
    return cella.getStepDescrizione().isEmpty()
               ? cella.getVariante1()
               : cella.getVariante1() + u'\n' + HelperNumber::getTesto(cella.getStepForzato());
}
} // namespace

PopupTaglieColori *PopupTaglieColori::apri(const std::shared_ptr<ImageDescriptor> &articolo,
                                           ITaglieColoriCaller *caller)
{
    // A second tap must not change the current article under the grid that the first has opened.
    static QPointer<PopupTaglieColori> aperto; // the article's notice may lie over it
    if (aperto && !aperto->isChiuso())
        return aperto;
    AggiuntaOrdine::setImageDescriptorCorrente(articolo);
    aperto = GestorePopup::apri<PopupTaglieColori>();
    aperto->setCaller(caller);
    PopupOk::apriSeDetto(AggiuntaOrdine::getAvviso());
    return aperto;
}

PopupTaglieColori::PopupTaglieColori()
    : Popup(u"PopupTaglieColoriPage"_s), m_aos(AggiuntaOrdine::getArticoliOrdinabiliCorrenti()), m_griglia(m_aos),
      m_larghezzaColori(PreferenzeStatiche::larghezzaTaglieColori),
      m_isSinistra(Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_ALLINEAMENTO_SINISTRA)),
      m_conCopiaIncolla(Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_COPIA_INCOLLA)),
      m_isDeseleziona(Preferenze::getPreferenzaBoolean(Definizioni::TAGLIE_COLORI_POPUP_DESELEZIONA))
{
    const std::shared_ptr<ImageDescriptor> articolo = AggiuntaOrdine::getImageDescriptorCorrente();
    if (!articolo)
        return;
    const QString modello = Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_TAGLIECOLORI);
    m_titolo = GestoreDescrizioni::interpreta(modello, articolo.get());
    if (!m_titolo.contains(articolo->getDescrizione()))
        m_sottotitolo = articolo->getDescrizione();
    m_immagine = GestoreImmaginiArticoli::getUrlImmaginePrincipale(*articolo, true);
}

void PopupTaglieColori::setCaller(ITaglieColoriCaller *caller)
{
    m_caller = caller;
    if (const auto *oggetto = dynamic_cast<QObject *>(caller))
        connect(oggetto, &QObject::destroyed, this, [this] { m_caller = nullptr; });
}

QString PopupTaglieColori::getDescrizione() const
{
    const ListaDi<ArticoloOrdinabile> celle = m_griglia.getSelezione();
    if (celle.isEmpty())
        return u""_s;
    const bool isUnaConfezione = std::ranges::all_of(celle, [&](const auto &cella) {
        return !cella->getStepDescrizione().isEmpty() && cella->getStepForzato() == celle.first()->getStepForzato();
    });
    const QString descrizione =
        descriviLivello(celle, 0, Definizioni::VARIANTE1, MCatalogo::POPUP_TAGLIE_COLORI_TAGLIE_MULTIPLE) + u' '
        + descriviLivello(celle, 1, Definizioni::VARIANTE2, MCatalogo::POPUP_TAGLIE_COLORI_COLORI_MULTIPLI);
    return isUnaConfezione
               ? (descrizione + u' ' + GestoreDescrizioni::interpretaArticoliOrdinabili(u"[conf]"_s, celle)).trimmed()
               : descrizione;
}

QString PopupTaglieColori::getQuantita() const
{
    if (m_digitato)
        return *m_digitato;
    const ListaDi<ArticoloOrdinabile> celle = m_griglia.getSelezione();
    if (celle.isEmpty())
        return m_ultima == Selezione::Nessuna ? u""_s : HelperNumber::rappresentaQuantita(0);
    const auto contata = [](const std::shared_ptr<ArticoloOrdinabile> &cella) {
        return getPezzi(cella) / AggiuntaOrdine::getPezziCella(*cella);
    };
    const auto [minima, massima] = std::ranges::minmax(celle, {}, contata);
    const QString da = HelperNumber::rappresentaQuantitaEsatta(contata(minima));
    const QString a = HelperNumber::rappresentaQuantitaEsatta(contata(massima));
    return da == a ? da : QString(da + " - "_L1 + a);
}

void PopupTaglieColori::toccaCella(int riga, int colonna)
{
    const bool isAggiungi = PreferenzeStatiche::isTaglieColoriAggiungiAutomaticamente;
    if (!m_griglia.isOrdinabile({riga, colonna})) { // what is typed next is not for the cell before
        iniziaSelezione(Selezione::Cella);
        aggiorna();
    } else if (!m_isDeseleziona && !isAggiungi && m_griglia.getRiga(riga).isSelezionato(colonna)) {
        iniziaSelezione(Selezione::Cella);
        m_griglia.getRiga(riga).rimuoviSelezione(colonna);
        aggiorna();
    } else {
        selezionaCella({riga, colonna});
        if (isAggiungi)
            incrementa(1);
    }
}

void PopupTaglieColori::selezionaRiga(int riga)
{
    if (riga < 0 || riga >= m_griglia.rowCount())
        return;
    iniziaSelezione(Selezione::Riga);
    m_rigaSelezionata = riga;
    m_griglia.getRiga(riga).selezionaTutto();
    aggiorna();
}

void PopupTaglieColori::selezionaColonna(int colonna)
{
    iniziaSelezione(Selezione::Colonna);
    for (int riga = 0; riga < m_griglia.rowCount(); ++riga)
        m_griglia.getRiga(riga).selezionaTaglia(colonna);
    aggiorna();
}

void PopupTaglieColori::sposta(int verso)
{
    applicaDigitato();
    if (m_ultima == Selezione::Riga) {
        selezionaRiga((m_rigaSelezionata + verso + m_griglia.rowCount()) % m_griglia.rowCount());
        Q_EMIT raggiunta(m_rigaSelezionata, 0);
    } else if (m_ultima == Selezione::Cella && vaiAccanto(verso)
               && PreferenzeStatiche::isTaglieColoriAggiungiAutomaticamente) {
        incrementa(1);
    }
}

void PopupTaglieColori::muovi(int righe, int colonne)
{
    if (righe != 0 && m_ultima == Selezione::Riga)
        return sposta(righe);
    applicaDigitato();
    const QList<Posto> scelti = m_griglia.getPostiSelezionati();
    vai(scelti.isEmpty() ? m_griglia.getVicino({0, -1}, 0, 1) : m_griglia.getVicino(scelti.first(), righe, colonne));
}

bool PopupTaglieColori::vaiAccanto(int verso)
{
    const QList<Posto> scelti = m_griglia.getPostiSelezionati();
    if (scelti.isEmpty())
        return verso > 0 && vai(m_griglia.getVicino({0, -1}, 0, 1));
    return vai(m_griglia.getVicino(verso > 0 ? scelti.last() : scelti.first(), 0, verso));
}

bool PopupTaglieColori::vai(std::optional<Posto> posto)
{
    if (!posto)
        return false;
    m_isDeseleziona = true;
    selezionaCella(*posto);
    Q_EMIT raggiunta(posto->riga, posto->colonna);
    return true;
}

void PopupTaglieColori::incrementaSelezione(int verso)
{
    if (applicaDigitato() && isScelto())
        incrementa(verso);
}

void PopupTaglieColori::digita(const QString &testo)
{
    m_isSenzaScelta = !isScelto();
    if (!m_isSenzaScelta)
        m_digitato = testo;
}

bool PopupTaglieColori::applicaDigitato()
{
    const std::optional<QString> testo = std::exchange(m_digitato, std::nullopt);
    if (!testo)
        return true;
    const auto getPezziDigitati = [digitata = HelperString::getQuantitaValidaSommataNaN(*testo)](const auto &cella) {
        return HelperNumber::pulisci(digitata * AggiuntaOrdine::getPezziCella(*cella));
    };
    const auto isPossibile = [&](const auto &cella) {
        return Digitazione::isQuantita(*testo)
               && AggiuntaOrdine::isConservata(getPezziDigitati(cella), cella->getStepValido());
    };
    if (testo->contains(u'-') || !std::ranges::all_of(m_griglia.getSelezione(), isPossibile)) { // a range is none
        aggiorna();
        Digitazione::rifiutaQuantita(*testo);
        return false;
    }
    ListaDi<ArticoloOrdinabile> scelte;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione()) {
        if (isAltraConfezione(*cella, scelte))
            setQuantita(cella, 0); // the first pack of a size has them all
        else
            scelte.append(cella);
    }
    bool isBastata = true;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : std::as_const(scelte))
        isBastata &= setQuantita(cella, getPezziDigitati(cella));
    aggiorna(isBastata);
    return true;
}

bool PopupTaglieColori::premi(int tasto, const QString &testo)
{
    const QString scritto = m_digitato.value_or(u""_s);
    switch (tasto) {
    case Qt::Key_Left:
    case Qt::Key_Right:
        muovi(0, tasto == Qt::Key_Right ? 1 : -1);
        return true;
    case Qt::Key_Up:
    case Qt::Key_Down:
        muovi(tasto == Qt::Key_Down ? 1 : -1, 0);
        return true;
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        applicaDigitato();
        return vaiAccanto(tasto == Qt::Key_Tab ? 1 : -1);
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (!std::exchange(m_isSenzaScelta, false))
            ok();
        return true;
    case Qt::Key_Backspace:
    case Qt::Key_Delete:
        scrivi(scritto.left(scritto.size() - 1));
        return true;
    default:
        break;
    }
    if (testo.isEmpty() || !testo[0].isPrint() || testo[0].isSpace())
        return false;
    // A letter joins the digits, and so does a hyphen after it: such a code is refused whole.
    if ((testo == u'+' || testo == u'-') && Digitazione::isQuantita(scritto))
        incrementaSelezione(testo == u'+' ? 1 : -1);
    else
        scrivi(scritto + testo);
    return true;
}

void PopupTaglieColori::scrivi(const QString &testo)
{
    digita(testo);
    Q_EMIT selezioneChanged();
}

void PopupTaglieColori::copia()
{
    if (!applicaDigitato() || !isRigaSelezionata())
        return;
    m_quantitaCopiate.clear();
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione())
        m_quantitaCopiate.insert(getTagliaConfezione(*cella), getPezzi(cella));
}

void PopupTaglieColori::incolla()
{
    if (!applicaDigitato() || !isRigaSelezionata())
        return;
    bool isBastata = true;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione())
        isBastata &= setQuantita(cella, m_quantitaCopiate.value(getTagliaConfezione(*cella), getPezzi(cella)));
    aggiorna(isBastata);
}

void PopupTaglieColori::ok()
{
    if (isChiuso() || !applicaDigitato())
        return;
    if (AggiuntaOrdine::isConfezioniVincolate() && !AggiuntaOrdine::isQuantitaMinimaEsatta())
        return Digitazione::rifiutaConfezioni();
    AggiuntaOrdine::inserisciQuantita();
    AggiuntaOrdine::avvisaModificato(AggiuntaOrdine::getImageDescriptorCorrente());
    if (m_caller) {
        m_caller->aggiornaQuantita();
        m_caller->aggiornaLabels();
    }
    Q_EMIT change();
    close();
}

/// Only the Cancel button throws quantities away.
void PopupTaglieColori::backButton()
{
    if (applicaDigitato() && !m_isModificata)
        close();
}

void PopupTaglieColori::iniziaSelezione(Selezione genere)
{
    applicaDigitato();
    if (m_isDeseleziona)
        m_griglia.deseleziona();
    m_ultima = genere;
    m_isSenzaScelta = false;
}

void PopupTaglieColori::selezionaCella(Posto posto)
{
    iniziaSelezione(Selezione::Cella);
    m_griglia.getRiga(posto.riga).aggiungiSelezione(posto.colonna);
    aggiorna();
}

bool PopupTaglieColori::isScelto()
{
    if (!m_griglia.getPostiSelezionati().isEmpty())
        return true;
    aggiorna(); // what was typed leaves the field
    Toast::apriToast(M::m(MCatalogo::POPUP_TAGLIE_COLORI_SCEGLI));
    return false;
}

void PopupTaglieColori::incrementa(int verso)
{
    bool isBastata = true;
    ListaDi<ArticoloOrdinabile> premute;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione()) {
        if (cella->isSolaLettura || isAltraConfezione(*cella, premute)) // a size moves by one pack
            continue;
        const double prima = cella->getQuantitaAggiunta(), step = cella->getStepValido();
        isBastata &= AggiuntaOrdine::aggiungiPezzi(m_aos.indexOf(cella), verso * (std::isnormal(step) ? step : 1));
        if (cella->getQuantitaAggiunta() != prima)
            premute.append(cella);
        m_isModificata = true;
    }
    aggiorna(isBastata);
}

bool PopupTaglieColori::setQuantita(const std::shared_ptr<ArticoloOrdinabile> &cella, double quantita)
{
    if (cella->isSolaLettura || quantita == getPezzi(cella)) // one pack may lock the others
        return true;
    m_isModificata = true;
    return AggiuntaOrdine::impostaPezzi(m_aos.indexOf(cella), quantita);
}

void PopupTaglieColori::aggiorna(bool isBastata)
{
    m_griglia.ridisegna();
    Q_EMIT selezioneChanged();
    if (!isBastata)
        Toast::apriToast(M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE));
}
