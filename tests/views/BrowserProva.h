#pragma once

#include "Prova.h"
#include "geo/VistaWeb.h"

#include <QCoreApplication>
#include <QEventLoop>
#include <QTimer>

/// While it lives, screens may start the real browser, even for an administrator.
class BrowserProva
{
public:
    BrowserProva() { qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); }
    ~BrowserProva() { qunsetenv("QTWEBENGINE_DISABLE_SANDBOX"); }
    Q_DISABLE_COPY_MOVE(BrowserProva)

    /// Waits as the application does. The browser takes one step at each turn of the event loop, and a page takes
    /// hundreds: with Qt Test's waits, which sleep between two turns, it needs seconds.
    static bool attendiChe(const std::function<bool()> &condizione, int millisecondi = 60'000)
    {
        for (const QDeadlineTimer fine(millisecondi); !condizione(); lasciaFare(10)) {
            if (fine.hasExpired())
                return false;
        }
        return true;
    }
    static void lasciaFare(int millisecondi)
    {
        QEventLoop ciclo;
        QTimer::singleShot(millisecondi, &ciclo, &QEventLoop::quit);
        ciclo.exec();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    /// The web view of a screen, once its page is there.
    static VistaWeb &attendi(const QObject *vista)
    {
        auto *web = qobject_cast<VistaWeb *>(vista->property("web").value<QObject *>());
        if (!attendiChe([web] { return web->getRichiesta() && !web->isInCorso(); }))
            qFatal("The page does not come");
        return *web;
    }

    /// What an expression or its promise is worth in the page, after all that the page was told before. It costs the
    /// page its title.
    static QString valuta(VistaWeb &web, const QString &espressione)
    {
        static int domande = 0;
        const QString segno = QStringLiteral("#%1=").arg(++domande);
        std::optional<QString> valore;
        const QObject ascolto;
        QObject::connect(&web, &VistaWeb::titoloChanged, &ascolto, [&] {
            if (web.getTitolo().startsWith(segno))
                valore = QUrl::fromPercentEncoding(web.getTitolo().mid(segno.size()).toLatin1());
        });
        web.esegui(
            QStringLiteral("(async () => %1)().catch(String).then(v => document.title = '%2' + encodeURIComponent(v))")
                .arg(espressione, segno));
        return attendiChe([&] { return valore.has_value(); }) ? *valore : QStringLiteral("no answer");
    }

    /// Waits until a page shows what it was told. What moves in it is over after a second, as soon as it draws again.
    static void riposa(VistaWeb &web)
    {
        valuta(web, QStringLiteral("new Promise(fatto => { let quadri = 10; const conta = () => "
                                   "quadri-- ? requestAnimationFrame(conta) : fatto(); setTimeout(conta, 1000) })"));
    }

private:
    // The browser asks for this before there is an application.
    static inline const bool s_isPreparato = (QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts), true);
};
