#include "objects/articoli/Variante.h"

#include "objects/articoli/DisponibilitaXML.h"

const Tabella &Variante::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Variante::m_idArticolo>("articolo", "VARCHAR(50)"),
        colonna<&Variante::m_variante1>("variante1", "VARCHAR(255)", "va1"),
        colonna<&Variante::m_variante2>("variante2", "VARCHAR(255)", "va2"),
        colonna<&Variante::m_barcode>("barcode", "VARCHAR(50)", "bar"),
        colonna<&Variante::m_immagine>("immagine", "VARCHAR(255)", "imm"),
        colonna<&Variante::m_disponibilita>("disponibilita", "FLOAT"),
        colonna<&Variante::m_prezzo>("prezzo", "FLOAT", "pre"),
        colonna<&Variante::m_variante3>("variante3", "VARCHAR(255)", "va3"),
        colonna<&Variante::m_variante4>("variante4", "VARCHAR(255)", "va4"),
        colonna<&Variante::m_variante5>("variante5", "VARCHAR(255)", "va5"),
        colonna<&Variante::m_variante6>("variante6", "VARCHAR(255)", "va6"),
        colonna<&Variante::m_listini>("listini", "VARCHAR(255)", "lis"),
        colonna<&Variante::m_numerico1>("numerico1", "FLOAT", "nu1"),
        colonna<&Variante::m_numerico2>("numerico2", "FLOAT", "nu2"),
        colonna<&Variante::m_step>("step", "FLOAT", "ste"),
    };
    static const Tabella tabella{"varianti", colonne};
    return tabella;
}

void Variante::getFromXML(const ElementoXML &xml)
{
    tabella().leggi(*this, xml);
    leggiDisponibilita(*this, xml);
    setModificato(true);
}

double Variante::getStepValido()
{
    if (m_step == 0)
        m_step = 1;
    return m_step;
}
