#pragma once

#include "views/common/CatalogoView.h"

#include <QVariantList>

/// One way to reach the company, as the page sees it.
class RecapitoAzienda
{
    Q_GADGET
    Q_PROPERTY(QString figura MEMBER figura)
    Q_PROPERTY(QString testo MEMBER testo)

public:
    QString figura;
    QString testo;
};

/// How to reach the company whose catalogue this is. CatalogoInfoPage.qml shows it.
class CatalogoInfoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString nomeAzienda MEMBER m_nomeAzienda CONSTANT)
    Q_PROPERTY(QVariantList gruppo MEMBER m_gruppo CONSTANT) ///< RecapitoAzienda values

public:
    void inizializza() override;
    /// The button of a row was pressed.
    Q_INVOKABLE void apri(int riga) const { m_azioni.at(riga)(); }

private:
    QString m_nomeAzienda;
    QVariantList m_gruppo;
    QList<std::function<void()>> m_azioni;
};
