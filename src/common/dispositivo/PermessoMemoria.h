#pragma once

#include <functional>

/// The user's leave to use the device's shared storage. Only Android asks for it; tests answer in its place.
class PermessoMemoria
{
public:
    enum class Stato { Concesso, Negato, Sconosciuto };

    static std::function<Stato()> getStato;
    static std::function<void(const std::function<void(Stato)> &risposta)> richiedi;
};
