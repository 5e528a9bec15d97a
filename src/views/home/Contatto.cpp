#include "views/home/Contatto.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "themes/AppAssets.h"

using D = Definizioni;

namespace {
Chiave getTipo(const QString &url)
{
    if (url.startsWith(u"tel:"))
        return Contatto::CONTATTO_TELEFONO;
    if (url.contains(u"facebook.com"))
        return Contatto::CONTATTO_FACEBOOK;
    if (url.contains(u"instagram.com"))
        return Contatto::CONTATTO_INSTAGRAM;
    if (url.startsWith(u"mailto:"))
        return Contatto::CONTATTO_MAIL;
    if (url.contains(u"/wa.me/"))
        return Contatto::CONTATTO_WHATSAPP;
    return Contatto::CONTATTO_SITO;
}
} // namespace

QList<Contatto> Contatto::getContatti()
{
    QList<Contatto> contatti;
    if (!PreferenzeStatiche::isBarraContatti)
        return contatti;
    for (const Chiave &chiave : {D::CONTATTO1, D::CONTATTO2, D::CONTATTO3, D::CONTATTO4}) {
        if (const QString url = Preferenze::getPreferenzaString(chiave); !url.isEmpty())
            contatti += {getTipo(url), url};
    }
    return contatti;
}

QString Contatto::getIcona() const
{
    constexpr std::pair<Chiave, Chiave> icone[] = {
        {CONTATTO_TELEFONO, AppAssets::CONTATTO_TELEFONO}, {CONTATTO_WHATSAPP, AppAssets::CONTATTO_WHATSAPP},
        {CONTATTO_MAIL, AppAssets::CONTATTO_MAIL},         {CONTATTO_SITO, AppAssets::CONTATTO_SITO},
        {CONTATTO_FACEBOOK, AppAssets::CONTATTO_FACEBOOK}, {CONTATTO_INSTAGRAM, AppAssets::CONTATTO_INSTAGRAM},
    };
    const auto icona = std::ranges::find_if(icone, [&](const auto &voce) { return voce.first == tipoContatto; });
    return icona == std::end(icone) ? QString() : icona->second.toString();
}
