#include "views/popups/PopupRicercaClienti.h"

#include "common/eccezioni/Tenta.h"
#include "control/clienti/Clienti.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

namespace {
QStringList getNomiRipetuti()
{
    QStringList nomi;
    tenta([&] {
        nomi = ResolverGenerico::getInstance().getValoriCampoQuery(
            u"SELECT denominazione FROM soggetti WHERE %1 GROUP BY denominazione HAVING COUNT(*) > 1"_s.arg(
                QLatin1StringView(Soggetto::IN_ELENCO)));
    });
    return nomi;
}

/// Customers of one name show where they are.
QVariant getDescrizione(const Soggetto &cliente, const QStringList &nomiRipetuti)
{
    QString testo = u""_s;
    tenta([&] { testo = GestoreDescrizioni::interpretaSoggettoPopup(cliente); });
    if (testo == cliente.getDenominazione() && nomiRipetuti.contains(testo)) {
        for (const QString &luogo : {cliente.getComune(), cliente.getIndirizzo()})
            testo += luogo.isEmpty() ? u""_s : " - "_L1 + luogo;
    }
    return testo;
}
} // namespace

void PopupRicercaClienti::apri(IRicercaClientiCaller *caller, int opzioni)
{
    auto popup = std::make_unique<PopupRicercaClienti>(caller, opzioni);
    Clienti::setSoloSospesi(false);
    popup->cerca(u""_s);
    GestorePopup::getInstance().apri(std::move(popup));
}

PopupRicercaClienti::PopupRicercaClienti(IRicercaClientiCaller *caller, int opzioni)
    : Popup(u"PopupRicercaClientiPage"_s), m_caller(caller), m_schermata(dynamic_cast<QObject *>(caller)),
      m_isNuovoPossibile(!(opzioni & SOLO_LETTURA)), m_filtraGeolocalizzati(opzioni & SOLO_GEOLOCALIZZATI),
      m_clienti([nomi = getNomiRipetuti()](const auto &cliente) { return getDescrizione(*cliente, nomi); })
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
    std::shared_ptr<Soggetto> cliente;
    if (!isChiuso())
        tentaGui(m_schermata, [&] { cliente = m_clienti.getCliente(riga); });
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
