#pragma once

#include "common/preferenze/Chiave.h"

/// The names of a customer's fields outside the database: in XML, in JSON, as keys of the list's order, and as the
/// lists of values that the company offers for them.
struct TagSoggetto
{
    // Elements
    static constexpr const char *XML_ROOT = "xs";
    static constexpr const char *XML_SEDEAGGIUNTIVA = "xsa";
    static constexpr const char *XML_ROOT_NEW = "xsnew"; ///< in export templates: only for a customer without a code

    // Fields
    CHIAVE_COME(XML_CODICE, "cod");
    CHIAVE_COME(XML_DENOMINAZIONE, "den");
    CHIAVE_COME(XML_INDIRIZZO, "ind");
    CHIAVE_COME(XML_COMUNE, "com");
    CHIAVE_COME(XML_CODICEFISCALE, "cf");
    CHIAVE_COME(XML_PARTITAIVA, "pi");
    CHIAVE_COME(XML_TELEFONO, "tel");
    CHIAVE_COME(XML_FAX, "fax");
    CHIAVE_COME(XML_CELLULARE, "cel");
    CHIAVE_COME(XML_EMAIL, "ema");
    CHIAVE_COME(XML_PEC, "pec");
    CHIAVE_COME(XML_PAGAMENTO, "pag");
    CHIAVE_COME(XML_BANCA, "ban");
    CHIAVE_COME(XML_IBAN, "iba");
    CHIAVE_COME(XML_CAP, "cap");
    CHIAVE_COME(XML_PROVINCIA, "pro");
    CHIAVE_COME(XML_CHIUSURA, "chi");
    CHIAVE_COME(XML_LISTINO, "lis");
    CHIAVE_COME(XML_FIDOMAX, "fid");
    CHIAVE_COME(XML_SCOPERTO, "scp");
    CHIAVE_COME(XML_AGENTE, "age");
    CHIAVE_COME(XML_TIPO, "tip");
    CHIAVE_COME(XML_NAZIONE, "naz");
    CHIAVE_COME(XML_NOTE, "not");
    CHIAVE_COME(XML_COORDINATE, "coo");
    CHIAVE_COME(XML_GRUPPO, "gru");
    CHIAVE_COME(XML_DATAVISITA, "dav");
    CHIAVE_COME(XML_INTERVALLOVISITA, "inv");
    CHIAVE_COME(XML_SCONTI, "scs");
    CHIAVE_COME(XML_SCONTO, "sco");
    CHIAVE_COME(XML_NASCOSTO, "nas");
    CHIAVE_COME(XML_CODICEFATTURA, "cfa");
    CHIAVE_COME(XML_ALIQUOTA, "iva");
    CHIAVE_COME(XML_STATISTICHE_STRINGA, "stat");
    CHIAVE_COME(XML_CAMPO1, "ca1");
    CHIAVE_COME(XML_CAMPO2, "ca2");
    CHIAVE_COME(XML_CAMPO3, "ca3");
    CHIAVE_COME(XML_BLOCCATO, "blo");
};
