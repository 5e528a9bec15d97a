// Draws the application's look, to be looked at; see --help. A scene fails when a page warns, when a control has no
// name for a screen reader, or when a model breaks the rules.

#include "CasaProva.h"
#include "IndirizziProva.h"
#include "Scene.h"
#include "Sorgenti.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/FinestraProva.h"

#include <QCommandLineParser>
#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QProcess>

#include <list>
#include <map>

using namespace Qt::StringLiterals;

namespace {
const QString CARTELLA = nelleSorgenti(u"tests/aspetto/"_s);
const FinestraProva *s_finestra = nullptr;

std::map<QString, std::function<void()>> &scene()
{
    static std::map<QString, std::function<void()>> mappa;
    return mappa;
}

void aggiungiSchermateEFogli()
{
    for (const VoceSchermata &voce : Schermate::getSchermate())
        if (Schermate::trova(voce.classe) || Schermate::trova(voce.altraClasse))
            scene().emplace(voce.id,
                            [id = voce.id.toString()] { StackScreenNavigatorCatalogo::getInstance().avvia(id); });
    for (const QString &foglio : QDir(CARTELLA).entryList({u"Foglio*.qml"_s}))
        scene().emplace(QFileInfo(foglio).baseName(), [foglio] { Scene::mostraFoglio(foglio); });
}

/// What the window shows once it has come to rest.
QImage fotografa()
{
    QImage prima;
    QImage ora;
    for (int volte = 0; volte < 10 && (prima.isNull() || ora != prima || !s_finestra->isInRiposo()); ++volte) {
        prima = ora;
        QTest::qWait(100);
        ora = s_finestra->finestra->grabWindow();
    }
    return ora;
}

/// What is drawn, as the command line says.
class Richiesta : public QCommandLineParser
{
public:
    Richiesta()
    {
        addHelpOption();
        addPositionalArgument(u"FOLDER"_s, u"Gets a picture of each scene, with all sizes side by side."_s);
        addPositionalArgument(u"NAMES"_s, u"Only the scenes whose names match this pattern."_s, u"[NAMES]"_s);
        addOptions({{u"misure"_s, u"The sizes of the window."_s, u"WxH,..."_s, u"390x844,844x390,1280x800"_s},
                    {u"lingua"_s, u"it, en or es."_s, u"code"_s, u"it"_s},
                    {u"accento"_s, u"The first colour."_s, u"rrggbb"_s, u"0072dd"_s},
                    {u"sfondo"_s, u"The background."_s, u"rrggbb"_s, u"f3f3f3"_s}});
        process(*qApp);
        if (positionalArguments().isEmpty())
            showHelp(2);
    }
    QStringList getMisure() const { return value(u"misure"_s).split(u','); }
    QString getFile(const QString &scena, const QString &misura = {}) const
    {
        return positionalArguments().first() + u'/' + misura + u'/' + scena + u".png"_s;
    }
    bool isChiesta(const QString &scena) const
    {
        return scena.contains(
            QRegularExpression(positionalArguments().value(1), QRegularExpression::CaseInsensitiveOption));
    }
};

/// Opens each scene in a window of one size and writes what it shows. Answers the number of faults.
int disegna(const Richiesta &richiesta, const QString &misura)
{
    const QSize lati(misura.section(u'x', 0, 0).toInt(), misura.section(u'x', 1).toInt());
    ZelvoTheme::setInstance(std::make_unique<ZelvoTheme>(std::min(lati.width(), lati.height()) >= 600));
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    ResolverCatalogo::getInstance().inizializza();
    const IndirizziProva indirizzi;
    const FinestraProva finestra;
    s_finestra = &finestra;
    finestra.finestra->resize(lati);
    PagineProva::accelera(10);

    int difetti = 0;
    QString scena;
    const auto fallisci = [&](const QString &difetto) {
        fprintf(stderr, "FAIL %s at %s: %s\n", qPrintable(scena), qPrintable(misura), qPrintable(difetto));
        ++difetti;
    };
    const AvvisiProva avvisi(fallisci);
    for (const auto &[nome, apri] : scene()) {
        if (!richiesta.isChiesta(nome))
            continue;
        scena = nome;
        M::setLingua(richiesta.value(u"lingua"_s));
        apri();
        ZelvoTheme::getInstance().setFirstColor(richiesta.value(u"accento"_s).toUInt(nullptr, 16));
        ZelvoTheme::getInstance().setBackgroundColor(richiesta.value(u"sfondo"_s).toUInt(nullptr, 16));
        const QString file = richiesta.getFile(nome, misura);
        if (!QDir().mkpath(QFileInfo(file).path()) || !fotografa().save(file))
            fallisci(u"the picture can't be written"_s);
        for (const QString &controllo : PagineProva::getSenzaNome(finestra.finestra->contentItem()))
            fallisci(u"no name for a screen reader: "_s + controllo);
        while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
            popup->close();
            QTest::qWait(Popup::DURATA_CHIUSURA + 50);
        }
        GestorePopup::getInstance().indietro(); // a page's own callout
    }
    return difetti;
}

void affianca(const Richiesta &richiesta, const QString &scena)
{
    constexpr int SPAZIO = 16;
    QList<QImage> figure;
    QSize tutte(-SPAZIO, 0);
    for (const QString &misura : richiesta.getMisure()) {
        const QImage &figura = figure.emplace_back(richiesta.getFile(scena, misura));
        tutte = {tutte.width() + SPAZIO + figura.width(), std::max(tutte.height(), figura.height())};
    }
    QImage foglio(tutte, QImage::Format_RGB32);
    foglio.fill(Qt::darkGray);
    QPainter pennello(&foglio);
    for (int x = 0; const QImage &figura : figure) {
        pennello.drawImage(x, 0, figura);
        x += figura.width() + SPAZIO;
    }
    foglio.save(richiesta.getFile(scena));
}

/// Each size in a process of its own: they draw side by side, and none inherits what another left.
int disegnaTutte(const Richiesta &richiesta)
{
    std::list<QProcess> processi;
    for (const QString &misura : richiesta.getMisure()) {
        QProcess &processo = processi.emplace_back();
        processo.setProcessChannelMode(QProcess::ForwardedChannels);
        processo.start(QCoreApplication::applicationFilePath(), QCoreApplication::arguments().mid(1)
                                                                    << u"--misure"_s << misura);
    }
    int falliti = 0;
    for (QProcess &processo : processi)
        falliti +=
            !processo.waitForFinished(-1) || processo.exitStatus() != QProcess::NormalExit || processo.exitCode() != 0;
    for (const auto &[nome, apri] : scene())
        if (richiesta.isChiesta(nome))
            affianca(richiesta, nome);
    return falliti;
}
} // namespace

bool Scene::aggiungi(const char *nome, Apri apri)
{
    return scene().emplace(QString::fromLatin1(nome), apri).second;
}

void Scene::mostraFoglio(const QString &pagina)
{
    const auto casa = Schermate::trova(u"CatalogoHomeView"_s);
    Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(CARTELLA + pagina),
                        [] { return std::make_unique<common::CatalogoView>(); });
    StackScreenNavigatorCatalogo::getInstance().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
    if (casa)
        Schermate::aggiungi("CatalogoHomeView", casa->pagina, casa->creatore);
}

QQuickItem *Scene::trova(const QString &nome)
{
    fotografa();
    return s_finestra->trova(nome);
}

void Scene::premi(const QString &nome, int quale)
{
    fotografa();
    QList<QQuickItem *> voci;
    const auto cerca = [&] {
        voci = PagineProva::getVisibili(s_finestra->finestra->contentItem());
        voci.removeIf([&nome](const QQuickItem *voce) { return voce->objectName() != nome; });
        return !voci.isEmpty();
    };
    std::ignore = QTest::qWaitFor(cerca, 60'000); // it may come with a server's answer
    std::ranges::sort(voci, {}, [](const QQuickItem *voce) { return voce->mapToScene({}).y(); });
    if (voci.isEmpty())
        qFatal("No button is named %s", qPrintable(nome));
    QMetaObject::invokeMethod(voci.value(quale, voci.last()), "clicked");
}

const FinestraProva &Scene::getFinestra()
{
    return *s_finestra;
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    const Richiesta richiesta;
    aggiungiSchermateEFogli();
    const QStringList misure = richiesta.getMisure();
    return (misure.size() > 1 ? disegnaTutte(richiesta) : disegna(richiesta, misure.first())) ? 1 : 0;
}
