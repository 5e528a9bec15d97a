#pragma once

#include "themes/AtlanteFigure.h"

#include <QQuickImageProvider>

/// Gives pages the pictures of an atlas as "NAME.png/AARRGGBB": tinted, unless the picture has colours of its own.
class FornitoreFigure : public QQuickImageProvider
{
public:
    /// The atlas is asked for when the first picture is.
    using Atlante = std::function<const AtlanteFigure &()>;
    explicit FornitoreFigure(Atlante atlante) : QQuickImageProvider(Image), m_atlante(std::move(atlante)) { }

    QImage requestImage(const QString &id, QSize *misura, const QSize &misuraChiesta) override;

private:
    Atlante m_atlante;
};
