/*
 * Builds the whole catalogue in memory as one UTF-8 byte array. Each value is fixed or worked out
 * from the article's number, so equal counts give equal bytes. A small helper wraps contents in a
 * tag, and nested elements come from feeding its result back into it. A count of zero or less
 * leaves a root element without articles.
 */
#pragma once

#include <QByteArray>

/// The catalogue of a download: articles with 5 variants, 3 price rows, 2 categories and a further picture each.
inline QByteArray getXMLCatalogo(int articoli)
{
    // Nothing is escaped here, so a text with a bare < or & would break the XML.
    const auto elemento = [](const char *nome, const QByteArray &contenuto) {
        return QByteArray("<") + nome + ">" + contenuto + "</" + nome + ">";
    };
    static constexpr const char *COLORI[] = {"Bianco", "Blu", "Nero", "Rosso", "Verde"};
    QByteArray xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<catalogo>\n";
    for (int i = 1; i <= articoli; ++i) {
        const QByteArray numero = QByteArray::number(i);
        // Ids and codes are unique while prices repeat: article 401 has id 1000401, code ART401
        // and price 1.9.
        xml += "<xar>" + elemento("id", QByteArray::number(1'000'000 + i)) + elemento("cod", "ART" + numero)
               + elemento("des", "Maglia in puro cotone, qualit\xC3\xA0 " + numero)
               + elemento("pre", QByteArray::number(i % 400) + ".9") + elemento("imm", "articolo" + numero + ".jpg")
               + elemento("ord", numero) + elemento("sco", "20") + elemento("bar", "80012345" + numero)
               + elemento("dis", QByteArray::number(i % 90)) + elemento("ste", "6") + elemento("um", "PZ")
               + elemento("iva", "22") + elemento("pes", "0.35") + elemento("ca1", "Autunno e inverno")
               + elemento("det", "Lavare a 30 gradi, non candeggiare, stirare a temperatura media.");
        for (const char *listino : {"AL", "PB", "RI"})
            xml += elemento("xli", elemento("cod", listino) + elemento("pre", QByteArray::number(i % 300) + ".5"));
        xml += elemento("xca", elemento("cat", "Reparto " + QByteArray::number(i % 20)) + elemento("liv", "1"))
               + elemento("xca", elemento("cat", "Gruppo " + QByteArray::number(i % 300)) + elemento("liv", "2"))
               + elemento("im2", "articolo" + numero + "_2.jpg");
        for (const char *colore : COLORI) {
            // The bar code ends in the colour's first letter: 80097N for article 7 in Nero.
            xml += elemento("xva", elemento("va1", "M") + elemento("va2", colore) + elemento("dis", "12")
                                       + elemento("bar", "8009" + numero + colore[0]));
        }
        xml += "</xar>\n";
    }
    return xml + "</catalogo>\n";
}
