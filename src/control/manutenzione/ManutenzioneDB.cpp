#include "control/manutenzione/ManutenzioneDB.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/GanciCatalogo.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;

void ManutenzioneDB::eliminaArticoliNonOrdinati()
{
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.apriSeChiuso();
    Transazioni::Punto punto(resolver.getTransazioni());
    const QString nonOrdinati = u"NOT EXISTS (SELECT 1 FROM righe WHERE righe.articolo = "_s;
    for (const Tabella *figli :
         {&Categoria::tabella(), &Listino::tabella(), &ImmagineAggiuntiva::tabella(), &Variante::tabella()}) {
        resolver.eseguiQueryUpdate("DELETE FROM "_L1 + figli->nome() + " WHERE "_L1 + nonOrdinati + figli->nome()
                                   + ".articolo)"_L1);
    }
    resolver.eseguiQueryUpdate("DELETE FROM articoli WHERE "_L1 + nonOrdinati + "articoli.id)"_L1);
    punto.conferma();
    GanciCatalogo::get().articoliEliminati();
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_SYNC); // what was read from them is stale
}
