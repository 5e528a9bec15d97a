#pragma once

#include <QPointer>

/// The function for a popup or a job that may outlive who began it. Once he has gone it does nothing.
template<class Funzione>
auto seVive(QObject *chi, Funzione funzione)
{
    return [vivo = QPointer(chi), funzione = std::move(funzione)](auto &&...dati) {
        if (vivo)
            funzione(std::forward<decltype(dati)>(dati)...);
    };
}
