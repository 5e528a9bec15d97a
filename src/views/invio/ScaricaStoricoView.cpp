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

void chiediStorico(const ProgressListenerPtr &esito,
                   const std::function<void(const GestoreStorico &, const ProgressListenerPtr &)> &richiesta)
{
    tenta(esito, [&] {
        GestoreStorico storico;
        // A refusal is the end of it.
        storico.inizializza(Esito().popupOk([esito](const QString &testo) { esito->errore(Errore(testo)); }));
        richiesta(storico, esito);
    });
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
    if (m_ricerca.isInCorso())
        return;
    chiediStorico(m_ricerca.inizia().datiQualsiasi([this](const std::any &dati) { mostra(dati); }),
                  &GestoreStorico::getListaDocumenti);
}

void ScaricaStoricoView::mostra(const std::any &dati)
{
    const auto *documenti = std::any_cast<QList<VecchioOrdineDescriptor>>(&dati);
    if (!documenti)
        throw Errore(u"Oggetto non Vector in ScaricaStorico"_s);
    m_righe.setDocumenti(*documenti);
    m_isCercato = true;
    Q_EMIT statoChanged();
}

void ScaricaStoricoView::scarica()
{
    if (!m_isCercato)
        return;
    const QStringList id = m_righe.getIdScelti();
    if (id.isEmpty())
        return PopupOk::apriPopupOk(M::m(T::STORICO_NESSUNA_SELEZIONE));
    if (m_scaricamento.isInCorso()) // a second tap would store every document twice
        return;
    chiediStorico(m_scaricamento.inizia().completato([] { PopupOk::apriPopupOk(M::m(T::STORICO_OK)); }),
                  [&](const GestoreStorico &storico, const ProgressListenerPtr &esito) {
                      storico.getDocumenti(id.join(u','), esito, isRinumera);
                  });
}
