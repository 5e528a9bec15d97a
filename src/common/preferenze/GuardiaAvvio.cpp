/*
 * Detects a failed start by the marker file that it left behind: inizia creates the file and
 * conclude removes it, so a file found by inizia means that conclude was not reached. Both calls
 * need the same object, which keeps the path.
 */
#include "common/preferenze/GuardiaAvvio.h"

#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;

static constexpr uint AVVII_FALLITI_MAX = 3;

static void ripiega()
{
    // Storage that the device calls external is given up first; then private storage serves for good.
    const bool isEsterna = Preferenze::getPreferenzaGlobale(D::CARTELLA_ANDROID_ESTERNA) == u"1";
    if (isEsterna)
        Preferenze::setPreferenzaGlobale(D::CARTELLA_ANDROID_ESTERNA, u"0"_s);
    else
        Preferenze::setPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE, u"1"_s);
    Preferenze::setPreferenzaString(D::MESSAGGIO_TESTO,
                                    u"Attenzione, sembra che la memoria esterna non sia accessibile o supportata, le "
                                    "foto saranno memorizzate nell'archivio interno (cod.%1)"_s.arg(isEsterna ? 1 : 2));
    Preferenze::setPreferenzaString(D::MESSAGGIO_INTERVALLO, u"1a"_s);
}

void GuardiaAvvio::inizia()
{
    uint falliti = Preferenze::getPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO);
    // The account's suffix gives each account a marker of its own.
    m_segno =
        HelperFile::getCartellaInterna() + u"/avvio"_s + HelperFile::getSuffissoPerNome(Ganci::get().suffissoAccount());
    QFile segno(m_segno);
    // The old marker stays and serves for this start as well.
    if (segno.exists())
        Preferenze::setPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO, ++falliti);
    else
        segno.open(QIODevice::WriteOnly);
    // The count goes on after the limit, so a further failure takes the next step: the third gives
    // up external storage (cod.1), the fourth forces the internal one (cod.2).
    if (falliti >= AVVII_FALLITI_MAX)
        ripiega();
}

void GuardiaAvvio::conclude()
{
    QFile::remove(m_segno);
    if (Preferenze::getPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO) != 0)
        Preferenze::setPreferenzaUInt(D::CARTELLA_IMMAGINI_TENTATIVO, 0);
}
