#include "control/GestioneProva.h"

#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

using namespace Qt::StringLiterals;

class DescrizioniOrdiniTest : public GestioneProva
{
    Q_OBJECT

    using G = GestoreDescrizioni;

    static void colonne()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QString>("pieno");
        QTest::addColumn<QString>("vuoto"); // of a record of which next to nothing is known
    }
    static void riga(const QString &modello, const QString &pieno, const QString &vuoto)
    {
        QTest::newRow(qPrintable(modello)) << modello << pieno << vuoto;
    }

    /// 12 pieces and 2 free ones at 10, less 10+5, with 10 % VAT; read again from the database.
    static std::shared_ptr<Ordine> pieno()
    {
        imposta(
            u"CodiceAgenteDanea=AG1 MULTIAZIENDA_ABILITATO=1 MULTIAZIENDA_CAMPO_AGENTE=2 PAGAMENTI_LISTA=RB|Ricevuta "
            "PROVVIGIONI_METODO=PROVVIGIONI_METODO_CAMPO_NUMERICO_1 PROVVIGIONI_PERCENTUALE_CAPOAREA=50 LISTINO_RIFERIMENTO=RIF"_s);
        const auto cliente = OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) {
            cliente.setCodice(u"1.2.3"_s);
            cliente.setIndirizzo(u"Via Roma 1"_s);
            cliente.setCap(u"20100"_s);
            cliente.setComune(u"Milano"_s);
            cliente.setProvincia(u"MI"_s);
            cliente.setCampo2(u"01=A9;02=B3"_s);
            cliente.setNazione(u"nazi"_s);
            cliente.setTelefono(u"tele"_s);
            cliente.setCellulare(u"cell"_s);
            cliente.setFax(u"fax"_s);
            cliente.setEmail(u"emai"_s);
            cliente.setPec(u"pec"_s);
            cliente.setPartitaIva(u"piva"_s);
            cliente.setCodiceFiscale(u"codf"_s);
            cliente.setCodiceFattura(u"cfel"_s);
            cliente.setNote(u"notc"_s);
            cliente.setCampo1(u"cam1"_s);
            cliente.setCampo3(u"cam3"_s);
        });
        const auto sede = OrdineProva::cliente(u"Deposito"_s, [](Soggetto &sede) {
            sede.setCodice(u"S1"_s);
            sede.setComune(u"Monza"_s);
        });
        const auto articolo = OrdineProva::articolo(u"X-A-1"_s, 10, 10, [](Articolo &articolo) {
            articolo.setStep(6);
            articolo.setNumerico1(3);
            articolo.setUnitadimisura(u"PZ"_s);
            articolo.setBarcode(u"barc"_s);
            articolo.setCampo1(u"uno"_s);
            articolo.setCampo2(u"due"_s);
            articolo.setCampo3(u"tre"_s);
            articolo.setDisponibilita(7.5);
        });
        Listino riferimento;
        riferimento.setCodice(u"RIF"_s);
        riferimento.setIdArticolo(articolo->getId());
        riferimento.setPrezzo(12);
        riferimento.salva();
        const auto riga = OrdineProva::riga(articolo, 12, u"S10+Q0+M5"_s, 2);
        riga->setVariante2(u"XL"_s);
        const auto ordine = OrdineProva::ordine({riga}, cliente);
        ordine->setTipoDocumento(u"FI"_s);
        ordine->setNumeroOrdine(202400123);
        ordine->setData(giorno(2024, 1, 1));
        ordine->setDataPrevista(giorno(2024, 2, 3));
        ordine->setTsRighe(giorno(2024, 1, 2, {9, 7, 3}));
        ordine->setIdSede(sede->getId());
        ordine->setAzienda(u"02"_s);
        ordine->setTipoPagamento(u"RB"_s);
        ordine->setSpeseSpedizione(2.5);
        ordine->setStato3(uR"({"s":"W","d":"fermo"})"_s);
        ordine->setCloud(1);
        ordine->getVisita()->setAcconto(80);
        ordine->getVisita()->setNote(u"[numo] ["_s);
        ordine->salva();
        return OrdineProva::riletto(*ordine);
    }

private Q_SLOTS:
    void init() { apriAccount(); }

    void rendersAnOrder_data()
    {
        colonne();
        riga(u"[nume] [numn] [numq] [numa]"_s, u"202400123 123 0123 2024"_s, u"57 57 0057 2024"_s);
        riga(u"[typc]|[type]|[tysf;limit=2]"_s, u"FI|Fattura accompagnatoria|Fattura Accompagnatoria"_s,
             u"OR|Ordine|Ordine a Cliente"_s);
        const QString date = u"01/01/2024 010124 45292 01.01.2024 2024-01-01 20240101"_s;
        riga(u"[data] [datb] [datc] [datp] [datx] [datz]"_s, date, date);
        riga(u"[dacx]|[dacv]|[datw]|[datd]"_s, u"2024-02-03|2024-02-03|20240203|45325"_s,
             u"|2024-01-01|20240101|45292"_s);
        riga(u"[omag] [pezz] [tots] [tott] [impo] [tiva] [tota] [totb]"_s,
             u"0 14 102,60 102.6 105,10 10,81 115,91 115.91"_s, u"0 0 0,00 0 0,00 0,00 0,00 0"_s);
        riga(u"[sper] [spes] [accr] [acco] [paga][pagd]"_s, u"2,50 2.5 80,00 80 RBRicevuta"_s, u"0,00 0 0,00 0 "_s);
        riga(u"[st3c]|[sta3]|[st3t][clop]"_s, u"W|W|fermo (cloud)"_s, u"||"_s);
        riga(u"[marg]"_s, M::m(T::MARGINE_ERRORE_COSTO_ULTIMO).replace("[code]"_L1, "X-A-1"_L1), u"0,00"_s);
        riga(u"[cust]|[cod9]|[cocp]|[cocv]"_s, u"Rossi|1.2.3|c_1.2.3|CC12.3"_s, u"|||"_s);
        riga(u"[indc]|[citc]"_s, u"20100 Via Roma 1, Milano (MI)|20100 Milano (MI)"_s, u"|"_s);
        riga(u"[sede]|[sedv]|[sedd]|[sedc]"_s, u"S1|S1|Deposito|Monza"_s, u"|000||"_s);
        riga(u"[nazi] [tele] [cell] [fax] [emai] [pec] [piva] [codf] [cfel] [notc] [cam1] [cam3]"_s,
             u"nazi tele cell fax emai pec piva codf cfel notc cam1 cam3"_s, u"           "_s);
        riga(u"[cagc] [cags] [agem] [seza]"_s, u"AG1 AG1 B3 AG1"_s, u"AG1 AG1 AG1 AG1"_s);
        riga(u"[agec][foo;limit=2]&#13;"_s, u"AG1[foo]\n"_s, u"AG1[foo]\n"_s);
    }
    void rendersAnOrder()
    {
        QFETCH(QString, modello);
        QTEST(G::interpreta(modello, pieno().get()), "pieno");
        Ordine vuoto;
        vuoto.setData(giorno(2024, 1, 1));
        vuoto.setNumeroOrdine(57);
        QTEST(G::elaboraOrdine(modello, &vuoto), "vuoto");
        vuoto.salva();
        QCOMPARE(contaRighe(u"visite"_s), 1U); // a text gives no order a visit
    }

    void rendersTheConfiguredTexts()
    {
        const auto ordine = pieno();
        QCOMPARE(G::getIdentificativoDocumento(*ordine), u"FI/2024/123/A/AG1"_s);
        QCOMPARE(G::elaboraOrdine(u"[darz] [datr] [dtsr] [orts]"_s, ordine.get()),
                 u"20240102090703 02/01/2024 09:07 20240102 090703"_s);
        QCOMPARE(G::elaboraOrdine(u"[agec][numo]"_s, nullptr), u"AG1"_s);
        imposta(u"STATO_ORDINI_ABILITATO=1 ORDINE_MOSTRA_NUMERO_PEZZI=1"_s);
        QCOMPARE(G::interpretaOrdine(*ordine),
                 M::m(T::ORDINE_STATO_BOZZA)
                     + u"-W (fermo) - Fattura accompagnatoria 202400123 del 01/01/2024, Rossi 02"_s);
        QCOMPARE(G::getDescrizioneTornaOrdine(*ordine), M::m(T::ORDINI_TORNA_ORDINE) + u" (14 pz €102,60)"_s);
    }

    void rendersALine_data()
    {
        colonne();
        riga(u"[code]|[codm]|[desc]|[desv]|[var2]|[unit]"_s, u"X-A-1|A-1|Articolo X-A-1||XL|PZ"_s,
             u"||A mano|A mano||"_s);
        riga(u"[num1] [aliq] [alir] [step]"_s, u"3 10 10,00 6"_s, u"0 22  1"_s);
        riga(u"[qtyo] [qtyn] [qtyi] [qtyt] [qtyu] [qtm1] [qtd1] [qtd2] [omaq]"_s, u"12 12 12 14 2 36 4 12 2"_s,
             u"2,75 2.75 2 2.75 2,75 3 3 3 0"_s);
        riga(u"[pric] [prir] [pris] [priu] [prii] [prd1] [prd2]"_s, u"10 10,00 8.55 8,55 9.41 2,85 8,55*"_s,
             u"4 4,00 4 4,00 4.88 4,00 4,00"_s);
        riga(u"[prit] [prtn] [prti] [toti] [totr] [ivar]"_s, u"102,60 102.6 112,86 112.86 112,86 10,26"_s,
             u"11,00 11 13,42 13.42 13,42 2,42"_s);
        riga(u"[scor] [sco1] [sco2] [sco3]"_s, u"14.5 10 5 0"_s, u"0 0 0 0"_s);
        riga(u"[ordn]|[ordd]|[orde]|[ords]|[ordc]|[sogc]"_s, u"202400123|01/01/2024|03/02/2024|S1|Rossi|Milano"_s,
             u"|||||"_s);
        riga(u"[ordb]|[soga]|[sogi]|[sogr]|[sogf]|[sogp]|[barc]|[cam1]|[cam2]|[cam3]|[avai]"_s,
             u"1.2.3|20100|Via Roma 1|MI|codf|piva|barc|uno|due|tre|7.5"_s, u"||||||||||0"_s);
        riga(u"[prle] [prli] [prln] [prov] [prop] [proc] [prri] [prtb] [ivat]"_s,
             u"12,00 13,20 12 3.078 3 6.156 9,41 112.86 10.26"_s, u"0,00 0,00 0 0 0 0 4,88 13.42 2.42"_s);
        riga(u"[numr] [numz] [ulti] [foo]"_s, u"1 0  [foo]"_s, u"0 -1  [foo]"_s);
    }
    void rendersALine()
    {
        QFETCH(QString, modello);
        const auto riga = pieno()->getRighe(false).first();
        QTEST(G::interpreta(modello, riga.get()), "pieno");
        QTEST(G::elaboraRigaOrdine(modello, *OrdineProva::rigaFuoriMagazzino(u"A mano"_s, 4, 2.75)), "vuoto");
    }

    /// Whoever reads a file works the price out again.
    void aFileHasAllDecimalsOfADiscount_data()
    {
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("aSchermo");
        QTest::addColumn<QString>("suFile");
        QTest::newRow("to a price") << u"M11.9648"_s << u"11.96|11.96|11,96|11.96|0"_s
                                    << u"11.9648|11.9648|11,9648|11.9648|0"_s;
        QTest::newRow("beside another") << u"M11.9648+E5"_s << u"16.37|5+11.96|5+11,96|11.96|5"_s
                                        << u"16.37|5+11.9648|5+11,9648|11.9648|5"_s;
        QTest::newRow("a chain that was rounded")
            << u"S33+Q10+M5"_s << u"42.72|10+33+5|10+33+5|33|10"_s << u"42.72|42.72|42,72|33|10"_s;
    }
    void aFileHasAllDecimalsOfADiscount()
    {
        QFETCH(QString, sconti);
        const QString modello = u"[scor]|[scos]|[scrs]|[sco1]|[sco2]"_s;
        const bool isLungo = sconti.startsWith(u'S');
        const auto riga = OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), isLungo ? 1000 : 1, sconti);
        QTEST(G::elaboraRigaOrdine(modello, *riga), "aSchermo");
        const UscitaDescrizioni uscita;
        QTEST(G::elaboraRigaOrdine(modello, *riga), "suFile");
        imposta(u"SCONTI_RAPPRESENTA_EXPORT=1 SCONTI_REGEX_EXPORT=$2%"_s);
        QCOMPARE(G::elaboraRigaOrdine(u"[scos]"_s, *OrdineProva::riga(riga->getArticolo(), 1, u"M11.9648"_s)),
                 u"11,9648%"_s);
    }

    void aLineKnowsItsPlaceAndHidesItsPrices()
    {
        const auto ordine = pieno();
        ordine->aggiungiRiga(OrdineProva::riga(OrdineProva::articolo(u"Z"_s, 1), 1));
        G::elaboraOrdine(u"[numo]"_s, ordine.get());
        PreferenzeStatiche::isNascondiPrezzo = true;
        QString testo;
        for (const auto &riga : ordine->getRighe(false))
            testo += G::elaboraRigaOrdine(u"[ulti][prit][prd1][prle]:[toti] "_s, *riga);
        PreferenzeStatiche::isNascondiPrezzo = false;
        QCOMPARE(testo, u"0:112.86 1:1.22 "_s);
    }

    void aVisitAndItsOrderAreOneText()
    {
        const auto ordine = pieno();
        const auto visita = ordine->getVisita();
        visita->setDataEffettiva(giorno(2024, 5, 6));
        const QString modello = u"[note] [data] [accv] [numn;limitf=6;limitv=0;limitr=1] [foo;default=-]"_s;
        QCOMPARE(G::interpretaVisitaOrdine(visita.get(), ordine.get(), modello),
                 u"[numo] [ 06/05/2024 80,00 000123 [foo]"_s);
        QCOMPARE(G::interpretaVisita(visita.get(), modello), u"[numo] [ 06/05/2024 80,00 000000 -"_s);
        QCOMPARE(G::interpretaVisita(nullptr, u"[agec][data]"_s), u"AG1"_s);
        QCOMPARE(
            G::interpretaOggettoInviabile(visita.get()),
            u"%1 %2 06/05/2024 80,00 Rossi (Deposito)"_s.arg(M::m(T::TIPODOCUMENTO_INCASSO), M::m(T::ORDINEPDF_DEL)));
    }

    void rendersAnOpenItem_data()
    {
        colonne();
        riga(u"[dare] [aver] [sald] [prom] [prov]"_s, u"50,00 20,00 30,00 0,00 25,00"_s, u"0,00 0,00 0,00 0,00 0,00"_s);
        riga(u"[scad] [datm] [datt]"_s, u"30,00 03/02/2024 03/02/2024"_s, u"0 %1 01/01/2999"_s.arg(M::m(T::NO)));
        riga(u"[deno][xyz][xyz;default=n.d.]"_s, u"Rossin.d."_s, u"n.d."_s);
    }
    void rendersAnOpenItem()
    {
        QFETCH(QString, modello);
        OrdineProva::cliente(u"Senza codice"_s);
        OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setCodice(u"C'1"_s); });
        Sospeso sospeso;
        sospeso.setDataDocumento(giorno(2999, 1, 1));
        QTEST(G::interpretaSospesoPattern(sospeso, modello), "vuoto");
        sospeso.setImporto(50);
        sospeso.setAcconto(20);
        sospeso.setPagato(25);
        sospeso.setDataScadenza(giorno(2024, 2, 3));
        sospeso.setIdSoggettoProvvigione(u"C'1"_s);
        QTEST(G::interpretaSospesoPattern(sospeso, modello), "pieno");
    }

    void commissionTotalsFillEachPlaceOnce()
    {
        imposta(u"DESCRIZIONE_PROVVIGIONETOTALE=[curr][inca]|[totd]|[impo]|[aver]|[curr][dare]|[dare]|[agec]"_s);
        QCOMPARE(G::interpretaProvvigioniTotali(1, 2, 3, 4, 5), u"€5,00|4,00|3,00|2,00|€1,00|[dare]|[agec]"_s);
    }
};

PROVA(DescrizioniOrdiniTest);
#include "DescrizioniOrdiniTest.moc"
