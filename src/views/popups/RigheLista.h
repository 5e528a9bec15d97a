#pragma once

#include "views/elenco/ModelloElenco.h"

#include <functional>

/// The rows of a picker: texts or records. A function may say what a row shows; without one it is the item's own text.
class RigheLista : public ModelloElenco
{
    Q_OBJECT

public:
    using Mostra = std::function<QString(const QVariant &oggetto)>;

    template<class T>
    void setLista(const QList<T> &oggetti)
    {
        QList<Riga> righe;
        for (const T &oggetto : oggetti)
            righe.append({QVariant::fromValue(oggetto), getTesto(oggetto)});
        setRighe(std::move(righe));
    }
    void setMostra(Mostra mostra);

    /// Keeps the items whose own text, or what they show if they have none, contains this one, in whatever letters; ""
    /// brings all back.
    void filtra(const QString &testo);
    /// The place that a row's item has among all.
    int getPosizione(int riga) const { return m_visibili.value(riga, -1); }
    QVariant getOggetto(int posizione) const { return m_righe.value(posizione).oggetto; }
    bool isVuota() const { return m_righe.isEmpty(); }

    QHash<int, QByteArray> roleNames() const override { return {{Qt::DisplayRole, "testo"}}; }

private:
    int getNumeroRighe() const noexcept override { return int(m_visibili.size()); }
    QVariant getDato(int riga, int) const override { return mostraRiga(m_righe.at(m_visibili.at(riga))); }

    struct Riga
    {
        QVariant oggetto;
        QString testo; ///< the item's own
    };
    template<class T>
    static QString getTesto(const T &oggetto)
    {
        if constexpr (std::is_convertible_v<T, QString>)
            return oggetto;
        else if constexpr (requires { oggetto->toString(); })
            return oggetto->toString();
        else
            return {};
    }
    QString mostraRiga(const Riga &riga) const { return m_mostra ? m_mostra(riga.oggetto) : riga.testo; }
    void setRighe(QList<Riga> righe);

    QList<Riga> m_righe;
    QList<int> m_visibili;
    Mostra m_mostra;
};
