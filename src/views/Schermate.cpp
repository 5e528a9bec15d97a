#include "views/Schermate.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <map>

using namespace Qt::StringLiterals;

namespace {
bool isArticoliVecchia()
{
    return !Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_VIEW_NUOVA);
}

bool isLoginMultiplo()
{
    return PreferenzeStatiche::isLoginMultiplo;
}

constexpr VoceSchermata schermate[] = {
    {u"welcomeView", u"WelcomeView"},
    {u"homeView", u"CatalogoHomeView"},
    {u"homeClientiView", u"ClientiHomeView"},
    {u"infoView", u"InfoView"},
    {u"urlView", u"UrlView"},
    {u"dashboardView", u"UrlView"},
    {u"clienteInfoView", u"CatalogoInfoView"},
    {u"catalogoInfoView", u"CatalogoInfoView"},
    {u"zelvoInfoView", u"ZelvoInfoView"},
    {u"richiediDemoView", u"RichiediDemoView"},
    {u"grazieView", u"GrazieView"},
    {u"loginView", u"LoginView", u"LoginMultiAziendaView", isLoginMultiplo},
    {u"selezionaAziendaView", u"SelezionaAziendaView"},
    {u"articoliView", u"views::articoli::CatalogoView", u"ArticoliView", isArticoliVecchia},
    {u"categorieGraficheView", u"CategorieGraficheView"},
    {u"productView", u"ProductView"},
    {u"ordinaArticoloView", u"OrdinaArticoloView"},
    {u"ordiniView", u"OrdiniView"},
    {u"ordineView", u"OrdineView"},
    {u"fuoriMagazzinoView", u"FuoriMagazzinoView"},
    {u"anteprimaOrdineView", u"AnteprimaOrdineView"},
    {u"pickingView", u"PickingView"},
    {u"pickingOrdineView", u"PickingOrdineView"},
    {u"clientiView", u"ClientiView"},
    {u"clienteView", u"ClienteView"},
    {u"sediAggiuntiveView", u"SediAggiuntiveView"},
    {u"allegatiView", u"AllegatiView"},
    {u"estrattiContoView", u"EstrattiContoView"},
    {u"incassoView", u"IncassoView"},
    {u"incassiView", u"IncassiView"},
    {u"provvigioniView", u"ProvvigioniView"},
    {u"selezionaRapportiView", u"SelezionaRapportiView"},
    {u"rapportiView", u"RapportiView2"},
    {u"tentataVenditaView", u"TentataVenditaView"},
    {u"visiteView", u"VisiteView"},
    {u"syncView", u"SyncView"},
    {u"invioView", u"InvioView"},
    {u"invioView2", u"InvioView2"},
    {u"storicoView", u"ScaricaStoricoView"},
    {u"mappaSelezionaView", u"MappaSelezionaView"},
    {u"mappaClientiView", u"MappaClientiView"},
    {u"mappaSelezionaDate", u"MappaSelezioneDate"},
    {u"mappaSelezionaGruppo", u"MappaSelezionaGruppo"},
    {u"mappaSelezionaDistanza", u"MappaSelezionaDistanza"},
    {u"mappaView", u"MappaView"},
    {u"mappaPosizionaClienti", u"MappaPosizionaClienti"},
    {u"mappaWebView", u"MappaWebView"},
    {u"mappaAgentiView", u""},
    {u"temiView", u"TemiView"},
    {u"impostazioniView", u"ImpostazioniView"},
    {u"impostazioniGeneraliView", u"ImpostazioniGeneraliView"},
    {u"impostazioniSchermoView", u"ImpostazioniSchermoView"},
    {u"impostazioniArticoliView", u"ImpostazioniCatalogoView", u"ImpostazioniArticoliView", isArticoliVecchia},
    {u"impostazioniImmagineView", u"ImpostazioniImmagineView"},
    {u"impostazioniAgenteView", u"ImpostazioniAgenteView"},
    {u"impostazioniInvioView", u"ImpostazioniInvioView"},
    {u"impostazioniLinguaView", u"LinguaView"},
    {u"impostazioniNotificheView", u"ImpostazioniNotificheView"},
    {u"impostazioniRipristinoView", u"RipristinoView"},
    {u"impostazioniBackupView", u"BackupView"},
};

constexpr Via vie[] = {
    {u"welcomeView", u"goHome", u"homeView", Arrivo::DaCapo},
    {u"welcomeView", u"goHomeClienti", u"homeClientiView", Arrivo::DaCapo},

    {u"homeView", u"goClienti", u"clientiView"},
    {u"homeView", u"goCliente", u"clienteView"},
    {u"homeView", u"goArticoli", u"articoliView"},
    {u"homeView", u"goCategorieGrafiche", u"categorieGraficheView"},
    {u"homeView", u"goSelezioneAzienda", u"selezionaAziendaView"},
    {u"homeView", u"goOrdini", u"ordiniView"},
    {u"homeView", u"goInvio", u"invioView"},
    {u"homeView", u"goInvio2", u"invioView2"},
    {u"homeView", u"goDashboard", u"dashboardView"},
    {u"homeView", u"goSync", u"syncView"},
    {u"homeView", u"goMappaSeleziona", u"mappaSelezionaView"},
    {u"homeView", u"goProvvigioni", u"provvigioniView"},
    {u"homeView", u"goRapporti", u"selezionaRapportiView"},
    {u"homeView", u"goLogin", u"loginView"},
    {u"homeView", u"goTentataVendita", u"tentataVenditaView"},
    {u"homeView", u"goVisite", u"visiteView"},
    {u"homeView", u"goPicking", u"pickingView"},
    {u"homeView", u"goTemi", u"temiView"},
    {u"homeView", u"goImpostazioni", u"impostazioniView"},
    {u"homeView", u"goInfo", u"infoView"},
    {u"homeView", u"goInfoCliente", u"clienteInfoView"},
    {u"homeView", u"goZelvo", u"zelvoInfoView"},
    {u"homeView", u"goRichiediDemo", u"richiediDemoView"},
    {u"homeView", u"goOrdine", u"ordineView"},

    {u"homeClientiView", u"goArticoli", u"articoliView"},
    {u"homeClientiView", u"goCategorieGrafiche", u"categorieGraficheView"},
    {u"homeClientiView", u"goSelezioneAzienda", u"selezionaAziendaView"},
    {u"homeClientiView", u"goOrdini", u"ordiniView"},
    {u"homeClientiView", u"goSync", u"syncView"},
    {u"homeClientiView", u"goInvio", u"invioView"},
    {u"homeClientiView", u"goInvio2", u"invioView2"},
    {u"homeClientiView", u"goLogin", u"loginView"},
    {u"homeClientiView", u"goCliente", u"clienteView"},
    {u"homeClientiView", u"goImpostazioni", u"impostazioniView"},
    {u"homeClientiView", u"goInfo", u"infoView"},
    {u"homeClientiView", u"goInfoCliente", u"clienteInfoView"},
    {u"homeClientiView", u"goZelvo", u"zelvoInfoView"},
    {u"homeClientiView", u"goOrdine", u"ordineView"},

    {u"selezionaAziendaView", u"goArticoli", u"articoliView"},
    {u"selezionaAziendaView", u"goOrdine", u"ordineView"},

    {u"loginView", u"goHomeAgente", u"homeView", Arrivo::DaCapo},
    {u"loginView", u"goHomeCliente", u"homeClientiView", Arrivo::DaCapo},
    {u"loginView", u"goCliente", u"clienteView"},

    {u"clientiView", u"goCliente", u"clienteView"},
    {u"clientiView", u"goSync", u"syncView"},

    {u"clienteView", u"goOrdine", u"ordineView"},
    {u"clienteView", u"goEstrattiConto", u"estrattiContoView"},
    {u"clienteView", u"goSediAggiuntive", u"sediAggiuntiveView"},
    {u"clienteView", u"goAllegati", u"allegatiView"},
    {u"clienteView", u"goStatistiche", u"rapportiView"},

    {u"estrattiContoView", u"goIncasso", u"incassoView"},
    {u"estrattiContoView", u"goIncassi", u"incassiView"},

    {u"categorieGraficheView", u"goArticoli", u"articoliView", Arrivo::AlPosto},

    {u"articoliView", u"goProduct", u"productView"},
    {u"articoliView", u"goOrdinaArticoloView", u"ordinaArticoloView"},
    {u"articoliView", u"goOrdine", u"ordineView"},
    {u"articoliView", u"goSync", u"syncView"},
    {u"articoliView", u"goCategorie", u"categorieGraficheView", Arrivo::AlPosto},

    {u"productView", u"goOrdinaArticoloView", u"ordinaArticoloView"},

    {u"ordiniView", u"goOrdine", u"ordineView"},
    {u"ordiniView", u"goAzienda", u"selezionaAziendaView"},
    {u"ordiniView", u"goUrl", u"urlView"},
    {u"ordiniView", u"goRapporti", u"rapportiView"},

    {u"ordineView", u"goCliente", u"clienteView"},
    {u"ordineView", u"goArticoli", u"articoliView"},
    {u"ordineView", u"goCategorieGrafiche", u"categorieGraficheView"},
    {u"ordineView", u"goSedi", u"sediAggiuntiveView"},
    {u"ordineView", u"goAnteprima", u"anteprimaOrdineView"},
    {u"ordineView", u"goFuoriMagazzino", u"fuoriMagazzinoView"},
    {u"ordineView", u"goUrlView", u"urlView"},

    {u"pickingView", u"goPickingOrdine", u"pickingOrdineView"},

    {u"syncView", u"goStorico", u"storicoView"},

    {u"selezionaRapportiView", u"goRapporti", u"rapportiView"},

    {u"mappaSelezionaView", u"goMappaClienti", u"mappaClientiView"},
    {u"mappaSelezionaView", u"goMappaPosizionaClienti", u"mappaPosizionaClienti"},

    {u"mappaClientiView", u"goMappa", u"mappaView"},
    {u"mappaClientiView", u"goSelezioneDate", u"mappaSelezionaDate"},
    {u"mappaClientiView", u"goSelezioneGruppo", u"mappaSelezionaGruppo"},
    {u"mappaClientiView", u"goSelezioneDistanza", u"mappaSelezionaDistanza"},

    {u"mappaSelezionaDate", u"goMappa", u"mappaView"},

    {u"mappaSelezionaGruppo", u"goMappa", u"mappaView"},

    {u"mappaSelezionaDistanza", u"goMappa", u"mappaView"},

    {u"impostazioniView", u"goImpostazioniGenerali", u"impostazioniGeneraliView"},
    {u"impostazioniView", u"goImpostazioniSchermo", u"impostazioniSchermoView"},
    {u"impostazioniView", u"goImpostazioniArticoli", u"impostazioniArticoliView"},
    {u"impostazioniView", u"goImpostazioniImmagine", u"impostazioniImmagineView"},
    {u"impostazioniView", u"goImpostazioniAgente", u"impostazioniAgenteView"},
    {u"impostazioniView", u"goImpostazioniInvio", u"impostazioniInvioView"},
    {u"impostazioniView", u"goImpostazioniRipristino", u"impostazioniRipristinoView"},
    {u"impostazioniView", u"goImpostazioniNotifiche", u"impostazioniNotificheView"},
    {u"impostazioniView", u"goImpostazioniBackup", u"impostazioniBackupView"},
    {u"impostazioniView", u"goImpostazioniLingua", u"impostazioniLinguaView"},

    {u"impostazioniRipristinoView", u"goOrdine", u"ordineView"},

    {u"richiediDemoView", u"goGrazie", u"grazieView"},

    {u"zelvoInfoView", u"goMappaWeb", u"mappaWebView"}, // by the service console
};

std::map<QString, Schermate::Classe> &classi()
{
    static std::map<QString, Schermate::Classe> mappa;
    return mappa;
}
} // namespace

std::span<const VoceSchermata> Schermate::getSchermate()
{
    return schermate;
}

std::span<const Via> Schermate::getVie()
{
    return vie;
}

bool Schermate::aggiungi(const char *classe, const QUrl &pagina, Creatore creatore)
{
    return classi().insert_or_assign(QString::fromLatin1(classe), Classe{pagina, std::move(creatore)}).second;
}

std::optional<Schermate::Classe> Schermate::trova(const QString &classe)
{
    const auto trovata = classi().find(classe);
    return trovata == classi().end() ? std::nullopt : std::optional(trovata->second);
}

QUrl Schermate::getPagina(const QString &nome)
{
    return QUrl(u"qrc:/Zelvo/"_s + nome + u".qml"_s);
}
