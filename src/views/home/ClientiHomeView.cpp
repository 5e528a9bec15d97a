#include "views/home/ClientiHomeView.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/articoli/GestoreCategorieGrafiche.h"
#include "control/ciclo/FunzioniNative.h"
#include "themes/AppAssets.h"
#include "views/Schermate.h"
#include "views/home/ButtonsFactory.h"
#include "views/home/CatalogoHomeView.h"

#include <QFileInfo>

using namespace Qt::StringLiterals;
using T = MCatalogo;
using A = AppAssets;

namespace {
/// The company's picture: from its list of pictures, from the installation or from the account's folder.
QUrl getFigura(const QUrl &daCategorie, const QString &nome, const QUrl &predefinita)
{
    if (!daCategorie.isEmpty())
        return daCategorie;
    const QString &immagini = PreferenzeStaticheCommon::cartellaImmagini;
    QStringList file{HelperFile::getFileAssets(nome)};
    if (!immagini.isEmpty())
        file += immagini + u'/' + nome;
    for (const QString &figura : file) {
        if (QFileInfo(figura).isFile())
            return QUrl::fromLocalFile(figura);
    }
    return predefinita;
}

QUrl getFiguraNostra(Chiave nome)
{
    return QUrl::fromLocalFile(HelperFile::getFileAssets(nome + u".jpg"_s));
}

QVariant getRiquadro(Chiave testo, Chiave icona, const QString &evento)
{
    return QVariant::fromValue(RiquadroHome{M::m(testo), icona, evento});
}
} // namespace

void ClientiHomeView::aggiorna()
{
    CatalogoHomeView::showAnimation = false;
    HomeView::aggiorna();
    using Categorie = GestoreCategorieGrafiche;
    m_figuraBanner = getFigura(Categorie::getImmagineBanner(), u"bannerCustom.jpg"_s, {});
    m_figuraCatalogo =
        getFigura(Categorie::getImmagineCatalogo(), u"catalogoCustom.jpg"_s, getFiguraNostra(A::IMMAGINE_CATALOGO));
    m_figuraOrdini =
        getFigura(Categorie::getImmagineOrdini(), u"ordiniCustom.jpg"_s, getFiguraNostra(A::IMMAGINE_ORDINI));
    m_isBanner = PreferenzeStatiche::isBannerB2B;
    m_isOrdini = !Modalita::isModalitaPubblico();
    disponiRiquadri();
    m_contatti = Contatto::getContatti();
    m_iconeContatti.clear();
    for (const Contatto &contatto : std::as_const(m_contatti))
        m_iconeContatti += contatto.getIcona();
}

void ClientiHomeView::disponiRiquadri()
{
    const QVariant invio = getRiquadro(T::BOTTONI_INVIO, A::INVIO_GRANDE, getEventoInvio());
    const QVariant aggiorna = getRiquadro(T::BOTTONI_AGGIORNA, A::AGGIORNA, GO_SYNC);
    const QVariant impostazioni = getRiquadro(T::BOTTONI_IMPOSTAZIONI, A::IMPOSTAZIONI, GO_IMPOSTAZIONI);
    const QVariant login = getRiquadro(T::BOTTONI_LOGIN, A::LOGIN, GO_LOGIN);
    if (m_isOrdini) {
        m_rigaMedia = {invio, aggiorna};
        m_rigaPiccola = {login, getRiquadro(T::BOTTONI_PROFILO, A::PROFILO, GO_CLIENTE), impostazioni};
    } else {
        m_rigaMedia = {aggiorna, impostazioni, login};
        m_rigaPiccola.clear();
    }
}

void ClientiHomeView::apriContatto(int numero) const
{
    if (numero >= m_contatti.size())
        return;
    const QString &url = m_contatti.at(numero).url;
    FunzioniNative::aprisito(url, QUrl(url).scheme().isEmpty()); // no system opens a site by its bare name
}

SCHERMATA(ClientiHomeView, "ClientiHomePage");
