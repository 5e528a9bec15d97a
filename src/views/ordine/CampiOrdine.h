#pragma once

#include "views/modulo/VoceModulo.h"

#include <span>

/// The fields of the order form: which there are for the open order, and what each shows and stores.
class CampiOrdine
{
public:
    CHIAVE_COME(CLIENTE, "cliente");
    CHIAVE_COME(SEDE, "sede");
    CHIAVE_COME(AZIENDA, "azienda");
    CHIAVE_COME(SOSPESO, "sospeso");
    CHIAVE_COME(TIPO_DOCUMENTO, "textTipoDocumento");
    CHIAVE_COME(NUMERO, "numero");
    CHIAVE_COME(DATA_ORDINE, "dataOrdine");
    CHIAVE_COME(DATA_FINE, "dataFine");
    CHIAVE_COME(LISTINO, "listino");
    CHIAVE_COME(SCONTO_PERCENTUALE, "scontoPercentuale");
    CHIAVE_COME(SCONTO_IMPORTO, "scontoImporto");
    CHIAVE_COME(PAGAMENTO, "pagamento");
    CHIAVE_COME(SPESE_PAGAMENTO, "spesePagamento");
    CHIAVE_COME(ACCONTO, "accontoRicevuto");
    CHIAVE_COME(SOSPESO_ACCONTO, "sospesoAcconto");
    CHIAVE_COME(SCONTO_PREDEFINITO, "scontoPredefinito");
    CHIAVE_COME(SOSTITUISCI_SCONTO, "buttonSostituisciSconto");
    CHIAVE_COME(MARGINE, "margine");
    CHIAVE_COME(DATA_CONSEGNA, "dataConsegna");
    CHIAVE_COME(LUOGO_CONSEGNA, "luogoConsegna");
    CHIAVE_COME(SPEDIZIONE, "spedizione");
    CHIAVE_COME(SPESE_SPEDIZIONE, "speseSpedizione");
    CHIAVE_COME(CAMPO_, "campo"); ///< and a number from 1 to CAMPI_LIBERI
    CHIAVE_COME(NOTA, "notaOrdine");
    CHIAVE_COME(REINVIA, "reinvia");
    CHIAVE_COME(STEP_NUMERICO, "stepnumerico");
    static constexpr int CAMPI_LIBERI = 4;

    /// The customer's group comes first.
    static std::span<const VoceModulo> getScheda();
    /// The list of the company from which a free field is picked; "" when it is typed.
    static QString getTabellaGenerica(int campo);
    /// With its weekday, where the settings want it; "" for no date.
    static QString getDataString(qint64 data);
};
