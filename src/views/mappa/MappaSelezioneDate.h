#pragma once

#include "views/common/CatalogoView.h"

#include <QDateTime>

/// Finds the customers with a visit planned between two days. MappaDatePage.qml shows it.
class MappaSelezioneDate : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString dataInizio READ getDataInizio NOTIFY dateChanged)
    Q_PROPERTY(QString dataFine READ getDataFine NOTIFY dateChanged)

public:
    QString getDataInizio() const;
    QString getDataFine() const;
    /// Either one takes the other along when it passes it.
    void setInizio(qint64 data);
    void setFine(qint64 data);

    Q_INVOKABLE void scegliInizio(QObject *origine) { scegli(origine, m_inizio, &MappaSelezioneDate::setInizio); }
    Q_INVOKABLE void scegliFine(QObject *origine) { scegli(origine, m_fine, &MappaSelezioneDate::setFine); }
    Q_INVOKABLE void cerca();

Q_SIGNALS:
    void dateChanged();

private:
    void scegli(QObject *origine, qint64 data, void (MappaSelezioneDate::*imposta)(qint64));

    qint64 m_inizio = QDateTime::currentMSecsSinceEpoch();
    qint64 m_fine = m_inizio;
};
