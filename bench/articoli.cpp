// A download of 20,000 articles with their variants, prices, categories and pictures: read and saved, saved again
// unchanged, and half of them deleted. Beside each figure that of the bare parser and bare SQLite.
#include "CasaProva.h"
#include "Nudo.h"
#include "XMLCatalogo.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
constexpr int ARTICOLI = 20'000;
constexpr int ARTICOLI_PER_FETTA = 100;

double getMillisecondi(const std::function<void()> &lavoro)
{
    QElapsedTimer orologio;
    orologio.start();
    lavoro();
    return double(orologio.nsecsElapsed()) / 1e6;
}

/// A figure of /proc/self/status in MB.
double getMemoria(const QByteArray &nome)
{
    QFile stato(u"/proc/self/status"_s);
    if (!stato.open(QIODevice::ReadOnly))
        return 0;
    const QByteArray testo = stato.readAll();
    const qsizetype inizio = testo.indexOf(nome) + nome.size() + 1;
    return testo.mid(inizio, testo.indexOf("kB", inizio) - inizio).trimmed().toDouble() / 1024;
}

void scarica(const QString &file)
{
    const DocumentoXML documento = HelperXML::getXMLdaFileSincrono(file);
    const QList<ElementoXML> elementi = HelperXML::getListaElementi2(documento->document_element(), Articolo::XML_ROOT);
    Transazioni::Cammino cammino(ResolverGenerico::getInstance().getTransazioni());
    for (qsizetype i = 0; i < elementi.size();) {
        const Transazioni::Fetta fetta(cammino);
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
    std::optional<Transazioni::Punto> punto(std::in_place, resolver.getTransazioni());
    for (const std::shared_ptr<Articolo> &articolo : articoli)
        articolo->elimina();
    punto->conferma();
}

void stampa(int giro, const char *lavoro, double nostro, const char *altro, double termine)
{
    std::printf("%d. %-22s %6.0f ms, %s %6.0f ms (x%.2f)\n", giro, lavoro, nostro, altro, termine, nostro / termine);
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva cartella;
    const QCoreApplication applicazione(argc, argv);
    const QString file = cartella.filePath(u"catalogo.xml"_s);
    {
        const QByteArray xml = getXMLCatalogo(ARTICOLI);
        HelperFile::scriviByteSuFile(file, xml);
        std::printf("%d articles, %.0f MB of XML\n", ARTICOLI, double(xml.size()) / 1e6);
    }
    PreferenzeStatiche::isVariantiTabella = true;
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();

    for (int giro = 1; giro <= 3; ++giro) {
        resolver.inizializza();
        QStringList schema{u"PRAGMA page_size = 1024"_s, u"PRAGMA cache_size = -16384"_s};
        schema += resolver.getValoriCampoQuery(u"SELECT sql FROM sqlite_master WHERE sql IS NOT NULL"_s);

        const double memoria = getMemoria("VmRSS");
        const double prima = getMillisecondi([&] { scarica(file); });
        const double picco = getMemoria("VmHWM") - memoria;
        const double seconda = getMillisecondi([&] { scarica(file); });
        const double eliminazione = getMillisecondi(eliminaMeta);

        Nudo nudo(cartella.filePath(u"nudo.sqlite"_s), schema);
        const double nudoPrima = getMillisecondi([&] { nudo.scarica(file); });
        const double nudoEliminazione = getMillisecondi([&] { nudo.eliminaMeta(); });

        if (giro == 1) // later peaks hide behind this one
            std::printf("peak of memory %.0f MB above the start, the XML file included\n", picco);
        stampa(giro, "read and saved", prima, "bare", nudoPrima);
        stampa(giro, "saved again unchanged", seconda, "the first time", prima);
        stampa(giro, "half of them deleted", eliminazione, "bare", nudoEliminazione);
        resolver.eliminaDatabase();
        QFile::remove(cartella.filePath(u"nudo.sqlite"_s));
    }
}
