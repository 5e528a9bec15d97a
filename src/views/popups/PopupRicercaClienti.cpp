#include "views/popups/PopupRicercaClienti.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/GanciCatalogo.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

void RigheClienti::setClienti(std::shared_ptr<ListaClienti> clienti)
{
    beginResetModel();
    m_clienti = std::move(clienti);
    endResetModel();
}

std::shared_ptr<Soggetto> RigheClienti::getCliente(int riga) const
{
    return riga >= 0 && riga < rowCount() ? m_clienti->getCliente(riga) : nullptr;
}

int RigheClienti::rowCount(const QModelIndex &genitore) const
{
    return genitore.isValid() || !m_clienti ? 0 : int(m_clienti->size());
}

QVariant RigheClienti::data(const QModelIndex &indice, int ruolo) const
{
    if (ruolo != Qt::DisplayRole)
        return {};
    QString testo = u""_s;
    tenta([&] { // no failure may reach the list on the screen
        const std::shared_ptr<Soggetto> cliente = getCliente(indice.row());
        const auto &interpreta = GanciCatalogo::get().interpretaSoggetto;
        if (cliente)
            testo = interpreta ? interpreta(*cliente, PreferenzeStatiche::descrizioneSoggettoPopup)
                               : cliente->getDenominazione();
    });
    return testo;
}

void PopupRicercaClienti::apri(IRicercaClientiCaller *caller, int opzioni)
{
    auto popup = std::make_unique<PopupRicercaClienti>(caller, opzioni);
    Clienti::setSoloSospesi(false);
    popup->cerca(u""_s);
    GestorePopup::getInstance().apri(std::move(popup));
}

PopupRicercaClienti::PopupRicercaClienti(IRicercaClientiCaller *caller, int opzioni)
    : Popup(u"PopupRicercaClientiPage"_s), m_caller(caller), m_schermata(dynamic_cast<QObject *>(caller)),
      m_isNuovoPossibile(!(opzioni & SOLO_LETTURA)), m_filtraGeolocalizzati(opzioni & SOLO_GEOLOCALIZZATI)
{
    // However it closes, the list of customers finds its own search as it was: empty.
    connect(this, &Popup::chiuso, this, [] {
        Clienti::setFiltroGeolocalizzati(false); // a load that failed left it armed
        Clienti::setTestoRicerca(u""_s);
    });
}

void PopupRicercaClienti::cerca(const QString &testo)
{
    tentaGui(m_schermata, [&] {
        Clienti::setTestoRicerca(testo);
        Clienti::setFiltroGeolocalizzati(m_filtraGeolocalizzati); // holds for one load
        Clienti::caricaClienti();
        m_clienti.setClienti(Clienti::getClienti());
    });
}

void PopupRicercaClienti::scegli(int riga)
{
    const std::shared_ptr<Soggetto> cliente = isChiuso() ? nullptr : m_clienti.getCliente(riga);
    if (!cliente)
        return;
    close();
    if (m_schermata)
        tentaGui(m_schermata, [&] { m_caller->setCliente(cliente); });
}

void PopupRicercaClienti::nuovo()
{
    if (isChiuso())
        return;
    close();
    if (m_schermata)
        tentaGui(m_schermata, [&] { m_caller->pushNuovoClienteView(); });
}
