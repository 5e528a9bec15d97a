#include "views/prodotto/PopupTaglieColori.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/Toast.h"
#include "views/popups/GestorePopup.h"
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
} // namespace

PopupTaglieColori *PopupTaglieColori::apri(const std::shared_ptr<ImageDescriptor> &articolo,
                                           ITaglieColoriCaller *caller)
{
    // A second tap must not change the current article under the grid that the first has opened.
    auto *aperto = qobject_cast<PopupTaglieColori *>(GestorePopup::getInstance().getUltimo());
    if (aperto && !aperto->isChiuso())
        return aperto;
    AggiuntaOrdine::setImageDescriptorCorrente(articolo);
    auto popup = std::make_unique<PopupTaglieColori>();
    aperto = popup.get();
    popup->setCaller(caller);
    GestorePopup::getInstance().apri(std::move(popup));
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
    return descriviLivello(celle, 0, Definizioni::VARIANTE1, MCatalogo::POPUP_TAGLIE_COLORI_TAGLIE_MULTIPLE) + u' '
           + descriviLivello(celle, 1, Definizioni::VARIANTE2, MCatalogo::POPUP_TAGLIE_COLORI_COLORI_MULTIPLI);
}

QString PopupTaglieColori::getQuantita() const
{
    const ListaDi<ArticoloOrdinabile> celle = m_griglia.getSelezione();
    if (celle.isEmpty())
        return m_ultima == Selezione::Nessuna ? u""_s : HelperNumber::rappresentaQuantita(0);
    const auto [minima, massima] = std::ranges::minmax(celle, {}, &ArticoloOrdinabile::getQuantitaTotale);
    const QString da = HelperNumber::rappresentaQuantita(minima->getQuantitaTotale());
    const QString a = HelperNumber::rappresentaQuantita(massima->getQuantitaTotale());
    return da == a ? da : QString(da + " - "_L1 + a);
}

void PopupTaglieColori::toccaCella(int riga, int colonna)
{
    if (!m_griglia.contiene({riga, colonna}))
        return;
    const bool isAggiungi = PreferenzeStatiche::isTaglieColoriAggiungiAutomaticamente;
    selezionaArticoloOrdinabile({riga, colonna}, isAggiungi || !m_griglia.getRiga(riga).isSelezionato(colonna));
}

void PopupTaglieColori::selezionaRiga(int riga)
{
    if (!m_griglia.contiene({riga, 0}))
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
        m_griglia.getRiga(riga).selezionaInBlocco(colonna);
    aggiorna();
}

void PopupTaglieColori::sposta(int verso)
{
    applicaDigitato();
    if (m_ultima == Selezione::Riga) {
        selezionaRiga((m_rigaSelezionata + verso + m_griglia.rowCount()) % m_griglia.rowCount());
        Q_EMIT raggiunta(m_rigaSelezionata, 0);
    } else if (m_ultima == Selezione::Cella) {
        for (const GrigliaTaglieColori::Posto posto : m_griglia.getPostiSelezionati()) {
            const std::optional vicino = m_griglia.getVicino(posto, verso);
            if (!vicino)
                return;
            m_isDeseleziona = true;
            selezionaArticoloOrdinabile(*vicino, true);
            Q_EMIT raggiunta(vicino->riga, vicino->colonna);
        }
    }
}

void PopupTaglieColori::muovi(int righe, int colonne)
{
    const QList<GrigliaTaglieColori::Posto> scelti = m_griglia.getPostiSelezionati();
    if (!scelti.isEmpty() && m_ultima == (righe != 0 ? Selezione::Riga : Selezione::Cella))
        return sposta(righe + colonne);
    GrigliaTaglieColori::Posto posto{0, 0};
    if (!scelti.isEmpty())
        posto = {scelti.first().riga + righe, scelti.first().colonna + colonne};
    if (!m_griglia.contiene(posto))
        return;
    m_isDeseleziona = true;
    selezionaArticoloOrdinabile(posto, true);
    Q_EMIT raggiunta(posto.riga, posto.colonna);
}

void PopupTaglieColori::incrementaSelezione(int verso)
{
    applicaDigitato();
    incrementa(verso);
}

void PopupTaglieColori::applicaDigitato()
{
    const std::optional<QString> testo = std::exchange(m_digitato, std::nullopt);
    if (!testo)
        return;
    bool isBastata = true;
    if (!testo->contains(u'-')) {
        aggiorna(); // a text that is refused leaves the field
        Digitazione::controllaQuantita(*testo);
        const double quantita = HelperString::getQuantitaValidaSommataNaN(*testo);
        for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione())
            isBastata &= setQuantita(cella, std::isfinite(quantita) ? quantita : 0);
    }
    aggiorna(isBastata);
}

void PopupTaglieColori::copia()
{
    applicaDigitato();
    if (!isRigaSelezionata())
        return;
    m_quantitaCopiate.clear();
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione())
        m_quantitaCopiate.insert(cella->getVariante1(), cella->getQuantitaAggiunta());
}

void PopupTaglieColori::incolla()
{
    applicaDigitato();
    if (!isRigaSelezionata())
        return;
    bool isBastata = true;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione())
        isBastata &= setQuantita(cella, m_quantitaCopiate.value(cella->getVariante1(), cella->getQuantitaAggiunta()));
    aggiorna(isBastata);
}

void PopupTaglieColori::ok()
{
    if (isChiuso())
        return;
    applicaDigitato();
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
    applicaDigitato();
    if (!m_isModificata)
        close();
}

void PopupTaglieColori::iniziaSelezione(Selezione genere)
{
    applicaDigitato();
    if (m_isDeseleziona)
        m_griglia.deseleziona();
    m_ultima = genere;
}

void PopupTaglieColori::selezionaArticoloOrdinabile(GrigliaTaglieColori::Posto posto, bool seleziona)
{
    iniziaSelezione(Selezione::Cella);
    if (seleziona)
        m_griglia.getRiga(posto.riga).aggiungiSelezione(posto.colonna);
    else
        m_griglia.getRiga(posto.riga).rimuoviSelezione(posto.colonna);
    if (PreferenzeStatiche::isTaglieColoriAggiungiAutomaticamente)
        incrementa(1);
    else
        aggiorna();
}

void PopupTaglieColori::incrementa(int verso)
{
    bool isBastata = true;
    ListaDi<ArticoloOrdinabile> premute;
    for (const std::shared_ptr<ArticoloOrdinabile> &cella : m_griglia.getSelezione()) {
        // The packs of a unit share its quantity, which moves once.
        const auto isSuaConfezione = [&](const auto &premuta) { return premuta->isCloneDi(*cella); };
        if (cella->isSolaLettura || (cella->isClone() && std::ranges::any_of(premute, isSuaConfezione)))
            continue;
        premute.append(cella);
        const double step = cella->getStepValido();
        isBastata &= AggiuntaOrdine::aggiungiPezzi(m_aos.indexOf(cella), verso * (std::isnormal(step) ? step : 1));
        m_isModificata = true;
    }
    aggiorna(isBastata);
}

bool PopupTaglieColori::setQuantita(const std::shared_ptr<ArticoloOrdinabile> &cella, double quantita)
{
    const qsizetype indice = m_aos.indexOf(cella);
    if (indice < 0)
        cella->setQuantitaAggiunta(quantita); // a placeholder, which no order ever sees
    // A pack that is locked looks like one, and must not order what it can't show.
    if (cella->isSolaLettura || quantita == cella->getQuantitaAggiunta())
        return true;
    m_isModificata = true;
    return AggiuntaOrdine::impostaPezzi(indice, quantita);
}

void PopupTaglieColori::aggiorna(bool isBastata)
{
    m_griglia.ridisegna();
    Q_EMIT selezioneChanged();
    if (!isBastata)
        Toast::apriToast(M::m(MCatalogo::AGGIUNTA_QUANTITA_INSUFFICIENTE));
}
