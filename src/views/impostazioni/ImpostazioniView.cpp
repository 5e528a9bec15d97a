#include "views/impostazioni/ImpostazioniView.h"

#include "backup/GestoreBackupDrive.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/HelperRuntime.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/GestoreNotifichePush.h"
#include "themes/AppAssets.h"
#include "views/Schermate.h"
#include "views/home/ButtonsFactory.h"

using namespace Qt::StringLiterals;
using A = AppAssets;
using D = Definizioni;
using T = MCatalogo;
using V = ImpostazioniView;

namespace {
struct RiquadroImpostazioni
{
    Chiave nome;
    Chiave testo;
    Chiave icona;
    Chiave evento;
    bool (*isMostrato)() = nullptr; ///< none: always
    bool isBloccabile = false; ///< by the company
    Chiave servizio = u""; ///< follows the text
    std::shared_ptr<GestoreBackup> (*creaGestore)() = nullptr;
};

bool isBackupOfferto()
{
    if (Modalita::isModalitaAgente())
        return Preferenze::getPreferenzaBoolean(D::BACKUP_MODALITA_AGENTE);
    return Modalita::isModalitaCliente() && Preferenze::getPreferenzaBoolean(D::BACKUP_MODALITA_CLIENTE);
}

constexpr RiquadroImpostazioni RIQUADRI_IMPOSTAZIONI[] = {
    {u"generali", T::BOTTONI_IMPOSTAZIONI_GENERALI, A::IMPOSTAZIONI, V::GO_GENERALI},
    {u"schermo", T::BOTTONI_IMPOSTAZIONI_SCHERMO, A::IMPOSTAZIONI_SCHERMO, V::GO_SCHERMO},
    {u"catalogo", T::BOTTONI_IMPOSTAZIONI_CATALOGO, A::IMPOSTAZIONI_CATALOGO, V::GO_ARTICOLI},
    {u"agente", T::BOTTONI_IMPOSTAZIONI_AGENTE, A::IMPOSTAZIONI_AGENTE, V::GO_AGENTE, Modalita::isModalitaAgente, true},
    {u"invio", T::BOTTONI_IMPOSTAZIONI_INVIO, A::IMPOSTAZIONI_INVIO, V::GO_INVIO,
     [] { return Modalita::isModalitaAgente() || Modalita::isModalitaCliente(); }, true},
    {u"ripristino", T::BOTTONI_IMPOSTAZIONI_RIPRISTINO, A::IMPOSTAZIONI_RIPRISTINO, V::GO_RIPRISTINO, nullptr, true},
    {u"notifiche", T::BOTTONI_IMPOSTAZIONI_NOTIFICHE, A::NOTIFICHE, V::GO_NOTIFICHE,
     [] { return GestoreNotifichePush::getInstance()->isSupportato() || HelperRuntime::isDebugBuild(); }},
    {u"backupDrive", T::BOTTONI_IMPOSTAZIONI_BACKUP, A::IMPOSTAZIONI_BACKUP, V::GO_BACKUP,
     [] { return isBackupOfferto() && Preferenze::getPreferenzaBoolean(D::BACKUP_GOOGLE); }, false, u" Google",
     []() -> std::shared_ptr<GestoreBackup> { return GestoreBackupDrive::perAccount(); }},
    {u"backupHTTP", T::BOTTONI_IMPOSTAZIONI_BACKUP, A::IMPOSTAZIONI_BACKUP, V::GO_BACKUP, isBackupOfferto, false,
     u" HTTP", []() -> std::shared_ptr<GestoreBackup> { return std::make_shared<GestoreBackupHTTP>(); }},
    {u"lingua", T::BOTTONI_IMPOSTAZIONI_LINGUA, A::IMPOSTAZIONI_LINGUA, V::GO_LINGUA,
     [] { return Preferenze::getPreferenzaBoolean(D::LINGUE_ABILITATE); }},
};
} // namespace

void ImpostazioniView::mostrata()
{
    const bool isBloccate = Preferenze::getPreferenzaBoolean(D::BLOCCA_IMPOSTAZIONI);
    m_riquadri.clear();
    for (const RiquadroImpostazioni &voce : RIQUADRI_IMPOSTAZIONI) {
        if (!voce.isMostrato || voce.isMostrato())
            m_riquadri += QVariant::fromValue(RiquadroHome{M::m(voce.testo).append(voce.servizio), voce.icona,
                                                           voce.nome, !(isBloccate && voce.isBloccabile)});
    }
    Q_EMIT riquadriChanged();
}

void ImpostazioniView::apri(const QString &nome)
{
    for (const RiquadroImpostazioni &riquadro : RIQUADRI_IMPOSTAZIONI) {
        if (riquadro.nome != nome)
            continue;
        if (riquadro.creaGestore)
            data().set(NavigatorData::GESTORE_BACKUP, riquadro.creaGestore());
        dispatchEvent(riquadro.evento);
    }
}

SCHERMATA(ImpostazioniView, "ImpostazioniPage");
