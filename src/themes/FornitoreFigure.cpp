#include "themes/FornitoreFigure.h"

QImage FornitoreFigure::requestImage(const QString &id, QSize *misura, const QSize &misuraChiesta)
{
    const AtlanteFigure &atlante = m_atlante();
    const QString nome = id.section(u'/', 0, 0);
    const QColor tinta(u'#' + id.section(u'/', 1, 1));
    QImage immagine = atlante.getImmagine(nome);
    *misura = immagine.size();
    if (immagine.isNull())
        return immagine;
    if (!misuraChiesta.isEmpty())
        immagine = immagine.scaled(misuraChiesta, Qt::KeepAspectRatio, Qt::SmoothTransformation);
    if (tinta.isValid() && !atlante.getFigura(nome).isColorata)
        immagine = AtlanteFigure::tingi(immagine, tinta);
    return immagine;
}
