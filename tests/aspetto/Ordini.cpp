// The order list, and what shows an order: preview, signature, photo, picking.
#include "control/ordini/Ordini.h"
#include "AziendaEsempio.h"
#include "OrdineProva.h"
#include "Scene.h"
#include "Sorgenti.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "objects/clienti/Visita.h"
#include "views/FinestraProva.h"
#include "views/FotocameraProva.h"
#include "views/camera/GestoreCamera.h"
#include "views/ordini/OrdiniView.h"
#include "views/ordini/PopupFirma2.h"
#include "views/ordini/PopupFoto.h"

using namespace Qt::StringLiterals;

namespace {
void apriAziendaEsempio()
{
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    AziendaEsempio::carica();
}

std::shared_ptr<Ordine> getOrdineEsempio(const QString &cliente, int righe)
{
    const QStringList codici{u"AC009"_s, u"CA001"_s, u"UO002"_s, u"AC001"_s, u"DO001"_s, u"UO001"_s};
    ListaDi<RigaOrdine> elenco;
    for (int i = 0; i < righe; ++i)
        elenco += OrdineProva::riga(AziendaEsempio::articolo(codici.at(i % codici.size())), 4 + 4 * (i % 3));
    return OrdineProva::ordine(elenco, AziendaEsempio::cliente(cliente));
}

void apriConOrdini(const QString &schermata)
{
    apriAziendaEsempio();
    const QStringList stati{u"B"_s, u"C"_s, u"I"_s, u"IP"_s, u"IE"_s, u"IX"_s, u"IE"_s, u"IE"_s, u"IE"_s};
    for (int i = int(stati.size()) - 1; i >= 0; --i) {
        const auto ordine = getOrdineEsempio(u"C00%1"_s.arg(i + 1), 2 + i % 5);
        ordine->setData(ordine->getData() - i * 2 * 86'400'000LL);
        ordine->setStato(stati.at(i).left(1));
        if (stati.at(i).size() > 1)
            ordine->setStato3(uR"({"s":"%1","t":"1Z999"})"_s.arg(stati.at(i).back()));
        ordine->salva();
    }
    StackScreenNavigatorCatalogo::getInstance().avvia(schermata);
}

void apriAnteprima(int righe)
{
    apriAziendaEsempio();
    OrdinePDF documento;
    bool isFinito = false;
    documento.setStampaVirtuale(std::make_shared<StampaVirtualeBD>());
    documento.setListener(Esito().comunque([&isFinito] { isFinito = true; }));
    documento.creaPDFAsincrono(getOrdineEsempio(u"C001"_s, righe), {});
    std::ignore = QTest::qWaitFor([&] { return isFinito; }, 60'000);
    StackScreenNavigatorCatalogo::getInstance().avvia(u"anteprimaOrdineView"_s);
}

void apriFirma(const QString &impostazioni)
{
    apriConOrdini(u"ordiniView"_s);
    OrdineProva::imposta(impostazioni);
    Firma *firma = PopupFirma2::apri()->getFirma1();
    QQuickItem *tavoletta = Scene::trova(u"firma1"_s);
    firma->appoggia({50, 90});
    for (double t = 0; t < 40; t += 0.1)
        firma->trascina({50 + 5.5 * t - 16 * std::sin(t), 75 + 42 * std::cos(t) * std::exp(-t / 14) - t / 4});
    tavoletta->update();
}

QImage getFotoEsempio()
{
    return QImage(QUrl(getOrdineEsempio(u"C001"_s, 1)->getRighe().first()->caricaImmagineUrl()).toLocalFile());
}
} // namespace

SCENA(ordini_elenco)
{
    apriConOrdini(u"ordiniView"_s);
}

SCENA(ordini_stati)
{
    apriConOrdini(u"ordiniView"_s);
    Scene::premi(u"stato"_s);
}

SCENA(ordini_filtrati)
{
    apriConOrdini(u"ordiniView"_s);
    OrdineProva::imposta(u"ORDINI_RIEPILOGO_ABILITATO=1"_s);
    PreferenzeStatiche::descrizioneOrdini = u"[stap] [type] [numo], [cust] [azie]"_s;
    StackScreenNavigatorCatalogo::getInstance().avvia(u"ordiniView"_s);
    qobject_cast<OrdiniView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView())
        ->setCliente(AziendaEsempio::cliente(u"C004"_s));
    Scene::premi(u"menu"_s);
}

SCENA(ordini_anteprima)
{
    apriAnteprima(50);
}

SCENA(ordini_firma)
{
    apriFirma({});
}

SCENA(ordini_firma_doppia)
{
    apriFirma(u"ORDINE_SECONDA_FIRMA=1"_s);
}

SCENA(ordini_condizioni)
{
    apriFirma(u"ORDINE_SECONDA_FIRMA=1"_s);
    QFile::copy(nelleSorgenti(u"esempio/azienda/condizioni.txt"_s),
                PreferenzeStaticheCommon::cartellaImmagini + u"/condizioni.txt"_s);
    Scene::premi(u"condizioni"_s);
}

SCENA(ordini_foto)
{
    apriConOrdini(u"ordiniView"_s);
    const auto visita = std::make_shared<Visita>();
    visita->setBitmapData(getFotoEsempio());
    PopupFoto::apri(visita);
}

SCENA(ordini_fotocamera)
{
    apriConOrdini(u"ordiniView"_s);
    FotocameraProva::installa();
    GestoreCamera::getInstance().getImmagineSingola();
}

SCENA(picking_elenco)
{
    apriConOrdini(u"pickingView"_s);
}

SCENA(picking_ordine)
{
    apriConOrdini(u"pickingView"_s);
    Scene::premi(u"riga2"_s);
    Scene::premi(u"conferma"_s);
}

SCENA(picking_riga)
{
    apriConOrdini(u"pickingView"_s);
    Scene::premi(u"riga2"_s);
    Scene::premi(u"modifica"_s);
}
