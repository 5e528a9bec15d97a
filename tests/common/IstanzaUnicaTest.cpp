#include "common/IstanzaUnica.h"

#include "Prova.h"

#include <QScopeGuard>

#include <csignal>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

class IstanzaUnicaTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void anotherCountsOnlyWhileItLives()
    {
        QVERIFY(IstanzaUnica().isUnica());
        int filo[2];
        QCOMPARE(socketpair(AF_UNIX, SOCK_STREAM, 0, filo), 0);
        const pid_t altro = fork();
        QVERIFY(altro >= 0);
        char isUnica = false;
        if (altro == 0) {
            ::close(filo[0]);
            const IstanzaUnica prima;
            isUnica = prima.isUnica();
            _exit(::write(filo[1], &isUnica, 1) == 1 && ::read(filo[1], &isUnica, 1) == 0 ? 0 : 1);
        }
        ::close(filo[1]);
        const auto chiudi = qScopeGuard([&] { ::close(filo[0]); });
        QVERIFY(::read(filo[0], &isUnica, 1) == 1 && isUnica);
        QVERIFY(!IstanzaUnica().isUnica());

        kill(altro, SIGKILL);
        waitpid(altro, nullptr, 0);
        QVERIFY(IstanzaUnica().isUnica());
    }
};

PROVA(IstanzaUnicaTest);
#include "IstanzaUnicaTest.moc"
