#pragma once

#include <QHash>
#include <QString>

class ImageDescriptor;

/// The texts about a tile of the catalogue: its captions, and those of the screens that show its article.
class DescrizioniArticoli
{
public:
    static QString interpretaCorrelatoPrezzo(const ImageDescriptor &tessera);
    static QString interpretaCorrelatoTesto(const ImageDescriptor &tessera);
    static QString interpretaDettagli(const ImageDescriptor &tessera);
    static QString interpretaProduct1(const ImageDescriptor &tessera);
    static QString interpretaProduct2(const ImageDescriptor &tessera);
    static QString interpretaProductPrezzo(const ImageDescriptor &tessera);
    static QString interpretaProductQuantita(const ImageDescriptor &tessera);
    static QString interpretaDisponibilita(const ImageDescriptor &tessera);
    static QString interpretaDisponibilitaStimata(const ImageDescriptor &tessera);
    static QString interpretaPrezzoManuale(const ImageDescriptor &tessera);

    /// The kind of offer, from 1 to 4, by article code.
    static const QHash<QString, int> &getMappaOfferta();
    static void creaMappaOfferta();
    /// Forgets what depends on the open order, or all that was read for the captions.
    static void svuotaCache(bool tutto);

protected:
    static QString rendiTessera(const QString &modello, const ImageDescriptor &tessera);
};
