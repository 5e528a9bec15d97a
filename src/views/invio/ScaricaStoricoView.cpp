#include "views/invio/ScaricaStoricoView.h"

#include "common/HelperDate.h"
#include "common/eccezioni/Tenta.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "views/Schermate.h"
#include "views/common/SeVive.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using T = MCatalogo;

SCHERMATA(ScaricaStoricoView, "ScaricaStoricoPage");

namespace {
QString getTestoDataFiltro(qint64 data)
{
    return HelperDate::isInitialized(data) ? HelperDate::getDMY(data) : u""_s;
}
} // namespace

QString ScaricaStoricoView::getDataInizio() const
{
    return getTestoDataFiltro(m_righe.getFiltro().dataInizio);
}

QString ScaricaStoricoView::getDataFine() const
{
    return getTestoDataFiltro(m_righe.getFiltro().dataFine);
}

void ScaricaStoricoView::setAgente(const QString &agente)
{
    RigheStorico::Filtro filtro = m_righe.getFiltro();
    filtro.agente = agente;
    setFiltro(filtro);
}

void ScaricaStoricoView::selezionaData(QObject *origine, bool isFine)
{
    const auto data = isFine ? &RigheStorico::Filtro::dataFine : &RigheStorico::Filtro::dataInizio;
    const auto scelta = seVive(this, [this, data] {
        RigheStorico::Filtro filtro = m_righe.getFiltro();
        filtro.*data = PopupData::value;
        m_campoAperto.clear();
        setFiltro(filtro);
    });
    m_campoAperto = origine;
    Q_EMIT statoChanged();
    PopupData::apriPopupData(origine, scelta, m_righe.getFiltro().*data);
}

void ScaricaStoricoView::setFiltro(const RigheStorico::Filtro &filtro)
{
    m_righe.setFiltro(filtro);
    Q_EMIT statoChanged();
}

void ScaricaStoricoView::cerca()
{
    chiedi(m_isRicerca, &GestoreStorico::getListaDocumenti, [this](const std::any &dati) { mostra(dati); });
}

void ScaricaStoricoView::mostra(const std::any &dati)
{
    const auto *documenti = std::any_cast<QList<VecchioOrdineDescriptor>>(&dati);
    if (!documenti)
        throw Errore(u"Oggetto non Vector in ScaricaStorico"_s);
    m_righe.setDocumenti(*documenti);
    m_isCercato = true;
}

void ScaricaStoricoView::scarica()
{
    if (!m_isCercato)
        return;
    const QStringList id = m_righe.getIdScelti();
    if (id.isEmpty())
        return PopupOk::apriPopupOk(M::m(T::STORICO_NESSUNA_SELEZIONE));
    chiedi(m_isScaricamento, [&](const GestoreStorico &storico, const ProgressListenerPtr &esito) {
        storico.getDocumenti(id.join(u','), esito, isRinumera);
    });
}

/// One request of each kind at a time: a second tap would store every document twice.
void ScaricaStoricoView::chiedi(bool &isInCorso, const Richiesta &richiesta,
                                const std::function<void(const std::any &)> &suDati)
{
    if (isInCorso)
        return;
    const auto imposta = [this, &isInCorso](bool valore) {
        isInCorso = valore;
        Q_EMIT statoChanged();
    };
    const auto avvisa = [imposta](const QString &testo) {
        imposta(false);
        PopupOk::apriPopupOk(testo);
    };
    Esito esito(this);
    esito.completato([avvisa] { avvisa(M::m(T::STORICO_OK)); })
        .errore([avvisa](const Errore &errore) { avvisa(errore.messaggio()); })
        .popupOk(avvisa);
    if (suDati) {
        esito.datiQualsiasi([suDati, imposta](const std::any &dati) {
            suDati(dati);
            imposta(false);
        });
    }
    imposta(true);
    tenta(esito, [&] {
        GestoreStorico storico;
        storico.inizializza(esito);
        richiesta(storico, esito);
    });
}
