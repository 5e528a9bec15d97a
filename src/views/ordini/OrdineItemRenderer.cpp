#include "views/ordini/OrdineItemRenderer.h"

#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ordini/GestoreTracking.h"
#include "control/ordini/OrdineInInvio.h"
#include "control/ordini/Ordini.h"
#include "objects/ordini/Ordine.h"
#include "themes/AppAssets.h"
#include "views/common/SeVive.h"
#include "views/ordini/OrdiniView.h"
#include "views/ordini/StatoItemRenderer2.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
void controllaEliminabile(const Ordine &ordine)
{
    // One that is on its way reaches the company all the same, and its number would be given again.
    const bool isInViaggio = OrdineInInvio::getPartenza(ordine.getId()).has_value();
    if (isInViaggio || !Ordini::isEliminabile(&ordine))
        throw EccezioneUtente(M::m(T::ORDINE_NON_ELIMINABILE));
}
} // namespace

QString OrdineItemRenderer::getIconaStato(const Ordine &ordine)
{
    const QString remoto = ordine.getStato3(Definizioni::ORDINE_STATO3_STATO);
    if (remoto == D::ORDINE_STATO_TOTALMENTE_EVASO || remoto == D::ORDINE_STATO_PARZIALMENTE_EVASO
        || remoto == D::ORDINE_STATO_ELIMINATO)
        return StatoItemRenderer2::getTexture(remoto);
    const QString &locale = ordine.getStato();
    if (locale == D::ORDINE_STATO_COMPLETATO || locale == D::ORDINE_STATO_INVIATO)
        return StatoItemRenderer2::getTexture(locale);
    return AppAssets::STATO_BOZZA;
}

bool OrdineItemRenderer::isCondivisibile()
{
    return Preferenze::getPreferenzaBoolean(
        Modalita::isModalitaCliente() ? D::ORDINI_CONDIVIDI_CLIENTE : D::ORDINI_CONDIVIDI, true);
}

void OrdineItemRenderer::apriMenu(const QString &id, QObject *origine)
{
    const std::shared_ptr<Ordine> ordine = id == getIdInCondivisione() ? nullptr : rileggi(id);
    if (!ordine)
        return;
    QStringList testi;
    QList<Azione> azioni;
    const auto offri = [&](bool isOfferta, Chiave testo, Azione azione) {
        if (isOfferta) {
            testi += M::m(testo);
            azioni += azione;
        }
    };
    offri(PreferenzeStatiche::isDuplicaOrdini, T::ORDINI_COPIA_ORDINE, &OrdineItemRenderer::chiediCopia);
    offri(PreferenzeStatiche::isEliminaOrdini, T::ORDINI_ELIMINA_ORDINE, &OrdineItemRenderer::chiediEliminazione);
    offri(!ordine->getStato3(Definizioni::ORDINE_STATO3_TRACKING).isEmpty(), T::ORDINE_TRACKING,
          &OrdineItemRenderer::segui);
    const auto scelta = [this, azioni, id](int indice) {
        if (const std::shared_ptr<Ordine> attuale = rileggi(id))
            (this->*azioni.at(indice))(*attuale);
    };
    m_menu.offri(origine, testi, scelta, true);
}

std::shared_ptr<Ordine> OrdineItemRenderer::rileggi(const QString &id)
{
    std::shared_ptr<Ordine> ordine = Ordini::getFromId(id);
    if (!ordine)
        Q_EMIT eliminaOrdine(id);
    return ordine;
}

std::function<void(bool si)> OrdineItemRenderer::seSi(const Ordine &ordine, Azione azione)
{
    return seVive(this, [this, id = ordine.getId(), azione](bool si) {
        if (const std::shared_ptr<Ordine> attuale = si ? rileggi(id) : nullptr)
            (this->*azione)(*attuale);
    });
}

void OrdineItemRenderer::chiediCopia(Ordine &ordine)
{
    Ordini::controllaOrdinePossibile();
    PopupSiNo::apriPopupSiNo(M::m(T::ORDINI_MESSAGGIO_COPIA), seSi(ordine, &OrdineItemRenderer::copia));
}

void OrdineItemRenderer::copia(Ordine &ordine)
{
    QStringList esclusi;
    Ordini::getDuplicaOrdine(ordine, &esclusi);
    OrdiniView::pushViewOrdine();
    if (!esclusi.isEmpty())
        PopupOk::apriPopupOk(M::m(T::ORDINI_COPIA_ESCLUSI) + u'\n' + esclusi.join(u'\n'));
}

void OrdineItemRenderer::chiediEliminazione(Ordine &ordine)
{
    controllaEliminabile(ordine);
    PopupSiNo::apriPericolo(M::m(T::ORDINI_MESSAGGIO_ELIMINA), seSi(ordine, &OrdineItemRenderer::elimina));
}

void OrdineItemRenderer::elimina(Ordine &ordine)
{
    controllaEliminabile(ordine); // it may have gone out while the question was open
    const QString id = ordine.getId();
    ordine.elimina();
    Q_EMIT eliminaOrdine(id);
}

void OrdineItemRenderer::segui(Ordine &ordine)
{
    const QString codice = ordine.getStato3(Definizioni::ORDINE_STATO3_TRACKING);
    if (codice.isEmpty())
        throw EccezioneUtente(M::m(T::ORDINE_TRACKING_INVALIDO));
    const QString indirizzo = GestoreTracking::getUrl(codice);
    const QString messaggio = HelperString::rimpiazzaPrimo(
        M::m(indirizzo.isEmpty() ? T::TRACKING_NO_URL : T::TRACKING_URL), "[tracking]"_L1, codice);
    const auto apri = seVive(this, [this, indirizzo] {
        if (indirizzo.isEmpty())
            return;
        if (Preferenze::getPreferenzaBoolean(D::ORDINE_TRACKING_WEBVIEW))
            Q_EMIT tracking(indirizzo);
        else
            FunzioniNative::aprisito(indirizzo);
    });
    PopupOk::apriPopupOk(messaggio, apri);
}

void OrdineItemRenderer::condividi(const QString &id)
{
    const std::shared_ptr<Ordine> ordine = m_condivisione.isInCorso() ? nullptr : rileggi(id);
    if (!ordine)
        return;
    m_idInCondivisione = id;
    Ordini::condividi(ordine, m_condivisione.iniziaOvunque());
}
