#include "common/dispositivo/Audio.h"

#include <QAudioDevice>
#include <QCoreApplication>
#include <QDataStream>
#include <QIODevice>
#include <QMediaDevices>
#include <QPointer>
#include <QSoundEffect>
#include <QUrl>

#include <cmath>
#include <numbers>

using namespace Qt::StringLiterals;

namespace {
QPointer<QSoundEffect> effetto;

/// A note that rings out: its height in Hz and the moment it begins, in seconds.
struct Nota
{
    double altezza;
    double inizio;
};
constexpr Nota NOTE[] = {{1046.5, 0}, {1568, 0.07}};
constexpr double DURATA = 0.32;
constexpr int CAMPIONI_AL_SECONDO = 44100;

/// The loudness at a moment, from -1 to 1. The edges are softened: a sudden one would click.
double getCampione(double tempo)
{
    double valore = 0;
    for (const auto &[altezza, inizio] : NOTE) {
        const double trascorso = tempo - inizio;
        if (trascorso > 0)
            valore += 0.3 * std::sin(2 * std::numbers::pi * altezza * trascorso) * std::exp(-trascorso * 16)
                      * std::min(1.0, trascorso / 0.004);
    }
    return valore * std::min(1.0, (DURATA - tempo) / 0.05);
}
} // namespace

QByteArray Audio::getSuono()
{
    constexpr int CAMPIONI = int(DURATA * CAMPIONI_AL_SECONDO);
    constexpr quint32 BYTE = CAMPIONI * sizeof(qint16);
    QByteArray file;
    QDataStream wav(&file, QIODevice::WriteOnly);
    wav.setByteOrder(QDataStream::LittleEndian);
    wav.writeRawData("RIFF", 4);
    wav << quint32(36 + BYTE);
    wav.writeRawData("WAVEfmt ", 8);
    // 16 bytes of format: plain samples, one channel, their rate, bytes a second, bytes and bits a sample
    wav << quint32(16) << quint16(1) << quint16(1) << quint32(CAMPIONI_AL_SECONDO)
        << quint32(CAMPIONI_AL_SECONDO * sizeof(qint16)) << quint16(sizeof(qint16)) << quint16(16);
    wav.writeRawData("data", 4);
    wav << BYTE;
    for (int i = 0; i < CAMPIONI; ++i)
        wav << qint16(32767 * getCampione(double(i) / CAMPIONI_AL_SECONDO));
    return file;
}

void Audio::play()
{
    if (isPlaying() || QMediaDevices::defaultAudioOutput().isNull())
        return;
    if (!effetto) {
        effetto = new QSoundEffect(QCoreApplication::instance());
        effetto->setSource(QUrl(u"data:audio/wav;base64,"_s + QString::fromLatin1(getSuono().toBase64())));
    }
    effetto->play();
}

bool Audio::isPlaying()
{
    return effetto && effetto->isPlaying();
}
