#pragma once

#include <QStringList>
#include <QUrl>

/// The tile of a first-level category.
struct CategoriaGraficaDescriptor
{
    QString label;
    bool label_visibile = true;
    QUrl image; ///< empty without a picture
};

/// The pictures that the company's file "categories.xml" names. It is read again at each call, so that a picture is
/// there as soon as a download has brought it.
class GestoreCategorieGrafiche
{
public:
    static bool isMostraCategorie();
    static QList<CategoriaGraficaDescriptor> getCategorieGrafiche(const QStringList &categorie);

    // Each an empty address when the company has no such picture. The first three are the customer's home.
    static QUrl getImmagineBanner() { return getImmagine(u"bannerCustom"); }
    static QUrl getImmagineCatalogo() { return getImmagine(u"catalogoCustom"); }
    static QUrl getImmagineOrdini() { return getImmagine(u"ordiniCustom"); }
    static QUrl getImmagineDefaultArticoli() { return getImmagine(u"immagineCustom"); }

private:
    static QUrl getImmagine(QStringView categoria);
};
