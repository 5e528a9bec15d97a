#pragma once

#include "common/preferenze/Chiave.h"

#include <QHash>

#include <any>

/// What screens leave for one another. A key stays until it is overwritten or the account changes.
class NavigatorData
{
public:
    template<class T>
    void set(QStringView chiave, T valore)
    {
        m_valori.insert(chiave.toString(), std::any(std::move(valore)));
    }
    /// A key that nobody set, or set to another type, gives an empty value.
    template<class T>
    T get(QStringView chiave) const
    {
        const auto trovato = m_valori.constFind(chiave.toString());
        const T *valore = trovato == m_valori.cend() ? nullptr : std::any_cast<T>(&*trovato);
        return valore ? *valore : T{};
    }

    CHIAVE_COME(IMAGE_DESCRIPTOR,
                "imageDescriptor"); ///< std::shared_ptr<ImageDescriptor>: the article opened or ordered
    CHIAVE_COME(SELEZIONA_CLIENTE, "selezionaCliente"); ///< bool: a new order still wants its customer
    CHIAVE_COME(ID_CLIENTE, "idCliente"); ///< QString: the customer to show
    CHIAVE_COME(CLIENTE, "cliente"); ///< std::shared_ptr<Soggetto>: the customer shown
    CHIAVE_COME(SOSPESI_SELEZIONATI, "sospesiSelezionati"); ///< std::optional<ListaDi<Sospeso>>: what to collect
    CHIAVE_COME(GESTORE_BACKUP, "gestoreBackup"); ///< std::shared_ptr<GestoreBackup>: where backups go
    CHIAVE_COME(ORDINE_PICKING, "ordinePicking"); ///< std::shared_ptr<Ordine>: the order to pick

private:
    QHash<QString, std::any> m_valori;
};
