#include "sync/ravik/TabelleRavik.h"

#include "control/scarico/Percorso.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/prezzi/Sconto.h"
#include "sync/ravik/RigaRavik.h"

using namespace Qt::StringLiterals;

namespace {
/// None for a customer that the device does not have.
std::shared_ptr<Sconto> getOfferta(const RigaRavik &riga)
{
    enum { INIZIO = 1, FINE, ARTICOLO = 4, PREZZO, SCONTO, CLIENTE, MINIMO = 10, MASSIMO };
    const auto offerta = std::make_shared<Sconto>();
    if (const QString codice = riga.getTesto(CLIENTE); !codice.isEmpty() && codice != "0"_L1) {
        const ListaDi<Soggetto> clienti = ResolverGenerico::getInstance().getLista<Soggetto>(
            u"SELECT * FROM soggetti WHERE codice = ? ORDER BY rowid DESC LIMIT 1"_s, {codice});
        if (clienti.isEmpty())
            return nullptr;
        offerta->setSoggetto(clienti.first().get());
    }
    offerta->setDataInizio(riga.getDataYMD(INIZIO));
    offerta->setDataFine(riga.getDataYMD(FINE));
    offerta->setArticolo(riga.getTesto(ARTICOLO));
    offerta->setPrezzo(riga.getNumero(PREZZO));
    offerta->setSconto(riga.getNumero(SCONTO));
    offerta->setMinimo(riga.getNumero(MINIMO));
    offerta->setMassimo(riga.getNumero(MASSIMO));
    return offerta;
}

/// A row may name another agent than the one whose file it stands in.
std::shared_ptr<Sospeso> getProvvigione(const RigaRavik &riga, const QString &agente)
{
    enum { CLIENTE, DATA = 2, IMPORTO, DESCRIZIONE = 5, SALDATA, PAGATA, IMPONIBILE, TOTALE, AGENTE };
    const auto provvigione = std::make_shared<Sospeso>();
    const double importo = riga.getNumero(IMPORTO);
    provvigione->setIdSoggettoProvvigione(riga.getTesto(CLIENTE));
    provvigione->setDataDocumento(riga.getDataDMY(DATA));
    provvigione->setImporto(importo);
    provvigione->setRiferimento(riga.getTesto(DESCRIZIONE));
    provvigione->setAcconto(riga.getTesto(SALDATA) == "1"_L1 ? importo : 0);
    provvigione->setPagato(riga.getTesto(PAGATA) == "1"_L1 ? importo : 0);
    provvigione->setImponibile(riga.getNumero(IMPONIBILE));
    provvigione->setTotaleDocumento(riga.getNumero(TOTALE));
    provvigione->setAgente(riga.isVuoto(AGENTE) ? agente : riga.getTesto(AGENTE));
    return provvigione;
}
} // namespace

void TabelleRavik::elaboraOfferte(const QStringList &linee, const ProgressListenerPtr &listener)
{
    listener->info(u"Lettura file offerte"_s);
    const auto offerte = std::make_shared<ListaDi<DBObject>>();
    const auto leggi = [offerte](const RigaRavik &riga) {
        if (const auto offerta = riga.isVuota() ? nullptr : getOfferta(riga))
            offerte->append(offerta);
    };
    const auto annuncia = [listener] {
        if (const uint numero = ResolverGenerico::getInstance().getNumeroOggetti(u"sconti"_s))
            listener->info(u"Eliminazione offerte esistenti (%1)"_s.arg(numero));
    };
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(linee, RigaRavik::contando({u"<Offerte>%1 offerte elaborate su %2"_s, linee.size()}, listener, leggi))
        .poi(annuncia)
        .sostituisci(Sconto::tabella(), u"1"_s, {}, offerte)
        .avvia(listener);
}

void TabelleRavik::elaboraProvvigioni(const QList<FileProvvigioni> &file, const ProgressListenerPtr &listener)
{
    listener->info(u"Lettura file provvigioni"_s);
    if (file.isEmpty())
        return listener->completato();
    QStringList linee, agenti, mancati;
    for (const auto &[agente, sue] : file) {
        if (!sue) {
            mancati += agente;
            continue;
        }
        linee += *sue;
        agenti.insert(agenti.size(), sue->size(), agente);
    }
    const auto provvigioni = std::make_shared<ListaDi<DBObject>>();
    const auto leggi = [=, indice = qsizetype()](const RigaRavik &riga) mutable {
        const std::shared_ptr<Sospeso> provvigione = getProvvigione(riga, agenti.at(indice++));
        if (!riga.isVuota() && !mancati.contains(provvigione->getAgente()))
            provvigioni->append(provvigione);
    };
    const RigaRavik::Conto conto{u"<Provvigioni>%1 provvigioni elaborate su %2"_s, linee.size()};
    Percorso(Percorso::Scrittura::Nessuna)
        .perOgni(linee, RigaRavik::contando(conto, listener, leggi))
        .sostituisci(Sospeso::tabella(),
                     Sospeso::getCondizioneProvvigioni() + u" AND agente IS NOT ?"_s.repeated(mancati.size()), mancati,
                     provvigioni)
        .avvia(listener);
}
