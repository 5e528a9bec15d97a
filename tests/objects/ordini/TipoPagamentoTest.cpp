#include "objects/ordini/TipoPagamento.h"
#include "Prova.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

class TipoPagamentoTest : public QObject
{
    Q_OBJECT

    static void salva(const QString &codice, const QString &descrizione, bool isBloccato = false)
    {
        TipoPagamento tipo;
        tipo.setCodice(codice);
        tipo.setDescrizione(descrizione);
        tipo.setBloccato(isBloccato);
        tipo.salva();
    }
    static QString getCodici(const ListaDi<TipoPagamento> &tipi)
    {
        QStringList codici;
        for (const auto &tipo : tipi)
            codici += tipo->getCodice();
        return codici.join(u' ');
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void settingsListThemWhileNoneIsStored()
    {
        Preferenze::setPreferenzaString(u"PAGAMENTI_LISTA"_s, u"RB30|Ricevuta a 30 giorni|2,5;CASH;;|nothing"_s);
        PreferenzeStatiche::inizializza();
        const ListaDi<TipoPagamento> tipi = TipoPagamento::getTipiPagamento();
        QCOMPARE(getCodici(tipi), u"RB30 CASH"_s);
        QCOMPARE(tipi.at(0)->getDescrizione(), u"Ricevuta a 30 giorni"_s);
        QCOMPARE(tipi.at(0)->getPercentuale(), 2.5);
        QCOMPARE(tipi.at(1)->getDescrizione(), u"CASH"_s);
        salva(u"B"_s, u"Bonifico"_s);
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento()), u"B"_s);
    }

    void aBlockedTypeStaysForWhoHasIt()
    {
        salva(u"1"_s, u"Ricevuta"_s);
        salva(u"2"_s, u"Bonifico"_s, true);
        salva(u""_s, u"Contanti"_s, true);
        Soggetto cliente;
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento()), u"2  1"_s);
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento(true)), u"1"_s);
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento(true, &cliente)), u"1"_s);
        cliente.setPagamento(u"2"_s);
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento(true, &cliente)), u"2 1"_s);
        QCOMPARE(TipoPagamento::getTipoPagamento(u"2"_s)->getDescrizione(), u"Bonifico"_s);
        QVERIFY(!TipoPagamento::getTipoPagamento(u"3"_s));
    }
};

PROVA(TipoPagamentoTest);
#include "TipoPagamentoTest.moc"
