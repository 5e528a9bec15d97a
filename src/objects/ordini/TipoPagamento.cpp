#include "objects/ordini/TipoPagamento.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

namespace {
/// The types as a setting writes them: CODE;CODE|description|percentage
ListaDi<TipoPagamento> leggiTipi(const QString &elenco)
{
    ListaDi<TipoPagamento> tipi;
    for (const QString &voce : elenco.split(u';')) {
        const QStringList parti = voce.split(u'|');
        const QString &codice = parti.first();
        if (codice.isEmpty())
            continue;
        const auto tipo = std::make_shared<TipoPagamento>();
        tipo->setCodice(codice);
        tipo->setDescrizione(parti.value(1).isEmpty() ? codice : parti.value(1));
        tipo->setPercentuale(HelperNumber::parse(parti.value(2)));
        tipi.append(tipo);
    }
    return tipi;
}
} // namespace

const Tabella &TipoPagamento::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&TipoPagamento::m_codice>("codice", "VARCHAR(50)", "cod"),
        colonna<&TipoPagamento::m_descrizione>("descrizione", "VARCHAR(255)", "des"),
        colonna<&TipoPagamento::getImportoFisso, &TipoPagamento::setImportoFisso>("importofisso", "FLOAT", "fis"),
        colonna<&TipoPagamento::getPercentuale, &TipoPagamento::setPercentuale>("percentuale", "FLOAT", "per"),
        colonna<&TipoPagamento::m_sconti>("sconti", "VARCHAR(50)", "scs"),
        colonna<&TipoPagamento::m_isBloccato>("bloccato", "SMALLINT", "blo"),
    };
    static const Tabella tabella{"tipipagamenti", colonne};
    return tabella;
}

ListaDi<TipoPagamento> TipoPagamento::getTipiPagamento(bool isFiltraBloccati, const Soggetto *cliente)
{
    ListaDi<TipoPagamento> tipi =
        ResolverGenerico::getInstance().getLista<TipoPagamento>(u"SELECT * FROM tipipagamenti ORDER BY descrizione"_s);
    if (tipi.isEmpty())
        tipi = leggiTipi(PreferenzeStatiche::tipiPagamentoLista);
    if (isFiltraBloccati) {
        const QString proprio = cliente ? cliente->getPagamento() : u""_s;
        tipi.removeIf([&proprio](const std::shared_ptr<TipoPagamento> &tipo) {
            return tipo->isBloccato() && (tipo->getCodice().isEmpty() || tipo->getCodice() != proprio);
        });
    }
    return tipi;
}

std::shared_ptr<TipoPagamento> TipoPagamento::getTipoPagamento(const QString &codice)
{
    const ListaDi<TipoPagamento> tipi = getTipiPagamento();
    const auto trovato = std::ranges::find(tipi, codice, &TipoPagamento::getCodice);
    return trovato == tipi.end() ? nullptr : *trovato;
}

bool TipoPagamento::equals(const DBObject *altro) const
{
    const auto *tipo = dynamic_cast<const TipoPagamento *>(altro);
    return tipo && tipo->getCodice() == getCodice();
}

bool TipoPagamento::isEliminabile() const
{
    return ResolverGenerico::getInstance()
        .getValoriCampoQuery(u"SELECT 1 FROM ordini WHERE tipopagamento = ? LIMIT 1"_s, {m_codice})
        .isEmpty();
}
