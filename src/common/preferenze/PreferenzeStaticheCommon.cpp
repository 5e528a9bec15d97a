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
    decimaliAliquota = Preferenze::getPreferenzaUInt(D::DECIMALI_ALIQUOTA);
    decimaliCalcolo = Preferenze::getPreferenzaUInt(D::DECIMALI_CALCOLO);
    decimaliIntermedi = Preferenze::getPreferenzaUInt(D::DECIMALI_INTERMEDI);
    decimaliQuantita = int(Preferenze::getPreferenzaUInt(D::DECIMALI_QUANTITA));
    decimaliSconto = int(Preferenze::getPreferenzaUInt(D::DECIMALI_SCONTO));
    decimaliTotali = Preferenze::getPreferenzaUInt(D::DECIMALI_TOTALI);
    isArrotondamentoFix = Preferenze::getPreferenzaBoolean(D::ARROTONDAMENTO_FIX);
    isCartellaAndroidLegacy = isAttivaGlobale(D::CARTELLA_ANDROID_LEGACY);
    isCartellaAndroidEsterna = isAttivaGlobale(D::CARTELLA_ANDROID_ESTERNA);
    isSimboloPercentuale = Preferenze::getPreferenzaBoolean(D::SCONTO_SIMBOLO_PERCENTUALE);
    isXMLDecodificaHTML = Preferenze::getPreferenzaBoolean(D::XML_DECODIFICA_HTML);
    scontiPredefiniti = Preferenze::getPreferenzaString(D::SCONTI_PREDEFINITI).split(u',', Qt::SkipEmptyParts);
}
