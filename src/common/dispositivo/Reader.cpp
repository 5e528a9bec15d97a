#include "common/dispositivo/Reader.h"

#include "common/dispositivo/Properties.h"
#include "common/dispositivo/ReaderNativo.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"

using namespace Qt::StringLiterals;

Reader::Reader() : m_listener(std::make_shared<ProgressListenerVuoto>())
{ }

void Reader::getInstance(const ProgressListenerPtr &listener)
{
    const auto consegna = [listener] { listener->setDati(std::shared_ptr<Reader>(std::make_shared<ReaderNativo>())); };
    const auto dispositivo = Properties::getInstance();
    const ScannerPiattaforma &scanner = ScannerPiattaforma::get();
    if ((!dispositivo->isAndroid() && !dispositivo->isIos()) || scanner.isPermessoConcesso())
        return consegna();
    scanner.richiediPermesso([listener, consegna](bool concesso) {
        if (concesso)
            consegna();
        else
            listener->errore(Errore(u"CAMERA_PERMISSION"_s));
    });
}

void Reader::setListener(const ProgressListenerPtr &listener)
{
    if (listener)
        m_listener = listener;
}

void Reader::start()
{
    throw Errore(M::m(MCatalogo::BARCODE_NON_SUPPORTATO));
}
