#include "PrezziProva.h"
#include "Prova.h"

#include "common/HelperNumber.h"
#include "common/file/HelperXML.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/prezzi/GestoreScontoRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/StoricoArticolo.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

/// The price that was agreed is the price that is charged.
class AccordiTest : public QObject, private PrezziProva
{
    Q_OBJECT

    static inline const QString CANVASS =
        u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS&CANVASS_CAMPO_ARTICOLO=campo1"_s;

    /// What may happen to an order between two entries without a change of its prices.
    enum Pausa { NESSUNA, CHIUSURA, RILETTURA, RECUPERO, DUPLICATO };

    static std::shared_ptr<Listino> offerto(const QString &codice, double prezzo, double quantita = 0,
                                            bool isUltimo = false)
    {
        const auto listino = std::make_shared<Listino>();
        listino->setCodice(codice);
        listino->setPrezzo(prezzo);
        listino->setQuantita(quantita);
        listino->setUltimoPagato(isUltimo);
        return listino;
    }
    static void apriArticolo(const QString &codice) { AggiuntaOrdine::setImageDescriptorCorrente(tessera(codice)); }
    static void conferma() { AggiuntaOrdine::inserisciRighe({}, false); }

    static void fai(Pausa pausa)
    {
        const QString codice = AggiuntaOrdine::getImageDescriptorCorrente()->getCodice();
        if (pausa == NESSUNA)
            return;
        conferma();
        const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
        if (pausa == RILETTURA) {
            ordine->salva();
            Ordini::setOrdine(OrdineProva::riletto(*ordine));
        } else if (pausa == RECUPERO) {
            const auto recuperato = std::make_shared<Ordine>();
            const DocumentoXML copia = HelperXML::analizza(ordine->getTestoCopia().toUtf8());
            recuperato->getFromXML(copia->child(Ordine::XML_ROOT));
            Ordini::setOrdine(recuperato);
        } else if (pausa == DUPLICATO) {
            Ordini::getDuplicaOrdine(*ordine);
        }
        apriArticolo(codice);
    }

    /// A quantity, or 1=5 for the second unit; + a press; @7 a price and !9 a forced one; %10 a discount; $8 an offered
    /// price, U8 the last one; K a list, K0 one without its price; Q10/8 the price of a quantity discount; H9/5 an
    /// earlier purchase; C the next customer, Z one whose list doesn't name the article; L the order's other list; D11
    /// a download with another price; ; the article's OK, F0 and F1 with the price forced.
    static void immetti(const QString &gesto)
    {
        const QString testo = gesto.sliced(1);
        const double numero = testo.section(u'/', 0, 0).toDouble();
        const auto offri = [](const std::shared_ptr<Listino> &uno) { AggiuntaOrdine::setPrezzoListinoCorrente(uno); };
        if (gesto == u'+') {
            AggiuntaOrdine::aggiungiAO(1, 1);
        } else if (gesto[0].isDigit()) {
            const bool isUnita = gesto.contains(u'=');
            AggiuntaOrdine::modificataQuantita(isUnita ? gesto[0].digitValue() : 0, gesto.section(u'=', -1), {});
        } else if (gesto[0] == u'@' || gesto[0] == u'!') {
            AggiuntaOrdine::modificatoPrezzoManualeGUI(testo, gesto[0] == u'!');
        } else if (gesto[0] == u'%') {
            AggiuntaOrdine::modificatoSconto(testo, false);
        } else if (gesto[0] == u'$') {
            offri(offerto({}, numero));
        } else if (gesto[0] == u'U') {
            offri(offerto({}, numero, 0, true));
        } else if (gesto[0] == u'K') {
            offri(offerto(u"K"_s, testo.isEmpty() ? 9 : 0));
        } else if (gesto[0] == u'Q') {
            offri(offerto(Listino::CODICE_SCONTO_QUANTITA, testo.section(u'/', 1).toDouble(), numero));
        } else if (gesto[0] == u'H') {
            AggiuntaOrdine::ripetiAcquisto(numero, testo.section(u'/', 1));
        } else {
            const QString codice = AggiuntaOrdine::getImageDescriptorCorrente()->getCodice();
            if (gesto[0] == u'F')
                AggiuntaOrdine::setForzaPrezzoManuale(true, testo == u'1');
            conferma();
            if (gesto[0] == u'C' || gesto[0] == u'Z')
                Ordini::setCliente(*OrdineProva::cliente(u"Bianchi"_s, [&](Soggetto &altro) {
                    altro.setListino(gesto == u'C' ? u"K"_s : gesto);
                    altro.setSconti({});
                }));
            if (gesto[0] == u'L')
                Ordini::setListino(u"K"_s);
            if (gesto[0] == u'T')
                AggiuntaOrdine::sostituisciSconti(testo);
            if (gesto[0] == u'D')
                esegui(u"UPDATE listini SET prezzo = "_s + testo);
            Articoli::svuotaCache();
            apriArticolo(codice);
        }
    }

    /// What a piece costs at each quantity up to 15, and what the rules alone would ask. The line stays as it is. Of a
    /// picture's articles the second is B.
    static QList<std::pair<double, double>> listino(qsizetype posto = 0)
    {
        apriArticolo(u"A"_s);
        const ArticoloOrdinabile &unita = *AggiuntaOrdine::getArticoloOrdinabile(posto);
        QList<std::pair<double, double>> prezzi;
        for (int pezzi = 1; pezzi <= 15; ++pezzi) {
            AggiuntaOrdine::modificataQuantita(posto, QString::number(pezzi), {});
            const auto unitario = [](const auto &termini) {
                return HelperNumber::arrotondaIntermedio(termini.getUnitario());
            };
            prezzi.append({unitario(AggiuntaOrdine::prezza(unita)), unitario(AggiuntaOrdine::getDaSole(unita))});
        }
        return prezzi;
    }

    /// Of each line in the order of their codes: the price of a piece, the discounts and the amount.
    static QString addebiti()
    {
        QStringList testi;
        for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali()) {
            testi +=
                u"%1%2 %3 %4 %5"_s.arg(riga->getCodiceArticolo(), riga->getVariante1(),
                                       QString::number(riga->getPrezzoUnitarioScontato(), 'f', 2), riga->getSconti(),
                                       QString::number(riga->getPrezzoTotaleScontato(), 'f', 2));
        }
        testi.sort();
        return testi.join(u", "_s).simplified();
    }

private Q_SLOTS:
    void chargesWhatWasAgreed_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        QTest::addColumn<QString>("gesti");
        QTest::addColumn<QString>("attesi");
        const auto caso = [](const char *nome, const QString &impostazioni, const QString &cose,
                             const QByteArray &gesti, const QByteArray &attesi) {
            QTest::newRow(nome) << impostazioni << cose << QString::fromLatin1(gesti) << QString::fromLatin1(attesi);
        };
        const QString s5 = u"SCONTO_PREDEFINITO_CLIENTE=5"_s, scaglioni = u"&ListiniPrezzoPerQuantita=1"_s;
        const QString ottoDaCinque = u"B prezzo = 8, quantita = 5"_s, dieciDaCinque = u"R minimo = 5, sconti = '10'"_s;
        const QString promozione = CANVASS + uR"(&CANVASS_DATI=[{"categorie":"x","pezzi_minimo":11,"sconto":10}])"_s;
        const QString k = u"B codice = 'K', prezzo = 9"_s, massimo = u"A scontomax = 15"_s;

        caso("the rules", s5, dieciDaCinque, "4 6", "A 8.55 Q10+S5 51.30");
        caso("a price below the break", scaglioni, ottoDaCinque, "10 @7 +", "A 7.00 M12.5 77.00");
        caso("and one above it", scaglioni, ottoDaCinque, "10 @9 @9,50 +", "A 9.50 N0 104.50");
        const QString cara = u"B prezzo = 249.9;X DELETE FROM listini WHERE prezzo = 10"_s;
        caso("to the cent", {}, cara, "10 @220", "A 220.00 M11.9648 2200.00");
        caso("also at half a kilo", u"DecimaliQuantita=1"_s, u"X UPDATE listini SET prezzo = 2.64"_s, "2,5 @1,55",
             "A 1.55 M41.287878 3.88");
        caso("beside a promotion that doesn't hold", promozione, cara, "10 @220", "A 220.00 M11.9648+E0 2200.00");
        caso("and bought again", {}, cara, "10 H249.9/M11.9648", "A 220.00 N0+M11.9648 2200.00");
        caso("a price stays below a new break", scaglioni, ottoDaCinque, "4 @7 5", "A 7.00 M12.5 35.00");
        caso("and when that goes", scaglioni, ottoDaCinque, "4 @7 5 ; 4", "A 7.00 M30 28.00");
        caso("another yields to it", scaglioni, ottoDaCinque, "4 @9 5", "A 8.00 L0 40.00");
        caso("and comes back", scaglioni, ottoDaCinque, "4 @9 5 ; 4", "A 9.00 M10 36.00");
        caso("a price above the customer's", s5, dieciDaCinque, "2 @9,80 +", "A 9.80 M2 29.40");
        caso("yields to a rule", s5, dieciDaCinque, "2 @9,80 + 5", "A 8.55 Q10+S5 42.75");
        caso("a discount replaces a price", s5, {}, "2 @9 %10", "A 8.55 S5+M10 17.10");
        caso("a discount yields", {}, dieciDaCinque, "2 %5 5", "A 9.00 Q10 45.00");
        caso("or stays alone", {}, dieciDaCinque, "2 %25 5", "A 7.50 M25 37.50");
        const QString dueScaglioni = ottoDaCinque + u";B prezzo = 7, quantita = 12"_s;
        caso("a discount beside a break", scaglioni, dueScaglioni, "5 %5 12", "A 6.65 L0+M5 79.80");
        caso("but not beside a new one", scaglioni, dueScaglioni, "2 %5 5", "A 8.00 L0 40.00");
        caso("no discounts at all", s5, {}, "2 @ +", "A 10.00 30.00");
        caso("a forced price", scaglioni, ottoDaCinque, "2 !9 5", "A 9.00 N0 45.00");
        caso("a special price without another", {}, u"R soggetto = CLIENTE, prezzo = 8"_s, "1 @9 @", "A 8.00 8.00");
        caso("as low as allowed", {}, massimo, "2 @8 +", "A 8.50 X15 25.50");
        caso("at each quantity", scaglioni, massimo + u';' + ottoDaCinque, "5 @7 4", "A 8.50 X15 34.00");
        caso("as much as allowed", u"SCONTO_PREDEFINITO_CLIENTE=10&SCONTO_MAX_AGENTE=20"_s, {}, "1 %40",
             "A 7.20 S10+X20 7.20");
        caso("the customer's own again, above that", u"SCONTO_PREDEFINITO_CLIENTE=33&SCONTO_MAX_AGENTE=20"_s, {},
             "1 %33", "A 6.70 S33 6.70");
        caso("or one that is cut to it", u"SCONTO_PREDEFINITO_CLIENTE=20&SCONTO_MAX_AGENTE=20"_s, {}, "1 %25",
             "A 8.00 S20 8.00");
        caso("a chain too", u"SCONTO_PREDEFINITO_CLIENTE=10+5&SCONTO_MAX_AGENTE=5"_s, {}, "1 %10+5",
             "A 8.55 S10+S5 8.55");
        const QString alPosto = s5 + u"&SCONTI_TIPI_MODIFICABILI=MXS"_s;
        caso("in the customer's place", alPosto, {}, "1 %10 +", "A 9.00 S0+M10 18.00");
        caso("a list", s5, k, "1 K +", "A 9.00 18.00");
        caso("with the rules", s5 + u"&LISTINI_RICALCOLA_SCONTO_MANUALE=1"_s, k, "1 K +", "A 8.55 S5 17.10");
        caso("with its breaks", s5 + scaglioni, k + u";B codice = 'K', prezzo = 7, quantita = 5"_s, "1 K 5",
             "A 6.65 L0+S5 33.25");
        caso("also one from less than a piece", scaglioni + u"&DecimaliQuantita=1"_s,
             k + u";B codice = 'K', prezzo = 7, quantita = 0.5"_s, "1 K 2", "A 7.00 L0 14.00");
        caso("but not a rule that each piece has", s5 + u"&DecimaliQuantita=1"_s, k + u";R minimo = 1, sconti = '10'"_s,
             "1 K 2", "A 9.00 18.00");
        caso("in place of his special price", s5 + u"&LISTINI_RICALCOLA_SCONTO_MANUALE=1"_s, k + u";R prezzo = 6"_s,
             "1 K +", "A 9.00 18.00");
        caso("a quantity's price", s5, u"R minimo = 10, prezzo = 8"_s, "4 Q10/8 +", "A 8.00 Q0 88.00");
        caso("an earlier purchase", {}, {}, "1 H9/5", "A 8.55 N0+M5 8.55");
        caso("the next customer's list", {}, k, "1 C", "A 9.00 9.00");
        caso("under a price", {}, k, "1 @9,50 C", "A 9.00 9.00");
        caso("under a discount", {}, k, "1 %10 C", "A 8.10 M10 8.10");
        caso("the order's other list", s5, k, "1 %10 L", "A 7.70 S5+M10 7.70");
        caso("new prices", s5, {}, "1 D11 +", "A 10.45 S5 20.90");
        caso("no other price for a quantity", u"SCONTO_MANUALE_IMPEDISCE_RICALCOLO=1"_s + scaglioni, ottoDaCinque,
             "4 5", "A 10.00 50.00");
        caso("not even a new one", u"SCONTO_MANUALE_IMPEDISCE_RICALCOLO=1"_s, {}, "4 D11 5", "A 10.00 50.00");
        caso(
            "articles of one picture", u"VARIANTI_TABELLA=0&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s,
            dieciDaCinque
                + u";X DELETE FROM sconti WHERE articolo <> 'B';X UPDATE articoli SET immagine = 'f' WHERE codice < 'V'"_s,
            "5 1=5", "A 10.00 50.00, B 9.00 Q10 45.00");
        caso(
            "components of a group", u"VARIANTI_GRUPPO=1"_s,
            dieciDaCinque
                + u";X DELETE FROM sconti WHERE articolo <> 'B';X UPDATE articoli SET gruppo = 'A=1|B=1' WHERE codice = 'V'"_s,
            "V 5 1=5", "A 10.00 50.00, B 9.00 Q10 45.00");
        const QString figura = u"VARIANTI_TABELLA=0&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s;
        const QString unaFigura = u"X UPDATE articoli SET immagine = 'f' WHERE codice < 'V'"_s;
        for (const char *gesto : {"$8", "H8/0"}) {
            const QString sua = QLatin1StringView(gesto) == "$8"_L1 ? u"A 8.00 M20 40.00, B 10.00 50.00"_s
                                                                    : u"A 8.00 N0 40.00, B 10.00 50.00"_s;
            caso("one article's price", figura, unaFigura, "5 1=5 "_ba + gesto, sua.toLatin1());
            caso("is not for another that comes later", figura, unaFigura, "5 "_ba + gesto + " 1=5", sua.toLatin1());
        }
        caso("a typed one is", figura, unaFigura, "5 1=5 @8", "A 8.00 M20 40.00, B 8.00 M20 40.00");
        const QString perTaglia = u"LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1"_s + scaglioni;
        caso("sizes with their own breaks", perTaglia, ottoDaCinque, "V 1 1=5", "VM 8.00 40.00, VS 10.00 10.00");
        caso("and one price", perTaglia, ottoDaCinque, "V 1 1=5 @7", "VM 7.00 N0 35.00, VS 7.00 N0 7.00");

        caso("a typed 0 takes the customer's discount away", alPosto, {}, "1 %0 +", "A 10.00 S0 20.00");
        caso("an emptied one gives it back", alPosto, {}, "1 %0 % +", "A 9.50 S5 19.00");
        caso("a list stays under what is given after it", s5 + scaglioni, k, "1 K %10 +", "A 8.10 M10 16.20");
        caso("an offered price is never refused", {}, massimo, "1 $7 +", "A 7.00 M30 14.00");
        caso("nor is the last one", s5, massimo, "1 U7 +", "A 7.00 U30 14.00");
        caso("a quantity's price goes below its quantity", s5, u"R minimo = 10, prezzo = 8"_s, "4 Q10/8 9",
             "A 9.50 S5 85.50");
        caso("and never costs more than one piece less", u"SCONTO_PREDEFINITO_CLIENTE=15"_s,
             u"R minimo = 5, sconti = '10';R minimo = 10, prezzo = 8"_s, "4 Q10/8 +", "A 6.12 Q10+S15 67.32");
        caso("sizes count together", {}, dieciDaCinque, "V 2 1=3", "VM 9.00 Q10 27.00, VS 9.00 Q10 18.00");
        caso("a price with VAT", u"PREZZI_IVATI=1"_s, {}, "100 @10", "A 8.20 M18.033 819.67");

        caso("a list that doesn't name it gives nothing away", {}, {}, "1 Z +", "A 10.00 20.00");
        caso("nor under a price", scaglioni, ottoDaCinque, "1 @7 Z 5", "A 7.00 N0 35.00");
        caso("or a discount", {}, {}, "1 %10 Z +", "A 9.00 M10 18.00");
        caso("until one does", {}, k, "1 @9,50 Z C", "A 9.00 9.00");
        caso("a size that comes later costs the same", {}, {}, "V 1 Z 1=1", "VM 10.00 10.00, VS 10.00 10.00");
        caso("but not what one costs alone", {},
             u"M prezzo = 12;X INSERT INTO varianti (articolo, variante1, disponibilita)"
             " SELECT articolo, 'T', disponibilita FROM varianti WHERE variante1 = 'S'"_s,
             "V 1 1=1 Z 2=1", "VM 12.00 12.00, VS 10.00 10.00, VT 10.00 10.00");
        caso("nor does one that is chosen", {}, {}, "1 @7 K0 +", "A 7.00 M30 14.00");
        caso("a download that takes the price away", scaglioni, {}, "5 D0 +", "A 10.00 60.00");
        caso("also in a chosen list", {}, k, "1 K D0 +", "A 9.00 18.00");
        caso("what never had a price has none", {}, {}, "D0 1", "A 0.00 N0 0.00");
        caso("but the one that was typed", {}, {}, "D0 1 @5 %10 +", "A 4.50 M10 9.00");
        caso("also when it is corrected", {}, {}, "D0 1 @5 %10 @4 %10 @", "A 4.00 4.00");

        caso("a discount before the quantity", scaglioni, ottoDaCinque, "%5 5", "A 7.60 L0+M5 38.00");
        caso("is meant for the last one", scaglioni, ottoDaCinque, "%5 + 5", "A 7.60 L0+M5 38.00");
        caso("until the article is left", scaglioni, ottoDaCinque, "%5 4 ; 5", "A 8.00 L0 40.00");
        caso("a price before it yields", scaglioni, ottoDaCinque, "@9 5", "A 8.00 L0 40.00");

        caso("no discount for all is a price emptied", s5 + scaglioni, ottoDaCinque, "1 T0 5", "A 8.00 40.00");
        caso("one size alone has no net price", perTaglia, ottoDaCinque, "V 1 @7 2", "VS 7.00 M30 14.00");
    }
    void chargesWhatWasAgreed()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        QFETCH(QString, gesti);
        prepara(impostazioni, cose);
        const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
        for (const Pausa pausa : {NESSUNA, CHIUSURA, RILETTURA, RECUPERO, DUPLICATO}) {
            if (pausa != NESSUNA && u"%@"_s.contains(gesti[0])) // without a quantity there is nothing to come back to
                break;
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*cliente);
            if (gesti.contains(u'D')) // the last one has changed the prices
                esegui(u"UPDATE listini SET prezzo = IIF(codice = 'K', 9, 10)"_s);
            Articoli::svuotaCache();
            QStringList passi = gesti.split(u' ');
            apriArticolo(passi.first() == u'V' ? passi.takeFirst() : u"A"_s);
            for (const QString &passo : std::as_const(passi)) {
                if (passo == u'+' && pausa == CHIUSURA) // on the article's tile
                    AggiuntaOrdine::aggiungiID(AggiuntaOrdine::getImageDescriptorCorrente(), 1);
                else
                    immetti(passo);
                fai(pausa);
            }
            const auto senzaPromozioni = [](const QString &sconti) { // they come with the order
                return HelperSconto::setSconto(sconti, {}, HelperSconto::SCONTO_GESTORE_RIGHE);
            };
            const QString mostrato = senzaPromozioni(AggiuntaOrdine::getScontiCorrenti());
            conferma();
            QTEST(addebiti(), "attesi");
            if (Ordini::getRigheAttuali().size() == 1)
                QCOMPARE(mostrato, senzaPromozioni(Ordini::getRigheAttuali().first()->getSconti()));
        }
    }

    /// Whoever orders for himself chooses among lists, not among prices that are meant for other quantities or sizes.
    void aCustomerPaysNoOtherQuantitysPrice_data()
    {
        QTest::addColumn<bool>("isCliente");
        QTest::addColumn<QString>("attesi");
        QTest::addColumn<QString>("conUnoSolo");
        QTest::newRow("a customer") << true << u"A 8.00 Q0 40.00"_s << u"A 10.00 10.00"_s;
        QTest::newRow("an agent") << false << u"A 8.00 M20 8.00"_s << u"A 8.00 M20 8.00"_s;
    }
    void aCustomerPaysNoOtherQuantitysPrice()
    {
        QFETCH(bool, isCliente);
        prepara(u"ListiniSalvaUltimoPrezzo=1"_s, u"B prezzo = 8, quantita = 5;M prezzo = 12"_s);
        Modalita::setModalita(isCliente ? Modalita::MODALITA_CLIENTE : Modalita::MODALITA_AGENTE);
        const auto getScelte = [](const QString &codice) {
            apriArticolo(codice);
            return Ordini::filtraListini(AggiuntaOrdine::getImageDescriptorCorrente()->getListiniCompleti());
        };
        const auto isMinimo = [](const std::shared_ptr<Listino> &scelta) {
            return scelta->getDescrizione() == M::m(MCatalogo::IMAGE_DESCRIPTOR_PREZZO_MINIMO);
        };
        QCOMPARE(std::ranges::none_of(getScelte(u"V"_s), isMinimo), isCliente);

        const ListaDi<Listino> scelte = getScelte(u"A"_s);
        immetti(u"1"_s);
        AggiuntaOrdine::setPrezzoListinoCorrente(*std::ranges::find(scelte, 5, &Listino::getQuantita));
        conferma();
        QTEST(addebiti(), "attesi");
        immetti(u"1"_s);
        conferma();
        QTEST(addebiti(), "conUnoSolo");
        Ordini::getOrdine()->salva(); // it may be a draft of a thousand pieces
        QCOMPARE(std::ranges::none_of(getScelte(u"A"_s), &Listino::isUltimoPagato), isCliente);
    }

    void whateverACustomerTouchesHeKeepsHisDiscount()
    {
        const QString altroListino = u"B codice = 'K', prezzo = 9"_s; // less than his 9.50, but not from 5 pieces on
        prepara(u"SCONTO_PREDEFINITO_CLIENTE=5&ListiniPrezzoPerQuantita=1"_s,
                u"B prezzo = 8, quantita = 5;"_s + altroListino);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        const Soggetto cliente = *Ordini::getCliente();
        for (const QString &codice : {u"A"_s, u"V"_s}) { // V has sizes: no quantity comes with its break
            const ListaDi<Listino> scelte = Ordini::filtraListini(tessera(codice)->getListiniCompleti());
            QVERIFY(scelte.size() >= 3);
            for (const std::shared_ptr<Listino> &scelta : scelte) {
                for (const Pausa pausa : {NESSUNA, CHIUSURA, RILETTURA, RECUPERO}) {
                    Ordini::setOrdine(std::make_shared<Ordine>());
                    Ordini::setCliente(cliente);
                    apriArticolo(codice);
                    immetti(u"1"_s);
                    AggiuntaOrdine::setPrezzoListinoCorrente(scelta);
                    for (const QString &pezzi : {u""_s, u"5"_s, u"1"_s}) {
                        if (!pezzi.isEmpty())
                            immetti(pezzi);
                        conferma();
                        const bool isUno = Ordini::getRigheAttuali().first()->getQuantita() == 1;
                        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), !isUno                          ? 38.0
                                                                           : scelta->getCodice() == u"K"_s ? 9.0
                                                                                                           : 9.5);
                        fai(pausa);
                    }
                }
            }
        }
    }

    void hisLockedListOffersACustomerNoOtherListsPrices()
    {
        prepara(u"LISTINI_BLOCCATI=1"_s, u"B prezzo = 8, quantita = 5;B codice = 'K', prezzo = 7, quantita = 5"_s);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        const ListaDi<Listino> scelte = Ordini::filtraListini(tessera(u"A"_s)->getListiniCompleti());
        QCOMPARE(std::ranges::count(scelte, 8, &Listino::getPrezzo), 1);
        QCOMPARE(std::ranges::count(scelte, 7, &Listino::getPrezzo), 0);
    }

    void proposesThePriceThatWasPaidLast()
    {
        prepara(u"ListiniProponiUltimoPrezzo=1"_s, u"B prezzo = 249.9;X DELETE FROM listini WHERE prezzo = 10"_s);
        const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
        for (const QString &attesi : {u"A 220.00 M11.9648 2200.00"_s, u"A 220.00 U11.9648 2200.00"_s}) {
            apriArticolo(u"A"_s);
            immetti(u"10"_s);
            if (attesi.contains(u'M'))
                immetti(u"@220"_s);
            conferma();
            QCOMPARE(addebiti(), attesi);
            Ordini::getOrdine()->salva();
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*cliente);
        }
    }

    void aTypedDiscountComesOffOnceThoughItHasLedToTheLastPrice_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("gesto");
        QTest::newRow("by the rules") << u""_s << u"+"_s;
        QTest::newRow("in a chosen list") << u"&LISTINI_RICALCOLA_SCONTO_MANUALE=1"_s << u"K"_s;
        QTest::newRow("first for as many as are cheaper") << u"&ListiniPrezzoPerQuantita=1"_s << u"12"_s;
    }
    void aTypedDiscountComesOffOnceThoughItHasLedToTheLastPrice()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, gesto);
        prepara(u"ListiniProponiUltimoPrezzo=1"_s + impostazioni,
                u"B codice = 'K', prezzo = 10;B prezzo = 8, quantita = 12"_s);
        apriArticolo(u"A"_s);
        immetti(gesto);
        immetti(u"%10"_s);
        for (const int pezzi : {5, 6, 7}) {
            immetti(QString::number(pezzi));
            conferma();
            QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), pezzi * 9.0);
            Ordini::getOrdine()->salva();
            fai(DUPLICATO);
        }
        immetti(u"%5"_s);
        QCOMPARE(AggiuntaOrdine::getPrezzoScontatoCorrente(), 9.5);
    }

    void aTypedDiscountComesOffTheLastPriceOfWhoeverGetsTheGoods()
    {
        prepara(u"ListiniProponiUltimoPrezzo=1"_s, {});
        const std::shared_ptr<Soggetto> primo = Ordini::getCliente();
        const auto altro = OrdineProva::cliente(u"Bianchi"_s, [](Soggetto &suo) { suo.setListino(u"L"_s); });
        Ordini::setCliente(*altro);
        apriArticolo(u"A"_s);
        immetti(u"1"_s);
        immetti(u"@8"_s);
        conferma();
        Ordini::getOrdine()->salva();

        Ordini::nuovoOrdine({});
        Ordini::setCliente(*primo);
        apriArticolo(u"A"_s);
        immetti(u"1"_s);
        immetti(u"%10"_s);
        conferma();
        Ordini::setCliente(*altro);
        QCOMPARE(Ordini::getOrdine()->getTotaleScontato(), 7.2);
    }

    void anEarlierPriceHoldsNoPromotion_data()
    {
        QTest::addColumn<QString>("promozione");
        QTest::addColumn<QString>("via");
        const std::pair<const char *, QString> promozioni[] = {
            {"a percentage", CANVASS + uR"(&CANVASS_DATI=[{"categorie":"x","sconto":10}])"_s},
            {"a net price",
             CANVASS
                 + uR"(&CANVASS_RIMPIAZZA_PREZZI_NETTI=1&CANVASS_DATI=[{"categorie":"x","sconto":10,"sconto_netto":1}])"_s},
            {"by pieces", CANVASS + uR"(&CANVASS_DATI=[{"categorie":"x","pezzi_minimo":10,"sconto":10}])"_s},
            {"for all lines", u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO"
                              "&GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=10"_s},
        };
        for (const auto &[nome, promozione] : promozioni) {
            for (const char *via : {"proposed", "offered", "tapped", "of an older database"})
                QTest::addRow("%s, %s", nome, via) << promozione << QString::fromLatin1(via);
        }
    }
    void anEarlierPriceHoldsNoPromotion()
    {
        QFETCH(QString, promozione);
        QFETCH(QString, via);
        const bool isProposto = via == u"proposed" || via == u"of an older database";
        prepara(promozione + (isProposto ? u"&ListiniProponiUltimoPrezzo=1"_s : QString()), {});
        const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
        for (const double atteso : {90.0, 90.0, 90.0, 100.0}) {
            if (atteso == 100) // the promotions have ended, and their settings with them
                OrdineProva::imposta(u"GESTORE_SCONTO_RIGA= CANVASS_RIMPIAZZA_PREZZI_NETTI="_s);
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*cliente);
            Articoli::svuotaCache();
            apriArticolo(u"A"_s);
            immetti(u"10"_s);
            const auto articolo = AggiuntaOrdine::getImageDescriptorCorrente();
            if (const auto acquisti = Articoli::getStoricoArticolo(articolo.get()); !acquisti.isEmpty()) {
                if (via == u"tapped")
                    AggiuntaOrdine::ripetiAcquisto(*acquisti.first());
                else if (via == u"offered")
                    AggiuntaOrdine::setPrezzoListinoCorrente(
                        Listino::getUltimoPrezzoCliente(cliente->getId(), articolo->getIdArticolo()));
            }
            conferma();
            const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
            QCOMPARE(ordine->getTotaleScontato(), atteso);
            ordine->salva();
            if (via == u"of an older database")
                esegui(u"UPDATE righe SET accordo = ''"_s);
        }
    }

    void aTickFromTheStartCountsForWhatWasTyped_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        QTest::addColumn<QString>("gesti"); // F0: the article's OK with such a tick, F1: with one by hand
        QTest::addColumn<QString>("attesi");
        const QString s5 = u"SCONTO_PREDEFINITO_CLIENTE=5&ListiniPrezzoPerQuantita=1"_s;
        const QString scaglione = u"B prezzo = 8, quantita = 5"_s;
        QTest::newRow("not for the rules") << s5 << scaglione << u"1 F0 5 F0"_s << u"A 7.60 L0+S5 38.00"_s;
        QTest::newRow("nor a list") << s5 << u"B codice = 'K', prezzo = 9"_s << u"1 K F0"_s << u"A 9.00 9.00"_s;
        QTest::newRow("for a price") << s5 << scaglione << u"1 !9 F0 5 F0"_s << u"A 9.00 N0 45.00"_s;
        QTest::newRow("for a discount") << s5 << scaglione << u"1 %10 F0 5 F0"_s << u"A 8.55 N0 42.75"_s;
        QTest::newRow("by hand for all") << s5 << scaglione << u"1 F1 5 F0"_s << u"A 9.50 N0 47.50"_s;
        const QString figura = u"VARIANTI_TABELLA=0&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s;
        const QString due =
            u"X UPDATE articoli SET immagine = 'f' WHERE codice < 'V';"
            "X UPDATE listini SET prezzo = 250 WHERE articolo IN (SELECT id FROM articoli WHERE codice = 'B')"_s;
        for (const char *spunta : {"F0", "F1"}) {
            QTest::addRow("no article's price for another, %s", spunta)
                << figura << due << u"1 %1 1=1 F0"_s.arg(QLatin1StringView(spunta))
                << (QLatin1StringView(spunta) == "F0"_L1 ? u"A 10.00 10.00, B 250.00 250.00"_s
                                                         : u"A 10.00 N0 10.00, B 250.00 250.00"_s);
        }
    }
    void aTickFromTheStartCountsForWhatWasTyped()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        QFETCH(QString, gesti);
        prepara(impostazioni, cose);
        apriArticolo(u"A"_s);
        for (const QString &gesto : gesti.split(u' '))
            immetti(gesto);
        QTEST(addebiti(), "attesi");
    }

    void untilThereIsAVariantTheArticleIsPriced_data()
    {
        QTest::addColumn<QString>("gesto");
        QTest::addColumn<double>("mostrato");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("as the rules say") << u";"_s << 9.5 << u"VS 9.50 S5 9.50"_s;
        QTest::newRow("by a price") << u"@7"_s << 7.0 << u"VS 7.00 M30 7.00"_s;
        QTest::newRow("by a discount") << u"%10"_s << 8.55 << u"VS 8.55 S5+M10 8.55"_s;
    }
    void untilThereIsAVariantTheArticleIsPriced()
    {
        QFETCH(QString, gesto);
        prepara(u"VARIANTI_ON_DEMAND=1&SCONTO_PREDEFINITO_CLIENTE=5"_s, {});
        QCOMPARE(GestoreDescrizioni::interpreta(u"[prva] [prev]"_s, tessera(u"V"_s).get()), u"9,50* 10,00"_s);
        apriArticolo(u"V"_s);
        QVERIFY(AggiuntaOrdine::getArticoliOrdinabiliCorrenti().isEmpty());
        immetti(gesto);
        QTEST(AggiuntaOrdine::getPrezzoManualeCorrente(), "mostrato");
        AggiuntaOrdine::aggiungiVariante({u"S"_s});
        conferma();
        QTEST(addebiti(), "attesi");
    }

    void readsOlderLinesOnce_data()
    {
        QTest::addColumn<double>("prezzo");
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("conUnoInPiu");
        QTest::addColumn<QString>("conIlSecondoScaglione");
        QTest::newRow("nothing") << 10.0 << u"Q0"_s << u"A 9.50 S5 47.50"_s << u"A 7.60 L0+S5 76.00"_s;
        QTest::newRow("a forced price") << 9.0 << u"N0"_s << u"A 9.00 N0 45.00"_s << u"A 9.00 N0 90.00"_s;
        QTest::newRow("a purchase") << 9.0 << u"N0+M10"_s << u"A 8.10 N0+M10 40.50"_s << u"A 8.10 N0+M10 81.00"_s;
        QTest::newRow("a price") << 10.0 << u"M10"_s << u"A 9.00 M10 45.00"_s << u"A 7.60 L0+S5 76.00"_s;
        QTest::newRow("under a promotion") << 10.0 << u"M30+E5"_s << u"A 7.00 M30 35.00"_s << u"A 7.00 M12.5 70.00"_s;
        QTest::newRow("a discount") << 10.0 << u"S5+M30"_s << u"A 6.65 S5+M30 33.25"_s << u"A 6.65 S5+M30 66.50"_s;
    }
    void readsOlderLinesOnce()
    {
        QFETCH(double, prezzo);
        QFETCH(QString, sconti);
        prepara(u"SCONTO_PREDEFINITO_CLIENTE=5&ListiniPrezzoPerQuantita=1"_s, u"B prezzo = 8, quantita = 10"_s);
        apriArticolo(u"A"_s);
        immetti(u"4"_s);
        conferma();
        const std::shared_ptr<RigaOrdine> riga = Ordini::getRigheAttuali().first();
        riga->setPrezzo(prezzo);
        riga->setSconti(sconti);
        riga->setAccordo({});
        for (const auto &[pezzi, attesi] : {std::pair(u"5"_s, "conUnoInPiu"), {u"10"_s, "conIlSecondoScaglione"}}) {
            apriArticolo(u"A"_s);
            immetti(pezzi);
            conferma();
            QTEST(addebiti(), attesi);
        }
    }

    void aUnitsOwnDiscountLeavesItsNeighbourAlone()
    {
        prepara({}, {});
        apriArticolo(u"V"_s);
        immetti(u"1"_s);
        immetti(u"1=1"_s);
        immetti(u"D11"_s);
        AggiuntaOrdine::modificatoScontoUnita(1, u"10"_s);
        QCOMPARE(AggiuntaOrdine::getPrezzoScontatoCorrente(), 10.0);
        conferma();
        QCOMPARE(addebiti(), u"VM 9.90 M10 9.90, VS 10.00 10.00"_s);
    }

    void eachSizeTellsWhatItsFirstPressCosts()
    {
        prepara(u"SCONTO_PREDEFINITO_CLIENTE=5"_s, u"M prezzo = 12;R minimo = 2, sconti = '10'"_s);
        QCOMPARE(AggiuntaOrdine::getPrezziUnita(*tessera(u"V"_s)), (QList<double>{9.5, 11.4}));
        apriArticolo(u"V"_s);
        immetti(u"1"_s);
        conferma();
        QCOMPARE(addebiti(), u"VS 9.50 S5 9.50"_s);
        QCOMPARE(AggiuntaOrdine::getPrezziUnita(*tessera(u"V"_s)), (QList<double>{9.5, 10.26}));
    }

    void eachArticleHasThePriceOfItsOwnList_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        QTest::addColumn<QString>("aperto");
        QTest::newRow("of one picture") << u"VARIANTI_TABELLA=0&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1"_s
                                        << u"UPDATE articoli SET immagine = 'f' WHERE codice < 'V'"_s << u"A"_s;
        QTest::newRow("of a group") << u"VARIANTI_GRUPPO=1"_s
                                    << u"UPDATE articoli SET gruppo = 'A=1|B=1' WHERE codice = 'V'"_s << u"V"_s;
    }
    void eachArticleHasThePriceOfItsOwnList()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        QFETCH(QString, aperto);
        prepara(impostazioni + u"&LISTINI_MULTIPLI_FALLBACK=1&ListiniPrezzoPerQuantita=1"_s,
                u"B codice = 'K', prezzo = 9;B codice = 'K', prezzo = 7, quantita = 5"_s);
        esegui(u"DELETE FROM listini WHERE codice = 'K' AND articolo = (SELECT id FROM articoli WHERE codice = 'B')"_s);
        esegui(cose);
        Ordini::setListino(u"L,K"_s);
        Articoli::svuotaCache();
        apriArticolo(aperto);
        immetti(u"5"_s);
        immetti(u"1=5"_s);
        conferma();
        QCOMPARE(addebiti(), u"A 7.00 L0 35.00, B 10.00 50.00"_s);
    }

    void whatWasGivenOutlastsADiscountForAll()
    {
        prepara(u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO&GESTORE_SCONTO_RIGA_LISTINO_VALORI=100=20"_s, {});
        apriArticolo(u"A"_s);
        immetti(u"5"_s);
        immetti(u"@9"_s);
        conferma();
        for (const auto &[pezzi, attesi] : {std::pair(u"6"_s, u"A 8.00 E20 40.00, B 8.00 E20 48.00"_s),
                                            {u"1"_s, u"A 9.00 M10 45.00, B 10.00 E0 10.00"_s}}) {
            apriArticolo(u"B"_s);
            immetti(pezzi);
            conferma();
            QCOMPARE(addebiti(), attesi);
        }
    }

    void aWalkLeavesNoTrace_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("cose");
        const QString k = u";B codice = 'K', prezzo = 9;B codice = 'K', prezzo = 7.5, quantita = 8"_s;
        const QString scaglioni = u"ListiniPrezzoPerQuantita=1"_s;
        QTest::newRow("breaks") << scaglioni << u"B prezzo = 8, quantita = 5;B prezzo = 7, quantita = 12"_s + k;
        QTest::newRow("discounts and a maximum")
            << u"SCONTO_PREDEFINITO_CLIENTE=5"_s
            << u"A scontomax = 25;R minimo = 5, sconti = '10';R minimo = 9, prezzo = 8.2"_s + k;
        QTest::newRow("breaks of the unit")
            << scaglioni + u"&LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1&SCONTI_PREZZO_SCONTO_COMPATIBILE=Q"_s
            << u"B prezzo = 8, quantita = 5;R minimo = 10, prezzo = 7"_s + k;
        QTest::newRow("breaks that are discounts")
            << scaglioni
                   + u"&LISTINI_SCONTO_PER_QUANTITA=1&SCONTO_MAX_AGENTE=20&SCONTI_TIPI_MODIFICABILI=MXS"
                     "&SCONTO_PREDEFINITO_CLIENTE=4"_s
            << u"B prezzo = 8, quantita = 5;R minimo = 3, sconti = '3'"_s + k;
        const QString regole = u"R minimo = 5, sconti = '10';R minimo = 9, prezzo = 8.2"_s + k;
        QTest::newRow("promotions") << CANVASS + u"&SCONTO_PREDEFINITO_CLIENTE=5&CANVASS_DATI="_s
                                           + uR"([{"categorie":"x","pezzi_minimo":3,"sconto":10}])"_s
                                    << regole;
        QTest::newRow("promotions to a net price")
            << CANVASS + u"&CANVASS_RIMPIAZZA_PREZZI_NETTI=1&CANVASS_DATI="_s
                   + uR"([{"categorie":"x","pezzi_minimo":3,"sconto":10,"sconto_netto":1}])"_s
            << regole;
        QTest::newRow("prices with VAT, at the customers' own rates")
            << u"PREZZI_IVATI=1&SCONTO_PREDEFINITO_CLIENTE=5"_s << regole + u";X UPDATE soggetti SET aliquota = 10"_s;
        const QString figura = u"VARIANTI_TABELLA=0&RAGGRUPPA_ARTICOLI_PER_IMMAGINE=1&SCONTO_PREDEFINITO_CLIENTE=5"_s;
        const QString una = u";X UPDATE articoli SET immagine = 'f' WHERE codice < 'V'"_s;
        QTest::newRow("articles of one picture, at one price") << figura << regole + una;
        QTest::newRow("and at others") << figura
                                       << regole + una
                                              + u";X UPDATE listini SET prezzo = 25 WHERE prezzo = 10 AND articolo IN"
                                                " (SELECT id FROM articoli WHERE codice = 'B')"_s;
    }
    void aWalkLeavesNoTrace()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, cose);
        const int semi = std::max(1, qEnvironmentVariableIntValue("CAMMINI")); // for a long search by hand
        for (int seme = 20; seme < 20 + semi && !QTest::currentTestFailed(); ++seme) {
            prepara(impostazioni, cose);
            Ordini::setCliente(*Ordini::getCliente()); // with the rate that he has by now
            cammina(QRandomGenerator(uint(seme)));
        }
    }

private:
    /// The company stores its rules anew, in any order.
    static void mescolaRegole(QRandomGenerator &caso)
    {
        static int posto = 0;
        QStringList id = ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT id FROM sconti"_s, {});
        std::shuffle(id.begin(), id.end(), caso);
        for (const QString &una : std::as_const(id))
            esegui(u"UPDATE sconti SET rowid = ? WHERE id = ?"_s, {1'000'000 + ++posto, una.toLongLong()});
        Articoli::svuotaCache();
    }

    /// What the tile says beside what its first press costs, in an order of the same customer and list.
    static void confrontaTessera(const Ordine &ordine, const QString &cammino)
    {
        Ordini::setOrdine(std::make_shared<Ordine>());
        Ordini::setCliente(*ordine.getCliente());
        Ordini::setListino(ordine.getListino());
        Articoli::svuotaCache();
        for (const QString &codice : {u"A"_s, u"B"_s}) {
            const auto sua = tessera(codice);
            const double prezzo = PrezziEffettivi::getPrezzoEffettivo(*sua);
            const double sconto = PrezziEffettivi::getScontoEffettivo(*sua);
            AggiuntaOrdine::aggiungiID(sua, 1);
            const RigaOrdine &riga = *Ordini::getRigheAttuali().last();
            QVERIFY2(prezzo == riga.getPrezzoUnitarioScontato() && sconto == riga.getScontoLegacy(),
                     qPrintable(u"%1 tile %2 of %3"_s.arg(cammino, codice).arg(prezzo)));
        }
    }

    /// What was chosen last for an article, and at which quantity.
    struct Scelta
    {
        QString gesto;
        QString quando;
    };

    /// The price list that follows from the same choice in an order of its own; a discount also before its quantity.
    static QList<QList<std::pair<double, double>>> rifai(const std::shared_ptr<Soggetto> &cliente, const Scelta &scelta,
                                                         bool isListino, qsizetype posto)
    {
        const QString quando = posto == 0 ? scelta.quando : u"1="_s + scelta.quando;
        QList<QList<std::pair<double, double>>> prezzi;
        for (int volta = 0; volta < (scelta.gesto[0] == u'%' ? 2 : 1); ++volta) {
            Ordini::setOrdine(std::make_shared<Ordine>());
            Ordini::setCliente(*cliente);
            apriArticolo(u"A"_s);
            if (volta == 0)
                immetti(quando);
            if (isListino)
                immetti(u"K"_s);
            if (scelta.gesto != u'K')
                immetti(scelta.gesto);
            if (volta == 1)
                immetti(quando);
            conferma();
            prezzi.append(listino(posto));
        }
        return prezzi;
    }

    static void cammina(QRandomGenerator caso)
    {
        const auto pezzi = [&caso] { return QString::number(1 + caso.bounded(14)); };
        const auto prezzo = [&caso] { return QString::number(5 + caso.bounded(70) / 10.0); };
        const auto sconto = [&caso] { return QString::number(caso.bounded(30)); };

        QString cammino;
        bool isListino = false, isAltroCliente = false;
        apriArticolo(u"A"_s);
        const qsizetype articoli = AggiuntaOrdine::getArticoliOrdinabiliCorrenti().size();
        QList<Scelta> scelte(articoli, {u"%"_s, pezzi()});
        immetti(scelte[0].quando);
        if (articoli > 1)
            immetti(u"1="_s + scelte[1].quando);
        for (int passo = 0; passo < 50 / articoli; ++passo) {
            QStringList gesti{pezzi(),
                              pezzi(),
                              u"+"_s,
                              u"+"_s,
                              u"@"_s,
                              u'@' + prezzo(),
                              u'!' + prezzo(),
                              u'$' + prezzo(),
                              u'U' + prezzo(),
                              u"K"_s,
                              u'%' + sconto(),
                              u"%"_s,
                              u"C"_s,
                              u"Z"_s,
                              u'H' + prezzo() + u'/' + sconto(),
                              u"Q10/"_s + prezzo()};
            if (articoli > 1)
                gesti.last() = u"1="_s + pezzi();
            const QString gesto = gesti[caso.bounded(int(gesti.size()))];
            cammino += gesto + u' ';
            immetti(gesto);
            conferma();
            const QString prima = addebiti();
            fai(Pausa(caso.bounded(5)));
            conferma();
            QVERIFY2(addebiti() == prima, qPrintable(cammino));
            const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
            ListaDi<RigaOrdine> righe = ordine->getRighe(false);
            std::ranges::sort(righe, {}, [](const auto &una) { return una->getCodiceArticolo(); });
            QCOMPARE(righe.size(), articoli);
            // An article that is open while a promotion comes shows it when it is opened again.
            const GestoreScontoRiga::Proprio propria = GestoreScontoRiga::getProprio(*righe.first());
            const double mostrato = HelperNumber::arrotondaIntermedio(AggiuntaOrdine::getPrezzoScontatoCorrente());
            QVERIFY2(mostrato == righe.first()->getPrezzoUnitarioScontato()
                         || mostrato
                                == HelperNumber::arrotondaIntermedio(
                                    HelperSconto::getPrezzoScontato(propria.prezzo, propria.sconti)),
                     qPrintable(cammino));
            for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(righe))
                QVERIFY2(riga->getPrezzoUnitarioScontato() != 0, qPrintable(cammino));
            isListino |= gesto == u'K';
            if (gesto == u'C' || gesto == u'Z') {
                isAltroCliente = true;
            } else if (!gesto[0].isDigit() && gesto != u'+') {
                const bool isSua = u"$UH"_s.contains(gesto[0]); // of the first article alone
                for (qsizetype i = 0; i < (isSua ? 1 : articoli); ++i)
                    scelte[i] = {gesto, QString::number(righe[i]->getQuantita())};
                isAltroCliente = isAltroCliente && isSua && articoli > 1;
            }

            const bool isSenzaPrezzo = ordine->getListino() == u'Z' && !isListino; // then the line tells what it was
            for (qsizetype posto = 0; posto < articoli; ++posto) {
                Ordini::setOrdine(ordine);
                Articoli::svuotaCache();
                const auto prezzi = listino(posto);
                for (qsizetype i = 1; i < prezzi.size(); ++i) {
                    QVERIFY2(prezzi[i].first <= prezzi[i - 1].first || prezzi[i].second > prezzi[i - 1].second,
                             qPrintable(cammino + QString::number(i + 1)));
                }
                mescolaRegole(caso);
                QVERIFY2(listino(posto) == prezzi, qPrintable(cammino + u"stored otherwise"_s));
                if (isAltroCliente || isSenzaPrezzo)
                    continue;
                for (const auto &altri : rifai(ordine->getCliente(), scelte[posto], isListino, posto)) {
                    const bool isUguale = std::ranges::equal(altri, prezzi, {}, &std::pair<double, double>::first,
                                                             &std::pair<double, double>::first);
                    QVERIFY2(isUguale, qPrintable(cammino + u"in an order of its own, "_s + QString::number(posto)));
                }
            }
            if (articoli == 1)
                confrontaTessera(*ordine, cammino);
            if (QTest::currentTestFailed())
                return;
            Ordini::setOrdine(ordine);
            Articoli::svuotaCache();
            apriArticolo(u"A"_s);
        }
    }
};

PROVA(AccordiTest);
#include "AccordiTest.moc"
