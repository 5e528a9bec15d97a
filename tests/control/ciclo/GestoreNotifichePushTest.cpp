#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/Segreti.h"
#include "control/PushProva.h"
#include "control/account/Modalita.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

class GestoreNotifichePushTest : public QObject
{
    Q_OBJECT

    /// Whether the step starts a registration, so many minutes after the last one.
    static bool isTentata(int minuti, const std::function<void()> &passo)
    {
        const QString ultimo = QString::number(QDateTime::currentMSecsSinceEpoch() - minuti * 60'000);
        Preferenze::setPreferenzaGlobale(D::NOTIFICHE_PUSH_TENTATIVO_TOKEN_G, ultimo);
        passo();
        return Preferenze::getPreferenzaGlobale(D::NOTIFICHE_PUSH_TENTATIVO_TOKEN_G) != ultimo;
    }

private Q_SLOTS:
    void theModeChoosesTheTopics()
    {
        Preferenze::setPreferenzaString(D::CIFRATURA_ID_AZIENDA, u"C"_s);
        for (const auto &[modalita, topic] : {std::pair(Modalita::MODALITA_CLIENTE, u"C-customer"_s),
                                              {Modalita::MODALITA_TITOLARE, u"C-agent"_s},
                                              {Modalita::MODALITA_PUBBLICO, u"C-public"_s}}) {
            Modalita::setModalita(modalita);
            const auto push = PushProva::installa();
            if (modalita != Modalita::MODALITA_CLIENTE)
                push->token.clear(); // an empty one leaves the first
            QStringList messaggi;
            GestoreNotifichePush::registraIscriviAsincrono([&](const QString &testo) { messaggi += testo; });
            QTRY_VERIFY(!messaggi.isEmpty());
            QCOMPARE(push->topic, (QStringList{topic, u"C"_s}));
            QCOMPARE(messaggi.last(), u"iscrizione C effettuata"_s);
            QCOMPARE(Preferenze::getPreferenzaGlobale(D::NOTIFICHE_PUSH_TOKEN_G), u"T1"_s);
        }
        const QString *salvato =
            ArchivioLocale::apri(Preferenze::ARCHIVIO_DISPOSITIVO)->leggi(D::NOTIFICHE_PUSH_TOKEN_G);
        QVERIFY(Segreti::isCifrato(*salvato));
    }

    void itRegistersOnlyWhenDue()
    {
        const auto login = [] { GestoreNotifichePush::loginEffettuato(u"mario"_s); };
        GestoreNotifichePush::setInstance(nullptr);
        QVERIFY(!isTentata(90, login));
        PushProva::installa();
        QVERIFY(isTentata(1, login));
        QVERIFY(!isTentata(50, GestoreNotifichePush::dopoAperturaApp));
        QVERIFY(isTentata(61, GestoreNotifichePush::dopoAperturaApp));
        Preferenze::setPreferenzaGlobale(D::NOTIFICHE_PUSH_G, u"0"_s);
        QVERIFY(!isTentata(90, login) && !isTentata(90, GestoreNotifichePush::dopoAperturaApp));
    }
};

PROVA(GestoreNotifichePushTest);
#include "GestoreNotifichePushTest.moc"
