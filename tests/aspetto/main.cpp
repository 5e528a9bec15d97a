// Draws the application's look, to be looked at:
//   prove_aspetto FOLDER [NAME]
// makes a picture of every scene, or of those whose names contain NAME, for a phone and a tablet and in each language.

#include "Scene.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/testi/M.h"
#include "objects/ResolverCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"

#include <QDir>
#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <QTest>

#include <map>

using namespace Qt::StringLiterals;

namespace {
const QString CARTELLA = u"" ZELVO_SORGENTI "/tests/aspetto/"_s;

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

/// Opens each scene in a fresh window and writes what it shows. False when that fails.
bool disegna(const QSize &misura, const QString &cartella, const QString &parte)
{
    Motore motore;
    motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
    auto *finestra = qobject_cast<QQuickWindow *>(motore.rootObjects().value(0));
    if (!finestra || !QDir().mkpath(cartella))
        return false;
    finestra->resize(misura);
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
    const QTemporaryDir casa;
    for (const char *variabile : {"HOME", "XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME"})
        qputenv(variabile, casa.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    if (argomenti.size() < 2)
        qFatal("prove_aspetto FOLDER [NAME]");

    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    ResolverCatalogo::getInstance().inizializza();
    aggiungiSchermateEFogli();
    for (const QSize &misura : {QSize(500, 800), QSize(1280, 800)}) {
        ZelvoTheme::setInstance(std::make_unique<ZelvoTheme>(misura.width() > 800));
        for (const QString &lingua : {u"it"_s, u"en"_s, u"es"_s}) {
            M::setLingua(lingua);
            const QString cartella = u"%1/%2-%3"_s.arg(argomenti.at(1), lingua).arg(misura.width());
            if (!disegna(misura, cartella, argomenti.value(2)))
                return 1;
        }
    }
    return 0;
}
