#pragma once

#include "common/preferenze/Chiave.h"
#include "export/pdf/StampaVirtuale.h"

#include <optional>

/// Which fields of a line the order's PDF prints, and where. The setting PDF_COLONNE followed by a field's name holds
/// x, width and alignment, as in "4,25,L"; an empty one removes the column.
class ColonnePDF
{
public:
    CHIAVE_COME(CODICE, "codice");
    CHIAVE_COME(DESCRIZIONE, "descrizione");
    CHIAVE_COME(BARCODE, "barcode");
    CHIAVE_COME(VARIANTE1, "variante1");
    CHIAVE_COME(VARIANTE2, "variante2");
    CHIAVE_COME(VARIANTE3, "variante3");
    CHIAVE_COME(VARIANTE4, "variante4");
    CHIAVE_COME(VARIANTE5, "variante5");
    CHIAVE_COME(VARIANTE6, "variante6");
    CHIAVE_COME(VARIANTI_TESTO, "variantitesto");
    CHIAVE_COME(CAMPO1, "campo1");
    CHIAVE_COME(CAMPO2, "campo2");
    CHIAVE_COME(CAMPO3, "campo3");
    CHIAVE_COME(UNITADIMISURA, "unitadimisura");
    CHIAVE_COME(UNITADIMISURACONFEZIONI, "unitadimisuraconfezioni");
    CHIAVE_COME(QUANTITA, "quantita");
    CHIAVE_COME(QUANTITACONFEZIONI, "quantitaconfezioni");
    CHIAVE_COME(STEP, "step");
    CHIAVE_COME(PREZZO, "prezzo");
    CHIAVE_COME(PREZZOIVATO, "prezzoivato");
    CHIAVE_COME(PREZZOCONFEZIONI, "prezzoconfezioni");
    CHIAVE_COME(PREZZOSCONTATO, "prezzoscontato");
    CHIAVE_COME(PREZZOSCONTATOIVATO, "prezzoscontatoivato");
    CHIAVE_COME(PREZZOSCONTATOCONFEZIONI, "prezzoscontatoconfezioni");
    CHIAVE_COME(PREZZOTOTALE, "prezzototale");
    CHIAVE_COME(PREZZOTOTALEIVATO, "prezzototaleivato");
    CHIAVE_COME(SCONTO, "sconto");
    CHIAVE_COME(SCONTO1, "sconto1");
    CHIAVE_COME(SCONTO2, "sconto2");
    CHIAVE_COME(SCONTI, "sconti");
    CHIAVE_COME(ALIQUOTA, "aliquota");
    CHIAVE_COME(IVA, "iva");
    CHIAVE_COME(QUANTITAFATTURABILE, "quantitafatturabile");
    CHIAVE_COME(RAPPORTOFATTURABILE, "rapportofatturabile");
    CHIAVE_COME(IMPORTOFATTURABILE, "importofatturabile");
    CHIAVE_COME(LISTINO, "listino");
    CHIAVE_COME(PROVVIGIONE, "provvigione");
    CHIAVE_COME(NOTE, "note");

    struct Colonna
    {
        double x;
        double l;
        StampaVirtuale::Allineamento align;
    };

    /// None for a field that is not printed. The table is read when first needed, and again after every reload of the
    /// settings.
    static std::optional<Colonna> getColonna(QStringView campo);
    static void inizializzaColonne();
};
