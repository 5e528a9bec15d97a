#pragma once

#include <QString>
#include <QStringList>

#include <optional>

class QIODevice;

/// Texts that hold lists of values, and the small text rules of the system.
class HelperString
{
public:
    static constexpr int SENZA_LIMITE = 2'000'000;

    static QString getStringStringaSeparata(const QString &testo, uint posizione,
                                            const QString &separatore = QStringLiteral(","),
                                            const QString &predefinito = QStringLiteral(""), int limite = SENZA_LIMITE);
    static qint32 getIntStringaSeparata(const QString &testo, uint posizione,
                                        const QString &separatore = QStringLiteral(","), qint32 predefinito = 0,
                                        int limite = SENZA_LIMITE);
    static std::optional<QString> cercaElementoListaSeparata(const QString &valore, const QString &lista,
                                                             const QString &separatore);

    // Groups joined by one separator, items within a group by another.
    static QList<QStringList> getArrayBidimensionale(const QString &testo,
                                                     const QString &separatoreGruppi = QStringLiteral("|"),
                                                     const QString &separatoreElementi = QStringLiteral(","),
                                                     int limiteGruppi = SENZA_LIMITE,
                                                     int limiteElementi = SENZA_LIMITE);
    static std::optional<QStringList> cercaArrayPrimoElemento(const QString &valore, const QString &lista,
                                                              const QString &separatoreGruppi = QStringLiteral("|"),
                                                              const QString &separatoreElementi = QStringLiteral(","));
    static std::optional<QStringList>
    cercaArrayQualsiasiElemento(const QString &valore, const QString &lista,
                                const QString &separatoreGruppi = QStringLiteral("|"),
                                const QString &separatoreElementi = QStringLiteral(","));
    static QString cercaElementoListe(const QString &valore, const QString &lista, int gruppo,
                                      const QString &separatoreGruppi = QStringLiteral("|"),
                                      const QString &separatoreElementi = QStringLiteral(","));
    static std::optional<QString> cercaElementoChiaveValore(const QString &chiave, const QString &lista,
                                                            const QString &separatoreCoppie = QStringLiteral(";"),
                                                            const QString &separatoreChiave = QStringLiteral("="));

    /// A quantity typed as a number or as a sum; NaN when it is neither.
    static double getQuantitaValidaSommataNaN(const QString &testo);

    static QString apostrofi(const QString &testo);
    /// Replaces every match of a pattern. "$1" to "$99", "$&" and "$$" count in the replacement.
    static QString rimpiazza(const QString &testo, const QString &modello, const QString &sostituto);
    /// Replaces a placeholder where it stands first.
    static QString rimpiazzaPrimo(QString testo, QLatin1StringView segnaposto, const QString &valore);
    static QString rimuoviReturn(const QString &testo);
    static QString rimuoviTag(const QString &testo);
    static QString urlEncode(const QString &testo);
    static QString urlEncode2(const QString &testo);
    static QString allungaInt(qint64 numero, int lunghezza);
    static QString limita(const QString &testo, int lunghezza);
    static QString implode(const QStringList &lista, const QString &separatore);
    static QString virgolettaElementiStringa(const QString &testo, const QString &separatore = QStringLiteral(","),
                                             const QString &unione = QStringLiteral(","),
                                             const QString &virgoletta = QStringLiteral("'"),
                                             const QString &virgolettaProtetta = QStringLiteral("''"));
    static QString virgolettaElementiArrayOVector(const QStringList &lista, const QString &unione = QStringLiteral(","),
                                                  const QString &virgoletta = QStringLiteral("'"),
                                                  const QString &virgolettaProtetta = QStringLiteral("''"));
    static uint getNumeroRighe(const QString &testo);
    static void scriviStream(const QString &testo, QIODevice &stream, bool isUtf8);
};
