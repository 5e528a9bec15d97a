#include "views/ponte/Rotazione.h"

#include "common/preferenze/ArchivioLocale.h"

#include <QGuiApplication>
#include <QScreen>

#ifdef Q_OS_ANDROID
#include <QCoreApplication>
#include <QJniObject>
#endif

using namespace Qt::StringLiterals;

namespace {
const QString CHIAVE_ROTAZIONE = u"rotation"_s;
const QStringList orientamenti{u"default"_s, u"rotatedRight"_s, u"upsideDown"_s, u"rotatedLeft"_s};

/// Only a phone lets an application turn its screen. These are the numbers of its own orientations.
void chiedi([[maybe_unused]] int orientamento)
{
#ifdef Q_OS_ANDROID
    const QJniObject attivita = QNativeInterface::QAndroidApplication::context();
    attivita.callMethod<void>("setRequestedOrientation", "(I)V", jint(orientamento));
#endif
}
} // namespace

QString Rotazione::getCorrente()
{
    const QScreen *schermo = QGuiApplication::primaryScreen();
    // A desktop's screen does not say how it is meant to be held.
    if (!schermo || schermo->nativeOrientation() == Qt::PrimaryOrientation)
        return orientamenti.first();
    return orientamenti.at(schermo->angleBetween(schermo->nativeOrientation(), schermo->orientation()) / 90);
}

QString Rotazione::avanza()
{
    const auto archivio = ArchivioLocale::apri(CHIAVE_ROTAZIONE);
    const QString *salvata = archivio->leggi(CHIAVE_ROTAZIONE);
    const QString attuale = salvata ? *salvata : getCorrente();
    const qsizetype posto = orientamenti.indexOf(attuale);
    const QString nuova = posto < 0 ? attuale : orientamenti.at((posto + 1) % orientamenti.size());
    archivio->scrivi(CHIAVE_ROTAZIONE, nuova);
    archivio->salva();
    return nuova;
}

void Rotazione::ripristina()
{
    constexpr int richieste[] = {1 /* portrait */, 0 /* landscape */, 9 /* reversed portrait */, 8 /* and landscape */};
    const QString *salvata = ArchivioLocale::apri(CHIAVE_ROTAZIONE)->leggi(CHIAVE_ROTAZIONE);
    const qsizetype posto = salvata ? orientamenti.indexOf(*salvata) : -1;
    if (posto >= 0)
        chiedi(richieste[posto]);
}

void Rotazione::setAutomatica(bool isAutomatica)
{
    chiedi(isAutomatica ? 10 /* by the sensor */ : 14 /* locked */);
}
