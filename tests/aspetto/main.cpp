// Draws the application's look, to be looked at; see --help. A scene fails when a page warns, when a control has no
// name for a screen reader, when a text is cut, covered or a bare key, or when a model breaks the rules.
// Pictures are drawn in memory, with "--opengl" as a graphics card draws them. "--confronta" does both, and a scene
// also fails when they differ.

#include "CasaProva.h"
#include "Confronto.h"
#include "Difetti.h"
#include "IndirizziProva.h"
#include "InstallazioneProva.h"
#include "Scene.h"
#include "SchermoVirtuale.h"
#include "ServerProva.h"
#include "Sorgenti.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/FinestraProva.h"
#include "views/home/CatalogoHomeView.h"

#include <QCommandLineParser>
#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QProcess>
#include <QQmlIncubationController>
#include <QStyleHints>

#include <deque>
#include <map>

using namespace Qt::StringLiterals;
using namespace std::string_view_literals;

namespace {
const QString CARTELLA = nelleSorgenti(u"tests/aspetto/"_s);
const FinestraProva *s_finestra = nullptr;
std::function<void()> s_fine = [] {};
constexpr int ATTESA_QUIETE = 60'000; // ms

std::map<QString, std::function<void()>> &scene()
{
    static std::map<QString, std::function<void()>> mappa;
    return mappa;
}

/// A phone or a tablet, whose screen is the window.
class DispositivoScena : public Properties
{
public:
    QSize lati;

    explicit DispositivoScena(const QString &misura)
        : lati(misura.section(u'x', 0, 0).toInt(), misura.section(u'x', 1).toInt())
    { }

private:
    Schermo getSchermo() const override { return {lati, 160}; }
};

void aggiungiSchermateEFogli()
{
    for (const VoceSchermata &voce : Schermate::getSchermate())
        if (Schermate::trova(voce.classe) || Schermate::trova(voce.altraClasse))
            scene().emplace(voce.id,
                            [id = voce.id.toString()] { StackScreenNavigatorCatalogo::getInstance().avvia(id); });
    for (const QString &foglio : QDir(CARTELLA).entryList({u"Foglio*.qml"_s}))
        scene().emplace(QFileInfo(foglio).baseName(), [foglio] { Scene::mostraFoglio(foglio); });
}

/// Pictures come from threads of their own, and pages of the web from a browser.
bool isInArrivo(const QQuickItem *voce)
{
    const QObject *web = voce->property("web").value<QObject *>(); // as in RiquadroWeb
    const QObject *vista = voce->property("vista").value<QObject *>(); // as in UrlPage, and SyncPage asks for a size
    return (voce->property("isPronta") == false && !voce->property("indirizzo").toString().isEmpty())
           || (web && web->property("isInCorso") == true)
           || (vista && vista->property("isAperta") == true && vista->property("isCaricata") == false)
           || (vista && vista->property("isPronta") == false);
}

/// Rows beyond a list's edge are made between frames, and have no texts until they are whole.
bool isInCostruzione()
{
    return s_finestra->finestra->incubationController()->incubatingObjectCount() > 0;
}

/// What the window shows once it has come to rest, however long a busy machine takes.
QImage fotografa()
{
    const auto isArrivata = [radice = s_finestra->finestra->contentItem()] {
        return s_finestra->isInRiposo() && !PagineProva::isInMovimento(radice)
               && std::ranges::none_of(PagineProva::getVisibili(radice), isInArrivo);
    };
    QImage prima;
    QImage ora;
    bool isFerma = true;
    for (int volte = 0; isFerma && volte < 10 && (prima.isNull() || ora != prima); ++volte) {
        prima = ora;
        QTest::qWait(100);
        isFerma = QTest::qWaitFor(isArrivata, ATTESA_QUIETE);
        ora = s_finestra->finestra->grabWindow();
    }
    if (!isFerma)
        fprintf(stderr, "The window never comes to rest\n");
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
        addOptions(
            {{u"misure"_s, u"The sizes of the window."_s, u"WxH,..."_s, u"390x844,844x390,1280x800"_s},
             {u"controlla"_s, u"Looks for faults only: one device goes through its sizes, and nothing is drawn."_s},
             {u"scala"_s, u"The pixels of a point."_s, u"number"_s, u"1"_s},
             {u"opengl"_s, u"Draws by OpenGL, on a virtual screen."_s},
             {u"confronta"_s, u"Draws in memory and by OpenGL, and compares the pictures."_s},
             {u"lingua"_s, u"it, en or es."_s, u"code"_s, u"it"_s},
             {u"accento"_s, u"The first colour."_s, u"rrggbb"_s, u"0072dd"_s},
             {u"sfondo"_s, u"The background."_s, u"rrggbb"_s, u"f3f3f3"_s},
             {u"formato"_s, u"png or jpg."_s, u"suffix"_s, u"png"_s},
             {u"parte"_s, u"Only every Nth scene, from the Kth on."_s, u"K/N"_s, u"1/1"_s},
             {u"insieme"_s, u"How many are drawn at once."_s, u"number"_s, u"3"_s},
             {u"scena"_s, u"Shows this one scene in this process, where its environment says."_s, u"name"_s}});
        process(*qApp);
        if (positionalArguments().isEmpty())
            showHelp(2);
    }
    QStringList getMisure() const { return value(u"misure"_s).split(u','); }
    /// What one process shows: each size by itself, or all that belong to one kind of device.
    QStringList getTurni() const
    {
        if (!isSet(u"controlla"_s))
            return getMisure();
        QStringList telefono, tavoletta;
        for (const QString &misura : getMisure())
            (DispositivoScena(misura).isTablet() ? tavoletta : telefono) += misura;
        QStringList turni{telefono.join(u','), tavoletta.join(u',')};
        turni.removeAll(QString());
        return turni;
    }
    QString getFile(const QString &scena, const QString &misura = {}) const
    {
        return getFile(scena, misura, isSet(u"opengl"_s));
    }
    QString getFile(const QString &scena, const QString &misura, bool isOpenGL) const
    {
        return positionalArguments().first() + u'/' + misura + (isOpenGL && !misura.isEmpty() ? u"-opengl/"_s : u"/"_s)
               + scena + u'.' + value(u"formato"_s);
    }
    QStringList getScene() const
    {
        const QRegularExpression nomi(positionalArguments().value(1), QRegularExpression::CaseInsensitiveOption);
        const int parte = value(u"parte"_s).section(u'/', 0, 0).toInt();
        const int parti = std::max(1, value(u"parte"_s).section(u'/', 1).toInt());
        QStringList chieste;
        for (int trovate = 0; const auto &[nome, apri] : scene())
            if (nome.contains(nomi) && trovate++ % parti == parte - 1)
                chieste += nome;
        return chieste;
    }
};

/// Opens a scene and shows it at each size. Answers the number of faults.
int mostra(const Richiesta &richiesta, const QString &scena)
{
    const QStringList misure = richiesta.getMisure();
    const auto dispositivo = std::make_shared<DispositivoScena>(misure.first());
    Properties::setInstance(dispositivo);
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    ResolverCatalogo::getInstance().inizializza();
    const IndirizziProva indirizzi;
    ServerProva sito; // where pages of the web lead
    sito.setRisposta(u"/"_s, {.corpo = "<title>Velmora</title>"});
    installa({{u"SERVER_SITO"_s, sito.url({})}, {u"SITO_CATALOGO"_s, sito.url(u"/"_s)}});
    const FinestraProva finestra;
    s_finestra = &finestra;
    const auto ridimensiona = [&](const QString &misura) {
        dispositivo->lati = DispositivoScena(misura).lati;
        finestra.finestra->resize(dispositivo->lati);
        std::ignore = QTest::qWaitFor([&] { return finestra.finestra->contentItem()->size() == dispositivo->lati; },
                                      ATTESA_QUIETE);
    };
    ridimensiona(misure.first());
    PagineProva::accelera(10);
    CatalogoHomeView::showAnimation = false;

    int difetti = 0;
    QString aperta = misure.first();
    const auto fallisci = [&](const QString &difetto) {
        fprintf(stderr, "FAIL %s at %s: %s\n", qPrintable(scena), qPrintable(aperta), qPrintable(difetto));
        ++difetti;
    };
    const AvvisiProva avvisi(fallisci);
    const QString lingua = richiesta.value(u"lingua"_s);
    M::setLingua(lingua);
    scene().at(scena)();
    ZelvoTheme::getInstance().setFirstColor(richiesta.value(u"accento"_s).toUInt(nullptr, 16));
    ZelvoTheme::getInstance().setBackgroundColor(richiesta.value(u"sfondo"_s).toUInt(nullptr, 16));
    for (const QString &misura : misure) {
        aperta = misura;
        ridimensiona(misura);
        const QImage figura = fotografa();
        const QString file = richiesta.getFile(scena, misura);
        if (!richiesta.isSet(u"controlla"_s)
            && (!QDir().mkpath(QFileInfo(file).path())
                || !figura.save(file, nullptr, file.endsWith(u".jpg") ? 88 : -1)))
            fallisci(u"the picture can't be written"_s);
        if (!QTest::qWaitFor([] { return !isInCostruzione(); }, 60'000))
            fallisci(u"a row is never finished"_s);
        for (const QString &controllo : PagineProva::getSenzaNome(finestra.finestra->contentItem()))
            fallisci(u"no name for a screen reader: "_s + controllo);
        if (!scena.startsWith(u"Foglio")) // the sheets name their styles
            for (const QString &difetto : Difetti::trova(*finestra.finestra, lingua))
                fallisci(difetto);
    }
    s_fine();
    while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
        popup->close();
        QTest::qWait(Popup::DURATA_CHIUSURA + 50);
    }
    GestorePopup::getInstance().indietro(); // a page's own callout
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

/// Answers how many pictures look different when a graphics card draws them.
int confronta(const Richiesta &richiesta, const QStringList &scene)
{
    int diverse = 0;
    for (const QString &scena : scene)
        for (const QString &misura : richiesta.getMisure()) {
            const QString differenza = Confronto::getDifferenza(QImage(richiesta.getFile(scena, misura, false)),
                                                                QImage(richiesta.getFile(scena, misura, true)),
                                                                richiesta.value(u"scala"_s).toDouble());
            if (differenza.isEmpty())
                continue;
            fprintf(stderr, "FAIL %s at %s by OpenGL: %s\n", qPrintable(scena), qPrintable(misura),
                    qPrintable(differenza));
            ++diverse;
        }
    return diverse;
}

/// Each scene in a process of its own, with an empty home: none inherits what another left.
int mostraTutte(const Richiesta &richiesta)
{
    std::deque<QProcess> processi;
    int falliti = 0;
    const auto attendi = [&](size_t restanti) {
        for (; processi.size() > restanti; processi.pop_front()) {
            QProcess &primo = processi.front();
            if (primo.waitForFinished(-1) && primo.exitStatus() == QProcess::NormalExit && primo.exitCode() == 0)
                continue;
            fprintf(stderr, "FAIL %s\n", qPrintable(primo.arguments().join(u' ')));
            ++falliti;
        }
    };
    const bool isConfronto = richiesta.isSet(u"confronta"_s);
    const bool isOpenGL = richiesta.isSet(u"opengl"_s);
    const std::unique_ptr<SchermoVirtuale> schermo =
        isConfronto || isOpenGL ? std::make_unique<SchermoVirtuale>() : nullptr;
    const auto avvia = [&](const QStringList &argomenti, const SchermoVirtuale *su) {
        attendi(std::max(1, richiesta.value(u"insieme"_s).toInt()) - 1);
        QProcess &processo = processi.emplace_back();
        processo.setProcessChannelMode(QProcess::ForwardedChannels);
        QProcessEnvironment ambiente = QProcessEnvironment::systemEnvironment();
        ambiente.insert(u"QT_SCALE_FACTOR"_s, richiesta.value(u"scala"_s));
        if (su)
            su->mettiIn(ambiente);
        processo.setProcessEnvironment(ambiente);
        processo.start(QCoreApplication::applicationFilePath(), QCoreApplication::arguments().mid(1) + argomenti);
    };
    const QStringList chieste = richiesta.getScene();
    for (const QString &scena : chieste) {
        for (const QString &misure : richiesta.getTurni()) {
            const QStringList argomenti{u"--misure"_s, misure, u"--scena"_s, scena};
            avvia(argomenti, isOpenGL ? schermo.get() : nullptr);
            if (isConfronto)
                avvia(argomenti + QStringList{u"--opengl"_s}, schermo.get());
        }
    }
    attendi(0);
    if (isConfronto)
        falliti += confronta(richiesta, chieste);
    if (richiesta.getMisure().size() > 1 && !richiesta.isSet(u"controlla"_s))
        for (const QString &scena : chieste)
            affianca(richiesta, scena);
    return chieste.isEmpty() ? 1 : falliti;
}
} // namespace

bool Scene::aggiungi(const char *nome, Apri apri)
{
    return scene().emplace(QString::fromLatin1(nome), apri).second;
}

void Scene::mostraFoglio(const QString &pagina)
{
    Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(CARTELLA + pagina),
                        [] { return std::make_unique<common::CatalogoView>(); });
    mostraHome();
}

void Scene::mostraHome()
{
    StackScreenNavigatorCatalogo::getInstance().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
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

void Scene::allaFine(std::function<void()> funzione)
{
    s_fine = std::move(funzione);
}

const FinestraProva &Scene::getFinestra()
{
    return *s_finestra;
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    if (std::ranges::find(argv, argv + argc, "--scena"sv) == argv + argc)
        disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    QGuiApplication::styleHints()->setCursorFlashTime(0);
    const Richiesta richiesta;
    aggiungiSchermateEFogli();
    if (richiesta.isSet(u"scena"_s))
        return mostra(richiesta, richiesta.value(u"scena"_s)) ? 1 : 0;
    return mostraTutte(richiesta) ? 1 : 0;
}
