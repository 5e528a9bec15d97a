#include "views/mappa/MappaSelezionaDistanza.h"

#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "geo/Geolocalizzazione.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"
#include "views/mappa/MappaClientiView.h"
#include "views/mappa/OpzioniRicercaMappa.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

void MappaSelezionaDistanza::goBack()
{
    smettiDiAttendere();
    CatalogoView::goBack();
}

QString MappaSelezionaDistanza::getNomeCliente() const
{
    return m_cliente ? m_cliente->getDenominazione() : QString();
}

QString MappaSelezionaDistanza::getTestoDistanza() const
{
    return M::m(MCatalogo::MAPPA_DISTANZA) + u':' + QString::number(int(m_distanza)) + "Km"_L1;
}

void MappaSelezionaDistanza::scegliMiaPosizione()
{
    m_isDaCliente = false;
    Q_EMIT cambiata();
}

void MappaSelezionaDistanza::scegliCliente()
{
    m_isDaCliente = true;
    smettiDiAttendere();
    PopupRicercaClienti::apri(this, PopupRicercaClienti::SOLO_LETTURA | PopupRicercaClienti::SOLO_GEOLOCALIZZATI);
}

void MappaSelezionaDistanza::setCliente(const std::shared_ptr<Soggetto> &cliente)
{
    m_cliente = cliente;
    Q_EMIT cambiata();
}

void MappaSelezionaDistanza::cerca()
{
    if (!m_isDaCliente)
        cercaDallaMiaPosizione();
    else if (m_cliente)
        mostraAttorno(OpzioniRicercaMappa::DISTANZA_CLIENTE, m_cliente);
    else
        PopupOk::apriPopupOk(M::m(MCatalogo::MAPPA_CLIENTE_NON_SELEZIONATO));
}

void MappaSelezionaDistanza::cercaDallaMiaPosizione()
{
    m_attesa = std::make_shared<bool>();
    Q_EMIT cambiata();
    const auto trovata = [this](const QString &coordinate) {
        smettiDiAttendere();
        const std::shared_ptr<Soggetto> qui = OpzioniRicercaMappa::getCentroItalia();
        qui->setCoordinate(coordinate);
        tentaGui(this, [&] { mostraAttorno(OpzioniRicercaMappa::DISTANZA_MIA, qui); });
    };
    Geolocalizzazione::getCoordinateAttuali(Esito(m_attesa).dati<QString>(trovata).errore([this](const Errore &) {
        smettiDiAttendere();
        PopupOk::apriPopupOk(M::m(MCatalogo::MAPPA_NO_POSIZIONE));
    }));
}

void MappaSelezionaDistanza::smettiDiAttendere()
{
    m_attesa.reset();
    Q_EMIT cambiata();
}

void MappaSelezionaDistanza::mostraAttorno(Chiave tipo, const std::shared_ptr<Soggetto> &centro)
{
    OpzioniRicercaMappa::cercaAttorno(tipo, centro, int(m_distanza));
    dispatchEvent(MappaClientiView::GO_MAPPA);
}

SCHERMATA(MappaSelezionaDistanza, "MappaDistanzaPage");
