// The catalogue on a tablet's screen, with 100,000 articles and their pictures: opened, searched and flicked, beside a
// grid of as many bare pictures with a text. Frames are drawn by the processor here, where a device has its graphics
// chip.
#include "CasaProva.h"
#include "CatalogoMisura.h"
#include "Misura.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "views/Motore.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/articoli/CatalogoView.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/prodotto/ProductView.h"

#include <QGuiApplication>
#include <QPainter>
#include <QQuickItem>
#include <QQuickWindow>

#include <filesystem>

using namespace Qt::StringLiterals;

namespace {
// Measures frames in the application's own window, first on a bare grid and then on the real
// catalogue, through the same Banco::apri and Banco::scorri. The pictures, the preferences and the
// two substitute pages have to be in place before the window is loaded. Each call of apri leaves
// its screen open, and scorri works on whichever grid is there, so the order of the calls in main
// decides what is measured. Searches, categories and products come last and use the catalogue view
// left open.
constexpr char GRIGLIA_NUDA[] = R"(
import QtQuick
Rectangle {
    property QtObject vista
    GridView {
        objectName: "articoli"
        property int colonne: 4
        anchors.fill: parent
        cellWidth: 317; cellHeight: 440; reuseItems: true
        model: 100000
        delegate: Item {
            Image { width: 281; height: 281; asynchronous: true; source: "FOLDER/" + (index + 1) + ".jpg" }
            Text { y: 290; text: "Camicia " + index + " in cotone classico" }
        }
    }
})";

/// Thumbnails as a download leaves them: a hundred files, under a name for each article.
void disegnaFigure(const QString &cartella)
{
    QDir().mkpath(cartella);
    const auto file = [&cartella](int numero) { return u"%1/%2.jpg"_s.arg(cartella).arg(numero); };
    // The first hundred must exist before the links that point to them: 101 becomes another name
    // of 2.jpg, and 200 of 1.jpg. Each article thus has a path of its own, while the disk holds a
    // hundred pictures.
    for (int numero = 1; numero <= 100'000; ++numero) {
        if (numero > 100) {
            std::filesystem::create_hard_link(file(numero % 100 + 1).toStdString(), file(numero).toStdString());
            continue;
        }
        QImage figura(330, 330, QImage::Format_RGB32);
        QPainter pennello(&figura);
        // Thirty by thirty squares of 11 pixels fill the 330. Square 31 is in column 1 and row 1,
        // at (11, 11).
        for (int i = 0; i < 900; ++i)
            pennello.fillRect(i % 30 * 11, i / 30 * 11, 11, 11, QColor::fromHsv((numero * i) % 360, 90, 220));
        figura.save(file(numero), "JPEG", 70);
    }
}

class Banco
{
public:
    Banco()
    {
        m_motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
        m_finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
        m_finestra->resize(1280, 800);
        // Subtracting the clock at the start and adding it at the end leaves the time between:
        // -100 + 108 = 8.
        QObject::connect(m_finestra, &QQuickWindow::beforeRendering, [this] { m_pittura -= getLavoro(); });
        QObject::connect(m_finestra, &QQuickWindow::frameSwapped, [this] { m_pittura += getLavoro(); });
    }

    /// From the home to the first frame, five times; the last one stays.
    QList<double> apri(const QString &evento)
    {
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        QList<double> tempi;
        for (int i = 0; i < 5; ++i) {
            // Each round starts from the home with the cache of articles emptied, so that no
            // opening profits from the one before. The pauses keep work left over from one step
            // out of the next figure.
            navigatore.avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
            aspetta(700);
            Articoli::svuotaCache();
            tempi.append(misura([&] { navigatore.getActiveView()->dispatchEvent(evento); }));
            aspetta(700);
        }
        return tempi;
    }

    /// Until the frame that shows what it did.
    double misura(const std::function<void()> &passo)
    {
        const double inizio = getLavoro();
        passo();
        QEventLoop attesa;
        // Connected after the step, so a frame swapped during it doesn't end the wait. The
        // connection goes with the loop.
        QObject::connect(m_finestra, &QQuickWindow::frameSwapped, &attesa, &QEventLoop::quit);
        // Asks for a frame even when the step changed nothing on the screen; otherwise the loop
        // could wait for ever.
        m_finestra->update();
        attesa.exec();
        return getLavoro() - inizio;
    }

    struct Fotogrammi
    {
        QList<double> interi;
        QList<double> senzaPittura;
    };
    // Here prima is the index of an article, while passo is in pixels per frame.
    Fotogrammi scorri(double prima, int fotogrammi, double passo)
    {
        // Found by name, so the bare page must keep this objectName and the two properties read
        // below.
        QQuickItem *griglia = m_finestra->findChild<QQuickItem *>(u"articoli"_s);
        // With four columns and cells 440 high, article 99,500 is at 99,500 / 4 * 440 =
        // 10,945,000.
        double y = prima / griglia->property("colonne").toDouble() * griglia->property("cellHeight").toDouble();
        griglia->setProperty("contentY", y);
        // The jump loads a new set of tiles, which must not count in the first frame.
        aspetta(300);
        QList<double> tempi, senzaPittura;
        for (int i = 0; i < fotogrammi; ++i) {
            // Emptied at each frame, so that the subtraction below takes away this frame's
            // painting and no other's.
            m_pittura = 0;
            tempi.append(misura([&] { griglia->setProperty("contentY", y += passo); }));
            senzaPittura.append(tempi.last() - m_pittura);
        }
        return {tempi, senzaPittura};
    }

private:
    double m_pittura = 0;
    Motore m_motore;
    // Owned by m_motore, and valid as long as it is.
    QQuickWindow *m_finestra;
};
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    Preferenze::setPreferenzaBoolean(Definizioni::ORDINE_VELOCE, true);
    Preferenze::setPreferenzaUInt(Definizioni::DIMENSIONE_TESTO, 11);
    Preferenze::setPreferenzaString(Definizioni::DESCRIZIONE_CATALOGO1PREZZO, u"[pref]"_s);
    Preferenze::setPreferenzaString(Definizioni::SUGGERIMENTI_LONGPRESS, u"1,2,3,4,5"_s);
    catalogoMisura::apri();
    // One assignment for both: the application looks for its pictures in the folder that
    // disegnaFigure fills.
    const QString cartella = PreferenzeStaticheCommon::cartellaImmagini = casa.filePath(u"figure"_s);
    disegnaFigure(cartella);

    QFile pagina(casa.filePath(u"Nuda.qml"_s));
    // The folder goes in as an encoded URL, so a path with spaces or accents still works inside
    // the QML text.
    if (!pagina.open(QIODevice::WriteOnly)
        || pagina.write(QByteArray(GRIGLIA_NUDA).replace("FOLDER", QUrl::fromLocalFile(cartella).toEncoded())) < 0)
        return 1;
    // Closed so that the whole page is on the disk before the engine reads it.
    pagina.close();
    // Both substitute pages declare a property vista, and this makes the view that stands behind
    // them.
    const auto vuota = [] { return std::make_unique<common::CatalogoView>(); };
    Schermate::aggiungi("InfoView", QUrl::fromLocalFile(pagina.fileName()), vuota);
    QFile home(casa.filePath(u"Casa.qml"_s)); // the real one closes the order
    if (!home.open(QIODevice::WriteOnly) || home.write("import QtQuick\nRectangle { property QtObject vista }") < 0)
        return 1;
    home.close();
    Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(home.fileName()), vuota);

    Banco banco;
    // Kept for later: the openings of the catalogue and of a product are both set beside it.
    const double nuda = getQuantile(banco.apri(u"goInfo"_s));
    const Banco::Fotogrammi nudi = banco.scorri(0, 200, 50);
    riferisciApertura("the catalogue of 100,000 articles", banco.apri(u"goArticoli"_s), nuda);
    const Banco::Fotogrammi inizio = banco.scorri(0, 200, 50);
    // Starts 500 articles before the end. The 200 steps of 50 pixels cover 10,000, less than 23
    // rows of 440, so the grid doesn't run out.
    const Banco::Fotogrammi fine = banco.scorri(99'500, 200, 50);
    Cifra("  flicked, a frame", getQuantile(inizio.interi)).accanto("a bare grid", getQuantile(nudi.interi)).entro(8);
    Cifra("  99% of them", getQuantile(inizio.interi, 0.99))
        .accanto("a bare grid", getQuantile(nudi.interi, 0.99))
        .entro(8);
    Cifra("  99% of them, without the painting", getQuantile(inizio.senzaPittura, 0.99))
        .accanto("a bare grid", getQuantile(nudi.senzaPittura, 0.99));
    Cifra("  a frame at the end", getQuantile(fine.interi))
        .accanto("at the start", getQuantile(inizio.interi))
        .entro(8);
    // One row of 440 at each frame, four tiles wide: 500 frames pass 2,000 tiles and bring the
    // grid from article 1,000 to 3,000, where the next run goes on with 10,000 more.
    banco.scorri(1'000, 500, 440);
    const double memoria = getMemoria();
    banco.scorri(3'000, 2'500, 440);
    Cifra("  memory after 12,000 tiles", getMemoria(), "MB").accanto("after 2,000", memoria);

    // Taken while the catalogue is the active view; the steps below rely on it.
    auto *vista =
        qobject_cast<views::articoli::CatalogoView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    // The step gets the number of its run, 0 to 4, so that it can ask for something different each
    // time.
    const auto ripeti = [&](const char *nome, double massimo, const std::function<void(int)> &passo) {
        QList<double> tempi;
        for (int i = 0; i < 5; ++i)
            tempi.append(banco.misura([&] { passo(i); }));
        Cifra(nome, getQuantile(tempi)).entro(massimo);
    };
    const auto cerca = [vista](const QString &testo) {
        vista->getRicerca()->setText(testo);
        vista->getRicerca()->cercaManuale();
    };
    ripeti("  a press of + shown", FOTOGRAMMA,
           [&](int) { vista->piu(int(vista->property("posizione").toDouble()) + 4); });
    ripeti("  a text searched", 100, [&](int i) {
        cerca(QStringList{u"cotone"_s, u"lana"_s, u"pelle"_s, u"lino"_s, u"seta"_s}[i]);
    });
    ripeti("  a barcode searched", 50, [&](int i) { cerca(QString::number(8000000054321 + i)); });
    // Clears the last barcode, so that the categories aren't chosen within its results.
    cerca({});
    ripeti("  a category chosen", 100,
           [](int i) { GestoreCategorie::selezionaCategoriaUno(u"Categoria %1"_s.arg(i), 1); });

    // With its hundred related articles.
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QList<double> aperture, passi;
    for (int i = 0; i < 5; ++i) {
        // Opens articles 0, 2, 4, 6 and 8 and moves on to the one after, so no product comes up
        // twice in the five rounds.
        aperture.append(banco.misura([&] { vista->apri(2 * i); }));
        aspetta(700);
        passi.append(banco.misura([&] { qobject_cast<ProductView *>(navigatore.getActiveView())->sfoglia(1); }));
        // Back to the catalogue, from which the next product is opened.
        navigatore.goBack();
        aspetta(700);
    }
    riferisciApertura("a product", aperture, nuda, 50);
    Cifra("  the next one shown", getQuantile(passi)).entro(50);
    return 0;
}
