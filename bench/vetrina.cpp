// The catalogue on a tablet's screen, with 100,000 articles and their pictures: opened, searched and flicked, beside a
// grid of as many bare pictures with a text. Frames are drawn by the processor here, where a device has its graphics
// chip.
#include "CasaProva.h"
#include "CatalogoMisura.h"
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
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {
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
    for (int numero = 1; numero <= 100'000; ++numero) {
        if (numero > 100) {
            std::filesystem::create_hard_link(file(numero % 100 + 1).toStdString(), file(numero).toStdString());
            continue;
        }
        QImage figura(330, 330, QImage::Format_RGB32);
        QPainter pennello(&figura);
        for (int i = 0; i < 900; ++i)
            pennello.fillRect(i % 30 * 11, i / 30 * 11, 11, 11, QColor::fromHsv((numero * i) % 360, 90, 220));
        figura.save(file(numero), "JPEG", 70);
    }
}

/// Of the interface's thread alone, in milliseconds: it does not count the wait for the next frame, nor a busy machine.
double getTempoFilo()
{
    timespec tempo;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &tempo);
    return double(tempo.tv_sec) * 1e3 + double(tempo.tv_nsec) / 1e6;
}

double getMegabyte()
{
    QFile stato(u"/proc/self/statm"_s);
    return stato.open(QFile::ReadOnly) ? stato.readAll().split(' ').value(1).toDouble() * getpagesize() / 1e6 : 0;
}

class Banco
{
public:
    Banco()
    {
        m_motore.load(QUrl(u"qrc:/Zelvo/Finestra.qml"_s));
        m_finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
        m_finestra->resize(1280, 800);
        QObject::connect(m_finestra, &QQuickWindow::beforeRendering, [this] { m_pittura -= getTempoFilo(); });
        QObject::connect(m_finestra, &QQuickWindow::frameSwapped, [this] { m_pittura += getTempoFilo(); });
    }

    /// From the home to the first frame, five times; the last one stays.
    void apri(const char *nome, const QString &evento)
    {
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        QList<double> tempi;
        for (int i = 0; i < 5; ++i) {
            navigatore.avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
            attendi(700);
            Articoli::svuotaCache();
            tempi.append(misura([&] { navigatore.getActiveView()->dispatchEvent(evento); }));
            attendi(700);
        }
        printf("%-9s opened in %.0f ms the first time, then %.0f ms\n", nome, tempi.first(), getQuantile(tempi, 0.5));
    }

    /// Until the frame that shows what it did.
    double misura(const std::function<void()> &passo)
    {
        const double inizio = getTempoFilo();
        passo();
        QEventLoop attesa;
        QObject::connect(m_finestra, &QQuickWindow::frameSwapped, &attesa, &QEventLoop::quit);
        m_finestra->update();
        attesa.exec();
        return getTempoFilo() - inizio;
    }

    void scorri(const char *nome, double prima, int fotogrammi, double passo)
    {
        QQuickItem *griglia = m_finestra->findChild<QQuickItem *>(u"articoli"_s);
        double y = prima / griglia->property("colonne").toDouble() * griglia->property("cellHeight").toDouble();
        griglia->setProperty("contentY", y);
        attendi(300);
        QList<double> tempi, senzaPittura;
        for (int i = 0; i < fotogrammi; ++i) {
            m_pittura = 0;
            tempi.append(misura([&] { griglia->setProperty("contentY", y += passo); }));
            senzaPittura.append(tempi.last() - m_pittura);
        }
        printf("%-26s a frame %.1f ms, 99%% within %.1f; without the painting %.1f and %.1f; %.0f MB\n", nome,
               getQuantile(tempi, 0.5), getQuantile(tempi, 0.99), getQuantile(senzaPittura, 0.5),
               getQuantile(senzaPittura, 0.99), getMegabyte());
    }

    static double getQuantile(QList<double> tempi, double quota)
    {
        std::ranges::sort(tempi);
        return tempi.at(qsizetype(double(tempi.size()) * quota));
    }

    static void attendi(int millisecondi)
    {
        QEventLoop attesa;
        QTimer::singleShot(millisecondi, &attesa, &QEventLoop::quit);
        attesa.exec();
    }

private:
    double m_pittura = 0;
    Motore m_motore;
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
    const QString cartella = PreferenzeStaticheCommon::cartellaImmagini = casa.filePath(u"figure"_s);
    disegnaFigure(cartella);

    QFile pagina(casa.filePath(u"Nuda.qml"_s));
    if (!pagina.open(QIODevice::WriteOnly)
        || pagina.write(QByteArray(GRIGLIA_NUDA).replace("FOLDER", QUrl::fromLocalFile(cartella).toEncoded())) < 0)
        return 1;
    pagina.close();
    const auto vuota = [] { return std::make_unique<common::CatalogoView>(); };
    Schermate::aggiungi("InfoView", QUrl::fromLocalFile(pagina.fileName()), vuota);
    QFile home(casa.filePath(u"Casa.qml"_s)); // the real one closes the order
    if (!home.open(QIODevice::WriteOnly) || home.write("import QtQuick\nRectangle { property QtObject vista }") < 0)
        return 1;
    home.close();
    Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(home.fileName()), vuota);

    Banco banco;
    banco.apri("Bare", u"goInfo"_s);
    banco.scorri("bare, flicked", 0, 400, 50);
    banco.apri("Catalogue", u"goArticoli"_s);
    banco.scorri("flicked at the start", 0, 400, 50);
    banco.scorri("flicked at the end", 99'500, 400, 50);
    banco.scorri("2,000 tiles, a row a frame", 1'000, 500, 440);
    banco.scorri("10,000 more", 3'000, 2'500, 440);

    auto *vista =
        qobject_cast<views::articoli::CatalogoView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView());
    const auto ripeti = [&](const char *nome, const std::function<void(int)> &passo) {
        QList<double> tempi;
        for (int i = 0; i < 5; ++i)
            tempi.append(banco.misura([&] { passo(i); }));
        printf("%-14s %6d tiles, shown in %.0f ms\n", nome, vista->getArticoli()->getNumero(),
               Banco::getQuantile(tempi, 0.5));
    };
    const auto cerca = [vista](const QString &testo) {
        vista->getRicerca()->setText(testo);
        vista->getRicerca()->cercaManuale();
    };
    ripeti("plus", [&](int) { vista->piu(int(vista->property("posizione").toDouble()) + 4); });
    ripeti("text", [&](int i) { cerca(QStringList{u"cotone"_s, u"lana"_s, u"pelle"_s, u"lino"_s, u"seta"_s}[i]); });
    ripeti("barcode", [&](int i) { cerca(QString::number(8000000054321 + i)); });
    cerca({});
    ripeti("category", [](int i) { GestoreCategorie::selezionaCategoriaUno(u"Categoria %1"_s.arg(i), 1); });

    // With its hundred related articles.
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QList<double> aperture, passi;
    for (int i = 0; i < 5; ++i) {
        aperture.append(banco.misura([&] { vista->apri(2 * i); }));
        Banco::attendi(700);
        passi.append(banco.misura([&] { qobject_cast<ProductView *>(navigatore.getActiveView())->sfoglia(1); }));
        navigatore.goBack();
        Banco::attendi(700);
    }
    printf("product opened in %.0f ms the first time, then %.0f ms; the next one shown in %.0f ms\n", aperture.first(),
           Banco::getQuantile(aperture, 0.5), Banco::getQuantile(passi, 0.5));
    return 0;
}
