/*
 * Drives an order form with steps written as short texts and checks the total it shows against the
 * order object, the stored record, the XML and the PDF. A table gives fixed sequences of steps
 * with the totals they must lead to. Seeded random walks go further: fai() carries out each step,
 * segui() then notes which choices still hold, and rifai() enters just those in a new order, which
 * must reach the same total. Each sequence begins with prepara(), which sets up settings,
 * catalogue and an empty quote. The steps share the open form and its order, so an action that
 * reloads or copies the order has to open the result before the next step.
 */
#include "BancoOrdine.h"
#include "common/file/HelperXML.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/AntiCRASH.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualePDF.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/ordine/CampiOrdine.h"
#include "views/ordine/FuoriMagazzinoView.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;
using C = CampiOrdine;
using P = PreferenzeStatiche;

/// Orders that somebody works on in any way and under any settings. The total that the form shows is the one that is
/// stored and sent, and it follows from the choices that hold, whatever the way to them was.
class PercorsiOrdineTest : public BancoOrdine
{
    Q_OBJECT

    static inline const QStringList CLIENTI{u"Anna"_s, u"Bruno"_s, u"Carla"_s, u"Dario"_s};
    // Positions count in these lists: goods get their company and their prices by index, and
    // scegliCodice() passes the index on to the form's choice.
    static inline const QStringList AZIENDE{u"X"_s, u"Y"_s};
    static inline const QStringList LISTINI{u"L1"_s, u"L2"_s};
    static inline const QStringList PAGAMENTI{u"AN"_s, u"BO"_s, u"CO"_s};
    static inline const QStringList MERCE{u"A"_s, u"B"_s, u"C"_s};

    /// What holds of all that was chosen so far, by the word of its step. What the customer decides is missing.
    using Scelte = QMap<QString, QString>;

    // Seeded anew for each walk, so one number determines both the settings and the steps.
    QRandomGenerator m_caso;
    // A missing key means that no choice of that kind holds and the customer's or the rule's value
    // applies; an entry with an empty text still counts as present.
    Scelte m_scelte;

    // Gives 0 to quanti - 1, so uno() needs a list that isn't empty.
    int caso(qsizetype quanti) { return int(m_caso.bounded(quint32(quanti))); }
    QString uno(const QStringList &tra) { return tra[caso(tra.size())]; }

    // The name has to be one that preparaCatalogo() stored: an unknown one gives a null pointer,
    // which getPagamentoProposto() would dereference.
    static std::shared_ptr<Soggetto> getCliente(const QString &nome)
    {
        return ResolverGenerico::getInstance()
            .getLista<Soggetto>(u"SELECT * FROM soggetti WHERE denominazione = ?"_s, {nome})
            .value(0);
    }

    QString getImpostazioni()
    {
        // One entry is drawn from each group. An entry that is listed twice is drawn twice as
        // often, so the discounts of payments are on in two walks out of three. Entries that
        // belong together, such as a rule and its values, share one text so that they can't be
        // drawn apart.
        const QList<QStringList> gruppi{
            {u"SCONTI_PAGAMENTO=1"_s, u"SCONTI_PAGAMENTO=1"_s, u"SCONTI_PAGAMENTO=0"_s},
            {u"SCONTO_PERCENTUALE=1"_s, u"SCONTO_PERCENTUALE=1"_s, u"SCONTO_PERCENTUALE=0"_s},
            {u""_s, u"PAGAMENTI_RICORDA_ULTIMO=1"_s},
            {u""_s, u"PAGAMENTI_TESTO_LIBERO=1"_s, u"PAGAMENTI_ACCETTA_NON_VALIDO=0"_s},
            {u""_s, u"SPEDIZIONI_TESTO_LIBERO=1"_s, u"SPEDIZIONI_IMPOSTA_COSTO=0"_s},
            {u""_s, u"ALIQUOTA_DIFFERENZIATA_CLIENTE=0"_s},
            {u""_s, u"ORDINA_RIGHE_DESCRIZIONE=1"_s, u"ORDINA_RIGHE_TIMESTAMP=1"_s},
            {u""_s, u"ORDINI_RICALCOLO_OPZIONALE=1"_s},
            {u""_s, u"OMAGGI_GESTIONE_NUOVA=0"_s, u"OMAGGI_ALIQUOTA_PADRE=1"_s,
             uR"(OMAGGI_TIPI=[{"cod":"T","des":"T","iva":10,"def":1}])"_s},
            {u""_s, u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_CAMPO SPEDIZIONE_GESTORE_CAMPO_NUMERO=1"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_IMPORTO SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=0=12 "
             "SPEDIZIONE_GESTORE_IMPORTO_VALORE_1=300=0"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_IMPORTO SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=0=12 "
             "SPEDIZIONE_GESTORE_IMPORTO_TIPIDOC=OR"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_MULTIAZIENDA SPEDIZIONE_GESTORE_MULTIAZIENDA_X=0=9;200=5"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10"_s},
            {u""_s, u"ORDINE_INVIATO_BLOCCATO=0"_s, u"ORDINE_INVIATO_BLOCCATO=0 ORDINI_TRASFORMA_MODIFICABILE=1"_s},
            {u""_s, u"GESTORE_SCONTO_RIGA_SOLO_MAGGIORE=0"_s, u"ALIQUOTA_SPEDIZIONE=4"_s,
             u"ORDINE_SCONTO_IMPORTO_SU_TOTALE=0"_s, u"CANVASS_RIMPIAZZA_PREZZI_NETTI=1"_s},
            {u""_s, u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CAMPO GESTORE_SCONTO_RIGA_CAMPO=1"_s,
             u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=150=5;400=10"_s,
             u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_PEZZI_MARCATI GESTORE_SCONTO_RIGA_PEZZI_MARCATI_CAMPO=1 "
             "GESTORE_SCONTO_RIGA_PEZZI_MARCATI_TARGET=4=3;8=12"_s,
             uR"(GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_DATI=[)"
             R"({"categorie":"X","pezzi_minimo":4,"trasporto":0},{"categorie":"Y","pezzi_minimo":5,"sconto":10},)"
             R"({"categorie":"Y","listino":"L2","sconto":5,"sconto_netto":1},)"
             R"({"categorie":"Y","pezzi_minimo":9,"trasporto":3,"errore":"X"}])"_s},
        };
        QString impostazioni;
        // One draw for each group, whatever comes out. Another group, or another entry in one,
        // therefore changes what a known seed leads to.
        for (const QStringList &gruppo : gruppi)
            impostazioni += uno(gruppo) + u' ';
        return impostazioni;
    }

    void prepara(const QString &impostazioni)
    {
        BancoOrdine::prepara();
        // The given settings come last, so a row can replace one of these, as PagamentiAbilitati=0
        // does. The placeholder is filled in before they are appended, so a percent sign in them
        // is left alone.
        imposta(u"PagamentiAbilitati=1 SpedizioniAbilitate=1 SpeseSpedizioneAbilitate=1 TIPI_DOCUMENTO_ABILITA=1 "
                "MULTIAZIENDA_ABILITATO=1 MULTIAZIENDA_OBBLIGATORIO=0 ORDINI_TRASFORMA=PR,OR OMAGGI_ABILITATI=1 "
                "OMAGGI_GESTIONE_NUOVA=1 FUORI_MAGAZZINO=1 ANTICRASH_TIMER=600000 LISTINO_DEFAULT=L1 %1=1 "_s.arg(
                    D::LISTINI_ABILITATI.toString())
                + impostazioni);
        // The catalogue has to be there before the form opens, since the form offers its payments,
        // methods and lists.
        preparaCatalogo();
        nuovo();
    }

    void preparaCatalogo()
    {
        const auto pagamento = [](const QString &codice, const QString &sconti) {
            TipoPagamento tipo;
            tipo.setCodice(codice);
            tipo.setDescrizione(codice);
            tipo.setSconti(sconti);
            tipo.salva();
        };
        // With 10 pieces of B at 100, the 5 of AN makes 950, which with 22 % VAT is the 1159,00 of
        // the table; BO leaves 1220,00.
        pagamento(u"AN"_s, u"5"_s);
        pagamento(u"BO"_s, u""_s);
        pagamento(u"CO"_s, u"10+2"_s);
        const auto metodo = [](const QString &codice, double costo, const QString &listini) {
            Spedizione modo;
            modo.setCodice(codice);
            modo.setDescrizione(codice);
            modo.setCostofisso(costo);
            modo.setListini(listini);
            modo.salva();
        };
        // UNO exists for L1 alone, and VARIO is two records under one code with a cost for each
        // list. A change of list can thus take a method away or keep it at another cost.
        metodo(u"TUTTI"_s, 8, {});
        metodo(u"UNO"_s, 6, u"L1"_s);
        metodo(u"VARIO"_s, 11, u"L1"_s);
        metodo(u"VARIO"_s, 14, u"L2"_s);
        const auto cliente = [](const QString &nome, const QString &listino, const QString &pagamento, double aliquota,
                                const QString &sconti = {}) {
            return OrdineProva::cliente(nome, [&](Soggetto &cliente) {
                cliente.setListino(listino);
                cliente.setPagamento(pagamento);
                cliente.setAliquota(aliquota);
                cliente.setSconti(sconti);
                cliente.setCampo1(sconti.isEmpty() ? u"4"_s : u"0"_s);
                cliente.setEmail(u"a@prova.example"_s);
            });
        };
        // Each customer stands for a case of its own. Anna has a payment with a discount and no
        // VAT rate, so the 22 of the goods holds. Bruno has the other list and a rate of 4. Carla
        // has neither list nor payment. Dario has a payment that is no known code, and a discount
        // of his own.
        cliente(CLIENTI[0], u"L1"_s, u"AN"_s, -1);
        const auto bruno = cliente(CLIENTI[1], u"L2"_s, u"BO"_s, 4);
        cliente(CLIENTI[2], u""_s, u""_s, -1);
        cliente(CLIENTI[3], u"L1"_s, u"a vista"_s, 10, u"3"_s);
        // Counts the price records over all the calls, two for each article. The company follows
        // from its value before they are added: 0 gives A the company X, 2 gives B the company Y,
        // and 4 gives C X again.
        int id = 0;
        const auto articolo = [&id](const QString &codice, const QList<int> &prezzi, const QString &categoria,
                                    double sconto) {
            const auto articolo = OrdineProva::articolo(codice, 1, 22, [&](Articolo &articolo) {
                articolo.setCampo1(categoria);
                articolo.setNumerico1(sconto);
                // A becomes Z, B becomes Y and C becomes X, so sorting the lines by description
                // gives another order than sorting by code.
                articolo.setDescrizione(QString(QChar(u'Z' - codice[0].unicode() + u'A'))); // sorted the other way
                articolo.setCategoria(AZIENDE[id / 2 % 2]);
            });
            // The price at position i goes with the list at position i: B costs 100 in L1 and 80
            // in L2.
            for (int i = 0; i < 2; ++i)
                esegui(u"INSERT INTO listini (id, articolo, codice, soggetto, quantita, prezzo) "
                       "VALUES (%1, %2, '%3', 0, 0, %4)"_s.arg(QString::number(++id), articolo->getId(), LISTINI[i],
                                                               QString::number(prezzi[i])));
        };
        articolo(u"A"_s, {50, 40}, u"X"_s, 20);
        articolo(u"B"_s, {100, 80}, u"Y"_s, 5);
        articolo(u"C"_s, {200, 160}, u"Y"_s, 0);
        // This is what getPagamentoProposto() relies on: where the last payment is remembered,
        // Bruno gets CO with company Y instead of the BO in his record.
        salvato([&](Ordine &ordine) { // his last payment
            ordine.setCliente(bruno.get());
            ordine.setAzienda(u"Y"_s);
            ordine.setTipoPagamento(u"CO"_s);
            ordine.setStato(u"C"_s);
        });
        // ordina() finds an article by its code alone and takes the first match, so another A at
        // 10 must not remain. The statement goes straight to the database, hence the cache is
        // emptied after it.
        esegui(u"DELETE FROM articoli WHERE codice = 'A' AND prezzo = 10"_s);
        Articoli::svuotaCache();
    }

    // What the user does, as in "cliente Anna" or "A 3+1"

    void fai(const QString &passo)
    {
        // The first word is the action and all the rest its argument, so "imposta" can take
        // several settings at once. Without a rest the argument is empty: "rifiutato " expects
        // that nothing stands in the way of saving. A word that is unknown fails the test, so a
        // misspelt step can't pass unnoticed. A failed comparison leaves only the function it is
        // in, which is why the callers ask for the result.
        const QString cosa = passo.section(u' ', 0, 0);
        const QString quale = passo.section(u' ', 1);
        if (MERCE.contains(cosa))
            ordina(cosa, quale);
        else if (cosa == u"fuori")
            ordinaFuori(quale.toInt());
        else if (cosa == u"cliente")
            scegliCliente(quale);
        else if (cosa == u"azienda")
            scegliCodice(C::AZIENDA, quale, AZIENDE);
        else if (cosa == u"listino")
            scegliCodice(C::LISTINO, quale, LISTINI);
        else if (cosa == u"pagamento")
            scegliCodice(C::PAGAMENTO, quale, PAGAMENTI);
        else if (cosa == u"metodo")
            scegliCodice(C::SPEDIZIONE, quale, getMetodi());
        else if (cosa == u"sconto")
            digita(C::SCONTO_PERCENTUALE, quale);
        else if (cosa == u"importo")
            digita(C::SCONTO_IMPORTO, quale);
        else if (cosa == u"costo")
            digita(C::SPESE_SPEDIZIONE, quale);
        else if (cosa == u"salva")
            conserva(quale);
        else if (cosa == u"antico")
            invecchia();
        else if (cosa == u"copia")
            copia();
        else if (cosa == u"trasforma")
            trasforma();
        else if (cosa == u"crash")
            riprendi();
        else if (cosa == u"imposta")
            imposta(quale);
        else if (cosa == u"=")
            QCOMPARE(mostrato("totIvato"), quale);
        else if (cosa == u"rifiutato")
            QCOMPARE(m_ordine->isOrdineSalvabile(), quale);
        else
            QFAIL(qPrintable(passo));
    }

    void scegliCliente(const QString &nome)
    {
        // What is still only in the fields goes into the order first, so that the new customer
        // meets the values the user has typed.
        m_vista->getScheda()->salvaCampi();
        m_vista->setCliente(getCliente(nome));
        leggiPopup();
    }
    void scegliCodice(QStringView nome, const QString &codice, const QStringList &codici)
    {
        // With the free text settings the field takes any words, such as "domani". Otherwise it is
        // a list and the code must be in codici, as indexOf gives -1 for one that isn't.
        if (campo(nome).isScelta())
            scegli(nome, int(codici.indexOf(codice)));
        else
            digita(nome, codice);
    }
    void ordina(const QString &codice, const QString &pezzi)
    {
        // The tile has to be current before a quantity is changed, and the quantities must be in
        // place before the lines are inserted. The number is the new quantity and not an addition:
        // "A 4" and then "A 1" leaves one piece.
        m_vista->aggiungiArticoli();
        AggiuntaOrdine::setImageDescriptorCorrente(
            GestoreCategorie::getTessere(u"articoli.codice = ?"_s, {codice}).value(0));
        // The part after "+" is empty in a step like "B 10". Where free goods are lines of their
        // own, regala() takes anything but "0" as a wish for some, so steps under that setting
        // need the "+0" that getPasso() writes.
        const QString omaggi = pezzi.section(u'+', 1);
        AggiuntaOrdine::modificataQuantita(0, pezzi.section(u'+', 0, 0), P::isOmaggiGestioneNuova ? omaggi : u"0"_s);
        if (!P::isOmaggiGestioneNuova)
            regala(omaggi);
        // A local copy, so that the pointer to it stays valid during inserisciRighe(); without a
        // type the call gets null.
        const std::optional<TipoOmaggio> tipo = AggiuntaOrdine::getTipoOmaggio();
        AggiuntaOrdine::inserisciRighe({}, false, tipo ? &*tipo : nullptr);
        navigatore().popView();
    }
    /// Where free goods are a line of their own.
    static void regala(const QString &omaggi)
    {
        // Looked up again at each use, because adding the free line changes the list; -1 means
        // that there is none.
        const auto getPosto = [] {
            const ListaDi<ArticoloOrdinabile> unita = AggiuntaOrdine::getArticoliOrdinabiliCorrenti();
            const auto regalata = std::ranges::find_if(unita, &ArticoloOrdinabile::isOmaggio);
            return regalata == unita.end() ? -1 : regalata - unita.begin();
        };
        // A line is added just when there is none and something is to be given. One that exists is
        // set even to 0, which is how a later step withdraws free goods.
        if (getPosto() < 0 && omaggi != u"0")
            AggiuntaOrdine::aggiungiOmaggio();
        if (getPosto() >= 0)
            AggiuntaOrdine::modificataQuantita(getPosto(), omaggi, u"0"_s);
    }
    /// So many from outside the catalogue, at 50.
    void ordinaFuori(int quanti)
    {
        m_vista->agisci(u"fuorimagazzino"_s);
        auto *vista = qobject_cast<FuoriMagazzinoView *>(navigatore().getActiveView());
        // The cast gives null if another view is on top, and then nothing below may run.
        QVERIFY(vista);
        // The earlier lines go first, so that the number is the new total, as with catalogue
        // goods. Each removal asks for confirmation, and the loop gets on only through the
        // affirmative answer.
        while (!m_ordine->getRigheFuoriMagazzino().isEmpty()) {
            vista->elimina(0);
            rispondi(M::m(T::ARTICOLO_ORDINATO_VUOI_ELIMINARE), true);
        }
        // With 0 the step ends with the removal. One piece gives 50 and 61,00 with VAT; for
        // Bruno's rate of 4 it is 52,00.
        if (quanti > 0) {
            vista->getModulo()->getCampo(u"descrizione").setTesto(u"imballo"_s);
            vista->getModulo()->getCampo(u"prezzo").setTesto(u"50"_s);
            vista->getModulo()->getCampo(u"quantita").setTesto(QString::number(quanti));
            vista->aggiungi();
        }
        navigatore().popView();
    }
    QStringList getMetodi() const
    {
        // Asks for the methods of the list that the order has now, so the result must not be kept
        // across a change of customer or list. Its sequence has to be that of the form, because
        // scegliCodice() picks by position.
        QStringList codici;
        for (const auto &modo : Spedizione::getSpedizioni(m_ordine->getListino()))
            codici += modo->getCodice();
        return codici;
    }

    void nuovo()
    {
        Ordini::nuovoOrdine({});
        // A quote to begin with, so that "trasforma" has something to turn into an order. The type
        // is set before the form opens on it.
        Ordini::getOrdine()->setTipoDocumento(u"PR"_s);
        apri(Ordini::getOrdine());
    }
    void conserva(const QString &stato)
    {
        m_vista->getScheda()->scegliStato(stato == u'B' ? u"B"_s : u"C"_s);
        m_vista->getScheda()->salvaCampi();
        m_ordine->salvaInterno(true);
        // The order is now in the database, so no temporary copy of it should be left for a later
        // "crash" step.
        AntiCRASH::eliminaOrdineTemporaneo();
        // Compares with the form that is still open, so it comes before the order is sent and
        // before another form replaces this one.
        controllaSalvato();
        if (stato == u'I')
            Ordini::setInviato(*m_ordine, true);
        // Later steps work on what was read back, so a value that the record doesn't keep shows up
        // in the next total.
        apri(OrdineProva::riletto(*m_ordine));
    }
    /// A draft as older databases have it: it doesn't tell where its amounts are from.
    void invecchia()
    {
        // The record has to exist before its column can be emptied. conserva() has already opened
        // the order as it was before that change, hence the second reading.
        conserva(u"B"_s);
        esegui(u"UPDATE ordini SET cachetotali = ''"_s);
        apri(OrdineProva::riletto(*m_ordine));
    }
    void copia()
    {
        // The copy is made while its source still exists. dimentica() takes the id from m_ordine,
        // so it must run before apri() turns to the copy.
        const std::shared_ptr<Ordine> copia = Ordini::getDuplicaOrdine(*m_ordine);
        dimentica();
        apri(copia);
    }
    /// It would be the customer's last order.
    void dimentica() { esegui(u"DELETE FROM ordini WHERE id = %1"_s.arg(m_ordine->getId())); }
    void trasforma()
    {
        m_vista->agisci(u"trasforma"_s);
        rispondi(u"Sicuro di trasformare il documento? L'operazione non è reversibile"_s, true);
        // The whole list of popups must be this one message; any other text fails here, before the
        // stored record is looked at.
        QCOMPARE(leggiPopup(), QStringList{u"Documento trasformato correttamente"_s});
        controllaSalvato();
    }
    void riprendi()
    {
        // The total is noted before the form goes. After the temporary copy is written, the
        // current order is set to null, so that what opens next can't be the object that was in
        // memory.
        const QString totale = mostrato("totIvato");
        m_vista->getScheda()->annota();
        AntiCRASH::dopoAggiuntaRiga();
        Ordini::setOrdine(nullptr);
        QVERIFY(AntiCRASH::getOrdineTemporaneo());
        apri(Ordini::getOrdine());
        QCOMPARE(mostrato("totIvato"), totale);
    }

    // What must come of it

    /// What the order's PDF says.
    static QStringList getStampa(const std::shared_ptr<Ordine> &ordine)
    {
        // Keeps the drawn pages in memory and writes nothing, so the texts can be read without
        // opening a PDF.
        struct SoloSegni : StampaVirtualePDF
        {
            void prepara() override { }
            void save(const QString &) override { }
        };
        // Shared, because the pages are read after documento has gone at the end of its block.
        const auto stampa = std::make_shared<SoloSegni>();
        bool isPronta = false;
        {
            OrdinePDF documento;
            documento.setStampaVirtuale(stampa);
            documento.setListener(Esito().completato([&isPronta] { isPronta = true; }));
            documento.creaPDFAsincrono(ordine, u"ordine.pdf"_s);
        }
        // Creation is asynchronous. The loop sleeps between events and keeps this function, and
        // with it the flag that the listener refers to, alive until the listener has been called.
        // If that has happened already, there is no wait.
        while (!isPronta)
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        QStringList testi;
        for (const StampaVirtuale::Pagina &pagina : stampa->getPagine()) {
            for (const StampaVirtuale::Segno &segno : pagina)
                testi += segno.testo;
        }
        return testi;
    }

    /// What the database has is what the form shows, and the company and the customer are told the same.
    void controllaSalvato() const
    {
        // Read anew, so that nothing in the form's own order can hide a value that wasn't stored.
        // Three totals are compared: the stored one, the one computed from the stored lines and
        // the one in the XML.
        const std::shared_ptr<Ordine> letto = OrdineProva::riletto(*m_ordine);
        pugi::xml_document documento;
        const double inviato = HelperXML::getNumber(letto->toXMLCompleto(documento), "toi");
        // Compared as the text that the form would show, so differences below the displayed digits
        // don't count.
        for (const double totale : {letto->getCacheTotaleIvato(), letto->getTotaleIvato(), inviato})
            QCOMPARE(HelperNumber::rappresentaTotale(totale), mostrato("totIvato"));
        // The total may be part of a longer text on the page, so a substring is enough.
        const QStringList stampa = getStampa(letto);
        QVERIFY2(!stampa.filter(mostrato("totIvato")).isEmpty(), qPrintable(stampa.join(u'|')));
    }
    void controllaMostrato() const
    {
        QCOMPARE(mostrato("totIvato"), HelperNumber::rappresentaTotale(m_ordine->getTotaleIvato()));
        // The fields hold text and the order holds numbers, so these two are parsed. A discount or
        // a cost that changed in the order without reaching the field is found here even if the
        // total happens to be right.
        QCOMPARE(HelperNumber::parse(campo(C::SCONTO_PERCENTUALE).getValore()), m_ordine->getScontoPercentuale());
        QCOMPARE(HelperNumber::parse(campo(C::SPESE_SPEDIZIONE).getValore()), m_ordine->getSpeseSpedizione());
        QCOMPARE(campo(C::PAGAMENTO).getValore(), m_ordine->getTipoPagamento());
        QCOMPARE(campo(C::SPEDIZIONE).getValore(), m_ordine->getSpedizione());
    }

    QString getPagamentoProposto() const
    {
        const QString cliente = m_scelte[u"cliente"_s];
        // Bruno's stored order was for company Y, so with X or no company his record's BO is
        // proposed.
        if (Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO) && cliente == CLIENTI[1]
            && m_scelte[u"azienda"_s] == AZIENDE[1])
            return u"CO"_s;
        // Empty without a customer, and for Carla, whose record has no payment.
        return cliente.isEmpty() ? QString() : getCliente(cliente)->getPagamento();
    }
    // A choice of the user's own goes before the proposal.
    QString getPagamento() const { return m_scelte.value(u"pagamento"_s, getPagamentoProposto()); }

    /// Which of the earlier choices a step replaces.
    void segui(const QString &passo)
    {
        // Runs after fai(), since it looks at the form and at the methods as the step left them.
        // The payment and the former value are taken before m_scelte changes, because the rules
        // below compare before and after.
        const QString cosa = passo.section(u' ', 0, 0);
        const QString pagamento = getPagamento();
        const QString precedente = m_scelte.value(cosa);
        if (cosa == u"pagamento" && !campo(C::PAGAMENTO).isScelta() && passo == u"pagamento "_s + pagamento)
            return; // whoever types what is there chooses nothing
        // Every step is noted, also "salva" or "crash", which rifai() never looks up.
        m_scelte[cosa] = passo.section(u' ', 1);
        const bool isAltro = m_scelte[cosa] != precedente;
        // The first customer leaves a chosen payment alone, while a change from one to another
        // replaces it: after "pagamento CO", Anna keeps CO, and then Bruno brings his BO. A
        // company matters only where the last payment is remembered.
        const bool isConPagamento =
            cosa == u"cliente" ? !precedente.isEmpty()
                               : cosa == u"azienda" && Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO);
        // Where nothing is proposed, as for Carla, the chosen payment stays.
        if (isAltro && isConPagamento && !getPagamentoProposto().isEmpty())
            m_scelte.remove(u"pagamento"_s);
        // A customer brings a list along, also when the same one is chosen again.
        if (cosa == u"cliente")
            m_scelte.remove(u"listino"_s);
        // Another known payment puts its own discount in place of a typed percentage. Dario's "a
        // vista" is no known code and leaves a typed 7 as it is.
        if (P::isScontiPagamento && getPagamento() != pagamento && PAGAMENTI.contains(getPagamento()))
            m_scelte.remove(u"sconto"_s);
        // UNO is dropped on the way to L2 and doesn't return with L1; VARIO stays, at the other
        // cost. A typed cost isn't removed here, so it outlasts a change of method.
        if (!Preferenze::getPreferenzaBoolean(D::SPEDIZIONI_TESTO_LIBERO)
            && !getMetodi().contains(m_scelte.value(u"metodo"_s)))
            m_scelte.remove(u"metodo"_s);
    }

    /// The same choices once more, each after those that replace something of it.
    void rifai()
    {
        // The walked order could otherwise count as the customer's last one and change the payment
        // that is proposed now.
        dimentica();
        nuovo();
        // The customer comes before list and payment, the list before the method, the method
        // before its cost and the payment before the percentage. In another sequence a later entry
        // would undo an earlier one, and the totals would differ without any error in them.
        for (const QString &cosa :
             MERCE + u"trasforma azienda fuori cliente listino metodo costo pagamento sconto importo"_s.split(u' ')) {
            // The type is set directly, since trasforma() works on an order that is saved and ends
            // by checking its record.
            if (cosa == u"trasforma" && m_scelte.contains(cosa))
                m_ordine->setTipoDocumento(u"OR"_s);
            else if (m_scelte.contains(cosa))
                fai(cosa + u' ' + m_scelte[cosa]);
        }
    }

    /// "" for one that can't be done now.
    QString getPasso()
    {
        // Words that occur more than once are drawn more often, so goods, customers, payments and
        // methods change most.
        const QString cosa = uno(u"A B C A B C fuori cliente cliente listino azienda pagamento pagamento metodo metodo "
                                 "sconto importo costo salva salva copia trasforma crash"_s.split(u' '));
        // Sending needs a saved order, and is left out where a sent one is locked, as the rest of
        // the walk could then change nothing.
        const bool isInviabile = !P::isOrdineInviatoBloccato && m_ordine->isSalvato();
        // Built at each call, because the methods depend on the current list and sending on the
        // state of the order.
        const QHash<QString, QStringList> quali{
            {u"fuori"_s, {u"0"_s, u"1"_s, u"2"_s}},
            {u"cliente"_s, CLIENTI},
            {u"listino"_s, LISTINI},
            {u"azienda"_s, AZIENDE},
            {u"pagamento"_s, PAGAMENTI},
            {u"metodo"_s, getMetodi()},
            {u"sconto"_s, {u"7"_s, u"5"_s, u"0"_s}},
            {u"importo"_s, {u"3"_s, u"0"_s}},
            {u"costo"_s, {u"4,5"_s, u"2"_s}},
            {u"salva"_s, {u"B"_s, u"C"_s, isInviabile ? u"I"_s : u"C"_s}},
        };
        // 0 to 6 pieces. For the free ones 0 to 4 is drawn and lowered by 2, but not below 0, so
        // three draws out of five give none.
        if (MERCE.contains(cosa))
            return u"%1 %2+%3"_s.arg(cosa, QString::number(caso(7)), QString::number(std::max(0, caso(5) - 2)));
        // Half of the typed costs are passed over, since a typed cost holds from then on and would
        // hide those of methods and rules.
        if (quali.contains(cosa))
            return cosa == u"costo" && caso(2) == 0 ? QString() : cosa + u' ' + uno(quali[cosa]);
        // A transformation is tried only if nothing refuses the order and its amounts, as
        // trasforma() fails on any message but the one of success.
        const bool isTrasformabile = Ordini::isTrasformabile() && m_ordine->isOrdineSalvabile().isEmpty()
                                     && m_vista->getScheda()->controllaImporti().isEmpty();
        const bool isPossibile = cosa == u"crash" || (cosa == u"copia" && m_ordine->isSalvato())
                                 || (cosa == u"trasforma" && isTrasformabile);
        return isPossibile ? cosa : QString();
    }

private Q_SLOTS:
    void theLatestChoiceCounts_data()
    {
        QTest::addColumn<QString>("impostazioni"); // $ stands for GESTORE_SCONTO_RIGA, & for SPEDIZIONE_GESTORE
        QTest::addColumn<QString>("passi"); // "=" is the total with VAT that the form then shows
        const auto caso = [](const char *nome, const QString &impostazioni, const char *passi) {
            QTest::newRow(nome) << impostazioni << QString::fromLatin1(passi);
        };
        // Settings are joined as plain text, so a part that others follow ends with a blank.
        const QString sconti = u"SCONTI_PAGAMENTO=1 "_s, nascosti = sconti + u"SCONTO_PERCENTUALE=0"_s;
        caso("a payment without a discount", nascosti, "cliente Anna, B 10, = 1159,00, pagamento BO, = 1220,00");
        caso("only the customer's own", nascosti,
             "cliente Anna, B 10, pagamento CO, = 1220,00, pagamento AN, = 1159,00");
        caso("a customer without a payment", sconti, "cliente Anna, B 10, cliente Carla, = 1220,00");
        caso("a text takes away what the payment gave", sconti + u"PAGAMENTI_TESTO_LIBERO=1"_s,
             "cliente Anna, B 10, pagamento domani, = 1220,00, sconto 7, pagamento dopodomani, = 1134,60");
        caso("a typed percentage outlasts the saved record", sconti,
             "cliente Anna, B 10, sconto 7, cliente Anna, = 1134,60, salva B, copia, = 1134,60");
        caso("a payment that a copy lacked", u"PagamentiAbilitati=0"_s,
             "cliente Anna, B 10, salva C, imposta PagamentiAbilitati=1 SCONTI_PAGAMENTO=1, copia, = 1159,00");

        caso("a percentage that nobody sees, in an older database's draft", nascosti,
             "cliente Anna, B 10, antico, = 1159,00, cliente Carla, = 1220,00");
        caso("also under a text", nascosti + u" PAGAMENTI_TESTO_LIBERO=1"_s,
             "cliente Anna, B 10, antico, pagamento domani, = 1220,00");

        // The rule gives 10 for orders only: B at 100 is 122,00 as a quote and 134,20 once
        // transformed. With the method's 8 it stays at 131,76 and with a typed 5 at 128,10.
        const QString spese = u"&=&_IMPORTO &_IMPORTO_VALORE_0=0=10 &_IMPORTO_TIPIDOC=OR "_s;
        const QString listino = u"$=$_LISTINO "_s;
        caso("an order has shipping costs that its quote had not", spese,
             "cliente Anna, B 1, salva C, trasforma, = 134,20");
        caso("but keeps the cost that it had from its method", spese,
             "cliente Anna, B 1, metodo TUTTI, salva C, trasforma, = 131,76, salva C, = 131,76");
        caso("or from its user", spese, "cliente Anna, B 1, costo 5, salva C, trasforma, = 128,10");
        caso("and no others", listino,
             "cliente Anna, B 1, salva C, imposta GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=50, trasforma, = 122,00");
        caso("nor has one that is locked", spese, "cliente Anna, B 1, salva C, salva I, trasforma, = 122,00");
        // 100 and 10 for shipping less 20 leaves 90, with 22 % VAT 109,80. At the new rate of 10
        // the discount would take off 22,00 instead of 24,40.
        caso("its discount keeps the rate at which it was accepted", spese,
             "cliente Anna, B 1, importo 20, salva C, imposta AliquotaIVA=10, trasforma, = 109,80");
        // The completed order keeps its 122,00 under the new rule until something in it is
        // changed. Then the 50 % counts: 50 less 1 is 49, with VAT 59,78.
        caso("a completed order after a crash", listino,
             "B 1, salva C, imposta GESTORE_SCONTO_RIGA_LISTINO_VALORI=0=50, crash, = 122,00, importo 1, = 59,78");

        const QString canvass = u"$=$_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_DATI="_s;
        caso("a completed order that a promotion refuses",
             canvass + uR"([{"categorie":"Y","pezzi_minimo":5,"errore":"NON_SI_PUO"}])"_s,
             "cliente Anna, B 1, salva C, rifiutato , B 5, rifiutato NON_SI_PUO, crash, rifiutato NON_SI_PUO, B 4, "
             "rifiutato ");
        // Only the VAT on a free piece is paid: 22 % of 50 is 11,00, and for Bruno 4 % of 40 is
        // 1,60. With a type that has a rate of 10 it is 5,00 and 4,00, whoever the customer is.
        caso("free goods", u"OMAGGI_ALIQUOTA_PADRE=1"_s, "cliente Anna, A 0+1, = 11,00, cliente Bruno, = 1,60");
        caso("free goods of a type that has its rate", uR"(OMAGGI_TIPI=[{"cod":"T","des":"T","iva":10,"def":1}])"_s,
             "cliente Anna, A 0+1, = 5,00, cliente Bruno, = 4,00");
        // A has 20 and B has 5, and the 20 holds for both lines: 150 becomes 120, with VAT 146,40.
        caso("the lowest code's percentage", u"$=$_CAMPO $_CAMPO=1"_s, "B 1, A 1, = 146,40, salva B, = 146,40");
        caso("goods from outside the catalogue", {},
             "fuori 1, = 61,00, cliente Bruno, = 52,00, fuori 2, = 104,00, salva C, = 104,00, cliente Anna, = 122,00");

        // 106 with UNO gives 129,32. In L2 only the 80 for B remains, and back in L1 it is 100
        // without the method.
        caso("a method that the list lacks", {},
             "cliente Anna, B 1, metodo UNO, = 129,32, listino L2, = 97,60, listino L1, = 122,00");
        caso("or has at another cost", {}, "cliente Anna, B 1, metodo VARIO, = 135,42, listino L2, = 114,68");
        caso("but a typed one", u"SPEDIZIONI_TESTO_LIBERO=1"_s, "B 1, metodo UNO, costo 6, listino L2, = 104,92");
        const QString gratis = canvass + uR"([{"categorie":"X","pezzi_minimo":4,"trasporto":0}] )"_s;
        // Four pieces of A make 200 with nothing for shipping. With one piece the 8 of TUTTI is
        // due again: 58, with VAT 70,76.
        caso("free shipping ends, and the method's cost is back", gratis,
             "metodo TUTTI, A 4, = 244,00, salva B, A 1, = 70,76");
        caso("or the typed one", gratis, "costo 5, A 4, = 244,00, salva C, crash, copia, A 1, = 67,10");
        caso("or the rule's", gratis + u"&=&_IMPORTO &_IMPORTO_VALORE_0=0=10"_s,
             "A 1, = 73,20, A 4, = 244,00, A 1, = 73,20");
    }
    void theLatestChoiceCounts()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, passi);
        // Replaced everywhere in the settings, so none of them may contain either sign for itself.
        // The steps aren't expanded and need full names after "imposta".
        prepara(impostazioni.replace(u'$', u"GESTORE_SCONTO_RIGA"_s).replace(u'&', u"SPEDIZIONE_GESTORE"_s));
        for (const QString &passo : passi.split(u", "_s)) {
            // A comparison that fails in fai() returns from there alone. Without this question the
            // following steps would run on, and the message wouldn't name the step.
            fai(passo);
            if (QTest::currentTestFailed())
                QFAIL(qPrintable(passo));
        }
    }

    void theTotalFollowsFromTheChoicesThatHold()
    {
        // More of them, and others, are for whoever changes the totals. What fails is a row for the table above.
        const int ordini = std::max(8, qEnvironmentVariableIntValue("ORDINI"));
        // Unset variables read as 0, so by default the seeds 0 to 7 run. The first seed can be
        // chosen to repeat a walk that failed.
        const int primo = qEnvironmentVariableIntValue("PRIMO_ORDINE");
        for (int seme = primo; seme < primo + ordini; ++seme) {
            // Seeded before the settings are drawn, as they use the same numbers as the steps.
            m_caso.seed(quint32(seme));
            m_scelte = {};
            const QString impostazioni = getImpostazioni();
            prepara(impostazioni);
            // The seed and the settings lead the list, so a failure message has all that is needed
            // to repeat the walk.
            QStringList passi{u"%1: %2"_s.arg(QString::number(seme), impostazioni)};
            for (int i = 0; i < 30; ++i) {
                const QString passo = getPasso();
                // A turn that yields no step still counts, so a walk has at most 30 steps. The
                // percentage can't be typed where its field isn't shown.
                if (passo.isEmpty() || (passo.startsWith(u"sconto") && !campo(C::SCONTO_PERCENTUALE).isPresente()))
                    continue;
                // Noted before it is done, so the last step in a failure message is the one that
                // failed.
                passi += passo;
                // With Anna's AN the field already shows 5, and typing 5 would change nothing: the
                // discount would still belong to the payment and go with it, while segui() counts
                // it as typed.
                if (passo.startsWith(u"sconto"))
                    fai(u"sconto 1"_s); // also the one that is there is then a typed one
                fai(passo);
                segui(passo);
                controllaMostrato();
                if (QTest::currentTestFailed())
                    QFAIL(qPrintable(passi.join(u", "_s)));
            }
            // Kept as text, because rifai() deletes this order and opens another form.
            const QString totale = mostrato("totIvato");
            rifai();
            if (mostrato("totIvato") != totale)
                QFAIL(qPrintable(u"%1 for %2\n%3"_s.arg(totale, mostrato("totIvato"), passi.join(u", "_s))));
        }
    }
};

// Q_OBJECT is used in a .cpp here, so the moc output has to be included after the complete class.
PROVA(PercorsiOrdineTest);
#include "PercorsiOrdineTest.moc"
