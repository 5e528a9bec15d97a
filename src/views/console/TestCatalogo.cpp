#include "views/console/TestCatalogo.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/Preferenze.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QKeyEvent>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

TestCatalogo &TestCatalogo::getInstance()
{
    static TestCatalogo istanza;
    return istanza;
}

void TestCatalogo::esegui(QWindow *stage)
{
    setStage(stage);
    chiedi({});
}

void TestCatalogo::chiedi(const QString &proposto)
{
    const auto eseguiComando = [this](const QString &testo) {
        if (!tenta([&testo] { setDati(testo); }))
            chiedi(testo); // the prompt stays
    };
    PopupInput::apriPopupInput(u"comando:"_s, Esito(this).dati<QString>(eseguiComando), proposto);
}

void TestCatalogo::mostra(const QString &testo)
{
    PopupOk::apriPopupOk(testo);
}

Esito TestCatalogo::getListener()
{
    return Esito().popupOk(&mostra).errore([](const Errore &errore) { mostra("Errore: "_L1 + errore.messaggio()); });
}

QWindow &TestCatalogo::getStage() const
{
    if (!m_stage)
        throw Errore(u"Nessuna finestra"_s);
    return *m_stage;
}

void TestCatalogo::screenshot(std::chrono::milliseconds intervallo)
{
    constexpr int SCATTI = 5;
    Preferenze::setPreferenzaBoolean(Definizioni::SCREENSHOT, false);
    if (m_serie)
        return;
    m_serie = new QTimer(qApp);
    m_serie->callOnTimeout([this, fatti = 0]() mutable {
        if (++fatti == SCATTI)
            m_serie->stop();
        tenta([this] { scatta(); });
    });
    m_serie->start(intervallo);
}

bool TestCatalogo::eventFilter(QObject *, QEvent *evento)
{
    if (evento->type() != QEvent::KeyPress)
        return false;
    const auto &tasto = static_cast<const QKeyEvent &>(*evento);
    if (tasto.key() == Qt::Key_S && tasto.modifiers().testFlag(Qt::ControlModifier) && !tasto.isAutoRepeat())
        tenta([this] { scatta(); });
    return false;
}

void TestCatalogo::scatta() const
{
    const QImage immagine = dynamic_cast<QQuickWindow &>(getStage()).grabWindow();
    ScrittoreFile file(u"%1/screen_%2.png"_s.arg(PreferenzeStaticheCommon::cartellaImmagini,
                                                 QString::number(QDateTime::currentMSecsSinceEpoch())));
    if (immagine.save(&file, "PNG"))
        file.conferma();
}
