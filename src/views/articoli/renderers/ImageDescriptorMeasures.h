#pragma once

#include "views/articoli/renderers/MisureTessera.h"

/// The geometry of the older article list: four layouts in which every part is a share of the stage's width.
class ImageDescriptorMeasures
{
public:
    /// For the stored layout on a stage of this width, with every part that the layout has.
    static MisureTessera checkSizes(int larghezza);
    /// The same for a page: one that lies on its side holds several such stages.
    static MisureTessera calcola(const SpazioTessere &spazio);
};
