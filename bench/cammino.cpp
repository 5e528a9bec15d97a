// Random walks through order entry, with Updates, logins, other document types and midnight in between. Each walk is
// gone twice: once as a user goes it, and once with all that the application keeps in memory emptied after every step.
// Every tile, line and total must be the same.
//   misura_cammino [SECONDS [SEED]]
// The walks have the seeds SEED, SEED + 1 and so on; with 0 seconds one is gone again alone, and all that is
// seen is printed. It fails at a difference, and then prints the fewest steps and settings that still lead there.
#include "CasaProva.h"
#include "ImmissioneProva.h"
#include "cammino/Passi.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "views/PopupProva.h"

#include <QDeadlineTimer>
#include <QGuiApplication>

namespace {
// One step with its two random numbers, whose meaning is up to the step. It only points into the
// table of steps and doesn't own its entry.
struct Mossa
{
    const Passo *passo;
    quint32 a, b;

    QString getTesto() const { return u"%1 %2 %3"_s.arg(QLatin1StringView(passo->nome)).arg(a).arg(b); }
};

// All that is needed to go a walk again. Steps and settings are kept as lists beside the seed, so
// that they can be shortened while the company made from the seed stays the same.
struct Cammino
{
    quint32 seme;
    QStringList impostazioni;
    QList<Mossa> mosse;
};

// Draws 25 steps from the seed alone. Any change to the table of steps, its order or its weights
// gives the same seed another walk.
Cammino inventa(quint32 seme)
{
    QRandomGenerator caso(seme);
    Cammino cammino{seme, AziendaCasuale::getImpostazioni(seme), {}};
    QList<const Passo *> sorte;
    // A step goes into the pot as many times as its weight says: one with volte 3 is drawn three
    // times as often as one with 1.
    for (const Passo &passo : passi::TUTTI)
        sorte.append(QList<const Passo *>(passo.volte, &passo));
    // Within braces the draws run from left to right, so step, a and b come from the generator in
    // a fixed order.
    for (int i = 0; i < 25; ++i)
        cammino.mosse.append({sorte[caso.bounded(int(sorte.size()))], caso.bounded(1U << 16), caso.bounded(1U << 16)});
    return cammino;
}

/// What the agent sees.
QStringList guarda()
{
    // Each value has its name before it, so that a differing line tells which one is meant.
    static const QString TESSERA =
        u"[code] pref [pref] preu [preu] prdl [prdl] prva [prva] prev [prev] pres [pres] pric [pric] priu [priu] "
        "prle [prle] lisq [lisq] offr [offr] qtyr [qtyr] qtyu [qtyu] step [step] avai [avai] aliq [aliq] cam1 [cam1]"_s;
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    if (ordine)
        passi::mostraTotali(*ordine);
    QStringList visto;
    for (const auto &tessera : Agente::getTessere()) {
        visto.append(GestoreDescrizioni::interpreta(TESSERA, tessera.get()) + u' '
                     + HelperDisponibilita::getColore(*tessera));
        // The add-to-order tags and the list of orderable units below refer to the current tile,
        // so it has to be set before they are read.
        AggiuntaOrdine::setImageDescriptorCorrente(tessera, Definizioni::ORIGINE_ORDINA_ARTICOLO);
        visto.last() += GestoreDescrizioni::interpreta(u" aopl [aopl] aopm [aopm] aops [aops]"_s, tessera.get());
        for (const auto &unita : AggiuntaOrdine::getArticoliOrdinabiliCorrenti())
            visto.last() += u" unit %1 %2"_s.arg(unita->getVariante1()).arg(unita->getDisponibilita());
    }
    if (!ordine)
        return visto;
    QStringList righe;
    for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRigheTutte(false)) {
        righe.append(
            u"line %1/%2 %3+%4 at %5 %6 %7 VAT %8 list %9"_s.arg(riga->getCodiceArticolo(), riga->getVariante1())
                .arg(riga->getQuantita())
                .arg(riga->getQuantitaOmaggio())
                .arg(riga->getPrezzo())
                .arg(riga->getSconti())
                .arg(riga->getPrezzoUnitarioScontato())
                .arg(riga->getAliquotaIva())
                .arg(riga->getListino()));
    }
    // Sorted, so that the mere order of the lines doesn't count as a difference. The totals are
    // added afterwards and stay at the end.
    righe.sort();
    return visto + righe
           + QStringList{u"order %1 %2 list %3 payment %4 %5% %6 shipping %7 %8 total %9"_s
                             .arg(ordine->getTipoDocumento(), ordine->getStato(), Ordini::getCodiceListinoCorrente(),
                                  ordine->getTipoPagamento())
                             .arg(ordine->getScontoPercentuale())
                             .arg(ordine->getScontoImporto())
                             .arg(ordine->getSpedizione())
                             .arg(ordine->getSpeseSpedizione())
                             .arg(ordine->getTotaleIvato()),
                         u"goods %1 %2 %3 pieces %4"_s.arg(ordine->getTotaleListino())
                             .arg(ordine->getTotaleScontato())
                             .arg(ordine->getTotaleImponibile())
                             .arg(ordine->getTotalePezzi())};
}

/// All that can be worked out again. An order that is open at midnight keeps the offers that it was promised.
void svuota(bool isNuovoGiorno)
{
    for (const uint motivo : {PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE, PreferenzeStatiche::MOTIVO_SYNC})
        PreferenzeStatiche::inizializza(motivo);
    HelperDisponibilita::azzeraOrdinati();
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    // The cache is spared in one case only, an open order on a new day. Without an order, or on
    // the same day, it is emptied.
    if (!ordine || !isNuovoGiorno)
        Articoli::svuotaCache(true);
    // Comes last, so that the order is worked out from what was read afresh and not from what was
    // just thrown away.
    if (ordine)
        ordine->ricalcola(ordine->isCompletatoSalvato(), true);
}

/// What he sees after each step.
QList<QStringList> percorri(const Cammino &cammino, bool isSvuota)
{
    // Each walk has a bridge of its own, so no message of the walk before shows up in this one.
    const auto ponte = std::make_shared<ImmissioneProva::Ponte>();
    PonteGUI::setInstance(ponte);
    Agente agente(cammino.seme);
    agente.accedi(cammino.impostazioni.join(u' '));
    agente.aggiorna(0);
    QList<QStringList> viste;
    for (const Mossa &mossa : cammino.mosse) {
        QString rifiuto;
        try {
            // A step that needs an order gets one when none is open, for a customer chosen by a.
            // So a walk can still be gone after sfronda() took out the step that had opened it.
            if (mossa.passo->isInOrdine && !Ordini::getOrdine()) {
                Ordini::nuovoOrdine({});
                Ordini::setCliente(*Agente::getCliente(mossa.a));
            }
            mossa.passo->fai(agente, mossa.a, mossa.b);
        } catch (const std::exception &errore) {
            // A refused step doesn't end the walk. Its message becomes part of the view, so both
            // runs have to refuse in the same way.
            rifiuto = Errore::da(errore).messaggio();
        }
        // Between the step and the look at its result: this is the one point where the two runs
        // differ.
        if (isSvuota)
            svuota(QDate::currentDate() != agente.oggi);
        // Emptied while reading, so that each view holds only the messages since the last one.
        const QStringList detti = std::exchange(ponte->mostrati, {}) + leggiPopup();
        viste.append(guarda() + QStringList{"said "_L1 + rifiuto + u' ' + detti.join(u' ')});
    }
    return viste;
}

void mostra(const Cammino &cammino)
{
    printf("%s\n", qPrintable(cammino.impostazioni.join(u' ')));
    for (qsizetype i = 0; const QStringList &vista : percorri(cammino, false))
        printf("%s\n    %s\n", qPrintable(cammino.mosse[i++].getTesto()), qPrintable(vista.join("\n    "_L1)));
}

/// The first difference, "" for none.
QString confronta(const Cammino &cammino)
{
    // Both runs give one view for each step, so the same index means the same step in both.
    const QList<QStringList> usate = percorri(cammino, false), fresche = percorri(cammino, true);
    for (qsizetype i = 0; i < usate.size(); ++i) {
        if (usate[i] == fresche[i])
            continue;
        // This heading alone makes the result non-empty, so views that differ only in how often or
        // where a line stands count too, though no line is listed for them.
        QString testo = u"after "_s + cammino.mosse[i].getTesto();
        for (const QString &riga : usate[i])
            testo += fresche[i].contains(riga) ? u""_s : "\n    seen   "_L1 + riga;
        for (const QString &riga : fresche[i])
            testo += usate[i].contains(riga) ? u""_s : "\n    afresh "_L1 + riga;
        return testo;
    }
    return {};
}

/// Leaves out what isn't needed for a difference.
template<class Elenco>
void sfronda(Cammino &cammino, Elenco Cammino::*quale, qsizetype primo)
{
    // Tries to take out blocks, first of half the list, then ever smaller ones down to single
    // entries: 25 steps are tried in blocks of 12, 6, 3 and 1.
    for (qsizetype quanti = (cammino.*quale).size() / 2; quanti > 0; quanti /= 2) {
        // From the end backwards, so a block that was taken out doesn't shift those still to be
        // tried. Entries before primo are never touched.
        for (qsizetype i = (cammino.*quale).size() - quanti; i >= primo; i -= quanti) {
            Cammino corto = cammino;
            (corto.*quale).remove(i, quanti);
            // Any difference will do, not just the one found first. Each try goes the whole walk
            // twice.
            if (!confronta(corto).isEmpty())
                cammino = corto;
        }
    }
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    // Line by line, so that a difference is seen at once even when the output goes to a file or a
    // pipe.
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    quint32 seme = argc > 2 ? argomenti.at(2).toUInt() : QRandomGenerator::global()->bounded(1'000'000);
    int cammini = 0, diversi = 0;
    // With 0 the deadline is over from the start, and the loop, which tests it at its end, still
    // goes one walk.
    const QDeadlineTimer fine(argomenti.value(1, u"600"_s).toInt() * 1000);
    do {
        Cammino cammino = inventa(seme);
        if (argomenti.value(1) == "0"_L1)
            mostra(cammino);
        if (!confronta(cammino).isEmpty()) {
            ++diversi;
            sfronda(cammino, &Cammino::mosse, 0);
            // Starts at 1 because entry 0 is the block of settings that every walk has. For the
            // same reason the line printed below leaves it out.
            sfronda(cammino, &Cammino::impostazioni, 1);
            printf("seed %u: %s\n", seme, qPrintable(cammino.impostazioni.mid(1).join(u' ')));
            for (const Mossa &mossa : std::as_const(cammino.mosse))
                printf("  %s\n", qPrintable(mossa.getTesto()));
            // Compared once more, because the shortened walk may differ at another step or in
            // other lines than the full one.
            printf("  %s\n", qPrintable(confronta(cammino)));
        }
        ++cammini;
        ++seme;
    } while (!fine.hasExpired());
    printf("%d walks, %d with a difference\n", cammini, diversi);
    // The exit status is 1 as soon as one walk showed a difference.
    return diversi > 0;
}
