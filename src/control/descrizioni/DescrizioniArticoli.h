#pragma once

#include "common/preferenze/PreferenzeStatiche.h"

#include <QHash>
#include <QString>

class ImageDescriptor;

/// The texts about a tile of the catalogue: its captions, and those of the screens that show its article.
class DescrizioniArticoli
{
    using P = PreferenzeStatiche;
    using Tessera = const ImageDescriptor &;

public:
    static QString interpretaCorrelatoPrezzo(Tessera t) { return rendiTessera(P::descrizioneCorrelatoPrezzo, t); }
    static QString interpretaCorrelatoTesto(Tessera t) { return rendiTessera(P::descrizioneCorrelatoTesto, t); }
    static QString interpretaDettagli(Tessera t) { return rendiTessera(P::descrizioneDettagli, t); }
    static QString interpretaProduct1(Tessera t) { return rendiTessera(P::descrizioneProduct1, t); }
    static QString interpretaProduct2(Tessera t) { return rendiTessera(P::descrizioneProduct2, t); }
    static QString interpretaProductPrezzo(Tessera t) { return rendiTessera(P::descrizioneProductPrezzo, t); }
    static QString interpretaProductQuantita(Tessera tessera);
    static QString interpretaDisponibilita(Tessera t) { return rendiTessera(P::descrizioneDisponibilita, t); }
    static QString interpretaDisponibilitaStimata(Tessera t)
    {
        return rendiTessera(P::descrizioneDisponibilitaStimata, t);
    }
    static QString interpretaPrezzoManuale(Tessera t) { return rendiTessera(P::descrizionePrezzoManuale, t); }

    /// The kind of offer, from 1 to 4, by article code.
    static const QHash<QString, int> &getMappaOfferta();
    static void creaMappaOfferta();
    /// Forgets what depends on the open order, or all that was read for the captions.
    static void svuotaCache(bool tutto);

protected:
    static QString rendiTessera(const QString &modello, Tessera tessera);
};
