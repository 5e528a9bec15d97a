// A whole download of 100,000 articles and 20,000 customers from a server on another thread, beside the bare libraries;
// the same again; 5,000 deletions; 50,000 discounts; 500 names that an incremental run skips. With each, the longest
// turns of the event loop. The pictures are queued, but the server keeps them back: the bare side has none. Before them
// the memory that such downloads take, in a process of its own: this one has the server's files, too.
#include "CasaProva.h"
#include "Misura.h"
#include "Nudo.h"
#include "OrdineProva.h"
#include "XMLCatalogo.h"
#include "sync/ScaricoProva.h"
#include "sync/Testi.h"

#include <QGuiApplication>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QProcess>
#include <QThread>

#include <future>

using namespace Qt::StringLiterals;

namespace {
constexpr int ARTICOLI = 100'000;

QByteArray getXMLClienti()
{
    QByteArray xml = "<clienti>";
    for (int i = 0; i < 20'000; ++i) {
        xml += u"<xs><cod>C%1</cod><den>Cliente %2</den><ind>Via Roma "
               u"%1</ind><com>Bologna</com><cap>40100</cap><pro>BO</pro>"
               "<pi>9%1</pi><tel>051 %1</tel><ema>c%1@prova.example</ema><pag>RB60</pag><lis>AL</lis></xs>\n"_s.arg(i)
                   .arg(i * 7919 % 20'000)
                   .toUtf8();
    }
    return xml + "</clienti>";
}

/// Serves the large files without taking the window's time.
class CartellaRemota : public QThread
{
public:
    CartellaRemota()
    {
        start();
        url = m_url.get_future().get();
    }
    ~CartellaRemota() override
    {
        quit();
        wait();
    }

    QString url;

protected:
    void run() override
    {
        ServerProva server;
        server.setRisposta(u"/catalogo-agenti.xml"_s, {.corpo = getXMLCatalogo(ARTICOLI)});
        server.setRisposta(u"/catalogo-meno.xml"_s, {.corpo = getXMLCatalogo(ARTICOLI - 5000)});
        server.setRisposta(u'/' + ScaricoProva::CLIENTI, {.corpo = getXMLClienti()});
        server.setGestoreCartella(u"/articolo"_s, [](const auto &) { return ServerProva::Risposta{.isMuta = true}; });
        m_url.set_value(server.url(u"/"_s));
        exec();
    }

private:
    std::promise<QString> m_url;
};

void preleva(const QString &url, const QString &file)
{
    QNetworkAccessManager rete;
    QFile uscita(file);
    uscita.open(QIODevice::WriteOnly);
    QNetworkReply *risposta = rete.get(QNetworkRequest(QUrl(url)));
    QEventLoop attesa;
    QObject::connect(risposta, &QNetworkReply::readyRead, [&] { uscita.write(risposta->readAll()); });
    QObject::connect(risposta, &QNetworkReply::finished, &attesa, &QEventLoop::quit);
    attesa.exec();
}

struct Corsa
{
    double durata = 0;
    // The longest turns, by the work of the thread: those of a loaded machine say nothing by the clock.
    double turno = 0;
    double conferma = 0; ///< one with a commit

    void riferisciTurni() const
    {
        Cifra("  longest turn", turno).entro(TURNO);
        Cifra("  longest turn with a commit", conferma);
    }
};

/// Runs a download and answers its time: all, or that from one line of its log to another.
Corsa misura(ScaricoProva &prova, const QString &da = {}, const QString &a = {})
{
    const QString giornale = ResolverGenerico::getInstance().getFileDatabase() + "-journal"_L1;
    Corsa corsa;
    double lavoro = getLavoro(), inizio = 0, fine = -1;
    bool isAperta = false;
    QTimer battito;
    battito.callOnTimeout([&] {
        const bool eraAperta = std::exchange(isAperta, QFile::exists(giornale));
        const double prima = std::exchange(lavoro, getLavoro());
        double &massimo = eraAperta && !isAperta ? corsa.conferma : corsa.turno;
        massimo = std::max(massimo, lavoro - prima);
    });
    battito.start(1);
    QElapsedTimer orologio;
    orologio.start();
    const QString errore = prova.scarica([&](const QString &riga) {
        if (riga == da)
            inizio = getMillisecondi(orologio);
        else if (riga == a)
            fine = getMillisecondi(orologio);
    });
    if (!errore.isEmpty())
        qFatal("%s", qPrintable(errore));
    corsa.durata = (fine < 0 ? getMillisecondi(orologio) : fine) - inizio;
    return corsa;
}

void scaricaDa(const QString &url)
{
    OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1 URLREQUEST_TIMEOUT=3000000 URLBase=%1"_s.arg(url));
}

/// A cheap phone ends an application that has some 500 MB, of which the screens and their pictures take their share.
void misuraMemoria(const QString &url)
{
    ScaricoProva prova;
    scaricaDa(url);
    for (const char *nome : {"the most memory of a first download", "  of an unchanged one"}) {
        QFile massimo(u"/proc/self/clear_refs"_s);
        massimo.open(QIODevice::WriteOnly | QIODevice::Unbuffered);
        massimo.write("5"); // counted anew
        misura(prova);
        Cifra(nome, getMemoria("VmHWM"), "MB").entro(350);
    }
    aspetta(1000); // a thread gives it back
    const double memoria = getMemoria();
    for (int i = 2; i < 7; ++i)
        misura(prova);
    aspetta(1000);
    Cifra("  more that is left after seven than after two", getMemoria() - memoria, "MB");
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    if (argc > 1) {
        misuraMemoria(QString::fromLocal8Bit(argv[1]));
        return 0;
    }
    const CartellaRemota cartella;
    QProcess::execute(QCoreApplication::applicationFilePath(), {cartella.url});
    std::optional<ScaricoProva> prova(std::in_place);
    scaricaDa(cartella.url);

    QElapsedTimer orologio;
    orologio.start();
    {
        Nudo nudo(casa.filePath(u"nudo.sqlite"_s),
                  QStringList{u"PRAGMA page_size = 1024"_s, u"PRAGMA cache_size = -16384"_s}
                      + ResolverGenerico::getInstance().getValoriCampoQuery(
                          u"SELECT sql FROM sqlite_master WHERE sql IS NOT NULL"_s));
        const QString file = casa.filePath(u"nudo.xml"_s);
        preleva(cartella.url + ScaricoProva::CATALOGO, file);
        nudo.scarica(file);
        preleva(cartella.url + ScaricoProva::CLIENTI, file);
        nudo.scaricaClienti(file);
    }
    const auto nudo = double(orologio.elapsed());
    const Corsa prima = misura(*prova);
    Cifra("100,000 articles and 20,000 customers downloaded", prima.durata)
        .accanto("the bare libraries", nudo)
        .entroVolte(1.25);
    prima.riferisciTurni();
    const Corsa seconda = misura(*prova);
    Cifra("again, unchanged", seconda.durata).accanto("the bare libraries", nudo).entroVolte(0.45);
    seconda.riferisciTurni();
    OrdineProva::imposta(u"SuffissoFileAgente=-meno"_s);
    const Corsa eliminazioni =
        misura(*prova, M::m(MCatalogo::SYNC_ELIMINAZIONE_ARTICOLI), M::m(MCatalogo::SYNC_DOWNLOAD_LOGO));
    Cifra("5,000 deletions", eliminazioni.durata).entro(1000);
    eliminazioni.riferisciTurni();

    prova.emplace();
    prova->setXML(prova->CATALOGO, prova->elementi("xar", "A"));
    for (const auto &[nome, sconto] : {std::pair("50,000 discounts", 5), std::pair("again, 50 changed", 6)}) {
        QByteArray regole;
        for (int i = 0; i < 50'000; ++i)
            regole += u"<xsc><art>A%1</art><sco>%2</sco></xsc>"_s.arg(i).arg(i % 1000 ? 5 : sconto).toUtf8();
        prova->setXML(u"sconti.xml"_s, regole);
        const Corsa sconti = misura(*prova);
        Cifra(nome, sconti.durata);
        sconti.riferisciTurni();
    }

    prova.emplace();
    OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE"_s);
    QByteArray indice;
    for (int i = 1000; i < 1500; ++i)
        indice += "catalog_xar_-agenti_" + QByteArray::number(i) + ".xml\n";
    prova->setFile(u"catalog_xar_-agenti_index.txt"_s, indice);
    prova->setXML(u"catalog_xar_-agenti_0.xml"_s, "<type>xar</type><last>1</last>");
    Cifra("an incremental run that skips 650 names", misura(*prova).durata).entro(1000);
    Cifra("one with nothing new", misura(*prova).durata);
    Cifra("  data files asked for", double(prova->getFileRichiesti().filter(u"_0.xml"_s).size()), "").entro(0);
}
