#pragma once

#include "common/processi/ProgressListener.h"

#include <QString>

class ImageDescriptor;

/// The product sheet: one page with an article's picture, code and description. A sheet under way needs neither this
/// object nor the article; its listener hears one completato or one errore.
class ArticoloPDF
{
public:
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    /// A picture that can't be had leaves the sheet without one.
    void creaPDFAsincrono(const ImageDescriptor &articolo, const QString &file);

private:
    class Scheda;

    ProgressListenerPtr m_listener;
};
