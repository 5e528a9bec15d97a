#pragma once

#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"

/// Asks the maker for a demonstration. RichiediDemoPage.qml shows the form.
class RichiediDemoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString nome MEMBER nome NOTIFY datiChanged)
    Q_PROPERTY(QString email MEMBER email NOTIFY datiChanged)
    Q_PROPERTY(QString telefono MEMBER telefono NOTIFY datiChanged)
    Q_PROPERTY(bool isAzienda MEMBER isAzienda NOTIFY datiChanged) ///< a company asks, else an agent
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< the request on its way

public:
    CHIAVE_COME(GO_GRAZIE, "goGrazie");

    QString nome;
    QString email;
    QString telefono;
    bool isAzienda = true;

    Lavoro *getLavoro() { return &m_lavoro; }
    Q_INVOKABLE void invia();

Q_SIGNALS:
    void datiChanged();

private:
    void controlla() const;
    QString getTesto() const;

    Lavoro m_lavoro;
};
