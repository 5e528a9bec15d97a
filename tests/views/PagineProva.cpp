#include "views/PagineProva.h"

#include <QAbstractItemModelTester>
#include <QCoreApplication>
#include <QMetaProperty>
#include <QQmlContext>
#include <QQmlProperty>
#include <QQuickItem>
#include <QRegularExpression>
#include <QTest>
#include <QThread>

#define emit // the header is written with that keyword
#include <QtCore/private/qabstractanimation_p.h>
#undef emit

using namespace Qt::StringLiterals;

namespace {
QList<std::function<void(const QString &)>> s_ascoltatori;
QtMessageHandler s_precedente = nullptr;

void ascolta(QtMsgType tipo, const QMessageLogContext &contesto, const QString &testo)
{
    static const QRegularExpression dellePagine(uR"(\.qml|^(qml|js|qt\.qml|qt\.quick)|\bQ(Quick|Qml|ML))"_s);
    s_precedente(tipo, contesto, testo);
    const QString tutto =
        u"%1 %2 %3"_s.arg(QLatin1StringView(contesto.category), QLatin1StringView(contesto.file), testo);
    if (tipo != QtDebugMsg && tipo != QtInfoMsg && QThread::currentThread() == qApp->thread()
        && dellePagine.match(tutto).hasMatch())
        s_ascoltatori.last()(testo);
}

int contaAnelli(const QQuickItem *radice)
{
    if (!radice->isVisible())
        return 0;
    int anelli = radice->inherits("QQuickBusyIndicator") ? 1 : 0;
    for (const QQuickItem *figlio : radice->childItems())
        anelli += contaAnelli(figlio);
    return anelli;
}
} // namespace

AvvisiProva::AvvisiProva(std::function<void(const QString &)> fallisci)
{
    if (!fallisci)
        fallisci = [](const QString &avviso) {
            QTest::qFail(qPrintable(u"A page warns: "_s + avviso), __FILE__, __LINE__);
        };
    s_ascoltatori.append(std::move(fallisci));
    if (s_ascoltatori.size() == 1)
        s_precedente = qInstallMessageHandler(ascolta);
}

AvvisiProva::~AvvisiProva()
{
    if (s_ascoltatori.size() == 1) {
        const QtMessageHandler attuale = qInstallMessageHandler(s_precedente);
        if (attuale != ascolta) // the tests are over, and have taken their own handler away
            qInstallMessageHandler(attuale);
    }
    s_ascoltatori.removeLast();
}

QQuickItem *PagineProva::cerca(QQuickItem *radice, const QString &nome)
{
    const QList<QQuickItem *> voci = getVisibili(radice);
    const auto trovata =
        std::find_if(voci.crbegin(), voci.crend(), [&nome](QQuickItem *voce) { return voce->objectName() == nome; });
    return trovata == voci.crend() ? nullptr : *trovata;
}

QList<QQuickItem *> PagineProva::getVisibili(QQuickItem *radice)
{
    if (!radice->isVisible() || qFuzzyIsNull(radice->opacity()))
        return {};
    QList<QQuickItem *> voci{radice};
    for (QQuickItem *figlio : radice->childItems())
        voci += getVisibili(figlio);
    return voci;
}

QStringList PagineProva::getSenzaNome(QQuickItem *radice)
{
    QStringList senzaNome;
    for (QQuickItem *voce : getVisibili(radice)) {
        const bool isPulsante = voce->inherits("QQuickAbstractButton");
        if (!isPulsante && !voce->inherits("QQuickTextInput") && !voce->inherits("QQuickTextEdit")
            && !voce->inherits("QQuickSlider"))
            continue;
        if ((isPulsante && !voce->property("text").toString().isEmpty())
            || !QQmlProperty::read(voce, u"Accessible.name"_s, qmlContext(voce)).toString().isEmpty()
            || QQmlProperty::read(voce, u"Accessible.ignored"_s, qmlContext(voce)).toBool())
            continue;
        senzaNome += u"%1 \"%2\" in %3"_s.arg(QLatin1StringView(voce->metaObject()->className()), voce->objectName(),
                                              qmlContext(voce)->baseUrl().fileName());
    }
    return senzaNome;
}

void PagineProva::sorveglia(QAbstractItemModel *modello)
{
    if (modello && !modello->findChild<QAbstractItemModelTester *>())
        new QAbstractItemModelTester(modello, QAbstractItemModelTester::FailureReportingMode::Fatal, modello);
}

void PagineProva::sorvegliaModelli(QObject *vista)
{
    for (int i = 0; vista && i < vista->metaObject()->propertyCount(); ++i) {
        const QMetaProperty proprieta = vista->metaObject()->property(i);
        if (proprieta.metaType().flags() & QMetaType::PointerToQObject)
            sorveglia(qobject_cast<QAbstractItemModel *>(proprieta.read(vista).value<QObject *>()));
    }
}

void PagineProva::accelera(double volte)
{
    QUnifiedTimer::instance()->setSlowdownFactor(1.0 / volte);
    QUnifiedTimer::instance()->setSlowModeEnabled(volte != 1);
}

bool PagineProva::isInMovimento(const QQuickItem *radice)
{
    constexpr int AD_ANELLO = 2; // the animation, and what the window makes of it
    return QUnifiedTimer::instance()->runningAnimationCount() > AD_ANELLO * contaAnelli(radice);
}
