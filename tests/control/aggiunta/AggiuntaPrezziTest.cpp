#include "ImmissioneProva.h"
#include "Prova.h"

#include "common/HelperNumber.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Variante.h"
#include "objects/prezzi/Sconto.h"

using namespace Qt::StringLiterals;

class AggiuntaPrezziTest : public QObject, private ImmissioneProva
{
    Q_OBJECT

    static std::shared_ptr<Listino> scelta(const QString &codice, double prezzo, bool isUltimo = false)
    {
        const auto listino = std::make_shared<Listino>();
        listino->setCodice(codice);
        listino->setUltimoPagato(isUltimo);
        listino->setPrezzo(prezzo);
        listino->setQuantita(10);
        return listino;
    }
    static void apriUno(const std::shared_ptr<ImageDescriptor> &tessera)
    {
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::aggiungiAO(1, 1);
    }
    static QString conferma()
    {
        AggiuntaOrdine::inserisciRighe({}, false);
        return righe();
    }

private Q_SLOTS:
    void backAtItsQuantityALineShowsItsOwnPrice()
    {
        apri({}, [](Soggetto &cliente) { cliente.setSconti(u"S10"_s); });
        const auto tessera = articolo(u"A"_s);
        apriUno(tessera);
        QCOMPARE(conferma(), u"A 1 10 S10"_s);
        esegui(u"UPDATE articoli SET prezzo = 20"_s); // by a download
        apriUno(tessera);
        QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrente(), 18.0);
        AggiuntaOrdine::aggiungiAO(1, -1);
        QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrente(), 9.0);
        QCOMPARE(conferma(), u"A 1 10 S10"_s);
    }

    void takesATypedPrice_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("colonne");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("rifiuto");
        QTest::addColumn<double>("manuale");
        QTest::addColumn<QString>("riga");
        const QString errato = MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO;
        QTest::newRow("below the minimum")
            << u""_s << u"scontomax = 15"_s << u"8"_s << errato << 8.5 << u"A 1 10 X15"_s;
        QTest::newRow("above the list") << u""_s << u"scontomax = 15"_s << u"12"_s << u""_s << 12.0 << u"A 1 12 N0"_s;
        QTest::newRow("a discount") << u""_s << u"scontomax = 30"_s << u"8"_s << u""_s << 8.0 << u"A 1 10 M20"_s;
        QTest::newRow("the agent's limit")
            << u"SCONTO_MAX_AGENTE=5"_s << u""_s << u"8"_s << errato << 9.5 << u"A 1 10 X5"_s;
        QTest::newRow("no limit") << u"SCONTOMAX_IGNORA=1"_s << u"scontomax = 15"_s << u"8"_s << u""_s << 8.0
                                  << u"A 1 10 M20"_s;
        QTest::newRow("no raise") << u"PREZZO_MAGGIORATO_ABILITATO=0"_s << u""_s << u"12"_s
                                  << MCatalogo::ORDINA_ARTICOLO_MAGGIORAZIONE_NON_PERMESSA.toString() << 10.0
                                  << u"A 1 10"_s;
        QTest::newRow("no list price") << u""_s << u"prezzo = 0"_s << u"5"_s << u""_s << 5.0 << u"A 1 5 N0"_s;
        QTest::newRow("and a negative one") << u""_s << u"prezzo = 0"_s << u"-5"_s << errato << 0.0 << u"A 1 0 N0"_s;
        QTest::newRow("no number") << u""_s << u""_s << u"1.250,00"_s << errato << 10.0 << u"A 1 10"_s;
        QTest::newRow("thousands") << u""_s << u""_s << u"1.250"_s << errato << 10.0 << u"A 1 10"_s;
        QTest::newRow("in English") << u""_s << u""_s << u"1,000"_s << errato << 10.0 << u"A 1 10"_s;
        QTest::newRow("a scanned code") << u""_s << u""_s << u"2000000118000"_s << errato << 10.0 << u"A 1 10"_s;
        QTest::newRow("or thousandths") << u"DecimaliIntermedi=3"_s << u""_s << u"1.250"_s << u""_s << 1.25
                                        << u"A 1 10 M87.5"_s;
        QTest::newRow("a slip is corrected") << u""_s << u""_s << u"857;8,57"_s << u""_s << 8.57 << u"A 1 10 M14.3"_s;
        QTest::newRow("to another raise") << u""_s << u""_s << u"120;12"_s << u""_s << 12.0 << u"A 1 12 N0"_s;
        QTest::newRow("or wiped out") << u""_s << u""_s << u"120;"_s << u""_s << 10.0 << u"A 1 10"_s;
        QTest::newRow("with VAT") << u"PREZZI_IVATI=1"_s << u""_s << u"12,20"_s << u""_s << 10.0 << u"A 1 10"_s;
        QTest::newRow("of one measure") << u"PREZZO_MANUALE_MOLTIPLICATORE=1"_s << u"numerico1 = 6"_s << u"2"_s << u""_s
                                        << 12.0 << u"A 1 12 N0"_s;
        QTest::newRow("to its thousandth") << u"PREZZO_MANUALE_MOLTIPLICATORE=1"_s << u"numerico1 = 6"_s << u"1,125"_s
                                           << u""_s << 6.75 << u"A 1 10 M32.5"_s;
    }
    void takesATypedPrice()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, colonne);
        QFETCH(QString, testo);
        QFETCH(QString, rifiuto);
        apri(impostazioni);
        apriUno(articolo(u"A"_s, colonne));
        for (const QString &uno : testo.split(u';'))
            QCOMPARE(AggiuntaOrdine::modificatoPrezzoManualeGUI(uno, false),
                     rifiuto.isEmpty() ? rifiuto : M::m(rifiuto));
        QTEST(AggiuntaOrdine::getPrezzoManualeCorrente(), "manuale");
        QTEST(AggiuntaOrdine::getPrezzoScontatoCorrente(), "manuale"); // which the field shows when it is left
        QTEST(conferma(), "riga");
    }

    void thePriceFieldOffersWhatWasTyped()
    {
        apri(u"PREZZO_MANUALE_MOLTIPLICATORE=1"_s);
        for (const double misura : {1.5, 0.333}) { // 6 x 0.333 is charged as 2.00
            apriUno(articolo(u"A"_s, u"numerico1 = %1"_s.arg(misura)));
            for (const double prezzo : {6.0, 8.9}) {
                AggiuntaOrdine::modificatoPrezzoManualeGUI(QString::number(prezzo), false);
                QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrenteGUI(), prezzo);
            }
            AggiuntaOrdine::modificatoPrezzoManualeGUI({}, false);
            QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrenteGUI(), HelperNumber::arrotondaIntermedio(10 / misura));
        }
    }

    void theAgentsLimitDoesNotBindTheOwner()
    {
        apri(u"SCONTO_MAX_AGENTE=20"_s);
        Modalita::setModalita(Modalita::MODALITA_TITOLARE);
        apriUno(articolo(u"A"_s, u"scontomax = 50"_s));
        AggiuntaOrdine::modificatoSconto(u"40"_s, false);
        QCOMPARE(AggiuntaOrdine::getScontiCorrenti(), u"M40"_s);
        QCOMPARE(AggiuntaOrdine::modificatoPrezzoManuale(u"7"_s, false), u""_s);
        AggiuntaOrdine::modificatoSconto(u"60"_s, false);
        QCOMPARE(AggiuntaOrdine::getScontiCorrenti(), u"X50"_s);
    }

    void takesATypedDiscount_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("modificabile");
        QTest::newRow("beside the customer's") << u"5+2"_s << u"S10+M5+M2"_s << u"5+2+"_s;
        QTest::newRow("too much") << u"40"_s << u"S10+X20"_s << u"20"_s;
        QTest::newRow("the customer's own again") << u"10"_s << u"S10"_s << u""_s;
        QTest::newRow("none") << u""_s << u"S10"_s << u""_s;
    }
    void takesATypedDiscount()
    {
        QFETCH(QString, testo);
        apri(u"SCONTO_MAX_AGENTE=20"_s, [](Soggetto &cliente) { cliente.setSconti(u"S10"_s); });
        apriUno(articolo(u"A"_s, u"scontomax = 30"_s));
        AggiuntaOrdine::modificatoSconto(testo, false);
        QTEST(AggiuntaOrdine::getScontiCorrenti(), "sconti");
        QTEST(AggiuntaOrdine::getScontoModificabileS(), "modificabile");
        QCOMPARE(AggiuntaOrdine::getPrezzoScontatoCorrente(),
                 HelperNumber::arrotondaIntermedio(
                     HelperSconto::getPrezzoScontato(10, AggiuntaOrdine::getScontiCorrenti())));
    }

    void aUnitCanHaveADiscountOfItsOwn_data()
    {
        QTest::addColumn<QString>("gesti"); // a unit or the article with its discount, a price, or a new visit
        QTest::addColumn<QString>("mostrati");
        QTest::addColumn<QString>("attese");
        QTest::newRow("beside the customer's")
            << u"0=5"_s << u"5||"_s << u"A/L 2 10 S10, A/M 2 10 S10, A/S 2 10 S10+M5"_s;
        QTest::newRow("in place of the article's")
            << u"a=5 0=10+2,5"_s << u"10+2,5||"_s << u"A/L 2 10 S10+M5, A/M 2 10 S10+M5, A/S 2 10 S10+M10+M2.5"_s;
        QTest::newRow("until the article gets another")
            << u"0=10 a=5"_s << u"||"_s << u"A/L 2 10 S10+M5, A/M 2 10 S10+M5, A/S 2 10 S10+M5"_s;
        QTest::newRow("no more than allowed")
            << u"1=40"_s << u"|20|"_s << u"A/L 2 10 S10, A/M 2 10 S10+X20, A/S 2 10 S10"_s;
        QTest::newRow("in place of a net price")
            << u"p=9 2=5"_s << u"||5"_s << u"A/L 2 10 S10+M5, A/M 2 9 N0, A/S 2 9 N0"_s;
        QTest::newRow("it stays with the line")
            << u"0=10 visita 1=5"_s << u"10|5|"_s << u"A/L 2 10 S10, A/M 2 10 S10+M5, A/S 2 10 S10+M10"_s;
        QTest::newRow("and can be taken back")
            << u"0=10 visita 0="_s << u"0||"_s << u"A/L 2 10 S10, A/M 2 10 S10, A/S 2 10 S10"_s;
    }
    void aUnitCanHaveADiscountOfItsOwn()
    {
        QFETCH(QString, gesti);
        apri(u"SCONTO_MAX_AGENTE=20"_s, [](Soggetto &cliente) { cliente.setSconti(u"S10"_s); });
        AggiuntaOrdine::setImageDescriptorCorrente(articolo(u"A"_s, u"variante1 = 'S,M,L'"_s));
        AggiuntaOrdine::aggiungiAO(0, 2);
        for (const QString &gesto : gesti.split(u' ')) {
            const QString valore = gesto.section(u'=', 1);
            if (gesto == u"visita") {
                conferma();
                AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            } else if (gesto.startsWith(u'a')) {
                AggiuntaOrdine::modificatoSconto(valore, false);
            } else if (gesto.startsWith(u'p')) {
                AggiuntaOrdine::modificatoPrezzoManuale(valore, true);
            } else {
                AggiuntaOrdine::modificatoScontoUnita(gesto.front().digitValue(), valore);
            }
        }
        const QStringList mostrati{AggiuntaOrdine::getScontoUnitaS(0), AggiuntaOrdine::getScontoUnitaS(1),
                                   AggiuntaOrdine::getScontoUnitaS(2)};
        QTEST(mostrati.join(u'|'), "mostrati");
        QTEST(conferma(), "attese");
    }

    void aUnitsOwnDiscountMeetsAQuantityRule()
    {
        apri(u"SCONTI_ABILITATI=1"_s);
        inserisci<Sconto>(u"articolo = 'A', minimo = 10, sconti = '10'"_s);
        const auto apriConPezzi = [](const QString &pezzi) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            AggiuntaOrdine::modificataQuantita(1, pezzi, {});
        };
        articolo(u"A"_s, u"variante1 = 'S,M'"_s);
        apriConPezzi(u"2"_s);
        AggiuntaOrdine::aggiungiAO(1, 2);
        AggiuntaOrdine::modificatoScontoUnita(0, u"7"_s);
        QCOMPARE(conferma(), u"A/M 2 10, A/S 2 10 M7"_s);
        apriConPezzi(u"3"_s);
        QCOMPARE(AggiuntaOrdine::getScontoUnitaS(0), u"7"_s);
        apriConPezzi(u"8"_s);
        QCOMPARE(AggiuntaOrdine::getScontoUnitaS(0), u""_s); // the rule takes its place
        QCOMPARE(conferma(), u"A/M 8 10 Q10, A/S 2 10 Q10"_s);
        apriConPezzi(u"9"_s);
        AggiuntaOrdine::modificatoScontoUnita(0, u"7"_s);
        QCOMPARE(conferma(), u"A/M 9 10 Q10, A/S 2 10 Q10+M7"_s);
    }

    void takesAChosenPrice_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<double>("prezzo");
        QTest::addColumn<QString>("codice");
        QTest::addColumn<bool>("isUltimo");
        QTest::addColumn<QString>("riga");
        QTest::newRow("a list") << u""_s << 10.0 << u"L2"_s << false << u"A 1 8"_s;
        QTest::newRow("with its discounts")
            << u"LISTINI_RICALCOLA_SCONTO_MANUALE=1"_s << 10.0 << u"L2"_s << false << u"A 1 8 S10"_s;
        QTest::newRow("a special price") << u""_s << 10.0 << u""_s << false << u"A 1 10 M20"_s;
        QTest::newRow("the last one") << u""_s << 10.0 << u""_s << true << u"A 1 10 U20"_s;
        QTest::newRow("no percentage of 0") << u""_s << 0.0 << u""_s << false << u"A 1 8 N0"_s;
        QTest::newRow("by quantity") << u""_s << 10.0 << u"_Q"_s << false << u"A 10 8 Q0"_s;
        QTest::newRow("by a quantity that isn't in stock")
            << u"VINCOLA_QUANTITA_DISPONIBILE=1"_s << 10.0 << u"_Q"_s << false << u"A 4 10 S10"_s;
        QTest::newRow("as a discount") << u"SCONTO_QUANTITA_MANUALE_NETTO=0"_s << 10.0 << u"_Q"_s << false
                                       << u"A 10 10 Q20"_s;
    }
    void takesAChosenPrice()
    {
        QFETCH(QString, impostazioni);
        QFETCH(double, prezzo);
        QFETCH(QString, codice);
        QFETCH(bool, isUltimo);
        apri(impostazioni, [](Soggetto &cliente) { cliente.setSconti(u"S10"_s); });
        apriUno(articolo(u"A"_s, u"disponibilita = 4, prezzo = %1"_s.arg(prezzo)));
        AggiuntaOrdine::setPrezzoListinoCorrente(scelta(codice, 8, isUltimo));
        QTEST(conferma(), "riga");
    }

    void quantityRulesComeAndGo()
    {
        apri(u"SCONTI_ABILITATI=1"_s);
        inserisci<Sconto>(u"articolo = 'A', minimo = 10, massimo = 19, sconti = '10'"_s);
        inserisci<Sconto>(u"articolo = 'A', minimo = 20, prezzo = 7"_s);
        const auto tessera = articolo(u"A"_s);
        apriUno(tessera);
        AggiuntaOrdine::modificatoSconto(u"5"_s, false);
        AggiuntaOrdine::aggiungiAO(1, 1);
        QCOMPARE(AggiuntaOrdine::getScontiCorrenti(), u"M5"_s);
        AggiuntaOrdine::modificataQuantita(0, u"10"_s, {});
        QCOMPARE(conferma(), u"A 10 10 Q10"_s);
        ordina(tessera, u"20"_s);
        QCOMPARE(righe(), u"A 20 7 Q0"_s);
        AggiuntaOrdine::aggiungiID(tessera, -11);
        QCOMPARE(righe(), u"A 9 10 M5"_s);

        PreferenzeStatiche::scontiPrezzoScontoCompatibile = u"Q"_s;
        AggiuntaOrdine::aggiungiID(tessera, 11);
        QCOMPARE(righe(), u"A 20 7 M5"_s);
        AggiuntaOrdine::aggiungiID(tessera, -11);
        QCOMPARE(righe(), u"A 9 10 M5"_s);
    }

    void priceBreaksComeAndGo_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("riga");
        QTest::newRow("a price") << u""_s << u"A 10 8 L0"_s;
        QTest::newRow("a discount") << u"LISTINI_SCONTO_PER_QUANTITA=1"_s << u"A 10 10 L20"_s;
        QTest::newRow("a unit's price") << u"LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1"_s << u"A 10 8"_s;
        QTest::newRow("a unit's discount")
            << u"LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1&LISTINI_SCONTO_PER_QUANTITA=1"_s << u"A 10 10 Q20"_s;
    }
    void priceBreaksComeAndGo()
    {
        QFETCH(QString, impostazioni);
        apri(u"%1=1&ListiniPrezzoPerQuantita=1&%2"_s.arg(Definizioni::LISTINI_ABILITATI.toString(), impostazioni),
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        const QString id = OrdineProva::articolo(u"A"_s, 99)->getId();
        inserisci<Listino>(u"codice = 'L', prezzo = 10, articolo = "_s + id);
        inserisci<Listino>(u"codice = 'L', prezzo = 8, quantita = 10, articolo = "_s + id);
        ordina(tessera(u"A"_s), u"10"_s);
        QTEST(righe(), "riga");
        AggiuntaOrdine::aggiungiAO(1, -1);
        QCOMPARE(conferma(), u"A 9 10"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getListino(), u"L"_s);
    }

    void freePiecesLeadToNoPriceBreak_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("of the article") << u""_s;
        QTest::newRow("of its group") << u"&IMAGEDESCRIPTOR_GRUPPO=1&LISTINI_QUANTITA_GRUPPI=1"_s;
    }
    void freePiecesLeadToNoPriceBreak()
    {
        QFETCH(QString, impostazioni);
        apri(u"OMAGGI_ABILITATI=1&SCONTI_ABILITATI=1"_s + impostazioni);
        articolo(u"A"_s, u"gruppo = 'G'"_s);
        inserisci<Sconto>(u"articolo = 'A', minimo = 3, sconti = '10'"_s);
        ordina(tessera(u"A"_s), u"2"_s);
        AggiuntaOrdine::aggiungiOmaggio();
        QCOMPARE(conferma(), u"A 2 10, A/Omaggio 1 10 Q100"_s);
        AggiuntaOrdine::aggiungiAO(1, 1);
        QCOMPARE(conferma(), u"A 3 10 Q10, A/Omaggio 1 10 Q100"_s);
    }

    void aPressKeepsTheDiscountLastGiven()
    {
        apri();
        const auto tessera = articolo(u"A"_s);
        for (const QString &sconto : {u"10"_s, u"20"_s}) {
            apriUno(tessera);
            AggiuntaOrdine::modificatoSconto(sconto, false);
            conferma();
        }
        AggiuntaOrdine::aggiungiID(tessera, 1);
        QCOMPARE(righe(), u"A 3 10 M20"_s);
        QCOMPARE(Articoli::getPrezzoEffettivo(*tessera), 8.0);
        AggiuntaOrdine::sostituisciSconti(u"30"_s);
        AggiuntaOrdine::aggiungiID(tessera, 1);
        QCOMPARE(righe(), u"A 4 10 M30"_s);
        AggiuntaOrdine::aggiungiID(tessera, -4);
        QCOMPARE(Articoli::getPrezzoEffettivo(*tessera), 10.0);
    }

    void aPressKeepsWhatWasJustTypedOverTheLine()
    {
        apri();
        const auto tessera = articolo(u"A"_s);
        ordina(tessera, u"1"_s);
        Ordini::getOrdine()->salva();
        Articoli::getPrezzoEffettivo(*tessera); // as the catalogue does
        for (const auto &[sconto, riga] : {std::pair(u"10"_s, u"A 2 10 M10"_s), std::pair(u""_s, u"A 3 10"_s)}) {
            AggiuntaOrdine::setImageDescriptorCorrente(tessera);
            AggiuntaOrdine::modificatoSconto(sconto, false);
            AggiuntaOrdine::aggiungiAO(1, 1);
            QCOMPARE(conferma(), riga);
        }
    }

    void aLineStaysWithTheListChosenForIt_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("riga");
        QTest::newRow("a price") << u""_s << u"A 10 6 L0"_s;
        QTest::newRow("a discount") << u"LISTINI_SCONTO_PER_QUANTITA=1"_s << u"A 10 8 L25"_s;
        QTest::newRow("a unit's discount")
            << u"LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1&LISTINI_SCONTO_PER_QUANTITA=1"_s << u"A 10 8 Q25"_s;
    }
    void aLineStaysWithTheListChosenForIt()
    {
        QFETCH(QString, impostazioni);
        apri(u"%1=1&ListiniPrezzoPerQuantita=1&%2"_s.arg(Definizioni::LISTINI_ABILITATI.toString(), impostazioni),
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        const QString id = OrdineProva::articolo(u"A"_s, 99)->getId();
        for (const char *riga : {"'L', prezzo = 10", "'L2', prezzo = 8", "'L2', prezzo = 6, quantita = 10"})
            inserisci<Listino>(u"codice = %1, articolo = %2"_s.arg(QLatin1StringView(riga), id));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::setPrezzoListinoCorrente(scelta(u"L2"_s, 8));
        AggiuntaOrdine::aggiungiAO(1, 1);
        QCOMPARE(conferma(), u"A 1 8"_s);
        Ordini::getOrdine()->salva();
        AggiuntaOrdine::aggiungiID(tessera(u"A"_s), 1);
        QCOMPARE(righe(), u"A 2 8"_s);
        AggiuntaOrdine::aggiungiID(tessera(u"A"_s), 8);
        QTEST(righe(), "riga");
        AggiuntaOrdine::aggiungiID(tessera(u"A"_s), -1);
        QCOMPARE(righe(), u"A 9 8"_s);
        QCOMPARE(Ordini::getRigheAttuali().first()->getListino(), u"L2"_s);
    }

    void sizesWithPricesOfTheirOwnFollowTheListChosenForTheirArticle()
    {
        apri(u"VARIANTI_TABELLA=1&VARIANTI_LISTINI=1&ListiniPrezzoPerQuantita=1&LISTINI_SCONTO_PER_QUANTITA=1&%1=1"_s
                 .arg(Definizioni::LISTINI_ABILITATI.toString()),
             [](Soggetto &cliente) { cliente.setListino(u"L"_s); });
        const QString id = OrdineProva::articolo(u"A"_s, 99)->getId();
        for (const char *riga : {"'L', prezzo = 10", "'L2', prezzo = 8", "'L2', prezzo = 6, quantita = 6"})
            inserisci<Listino>(u"codice = %1, articolo = %2"_s.arg(QLatin1StringView(riga), id));
        // One is listed twice, as with two barcodes.
        for (const char *riga :
             {"'S', listini = ''", "'T', barcode = '8'", "'T', listini = 'L=14;L2=12'", "'U', listini = 'L=15'"})
            inserisci<Variante>(u"variante1 = %1, articolo = %2"_s.arg(QLatin1StringView(riga), id));
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 1);
        QCOMPARE(conferma(), u"A/S 1 10, A/T 1 14, A/U 1 15"_s);

        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::setPrezzoListinoCorrente(scelta(u"L2"_s, 8));
        QCOMPARE(conferma(), u"A/S 1 8, A/T 1 12, A/U 1 8"_s);
        Ordini::getOrdine()->salva();
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(0, 1);
        QCOMPARE(conferma(), u"A/S 2 8 L25, A/T 2 12 L25, A/U 2 8 L25"_s); // from 8 to 6

        // What one costs alone is no price for those that come once the list has the article no longer.
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(1, -2);
        QCOMPARE(conferma(), u"A/T 2 12, A/U 2 8"_s);
        esegui(u"DELETE FROM listini WHERE codice = 'L2'"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
        AggiuntaOrdine::aggiungiAO(1, 1);
        QCOMPARE(conferma(), u"A/S 1 8, A/T 2 12, A/U 2 8"_s);
    }

    void aSaveBetweenTwoEntriesChangesNoPrice()
    {
        for (const bool isSalvato : {false, true}) {
            apri(u"SCONTI_ABILITATI=1"_s);
            inserisci<Sconto>(u"articolo = 'A', minimo = 2, sconti = '10'"_s);
            ordina(articolo(u"A"_s), u"1"_s);
            if (isSalvato)
                Ordini::getOrdine()->salva();
            AggiuntaOrdine::setImageDescriptorCorrente(tessera(u"A"_s));
            AggiuntaOrdine::modificatoSconto(u"5"_s, false);
            AggiuntaOrdine::aggiungiAO(1, 1);
            QCOMPARE(conferma(), u"A 2 10 Q10"_s);
        }
    }

    void aReturnKeepsItsPrice()
    {
        apri(u"QUANTITA_NEGATIVA=1"_s);
        const auto tessera = articolo(u"A"_s);
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        AggiuntaOrdine::aggiungiAO(1, -1);
        AggiuntaOrdine::modificatoPrezzoManuale(u"7"_s, true);
        conferma();
        AggiuntaOrdine::setImageDescriptorCorrente(tessera);
        QCOMPARE(conferma(), u"A -1 7 N0"_s);
    }

    void aRoundedQuantityGetsItsOwnDiscount()
    {
        apri(u"SCONTI_ABILITATI=1"_s);
        inserisci<Sconto>(u"articolo = 'A', minimo = 10, sconti = '10'"_s);
        ordina(articolo(u"A"_s, u"step = 6"_s), u"7"_s, true);
        QCOMPARE(righe(), u"A 12 10 Q10"_s);
    }

    void theOrderWideDiscountNeitherFlickersNorHoldsAQuantityPrice()
    {
        apri(u"SCONTI_ABILITATI=1&GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO"
             "&GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=5"_s,
             [](Soggetto &cliente) { cliente.setSconti(u"S3"_s); });
        inserisci<Sconto>(u"articolo = 'A', minimo = 3, prezzo = 7"_s);
        const auto tessera = articolo(u"A"_s);
        QStringList passi;
        for (const int pressione : {1, 1, 1, -1}) {
            AggiuntaOrdine::aggiungiID(tessera, pressione);
            passi += righe();
        }
        QCOMPARE(passi.join(u'|'), u"A 1 10 E5|A 2 10 E5|A 3 7 E5|A 2 10 E5"_s);
    }

    void replacesEveryDiscountAsFarAsAllowed()
    {
        apri(u"SCONTO_MAX_AGENTE=35"_s);
        ordina(articolo(u"A"_s, u"scontomax = 30"_s), u"1"_s);
        ordina(articolo(u"B"_s, u"scontomax = 50"_s), u"1"_s);
        QCOMPARE(AggiuntaOrdine::sostituisciSconti(u"40"_s),
                 M::m(MCatalogo::ORDINE_SCONTO_SOSTITUITO_PARZ).replace("[nump]"_L1, "2"_L1));
        QCOMPARE(righe(), u"A 1 10 M30, B 1 10 M35"_s);
        Modalita::setModalita(Modalita::MODALITA_TITOLARE);
        QCOMPARE(
            AggiuntaOrdine::sostituisciSconti(u"40"_s),
            M::m(MCatalogo::ORDINE_SCONTO_SOSTITUITO_MIX).replace("[numi]"_L1, "1"_L1).replace("[nump]"_L1, "1"_L1));
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 13.0);
    }

    void proposesTheLineDiscountsOfTheOrderThatAsks()
    {
        apri(u"ORDINE_SCONTO_PREDEFINITO_ULTIMO=1"_s, [](Soggetto &cliente) { cliente.setSconti(u"S3"_s); });
        const auto primo = Ordini::getOrdine();
        QCOMPARE(AggiuntaOrdine::getScontiPredefinitiRighe(primo), u"S3"_s);
        primo->setScontiPredefinitiRighe(u"10+5"_s);
        primo->salva();
        QCOMPARE(AggiuntaOrdine::getScontiPredefinitiRighe(OrdineProva::ordine({}, primo->getCliente())), u"10+5"_s);
        QCOMPARE(AggiuntaOrdine::getScontiPredefinitiRighe(OrdineProva::ordine({})), u""_s);
    }

    void newLinesTakeTheCustomersVatRate()
    {
        apri();
        AggiuntaOrdine::setAliquotaCliente(4);
        const auto tessera = articolo(u"A"_s);
        ordina(tessera, u"10"_s);
        QCOMPARE(Ordini::getOrdine()->getTotaleIva(), 4.0);
        Ordini::setOrdine(std::make_shared<Ordine>());
        ordina(tessera, u"10"_s);
        QCOMPARE(Ordini::getOrdine()->getTotaleIva(), 22.0);
    }

    void pricesWithVatHaveTheCustomersRate_data()
    {
        QTest::addColumn<double>("aliquota");
        QTest::addColumn<QString>("mostrati"); // the article's price, and that of its list
        QTest::newRow("exempt") << 0.0 << u"100,00 100,00"_s;
        QTest::newRow("a lower one") << 10.0 << u"110,00 110,00"_s;
        QTest::newRow("the article's") << -1.0 << u"122,00 122,00"_s;
    }
    void pricesWithVatHaveTheCustomersRate()
    {
        QFETCH(double, aliquota);
        apri(u"PREZZI_IVATI=1"_s, [aliquota](Soggetto &cliente) { cliente.setAliquota(aliquota); });
        const auto tessera = articolo(u"A"_s, u"prezzo = 100"_s);
        QTEST(GestoreDescrizioni::interpreta(u"[prir]"_s, tessera.get()) + u' '
                  + GestoreDescrizioni::elaboraListino(u"[prir]"_s, tessera->getListiniCompleti().first().get()),
              "mostrati");
        apriUno(tessera);
        AggiuntaOrdine::modificatoPrezzoManualeGUI(u"110"_s, false);
        QCOMPARE(GestoreDescrizioni::interpreta(u"[aopm]"_s, tessera.get()), u"110,00"_s);
        conferma();
        QCOMPARE(Ordini::getOrdine()->getTotaleIvato(), 110.0);
        QCOMPARE(Ordini::getRigheAttuali().first()->getPrezzoUnitarioScontatoIvato(), 110.0);
    }

    void aPriceWithVatIsTheSameOnTileScreenAndLine()
    {
        apri(u"PREZZI_IVATI=1"_s, [](Soggetto &cliente) { cliente.setSconti(u"10"_s); });
        const auto tessera = articolo(u"A"_s, u"prezzo = 1.04"_s);
        apriUno(tessera);
        QCOMPARE(GestoreDescrizioni::interpreta(u"[pref] [aops]"_s, tessera.get()), u"1,15* 1,15"_s);
        QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrenteGUI(), 1.15);
        // No price without VAT comes to 1,14: what is told is what will be charged, and the field keeps what was typed.
        AggiuntaOrdine::modificatoPrezzoManualeGUI(u"1,14"_s, false);
        QCOMPARE(GestoreDescrizioni::interpreta(u"[aops]"_s, tessera.get()), u"1,13"_s);
        QCOMPARE(AggiuntaOrdine::getPrezzoManualeCorrenteGUI(), 1.14);
        conferma();
        QCOMPARE(Ordini::getRigheAttuali().first()->getPrezzoUnitarioScontatoIvato(), 1.13);
    }
};

PROVA(AggiuntaPrezziTest);
#include "AggiuntaPrezziTest.moc"
