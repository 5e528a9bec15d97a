#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/UltimiOrdini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;
using G = GestoreDescrizioni;

namespace {
qint64 giorno(int giorno)
{
    return QDateTime(QDate(2024, 3, giorno), QTime(9, 0)).toMSecsSinceEpoch();
}

void salvaOrdine(const Soggetto &cliente, const Soggetto *sede, qint64 data)
{
    Ordine ordine;
    ordine.setCliente(&cliente);
    if (sede)
        ordine.setIdSede(sede->getId());
    ordine.setData(data);
    ordine.salva();
}
} // namespace

class DescrizioniClientiTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        Clienti::setOrdinamento(u""_s);
    }

    void rendersATag_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("pieno");
        QTest::addColumn<QString>("vuoto"); // of a customer of whom nothing is known
        const auto riga = [](const QString &modello, const QString &pieno, const QString &vuoto = u""_s) {
            QTest::newRow(qPrintable(modello)) << modello << pieno << vuoto;
        };
        riga(u"[code;limitf=6;limitv=0;limitr=1]"_s, u"000042"_s, u"000000"_s);
        riga(u"[codp][cod9]"_s, u"(42)42"_s, u"999999"_s);
        riga(u"[deno][denv][desc]"_s, u"RossiRossi, Rossi"_s);
        riga(u"[citc]"_s, u"20100 Milano (MI)"_s);
        riga(u"[indi][citt][comu][cap][capc][prov][nazi]"_s, u"Via Roma 1MilanoMilano2010020100MIItalia"_s);
        riga(u"[tel][cell][fax][emai][pec]"_s, u"12345"_s);
        riga(u"[piva][codf][banc][iban][list][note]"_s, u"pcbiL1n"_s);
        riga(u"[cam1][cam2][cam3]"_s, u"xyz"_s);
        riga(u"[cfel][cfe][cfep;default=0000000]"_s, u"5"_s);
        riga(u"[scos] [scon] [sco1] [sco2] [sco3]"_s, u"S10+M0+M12.5 21.25 10 12.5 0"_s, u" 0 0 0 0"_s);
        riga(u"[sosp][sosq]"_s, u"150,50 (€ 150,50)"_s, u"0,00"_s);
        riga(u"[fatt] [sosc] [ulto] [dens] [inds]"_s, u"0 0,00   "_s, u"0 0,00   "_s);
        riga(u"[cags] [foo]"_s, u" [foo]"_s, u" [foo]"_s);
    }
    void rendersATag()
    {
        Soggetto cliente;
        QFETCH(QString, modello);
        QTEST(G::interpreta(modello, &cliente), "vuoto");
        cliente.setCodice(u"42"_s);
        cliente.setDenominazione(u"Rossi"_s);
        cliente.setIndirizzo(u"Via Roma 1"_s);
        cliente.setCap(u"20100"_s);
        cliente.setComune(u"Milano"_s);
        cliente.setProvincia(u"MI"_s);
        cliente.setNazione(u"Italia"_s);
        cliente.setTelefono(u"1"_s);
        cliente.setCellulare(u"2"_s);
        cliente.setFax(u"3"_s);
        cliente.setEmail(u"4"_s);
        cliente.setPec(u"5"_s);
        cliente.setPartitaIva(u"p"_s);
        cliente.setCodiceFiscale(u"c"_s);
        cliente.setBanca(u"b"_s);
        cliente.setIban(u"i"_s);
        cliente.setListino(u"L1"_s);
        cliente.setNote(u"n"_s);
        cliente.setCampo1(u"x"_s);
        cliente.setCampo2(u"y"_s);
        cliente.setCampo3(u"z"_s);
        cliente.setSconti(u"S10+M0+M12.5"_s);
        cliente.setSospeso(150.5);
        QTEST(G::interpreta(modello, &cliente), "pieno");
    }

    void knowsTheBusinessDone()
    {
        Soggetto cliente;
        cliente.setDenominazione(u"Rossi"_s);
        cliente.setStatisticheStringa(u"<xstat><xss><xgv><v>1200.5</v></xgv></xss></xstat>"_s);
        const auto sospeso = std::make_shared<Sospeso>();
        sospeso->setImporto(100);
        sospeso->setAcconto(30);
        cliente.setSospesi({sospeso});
        const auto deposito = std::make_shared<Soggetto>();
        deposito->setDenominazione(u"Deposito"_s);
        deposito->setIndirizzo(u"Via Roma 1"_s);
        deposito->setComune(u"Monza"_s);
        const auto chiusa = std::make_shared<Soggetto>();
        chiusa->setDenominazione(u"Chiusa"_s);
        chiusa->setNascosto(true);
        cliente.setSediAggiuntive({chiusa, deposito});
        cliente.salva();
        salvaOrdine(cliente, nullptr, giorno(9));
        salvaOrdine(cliente, deposito.get(), giorno(7));
        salvaOrdine(cliente, deposito.get(), giorno(8));
        salvaOrdine(cliente, nullptr, giorno(6));

        QCOMPARE(G::interpreta(u"[fatt] [sosc] [dens] [inds]"_s, &cliente), u"1200,50 70,00 Deposito Via Roma 1"_s);
        QCOMPARE(G::interpreta(u"[ulto]"_s, &cliente), u"9 Marzo 2024"_s);
        QCOMPARE(G::interpreta(u"[ulto]"_s, deposito.get()), u"8 Marzo 2024"_s);
        QVERIFY(!UltimiOrdini::getUltimoOrdine(Soggetto()));
    }

    void captionsTheList_data()
    {
        QTest::addColumn<QString>("ordinamento");
        QTest::addColumn<QString>("attesa");
        QTest::newRow("by name") << u""_s << u"Rossi Srl"_s;
        QTest::newRow("by town") << u"com"_s << u"Milano - Rossi Srl"_s;
        QTest::newRow("by province") << u"pro"_s << u"Milano - Rossi Srl"_s;
        QTest::newRow("by postcode") << u"cap"_s << u"20100 - Rossi Srl"_s;
        QTest::newRow("by turnover") << MCatalogo::CLIENTI_FATTURATO.toString()
                                     << "Rossi Srl ("_L1 + M::m(u"CLIENTI_FATTURATO_PREFISSO") + " 0)"_L1;
    }
    void captionsTheList()
    {
        QFETCH(QString, ordinamento);
        Clienti::setOrdinamento(ordinamento);
        Soggetto cliente;
        cliente.setDenominazione(u"Rossi Srl"_s);
        cliente.setComune(u"Milano"_s);
        cliente.setCap(u"20100"_s);
        QTEST(G::interpretaSoggetto(cliente), "attesa");
        QTEST(G::interpretaSoggetto(cliente, u""_s), "attesa"); // an empty template is none
        QCOMPARE(G::interpretaSoggetto(cliente, u"[cap]"_s), u"20100"_s);
    }

    void captionsElsewhere()
    {
        Soggetto cliente;
        cliente.setIndirizzo(u"Via Roma 1"_s);
        cliente.setComune(u"Monza"_s);
        QCOMPARE(G::interpretaSede(cliente), u"Via Roma 1 - Monza"_s);
        cliente.setDenominazione(u"Deposito"_s);
        QCOMPARE(G::interpretaSede(cliente), u"Deposito, Via Roma 1 - Monza"_s);
        QCOMPARE(G::interpretaSoggetto2(cliente), u"Via Roma 1 - Monza"_s);
        QCOMPARE(G::interpretaSoggettoPopup(cliente), u"Deposito"_s);
        QCOMPARE(G::interpretaMappaTitolo(cliente), u"Deposito"_s);
        QCOMPARE(G::interpretaMappaCorpo(cliente), u"Via Roma 1 - Monza, E/C: 0,00, Ultima visita: "_s);
    }
};

PROVA(DescrizioniClientiTest);
#include "DescrizioniClientiTest.moc"
