#include "themes/FornitoreFigure.h"

using namespace Qt::StringLiterals;

QImage FornitoreFigure::requestImage(const QString &id, QSize *misura, const QSize &misuraChiesta)
{
    const AtlanteFigure &atlante = m_atlante();
    const QString nome = id.section(u'/', 0, 0);
    const QColor tinta(u'#' + id.section(u'/', 1, 1));
    const double densita = id.section(u'/', 2).toDouble();
    QImage immagine = atlante.getImmagine(nome);
    *misura = immagine.size();
    if (immagine.isNull())
        return immagine;
    if (!misuraChiesta.isEmpty())
        immagine = immagine.scaled(misuraChiesta, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    else if (densita > 0 && densita != atlante.getScala())
        immagine = immagine.scaled((immagine.size() * (densita / atlante.getScala())), Qt::IgnoreAspectRatio,
                                   Qt::SmoothTransformation);
    if (tinta.isValid() && !atlante.getFigura(nome).isColorata)
        immagine = AtlanteFigure::tingi(immagine, tinta);
    return immagine;
}
