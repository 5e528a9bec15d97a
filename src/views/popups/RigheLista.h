#pragma once

#include <QAbstractListModel>

#include <functional>

/// The rows of a picker: texts or records. A function may say what a row shows; without one it is the item's own text.
class RigheLista : public QAbstractListModel
{
    Q_OBJECT

public:
    using Mostra = std::function<QString(const QVariant &oggetto)>;

    template<class T>
    void setLista(const QList<T> &oggetti)
    {
        QVariantList valori;
        for (const T &oggetto : oggetti)
            valori += QVariant::fromValue(oggetto);
        setOggetti(valori);
    }
    void setOggetti(const QVariantList &oggetti);
    void setMostra(Mostra mostra);
    QString mostraOggetto(const QVariant &oggetto) const { return m_mostra ? m_mostra(oggetto) : getTesto(oggetto); }

    /// Keeps the items whose own text contains this one, in whatever letters; "" brings all back.
    void filtra(const QString &testo);
    /// The place that a row's item has among all.
    int getPosizione(int riga) const { return m_visibili.value(riga, -1); }
    QVariant getOggetto(int posizione) const { return m_oggetti.value(posizione); }
    bool isVuota() const { return m_oggetti.isEmpty(); }

    int rowCount(const QModelIndex &genitore = {}) const override;
    QVariant data(const QModelIndex &indice, int ruolo) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::DisplayRole, "testo"}}; }

private:
    static QString getTesto(const QVariant &oggetto);

    QVariantList m_oggetti;
    QList<int> m_visibili;
    Mostra m_mostra;
};
