#pragma once

#include <QVariantList>

/// A large tile, as its page sees it.
class RiquadroHome
{
    Q_GADGET
    Q_PROPERTY(QString testo MEMBER testo)
    Q_PROPERTY(QString icona MEMBER icona)
    Q_PROPERTY(QString nome MEMBER nome)
    Q_PROPERTY(bool isAttivo MEMBER isAttivo)

public:
    QString testo;
    QString icona;
    QString nome; ///< on a home the event that it stands for; the tile that ends the application has none
    bool isAttivo = true;

    /// Tiles that stay the same are not made again, and keep the focus.
    bool operator==(const RiquadroHome &) const = default;
};

/// Decides which tiles the agent's and owner's home has, for the current mode and settings.
class ButtonsFactory
{
public:
    /// RiquadroHome values, in the order of the screen.
    static QVariantList initButtons();
};
