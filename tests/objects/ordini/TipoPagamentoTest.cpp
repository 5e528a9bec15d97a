#include "objects/ordini/TipoPagamento.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/LetturaXML.h"
#include "objects/ordini/Spedizione.h"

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

    void aDownloadReplacesTheTableWholeOrNotAtAll()
    {
        const auto sostituisci = [](const QByteArray &tipi) {
            return sostituisciTabella<TipoPagamento>(HelperXML::analizza("<r>" + tipi + "</r>")->document_element());
        };
        salva(u"vecchio"_s, u"Vecchio"_s);
        QCOMPARE(sostituisci("<xpa><cod>A</cod><des>a</des><fis>1,5</fis><scs>3+2</scs><blo>true</blo></xpa>"
                             "<xpa><cod>B</cod><des>b</des></xpa>"),
                 2);
        const auto primo = TipoPagamento::getTipoPagamento(u"A"_s);
        QVERIFY(primo->isBloccato() && primo->getImportoFisso() == 0 && primo->getSconti() == "3+2"_L1);

        ResolverGenerico::getInstance().getConnection().esegui(
            u"CREATE TRIGGER guasto BEFORE INSERT ON tipipagamenti WHEN NEW.codice = 'D'"
            " BEGIN SELECT RAISE(ABORT, 'guasto'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, sostituisci("<xpa><cod>C</cod></xpa><xpa><cod>D</cod></xpa>"));
        QCOMPARE(getCodici(TipoPagamento::getTipiPagamento()), u"A B"_s);
    }

    void shippingMethodsAreOfferedByPriceList()
    {
        sostituisciTabella<Spedizione>(HelperXML::analizza("<r><xsp><cod>Z</cod><des>Tutti</des><cos>7.5</cos></xsp>"
                                                           "<xsp><cod>A</cod><des>Due</des><lss>L1;L2</lss></xsp></r>")
                                           ->document_element());
        QCOMPARE(Spedizione::getSpedizioni().size(), 2);
        QCOMPARE(Spedizione::getSpedizioni(u"L2"_s).size(), 2);
        QCOMPARE(Spedizione::getSpedizioni(u"L"_s).size(), 1);
        QCOMPARE(Spedizione::getSpedizioni().first()->getCostofisso(), 7.5);
        QCOMPARE(Spedizione::getDescrizione(u"A"_s), u"Due"_s);
        QCOMPARE(Spedizione::getDescrizione(u"ritiro"_s), u"ritiro"_s);
    }
};

PROVA(TipoPagamentoTest);
#include "TipoPagamentoTest.moc"
