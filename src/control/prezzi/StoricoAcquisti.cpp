#include "control/prezzi/StoricoAcquisti.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

namespace {
ListaDi<StoricoArticolo> getAcquistiGestionale(const ImageDescriptor &articolo, const Soggetto &cliente)
{
    ListaDi<StoricoArticolo> acquisti;
    const auto regole = ResolverGenerico::getInstance().getLista<Sconto>(
        StoricoAcquisti::QUERY_STORICO_DA_SCONTI + u" AND articolo = ? AND soggetto = ? ORDER BY rowid"_s,
        {articolo.getCodice(), cliente.getId()});
    for (const std::shared_ptr<Sconto> &regola : regole) {
        for (const QStringList &campi : StoricoArticolo::getRecord(regola->getNote())) {
            const auto acquisto = std::make_shared<StoricoArticolo>();
            acquisto->setIdArticolo(articolo.getIdArticolo());
            acquisto->setCodiceArticolo(articolo.getCodice());
            acquisto->setNumero(campi[StoricoArticolo::NUMERO]);
            acquisto->setData(HelperDate::getFromYMD(campi[StoricoArticolo::DATA]));
            acquisto->setQuantita(HelperNumber::parse(campi[StoricoArticolo::QUANTITA]));
            acquisto->setPrezzo(HelperNumber::parse(campi[StoricoArticolo::PREZZO]));
            acquisto->setSconti(campi[StoricoArticolo::SCONTI]);
            acquisti.append(acquisto);
        }
    }
    return acquisti;
}
} // namespace

QString StoricoAcquisti::getStoricoArticoliCliente(const Soggetto *cliente)
{
    if (!cliente || !cliente->isSalvato())
        return u""_s;
    return ResolverGenerico::getInstance()
        .getValoriCampoQuery("SELECT DISTINCT articoli.id FROM articoli JOIN ("_L1 + QUERY_STORICO_DA_SCONTI.toString()
                                 + " AND soggetto = ?) AS t ON articoli.codice = t.articolo"_L1,
                             {cliente->getId()})
        .join(u',');
}

ListaDi<StoricoArticolo> StoricoAcquisti::getStoricoArticolo(const ImageDescriptor *articolo)
{
    const std::shared_ptr<Soggetto> cliente = OrdineCorrente::getCliente();
    if (!articolo || !DBObject::isIdValido(articolo->getIdArticolo()) || !cliente)
        return {};
    ListaDi<StoricoArticolo> acquisti;
    if (!Preferenze::getPreferenzaBoolean(Definizioni::STORICO_ARTICOLO_IGNORA_INTERNO)) {
        acquisti = ResolverGenerico::getInstance().getLista<StoricoArticolo>(
            u"SELECT r.*, o.data, o.numeroordine, o.agente, o.stato FROM righe r JOIN ordini o ON r.ordine = o.id"
            " WHERE r.articolo = ? AND o.cliente = ? ORDER BY r.rowid"_s,
            {articolo->getIdArticolo(), cliente->getId()});
    }
    if (PreferenzeStatiche::isStoricoArticoloGestionale && !articolo->getCodice().isEmpty())
        acquisti += getAcquistiGestionale(*articolo, *cliente);
    std::ranges::stable_sort(acquisti, std::greater(), [](const auto &riga) { return riga->getData(); });
    const uint massimo = Preferenze::getPreferenzaUInt(Definizioni::STORICO_ARTICOLO_MAX);
    return massimo > 0 ? acquisti.mid(0, massimo) : acquisti;
}
