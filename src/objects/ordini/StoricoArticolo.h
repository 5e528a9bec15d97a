#pragma once

class Soggetto;

/// What customers bought before the orders of this device. The company sends it in the notes of their discount rules:
/// records whose fields are parted by "|".
class StoricoArticolo
{
public:
    static bool isStoricoSoggetto(const Soggetto &cliente);
};
