#include "objects/articoli/OrdinazioneArticolo.h"

void OrdinazioneArticolo::getFromRS(const Riga &riga)
{
    static constexpr const char *COLONNE[] = {"variante1", "variante2", "variante3",
                                              "variante4", "variante5", "variante6"};
    m_idArticolo = riga.getTesto("articolo");
    m_quantita = riga.getNumero("quantita");
    std::transform(std::begin(COLONNE), std::end(COLONNE), m_varianti.begin(),
                   [&](const char *colonna) { return riga.getTesto(colonna); });
}
