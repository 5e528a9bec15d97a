#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/Ganci.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>
#include <QJsonObject>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

class DatiClienteTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<Soggetto> m_cliente;
    std::shared_ptr<Visita> m_visita;

    /// The codes of the items, "!" before the required ones.
    static QString codici(const QList<DatoMancante> &dati)
    {
        QStringList codici;
        for (const DatoMancante &dato : dati)
            codici.append((dato.isNecessario ? u"!"_s : u""_s) + dato.codice);
        return codici.join(u' ');
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        m_cliente = std::make_shared<Soggetto>();
        m_cliente->setDenominazione(u"Rossi"_s);
        m_cliente->salva();
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*m_cliente);
        m_visita = Ordini::getOrdine()->getVisita();
    }

    void listsWhatIsMissing_data()
    {
        using Impostazioni = QMap<QString, QString>;
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<QString>("pec");
        QTest::addColumn<bool>("mail");
        QTest::addColumn<QString>("attesi");
        const Impostazioni senzaFattura{{D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, u"0"_s}};
        const auto con = [](Impostazioni impostazioni, const QString &chiave, const QString &valore = u"1"_s) {
            impostazioni.insert(chiave, valore);
            return impostazioni;
        };
        const QString fattura = T::PEC + u" "_s + T::CLIENTI_CODICE_FATTURA;
        const QString obbligato = D::CLIENTE_CAMPO_OBBLIGATO_;
        const QString consigliato = D::CLIENTE_CAMPO_CONSIGLIATO_;

        QTest::newRow("nothing") << senzaFattura << u""_s << false << u""_s;
        QTest::newRow("fields in their order")
            << con(con(senzaFattura, consigliato + T::CLIENTI_TELEFONO), obbligato + T::CLIENTI_CAP) << u""_s << false
            << u'!' + T::CLIENTI_CAP + u" "_s + T::CLIENTI_TELEFONO;
        QTest::newRow("a field that has a value")
            << con(senzaFattura, obbligato + T::CLIENTI_DENOMINAZIONE) << u""_s << false << u""_s;
        QTest::newRow("a field that nobody can type")
            << con(senzaFattura, obbligato + T::CLIENTI_PAGAMENTO) << u""_s << false << u""_s;
        QTest::newRow("a payment that is typed")
            << con(con(senzaFattura, obbligato + T::CLIENTI_PAGAMENTO), D::PAGAMENTI_TESTO_LIBERO) << u""_s << false
            << u'!' + T::CLIENTI_PAGAMENTO;
        QTest::newRow("against its pattern")
            << con(con(senzaFattura, obbligato + T::CLIENTI_CAP), D::CLIENTE_REGEX_ + T::CLIENTI_CAP, u"^\\d{5}$"_s)
            << u""_s << false << u""_s;
        QTest::newRow("a broken pattern counts as none")
            << con(con(senzaFattura, obbligato + T::CLIENTI_CAP), D::CLIENTE_REGEX_ + T::CLIENTI_CAP, u"(["_s) << u""_s
            << false << u'!' + T::CLIENTI_CAP;
        QTest::newRow("a pattern whose search has no end counts as none")
            << con(con(senzaFattura, obbligato + T::CLIENTI_CAP), D::CLIENTE_REGEX_ + T::PEC, u"^(a+a+)+$"_s)
            << QString(50, u'a') + u'!' << false << u'!' + T::CLIENTI_CAP;
        QTest::newRow("e-invoice data") << Impostazioni() << u"senza chiocciola"_s << false << fattura;
        QTest::newRow("a good certified address") << Impostazioni() << u"a@pec.it"_s << false << u""_s;
        QTest::newRow("e-invoice data required")
            << con(con({}, D::CLIENTE_CAMPI_OBBLIGATI_FATTURA), consigliato + T::PEC) << u""_s << false
            << u'!' + T::PEC + u" !"_s + T::CLIENTI_CODICE_FATTURA;
        QTest::newRow("the e-mail once") << con(senzaFattura, consigliato + T::CLIENTI_MAIL) << u""_s << true
                                         << QString(T::CLIENTI_MAIL);
        QTest::newRow("the e-mail for this order")
            << Impostazioni() << u""_s << true << fattura + u' ' + T::CLIENTI_MAIL;
    }

    void listsWhatIsMissing()
    {
        using Impostazioni = QMap<QString, QString>;
        QFETCH(Impostazioni, impostazioni);
        QFETCH(QString, pec);
        QFETCH(bool, mail);
        for (auto una = impostazioni.cbegin(); una != impostazioni.cend(); ++una)
            Preferenze::setPreferenzaString(una.key(), una.value());
        m_cliente->setPec(pec);
        QTEST(codici(Clienti::getDatiMancanti(m_cliente.get(), mail)), "attesi");
        QVERIFY(Clienti::getDatiMancanti(nullptr, mail).isEmpty());
    }

    void asksTheCompanysQuestions_data()
    {
        QTest::addColumn<QString>("criteri");
        QTest::addColumn<QString>("campi"); // of a visit made yesterday
        QTest::addColumn<QString>("campagna");
        QTest::addColumn<QString>("attesi");
        const QString niente = u"{}"_s;
        const QString conX = uR"({"x":""})"_s;
        QTest::newRow("always") << uR"([{"label":"L","codice":"x"}])"_s << conX << u"P"_s << u"x"_s;
        QTest::newRow("required") << uR"([{"label":"L","codice":"x","necessario":"1"}])"_s << niente << u""_s
                                  << u"!x"_s;
        QTest::newRow("without a label") << uR"([{"codice":"x"},{"label":"L","codice":"y"}])"_s << niente << u""_s
                                         << u"y"_s;
        QTest::newRow("answered two days ago at most")
            << uR"([{"label":"L","codice":"x","visitagiorni":"2"}])"_s << conX << u""_s << u""_s;
        QTest::newRow("answered today at most")
            << uR"([{"label":"L","codice":"x","visitagiorni":1}])"_s << conX << u""_s << u"x"_s;
        QTest::newRow("something else was answered")
            << uR"([{"label":"L","codice":"x","visitagiorni":9}])"_s << uR"({"y":"1"})"_s << u""_s << u"x"_s;
        QTest::newRow("no days") << uR"([{"label":"L","codice":"x","visitagiorni":"mai"}])"_s << niente << u""_s
                                 << u""_s;
        QTest::newRow("no campaign on") << uR"([{"label":"L","codice":"x","campagna":"1"}])"_s << niente << u""_s
                                        << u""_s;
        QTest::newRow("a new campaign") << uR"([{"label":"L","codice":"x","campagna":1}])"_s << uR"({"campagna":"V"})"_s
                                        << u"P"_s << u"x"_s;
        QTest::newRow("a campaign that was there")
            << uR"([{"label":"L","codice":"x","campagna":true}])"_s << uR"({"campagna":"P"})"_s << u"P"_s << u""_s;
        QTest::newRow("up to the first broken rule")
            << uR"([{"label":"L","codice":"x"},{"label":"L","codice":{}},{"label":"L","codice":"y"}])"_s << niente
            << u""_s << u"x"_s;
        QTest::newRow("no JSON") << u"[{"_s << niente << u""_s << u""_s;
    }

    void asksTheCompanysQuestions()
    {
        QFETCH(QString, criteri);
        QFETCH(QString, campi);
        QFETCH(QString, campagna);
        Preferenze::setPreferenzaString(D::DATI_MANCANTI_CRITERI, u"[{\"label\":\"L\",\"codice\":\"generico\"}]"_s);
        Preferenze::setPreferenzaString(D::DATI_MANCANTI_CRITERI + u"_OR"_s, criteri);
        Preferenze::setPreferenzaString(D::VISITE_CAMPAGNA_ATTUALE, campagna);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, false);
        Visita visita;
        visita.setIdSoggetto(m_cliente->getId());
        visita.setDataEffettiva(QDateTime::currentDateTime().addDays(-1).toMSecsSinceEpoch());
        visita.setCampi(campi);
        visita.salva();
        QTEST(codici(Clienti::getDatiMancanti(m_cliente.get(), false)), "attesi");
    }

    void questionsAboutVisitsNeedACustomer()
    {
        Preferenze::setPreferenzaString(
            D::DATI_MANCANTI_CRITERI,
            uR"([{"label":"Vino?","codice":"x","visitagiorni":5,"valori":["si","no"],"visita":true}])"_s);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, false);
        const QList<DatoMancante> dati = Clienti::getDatiMancanti(m_cliente.get(), false);
        QCOMPARE(dati.size(), 1);
        QCOMPARE(dati.first().descrizione, u"Vino?"_s);
        QCOMPARE(dati.first().valori, (QStringList{u"si"_s, u"no"_s}));
        QVERIFY(dati.first().visita);

        Preferenze::setPreferenzaBoolean(D::DATI_MANCANTI_SEDE_OBBLIGATA, true);
        QVERIFY(Clienti::getDatiMancanti(m_cliente.get(), false).isEmpty());
        Preferenze::setPreferenzaBoolean(D::DATI_MANCANTI_SEDE_OBBLIGATA, false);
        Ordini::nuovoOrdine({});
        QVERIFY(Clienti::getDatiMancanti(m_cliente.get(), false).isEmpty());
    }

    void anAnswerIsShownAgainToItsCustomerAlone()
    {
        Preferenze::setPreferenzaString(D::DATI_MANCANTI_CRITERI,
                                        uR"([{"label":"Vino?","codice":"vino","visita":1}])"_s);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, false);
        const auto mostrata = [](Soggetto &cliente) {
            Ordini::setCliente(cliente);
            return Clienti::getDatiMancanti(&cliente, false).first().testo;
        };
        m_visita->rimpiazzaCampo(u"esito"_s, u"visto"_s); // before it is anybody's
        QList<DatoMancante> dati = Clienti::getDatiMancanti(m_cliente.get(), false);
        dati.first().testo = u"si"_s;
        Clienti::setDatiMancanti(*m_cliente, dati);
        Ordini::getOrdine()->salva();
        Ordini::setOrdine(Ordini::getFromId(Ordini::getOrdine()->getId()));
        QCOMPARE(mostrata(*m_cliente), u"si"_s);
        QCOMPARE(Ordini::getOrdine()->getRisposta(u"esito"_s), u"visto"_s);

        Soggetto altro;
        altro.setDenominazione(u"Bianchi"_s);
        altro.salva();
        QCOMPARE(mostrata(altro), u""_s);
        QCOMPARE(mostrata(*m_cliente), u"si"_s);
        Ordini::setCliente(altro);
        dati.first().testo = u"no"_s;
        Clienti::setDatiMancanti(altro, dati);
        Ordini::getOrdine()->salva();
        QCOMPARE(Visita::getUltimaVisita(&altro)->getCampi(), uR"({"vino":"no"})"_s);
        Ordini::setCliente(*m_cliente);
        Ordini::getOrdine()->salva();
        QCOMPARE(Visita::getUltimaVisita(m_cliente.get())->getCampi(), u""_s);
    }

    void anOlderAnswerTakesNoCorrectionBack()
    {
        Preferenze::setPreferenzaString(D::DATI_MANCANTI_CRITERI,
                                        uR"([{"label":"Orari?","codice":"CLIENTE_CAMPO1","visita":1}])"_s);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_CONSIGLIATI_FATTURA, false);
        QList<DatoMancante> dati = Clienti::getDatiMancanti(m_cliente.get(), false);
        dati.first().testo = u"8-12"_s;
        Clienti::setDatiMancanti(*m_cliente, dati);
        QCOMPARE(m_cliente->getCampo1(), u"8-12"_s);
        m_cliente->setCampo1(u"9-13"_s);
        Clienti::setDatiMancanti(*m_cliente, Clienti::getDatiMancanti(m_cliente.get(), false));
        QCOMPARE(m_cliente->getCampo1(), u"9-13"_s);
    }

    void savesTheAnswers()
    {
        Preferenze::setPreferenzaString(D::VISITE_CAMPAGNA_ATTUALE, u"P"_s);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPO_OBBLIGATO_ + T::CLIENTI_PROVINCIA, true);
        m_cliente->setPec(u"senza chiocciola"_s);
        const QList<DatoMancante> dati{
            {.codice = T::CLIENTI_CAP, .descrizione = {}, .testo = u"801001"_s},
            {.codice = T::PEC, .descrizione = {}},
            {.codice = T::CLIENTI_FAX, .descrizione = {}, .testo = u"06"_s},
            {.codice = u"vino"_s, .descrizione = {}, .testo = u"si"_s, .isNecessario = true, .visita = true},
            {.codice = u"olio"_s, .descrizione = {}, .isNecessario = true, .visita = true},
            {.codice = u"pane"_s, .descrizione = {}, .visita = true}};

        Connessione &connessione = ResolverGenerico::getInstance().getConnection();
        connessione.esegui(
            u"CREATE TEMP TRIGGER guasto BEFORE UPDATE ON soggetti BEGIN SELECT RAISE(FAIL, 'x'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, Clienti::setDatiMancanti(*m_cliente, dati));
        QVERIFY(m_cliente->getCap().isEmpty() && m_visita->getCampi().isEmpty());
        connessione.esegui(u"DROP TRIGGER guasto"_s);

        Clienti::setDatiMancanti(*m_cliente, dati);
        const auto riletto = Clienti::getFromId(m_cliente->getId());
        QCOMPARE(riletto->getCap(), u"80100"_s);
        QCOMPARE(riletto->getPec(), u"senza chiocciola"_s);
        QCOMPARE(riletto->getFax(), u""_s);
        QCOMPARE(m_visita->getCampiOggetto(),
                 (QJsonObject{{"vino"_L1, u"si"_s}, {"pane"_L1, u""_s}, {"campagna"_L1, u"P"_s}}));
        QVERIFY(!m_visita->isSalvato());

        Ordini::setOrdine(nullptr);
        Clienti::setDatiMancanti(*m_cliente, dati);
    }
};

PROVA(DatiClienteTest);
#include "DatiClienteTest.moc"
