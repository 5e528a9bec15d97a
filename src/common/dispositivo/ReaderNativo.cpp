#include "common/dispositivo/ReaderNativo.h"

#include "common/preferenze/Preferenze.h"
#include "common/processi/ProgressListenerVuoto.h"

using namespace Qt::StringLiterals;

ScannerPiattaforma ScannerPiattaforma::s_istanza;

void ReaderNativo::setListener(const ProgressListenerPtr &listener)
{
    m_listener = listener ? listener : std::make_shared<ProgressListenerVuoto>();
}

void ReaderNativo::start()
{
    const ScannerPiattaforma &scanner = ScannerPiattaforma::get();
    if (!scanner.isSupportato())
        return Reader::start(); // which says so
    const QString impostate = Preferenze::getPreferenzaString(Definizioni::BARCODE_CODIFICHE);
    QStringList codifiche;
    if (m_isQr)
        codifiche << QR_CODE.toString();
    else if (!impostate.isEmpty())
        codifiche = impostate.split(u',');
    else
        for (const QStringView codifica : {CODE_128, CODE_39, EAN_13, EAN_8, UPC_E})
            codifiche << codifica.toString();
    scanner.apri(codifiche, u"Cancel"_s,
                 [lettore = shared_from_this()](const QString &codice) { lettore->m_listener->setDati(codice); });
}
