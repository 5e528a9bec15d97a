#include "views/home/HomeView.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "objects/ResolverCatalogo.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/login/LoginGroup.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupSiNo.h"

#include <QFileInfo>
#include <QTimer>

using namespace Qt::StringLiterals;
using D = Definizioni;
using Ingresso = GestoreIngressoCatalogo;

namespace {
bool isLoginEffettuato()
{
    auto *operazioni = OperazioniPianificateCatalogo::getInstance();
    const auto fornitore = operazioni ? operazioni->getFornitoreLogin() : nullptr;
    return fornitore && fornitore->isLoginMemorizzato();
}
} // namespace

void HomeView::mostrata()
{
    if (!std::exchange(m_isMostrata, true))
        return;
    aggiorna();
    Q_EMIT aggiornata();
}

void HomeView::aggiorna()
{
    m_titolo = PreferenzeStatiche::titoloHomeView;
    if (Preferenze::getPreferenzaBoolean(D::TITOLO_HOME_UTENTE)) {
        if (const QString utente = GestoreAccount::getDescrizioneAccount(); !utente.isEmpty())
            m_titolo += u" - "_s + utente;
    }
    m_isInfoVisibile = Preferenze::getPreferenzaBoolean(D::INFO_VISIBILE);
    m_isProduttoreVisibile = Preferenze::getPreferenzaBoolean(D::INFO_VELMORA_ABILITATO);
    const QString figura = HelperFile::getFileAssets(u"toprightCustom.png"_s);
    m_figuraProduttore = QFileInfo::exists(figura) ? QUrl::fromLocalFile(figura) : QUrl();
}

void HomeView::transizioneCompletata()
{
    m_isEntrata = true;
    if (m_isDisegnata)
        accogli();
}

void HomeView::disegnata()
{
    m_isDisegnata = true;
    if (m_isEntrata) { // not within the frame that tells it
        QTimer::singleShot(0, this, [this] {
            if (!m_isAccolto)
                tentaGui(this, [this] { accogli(); });
        });
    }
}

void HomeView::accogli()
{
    m_isAccolto = true;
    // First the database: the checks ask about an upgrade that failed as it opened.
    tentaGui(this, [] {
        ResolverCatalogo::getInstance().apriSeChiuso();
        Articoli::inizializza();
    });
    if (auto *operazioni = OperazioniPianificateCatalogo::getInstance())
        tentaGui(this, [&] { operazioni->dopoAperturaGUI(this); });
    if (!Preferenze::getPreferenzaBoolean(D::LOGIN_NECESSARIO) || isLoginEffettuato())
        return;
    const auto aggiorna = seVive(this, [this](const QString &) { mostrata(); }); // the company's settings have come
    LoginGroup::apriPopup(aggiorna, true, false);
}

void HomeView::apriInfo()
{
    apri(Preferenze::getPreferenzaBoolean(D::APP_NOSTRA) ? GO_INFO : GO_INFO_CLIENTE);
}

QString HomeView::getEventoInvio()
{
    return Preferenze::getPreferenzaBoolean(D::INVIOVIEW2) ? GO_INVIO2 : GO_INVIO;
}

void HomeView::apri(const QString &evento)
{
    if (m_isEntrata && !m_isAccolto) {
        accogli();
        if (GestorePopup::getInstance().getUltimo())
            return;
    }
    porta(evento);
}

void HomeView::porta(const QString &evento)
{
    if (evento == GO_ARTICOLI)
        return apriCatalogo();
    if (evento == GO_CLIENTE)
        data().set(NavigatorData::ID_CLIENTE, u""_s);
    dispatchEvent(evento);
}

void HomeView::apriCatalogo()
{
    Ingresso::setEventoCatalogo(GO_ARTICOLI);
    Ingresso::setEventoCategorie(GO_CATEGORIE_GRAFICHE);
    Ingresso::setEventoAziende(GO_SELEZIONE_AZIENDA);
    const QString domanda = Ingresso::getDomandaPreIngresso();
    if (domanda.isEmpty())
        return dispatchEvent(Ingresso::getEventoHomeAgenti());
    PopupSiNo::apriPopupSiNo(domanda, [home = QPointer(this)](bool si) {
        Ingresso::setRispostaPreIngresso(si);
        if (home)
            home->dispatchEvent(Ingresso::getEventoHomeAgenti());
    });
}
