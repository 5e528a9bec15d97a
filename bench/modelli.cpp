// A million tags rendered as the rows of a customer list are. Beside them, the same texts joined by hand.
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"

#include <QCoreApplication>
#include <QElapsedTimer>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
constexpr int TAG = 1'000'000;

/// Milliseconds for a million tags, the best of five runs.
template<typename Lavoro>
double misura(int tagPerTesto, Lavoro lavoro)
{
    double migliore = 1e9;
    qsizetype lunghezza = 0;
    for (int prova = 0; prova < 5; ++prova) {
        QElapsedTimer orologio;
        orologio.start();
        for (int i = 0; i < TAG / tagPerTesto; ++i)
            lunghezza += lavoro().size();
        migliore = std::min(migliore, double(orologio.nsecsElapsed()) / 1e6);
    }
    return lunghezza > 0 ? migliore : 0;
}
} // namespace

int main(int argc, char **argv)
{
    const QCoreApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza();
    Soggetto cliente;
    cliente.setCodice(u"42"_s);
    cliente.setDenominazione(u"Rossi S.r.l."_s);
    cliente.setIndirizzo(u"Via Giuseppe Garibaldi 12"_s);
    cliente.setComune(u"Napoli"_s);

    const double aMano =
        misura(2, [&cliente] { return QString(cliente.getIndirizzo() + " - "_L1 + cliente.getComune()); });
    std::printf("1,000,000 tags: joined by hand %.0f ms\n", aMano);
    const std::tuple<const char *, int, QString> modelli[] = {
        {"second line of a row", 2, u"[indi] - [citt]"_s},
        {"cut and filled", 2, u"[deno;limit=30] [code;limitf=6;limitv=0;limitr=1]"_s},
        {"a pattern each", 1, u"[deno;regexs=(.+);regexr= ($1);regexend]"_s},
    };
    for (const auto &[nome, tag, modello] : modelli) {
        const double tempo = misura(tag, [&] { return GestoreDescrizioni::interpreta(modello, &cliente); });
        std::printf("  %s %.0f ms (%.1f times)\n", nome, tempo, tempo / aMano);
    }
}
