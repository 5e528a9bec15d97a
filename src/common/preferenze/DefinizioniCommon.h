#pragma once

#include "common/preferenze/Chiave.h"

/// The settings of the shared helpers, and the codes that the database layer needs.
class DefinizioniCommon
{
public:
    static constexpr int UNDEFINED = -1;
    static constexpr int MODIFICA = 42;
    static constexpr int ELEMENTOCOERENZA = 901;
    static constexpr Chiave TABELLAMODIFICHE = u"modifiche";
    static constexpr Chiave TABELLAINFORMAZIONI = u"informazioni";

    /// Names the default entry of keyed lists and marks a missing item; never a key.
    static constexpr Chiave DEFAULT = u"_DEFAULT";

    CHIAVE(LINGUA);
    CHIAVE_NUMERO(URLREQUEST_TIMEOUT, 0);
    CHIAVE_SI_NO(XML_DECODIFICA_HTML, false);
    CHIAVE_SI_NO(BUNDLECOPIATO, false, "BundleCopiato");
    CHIAVE_SI_NO(DATABASECIFRATO, false, "DatabaseCifrato");
    CHIAVE_TESTO(LOGIN_COPIA, u""); ///< the settings as they were before the login under way
    CHIAVE_SI_NO(ARROTONDAMENTO_FIX, true);
    CHIAVE(BOTTONI_ROTONDI);
    CHIAVE(CARTELLA_ANDROID_ESTERNA);
    CHIAVE(CARTELLA_ANDROID_LEGACY);
    CHIAVE(CARTELLA_INTERNA_SEMPRE);
    CHIAVE_INTERO(DECIMALI_ALIQUOTA, 0);
    CHIAVE_INTERO(DECIMALI_CALCOLO, 0);
    CHIAVE_INTERO(DECIMALI_INTERMEDI, 2, "DecimaliIntermedi");
    CHIAVE_INTERO(DECIMALI_QUANTITA, 0, "DecimaliQuantita");
    CHIAVE_INTERO(DECIMALI_SCONTO, 2, "DecimaliSconto");
    CHIAVE_INTERO(DECIMALI_TOTALI, 2, "DecimaliTotali");
    CHIAVE_SI_NO(SCONTO_SIMBOLO_PERCENTUALE, false);
    CHIAVE_SI_NO(EMAIL_REGEX, false);
    CHIAVE(EMAIL_TLSSOCKET);
    CHIAVE_TESTO(FTP_PASSWORD, u"");
    CHIAVE_SI_NO(FTP_PASSWORD_CRIPTATA, true);
    CHIAVE_INTERO(FTP_PORTA, 21);
    CHIAVE_TESTO(FTP_SERVER, u"");
    CHIAVE_TESTO(FTP_UTENTE, u"");
    CHIAVE(CARTELLA_ANDROID_IGNORA);
};
