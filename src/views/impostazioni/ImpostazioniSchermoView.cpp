#include "common/dispositivo/Properties.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"
#include "views/ponte/Rotazione.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using namespace vociimpostazioni;

namespace {
constexpr std::pair<Chiave, Chiave> NOMI_ORIENTAMENTI[] = {
    {u"default", T::ORIENTAMENTO_NORMALE},
    {u"rotatedRight", T::ORIENTAMENTO_DESTRA},
    {u"upsideDown", T::ORIENTAMENTO_CAPOVOLTO},
    {u"rotatedLeft", T::ORIENTAMENTO_SINISTRA},
};

QString getMargineSuperiore()
{
    return QString::number(HelperNumber::parseIntPositivo(Preferenze::getPreferenzaGlobale(D::TOP_PADDING)));
}

QString getPassoRisoluzione()
{
    return QString::number(HelperNumber::parseIntEntro(Preferenze::getPreferenzaGlobale(D::RISOLUZIONE_MODIFICA),
                                                       D::RISOLUZIONE_MODIFICA_MIN, D::RISOLUZIONE_MODIFICA_MAX));
}

/// On computers the window system turns and scales what is drawn.
bool isPortatile()
{
    return Properties::getInstance()->isAndroid() || Properties::getInstance()->isIos();
}

constexpr VoceModulo VOCI_SCHERMO[] = {
    interruttore(u"checkboxSchermoSync", T::IMPOSTAZIONI_GENERALI_SCHERMO_SYNC, {D::SCHERMO_ACCESO_SYNC, acceso()}),
    contatore(u"stepper", T::IMPOSTAZIONI_GENERALI_MARGINE_SUPERIORE,
              {.chiave = D::TOP_PADDING, .isGlobale = true, .mostrata = getMargineSuperiore}, {.massimo = 100}),

    gruppo(T::IMPOSTAZIONI_GRUPPO_PROSSIMO_AVVIO, azione(u"ruota", T::IMPOSTAZIONI_GENERALI_RUOTA, isPortatile)),
    interruttore(u"checkFullscreen", T::IMPOSTAZIONI_GENERALI_FULLSCREEN, {D::FULLSCREEN, acceso(), true}, isPortatile),
    contatore(u"stepperRisoluzione", T::IMPOSTAZIONI_GENERALI_RISOLUZIONE,
              {.chiave = D::RISOLUZIONE_MODIFICA,
               .isGlobale = true,
               .mostrata = getPassoRisoluzione,
               .scrittura = Scrittura::Subito},
              {D::RISOLUZIONE_MODIFICA_MIN, D::RISOLUZIONE_MODIFICA_MAX}, isPortatile),
};

/// How the application uses the display. All but the first setting belong to the device.
class ImpostazioniSchermoView : public ImpostazioniModuloView
{
public:
    ImpostazioniSchermoView() : ImpostazioniModuloView(T::IMPOSTAZIONI_SCHERMO_TITLE, VOCI_SCHERMO, Ricarica::Si) { }

protected:
    void carica() override
    {
        mostraRotazione(Rotazione::getCorrente());
        m_risoluzione = getCampo(u"stepperRisoluzione").getValore().toInt();
        quando(u"ruota", [this](CampoModulo &) { mostraRotazione(Rotazione::avanza()); });
        quando(u"stepper", [this](CampoModulo &) { applicaMargine(); });
        quando(u"stepperRisoluzione", [this](CampoModulo &passo) { avvisaRisoluzione(passo.getValore().toInt()); });
    }

    /// A number that was still being typed counts too.
    void salva() override
    {
        if (getCampo(u"stepper").isCambiato())
            applicaMargine();
        avvisaRisoluzione(getCampo(u"stepperRisoluzione").getValore().toInt());
    }

private:
    void mostraRotazione(const QString &orientamento)
    {
        QString nome = orientamento;
        for (const auto &[codice, testo] : NOMI_ORIENTAMENTI) {
            if (codice == orientamento)
                nome = M::m(testo);
        }
        getCampo(u"ruota").setEtichetta(M::m(T::IMPOSTAZIONI_GENERALI_RUOTA) + ": "_L1 + nome);
    }

    void applicaMargine()
    {
        StackScreenNavigatorCatalogo::getInstance().setTopPadding(getCampo(u"stepper").getValore().toInt());
    }

    void avvisaRisoluzione(int passo)
    {
        if (std::exchange(m_risoluzione, passo) != passo && passo != 0)
            PopupOk::apriPopupOk(M::m(passo < 0 ? T::RISOLUZIONE_MINORE : T::RISOLUZIONE_MAGGIORE));
    }

    int m_risoluzione = 0; ///< the step of which the user knows
};
} // namespace

SCHERMATA(ImpostazioniSchermoView, "ImpostazioniModuloPage");
