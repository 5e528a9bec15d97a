/*
 * Translates the code of a record type into the name of its table by searching a fixed list.
 */
#include "common/preferenze/Definizioni.h"

#include "common/eccezioni/Errore.h"

QString Definizioni::getTabella(int tipo)
{
    // Two codes may share a table: 202 and 203 both give "articoli".
    static constexpr struct
    {
        int tipo;
        Chiave tabella;
    } tabelle[] = {
        {SOGGETTO, TABELLASOGGETTI},
        {SOGGETTODESCRIPTOR, TABELLASOGGETTI},
        {MODIFICA, TABELLAMODIFICHE},
        {ORDINE, TABELLAORDINI},
        {RIGAORDINE, TABELLARIGHE},
        {ARTICOLO, TABELLAARTICOLI},
        {ARTICOLOORDINABILE, TABELLAARTICOLI},
        {CATEGORIA, TABELLACATEGORIE},
        {LISTINO, TABELLALISTINI},
        {SINCRONIZZAZIONE, TABELLASINCRONIZZAZIONI},
        {IMMAGINEAGGIUNTIVA, TABELLAIMMAGINIAGGIUNTIVE},
        {TIPOPAGAMENTO, TABELLATIPIPAGAMENTI},
        {SPEDIZIONE, TABELLASPEDIZIONI},
        {VARIANTE, TABELLAVARIANTI},
        {SOSPESO, TABELLASOSPESI},
        {VISITA, TABELLAVISITE},
        {SCONTO, TABELLASCONTI},
    };
    for (const auto &voce : tabelle) {
        if (voce.tipo == tipo)
            return voce.tabella;
    }
    // Codes that are declared but not listed end here too, such as AGENTE (212), so a new type
    // with a table needs its entry above.
    throw Errore(QStringLiteral("Tipo non supportato"));
}
