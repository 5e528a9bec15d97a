#pragma once

#include "views/common/CatalogoView.h"
#include "views/elenco/RigheDi.h"
#include "views/popups/SearchInput.h"

class Soggetto;

/// The further branches of a customer: searched, added, deleted, or chosen for the open order.
/// SediAggiuntivePage.qml shows them.
class SediAggiuntiveView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(SearchInput *ricerca READ getRicerca CONSTANT)
    Q_PROPERTY(QAbstractItemModel *sedi READ getSedi CONSTANT)
    Q_PROPERTY(bool isModificabile READ isModificabile CONSTANT) ///< branches can be added
    Q_PROPERTY(bool isEliminabile READ isEliminabile CONSTANT)

public:
    SediAggiuntiveView();

    void inizializza() override;

    SearchInput *getRicerca() { return &m_ricerca; }
    QAbstractItemModel *getSedi() { return &m_righe; }
    bool isModificabile() const;
    bool isEliminabile() const { return isModificabile() && !m_isOrdineAperto; }

    /// While an order is open, its goods go to the branch that is touched.
    Q_INVOKABLE void scegli(int riga);
    Q_INVOKABLE void apriNuovaSede();
    Q_INVOKABLE void chiediElimina(int riga);

    /// Saves one more branch; throws the user's text when it can't be.
    void aggiungiSede(const std::shared_ptr<Soggetto> &sede);
    void eliminaSede(const std::shared_ptr<Soggetto> &sede);
    /// What was typed for a new branch, which may not fit into a record yet.
    void setBozza(const QStringList &testi) { m_bozza = testi; }

private:
    std::shared_ptr<Soggetto> creaNessuna() const;
    void salva(const ListaDi<Soggetto> &sedi) const;
    void mostra();

    std::shared_ptr<Soggetto> m_cliente;
    ListaDi<Soggetto> m_elenco; ///< all that the user can see, in its order
    std::shared_ptr<Soggetto> m_nessuna; ///< stands among the branches for the customer's own address
    QStringList m_bozza;
    bool m_isOrdineAperto = false;
    SearchInput m_ricerca;
    RigheDi<Soggetto> m_righe;
};
