#pragma once

#include "views/common/CatalogoView.h"

/// What the product is, and how to reach its maker. InfoPage.qml shows it.
class InfoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isContattiVisibili READ isContattiVisibili CONSTANT)
    Q_PROPERTY(QString email READ getEmail CONSTANT)
    Q_PROPERTY(QString sito READ getSito CONSTANT)

public:
    /// One platform's rules forbid an application to lead its users out.
    bool isContattiVisibili() const;
    QString getEmail() const;
    QString getSito() const;

    Q_INVOKABLE void scrivi();
    Q_INVOKABLE void apriSito();
};
