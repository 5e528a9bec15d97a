#pragma once

#include "objects/rapporti/Statistica.h"
#include "views/common/CatalogoView.h"

/// The reports that the agent can open. SelezionaRapportiPage.qml shows them.
class SelezionaRapportiView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QStringList titoli READ getTitoli CONSTANT)

public:
    CHIAVE_COME(GO_RAPPORTI, "goRapporti");

    void inizializza() override;

    QStringList getTitoli() const;
    /// Throws the user's text when the report turns out empty.
    Q_INVOKABLE void scegli(int riga);

private:
    QList<std::shared_ptr<Statistica>> m_statistiche;
};
