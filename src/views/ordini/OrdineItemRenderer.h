#pragma once

#include "views/Lavoro.h"
#include "views/popups/CalloutGenerico.h"

class Ordine;

/// What the row of an order shows, and what its buttons do. One serves all rows of a list. Every action reads the order
/// anew: it may have been sent or changed since the list was loaded.
class OrdineItemRenderer : public QObject
{
    Q_OBJECT

public:
    static QString getIconaStato(const Ordine &ordine);
    static bool isCondivisibile();

    void apriMenu(const QString &id, QObject *origine);
    /// One at a time: all orders are shared through the same file.
    void condividi(const QString &id);
    const Lavoro &getCondivisione() const { return m_condivisione; }
    QString getIdInCondivisione() const { return m_condivisione.isInCorso() ? m_idInCondivisione : QString(); }

Q_SIGNALS:
    /// The order is no longer stored.
    void eliminaOrdine(const QString &id);
    void tracking(const QString &indirizzo);

private:
    using Azione = void (OrdineItemRenderer::*)(Ordine &);

    /// None, and its row goes, when it was deleted meanwhile.
    std::shared_ptr<Ordine> rileggi(const QString &id);
    /// What a question's yes does with the order, as it is by then.
    std::function<void(bool si)> seSi(const Ordine &ordine, Azione azione);
    void chiediCopia(Ordine &ordine);
    void copia(Ordine &ordine);
    void chiediEliminazione(Ordine &ordine);
    void elimina(Ordine &ordine);
    void segui(Ordine &ordine);

    CalloutGenerico m_menu;
    Lavoro m_condivisione;
    QString m_idInCondivisione; ///< the last one
};
