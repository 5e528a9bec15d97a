#include "control/GestioneProva.h"

#include "control/account/Decrypt.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/GestoreStorico.h"
#include "control/prezzi/GestoreProvvigioni.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

class GestoreStoricoTest : public GestioneProva
{
    Q_OBJECT

    std::unique_ptr<ServerProva> m_server;

    /// As another device sent it: its ids mean nothing here.
    static QString documento(int numero, const QString &cliente, qint64 ts = 1000, double prezzo = 7)
    {
        return u"<xor><id>900%3</id><ts>%1</ts><dat>%2</dat><sta>C</sta><rei>1</rei><num>%3</num><tip>OR</tip><age>A1</"
               u"age><ssp>3</ssp>%4"
               "<xri><id>1</id><art>55</art><cod>A</cod><qta>2</qta><pre>%5</pre></xri>"
               "<xri><id>2</id><art>56</art><cod>VECCHIO</cod><des>Fuori &amp; via</des><qta>1</qta><iva>4</iva><pre>1</pre></xri></xor>"_s
                   .arg(ts)
                   .arg(giorno(2024, 3, 5))
                   .arg(202400000 + numero)
                   .arg(cliente)
                   .arg(prezzo);
    }
    static QString cliente(const QString &campi) { return u"<xs><den>Bianchi</den>%1</xs>"_s.arg(campi); }

    QString scarica(const QStringList &documenti, bool isRinumera = false)
    {
        QByteArray risposta = "<storico>";
        for (const QString &xml : documenti) {
            const QString corpo =
                Decrypt::encryptDefault(QString::fromLatin1(qCompress(xml.toUtf8()).sliced(4).toBase64()));
            risposta += "<xor><cor>encryptedData " + corpo.toLatin1() + "</cor></xor>";
        }
        m_server->setRisposta(u"/storico"_s, {.corpo = risposta + "</storico>"});
        m_esiti.clear();
        GestoreStorico storico;
        storico.inizializza(ascolta());
        storico.getDocumenti(u"1,2"_s, ascolta(), isRinumera);
        [this] { QTRY_COMPARE(m_esiti.size(), 1); }();
        return m_esiti.value(0);
    }

private Q_SLOTS:
    void init()
    {
        installa(
            {{u"CIFRATURA_PREFISSO"_s, u"prefisso-di-prova-@"_s}, {u"CIFRATURA_VETTORE"_s, u"0123456789012345"_s}});
        apriAccount();
        m_server = std::make_unique<ServerProva>();
        imposta(
            u"CIFRATURA_ID_AZIENDA=acme CodiceAgenteDanea=A1 DestinatarioPredefinito=a@b.it AUTH_UTENTE=anna AUTH_PASSWORD=segreta URL_STORICO="_s
            + m_server->url(u"/storico"_s));
    }

    void listsWhatTheServerKeeps()
    {
        m_server->setRisposta(
            u"/storico"_s,
            {.corpo = "<l><xor><num>15/B2/FI</num><id>x7</id><dat>20240305</dat></xor><xor><num>15</num></xor></l>"});
        QList<VecchioOrdineDescriptor> elenco;
        GestoreStorico storico;
        storico.inizializza(ascolta());
        storico.getListaDocumenti(
            ascolta().dati<QList<VecchioOrdineDescriptor>>([&elenco](const auto &dati) { elenco = dati; }));
        QTRY_COMPARE(elenco.size(), 2);
        const Ordine &primo = *elenco[0].ordine;
        QCOMPARE(primo.getTipoDocumento() + primo.getAgente() + primo.getId(), u"FIB2x7"_s);
        QCOMPARE(primo.getNumeroAssegnato(), 15);
        QCOMPARE(primo.getData(), giorno(2024, 3, 5, {0, 0}));
        QCOMPARE(elenco[1].ordine->getNumeroAssegnato(), 0);

        QStringList campi;
        for (const auto &campo : QRegularExpression(u"name=\"(\\w+)\"\r\n\r\n([^\r]*)"_s)
                                     .globalMatch(QString::fromUtf8(m_server->richieste.last().corpo)))
            campi += campo.captured(1) + u'=' + campo.captured(2);
        QCOMPARE(campi.join(u' '),
                 u"user=anna pass=segreta comp=acme url=%1 dest=a@b.it func=list"_s.arg(PreferenzeStatiche::urlBase));
    }

    void aRefusalIsTheOnlyThingHeard_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<QString>("esito");
        QTest::newRow("not for this company") << 410 << M::m(T::STORICO_NON_ABILITATO_AZIENDA);
        QTest::newRow("broken") << 500 << rifiuto(M::HELPERURL_ERRORE_SERVER) + u": 500"_s;
        QTest::newRow("not quite") << 202 << rifiuto(M::HELPERURL_ERRORE_SERVER) + u": 202"_s;
        QTest::newRow("no XML") << 200 << u"! Dati non XML in getDocumenti()"_s;
    }
    void aRefusalIsTheOnlyThingHeard()
    {
        QFETCH(int, stato);
        m_server->setRisposta(u"/storico"_s, {.corpo = "parole", .stato = stato});
        GestoreStorico storico;
        storico.inizializza(ascolta());
        storico.getDocumenti(u"1"_s, ascolta());
        QTRY_VERIFY(!TrasferimentoInCorso::isAttivo());
        QTEST(m_esiti.join(u'|'), "esito");
    }

    void aDocumentComesBackAsItWasSent()
    {
        imposta(u"ORDINE_INVIATO_BLOCCATO=0 TENTATA_VENDITA_ABILITATA=1 TENTATA_VENDITA_GIORNATA_ATTIVA=G1"_s);
        const auto articolo = OrdineProva::articolo(u"A"_s, 99);
        const auto locale = OrdineProva::cliente(u"Locale"_s, [](Soggetto &cliente) { cliente.setCodice(u"C1"_s); });
        QCOMPARE(scarica({documento(5, cliente(u"<cod>C1</cod>"_s))}), u"ok"_s);
        const auto ordine = Ordini::getOrdini().first();
        QVERIFY(ordine->getStato() == u"I" && ordine->getCloud() == 1 && !ordine->isReinvia());
        QCOMPARE(ordine->getStato3(D::ORDINE_STATO3_GIORNATA), u""_s); // it wasn't sold today
        QCOMPARE(ordine->getIdCliente(), locale->getId());
        QCOMPARE(ordine->getTotaleImponibile(), 18.0);
        QCOMPARE(ordine->getRighe().first()->getIdArticolo(), articolo->getId());
        const auto libera = ordine->getRigheFuoriMagazzino().first();
        QCOMPARE(libera->getCodiceForzato() + u' ' + libera->getDescrizioneArticolo(), u"VECCHIO Fuori & via"_s);
        QCOMPARE(Ordini::getDuplicaOrdine(*ordine)->getRigheFuoriMagazzino().first()->getAliquotaIva(), 4.0);
        QCOMPARE(Preferenze::getPreferenzaUInt(u"numerazione2024"), 5U);
    }

    void aDocumentGoesToThisDevicesBranch()
    {
        const auto locale = OrdineProva::cliente(u"Locale"_s, [](Soggetto &cliente) { cliente.setCodice(u"C1"_s); });
        for (const QString &nome : {u"Deposito"_s, u"Altro"_s}) {
            OrdineProva::cliente(nome, [&](Soggetto &sede) {
                sede.setCodice(nome == "Altro"_L1 ? u"S2"_s : u"S1"_s);
                sede.setGenitore(*locale);
            });
        }
        const QString xs =
            u"<sed>%1</sed>"_s.arg(OrdineProva::cliente(u"Estraneo"_s)->getId()) + cliente(u"<cod>C1</cod>"_s);
        const QString negozio = u"<xsa><den>Negozio</den></xsa>"_s;
        QCOMPARE(scarica({documento(1, xs + u"<xsa><cod>S1</cod></xsa>"_s), documento(2, xs + negozio),
                          documento(3, xs + negozio), documento(4, xs),
                          documento(5, xs + u"<xsa><cod>S1</cod><den>Altro</den></xsa>"_s)}), // its code has changed
                 u"ok"_s);
        QStringList sedi;
        for (const auto &ordine : Ordini::getOrdini())
            sedi += ordine->getSede() ? ordine->getSede()->getDenominazione() : u"-"_s;
        QCOMPARE(sedi.join(u' '), u"Deposito Negozio Negozio - Altro"_s);
        QCOMPARE(contaRighe(u"soggetti"_s, u"nascosto = 1 AND sedeaggiuntiva = "_s + locale->getId()), 1U);
    }

    /// Its code was its position in the list: it has passed to the next one.
    void aDocumentOfAClosedBranchKeepsItsAddress()
    {
        const auto locale = OrdineProva::cliente(u"Locale"_s, [](Soggetto &cliente) { cliente.setCodice(u"C1"_s); });
        const auto sede = OrdineProva::cliente(u"Deposito"_s, [&locale](Soggetto &nuova) {
            nuova.setGenitore(*locale);
            nuova.setCodice(u"1"_s);
            nuova.setIndirizzo(u"Via Roma 1 "_s);
            nuova.setComune(u"Napoli"_s);
        });
        const QString xml =
            cliente(u"<cod>C1</cod>"_s) + u"<xsa><cod>%1</cod><den>%2</den><ind>%3</ind><com>%4</com></xsa>"_s;
        QCOMPARE(scarica({documento(1, xml.arg(u"1"_s, u"Negozio"_s, u"Via Po"_s, u"Torino"_s)),
                          documento(2, xml.arg(u"1"_s, u"Deposito"_s, u"V. Roma"_s, u"NAPOLI"_s)), // corrected since
                          documento(3, xml.arg(u""_s, u"Deposito"_s, u"Via Roma 1"_s, u"Napoli"_s))}),
                 u"ok"_s);
        QStringList comuni;
        for (const auto &ordine : Ordini::getOrdini())
            comuni += ordine->getSede()->getComune();
        QCOMPARE(comuni.join(u' '), u"Torino Napoli Napoli"_s);
        QCOMPARE(contaRighe(u"ordini"_s, u"sede = "_s + sede->getId()), 2U);
    }

    void onlyANewerCopyReplacesAnOrder()
    {
        const QString xs = cliente(u"<cod>C1</cod>"_s);
        scarica({documento(1, xs)});
        const QString id = Ordini::getOrdini().first()->getId();
        QCOMPARE(scarica({documento(1, xs, 1000, 8)}), u"ok"_s);
        QCOMPARE(contaRighe(u"righe"_s, u"prezzo = 7"_s), 1U);

        esegui(u"UPDATE ordini SET ts = 1500"_s);
        scarica({documento(1, xs, 2000, 8), documento(1, xs, 3000, 9), documento(1, xs, 2500, 6)});
        QCOMPARE(contaRighe(u"righe"_s), 2U);
        QCOMPARE(contaRighe(u"righe"_s, u"prezzo = 9 AND ordine = "_s + id), 1U);
        scarica({documento(1, xs)}, true);
        QCOMPARE(contaRighe(u"ordini"_s), 2U);
    }

    /// Its first device has sent it, another has corrected it, and this one gets both copies at once.
    void anOrderThatTwoDevicesSentComesOnce_data()
    {
        QTest::addColumn<QStringList>("copie"); // id, day and time of change; the price is that of the latest
        QTest::addColumn<QString>("prezzi"); // of the orders
        QTest::newRow("another id") << QStringList{u"11 5 1000"_s, u"22 5 2000"_s} << u"2000"_s;
        QTest::newRow("the later one first") << QStringList{u"22 5 2000"_s, u"11 5 1000"_s} << u"2000"_s;
        QTest::newRow("another day") << QStringList{u"11 5 1000"_s, u"11 6 2000"_s} << u"2000"_s;
        QTest::newRow("one after the other")
            << QStringList{u"11 5 1000"_s, u"22 5 3000"_s, u"22 6 2000"_s} << u"3000"_s;
        QTest::newRow("two orders with one number") << QStringList{u"11 5 1000"_s, u"22 6 2000"_s} << u"1000 2000"_s;
        QTest::newRow("two without an id") << QStringList{u" 5 1000"_s, u" 6 2000"_s} << u"1000 2000"_s;
    }
    void anOrderThatTwoDevicesSentComesOnce()
    {
        QFETCH(QStringList, copie);
        QStringList documenti;
        for (const QString &copia : copie) {
            const QStringList parti = copia.split(u' ');
            documenti +=
                documento(1, cliente(u"<cod>C1</cod>"_s), parti[2].toLongLong(), parti[2].toDouble())
                    .replace("<id>900202400001</id>"_L1, "<id>"_L1 + parti[0] + "</id>"_L1)
                    .replace(QString::number(giorno(2024, 3, 5)), QString::number(giorno(2024, 3, parti[1].toInt())));
        }
        for (int volta = 0; volta < 2; ++volta) {
            QCOMPARE(scarica(documenti), u"ok"_s);
            QTEST(
                ResolverGenerico::getInstance()
                    .getValoriCampoQuery(
                        u"SELECT CAST(prezzo AS INTEGER) FROM righe WHERE articolo IN (0, '') AND codice = 'A' ORDER BY prezzo"_s)
                    .join(u' '),
                "prezzi");
        }
    }

    /// Two devices of one login give their orders the same numbers.
    void anotherDevicesOrderReplacesNone_data()
    {
        QTest::addColumn<QString>("stato");
        QTest::newRow("one that is sent") << u"I"_s;
        QTest::newRow("one that waits") << u"C"_s;
    }
    void anotherDevicesOrderReplacesNone()
    {
        QFETCH(QString, stato);
        imposta(u"ORDINE_INVIATO_BLOCCATO=0"_s);
        const auto proprio = salvato([&stato](Ordine &ordine) {
            ordine.setNumeroOrdine(202400001);
            ordine.setData(giorno(2024, 3, 6));
            ordine.setAgente(u"A1"_s);
            ordine.setStato(stato);
        });
        const QString altrui = documento(1, cliente({}), fraGiorni(1));
        for (int volta = 0; volta < 2; ++volta)
            QCOMPARE(scarica({altrui}), u"ok"_s);
        QCOMPARE(contaRighe(u"ordini"_s), 2U);
        QCOMPARE(contaRighe(u"righe"_s, u"ordine = "_s + proprio->getId()), 1U);

        // The company has both under that number; one that it lacks can still take the next.
        const auto riletto = OrdineProva::riletto(*proprio);
        riletto->setNota(u"corretto"_s);
        QCOMPARE(riletto->isOrdineSalvabile(), stato == u"I" ? u""_s : M::m(T::ORDINE_NUMERO_OCCUPATO));
        QCOMPARE(riletto->getNumeroOrdine(), stato == u"I" ? 202400001 : 202400002);
        riletto->setNumeroOrdine(202400003);
        riletto->salva();
        riletto->setNumeroOrdine(202400001);
        QCOMPARE(riletto->isOrdineSalvabile(), M::m(T::ORDINE_NUMERO_OCCUPATO));
    }

    void anOrderWhoseDateWasCorrectedIsStillTheSame()
    {
        const QString xs = cliente(u"<cod>C1</cod>"_s);
        const QString data = u"<dat>%1</dat>"_s.arg(giorno(2024, 3, 5));
        QCOMPARE(scarica({documento(1, xs)}), u"ok"_s);
        const QString corretto =
            documento(1, xs, fraGiorni(1), 8).replace(data, u"<dat>%1</dat>"_s.arg(giorno(2024, 3, 9)));
        QCOMPARE(scarica({corretto}), u"ok"_s);
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
        QCOMPARE(contaRighe(u"righe"_s, u"prezzo = 8"_s), 1U);
        // Orders that an older database has fetched have ids of their own.
        esegui(u"UPDATE righe SET ordine = 5"_s);
        esegui(u"UPDATE ordini SET id = 5, ts = 1"_s);
        QCOMPARE(scarica({corretto}), u"ok"_s);
        QCOMPARE(contaRighe(u"ordini"_s), 1U);
    }

    void thePasswordNeverTravelsInTheClear()
    {
        imposta(u"URL_STORICO=http://altrove.example/storico"_s);
        GestoreStorico storico;
        storico.inizializza(ascolta());
        storico.getDocumenti(u"1"_s, ascolta());
        QCOMPARE(m_esiti, QStringList{rifiuto(T::STORICO_INDIRIZZO_IN_CHIARO)});
    }

    void badDocumentsAreCountedAndCustomersMadeOnce()
    {
        esegui(
            u"CREATE TRIGGER guasto BEFORE INSERT ON ordini WHEN NEW.numeroordine = '202400009' BEGIN SELECT RAISE(ABORT, 'no'); END"_s);
        const QString esito =
            scarica({documento(9, cliente(u"<cod>C9</cod>"_s)), documento(1, cliente(u"<cod>C1</cod>"_s)), u"<xor"_s,
                     documento(2, {}), documento(3, cliente(u"<cod>C1</cod>"_s)),
                     documento(4, cliente(u"<pi>1</pi>"_s)), documento(5, cliente(u"<cod>C2</cod><pi>1</pi>"_s)),
                     documento(6, cliente({})), documento(7, cliente({}))});
        QCOMPARE(esito, rifiuto(T::STORICO_DOCUMENTI_PERSI).replace("[num]"_L1, "3"_L1));
        QCOMPARE(contaRighe(u"ordini"_s), 6U);
        QCOMPARE(contaRighe(u"soggetti"_s), 3U);
    }

    /// Customers are "code|VAT number|tax code|name|town|address"; a branch has a "+" before its code.
    void aDocumentFindsItsCustomer_data()
    {
        QTest::addColumn<QStringList>("salvati");
        QTest::addColumn<QString>("inviato");
        QTest::addColumn<int>("suo"); // of the stored ones; 0: somebody new
        const auto caso = [](const char *nome, const QStringList &salvati, const char *inviato, int suo) {
            QTest::newRow(nome) << salvati << QString::fromUtf8(inviato) << suo;
        };
        const QString roma = u"|1||Bar|Roma"_s, verdi = u"|00000000000|VRD|Verdi|Roma"_s;
        caso("by code", {u"C1|2||Bar|Roma"_s, roma}, "C1|1||Bar|Roma", 1);
        caso("a branch has that code", {u"C1|||Bar|Roma"_s, u"+7|||Bar|Roma"_s}, "7|||Bar|Roma", 0);
        caso("his code is new", {roma}, "C1|1||Bar|Roma", 1);
        caso("another one's code", {u"C1|1||Bar|Roma"_s}, "C2|1||Bar|Roma", 0);
        caso("his name is new", {roma}, "|1||Bar Sport|Roma", 1);
        caso("a chain's shop, by name", {u"|1||Bar|"_s, u"|1||Caffè|"_s}, "|1||BAR|", 1);
        caso("a chain's shop, by town", {roma, u"|1||Bar|Milano"_s}, "|1||Bar|Roma", 1);
        caso("a chain's shop, by address", {roma + u"|VIA FORLÌ "_s, roma + u"|Via Nera"_s}, "|1||Bar|Roma|Via Forlì",
             1);
        caso("one code for two shops", {u"C1|1||Bar|Roma|Via Po"_s, u"C1|1||Bar|Roma|Via Nera"_s},
             "C1|1||Bar|Roma|Via Po", 1);
        caso("a foreign number", {u"|ATU123||Bar|Wien"_s}, "|ATU123||Café|Wien", 1);
        caso("a private person", {verdi, u"|00000000000|NRI|Neri|Roma"_s}, "|00000000000|VRD|Verdi|Roma", 1);
        caso("his tax code in small letters", {verdi}, "|00000000000|vrd|G. Verdi|Milano", 1);
        caso("whose tax code is missing there", {verdi}, "|00000000000||Verdi|Roma", 1);
        caso("whose tax code is missing here", {u"|00000000000||Verdi|Roma"_s}, "|00000000000|VRD|Verdi|Roma", 1);
        caso("with his tax code rather than without", {verdi, u"|00000000000||Verdi|Roma"_s},
             "|00000000000|VRD|Verdi|Roma", 1);
        caso("another private person", {verdi}, "|00000000000||Neri|Roma", 0);
        caso("of the same name", {verdi}, "|00000000000|ALTRO|Verdi|Roma", 0);
        caso("of the same name elsewhere", {verdi}, "|00000000000||Verdi|Milano", 0);
        caso("whose number is written otherwise", {u"|IT 00000000000||Verdi|"_s}, "|IT 00000000000||Neri|", 0);
        caso("without a number", {u"|||Verdi|Roma"_s}, "|||Verdi|Roma", 1);
        caso("somebody without a number", {u"C1|||Verdi|Roma"_s}, "|||Verdi|Roma", 0);
        caso("beside the company's record of him", {u"|||Verdi|Roma"_s, u"C1|||Verdi|Roma"_s}, "|||Verdi|Roma", 1);
        caso("with a tax code alone", {u"C1||VRD|Verdi|Roma"_s}, "||VRD|Verdi|Roma", 1);
        caso("whom the company gives zeros for a number", {u"C1|00000000000|VRD|Verdi|"_s}, "||VRD|Verdi|", 1);
        caso("twice, renamed", {u"C1||VRD|Verdi|"_s, u"||VRD|Verdi|"_s}, "||VRD|G. Verdi|", 2);
        caso("in capitals, with a blank typed after them", {u"|||NICCOLÒ |FORLÌ "_s}, "|||Niccolò|Forlì", 1);
        caso("in other letters", {u"|||Иванов|Москва"_s}, "|||Петров|Москва", 0);
        caso("a chain's shop whose town is written otherwise", {roma, u"|1||Caffè|Milano"_s}, "|1||Bar|Roma (RM)", 1);
        caso("a chain's new shop beside another code's", {u"C1|1||Bar|Roma"_s, u"|1||Caffè|Roma"_s}, "C2|1||Bar|Pesaro",
             0);
        caso("a chain's new shop", {roma, u"|1||Bar|Milano"_s}, "|1||Bar|Pesaro", 0);
        caso("a chain's new shop with a code", {u"C1|1||Bar|Roma"_s, u"|1||Bar|Milano"_s}, "C2|1||Bar|Pesaro", 0);
    }
    void aDocumentFindsItsCustomer()
    {
        QFETCH(QStringList, salvati);
        QFETCH(QString, inviato);
        QStringList id;
        for (const QString &testo : salvati) {
            const QStringList dati = testo.split(u'|');
            id += OrdineProva::cliente(dati[3], [&](Soggetto &cliente) {
                      cliente.setCodice(QString(dati[0]).remove(u'+'));
                      cliente.setPartitaIva(dati[1]);
                      cliente.setCodiceFiscale(dati[2]);
                      cliente.setComune(dati[4]);
                      cliente.setIndirizzo(dati.value(5));
                      if (dati[0].startsWith(u'+'))
                          cliente.setSedeAggiuntiva(id.first());
                  })->getId();
        }
        const QString xs = u"<xs><cod>%1</cod><pi>%2</pi><cf>%3</cf><den>%4</den><com>%5</com><ind>%6</ind></xs>"_s;
        const QStringList dati = inviato.split(u'|');
        const QString suo = xs.arg(dati[0], dati[1], dati[2], dati[3], dati[4], dati.value(5));
        for (const int numero : {1, 1, 2}) { // the same one again brings no other customer
            QCOMPARE(scarica({documento(numero, suo)}), u"ok"_s);
            QTEST(int(id.indexOf(Ordini::getOrdini().first()->getIdCliente())) + 1, "suo");
            QCOMPARE(contaRighe(u"soggetti"_s, u"id IN (SELECT cliente FROM ordini)"_s), 1U);
            // As older databases have them
            esegui(u"UPDATE soggetti SET codice = NULLIF(codice, ''), partitaiva = NULLIF(partitaiva, ''),"
                   " codicefiscale = NULLIF(codicefiscale, ''), comune = NULLIF(comune, '')"_s);
        }
    }

    void anOrderThatComesAgainKeepsItsCustomer()
    {
        const auto bar = OrdineProva::cliente(u"Bar "_s, [](Soggetto &cliente) { cliente.setPartitaIva(u"1"_s); });
        const auto verdi = OrdineProva::cliente(u"Verdi"_s);
        const QStringList documenti{documento(1, u"<xs><cod>C1</cod><den>Bar</den><pi>1</pi></xs>"_s),
                                    documento(2, u"<xs><den>Verdi</den></xs>"_s)};
        for (int volta = 0; volta < 2; ++volta) {
            QCOMPARE(scarica(documenti), u"ok"_s);
            QCOMPARE(contaRighe(u"ordini"_s, u"cliente = "_s + bar->getId()), 1U);
            QCOMPARE(contaRighe(u"ordini"_s, u"cliente = "_s + verdi->getId()), 1U);
            esegui(u"UPDATE soggetti SET codice = 'N' || id"_s); // the company has given them codes
        }
        QCOMPARE(contaRighe(u"soggetti"_s), 2U);
    }

    void aCorrectionCanNameAnotherShopOfTheChain()
    {
        const QStringList vie{u"Via Po"_s, u"Via Nera"_s};
        for (const QString &via : vie) {
            OrdineProva::cliente(u"Bar"_s, [&via](Soggetto &negozio) {
                negozio.setPartitaIva(u"1"_s);
                negozio.setIndirizzo(via);
            });
        }
        for (int volta = 0; volta < 2; ++volta) {
            const QString xs = u"<xs><den>Bar</den><pi>1</pi><ind>%1</ind></xs>"_s.arg(vie[volta]);
            QCOMPARE(scarica({documento(1, xs, fraGiorni(1 + volta))}), u"ok"_s);
            QCOMPARE(Ordini::getOrdini().first()->getCliente()->getIndirizzo(), vie[volta]);
        }
    }

    void itsCopiesEarnTheSameCommission()
    {
        imposta(u"ListiniAbilitati=1 PROVVIGIONI_METODO=PROVVIGIONI_METODO_SCONTO_LISTINO "
                "PROVVIGIONI_SCONTI_LISTINO_L1=0=5"_s);
        OrdineProva::articolo(u"A"_s, 99);
        esegui(u"INSERT INTO listini (articolo, codice, soggetto, quantita, prezzo) SELECT id, 'L1', 0, 0, 7"
               " FROM articoli"_s);
        scarica({documento(1, u"<lis>L1</lis>"_s + cliente(u"<pi>1</pi>"_s))});
        const auto ordine = ResolverGenerico::getInstance().getLista<Ordine>(u"SELECT * FROM ordini"_s).first();
        const auto copia = Ordini::getDuplicaOrdine(*ordine);
        copia->salva();
        for (const auto &documento : {ordine, copia})
            QCOMPARE(GestoreProvvigioni::getProvvigione(nullptr, 0, 0, documento->getRighe(false).first().get()), 0.7);
    }

    void theShopsOfAChainGetTheirOwnOrdersBack()
    {
        esegui(u"INSERT INTO soggetti (id, denominazione, partitaiva, codicefiscale) VALUES (1, 'Roma', '1', ''),"
               " (2, 'Milano', '1', ''), (3, 'Verdi', '00000000000', 'VRD')"_s);
        scarica({documento(1, u"<xs><den>ROMA</den><pi>1</pi></xs>"_s),
                 documento(2, u"<xs><den>Milano</den><pi>1</pi></xs>"_s),
                 documento(3, u"<xs><den>Verdi</den><pi>00000000000</pi></xs>"_s),
                 // Whom this device doesn't know
                 documento(4, u"<xs><den>Neri</den><pi>00000000000</pi></xs>"_s),
                 documento(5, u"<xs><den>Verdi</den><cf>ALTRO</cf><pi>00000000000</pi></xs>"_s)});
        QCOMPARE(contaRighe(u"ordini"_s, u"numeroordine = '20240000' || cliente"_s), 3U);
        for (const QString &suo : {u"denominazione = 'Neri'"_s, u"codicefiscale = 'ALTRO'"_s})
            QCOMPARE(contaRighe(u"ordini"_s, u"cliente IN (SELECT id FROM soggetti WHERE %1)"_s.arg(suo)), 1U);
    }
};

PROVA(GestoreStoricoTest);
#include "GestoreStoricoTest.moc"
