#include "views/Motore.h"

#include "common/testi/M.h"
#include "themes/AppAssets.h"
#include "themes/FornitoreFigure.h"
#include "themes/ZelvoTheme.h"
#include "views/articoli/FigureArticoli.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <QPointer>
#include <QQmlComponent>
#include <QResource>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace {
/// The pages are laid out for the line height that a flag of the typeface asks for. Its later editions lack the flag,
/// and every line would be a fifth taller.
QByteArray conInterlinea(QByteArray carattere)
{
    constexpr uchar USE_TYPO_METRICS = 0x80;
    const qsizetype tabella = qFromBigEndian<quint32>(carattere.constData() + carattere.indexOf("OS/2") + 8);
    if (const uchar scelte = uchar(carattere.at(tabella + 63)); !(scelte & USE_TYPO_METRICS))
        carattere[tabella + 63] = char(scelte | USE_TYPO_METRICS);
    return carattere;
}

void leggiCarattere()
{
    for (const QString &faccia : {u"Regular"_s, u"Bold"_s, u"Italic"_s, u"Light"_s}) {
        const QResource file(u":/caratteri/Lato-%1.ttf"_s.arg(faccia));
        // By its name it would be copied out of the program, and again when the first text is drawn.
        QFontDatabase::addApplicationFontFromData(
            conInterlinea(QByteArray::fromRawData(reinterpret_cast<const char *>(file.data()), file.size())));
    }
}
} // namespace

CaratterePagine::CaratterePagine()
{
    static bool isLetto = false;
    if (!std::exchange(isLetto, true))
        m_lettura = std::async(std::launch::async, &leggiCarattere);
}

void CaratterePagine::installa()
{
    if (!m_lettura.valid())
        return;
    m_lettura.get();
    QFont::insertSubstitution(ZelvoTheme::FONT_NAME, u"Lato"_s);
    QGuiApplication::setFont(QFont(u"Lato"_s));
}

Motore::Motore()
{
    addImportPath(u"qrc:/"_s);
    addImageProvider(u"icone"_s, new FornitoreFigure([]() -> auto & { return AppAssets::instance().getIcone(); }));
    FigureArticoli::installa(*this);
    QCoreApplication::installTranslator(&m_traduttore);
    // Pages that lie covered must not keep the old language.
    M::setAlCambio([motore = QPointer<QQmlEngine>(this)] {
        if (motore)
            QMetaObject::invokeMethod(motore, &QQmlEngine::retranslate, Qt::QueuedConnection);
    });
}

Motore::~Motore()
{
    installa(); // for the next engine, when this one opened no window
    QCoreApplication::removeTranslator(&m_traduttore);
}

QString Motore::load(const QUrl &finestra)
{
    const QQmlComponent letta(this, finestra);
    installa();
    if (letta.isError()) {
        QStringList motivi;
        for (const QQmlError &errore : letta.errors())
            motivi += errore.description();
        motivi.removeDuplicates();
        return motivi.join(u'\n');
    }
    QQmlApplicationEngine::load(finestra);
    return {};
}

QString Motore::Traduttore::translate(const char *contesto, const char *chiave, const char *, int) const
{
    // Qt's own texts have a context.
    return contesto && *contesto ? QString() : M::m(QString::fromUtf8(chiave));
}
