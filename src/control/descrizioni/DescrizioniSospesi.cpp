#include "control/descrizioni/DescrizioniSospesi.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/ValoriTag.h"
#include "objects/clienti/Sospeso.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace tagSospeso {
using namespace ValoriTag;

/// What of a commission is still owed to the agent.
template<auto Dovuto>
QString daPagare(const Sospeso &provvigione)
{
    return TOTALE(qMax(0.0, (provvigione.*Dovuto)() - provvigione.getPagato()));
}

QString getScadenzaScritta(const Sospeso &sospeso)
{
    const qint64 scadenza = sospeso.getDataScadenzaForzata();
    return scadenza == 0 ? M::m(MCatalogo::NO) : HelperDate::getDMYnumerico(scadenza);
}

QString getScaduto(const Sospeso &sospeso, const Tag &tag)
{
    return sospeso.getDataScadenza() < QDateTime::currentMSecsSinceEpoch() ? tag.filtra(TOTALE(sospeso.getSaldo()))
                                                                           : u"0"_s;
}

/// One search in an index: cheaper than a cache that downloads would have to keep right.
QString getCliente(const Sospeso &provvigione)
{
    const QString &codice = provvigione.getIdSoggettoProvvigione();
    if (codice.isEmpty())
        return u""_s;
    return ResolverGenerico::getInstance()
        .getValoriCampoQuery(
            u"SELECT IFNULL(denominazione, '') FROM soggetti WHERE codice = ? ORDER BY rowid LIMIT 1"_s, {codice})
        .value(0, u""_s);
}

const TabellaTag<Sospeso> &tabella()
{
    using S = Sospeso;
    static const TabellaTag<Sospeso> tabella(
        {
            {u"desc", &valore<&S::getRiferimento>},
            {u"dare", &valore<&S::getImporto, TOTALE>},
            {u"aver", &valore<&S::getAcconto, TOTALE>},
            {u"sald", &valore<&S::getSaldo, TOTALE>},
            {u"scad", &getScaduto},
            {u"datd", &valore<&S::getDataDocumento, &HelperDate::getDMY>},
            {u"datn", &valore<&S::getDataDocumento, DATA>},
            {u"dats", &valore<&S::getDataScadenza, &HelperDate::getDMY>},
            {u"datt", &valore<&S::getDataScadenza, DATA>},
            {u"datm", &getScadenzaScritta},

            // Commissions
            {u"deno", &getCliente},
            {u"impo", &valore<&S::getImponibile, TOTALE>},
            {u"totd", &valore<&S::getTotaleDocumento, TOTALE>},
            {u"paga", &valore<&S::getPagato, TOTALE>},
            {u"prom", &daPagare<&S::getAcconto>},
            {u"prov", &daPagare<&S::getImporto>},
        },
        &TabellaTag<Sospeso>::svuota);
    return tabella;
}
} // namespace tagSospeso

QString DescrizioniSospesi::rendi(const QString &modello, const Sospeso &sospeso)
{
    return tagSospeso::tabella().rendi(modello, sospeso);
}

QString DescrizioniSospesi::interpretaProvvigioniTotali(double totale, double maturate, double imponibile,
                                                        double documenti, double daIncassare)
{
    QString testo = P::descrizioneProvvigioniTotali;
    testo.replace("[curr]"_L1, P::valuta);
    const std::pair<QLatin1StringView, double> importi[] = {{"[dare]"_L1, totale},
                                                            {"[aver]"_L1, maturate},
                                                            {"[impo]"_L1, imponibile},
                                                            {"[totd]"_L1, documenti},
                                                            {"[inca]"_L1, daIncassare}};
    for (const auto &[segnaposto, importo] : importi)
        testo = HelperString::rimpiazzaPrimo(testo, segnaposto, HelperNumber::rappresentaTotale(importo));
    return testo;
}
