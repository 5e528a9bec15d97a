#include "giornata/Giornata.h"
#include "Prova.h"
#include "giornata/Aziende.h"
#include "giornata/Verifica.h"
#include "views/PagineProva.h"

using namespace Qt::StringLiterals;

/// A whole working day on which nothing goes wrong. bench/giornata.cpp lives the others.
class GiornataTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void fromTheFirstStartToTheRestore()
    {
        const AvvisiProva avvisi;
        const QTemporaryDir ricevuti;
        Aziende aziende(ricevuti.path(), 600'000);
        Diario diario;
        diario.daFare = Giornata::getProgramma();
        Giornata giornata(aziende, diario);
        while (!diario.daFare.isEmpty()) {
            const QString passo = QLatin1StringView(Giornata::getNome(giornata.getProssima().passo));
            QStringList difetti;
            try {
                giornata.prosegui();
                difetti = Verifica::getDifetti(aziende, diario);
            } catch (const Intoppo &intoppo) {
                difetti += intoppo.motivo;
            } catch (const Difetto &difetto) {
                difetti += difetto.descrizione;
            }
            QVERIFY2(difetti.isEmpty(), qPrintable(passo + ": "_L1 + difetti.join(u'\n')));
        }
        QCOMPARE(diario.documenti.size(), 3);
        QCOMPARE(diario.documenti.first().righe, 2);
        QCOMPARE(aziende.getRicevuti(Aziende::PRIMA).size(), 2); // the first order and the collection, once each
    }
};

PROVA(GiornataTest);
#include "GiornataTest.moc"
