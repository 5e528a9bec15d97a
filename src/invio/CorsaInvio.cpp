#include "invio/CorsaInvio.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "control/GanciCatalogo.h"
#include "control/account/GestoreServer.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "control/descrizioni/DescrizioniVisite.h"
#include "control/ordini/OrdineInInvio.h"
#include "control/ordini/StatiOrdine.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "invio/FornitoreInvioVisita.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

/// What a run holds from its start to its end, whichever that is.
struct CorsaInvio::Tenute
{
    std::shared_ptr<CorsaInvio> corsa;
    TrasferimentoInCorso account;
    std::optional<FunzioniNative::Veglia> schermo;
};

CorsaInvio::CorsaInvio(const ListaDi<DBObject> &oggetti, const Regole &regole, const ProgressListenerPtr &listener)
    : m_regole(regole), m_listener(Esito().inoltra(listener)), m_oggetti(oggetti), m_totale(oggetti.size()),
      m_tenute(std::make_unique<Tenute>())
{
    setContinua(false);
}

CorsaInvio::~CorsaInvio() = default;

void CorsaInvio::avvia(const ListaDi<DBObject> &oggetti, const Regole &regole, const ProgressListenerPtr &listener)
{
    const std::shared_ptr<CorsaInvio> corsa(new CorsaInvio(oggetti, regole, listener));
    if (regole.isSchermoAcceso && Preferenze::getPreferenzaBoolean(D::SCHERMO_ACCESO_SYNC))
        corsa->m_tenute->schermo.emplace();
    corsa->m_tenute->corsa = corsa;
    corsa->prossimo();
}

void CorsaInvio::avviaSolo(const DBObjectPtr &oggetto, Regole regole, const ProgressListenerPtr &listener)
{
    regole.isSchermoAcceso = regole.isConservazione = false;
    regole.testoFine.reset();
    avvia({oggetto}, regole, listener);
}

void CorsaInvio::run()
{
    try {
        passo();
    } catch (const std::exception &errore) {
        termina(Errore::da(errore));
    }
}

void CorsaInvio::passo()
{
    const qsizetype mancanti = m_daConservare ? m_daConservare->size() : m_oggetti.size();
    if (mancanti > 0 && s_diTurno)
        return inizializzaTimer(m_regole.pausa);
    if (m_regole.isPercentuale)
        m_listener->percentuale(mancanti == 0 ? 100 : uint((m_totale - mancanti) * 100 / m_totale));
    if (mancanti == 0)
        return m_daConservare ? termina() : chiudiLista();
    // A server that the company has left may still take a collection, and nobody would look there.
    if (!m_daConservare && dynamic_cast<Visita *>(m_oggetti.first().get()) && !std::exchange(m_isServerChiesto, true))
        return GestoreServer::chiediServer(getEsito().completato([this] { passo(); }));

    s_diTurno = this;
    if (m_daConservare)
        return conserva(m_daConservare->takeFirst());
    const DBObjectPtr oggetto = m_inCorso = m_oggetti.takeFirst();
    if (!oggetto)
        throw Errore(M::m(T::FORNITOREINVIOMAIL_ORDINE_NULLO));
    if (const auto visita = std::dynamic_pointer_cast<Visita>(oggetto))
        FornitoreInvioVisita::inviaVisita(visita, getEsito().completato([this] { prossimo(); }));
    else
        inviaOrdine(oggetto->getId());
}

void CorsaInvio::inviaOrdine(const QString &id)
{
    m_inViaggio = OrdineInInvio::inizia(id);
    if (!m_inViaggio)
        return prossimo();
    const std::shared_ptr<Ordine> ordine = m_inViaggio->getOrdine();
    const auto segna = [ordine, isSegnato = std::make_shared<bool>()](bool isCloud) {
        if (!*isSegnato)
            StatiOrdine::setInviato(*ordine, isCloud);
        *isSegnato = true;
    };
    Esito esito = getEsito();
    esito.info([this](const QString &riga) { m_listener->info(riga); }).completato([this, ordine, segna] {
        auto *http = dynamic_cast<FornitoreInvioHTTP2 *>(m_regole.fornitore.get());
        segna(http && http->isCloudResetta());
        eliminaTemporanei();
        m_listener->info(M::m(m_regole.testoOrdine) + u' ' + DescrizioniOrdini::interpretaOrdine(*ordine).simplified()
                         + u' ' + M::m(m_regole.testoInviato));
        prossimo();
    });
    if (m_regole.isDomande) {
        esito.popupOk(std::bind_front(&ProgressListener::popupOk, m_listener))
            .richiedi(std::bind_front(&ProgressListener::richiedi, m_listener));
    }
    getFornitore().setFunctionArrivato(std::bind_front(segna, false));
    spedisci(esito, false);
}

void CorsaInvio::chiudiLista()
{
    if (m_regole.testoFine)
        m_listener->info(M::m(*m_regole.testoFine));
    if (!m_regole.isConservazione || !PreferenzeStatiche::isConservazioneOrdini
        || !Preferenze::getPreferenzaBoolean(D::CONSERVAZIONE_VECCHI_INVIATI))
        return termina();
    if (!getFornitore().isCloud())
        throw EccezioneUtente(M::m(T::CONSERVAZIONE_NON_SUPPORTATA_SERVER));

    m_daConservare = ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT id FROM ordini WHERE stato = ? AND cloud = 0"_s, {D::ORDINE_STATO_INVIATO.toString()});
    m_totale = m_daConservare->size();
    if (m_totale == 0)
        return termina();
    prossimo();
}

void CorsaInvio::conserva(const QString &id)
{
    m_inViaggio = OrdineInInvio::inizia(id, OrdineInInvio::Scopo::Conservazione);
    if (!m_inViaggio)
        return prossimo();
    const std::shared_ptr<Ordine> ordine = m_inViaggio->getOrdine();
    m_listener->info(DescrizioniOrdini::elaboraOrdine(M::m(T::CONSERVAZIONE_VECCHIO), ordine.get()));
    const auto conservato = [this, ordine] {
        m_listener->info(DescrizioniOrdini::elaboraOrdine(M::m(T::CONSERVAZIONE_VECCHIO_OK), ordine.get()));
        StatiOrdine::setCloud(*ordine, true);
        prossimo();
    };
    getFornitore().setFunctionArrivato({});
    spedisci(getEsito().completato(conservato), true);
}

void CorsaInvio::spedisci(const ProgressListenerPtr &esito, bool isSoloConservazione)
{
    FornitoreInvio &fornitore = getFornitore();
    fornitore.setVerbose(m_regole.isVerbose);
    fornitore.setSoloConservazione(isSoloConservazione);
    fornitore.setListener(esito);
    fornitore.invia(std::shared_ptr(m_inViaggio->getOrdine()));
}

void CorsaInvio::prossimo()
{
    cediTurno();
    inizializzaTimer(m_regole.pausa);
}

void CorsaInvio::termina(const std::optional<Errore> &errore)
{
    const auto viva = shared_from_this();
    if (errore)
        tenta([this] { annunciaFermata(); });
    // Files of an earlier order are gone already, and their names may be another run's by now.
    if (errore && m_inViaggio && m_regole.isPulisciDopoErrore)
        eliminaTemporanei();
    cediTurno();
    m_tenute.reset();
    if (errore)
        m_listener->errore(*errore);
    else
        m_listener->completato();
}

/// The others wait behind it: the user must know which one to mend.
void CorsaInvio::annunciaFermata()
{
    const auto ordine = m_inViaggio ? m_inViaggio->getOrdine() : std::dynamic_pointer_cast<Ordine>(m_inCorso);
    const QString nome = ordine ? DescrizioniOrdini::interpretaOrdine(*ordine)
                                : DescrizioniVisite::interpretaOggettoInviabile(m_inCorso.get());
    if (!nome.isEmpty())
        m_listener->info(M::m(T::INVIO_ERRORE) + ": "_L1 + nome.simplified());
}

void CorsaInvio::cediTurno()
{
    m_inViaggio.reset();
    m_inCorso.reset();
    if (s_diTurno == this)
        s_diTurno = nullptr;
}

FornitoreInvio &CorsaInvio::getFornitore()
{
    if (!m_regole.fornitore)
        m_regole.fornitore = FornitoreInvio::getDellAccount();
    if (!m_regole.fornitore)
        throw GanciCatalogo::assente();
    return *m_regole.fornitore;
}

/// The listener of one item, whose failure ends the run.
Esito CorsaInvio::getEsito()
{
    return Esito(weak_from_this()).errore([this](const Errore &errore) { termina(errore); });
}

void CorsaInvio::eliminaTemporanei() const
{
    for (const QString &file : m_regole.fornitore ? m_regole.fornitore->getFileTemporanei() : QStringList())
        QFile::remove(file);
}
