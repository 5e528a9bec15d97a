#include "common/processi/Esito.h"
#include "Prova.h"

using namespace Qt::StringLiterals;

class EsitoTest : public QObject
{
    Q_OBJECT

    Esito annota(Esito esito)
    {
        return esito.completato([this] { m_uditi << u"completato"_s; })
            .errore([this](const Errore &errore) { m_uditi << "errore "_L1 + errore.messaggio(); })
            .info([this](const QString &riga) { m_uditi << riga; });
    }

    QStringList m_uditi;

private Q_SLOTS:
    void init() { m_uditi.clear(); }

    void theFirstOutcomeCountsAndFreesTheFunctions()
    {
        auto tenuto = std::make_shared<int>();
        const ProgressListenerPtr listener =
            annota(Esito()).dati<QString>([this, tenuto](const QString &testo) { m_uditi << testo; });
        listener->info(u"prima"_s);
        listener->setDati(u"dati"_s);
        listener->completato();
        listener->errore(Errore(u"tardi"_s));
        listener->info(u"dopo"_s);
        QCOMPARE(m_uditi, (QStringList{u"prima"_s, u"dati"_s}));
        QCOMPARE(tenuto.use_count(), 1);
    }

    void isSilentWithoutItsOwner()
    {
        auto oggetto = std::make_unique<QObject>();
        auto condiviso = std::make_shared<int>();
        const ProgressListenerPtr listeners[] = {annota(Esito(oggetto.get())), annota(Esito(condiviso))};
        oggetto.reset();
        condiviso.reset();
        for (const ProgressListenerPtr &listener : listeners) {
            std::any risposta;
            listener->richiedi(u"Continuare?"_s, [&risposta](const std::any &data) { risposta = data; });
            QCOMPARE(std::any_cast<bool>(risposta), false);
            listener->info(u"riga"_s);
            listener->completato();
        }
        QCOMPARE(m_uditi, QStringList());
    }

    void aSuccessThatGoesWrongIsAFailure()
    {
        ProgressListenerPtr listener = annota(Esito()).completato([] { throw Errore(u"disco"_s); });
        listener->completato();
        QCOMPARE(m_uditi, QStringList{u"errore disco"_s});

        listener = annota(Esito()).dati<QString>([](const QString &) {});
        listener->setDati(5);
        QCOMPARE(m_uditi.size(), 2);
    }

    void forwardsWhatItDoesNotTake()
    {
        ProgressListenerPtr listener;
        listener = Esito().inoltra(annota(Esito())).completato([&listener] {
            listener.reset();
            throw Errore(u"dopo"_s);
        });
        listener->info(u"riga"_s);
        listener->setDati(1);
        listener->completato();
        QCOMPARE(m_uditi, (QStringList{u"riga"_s, u"errore dopo"_s}));
    }
};

PROVA(EsitoTest);
#include "EsitoTest.moc"
