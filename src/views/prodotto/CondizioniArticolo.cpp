#include "views/prodotto/CondizioniArticolo.h"

#include "common/HelperNumber.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreRicarico.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/ordini/StoricoArticolo.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"
#include "views/prodotto/Digitazione.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// The keyboard for a price: that of the settings, for devices whose number keys lack the comma.
int getTastieraDecimali()
{
    const QString nome = Preferenze::getPreferenzaString(
        Definizioni::KEYBOARD_DECIMALI, Properties::getInstance()->isIos() ? u"punctuation"_s : u"number"_s);
    if (nome == u"number" || nome == u"decimalpad")
        return Qt::ImhFormattedNumbersOnly;
    if (nome == u"phone")
        return Qt::ImhDialableCharactersOnly;
    return nome == u"punctuation" ? Qt::ImhPreferNumbers : Qt::ImhNoPredictiveText;
}

QStringList getTestiStorico(const ListaDi<StoricoArticolo> &storico)
{
    QStringList testi;
    for (const std::shared_ptr<StoricoArticolo> &acquisto : storico)
        testi.append(acquisto->toString());
    return testi;
}
} // namespace

void CondizioniArticolo::inizializza(const ImageDescriptor &articolo)
{
    using P = PreferenzeStatiche;
    inizializzaPrezzo();
    m_listini = Ordini::filtraListini(articolo.getListiniCompleti());

    const bool isScontoPermesso = !Modalita::isModalitaCliente() && !P::isScontoProibito;
    m_conSconto = !Preferenze::getPreferenzaBoolean(Definizioni::SCONTO_RIGA_NASCOSTO);
    m_isScontoDaLista = isScontoPermesso && Preferenze::getPreferenzaBoolean(Definizioni::SCONTO_MANUALE_LISTA);
    m_isScontoModificabile = isScontoPermesso && !m_isScontoDaLista;

    m_conTipoOmaggio = P::isOmaggi && P::isOmaggiGestioneNuova && !P::sTipiOmaggi.isEmpty();
    if (m_conTipoOmaggio)
        m_tipoOmaggio = AggiuntaOrdine::getTipoOmaggio();
    m_conNota = !Preferenze::getPreferenzaBoolean(Definizioni::NASCONDI_NOTA_RIGA);
    m_nota = AggiuntaOrdine::getNota();
    m_conStorico = Preferenze::getPreferenzaBoolean(Definizioni::STORICO_ARTICOLO_ABILITATO);
    if (m_conStorico)
        m_storico = Articoli::getStoricoArticolo(&articolo);
    aggiornaLabelPrezzi();
    m_eraForzato = m_isForzato;
}

void CondizioniArticolo::inizializzaPrezzo()
{
    using P = PreferenzeStatiche;
    const std::shared_ptr<GestoreRicarico> ricarico = GestoreRicarico::getInstance();
    const bool isRicaricato = ricarico && ricarico->isRicaricato();
    const bool isProibito =
        (Modalita::isModalitaCliente() || P::isPrezzoManualeProibito) && !Modalita::isModalitaTitolare();
    const bool isBloccato =
        P::isListiniBloccati && Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MANUALE_PROIBITO, true);
    const bool isOfferto = AggiuntaOrdine::isPrezzoManualePossibile()
                           && !Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MANUALE_NASCOSTO);

    m_conPrezzo = isOfferto && !isRicaricato;
    m_isPrezzoModificabile = m_conPrezzo && !isProibito && !isBloccato;
    m_tastieraPrezzo = getTastieraDecimali();
    m_conForza = isOfferto && P::isPrezzoManualeDinamico;
    m_isForzato = Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MANUALE_IN_RIGA_ORDINE);
    m_conListini = P::isListiniAbilitati && !P::isListiniAbilitatiNascosti && !isRicaricato;
}

void CondizioniArticolo::aggiornaLabelPrezzi()
{
    const bool isNetto = AggiuntaOrdine::getImpostaPrezzoManuale();
    if (PreferenzeStatiche::isPrezzoManualeDinamico && (isNetto ? !m_isForzato : m_isForzatoDalPrezzo)) {
        m_isForzato = isNetto;
        m_isForzaScelta = false;
        m_isForzatoDalPrezzo = isNetto && AggiuntaOrdine::isPrezzoNettoDaSolo();
        Q_EMIT forzatoChanged();
    }
    Q_EMIT prezziChanged();
}

void CondizioniArticolo::setForzato(bool forzato)
{
    m_isForzatoDalPrezzo = false;
    if (std::exchange(m_isForzato, forzato) == forzato)
        return;
    m_isForzaScelta = m_isForzato != m_eraForzato;
    Q_EMIT forzatoChanged();
}

void CondizioniArticolo::inserisciRighe(bool isArrotonda) const
{
    if (PreferenzeStatiche::isPrezzoManualeDinamico)
        AggiuntaOrdine::setForzaPrezzoManuale(m_isForzato, m_isForzaScelta);
    AggiuntaOrdine::inserisciRighe(m_conNota ? m_nota : u""_s, isArrotonda, m_tipoOmaggio ? &*m_tipoOmaggio : nullptr);
}

QString CondizioniArticolo::getPrezzo() const
{
    return AggiuntaOrdine::getPrezzoManualeCorrenteS().trimmed();
}

QString CondizioniArticolo::getPrezzoDaModificare() const
{
    const double prezzo = AggiuntaOrdine::getPrezzoManualeCorrenteGUI();
    return std::isfinite(prezzo) ? HelperNumber::getTesto(prezzo) : u""_s;
}

QString CondizioniArticolo::getSconto() const
{
    return AggiuntaOrdine::getScontoCorrenteS();
}

QString CondizioniArticolo::getScontoDaModificare() const
{
    return AggiuntaOrdine::getScontoModificabileS();
}

QString CondizioniArticolo::getDidascaliaSconto() const
{
    // What is typed takes the place of these, and comes on top of the others.
    const QString sostituiti =
        PreferenzeStatiche::scontiModificabili + HelperSconto::SCONTO_MASSIMO + HelperSconto::SCONTO_NETTO;
    QString altri = AggiuntaOrdine::getScontiCorrenti();
    for (const QChar &tipo : sostituiti)
        altri = HelperSconto::setSconto(altri, {}, {&tipo, 1});
    if (HelperSconto::getSconto(altri) == 0)
        return M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO);
    return M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO_OLTRE)
        .replace("[sconti]"_L1, HelperSconto::rappresenta(altri, HelperSconto::TIPO_ORDINE));
}

QString CondizioniArticolo::getStorico() const
{
    return getTestiStorico(m_storico).join(u'\n');
}

void CondizioniArticolo::digitaPrezzo(const QString &testo)
{
    m_digitazione.ricorda(u"prezzo"_s, [testo, this] {
        // Handed over again, the same price would turn the customer's discounts into a manual one.
        if (!m_isPrezzoModificabile || testo == getPrezzoDaModificare())
            return;
        const QString rifiuto = AggiuntaOrdine::modificatoPrezzoManualeGUI(testo, m_isForzato && !m_isForzatoDalPrezzo);
        aggiornaLabelPrezzi();
        if (!rifiuto.isEmpty())
            throw EccezioneUtente(rifiuto); // and nobody leaves with a price that he has not seen
    });
}

void CondizioniArticolo::digitaSconto(const QString &testo)
{
    m_digitazione.ricorda(u"sconto"_s, [testo, this] {
        if (!m_isScontoModificabile || testo == getScontoDaModificare())
            return;
        Digitazione::controllaSconto(testo);
        applicaSconto(testo);
    });
}

void CondizioniArticolo::apriListini()
{
    m_digitazione.applica();
    QStringList voci;
    for (const std::shared_ptr<Listino> &listino : std::as_const(m_listini))
        voci.append(GestoreDescrizioni::elaboraListino(PreferenzeStatiche::descrizioneListino, listino.get()));
    PopupListaGenerico::apri(this, M::m(MCatalogo::LISTINO), voci, [this](int indice) {
        AggiuntaOrdine::setPrezzoListinoCorrente(m_listini.value(indice));
        aggiornaLabelPrezzi();
    });
}

void CondizioniArticolo::apriSconti()
{
    m_digitazione.applica();
    const QStringList sconti = GestoreSconti::getScontiManualiLista();
    if (sconti.isEmpty())
        return PopupOk::apriPopupOk(M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO_NESSUNO));
    PopupListaGenerico::apri(this, M::m(MCatalogo::ORDINA_ARTICOLO_SCONTO), sconti,
                             [sconti, this](int indice) { applicaSconto(sconti.value(indice)); });
}

void CondizioniArticolo::apriLegenda(QObject *origine)
{
    m_digitazione.applica();
    m_callout.offri(origine, HelperSconto::getLegenda(getSconto()));
}

void CondizioniArticolo::apriStorico(QObject *origine)
{
    m_digitazione.applica();
    m_callout.offri(origine, getTestiStorico(m_storico), [this](int indice) { applicaStorico(*m_storico.at(indice)); });
}

void CondizioniArticolo::apriTipiOmaggio(QObject *origine)
{
    const QList<TipoOmaggio> tipi = TipoOmaggio::getTipiOmaggiJSON(PreferenzeStatiche::sTipiOmaggi);
    QStringList voci;
    for (const TipoOmaggio &tipo : tipi)
        voci.append(tipo.toString());
    m_callout.offri(origine, voci, [tipi, this](int indice) {
        m_tipoOmaggio = tipi.at(indice);
        Q_EMIT tipoOmaggioChanged();
    });
}

void CondizioniArticolo::applicaSconto(const QString &testo)
{
    AggiuntaOrdine::modificatoSconto(testo, m_isForzato);
    aggiornaLabelPrezzi();
}

void CondizioniArticolo::applicaStorico(const StoricoArticolo &acquisto)
{
    if (PreferenzeStatiche::isPrezzoManualeProibito
        || Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MANUALE_NASCOSTO)
        || !Preferenze::getPreferenzaBoolean(Definizioni::STORICO_ARTICOLO_MODIFICABILE))
        return;
    // It is a line's price, not a typed one: it holds neither VAT nor a measure to take out.
    const QString rifiuto = AggiuntaOrdine::ripetiAcquisto(acquisto);
    aggiornaLabelPrezzi();
    PopupOk::apriSeDetto(rifiuto);
}
