// A million tags rendered as the rows of a customer list are. Beside them, the same texts joined by hand.
#include "Misura.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"

#include <QCoreApplication>
#include <QElapsedTimer>

using namespace Qt::StringLiterals;

namespace {
constexpr int TAG = 1'000'000;

/// Milliseconds for a million tags, the best of five runs.
template<typename Lavoro>
double misura(int tagPerTesto, Lavoro lavoro)
{
    // Higher than a run can take, so the first run replaces it.
    double migliore = 1e9;
    // The summed lengths make use of the texts, so the work can't be optimised away. If they were
    // all empty the result is 0 instead of a time.
    qsizetype lunghezza = 0;
    for (int prova = 0; prova < 5; ++prova) {
        QElapsedTimer orologio;
        orologio.start();
        // With two tags in a text 500,000 texts are made, with one a million: the number of tags
        // stays the same.
        for (int i = 0; i < TAG / tagPerTesto; ++i)
            lunghezza += lavoro().size();
        migliore = std::min(migliore, getMillisecondi(orologio));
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

    // The explicit QString has the text built inside the timed call, even where + gives only an
    // unevaluated expression.
    const double aMano =
        misura(2, [&cliente] { return QString(cliente.getIndirizzo() + " - "_L1 + cliente.getComune()); });
    // The number must be that of the tags in the template beside it, as misura divides by it.
    const std::tuple<const char *, int, QString> modelli[] = {
        {"1,000,000 tags of a row's second line", 2, u"[indi] - [citt]"_s},
        {"  cut and filled", 2, u"[deno;limit=30] [code;limitf=6;limitv=0;limitr=1]"_s},
        {"  a pattern each", 1, u"[deno;regexs=(.+);regexr= ($1);regexend]"_s},
    };
    for (const auto &[nome, tag, modello] : modelli) {
        const auto interpreta = [&cliente, &modello = modello] {
            return GestoreDescrizioni::interpreta(modello, &cliente);
        };
        Cifra(nome, misura(tag, interpreta)).accanto("joined by hand", aMano);
    }
}
