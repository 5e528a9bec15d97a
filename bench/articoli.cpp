// A download of 20,000 articles with their variants, prices, categories and pictures: read and saved, saved again
// unchanged, and half of them deleted. Beside each figure that of the bare parser and bare SQLite.
#include "CasaProva.h"
#include "Misura.h"
#include "Nudo.h"
#include "XMLCatalogo.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"

#include <QCoreApplication>
#include <QFileInfo>

using namespace Qt::StringLiterals;

namespace {
// The label of the first figure in main() spells this number out, so the two have to change
// together.
constexpr int ARTICOLI = 20'000;
constexpr int ARTICOLI_PER_FETTA = 100;

// Serves both downloads: in the first, articles whose code is still unknown are made new, in the
// second they are found by their code and filled again from the same element.
void scarica(const QString &file)
{
    const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file);
    const QList<ElementoXML> elementi = HelperXML::getListaElementi2(documento->document_element(), Articolo::XML_ROOT);
    Transazioni::Cammino cammino(ResolverGenerico::getInstance().getTransazioni());
    // The header doesn't advance i, the inner loop does. Each turn has a Fetta of its own, which
    // ends with the turn: 20,000 articles make 200 of them.
    for (qsizetype i = 0; i < elementi.size();) {
        const Transazioni::Fetta fetta(cammino);
        // The minimum cuts the last slice short: 250 elements would end at 100, 200 and 250.
        for (const qsizetype fine = std::min(i + ARTICOLI_PER_FETTA, elementi.size()); i < fine; ++i) {
            auto articolo = Articolo::getArticoloCodice(HelperXML::getString(elementi[i], Articolo::XML_CODICE));
            if (!articolo)
                articolo = std::make_shared<Articolo>();
            articolo->getFromXML(elementi[i]);
            articolo->salva();
        }
    }
    cammino.conferma();
}

void eliminaMeta()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const ListaDi<Articolo> articoli = resolver.getLista<Articolo>(u"SELECT * FROM articoli WHERE id % 2 = 0"_s);
    // One Punto spans all the deletions and is confirmed after the last one.
    std::optional<Transazioni::Punto> punto(std::in_place, resolver.getTransazioni());
    for (const std::shared_ptr<Articolo> &articolo : articoli)
        articolo->elimina();
    punto->conferma();
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva cartella;
    const QCoreApplication applicazione(argc, argv);
    const QString file = cartella.filePath(u"catalogo.xml"_s);
    HelperFile::scriviByteSuFile(file, getXMLCatalogo(ARTICOLI));
    PreferenzeStatiche::isVariantiTabella = true;
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();

    QList<double> prime, seconde, eliminazioni, primeNude, eliminazioniNude;
    double picco = 0;
    // Each round starts from a new database and drops it at the end, so that the first download
    // has to insert every time.
    for (int giro = 1; giro <= 3; ++giro) {
        resolver.inizializza();
        // The bare database gets the application's own tables and indexes. The page size comes
        // first because SQLite can't apply it once tables exist, and the NULLs left out are the
        // indexes that SQLite makes by itself.
        QStringList schema{u"PRAGMA page_size = 1024"_s, u"PRAGMA cache_size = -16384"_s};
        schema += resolver.getValoriCampoQuery(u"SELECT sql FROM sqlite_master WHERE sql IS NOT NULL"_s);

        const double memoria = getMemoria();
        prime += cronometra([&] { scarica(file); });
        if (giro == 1) // later peaks hide behind this one
            picco = getMemoria("VmHWM") - memoria;
        seconde += cronometra([&] { scarica(file); });
        eliminazioni += cronometra(eliminaMeta);

        Nudo nudo(cartella.filePath(u"nudo.sqlite"_s), schema);
        primeNude += cronometra([&] { nudo.scarica(file); });
        eliminazioniNude += cronometra([&] { nudo.eliminaMeta(); });

        resolver.eliminaDatabase();
        QFile::remove(cartella.filePath(u"nudo.sqlite"_s));
    }
    const double prima = getQuantile(prime);
    Cifra("20,000 articles read and saved", prima).accanto("parser and SQLite", getQuantile(primeNude)).entroVolte(2.5);
    Cifra("  again, unchanged", getQuantile(seconde)).accanto("the first time", prima).entroVolte(1);
    Cifra("  half of them deleted", getQuantile(eliminazioni))
        .accanto("SQLite alone", getQuantile(eliminazioniNude))
        .entroVolte(3);
    // The file's size is taken off in millions of bytes: a peak of 250 MB over a file of
    // 60,000,000 bytes counts as 190.
    Cifra("  peak of memory above the XML file", picco - double(QFileInfo(file).size()) / 1e6, "MB").entro(300);
}
