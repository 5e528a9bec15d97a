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
        colonna<&Sconto::m_categoria>("categoria", "VARCHAR(50)"),
        colonna<&Sconto::m_livello>("livello", "SMALLINT"),
        getScontoNumerico(),
        colonna<&Sconto::m_articolo>("articolo", "VARCHAR(50)"),
        colonna<&Sconto::m_dataInizio>("datainizio", "BIGINT"),
        colonna<&Sconto::m_dataFine>("datafine", "BIGINT"),
        colonna<&Sconto::m_minimo>("minimo", "FLOAT"),
        colonna<&Sconto::m_massimo>("massimo", "FLOAT"),
        colonna<&Sconto::m_prezzo>("prezzo", "FLOAT"),
        colonna<&Sconto::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&Sconto::m_isFisso>("fisso", "SMALLINT"),
        colonna<&Sconto::m_tipoInterno>("tipo", "VARCHAR(2)"),
        colonna<&Sconto::m_note>("note", "VARCHAR(10000)"),
        colonna<&Sconto::m_gruppo>("gruppo", "VARCHAR(50)"),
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
    m_categoria = HelperXML::getString(xml, "cat");
    m_livello = HelperXML::getInt(xml, "liv");
    m_prezzo = HelperXML::getNumber(xml, "pre");
    m_articolo = HelperXML::getString(xml, "art");
    m_dataInizio = HelperXML::getDate(xml, "dai");
    m_dataFine = HelperXML::getDate(xml, "daf");
    m_sconti = HelperXML::getString(xml, "scs");
    m_minimo = HelperXML::getNumber(xml, "qti");
    m_massimo = HelperXML::getNumber(xml, "qtf");
    if (m_sconti.isEmpty())
        setSconto(HelperXML::getNumber(xml, "sco"));
    m_isFisso = HelperXML::getBoolean(xml, "fix");
    m_tipoInterno = HelperXML::getString(xml, "tip");
    m_note = HelperXML::getString(xml, "not");
    m_gruppo = HelperXML::getString(xml, "gru");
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
