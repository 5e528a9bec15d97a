#include "Prova.h"
#include "objects/articoli/TesseraProva.h"

#include "common/testi/M.h"
#include "control/articoli/Articoli.h"
#include "objects/catalogo/CategoriaDescriptor.h"
#include "objects/catalogo/CategoriaVirtuale.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using Campo = QString CategoriaVirtuale::*;
Q_DECLARE_METATYPE(Campo)

/// The button of a selector.
class BottoneProva : public QObject
{
    Q_OBJECT
    Q_PROPERTY(int itemIndex MEMBER itemIndex)

public:
    int itemIndex = 0;
    QString testo;
    QStringList lista;
    Q_INVOKABLE void setLabel(const QVariant &valore) { testo = valore.toString(); }
    Q_INVOKABLE void setLista(const QVariant &valore) { lista = valore.toStringList(); }
};

class CategoriaVirtualeTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        apriCatalogoSenzaOrdine();
        const auto salva = [](const QString &codice, const QString &campo1, double numerico1) {
            Articolo articolo;
            articolo.setCodice(codice);
            articolo.setCampo1(campo1);
            articolo.setNumerico1(numerico1);
            articolo.salva();
        };
        salva(u"A"_s, u"ACME"_s, 5);
        salva(u"B"_s, u"L'Oro"_s, 0);
        salva(u"C"_s, u""_s, -2.5);
        salva(u"D"_s, u"5"_s, 7);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE articoli SET campo1 = NULL, numerico1 = NULL WHERE codice = 'D'"_s);
    }

    void filtersTheArticles_data()
    {
        QTest::addColumn<Campo>("campo");
        QTest::addColumn<QString>("colonna");
        QTest::addColumn<QString>("valore");
        QTest::addColumn<QString>("attesi");
        const QString si = M::m(M::SI);
        const QString no = M::m(M::NO);
        const QString testo = u"campo1"_s;
        const QString numero = u"numerico1"_s;
        const QString tutti = u"A,B,C,D"_s;
        using V = CategoriaVirtuale;
        QTest::newRow("the title") << &V::campoTestuale << testo << u"Marca"_s << tutti;
        QTest::newRow("nothing picked") << &V::campoTestuale << testo << u""_s << tutti;
        QTest::newRow("a text") << &V::campoTestuale << testo << u"ACME"_s << u"A"_s;
        QTest::newRow("a quote") << &V::campoTestuale << testo << u"L'Oro"_s << u"B"_s;
        QTest::newRow("from a text on") << &V::campoTestualeMaggiore << testo << u"B"_s << u"B"_s;
        QTest::newRow("a number") << &V::campoNumerico << numero << u"-2.5"_s << u"C"_s;
        QTest::newRow("a text among numbers") << &V::campoNumerico << testo << u"ACME"_s << u"A"_s;
        QTest::newRow("not zero") << &V::campoZeroNonzero << numero << si << u"A,C"_s;
        QTest::newRow("zero") << &V::campoZeroNonzero << numero << no << u"B"_s;
        QTest::newRow("neither yes nor no") << &V::campoZeroNonzero << numero << u"forse"_s << tutti;
        QTest::newRow("not empty") << &V::campoVuotoNonvuoto << testo << si << u"A,B"_s;
        QTest::newRow("empty") << &V::campoVuotoNonvuoto << testo << no << u"C,D"_s;
        QTest::newRow("above zero") << &V::campoMaggioreZero << numero << si << u"A"_s;
        QTest::newRow("not above zero") << &V::campoMaggioreZero << numero << no << u"B,C,D"_s;
        QTest::newRow("no column") << &V::campoTestuale << u"1 OR 1"_s << u"ACME"_s << tutti;
    }
    void filtersTheArticles()
    {
        QFETCH(Campo, campo);
        QFETCH(QString, colonna);
        QFETCH(QString, valore);
        CategoriaVirtuale categoria;
        categoria.titolo = u"Marca"_s;
        categoria.*campo = colonna;
        const auto condizione = categoria.getQuery(valore).value_or(CategoriaVirtuale::Condizione{u"1"_s, {}});
        QTEST(
            ResolverGenerico::getInstance()
                .getValoriCampoQuery("SELECT codice FROM articoli JOIN (SELECT 1 AS campo1, 1 AS numerico1) WHERE ("_L1
                                         + condizione.sql + ") ORDER BY codice"_L1,
                                     condizione.valori)
                .join(u','),
            "attesi");
    }

    void decidesByTheFirstKind()
    {
        CategoriaVirtuale categoria;
        QVERIFY(!categoria.getQuery(u"5"_s));
        categoria.campoNumerico = u"numerico1"_s;
        categoria.campoTestuale = u"campo1"_s;
        QVERIFY(categoria.getQuery(u"5"_s)->sql.contains("campo1"_L1));
    }

    void tellsWhoShowsIt()
    {
        CategoriaDescriptor selettore;
        selettore.livelloUno = 2;
        BottoneProva bottone;
        selettore.setRenderer(&bottone);
        selettore.setTesto(u"Scarpe"_s);
        QCOMPARE(bottone.testo, u""_s); // it shows level 1
        bottone.itemIndex = 1;
        selettore.setLista({u"Tutte"_s, u"Borse"_s});
        QCOMPARE(bottone.lista, selettore.getLista());
        bottone.itemIndex = 7;
        bottone.setProperty("alwaysVisible", true);
        selettore.setTesto(u"Borse"_s);
        QCOMPARE(bottone.testo, u"Borse"_s);
    }

    void picksAnEntry()
    {
        apriCatalogoNuovo();
        PreferenzeStatiche::categorieAbilitate = 3;
        CategoriaDescriptor selettore;
        selettore.livelloUno = 3;
        {
            BottoneProva bottone;
            selettore.setRenderer(&bottone);
        }
        selettore.setLista({u"Tutte"_s, u"Borse"_s});
        QSignalSpy cambi(&selettore, &CategoriaDescriptor::testoVisualizzatoChanged);
        selettore.seleziona(1);
        selettore.seleziona(2); // not in the list
        QCOMPARE(cambi.count(), 1);
        QCOMPARE(selettore.getTestoVisualizzato(), u"Borse"_s);
        QCOMPARE(Articoli::getCategoria(2), u"Borse"_s);
    }
};

PROVA(CategoriaVirtualeTest);
#include "CategoriaVirtualeTest.moc"
