#pragma once

#include <QString>

#include <memory>

class QQuickWindow;

/// A phone's keyboard with a word that is still being composed: the field shows it, but doesn't have it yet.
class TastieraProva
{
public:
    TastieraProva(const QQuickWindow &finestra, const QString &parola);
    ~TastieraProva();
    Q_DISABLE_COPY_MOVE(TastieraProva)

private:
    struct Contesto;
    std::unique_ptr<Contesto> m_contesto;
};
