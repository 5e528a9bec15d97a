#include "objects/articoli/Variante.h"

#include "objects/articoli/DisponibilitaXML.h"

using namespace Qt::StringLiterals;

const Tabella &Variante::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Variante::m_idArticolo>("articolo", "VARCHAR(50)"),
        colonna<&Variante::m_variante1>("variante1", "VARCHAR(255)"),
        colonna<&Variante::m_variante2>("variante2", "VARCHAR(255)"),
        colonna<&Variante::m_barcode>("barcode", "VARCHAR(50)"),
        colonna<&Variante::m_immagine>("immagine", "VARCHAR(255)"),
        colonna<&Variante::m_disponibilita>("disponibilita", "FLOAT"),
        colonna<&Variante::m_prezzo>("prezzo", "FLOAT"),
        colonna<&Variante::m_variante3>("variante3", "VARCHAR(255)"),
        colonna<&Variante::m_variante4>("variante4", "VARCHAR(255)"),
        colonna<&Variante::m_variante5>("variante5", "VARCHAR(255)"),
        colonna<&Variante::m_variante6>("variante6", "VARCHAR(255)"),
        colonna<&Variante::m_listini>("listini", "VARCHAR(255)"),
        colonna<&Variante::m_numerico1>("numerico1", "FLOAT"),
        colonna<&Variante::m_numerico2>("numerico2", "FLOAT"),
        colonna<&Variante::m_step>("step", "FLOAT"),
    };
    static const Tabella tabella{"varianti", colonne};
    return tabella;
}

void Variante::getFromXML(const ElementoXML &xml)
{
    static constexpr std::pair<const char *, QString Variante::*> TESTI[] = {
        {"bar", &Variante::m_barcode},   {"imm", &Variante::m_immagine},  {"va1", &Variante::m_variante1},
        {"va2", &Variante::m_variante2}, {"va3", &Variante::m_variante3}, {"va4", &Variante::m_variante4},
        {"va5", &Variante::m_variante5}, {"va6", &Variante::m_variante6}, {"lis", &Variante::m_listini},
    };
    for (const auto &[tag, campo] : TESTI)
        this->*campo = HelperXML::getString(xml, tag, u""_s);
    m_numerico1 = HelperXML::getNumber(xml, "nu1");
    m_numerico2 = HelperXML::getNumber(xml, "nu2");
    leggiDisponibilita(*this, xml);
    m_prezzo = HelperXML::getNumber(xml, "pre");
    m_step = HelperXML::getNumber(xml, "ste");
    setModificato(true);
}

double Variante::getStepValido()
{
    if (m_step == 0)
        m_step = 1;
    return m_step;
}
