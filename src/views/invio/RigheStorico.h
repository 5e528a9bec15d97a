#pragma once

#include "control/ordini/GestoreStorico.h"
#include "views/elenco/ModelloElenco.h"

/// The documents that the server keeps, as far as they pass the filter, each with a tick.
class RigheStorico : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { Titolo = Qt::UserRole, Agente, Scelto };
    struct Filtro
    {
        qint64 dataInizio = 0;
        qint64 dataFine = 0;
        QString agente;
    };

    void setDocumenti(const QList<VecchioOrdineDescriptor> &documenti);
    const Filtro &getFiltro() const { return m_filtro; }
    void setFiltro(const Filtro &filtro);
    bool isSenzaDocumenti() const { return m_documenti.isEmpty(); }

    void inverti(int riga);
    /// The server's ids of the ticked rows. What the filter hides is not among them.
    QStringList getIdScelti() const;

    QHash<int, QByteArray> roleNames() const override
    {
        return {{Titolo, "titolo"}, {Agente, "sottotitolo"}, {Scelto, "isScelto"}};
    }

private:
    int getNumeroRighe() const noexcept override { return int(m_mostrati.size()); }
    QVariant getDato(int riga, int ruolo) const override;
    bool isMostrato(const Ordine &documento) const;
    void filtra();

    QList<VecchioOrdineDescriptor> m_documenti;
    QList<qsizetype> m_mostrati; ///< places among them
    Filtro m_filtro;
};
