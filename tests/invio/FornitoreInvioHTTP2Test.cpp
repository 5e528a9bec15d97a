#include "invio/FornitoreInvioHTTP2.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "control/account/Decrypt.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/clienti/InvioCliente.h"
#include "control/ordini/RiepilogoArticoli.h"
#include "invio/BancoInvio.h"

#include <QProcess>

#include <zlib.h>

using namespace Qt::StringLiterals;
using T = MCatalogo;

class FornitoreInvioHTTP2Test : public QObject
{
    Q_OBJECT

    using Campi = QMap<QString, QString>;

    static QString inflate(const QString &base64)
    {
        const QByteArray compresso = QByteArray::fromBase64(base64.toLatin1());
        QByteArray testo(1 << 20, '\0');
        uLongf misura = uLongf(testo.size());
        const int esito = uncompress(reinterpret_cast<Bytef *>(testo.data()), &misura,
                                     reinterpret_cast<const Bytef *>(compresso.data()), uLong(compresso.size()));
        return esito == Z_OK ? QString::fromUtf8(testo.first(qsizetype(misura))) : u"no zlib stream"_s;
    }
    /// "name=value" for those that are there, "name!" for the others.
    static QString mostra(const Campi &campi, const QString &attesi)
    {
        QStringList voci = attesi.split(u' ');
        for (QString &voce : voci) {
            const QString nome = voce.section(u'=', 0, 0).remove(u'!');
            voce = campi.contains(nome) ? QString(nome + u'=' + campi[nome]) : QString(nome + u'!');
        }
        return voci.join(u' ');
    }

private Q_SLOTS:
    void initTestCase() { BancoInvio(); }

    void theServerGetsWhatWasWritten()
    {
        BancoInvio banco(u"INVIA_ORDINE_SIMPLE_CSV=1"_s);
        const auto ordine = OrdineProva::riletto(*banco.ordine([](Ordine &o) { o.setNota(u"5 + 5 & più\nsotto"_s); }));
        const auto fornitore = std::make_shared<FornitoreInvioHTTP2>();
        const auto diario = std::make_shared<DiarioProva>();
        fornitore->setListener(diario);
        fornitore->invia(ordine);
        QCOMPARE(diario->attendi(), u""_s);
        QVERIFY(fornitore->isCloudResetta() && !fornitore->isCloudResetta());

        const QDir ricevuti(
            QDir(banco.getCartellaRicevuti()).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot)[0].filePath());
        QCOMPARE(fornitore->getFileTemporanei().size(), 3);
        for (const QString &file : fornitore->getFileTemporanei())
            QCOMPARE(HelperFile::getByteArray(ricevuti.filePath(QFileInfo(file).fileName())),
                     HelperFile::getByteArray(file));
        QProcess lettore;
        lettore.start(u"pdftotext"_s, {ricevuti.filePath(u"1-A01.pdf"_s), u"-"_s});
        QVERIFY(lettore.waitForFinished(60'000));
        QVERIFY(QString::fromUtf8(lettore.readAll()).contains(u"Niccolò"_s));

        pugi::xml_document documento;
        const QString xml = HelperXML::getMarkup(ordine->toXMLCompleto(documento));
        const QString corpo = banco.getPostati()[0][u"corpo"_s];
        QCOMPARE(corpo.first(14), u"encryptedData "_s);
        QCOMPARE(inflate(Decrypt::decryptDefault(corpo.sliced(14))), xml);
        QCOMPARE(HelperXML::getMarkup(FornitoreInvioHTTP2::getXMLDecifrato(corpo)->document_element()), xml);

        QTest::failOnWarning(QRegularExpression(u"qUncompress"_s));
        const QString tagliato = Decrypt::encryptDefault(FornitoreInvioHTTP2::getStringaCompressa(xml).chopped(4));
        QVERIFY_THROWS_EXCEPTION(Errore, FornitoreInvioHTTP2::getXMLDecifrato(tagliato));
    }

    void withoutACipherTheBodyIsOnlyCompressed()
    {
        BancoInvio banco(u"CONSERVAZIONE_CIFRATA=0"_s);
        banco.ordine();
        QCOMPARE(banco.invia(), u""_s);
        OrdineProva::imposta(u"CONSERVAZIONE_CIFRATA=1"_s);
        installa({{u"SERVER_SITO"_s, banco.url({})}});
        banco.ordine();
        QCOMPARE(banco.invia(), u""_s);
        const QList<Campi> postati = banco.getPostati();
        for (const Campi &campi : postati)
            QVERIFY(inflate(campi[u"corpo"_s]).startsWith("<xor>"_L1));
        QVERIFY(postati[0][u"dev"_s].toULongLong() > 0);
        QCOMPARE(postati[1][u"dev"_s], postati[0][u"dev"_s]);
    }

    void settingsShapeTheForm_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attesi");
        const auto riga = [](const char *nome, const char *impostazioni, const char *attesi) {
            QTest::newRow(nome) << QString::fromUtf8(impostazioni) << QString::fromUtf8(attesi);
        };
        riga("defaults", "",
             "destinatario=ordini@ditta.example cliente=bar@cliente.example soggettocod=C7 tipo=OR data=20260305 "
             "ver=031205 numero=1/A01 indicimail=0;1 indicipubblici=0 indicidiretti= nomefile0=1-A01.pdf nomefile2! "
             "store_only! "
             "documento! u!");
        riga("direct file",
             "INVIO_HTTP2_INDICIDIRETTI=0 INVIA_ORDINE_SIMPLE_CSV=1 FORNITORE_FILE_DIRETTO=FORNITORE_FILE_PIPE",
             "indicimail=0;1;2 indicidiretti=0;3 nomefile4!");
        riga("direct file unlisted", "FORNITORE_FILE_DIRETTO=FORNITORE_FILE_PIPE INVIO_HTTP2_INDICE_DIRETTO_ULTIMO=0",
             "indicidiretti=");
        riga("agent", "EmailAgente=io@agente.example", "agente=io@agente.example soggettoag=io@agente.example");
        riga("bad agent", "EmailAgente=io EMAIL_IGNORA_CLIENTE=1", "agente= cliente=");
        riga("further recipients", "DESTINATARI_AGGIUNTIVI=Anna=a@b.example DESTINATARIO_AGGIUNTIVO_CAMPO=campo2",
             "destinatariagg=Anna=a@b.example;due@cliente.example");
        riga("no address in the field", "DESTINATARIO_AGGIUNTIVO_CAMPO=1", "destinatariagg=");
        riga("no body", "INVIO_HTTP2_CORPO=0 INVIO_HTTP2_AUTENTICATO=1", "corpo! numero! soggettode! u=mario");
        riga("a code that is a path", "CodiceAgenteDanea=../A", "nomefile0=1-.._A.pdf");
    }
    void settingsShapeTheForm()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, attesi);
        BancoInvio banco(impostazioni);
        banco.ordine();
        banco.cliente->setCampo1(u"niente"_s);
        banco.cliente->setCampo2(u"due@cliente.example"_s);
        banco.cliente->salva();
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(mostra(banco.getPostati().value(0), attesi), attesi);
        QCOMPARE(banco.getFileRimasti(), QStringList());
    }

    void anAddressThatIsLeftOutIsNamed()
    {
        BancoInvio banco(u"DESTINATARIO_AGGIUNTIVO_CAMPO=1"_s);
        banco.ordine();
        banco.cliente->setEmail(u"bar@cliente.example \n"_s); // a cell that was copied whole
        banco.cliente->setDenominazione(u"Bar\r\nBcc: spia@x.example"_s);
        banco.cliente->setCampo1(u"niente"_s);
        banco.cliente->salva();
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getPostati().value(0)[u"cliente"_s], u"bar@cliente.example"_s);
        QVERIFY(banco.diario->contiene(u"(niente)"_s));
        // The service makes a header of it.
        QCOMPARE(banco.getPostati().value(0)[u"oggetto"_s], u"Ordine 1/A01 Bar Bcc: spia@x.example"_s);
    }

    void aRefusalLeavesTheOrderWaiting_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<QByteArray>("corpo");
        QTest::addColumn<QString>("errore");
        QTest::addColumn<int>("richieste");
        const QByteArray ok = BancoInvio::ACCETTATO;
        const QString server = M::m(M::HELPERURL_ERRORE_SERVER);
        QTest::newRow("401") << 401 << ok << M::m(T::AGENTE_NON_INSERITO) << 1;
        QTest::newRow("409 twice") << 409 << ok << QString(server + ": 409"_L1) << 2;
        QTest::newRow("412 twice") << 412 << ok << QString(server + ": 412"_L1) << 2;
        QTest::newRow("500") << 500 << ok << QString(server + ": 500"_L1) << 1;
        QTest::newRow("501") << 501 << ok << M::m(T::CONSERVAZIONE_ERRORE_DATABASE) << 1;
        QTest::newRow("503") << 503 << ""_ba << M::m(T::CONSERVAZIONE_ERRORE_REGISTRAZIONE) << 1;
        QTest::newRow("known code") << 200 << "<r><msg>EXIST</msg></r>"_ba << M::m(T::HTTP2_FILE_ESISTENTE) << 1;
        QTest::newRow("other code") << 200 << "<r><msg>Chiuso</msg></r>"_ba << u"Chiuso"_s << 1;
        QTest::newRow("413") << 413 << ""_ba << QString(M::m(T::INVIO_TROPPO_GRANDE) + u' ' + server + ": 413"_L1) << 1;
        for (const char *pagina : {"<html><body>OK</body></html>", "<!DOCTYPE html><html><meta><p>Log in"})
            QTest::addRow("a page: %s", pagina) << 200 << QByteArray(pagina) << M::m(T::RISPOSTA_INATTESA) << 1;
        QTest::newRow("no markup") << 200 << "OK"_ba << u"Risposta non supportata"_s << 1;
        QTest::newRow("empty") << 200 << ""_ba << M::m(M::HELPERURL_RISPOSTA_VUOTA) << 1;
        QTest::newRow("no answer") << 0 << ""_ba << QString(M::m(T::LOGIN_TIMEOUT) + " (2032)"_L1) << 1;
    }
    void aRefusalLeavesTheOrderWaiting()
    {
        QFETCH(int, stato);
        QFETCH(QByteArray, corpo);
        BancoInvio banco(u"CONSERVAZIONE_ORDINI=1"_s);
        banco.setRisposta(banco.ORDINI, {.corpo = corpo, .stato = stato, .tagliaDopo = stato == 0 ? 0 : -1});
        banco.ordine();
        QTEST(banco.invia(), "errore");
        QTEST(int(banco.getPostati().size()), "richieste");
        QCOMPARE(banco.getStati(), u"C"_s);
        QCOMPARE(banco.getFileRimasti(), QStringList());
        QCOMPARE(PreferenzeStatiche::isConservazioneOrdini, stato != 501);
    }

    void theServiceCanAskForTheBodyAndTheStore()
    {
        BancoInvio banco(u"INVIO_HTTP2_CORPO=0 CONSERVAZIONE_ORDINI=0"_s);
        QList<int> stati{412, 409, 200};
        banco.setGestore(banco.ORDINI, [&stati](const auto &) -> ServerProva::Risposta {
            return {.corpo = "<r><msg>OK</msg><det>DEST,,XY</det><clo>1</clo></r>", .stato = stati.takeFirst()};
        });
        banco.ordine();
        QCOMPARE(banco.invia(), u""_s);
        QCOMPARE(banco.getNumeriPostati(), u" 1 1"_s);
        QVERIFY(banco.getPostati().last().contains(u"file1"_s));
        QVERIFY(Preferenze::getPreferenzaBoolean(Definizioni::CONSERVAZIONE_ORDINI));
        QCOMPARE(banco.diario->righe.first(2), (QStringList{M::m(T::HTTP2_DESTINATARIO_MANCANTE), u"XY"_s}));
        QCOMPARE(banco.getStati(), u"i"_s);
    }

    void aVisitsPhotoGoesAlongAndStays()
    {
        BancoInvio banco(u"INVIO_ALLEGA_VISITA=1 CONSERVAZIONE_ORDINI=1"_s);
        banco.setRisposta(banco.ORDINI, {.corpo = banco.ACCETTATO}); // not stored, so it goes to the store afterwards
        QImage foto(8, 8, QImage::Format_RGB32);
        foto.fill(Qt::red);
        const auto ordine = banco.ordine([&foto](Ordine &o) { o.getVisita()->setBitmapData(foto); });
        QCOMPARE(banco.invia(), u""_s);
        const QString inviata = HelperFile::getBase64(ordine->getVisita()->getFileAllegati().value(0));
        for (const auto &[posto, attesi] : {std::pair(0, u"indicimail=0;1;2 store_only! file2="_s),
                                            std::pair(1, u"indicimail= store_only=1 file1! file0="_s)})
            QCOMPARE(mostra(banco.getPostati().value(posto), attesi), QString(attesi + inviata));
    }

    void aSingleFile_data()
    {
        QTest::addColumn<QString>("destinatario");
        QTest::addColumn<bool>("isAzienda");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("to the customer alone")
            << u"bar@cliente.example"_s << false << u"cliente=bar@cliente.example noazi=1 indicimail=0 file0! dev!"_s;
        QTest::newRow("to the company") << u"ordini@ditta.example"_s << true
                                        << u"cliente= noazi! destinatariagg=Anna=a@b.example testocli=Testo"_s;
    }
    void aSingleFile()
    {
        QFETCH(QString, destinatario);
        QFETCH(bool, isAzienda);
        QFETCH(QString, attesi);
        BancoInvio banco(u"DESTINATARI_AGGIUNTIVI=ordini@ditta.example;Anna=a@b.example"_s);
        const auto diario = std::make_shared<DiarioProva>();
        FornitoreInvio::inviaFile(diario, {}, u"Oggetto"_s, u"Testo"_s,
                                  std::make_shared<SoggettoEmail>(u""_s, destinatario), isAzienda);
        QCOMPARE(diario->attendi(), u""_s);
        QCOMPARE(mostra(banco.getPostati().value(0), attesi), attesi);
    }

    void sheetsStatementAndSummaryArrive()
    {
        BancoInvio banco(u"EXCEL_2007=0"_s); // whose texts lie in the open
        const auto ordine = banco.ordine();
        const auto altro = OrdineProva::cliente(u"Bianchi"_s);
        const auto nuovo = [] { return std::make_shared<DiarioProva>(); };
        const std::array diari{nuovo(), nuovo(), nuovo(), nuovo()};
        // All at once, as on a slow network: the two sheets are files of one name.
        InvioCliente::inviaScheda(banco.cliente.get(), {}, diari[0]);
        InvioCliente::inviaScheda(altro.get(), u"altri@ditta.example"_s, diari[1]);
        InvioCliente::inviaEstrattoConto(banco.cliente.get(), diari[2]);
        RiepilogoArticoli riepilogo;
        riepilogo.setListener(diari[3]);
        riepilogo.inviaRiepilogo({ordine}, 0, 0);
        for (const auto &diario : diari)
            QCOMPARE(diario->attendi(), u""_s);
        QVERIFY(!TrasferimentoInCorso::isAttivo());

        QStringList arrivati;
        for (const Campi &campi : banco.getPostati()) {
            arrivati << campi[u"cliente"_s] + u'|' + campi[u"noazi"_s] + u'|' + campi[u"nomefile0"_s].section(u'.', -1);
            for (const char *testo : {"Niccol", "Bianchi", "+1"}) {
                if (QByteArray::fromBase64(campi[u"file0"_s].toLatin1()).contains(testo))
                    arrivati.last() += u'|' + QString::fromLatin1(testo);
            }
        }
        arrivati.sort();
        QCOMPARE(arrivati, (QStringList{u"altri@ditta.example||xls|Bianchi"_s, u"bar@cliente.example|1|"_s,
                                        u"||csv|+1"_s, u"||xls|Niccol"_s}));
    }

    void aQuoteReachesItsCustomer()
    {
        BancoInvio banco;
        // Both at once, under one name
        const std::array diari{std::make_shared<DiarioProva>(), std::make_shared<DiarioProva>()};
        for (const auto &diario : diari)
            Ordini::inviaPreventivo(banco.ordine([](Ordine &o) { o.setStato(u"B"_s); }), diario);
        for (const auto &diario : diari)
            QCOMPARE(diario->attendi(), u""_s);
        QSet<QString> numeri;
        for (const Campi &campi : banco.getPostati()) {
            QCOMPARE(campi[u"cliente"_s], u"bar@cliente.example"_s);
            QCOMPARE(campi[u"nomefile0"_s], u"Preventivo.pdf"_s);
            QProcess lettore;
            lettore.start(u"pdftotext"_s, {u"-"_s, u"-"_s});
            lettore.write(QByteArray::fromBase64(campi[u"file0"_s].toLatin1()));
            lettore.closeWriteChannel();
            QVERIFY(lettore.waitForFinished(120'000));
            numeri += QString::fromUtf8(lettore.readAll());
        }
        QCOMPARE(numeri.size(), 2);
        QCOMPARE(QDir(GestoreAccount::getCartellaUscita()).entryList(QDir::Dirs | QDir::NoDotAndDotDot), QStringList());
        QCOMPARE(banco.getStati(), u"BB"_s);
    }
};

PROVA(FornitoreInvioHTTP2Test);
#include "FornitoreInvioHTTP2Test.moc"
