#include "OrdineProva.h"
#include "Prova.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"

#include "common/file/HelperFile.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/SoggettoEmail.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/InvioProva.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/RipartoIncasso.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

#include <QFile>

using namespace Qt::StringLiterals;
using T = MCatalogo;
using Invia = std::function<void(const ProgressListenerPtr &)>;
Q_DECLARE_METATYPE(Invia)

class InvioClienteTest : public QObject
{
    Q_OBJECT

    using Messaggio = InvioProva::Messaggio;

    QList<QStringList> m_righe;
    QList<Messaggio> &m_messaggi = InvioProva::messaggi;
    QStringList m_esiti;
    Invia &m_invia = InvioProva::rispondi;

    ProgressListenerPtr ascolta()
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionCompletato([this] { m_esiti.append(u"ok"_s); });
        listener->setFunctionErrore([this](const Errore &errore) { m_esiti.append(errore.messaggio()); });
        return listener;
    }

    static std::shared_ptr<Sospeso> voce(const QString &riferimento, double importo, double acconto, qint64 scadenza)
    {
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setRiferimento(riferimento);
        sospeso->setCodice(riferimento);
        sospeso->setImporto(importo);
        sospeso->setAcconto(acconto);
        sospeso->setDataScadenza(scadenza);
        return sospeso;
    }

private Q_SLOTS:
    void init()
    {
        CicloConInvio::getInstance();
        apriCatalogoNuovo();
        M::setLingua(u"it"_s);
        Preferenze::setPreferenzaString(Definizioni::NOME_DITTA, u""_s);
        m_righe.clear();
        m_messaggi.clear();
        m_esiti.clear();
        m_invia = [](const ProgressListenerPtr &listener) { listener->completato(); };
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        GanciCatalogo &ganci = GanciCatalogo::get();
        ganci.scriviFoglio = [this](const QList<QStringList> &righe, const QString &percorso) {
            m_righe = righe;
            HelperFile::scriviStringaSuFile(percorso + ".xlsx"_L1, u"foglio"_s);
            return percorso + ".xlsx"_L1;
        };
    }

    void sendsTheSheet_data()
    {
        QTest::addColumn<Invia>("invia");
        QTest::addColumn<QString>("esito");
        QTest::newRow("sent") << Invia([](const auto &listener) { listener->completato(); }) << u"ok"_s;
        QTest::newRow("refused") << Invia([](const auto &listener) { listener->errore(Errore(u"no"_s)); }) << u"no"_s;
        QTest::newRow("given up at once") << Invia([](const auto &) { throw Errore(u"rotto"_s); }) << u"rotto"_s;
    }

    void sendsTheSheet()
    {
        QFETCH(Invia, invia);
        QFETCH(QString, esito);
        m_invia = invia;
        Preferenze::setPreferenzaString(Definizioni::NOME_AGENTE, u"Neri"_s);
        Soggetto cliente;
        cliente.setDenominazione(u"Rossi"_s);
        cliente.setSconti(u"S10+S5"_s);
        cliente.setCodiceFattura(u"ABC"_s);
        Clienti::inviaScheda(&cliente, u"altro@example.it"_s, ascolta());

        QCOMPARE(m_esiti, QStringList(esito));
        QCOMPARE(m_messaggi.size(), 1);
        const Messaggio &messaggio = m_messaggi.first();
        QVERIFY2(messaggio.percorso.endsWith("/SchedaCliente.xlsx"_L1), qPrintable(messaggio.percorso));
        QVERIFY(!QFile::exists(messaggio.percorso));
        QCOMPARE(messaggio.oggetto, M::m(T::SCHEDA_CLIENTE) + " Rossi"_L1);
        QVERIFY(messaggio.destinatario.contains("altro@example.it"_L1) && messaggio.isAzienda);
        QVERIFY(messaggio.testo.startsWith(M::m(T::CLIENTI_DENOMINAZIONE) + "\r\nRossi\r\n"_L1));
        QVERIFY(messaggio.testo.endsWith("\r\nABC\r\n"_L1));
        QCOMPARE(m_righe.first(), (QStringList{M::m(T::CLIENTI_DENOMINAZIONE), u"Rossi"_s}));
        QCOMPARE(m_righe.at(12), (QStringList{M::m(T::CLIENTI_SCONTO_PREDEFINITO), u"10+5"_s}));
        QVERIFY(m_righe.contains(QStringList{M::m(T::IMPOSTAZIONI_AGENTE_NOME), u" Neri"_s}));
    }

    void aBadAddressWritesNoSheet()
    {
        Soggetto cliente;
        Clienti::inviaScheda(&cliente, u"nessuno"_s, ascolta());
        cliente.setEmail(u"a b@c.it"_s);
        Clienti::inviaEstrattoConto(&cliente, ascolta());
        QCOMPARE(m_esiti.size(), 2);
        QVERIFY(m_esiti.first().contains("nessuno"_L1) && m_esiti.last().contains("a b@c.it"_L1));
        QVERIFY(m_righe.isEmpty() && m_messaggi.isEmpty());
    }

    void refusesNobodyAndWhoHasNoAddress()
    {
        const Soggetto cliente;
        Clienti::inviaScheda(nullptr, {}, ascolta());
        Clienti::inviaEstrattoConto(nullptr, ascolta());
        Clienti::inviaEstrattoConto(&cliente, ascolta());
        QCOMPARE(m_esiti, (QStringList{u"Soggetto nullo"_s, u"Soggetto nullo"_s, M::m(T::CLIENTE_EMAIL_MANCANTE)}));
    }

    void aRegistrationNeedsItsData_data()
    {
        QTest::addColumn<QStringList>("obbligati");
        QTest::addColumn<QString>("email");
        QTest::addColumn<QStringList>("mancanti");
        QTest::newRow("name and a contact")
            << QStringList{} << u""_s << QStringList{T::CLIENTI_DENOMINAZIONE, T::REGISTRAZIONE_CONTATTI};
        QTest::newRow("in their order, with a bad address")
            << QStringList{T::CLIENTI_MAIL, T::CLIENTI_FAX, T::CLIENTI_INDIRIZZO} << u"x"_s
            << QStringList{T::CLIENTI_DENOMINAZIONE, T::CLIENTI_INDIRIZZO, T::CLIENTI_MAIL, T::CLIENTI_FAX};
    }

    void aRegistrationNeedsItsData()
    {
        QFETCH(QStringList, obbligati);
        QFETCH(QString, email);
        QFETCH(QStringList, mancanti);
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        for (const QString &campo : obbligati)
            Preferenze::setPreferenzaBoolean(Definizioni::REGISTRAZIONE_CAMPO_OBBLIGATO_ + campo, true);
        Soggetto cliente;
        cliente.setEmail(email);
        Clienti::inviaScheda(&cliente, {}, ascolta());
        std::transform(mancanti.begin(), mancanti.end(), mancanti.begin(), &M::m);
        QCOMPARE(m_esiti, QStringList(M::m(T::CLIENTE_DATI_MANCANTI) + ": "_L1 + mancanti.join(", "_L1)));
        QVERIFY(m_messaggi.isEmpty());
    }

    void theMailedStatementHoldsWhatWasCollected()
    {
        OrdineProva::imposta(u"INCASSI_SU_ESTRATTO=1 ACCONTO_DURANTE_ORDINE=1"_s);
        const auto cliente = OrdineProva::cliente(u"Rossi"_s, [](Soggetto &nuovo) {
            nuovo.setEmail(u"rossi@example.it"_s);
            nuovo.setSospesi({voce(u"F1"_s, 200.7, 0, 1000), voce(u"N1"_s, -30, 0, 2000)});
        });
        const auto incassa = [&cliente](double importo, const ListaDi<Sospeso> &sospesi, const QString &ordine = {}) {
            Visita visita;
            visita.setIdSoggetto(cliente->getId());
            visita.setAcconto(importo);
            visita.setCampi(RipartoIncasso::getCampi(importo, sospesi));
            visita.setIdOrdine(ordine);
            visita.salva();
        };
        incassa(200.7, cliente->getSospesi().first(1));
        const auto ordine = OrdineProva::ordine({}, cliente);
        ordine->setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        ordine->salva();
        incassa(50, {}, ordine->getId());
        Clienti::inviaEstrattoConto(cliente.get(), ascolta());
        QCOMPARE(m_esiti, QStringList(u"ok"_s));
        const QStringList righe = m_messaggi.first().testo.split(u"\r\n"_s);
        const QStringList attese{u"200,70\t200,70\t0,00\tF1 (incassato)"_s,
                                 u"-30,00\t0,00\t-30,00\tN1"_s,
                                 "0,00\t50,00\t-50,00\t"_L1 + M::m(T::ORDINE_ACCONTO_RICEVUTO),
                                 {},
                                 {},
                                 M::m(T::ESTRATTICONTO_DARE) + ": 200,70"_L1,
                                 M::m(T::ESTRATTICONTO_AVERE) + ": 280,70"_L1,
                                 M::m(T::ESTRATTICONTO_SALDO) + ": -80,00"_L1,
                                 {}};
        QCOMPARE(righe.last(attese.size()), attese);
    }

    void sendsTheStatementToTheCustomer()
    {
        Soggetto cliente;
        cliente.setDenominazione(u"Rossi"_s);
        cliente.setEmail(u"rossi@example.it"_s);
        cliente.setSospesi({voce(u"F2"_s, 1000.5, 0, 2000), voce(u"F1"_s, 80, 30.25, 1000)});
        cliente.salva();
        Clienti::inviaEstrattoConto(&cliente, ascolta());

        QCOMPARE(m_esiti, QStringList(u"ok"_s));
        const Messaggio &messaggio = m_messaggi.first();
        QVERIFY(messaggio.percorso.isEmpty() && !messaggio.isAzienda);
        QVERIFY(messaggio.destinatario.contains("rossi@example.it"_L1));
        QCOMPARE(messaggio.oggetto, u"Estratto conto Rossi"_s);
        const QString dare = M::m(T::ESTRATTICONTO_DARE);
        const QString avere = M::m(T::ESTRATTICONTO_AVERE);
        const QString saldo = M::m(T::ESTRATTICONTO_SALDO);
        const ListaDi<Sospeso> voci = cliente.getSospesi();
        const QStringList attese{M::m(T::ESTRATTICONTO_TESTO).replace("[ditt]"_L1, u""_s),
                                 {},
                                 dare + u'\t' + avere + u'\t' + saldo,
                                 "80,00\t30,25\t49,75\t"_L1 + voci[0]->getRiferimento(),
                                 "1000,50\t0,00\t1000,50\t"_L1 + voci[1]->getRiferimento(),
                                 {},
                                 {},
                                 dare + ": 1080,50"_L1,
                                 avere + ": 30,25"_L1,
                                 saldo + ": 1050,25"_L1,
                                 {}};
        QCOMPARE(messaggio.testo.split(u"\r\n"_s), attese);
    }
};

PROVA(InvioClienteTest);
#include "InvioClienteTest.moc"
