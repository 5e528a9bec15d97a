#pragma once

#include "views/common/CatalogoView.h"

/// Greets whoever opens the application for the first time. WelcomePage.qml shows it.
class WelcomeView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")

public:
    CHIAVE_COME(GO_HOME, "goHome");
    CHIAVE_COME(GO_HOME_CLIENTI, "goHomeClienti");

    Q_INVOKABLE void ok();
};
