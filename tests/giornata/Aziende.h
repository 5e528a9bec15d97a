#pragma once

#include "ServizioEsempio.h"

/// A document as it has reached a company.
struct Ricevuto
{
    QString nota;
    QString numero; ///< none: a collection
    double importo = 0;
    bool isFirmato = false;
    QString testo; ///< all of it
};

/// Two companies at one address. Their articles and customers have the same ids and codes, and each bears its
/// company's id in its name: whatever strays from one to the other can be told. Every order that they have is partly
/// fulfilled at once.
class Aziende
{
public:
    static inline const QString PRIMA = ServizioEsempio::AZIENDA;
    static inline const QString SECONDA = QStringLiteral("ferrovalle");
    static QString getAltra(const QString &azienda) { return azienda == PRIMA ? SECONDA : PRIMA; }
    static QString getLogin(const QString &azienda) { return QStringLiteral("mario@") + azienda; }
    static QString getPassword(const QString &azienda);

    /// What they receive lies in that folder, and outlives them. The application waits so many milliseconds for them.
    Aziende(const QString &cartella, int attesa, quint16 porta = 0);

    /// Where all requests arrive.
    ServizioEsempio &getServizio() { return m_prima; }
    const ServizioEsempio &getServizio(const QString &azienda) const { return azienda == PRIMA ? m_prima : m_seconda; }
    /// The answer of the company that the request is meant for.
    ServerProva::Risposta servi(const ServerProva::Richiesta &richiesta);
    QList<Ricevuto> getRicevuti(const QString &azienda) const;

private:
    ServizioEsempio m_prima;
    ServizioEsempio m_seconda;
};
