#include "Prova.h"

#include "common/dispositivo/Audio.h"

#include <QAudioDevice>
#include <QMediaDevices>
#include <QSoundEffect>

using namespace Qt::StringLiterals;

class AudioTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void hasASoundThatCanBePlayed()
    {
        QSoundEffect effetto;
        effetto.setSource(QUrl(u"data:audio/wav;base64,"_s + QString::fromLatin1(Audio::getSuono().toBase64())));
        QTRY_VERIFY(effetto.status() == QSoundEffect::Ready || effetto.status() == QSoundEffect::Error);
        if (effetto.status() == QSoundEffect::Error && QMediaDevices::defaultAudioOutput().isNull())
            QSKIP("newer versions of Qt read no sound where nothing could play it");
        QCOMPARE(effetto.status(), QSoundEffect::Ready);
    }

    void playsOnceOrStaysSilent()
    {
        Audio::play();
        Audio::play();
        QCOMPARE(Audio::isPlaying(), !QMediaDevices::defaultAudioOutput().isNull());
        QTRY_VERIFY(!Audio::isPlaying());
    }
};

PROVA(AudioTest);
#include "AudioTest.moc"
