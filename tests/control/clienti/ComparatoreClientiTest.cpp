#include "control/clienti/ComparatoreClienti.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "control/scarico/RegoleSync.h"
#include "objects/CatalogoProva.h"

using namespace Qt::StringLiterals;

class ComparatoreClientiTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    /// Customers are "code,tax code,VAT number"; an answer is the place of a stored one, "-" for none, "!" for an
    /// error.
    void matches_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("salvati");
        QTest::addColumn<QString>("arrivati");
        QTest::addColumn<QString>("risposte");
        QTest::addColumn<QString>("nonTrovati");
        const auto caso = [](const char *nome, auto... testi) {
            (QTest::newRow(nome) << ... << QString::fromLatin1(testi));
        };
        caso("by code, once", "", "A,, B,,", "A,, A,,", "0-", "1");
        caso("another code is another customer", "", "A,,X", "B,,X", "-", "0");
        caso("by VAT number, and still awaited", "", "A,,X", ",,X ,,X", "00", "0");
        caso("the later of two", "", ",,X ,,X", "A,,X", "1", "");
        caso("a tax code is off", "", ",Z,", "C,Z, ,Z,", "-!", "");
        caso("a tax code, unless he has a VAT number", "SYNC_CONFRONTA_CLIENTI_CF=1", ",Z, ,Y,X", "C,Z, D,Y, E,,",
             "0--", "");
        caso("older, by code", "SYNC_COMPARATORE_CLIENTI_LEGACY=1", "A,,X B,,", "A,, ,,X", "0!", "1");
        caso("older, by the joined key", "SYNC_COMPARATORE_CLIENTI_LEGACY=1 SYNC_CONFRONTA_CLIENTI_CODICE=0",
             "A,ABC, B,,", ",,ABC ,ABC, A,, ,,12345678901234", "0-!!", "");
    }
    void matches()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, salvati);
        QFETCH(QString, arrivati);
        apriCatalogoNuovo();
        OrdineProva::imposta(impostazioni);
        ListaDi<Soggetto> clienti;
        for (const QString &salvato : salvati.split(u' ')) {
            clienti.append(std::make_shared<Soggetto>());
            clienti.last()->setCodice(salvato.section(u',', 0, 0));
            clienti.last()->setCodiceFiscale(salvato.section(u',', 1, 1));
            clienti.last()->setPartitaIva(salvato.section(u',', 2, 2));
        }
        const auto comparatore = RegoleSync::getComparatoreClienti();
        comparatore->inizializza(clienti);
        QString risposte;
        for (const QString &arrivato : arrivati.split(u' ')) {
            const QStringList campi = arrivato.split(u',');
            try {
                const auto trovato = comparatore->getCliente(campi[0], campi[1], campi[2], {});
                risposte += trovato ? QString::number(clienti.indexOf(trovato)) : u"-"_s;
            } catch (const Errore &) {
                risposte += u'!';
            }
        }
        QTEST(risposte, "risposte");
        QString nonTrovati;
        for (const auto &cliente : comparatore->getSoggettiNonTrovati())
            nonTrovati += QString::number(clienti.indexOf(cliente));
        QTEST(nonTrovati, "nonTrovati");
    }
};

PROVA(ComparatoreClientiTest);
#include "ComparatoreClientiTest.moc"
