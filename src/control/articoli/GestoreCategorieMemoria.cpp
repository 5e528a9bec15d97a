#include "control/articoli/GestoreCategorieMemoria.h"

#include "objects/catalogo/CategoriaVirtuale.h"

void GestoreCategorieMemoria::svuotaCache(bool)
{
    constexpr int RISPOSTE_TENUTE = 100; // each letter that is typed makes one
    inizializzaCache(RISPOSTE_TENUTE, ElencoArticoli::Memoria::Tutte);
}

QStringList GestoreCategorieMemoria::getValori(const CategoriaVirtuale &categoria) const
{
    CategoriaVirtuale senzaConfronti = categoria;
    senzaConfronti.campoTestualeMaggiore.clear();
    senzaConfronti.campoMaggioreZero.clear();
    return GestoreCategorieSql::getValori(senzaConfronti);
}
