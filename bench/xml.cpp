// Reads 100 MB of articles, first with the bare parser and then with ours: the parse alone, and every field as the
// records read it.
#include "Misura.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"

#include <QElapsedTimer>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {
// Writes a large file of articles and has it read by two sets of functions through the same
// template, misura, so that they differ in nothing but the calls compared. These two lists serve
// for writing and for reading, which keeps the fields the same on both sides. Each reading also
// adds up what it found, and main compares the sums before it keeps the times.
constexpr const char *TESTI[] = {"id",      "codice", "descrizione", "categoria", "marca",  "note",
                                 "barcode", "unita",  "immagine",    "fornitore", "gruppo", "famiglia"};
constexpr const char *NUMERI[] = {"prezzo", "iva", "giacenza", "confezione", "peso", "ts"};

QByteArray getArticoli(qsizetype dimensione)
{
    QByteArray xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<articoli>\n";
    // The size is checked before each article, so the text ends up past dimensione by no more than
    // one article and the closing tag.
    for (int i = 0; xml.size() < dimensione; ++i) {
        const QByteArray numero = QByteArray::number(i);
        xml += "  <articolo>\n";
        // The accent takes two bytes and the ampersand is an entity, so a reader must decode both
        // to get the right length.
        for (const char *nome : TESTI)
            xml += QByteArray("    <") + nome + ">Qualit\xC3\xA0 &amp; misura " + numero + "</" + nome + ">\n";
        for (const char *nome : NUMERI)
            xml += QByteArray("    <") + nome + ">" + numero + ".25</" + nome + ">\n";
        xml += "  </articolo>\n";
    }
    return xml + "</articoli>\n";
}

struct Esito
{
    // A part of totale, for the clock isn't started again after the parse.
    double analisi = 0;
    double totale = 0;
    double somma = 0; ///< what both must find
};

template<class Analizza, class Testo, class Numero>
Esito misura(Analizza analizza, Testo leggiTesto, Numero leggiNumero)
{
    Esito esito;
    QElapsedTimer orologio;
    orologio.start();
    // Held until the end because the elements walked below belong to it.
    const auto documento = analizza();
    esito.analisi = getMillisecondi(orologio);
    for (const ElementoXML &articolo : documento->document_element().children("articolo")) {
        // Article 7 has twelve texts of 18 characters and six numbers of 7.25, so it adds 216 +
        // 43.5 = 259.5.
        for (const char *nome : TESTI)
            esito.somma += double(leggiTesto(articolo, nome).size());
        for (const char *nome : NUMERI)
            esito.somma += leggiNumero(articolo, nome);
    }
    esito.totale = getMillisecondi(orologio);
    return esito;
}
} // namespace

int main()
{
    const QTemporaryDir cartella;
    const QString file = cartella.filePath(u"articoli.xml"_s);
    HelperFile::scriviByteSuFile(file, getArticoli(100'000'000));

    // Loads from the file and not from memory, so that reading the disk is in both figures.
    const auto nudo = [&file] {
        return misura(
            [&file] {
                auto documento = std::make_shared<pugi::xml_document>();
                documento->load_file(file.toUtf8().constData());
                return documento;
            },
            [](const ElementoXML &e, const char *nome) { return QString::fromUtf8(e.child(nome).child_value()); },
            [](const ElementoXML &e, const char *nome) { return e.child(nome).text().as_double(); });
    };
    const auto nostro = [&file] {
        return misura([&file] { return HelperXML::getXMLdaFileSincrono(file); },
                      [](const ElementoXML &e, const char *nome) { return HelperXML::getString(e, nome); },
                      [](const ElementoXML &e, const char *nome) { return HelperXML::getNumber(e, nome); });
    };
    QList<double> analisiNude, analisi, totaliNudi, totali;
    // The two take turns in each round, so that a slower spell of the machine doesn't fall on one
    // alone.
    for (int giro = 1; giro <= 3; ++giro) {
        const Esito a = nudo();
        const Esito b = nostro();
        // An exact comparison works on these doubles: the values are whole numbers and quarters,
        // which add up without rounding at this size. A difference stops the program before any
        // figure is printed.
        if (a.somma != b.somma)
            qFatal("The two read different things");
        analisiNude += a.analisi;
        analisi += b.analisi;
        totaliNudi += a.totale;
        totali += b.totale;
    }
    Cifra("100 MB of XML parsed", getQuantile(analisi))
        .accanto("pugixml alone", getQuantile(analisiNude))
        .entroVolte(1.5);
    // The same three rounds, this time with the walk over all the fields included.
    Cifra("  with every field read", getQuantile(totali))
        .accanto("pugixml alone", getQuantile(totaliNudi))
        .entroVolte(1.5);
}
