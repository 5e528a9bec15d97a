#include "control/clienti/GestoreAllegati.h"
#include "IndirizziProva.h"
#include "InstallazioneProva.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/file/HelperFile.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"

#include <QDir>

using namespace Qt::StringLiterals;

class GestoreAllegatiTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServerProva> m_server;
    QStringList m_esiti; ///< one text for every call of the listener

    /// Tells groups by name, documents by their fields and files by their last folder and name.
    static QString descrivi(const std::any &dati)
    {
        if (const auto *gruppi = std::any_cast<QStringList>(&dati))
            return u'[' + gruppi->join(u',') + u']';
        if (const auto *file = std::any_cast<QString>(&dati))
            return QFileInfo(*file).fileName() + u'=' + HelperFile::getStringaDaFile(*file);
        QStringList righe;
        for (const auto &a : std::any_cast<GestoreAllegati::Lista>(dati))
            righe.append(QStringList{a->nome, a->descrizione, a->hash, a->gruppo, a->cliente}.join(u'|'));
        return righe.join(u' ');
    }

    ProgressListenerPtr ascolta()
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionSetDati([this](const std::any &dati) { m_esiti.append(descrivi(dati)); });
        listener->setFunctionErrore([this](const Errore &errore) { m_esiti.append("! "_L1 + errore.messaggio()); });
        return listener;
    }

    GestoreAllegati::FunzioneErrore annotaErrore()
    {
        return [this](const Errore &errore) { m_esiti.append("! "_L1 + errore.messaggio()); };
    }

    static std::shared_ptr<Allegato> allegato(const QString &nome)
    {
        const auto nuovo = std::make_shared<Allegato>();
        nuovo->nome = nome;
        nuovo->gruppo = u"Schede"_s;
        nuovo->cliente = u"C1"_s;
        nuovo->articolo = u"A1"_s;
        nuovo->hash = u"h+1"_s;
        return nuovo;
    }

    static QDir cartella() { return QDir(HelperFile::getSottocartellaInterna(u"allegati"_s)); }
    static QStringList fileScaricati() { return cartella().entryList(QDir::Files); }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, u"7"_s);
        cartella().removeRecursively();
        m_esiti.clear();
        m_server = std::make_unique<ServerProva>();
        installa({{u"SERVER_PRODOTTO"_s, m_server->url({})}});
        Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"anna"_s);
    }

    void listsGroupsAndDocuments_data()
    {
        const QString nessuno = "! "_L1 + M::m(MCatalogo::ALLEGATI_NESSUNO_GRUPPO) + " Schede"_L1;
        QTest::addColumn<bool>("gruppi");
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("groups") << true << R"({"g":["Schede",2],"err":""})"_ba << u"[Schede,2]"_s;
        QTest::newRow("no groups") << true << R"({"g":[]})"_ba << u"[]"_s;
        QTest::newRow("groups missing") << true << "{}"_ba << u"! Gruppi non ricevuti"_s;
        QTest::newRow("groups no list") << true << R"({"g":"x"})"_ba << u"! Gruppi non array"_s;
        QTest::newRow("documents") << false << R"({"a":[{"nom":"a.pdf","des":"Uno","hash":"h"},{"nom":5}]})"_ba
                                   << u"a.pdf|Uno|h|Schede|C1 |||Schede|C1"_s;
        QTest::newRow("no documents") << false << R"({"a":[]})"_ba << nessuno;
        QTest::newRow("documents missing") << false << "{}"_ba << u"! Allegati non ricevuti"_s;
        QTest::newRow("documents no list") << false << R"({"a":{}})"_ba << u"! Allegati non array"_s;
        QTest::newRow("refused") << false << R"({"a":[],"err":"Accesso negato"})"_ba << u"! Accesso negato"_s;
        QTest::newRow("null") << true << "null"_ba << u"! Risposta allegati non valida"_s;
    }
    void listsGroupsAndDocuments()
    {
        QFETCH(bool, gruppi);
        QFETCH(QByteArray, risposta);
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = risposta});
        Soggetto cliente;
        cliente.setCodice(u"C1"_s);
        if (gruppi)
            GestoreAllegati::getGruppiAsincrono(&cliente, ascolta());
        else
            GestoreAllegati::getAllegatiClienteAsincrono(&cliente, u"Schede"_s, ascolta());
        QTRY_COMPARE(m_esiti.size(), 1);
        QTEST(m_esiti.first(), "atteso");
        const QMap<QString, QString> gruppo{{u"op"_s, u"g"_s}};
        const QMap<QString, QString> documenti{{u"op"_s, u"c"_s}, {u"gru"_s, u"Schede"_s}, {u"cod"_s, u"C1"_s}};
        QMap<QString, QString> campi = m_server->richieste.first().campi();
        QCOMPARE(campi.take(u"u"_s), u"anna"_s);
        for (const QString &altro : {u"p"_s, u"a"_s, u"app"_s, u"v"_s})
            QVERIFY(campi.remove(altro));
        QCOMPARE(campi, gruppi ? gruppo : documenti);
    }

    void everyFailureIsToldOnce()
    {
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = "giù"_ba, .stato = 500});
        GestoreAllegati::getGruppiAsincrono(nullptr, ascolta());
        QTRY_COMPARE(m_esiti.size(), 1);
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = "<html>"_ba});
        GestoreAllegati::getGruppiAsincrono(nullptr, ascolta());
        QTRY_COMPARE(m_esiti.size(), 2);
        QTest::qWait(50);
        QCOMPARE(m_esiti.filter(u"! "_s).size(), 2);

        m_esiti.clear();
        const Soggetto senzaCodice;
        const auto orfano = std::make_shared<Allegato>();
        GestoreAllegati::getAllegatiClienteAsincrono(nullptr, u"Schede"_s, ascolta());
        GestoreAllegati::getAllegatiClienteAsincrono(&senzaCodice, u"Schede"_s, ascolta());
        GestoreAllegati::downloadAllegato(nullptr, ascolta());
        GestoreAllegati::downloadAllegato(orfano, ascolta());
        QCOMPARE(m_esiti, (QStringList{u"! Cliente non selezionato"_s, u"! Codice cliente non valido"_s,
                                       u"! Allegato non valido"_s, u"! Codice allegato non valido"_s}));
        QCOMPARE(m_server->richieste.size(), 2);
    }

    void downloadsUnderASafeName_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("file");
        QTest::newRow("as it is") << u"listino.PDF"_s << u"allegato_7.PDF"_s;
        QTest::newRow("without a point") << u"report"_s << u"allegato_7.report"_s;
        QTest::newRow("a path") << u"x./../../.bashrc/y"_s << u"allegato_7.bin"_s;
        QTest::newRow("not plain") << u"a.p%df"_s << u"allegato_7.bin"_s;
        QTest::newRow("too long") << u"a."_s + QString(41, u'x') << u"allegato_7.bin"_s;
        QTest::newRow("none") << u"a."_s << u"allegato_7.bin"_s;
    }
    void downloadsUnderASafeName()
    {
        QFETCH(QString, nome);
        QFETCH(QString, file);
        HelperFile::scriviStringaSuFile(cartella().filePath(file), u"vecchio"_s);
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = R"({"file":"Y2lhbw=="})"_ba});
        GestoreAllegati::downloadAllegato(allegato(nome), ascolta());
        QVERIFY(fileScaricati().isEmpty()); // the old one is no answer to this request
        QTRY_COMPARE(m_esiti, QStringList(file + "=ciao"_L1));
        const QMap<QString, QString> campi = m_server->richieste.first().campi();
        QCOMPARE((QStringList{campi[u"op"_s], campi[u"cod"_s], campi[u"file"_s], campi[u"hash"_s]}),
                 (QStringList{u"c"_s, u"C1"_s, nome, u"h+1"_s}));
    }

    void aBrokenFileIsAnError_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("missing") << "{}"_ba << u"! Allegato non ricevuti"_s;
        QTest::newRow("no Base64") << R"({"file":"%%"})"_ba << u"! Dati Base64 non validi"_s;
    }
    void aBrokenFileIsAnError()
    {
        QFETCH(QByteArray, risposta);
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = risposta});
        const auto articolo = allegato(u"a.pdf"_s);
        articolo->cliente.clear();
        GestoreAllegati::apriUrl(articolo, annotaErrore());
        QTRY_COMPARE(m_esiti.size(), 1);
        QTEST(m_esiti.first(), "atteso");
        QCOMPARE(m_server->richieste.first().campi()[u"op"_s], u"a"_s);
        QVERIFY(fileScaricati().isEmpty());
    }

    void opensDocumentsOnly()
    {
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = R"({"file":"Y2lhbw=="})"_ba});
        const IndirizziProva indirizzi;
        GestoreAllegati::apriUrl(allegato(u"a.PDF"_s), annotaErrore());
        QTRY_COMPARE(indirizzi.aperti.size(), 1);
        QCOMPARE(QUrl(indirizzi.aperti.first()).fileName(), u"allegato_7.PDF"_s);
        GestoreAllegati::apriUrl(allegato(u"film.mp4"_s), annotaErrore());
        QTRY_COMPARE(indirizzi.aperti.size(), 2);
        GestoreAllegati::apriUrl(allegato(u"a.desktop"_s), annotaErrore());
        QTRY_COMPARE(m_esiti.size(), 1);
        QCOMPARE(indirizzi.aperti.size(), 2);
        QVERIFY2(m_esiti.last().startsWith("! "_L1) && m_esiti.last().contains("desktop"_L1),
                 qPrintable(m_esiti.last()));
        QDesktopServices::setUrlHandler(u"file"_s, this, "none"); // no application takes it
        GestoreAllegati::apriUrl(allegato(u"a.pdf"_s), annotaErrore());
        QTRY_COMPARE(m_esiti.size(), 2);
    }

    void sharesAndTidiesUp()
    {
        m_server->setRisposta(u"/catalogo/allegati/"_s, {.corpo = R"({"file":"Y2lhbw=="})"_ba});
        const auto prova = [this](bool isEliminaDopo) {
            m_esiti.clear();
            GestoreAllegati::condividi(allegato(u"a.PDF"_s), annotaErrore(), isEliminaDopo);
            return QTest::qWaitFor([this] { return !m_esiti.isEmpty(); }, 60'000);
        };
        QVERIFY(prova(true));
        QCOMPARE(m_esiti, QStringList(u"! Estensione non installata"_s));
        QVERIFY(fileScaricati().isEmpty());

        QVERIFY(prova(false));
        QCOMPARE(fileScaricati().size(), 1);
        QVERIFY(prova(true));
        QVERIFY(fileScaricati().isEmpty());
    }
};

PROVA(GestoreAllegatiTest);
#include "GestoreAllegatiTest.moc"
