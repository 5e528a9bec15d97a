#pragma once

#include <QHash>
#include <QImage>

/// The pictures of an order's document, and where their files are. A null picture is not drawn.
struct ImmaginiPDF
{
    QImage logo;
    QImage firma;
    QHash<QString, QImage> foto; ///< by the name that a line has for it

    /// The company's logo or our own; "" when there is neither.
    static QString getFileLogo();
    /// The file that the catalogue shows for this name, "" when there is none. Names come from outside, and a document
    /// leaves the device: only the folders of the pictures and of the application count.
    static QString getFileFoto(const QString &nome);
    /// The greatest size of a line's photo, in millimetres.
    static QSizeF getRiquadroFoto();
    /// Opaque, upright, and in its own proportions within these pixels. Null when it can't be read; any thread may ask.
    static QImage leggiFoto(const QString &file, QSizeF riquadro);
};
