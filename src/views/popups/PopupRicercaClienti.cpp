#include "views/popups/PopupRicercaClienti.h"

#include "common/eccezioni/Tenta.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

namespace {
QSet<QString> leggiNomiRipetuti()
{
    QSet<QString> nomi;
    tenta([&] { nomi = Clienti::getNomiRipetuti(); });
    return nomi;
}

/// Customers of one name must not be taken for each other: where the company's template shows nothing else of them,
/// their places follow.
QString descrivi(const Soggetto &cliente, const QSet<QString> &nomiRipetuti)
{
    QString testo = GestoreDescrizioni::interpretaSoggettoPopup(cliente);
    if (!nomiRipetuti.contains(cliente.getDenominazione().toLower()))
        return testo;
    Soggetto soloNome;
    soloNome.setDenominazione(cliente.getDenominazione());
    if (testo != GestoreDescrizioni::interpretaSoggettoPopup(soloNome))
        return testo;
    for (const QString &luogo : {cliente.getComune(), cliente.getIndirizzo()})
        testo += luogo.isEmpty() ? u""_s : " - "_L1 + luogo;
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
      m_clienti([nomi = leggiNomiRipetuti()](const auto &cliente) {
          QString testo = u""_s;
          tenta([&] { testo = descrivi(*cliente, nomi); });
          return QVariant(testo);
      })
{
    // However it closes, the list of customers finds its own search as it was: empty.
    connect(this, &Popup::chiuso, this, [] {
        Clienti::setFiltroGeolocalizzati(false); // a load that failed left it armed
        Clienti::setTestoRicerca(u""_s);
    });
}

QString PopupRicercaClienti::getInvito()
{
    QStringList limiti{Clienti::getCampoRicerca(), Clienti::getFiltroCorrente(), Clienti::getAgente()};
    limiti.removeAll(u""_s);
    return M::m(MCatalogo::SELEZIONA_CLIENTE_CERCA) + (limiti.isEmpty() ? u""_s : ": "_L1 + limiti.join(", "_L1));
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
    if (close() && m_schermata)
        tentaGui(m_schermata, [&] { m_caller->pushNuovoClienteView(); });
}
