#pragma once

#include "common/preferenze/Chiave.h"

/// The settings of the shared helpers, and the codes that the database layer needs.
class DefinizioniCommon
{
public:
    static constexpr int UNDEFINED = -1;
    static constexpr int MODIFICA = 42;
    static constexpr int ELEMENTOCOERENZA = 901;
    CHIAVE_COME(TABELLAMODIFICHE, "modifiche");
    CHIAVE_COME(TABELLAINFORMAZIONI, "informazioni");

    /// Names the default entry of keyed lists and marks a missing item; never a key.
    CHIAVE_COME(DEFAULT, "_DEFAULT");

    CHIAVE(LINGUA);
    CHIAVE(URLREQUEST_TIMEOUT);
    CHIAVE(XML_DECODIFICA_HTML);
    CHIAVE_COME(BUNDLECOPIATO, "BundleCopiato");
    CHIAVE_COME(DATABASECIFRATO, "DatabaseCifrato");
    CHIAVE(LOGIN_COPIA); ///< the settings as they were before the login under way
    CHIAVE(ARROTONDAMENTO_FIX);
    CHIAVE(BOTTONI_ROTONDI);
    CHIAVE(CARTELLA_ANDROID_ESTERNA);
    CHIAVE(CARTELLA_ANDROID_LEGACY);
    CHIAVE(CARTELLA_INTERNA_SEMPRE);
    CHIAVE(DECIMALI_ALIQUOTA);
    CHIAVE(DECIMALI_CALCOLO);
    CHIAVE_COME(DECIMALI_INTERMEDI, "DecimaliIntermedi");
    CHIAVE_COME(DECIMALI_QUANTITA, "DecimaliQuantita");
    CHIAVE_COME(DECIMALI_SCONTO, "DecimaliSconto");
    CHIAVE_COME(DECIMALI_TOTALI, "DecimaliTotali");
    CHIAVE(SCONTO_SIMBOLO_PERCENTUALE);
    CHIAVE(EMAIL_REGEX);
    CHIAVE(EMAIL_TLSSOCKET);
    CHIAVE(FTP_PASSWORD);
    CHIAVE(FTP_PASSWORD_CRIPTATA);
    CHIAVE(FTP_PORTA);
    CHIAVE(FTP_SERVER);
    CHIAVE(FTP_UTENTE);
    CHIAVE(CARTELLA_ANDROID_IGNORA);
};
