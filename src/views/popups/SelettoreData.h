#pragma once

#include <QDateTime>
#include <QQmlEngine>
#include <QStringList>

#include <array>

/// The date that wheels turn: each turn leads to a day that exists and lies at most a year ahead.
class SelettoreData : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a popup")
    Q_PROPERTY(QStringList anni READ getAnni CONSTANT)
    Q_PROPERTY(QStringList mesi READ getMesi CONSTANT)
    Q_PROPERTY(bool isConOra MEMBER m_isConOra CONSTANT)

public:
    enum Parte { Giorno, Mese, Anno, Ora, Minuto };
    Q_ENUM(Parte)

    /// In milliseconds since the epoch; without a date it begins with this moment.
    explicit SelettoreData(qint64 inizio, bool isConOra = false,
                           const QDateTime &adesso = QDateTime::currentDateTime());

    qint64 getData() const { return m_data.toMSecsSinceEpoch(); }
    QStringList getAnni() const;
    QStringList getMesi() const;

    /// The place of a wheel's value, from 0.
    Q_INVOKABLE int getIndice(int parte) const;
    /// A wheel shows this value now, be it only in passing: a short month on the way costs no day.
    Q_INVOKABLE void gira(int parte, int indice);
    /// The wheels rest, and show the date.
    Q_INVOKABLE void ferma();

private:
    QDateTime m_massimo;
    QDateTime m_data;
    std::array<int, 5> m_ruote; ///< what they show while they turn
    bool m_isConOra;
};
