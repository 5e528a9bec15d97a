#include "views/impostazioni/FumettoColori.h"

#include "common/Colors.h"
#include "views/popups/GestorePopup.h"

#include <QColor>

using namespace Qt::StringLiterals;

namespace {
template<auto tavolozza>
constexpr GenereCampo genereColore()
{
    return {.mostra = [](const QString &valore) { return QColor(valore.toUInt()).name(); },
            .scegli = [](CampoModulo &campo,
                         QObject *origine) { GestorePopup::apri<FumettoColori>(campo, origine, tavolozza()); },
            .pagina = u"RigaCampione",
            .isLargo = true};
}
} // namespace

constexpr GenereCampo FumettoColori::PRIMARIO = genereColore<Colors::getPrimaryColors>();
constexpr GenereCampo FumettoColori::SFONDO = genereColore<Colors::getBackgoundColors>();
constexpr GenereCampo FumettoColori::QUALSIASI = genereColore<Colors::getAllColors>();

FumettoColori::FumettoColori(CampoModulo &campo, QObject *origine, const QList<quint32> &colori)
    : PopupFumetto(u"FumettoColoriPage"_s, origine), m_campo(&campo), m_colori(colori.begin(), colori.end())
{ }

void FumettoColori::scegli(int colore)
{
    close();
    if (m_campo)
        m_campo->setValore(QString::number(colore));
}
