#include "Prova.h"
#include "app/BootstrapCatalogo.h"
#include "common/file/HelperFile.h"
#include "views/PagineProva.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

/// The first start of an installation, with the bundle that the build made.
class VetrinaNuovaTest : public QObject
{
    Q_OBJECT

    static QQuickItem *trova(const QString &nome)
    {
        for (QWindow *aperta : QGuiApplication::topLevelWindows()) {
            auto *finestra = qobject_cast<QQuickWindow *>(aperta);
            if (QQuickItem *voce = finestra ? PagineProva::cerca(finestra->contentItem(), nome) : nullptr)
                return voce;
        }
        return nullptr;
    }

private Q_SLOTS:
    void showsTheExampleWithoutALogin()
    {
        constexpr int ATTESA = 60'000;
        HelperFile::setCartellaApp(QDir::cleanPath(QCoreApplication::applicationDirPath() + u"/.."_s));
        const AvvisiProva avvisi;
        BootstrapApp avvio;
        for (const QString &bottone : {u"ok"_s, u"goArticoli"_s}) {
            QTRY_VERIFY2_WITH_TIMEOUT(trova(bottone), qPrintable(bottone), ATTESA);
            QMetaObject::invokeMethod(trova(bottone), "clicked");
        }
        QTRY_VERIFY_WITH_TIMEOUT(trova(u"tessera0"_s), ATTESA);
        QVERIFY(trova(u"categoria0"_s));
        QVERIFY(trova(u"articoli"_s)->property("count").toInt() > 100);
        QQuickItem *tessera = trova(u"tessera0"_s);
        QVERIFY(PagineProva::cerca(tessera, u"prezzo"_s)
                    ->property("text")
                    .toString()
                    .contains(QRegularExpression(u"[1-9]\\d*,\\d\\d"_s)));
        QVERIFY(PagineProva::cerca(tessera, u"immagine"_s)->property("indirizzo").toString().endsWith(u".jpg"));
        QTRY_VERIFY_WITH_TIMEOUT(PagineProva::cerca(tessera, u"immagine"_s)->property("isPronta").toBool(), ATTESA);
    }
};

PROVA(VetrinaNuovaTest);
#include "VetrinaNuovaTest.moc"
