// The order form from its first moment to its sending, its questions, and the lines from outside the catalogue.
#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "Scene.h"
#include "control/ordini/Ordini.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/ordine/OrdineView.h"
#include "views/ordine/PopupDatiMancanti.h"

#include <QQuickItem>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<Ordine> preparaOrdine(const QString &impostazioni = {})
{
    AziendaEsempio::carica();
    OrdineProva::imposta(impostazioni);
    Ordini::nuovoOrdine({});
    Ordini::setCliente(*AziendaEsempio::cliente(u"C001"_s));
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    ordine->setRighe({OrdineProva::riga(AziendaEsempio::articolo(u"UO001"_s), 24),
                      OrdineProva::riga(AziendaEsempio::articolo(u"AC009"_s), 6, u"M10"_s),
                      OrdineProva::riga(AziendaEsempio::articolo(u"CA001"_s), 12)});
    ordine->setScontoPercentuale(5);
    ordine->setDataPrevista(ordine->getData() + 7 * 86'400'000LL);
    ordine->setNota(u"Consegnare al mattino, dall'ingresso sul cortile."_s);
    return ordine;
}

OrdineView *mostraOrdine()
{
    StackScreenNavigatorCatalogo::getInstance().avvia(u"ordineView"_s);
    return qobject_cast<OrdineView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
}
} // namespace

SCENA(ordine_nuovo)
{
    AziendaEsempio::carica();
    Ordini::nuovoOrdine({});
    mostraOrdine();
}

SCENA(ordine_pieno)
{
    preparaOrdine();
    mostraOrdine();
}

SCENA(ordine_tutto)
{
    preparaOrdine(
        u"TIPI_DOCUMENTO_ABILITA=1 FUORI_MAGAZZINO=1 INVIA_PREVENTIVO=1 ORDINE_STAMPA=1 ORDINE_FOTO_ABILITATA=1 "
        "ACCONTO_DURANTE_ORDINE=1 ORDINE_SCONTO_PREDEFINITO_VISIBILE=1 ORDINE_COMPLETATO_DEFAULT=1 "
        "ORDINE_SCONTO_PREDEFINITO_MODIFICABILE=1 ORDINE_CAMPO_DISABILITATO_ORDINE_MARGINE=0 "
        "ORDINE_CAMPO_DISABILITATO_ORDINE_IGNORA_SCONTI=0 ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO1=0"_s);
    mostraOrdine();
}

SCENA(ordine_inviato)
{
    const std::shared_ptr<Ordine> ordine = preparaOrdine(u"ORDINE_TRACKING_ABILITATO=1"_s);
    ordine->setStato(Definizioni::ORDINE_STATO_INVIATO);
    ordine->salva();
    mostraOrdine();
}

SCENA(ordine_stato)
{
    preparaOrdine();
    mostraOrdine();
    Scene::premi(u"statoButton"_s);
}

SCENA(ordine_data)
{
    preparaOrdine();
    CampoModulo &data = mostraOrdine()->getScheda()->getCampo(u"dataConsegna");
    QQuickItem *campo = Scene::trova(data.getNome());
    Q_EMIT data.fuoco();
    data.scegli(campo);
}

SCENA(ordine_salva_bozza)
{
    preparaOrdine(u"FIRMA_OBBLIGATORIA=1"_s);
    mostraOrdine()->salvaHandler();
}

SCENA(ordine_dati_mancanti)
{
    preparaOrdine();
    mostraOrdine();
    PopupDatiMancanti::apriPopupDatiMancanti(
        {{.codice = u"CLIENTI_PIVA"_s, .descrizione = u"Partita IVA"_s, .isNecessario = true},
         {.codice = u"CLIENTI_MAIL"_s, .descrizione = u"E-mail"_s},
         {.codice = u"VETRINE"_s, .descrizione = u"Quante vetrine ha il negozio?"_s, .valori = {u"1"_s, u"2"_s}}},
        [](const QList<DatoMancante> &) { return true; });
}

SCENA(ordine_fuori_magazzino)
{
    preparaOrdine()->setRigheFuoriMagazzino(
        {OrdineProva::rigaFuoriMagazzino(u"Ricamo del marchio sul petto"_s, 2.5, 24),
         OrdineProva::rigaFuoriMagazzino(u"Espositore da banco"_s, 38)});
    mostraOrdine()->dispatchEvent(OrdineView::GO_FUORI_MAGAZZINO);
}
