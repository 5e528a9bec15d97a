#pragma once

#include "views/common/CatalogoView.h"

/// Thanks whoever asked for a demonstration. GraziePage.qml shows it.
class GrazieView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")

public:
    /// Opens the maker's page in the browser.
    Q_INVOKABLE void apriInformazioni();
};
