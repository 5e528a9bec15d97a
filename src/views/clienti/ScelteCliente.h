#pragma once

class CampoModulo;
class QObject;
class Soggetto;

/// What a user may pick for a customer's payment and price list.
class ScelteCliente
{
public:
    static void scegliPagamento(CampoModulo &campo, const Soggetto &cliente);
    static void scegliListino(CampoModulo &campo, QObject *origine);
};
