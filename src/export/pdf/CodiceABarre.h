#pragma once

#include <QList>
#include <QRectF>
#include <QString>

/// A bar code as its black shapes, within a square of side 1.
struct CodiceABarre
{
    /// The kinds are std25, int25, ean8, ean13, code11, code39, code93, code128, codabar, msi and datamatrix. Another
    /// kind, or a text that the kind can't hold, gives no bars.
    static CodiceABarre crea(const QString &testo, const QString &codifica);

    QList<QRectF> barre;
    double proporzione = 0; ///< width by height where a reader needs it kept, else 0
};
