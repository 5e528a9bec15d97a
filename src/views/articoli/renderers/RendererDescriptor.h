#pragma once

#include "common/preferenze/Chiave.h"

#include <span>

/// One of the layouts of the catalogue's tiles, and the user's choice among them.
struct RendererDescriptor
{
    enum Tipo { Card, Scheda, Riga, Testo };

    Chiave codice; ///< as it is stored
    Chiave testo; ///< the key of its caption
    Chiave icona;
    Tipo tipoRenderer;
    int numColonne; ///< on an upright screen

    /// Those to choose from: three columns only on a tablet.
    static std::span<const RendererDescriptor> getRendererDescriptors();
    /// The stored code; two columns while none is.
    static QString getCodiceSalvato();
    /// The stored one, whatever the device; an unknown code means text rows.
    static const RendererDescriptor &getTipoItemRenderer();
    static void setTipoRenderer(const RendererDescriptor &descriptor);

    static int getDimensioneTesto();
    static void salvaDimensioneTesto(int dimensione);
};
