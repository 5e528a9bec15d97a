#pragma once

#include <QStringList>

/// The settings that the shared helpers read at every call, and the account's picture folder.
class PreferenzeStaticheCommon
{
public:
    static inline uint decimaliAliquota = 0;
    static inline uint decimaliCalcolo = 0;
    static inline uint decimaliIntermedi = 2;
    static inline int decimaliQuantita = 0;
    static inline int decimaliSconto = 2;
    static inline int decimaliScontoRappresentato = 0;
    static inline uint decimaliTotali = 2;
    static inline bool isArrotondamentoFix = true;
    static inline bool isCartellaAndroidLegacy = false;
    static inline bool isCartellaAndroidEsterna = true;
    static inline bool isSimboloPercentuale = false;
    static inline bool isXMLDecodificaHTML = false;
    static inline QStringList scontiPredefiniti; ///< as the company writes them: "10+5", "20"
    static inline QString cartellaImmagini;

    /// Reads the texts and then these settings again.
    static void inizializza();
};
