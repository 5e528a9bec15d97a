#include "objects/prezzi/Sconto.h"

#include "common/HelperNumber.h"
#include "common/file/HelperXML.h"
#include "control/prezzi/HelperSconto.h"

namespace {
/// Older databases have it filled. A row without such a value can be compared with a rule.
constexpr Colonna getScontoNumerico()
{
    Colonna sconto = colonnaDisusata("sconto", "FLOAT");
    sconto.isUguale = [](const DBObject &, const Riga &riga, int indice) { return riga.getNumero(indice) == 0; };
    return sconto;
}
} // namespace

const Tabella &Sconto::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Sconto::m_soggetto>("soggetto", "BIGINT"),
        colonna<&Sconto::m_categoria>("categoria", "VARCHAR(50)", "cat"),
        colonna<&Sconto::m_livello>("livello", "SMALLINT", "liv"),
        getScontoNumerico(),
        colonna<&Sconto::m_articolo>("articolo", "VARCHAR(50)", "art"),
        colonna<&Sconto::m_dataInizio>("datainizio", "BIGINT", "dai"),
        colonna<&Sconto::m_dataFine>("datafine", "BIGINT", "daf"),
        colonna<&Sconto::m_minimo>("minimo", "FLOAT", "qti"),
        colonna<&Sconto::m_massimo>("massimo", "FLOAT", "qtf"),
        colonna<&Sconto::m_prezzo>("prezzo", "FLOAT", "pre"),
        colonna<&Sconto::m_sconti>("sconti", "VARCHAR(50)", "scs"),
        colonna<&Sconto::m_isFisso>("fisso", "SMALLINT", "fix"),
        colonna<&Sconto::m_tipoInterno>("tipo", "VARCHAR(2)", "tip"),
        colonna<&Sconto::m_note>("note", "VARCHAR(10000)", "not"),
        colonna<&Sconto::m_gruppo>("gruppo", "VARCHAR(50)", "gru"),
    };
    static const Tabella tabella{"sconti", colonne};
    return tabella;
}

void Sconto::getFromRS(const Riga &riga)
{
    DBObject::getFromRS(riga);
    m_soggetto = getRiferimento(m_soggetto);
    if (m_sconti.isEmpty())
        setSconto(riga.getNumero("sconto"));
}

void Sconto::getFromXML(const ElementoXML &xml)
{
    DBObject::getFromXML(xml);
    if (m_sconti.isEmpty())
        setSconto(HelperXML::getNumber(xml, "sco"));
}

std::shared_ptr<Sconto> Sconto::getClone() const
{
    auto clone = std::make_shared<Sconto>(*this);
    static_cast<DBObject &>(*clone) = DBObject();
    return clone;
}

void Sconto::setSconto(double percentuale)
{
    m_sconti = HelperNumber::getTesto(percentuale);
}

double Sconto::getScontoLegacy() const
{
    return HelperSconto::getSconto(m_sconti);
}
