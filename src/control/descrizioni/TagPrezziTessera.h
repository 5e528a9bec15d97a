#pragma once

#include <QString>

class ImageDescriptor;
class Tag;

/// The tags of a tile that say a price.
class TagPrezziTessera
{
public:
    /// Any other tag stays as it is written.
    static QString getValore(const ImageDescriptor &tessera, const Tag &tag);
    /// Forgets what the customer paid last.
    static void svuotaCache();
};
