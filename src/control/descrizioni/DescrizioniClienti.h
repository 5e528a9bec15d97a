#pragma once

#include "common/preferenze/PreferenzeStatiche.h"

#include <QString>

class Soggetto;

/// The texts about a customer or one of its branches: list rows, captions, map markers.
class DescrizioniClienti
{
    using P = PreferenzeStatiche;

public:
    /// The first line of a list row. Without a template it goes by the order of the customer list.
    static QString interpretaSoggetto(const Soggetto &cliente, const QString &modello = {});
    /// The second line.
    static QString interpretaSoggetto2(const Soggetto &c) { return rendiSoggetto(P::descrizioneSoggetto2, c); }
    /// In the search popup.
    static QString interpretaSoggettoPopup(const Soggetto &c) { return rendiSoggetto(P::descrizioneSoggettoPopup, c); }
    static QString interpretaSede(const Soggetto &sede); ///< the branch of the open order
    static QString interpretaMappaTitolo(const Soggetto &c) { return rendiSoggetto(P::descrizioneMappaTitolo, c); }
    static QString interpretaMappaCorpo(const Soggetto &c) { return rendiSoggetto(P::descrizioneMappaCorpo, c); }

protected:
    static QString rendiSoggetto(const QString &modello, const Soggetto &cliente);
};
