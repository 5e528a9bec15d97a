#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

#include <QQmlEngine>
#include <QSet>

class ArticoloOrdinabile;
class Digitazione;

/// The units of the article that is being ordered, each with its paid and its free quantity.
class RigheUnita : public ModelloElenco
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen")
    Q_PROPERTY(bool isVerticale MEMBER m_isVerticale CONSTANT) ///< the quantity stands below the caption
    Q_PROPERTY(bool conImmagini MEMBER m_conImmagini CONSTANT)
    Q_PROPERTY(bool isBloccatoVisibile MEMBER m_isBloccatoVisibile CONSTANT) ///< a read-only row keeps its buttons
    Q_PROPERTY(int altezza MEMBER m_altezza CONSTANT) ///< 0: that of its content
    Q_PROPERTY(int larghezzaQuantita MEMBER m_larghezzaQuantita CONSTANT)
    Q_PROPERTY(QString totale READ getTotale NOTIFY totaleChanged) ///< in pieces, where rows may count packs

public:
    enum Ruolo {
        TESTO = Qt::UserRole,
        QUANTITA,
        QUANTITA_DA_MODIFICARE,
        CON_OMAGGI,
        TESTO_OMAGGI,
        OMAGGIO,
        OMAGGIO_DA_MODIFICARE,
        CON_SCONTO,
        SCONTO,
        IS_ORDINATA,
        IS_SOLA_LETTURA,
        PALLINO,
        IMMAGINE,
    };

    explicit RigheUnita(Digitazione &digitazione);

    /// Follows order entry, which only ever adds units at the end.
    void aggiorna();
    /// The row of the next size, in the same pack where it has that, or the next pack of the only one. -1 after the
    /// last.
    int getProssima(int riga) const;
    QString getTotale() const;
    /// From now on every row has its line of free goods.
    void aggiungiOmaggi();

    /// A press of plus or minus in a row; in row -1 it is one for every unit.
    Q_INVOKABLE void aggiungi(int riga, int variazione, bool isOmaggio = false);
    /// What stands in one of a row's fields so far.
    Q_INVOKABLE void digita(int riga, const QString &testo, bool isOmaggio = false);
    Q_INVOKABLE void digitaSconto(int riga, const QString &testo);

    QHash<int, QByteArray> roleNames() const override;

Q_SIGNALS:
    /// The user has changed a quantity, on which the price may depend.
    void modificate();
    void totaleChanged();

private:
    int getNumeroRighe() const noexcept override { return int(m_unita.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    Digitazione &m_digitazione;
    ListaDi<ArticoloOrdinabile> m_unita;
    QSet<int> m_righeConOmaggi; ///< a line stays when its free goods go back to 0
    bool m_isOmaggiOvunque = false;
    bool m_isVerticale;
    bool m_conImmagini;
    bool m_isBloccatoVisibile;
    int m_altezza;
    int m_larghezzaQuantita;
};
