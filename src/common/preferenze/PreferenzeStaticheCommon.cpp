#include "common/preferenze/PreferenzeStaticheCommon.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"

using D = Definizioni;

static bool isAttivaGlobale(QStringView chiave)
{
    return Preferenze::getPreferenzaGlobale(chiave) == u"1";
}

void PreferenzeStaticheCommon::inizializza()
{
    tenta(&M::inizializza);
    decimaliAliquota = Preferenze::getPreferenzaUInt(D::DECIMALI_ALIQUOTA, 0);
    decimaliCalcolo = Preferenze::getPreferenzaUInt(D::DECIMALI_CALCOLO, 0);
    decimaliIntermedi = Preferenze::getPreferenzaUInt(D::DECIMALI_INTERMEDI, 2);
    decimaliQuantita = int(Preferenze::getPreferenzaUInt(D::DECIMALI_QUANTITA, 0));
    decimaliSconto = int(Preferenze::getPreferenzaUInt(D::DECIMALI_SCONTO, 2));
    decimaliTotali = Preferenze::getPreferenzaUInt(D::DECIMALI_TOTALI, 2);
    isArrotondamentoFix = Preferenze::getPreferenzaBoolean(D::ARROTONDAMENTO_FIX, true);
    isCartellaAndroidLegacy = isAttivaGlobale(D::CARTELLA_ANDROID_LEGACY);
    isCartellaAndroidEsterna = isAttivaGlobale(D::CARTELLA_ANDROID_ESTERNA);
    isSimboloPercentuale = Preferenze::getPreferenzaBoolean(D::SCONTO_SIMBOLO_PERCENTUALE);
    isXMLDecodificaHTML = Preferenze::getPreferenzaBoolean(D::XML_DECODIFICA_HTML);
    scontiPredefiniti = Preferenze::getPreferenzaString(D::SCONTI_PREDEFINITI).split(u',', Qt::SkipEmptyParts);
}
