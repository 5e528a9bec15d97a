// Draws the application's look, to be looked at:
//   prove_aspetto FOLDER [NAME]
// makes a picture of every scene, or of those whose names contain NAME, for a phone and a tablet and in each language.

#include "CasaProva.h"
#include "Scene.h"
#include "Sorgenti.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/testi/M.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"

#include <QDir>
#include <QGuiApplication>
#include <QProcess>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

#include <list>
#include <map>

using namespace Qt::StringLiterals;

namespace {
const QString CARTELLA = nelleSorgenti(u"tests/aspetto/"_s);

std::map<QString, std::function<void()>> &scene()
{
    static std::map<QString, std::function<void()>> mappa;
    return mappa;
}

void aggiungiSchermateEFogli()
{
    for (const VoceSchermata &voce : Schermate::getSchermate())
        if (Schermate::trova(voce.classe) || Schermate::trova(voce.altraClasse))
            scene()[voce.id] = [id = voce.id.toString()] { StackScreenNavigatorCatalogo::getInstance().avvia(id); };
    for (const QString &foglio : QDir(CARTELLA).entryList({u"Foglio*.qml"_s}))
        scene()[QFileInfo(foglio).baseName()] = [foglio] { Scene::mostraFoglio(foglio); };
}

QQuickItem *cerca(QQuickItem *voce, const QString &nome)
{
    if (voce->objectName() == nome)
        return voce;
    const QList<QQuickItem *> figli = voce->childItems();
    for (auto figlio = figli.crbegin(); figlio != figli.crend(); ++figlio) // what lies on top comes last
        if (QQuickItem *trovato = cerca(*figlio, nome))
            return trovato;
    return nullptr;
}

/// What the window shows once it has come to rest.
QImage fotografa(QQuickWindow &finestra)
{
    QImage prima;
    QImage ora;
    for (int volte = 0; volte < 12 && (prima.isNull() || ora != prima); ++volte) {
        prima = ora;
        QTest::qWait(300);
        ora = finestra.grabWindow();
    }
    return ora;
}

/// How a picture is made: its language, and the width of the window.
struct Vista
{
    QString lingua;
    int larghezza;
};

/// Opens each scene in a window and writes what it shows. False when that fails.
bool disegna(const Vista &vista, const QString &cartella, const QString &parte)
{
    ZelvoTheme::setInstance(std::make_unique<ZelvoTheme>(vista.larghezza > 800));
    M::setLingua(vista.lingua);
    Motore motore;
    motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
    auto *finestra = qobject_cast<QQuickWindow *>(motore.rootObjects().value(0));
    if (!finestra || !QDir().mkpath(cartella))
        return false;
    finestra->resize(vista.larghezza, 800);
    for (const auto &[nome, apri] : scene()) {
        if (!nome.contains(parte, Qt::CaseInsensitive))
            continue;
        apri();
        if (!fotografa(*finestra).save(cartella + u'/' + nome + u".png"_s))
            return false;
        while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
            popup->close();
            QTest::qWait(Popup::DURATA_CHIUSURA + 50);
        }
    }
    return true;
}

/// Each view in a process of its own: they draw side by side, and none inherits what another left.
int disegnaTutte(const QStringList &argomenti)
{
    std::list<QProcess> processi;
    for (const char *lingua : {"it", "en", "es"}) {
        for (const char *larghezza : {"500", "1280"}) {
            QProcess &processo = processi.emplace_back();
            processo.setProcessChannelMode(QProcess::ForwardedChannels);
            processo.start(
                QCoreApplication::applicationFilePath(),
                {argomenti.at(1), argomenti.value(2), QLatin1StringView(lingua), QLatin1StringView(larghezza)});
        }
    }
    int falliti = 0;
    for (QProcess &processo : processi)
        falliti += !processo.waitForFinished(-1) || processo.exitCode() != 0;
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
    QTest::qWait(400);
    const auto *finestra = qobject_cast<QQuickWindow *>(QGuiApplication::topLevelWindows().first());
    return cerca(finestra->contentItem(), nome);
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    if (argomenti.size() < 2)
        qFatal("prove_aspetto FOLDER [NAME]");
    if (argomenti.size() < 5)
        return disegnaTutte(argomenti);

    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    ResolverCatalogo::getInstance().inizializza();
    aggiungiSchermateEFogli();
    const QString cartella = argomenti.at(1) + u'/' + argomenti.at(3) + u'-' + argomenti.at(4);
    return disegna({argomenti.at(3), argomenti.at(4).toInt()}, cartella, argomenti.at(2)) ? 0 : 1;
}
