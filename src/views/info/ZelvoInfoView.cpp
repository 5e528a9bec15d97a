#include "views/info/ZelvoInfoView.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ciclo/PonteGUI.h"
#include "views/Schermate.h"
#include "views/console/TestCatalogo.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using D = Definizioni;
using I = Installazione;

namespace {
// What an installation may name in its own file
constexpr VoceInstallazione NOME_PRODUTTORE{u"NOME_PRODUTTORE", u"Velmora"};
constexpr VoceInstallazione INDIRIZZO_PRODUTTORE{u"INDIRIZZO_PRODUTTORE", u"Via Esempio 1, 00100 Roma"};
constexpr VoceInstallazione TELEFONO_PRODUTTORE{u"TELEFONO_PRODUTTORE", u"+39 06 5550100"};
} // namespace

void ZelvoInfoView::inizializza()
{
    m_nome = Preferenze::getPreferenzaString(D::PARTNER_NOME, NOME_PRODUTTORE);
    m_indirizzo = Preferenze::getPreferenzaString(D::PARTNER_INDIRIZZO, INDIRIZZO_PRODUTTORE);
    m_tel = Preferenze::getPreferenzaString(D::PARTNER_TEL, TELEFONO_PRODUTTORE);
    m_mail = Preferenze::getPreferenzaString(D::PARTNER_EMAIL, I::EMAIL_INFORMAZIONI);
    m_sito = Preferenze::getPreferenzaString(D::PARTNER_SITO, I::SERVER_SITO);

    const QString logo = HelperFile::getFileAssets(u"infoCustom.png"_s);
    if (QFileInfo::exists(logo)) {
        m_logo = QUrl::fromLocalFile(logo);
        m_misuraLogo = QSize(int(Preferenze::getPreferenzaNumber(D::PARTNER_LOGO_WIDTH)),
                             int(Preferenze::getPreferenzaNumber(D::PARTNER_LOGO_HEIGHT)));
    }
    m_isItalia = M::m(u"IT") != "IT"_L1;
}

void ZelvoInfoView::telefona() const
{
    FunzioniNative::telefona(m_tel);
}

void ZelvoInfoView::scrivi() const
{
    FunzioniNative::email(m_mail);
}

void ZelvoInfoView::apriSito() const
{
    FunzioniNative::aprisito(m_sito);
}

void ZelvoInfoView::apriConsole()
{
    TestCatalogo::getInstance().esegui(PonteGUI::getInstance().getWindow(this));
}

SCHERMATA(ZelvoInfoView, "ZelvoInfoPage");
