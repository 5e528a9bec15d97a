#pragma once

#include "common/MappaOrdinata.h"
#include "objects/ordini/RigaOrdine.h"

#include <functional>
#include <optional>
#include <span>

class Soggetto;

/// An earlier purchase of an article by a customer; never saved. It is a line of one of this device's orders, or comes
/// from the company in the note of a discount rule: a record a text line, its fields parted by "|".
class StoricoArticolo : public RigaOrdine
{
public:
    static constexpr int TIPO = Definizioni::STORICO_ARTICOLO;
    int getTipoBean() const override { return TIPO; }

    /// The fields of a record.
    enum Campo { NUMERO, DATA, QUANTITA, PREZZO, SCONTI };
    /// The whole records of a rule's note, each as its fields.
    static QList<QStringList> getRecord(const QString &nota);
    /// The same without a copy, one after the other.
    static void perOgniRecord(QStringView nota, const std::function<void(std::span<const QStringView>)> &funzione);
    static bool isStoricoSoggetto(const Soggetto &cliente);
    /// The notes of a customer's rules, or of all, each with the code of its article.
    static void perOgniNota(const Soggetto *cliente,
                            const std::function<void(const QString &codice, const QString &nota)> &funzione);
    /// The name of an article, or that of its category; none when it has no category.
    static std::optional<QString> getNomeGruppo(const QString &codice, bool perCategoria);
    /// Joins such a name and a year, in the order that the settings ask for.
    static std::function<QString(const QString &nome, const QString &anno)> getChiaveConAnno();
    /// The records of a customer, or of all, by article or by category, and by year too when asked.
    static MappaOrdinata<QString, QList<QStringList>>
    getStoricoSoggettoCategorie(const Soggetto *cliente, bool perCategoria = false, bool perAnno = false);

    /// A line's row with `data`, `numeroordine`, `agente` and `stato` of its order.
    void getFromRS(const Riga &riga) override;
    QString toString() const;

    qint64 getData() const { return m_data; }
    void setData(qint64 data) { m_data = data; }
    const QString &getNumero() const { return m_numero; }
    void setNumero(const QString &numero) { m_numero = numero; }
    const QString &getAgente() const { return m_agente; }
    void setAgente(const QString &codice) { m_agente = codice; }
    const QString &getStato() const { return m_stato; }
    void setStato(const QString &stato) { m_stato = stato; }

private:
    qint64 m_data = 0;
    QString m_numero;
    QString m_agente;
    QString m_stato;
};
