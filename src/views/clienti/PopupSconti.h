#pragma once

#include "views/clienti/RigheSconti.h"
#include "views/popups/Popup.h"

/// A customer's special discounts over his record. Where the company lets them be changed, they are saved when the
/// popup closes, however that happens.
class PopupSconti : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopupSconti")
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)
    Q_PROPERTY(bool isModificabile MEMBER m_isModificabile CONSTANT)

public:
    static void apriPopupSconti(const ListaDi<Sconto> &regole);

    explicit PopupSconti(const ListaDi<Sconto> &regole);

    QAbstractItemModel *getRighe() { return &m_righe; }
    Q_INVOKABLE void scrivi(int riga, const QString &testo);
    /// The user has finished typing in that row.
    Q_INVOKABLE void conferma(int riga) { m_righe.conferma(riga); }

private:
    RigheSconti m_righe;
    bool m_isModificabile;
};
