// A whole download of 100,000 articles and 20,000 customers from a server on another thread, beside the bare libraries;
// the same again; 5,000 deletions; 50,000 discounts; 500 names that an incremental run skips. With each, the longest
// turns of the event loop. The pictures are queued, but the server keeps them back: the bare side has none.
#include "CasaProva.h"
#include "Nudo.h"
#include "OrdineProva.h"
#include "XMLCatalogo.h"
#include "sync/ScaricoProva.h"
#include "sync/Testi.h"

#include <QGuiApplication>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QThread>

#include <cstdio>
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

/// The time that this thread has worked: the turns of a loaded machine say nothing by the clock alone.
qint64 getLavoro()
{
    timespec tempo{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &tempo);
    return tempo.tv_sec * 1000 + tempo.tv_nsec / 1'000'000;
}

/// Runs a download and answers its milliseconds: all, or those from one line of its log to another.
qint64 misura(const char *nome, ScaricoProva &prova, const QString &da = {}, const QString &a = {})
{
    const QString giornale = ResolverGenerico::getInstance().getFileDatabase() + "-journal"_L1;
    struct Turno
    {
        qint64 lavoro = 0;
        qint64 orologio = 0;
        QString riga;
    } turno, conferma;
    QElapsedTimer orologio, battuta;
    qint64 lavoro = getLavoro(), inizio = 0, fine = -1;
    bool isAperta = false;
    QTimer battito;
    battito.callOnTimeout([&] {
        const bool eraAperta = std::exchange(isAperta, QFile::exists(giornale));
        const qint64 prima = std::exchange(lavoro, getLavoro());
        const Turno questo{lavoro - prima, battuta.restart(),
                           prova.diario->righe.value(prova.diario->righe.size() - 1)};
        if (Turno &massimo = eraAperta && !isAperta ? conferma : turno; questo.lavoro > massimo.lavoro)
            massimo = questo;
    });
    battito.start(1);
    battuta.start();
    orologio.start();
    const QString errore = prova.scarica([&](const QString &riga) {
        if (riga == da)
            inizio = orologio.elapsed();
        else if (riga == a)
            fine = orologio.elapsed();
    });
    const qint64 durata = (fine < 0 ? orologio.elapsed() : fine) - inizio;
    std::printf("%-22s %6lld ms %s\n  longest turn %lld ms of work (%lld by the clock) after \"%s\"; with a commit "
                "%lld (%lld)\n",
                nome, durata, qPrintable(errore), turno.lavoro, turno.orologio, qPrintable(turno.riga), conferma.lavoro,
                conferma.orologio);
    return durata;
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    const CartellaRemota cartella;
    std::optional<ScaricoProva> prova(std::in_place);
    OrdineProva::imposta(u"IMMAGINI_DOWNLOAD_AGENTI=1 URLREQUEST_TIMEOUT=3000000 URLBase=%1"_s.arg(cartella.url));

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
    std::printf("%-22s %6.0f ms\n", "bare", nudo);
    const auto prima = double(misura("a whole download", *prova));
    const auto seconda = double(misura("again, unchanged", *prova));
    std::printf("x%.2f of bare; the second x%.2f of the first\n", prima / nudo, seconda / prima);
    OrdineProva::imposta(u"SuffissoFileAgente=-meno"_s);
    misura("5,000 deletions", *prova, M::m(MCatalogo::SYNC_ELIMINAZIONE_ARTICOLI), M::m(MCatalogo::SYNC_DOWNLOAD_LOGO));

    prova.emplace();
    prova->setXML(prova->CATALOGO, prova->elementi("xar", "A"));
    for (const auto &[nome, sconto] : {std::pair("50,000 discounts", 5), std::pair("again, 50 changed", 6)}) {
        QByteArray regole;
        for (int i = 0; i < 50'000; ++i)
            regole += u"<xsc><art>A%1</art><sco>%2</sco></xsc>"_s.arg(i).arg(i % 1000 ? 5 : sconto).toUtf8();
        prova->setXML(u"sconti.xml"_s, regole);
        misura(nome, *prova);
    }

    prova.emplace();
    OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE"_s);
    QByteArray indice;
    for (int i = 1000; i < 1500; ++i)
        indice += "catalog_xar_-agenti_" + QByteArray::number(i) + ".xml\n";
    prova->setFile(u"catalog_xar_-agenti_index.txt"_s, indice);
    prova->setXML(u"catalog_xar_-agenti_0.xml"_s, "<type>xar</type><last>1</last>");
    misura("650 skipped names", *prova);
    misura("nothing new", *prova);
    std::printf("  data files asked for: %lld\n", prova->getFileRichiesti().filter(u"_0.xml"_s).size());
}
