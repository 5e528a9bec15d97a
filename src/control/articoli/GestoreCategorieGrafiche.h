#pragma once

#include <QStringView>
#include <QUrl>

/// The pictures that the company's file "categories.xml" names. It is read again at each call, so that a picture is
/// there as soon as a download has brought it.
class GestoreCategorieGrafiche
{
public:
    // The customer's home, each an empty address when the company has no picture for it.
    static QUrl getImmagineBanner() { return getImmagine(u"bannerCustom"); }
    static QUrl getImmagineCatalogo() { return getImmagine(u"catalogoCustom"); }
    static QUrl getImmagineOrdini() { return getImmagine(u"ordiniCustom"); }

private:
    static QUrl getImmagine(QStringView categoria);
};
