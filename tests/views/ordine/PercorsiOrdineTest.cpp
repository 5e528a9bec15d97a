#include "BancoOrdine.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/AntiCRASH.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/ordine/CampiOrdine.h"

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
    static inline const QStringList AZIENDE{u"X"_s, u"Y"_s};
    static inline const QStringList MERCE{u"A"_s, u"B"_s, u"C"_s};

    /// What holds of all that was chosen so far; empty or missing where it is left to the customer.
    struct Scelte
    {
        QString cliente, azienda, listino, pagamento, metodo;
        QString sconto, importo, costo; ///< typed
        QMap<QString, int> pezzi;
        QMap<QString, int> omaggi;
        int fuori = 0; ///< goods from outside the catalogue, at 50
        bool isOrdine = false; ///< a quote else
    };

    QRandomGenerator m_caso;
    Scelte m_scelte;
    QStringList m_passi;

    int caso(qsizetype quanti) { return int(m_caso.bounded(quint32(quanti))); }
    QString uno(const QStringList &tra) { return tra[caso(tra.size())]; }

    static std::shared_ptr<Soggetto> getCliente(const QString &nome)
    {
        return ResolverGenerico::getInstance()
            .getLista<Soggetto>(u"SELECT * FROM soggetti WHERE denominazione = ?"_s, {nome})
            .value(0);
    }

    QString getImpostazioni()
    {
        const QList<QStringList> gruppi{
            {u"SCONTI_PAGAMENTO=1"_s, u"SCONTI_PAGAMENTO=1"_s, u"SCONTI_PAGAMENTO=0"_s},
            {u"SCONTO_PERCENTUALE=1"_s, u"SCONTO_PERCENTUALE=1"_s, u"SCONTO_PERCENTUALE=0"_s},
            {u""_s, u"PAGAMENTI_RICORDA_ULTIMO=1"_s},
            {u""_s, u"PAGAMENTI_TESTO_LIBERO=1"_s, u"PAGAMENTI_ACCETTA_NON_VALIDO=0"_s},
            {u""_s, u"SPEDIZIONI_TESTO_LIBERO=1"_s, u"SPEDIZIONI_IMPOSTA_COSTO=0"_s},
            {u""_s, u"ALIQUOTA_DIFFERENZIATA_CLIENTE=0"_s},
            {u""_s, u"ORDINA_RIGHE_DESCRIZIONE=1"_s, u"ORDINA_RIGHE_TIMESTAMP=1"_s},
            {u""_s, u"ORDINI_RICALCOLO_OPZIONALE=1"_s},
            {u""_s, u"OMAGGI_ALIQUOTA_PADRE=1"_s, uR"(OMAGGI_TIPI=[{"cod":"T","des":"T","iva":10,"def":1}])"_s},
            {u""_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_IMPORTO SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=0=12 "
             "SPEDIZIONE_GESTORE_IMPORTO_VALORE_1=300=0"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_IMPORTO SPEDIZIONE_GESTORE_IMPORTO_VALORE_0=0=12 "
             "SPEDIZIONE_GESTORE_IMPORTO_TIPIDOC=OR"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_MULTIAZIENDA SPEDIZIONE_GESTORE_MULTIAZIENDA_X=0=9;200=5"_s,
             u"SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE SPEDIZIONE_GESTORE_PERCENTUALE_VALORE=10"_s},
            {u""_s, u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CAMPO GESTORE_SCONTO_RIGA_CAMPO=1"_s,
             u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=150=5;400=10"_s,
             u"GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 "
             "CANVASS_DATI=[{\"categorie\":\"X\",\"pezzi_minimo\":4,\"trasporto\":0},"
             "{\"categorie\":\"Y\",\"pezzi_minimo\":5,\"sconto\":10}]"_s},
        };
        QString impostazioni;
        for (const QStringList &gruppo : gruppi)
            impostazioni += uno(gruppo) + u' ';
        return impostazioni;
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
        metodo(u"TUTTI"_s, 8, {});
        metodo(u"UNO"_s, 6, u"L1"_s);
        metodo(u"VARIO"_s, 11, u"L1"_s);
        metodo(u"VARIO"_s, 14, u"L2"_s);
        const auto cliente = [](const QString &nome, const QString &listino, const QString &pagamento, double aliquota) {
            return OrdineProva::cliente(nome, [&](Soggetto &cliente) {
                cliente.setListino(listino);
                cliente.setPagamento(pagamento);
                cliente.setAliquota(aliquota);
                cliente.setEmail(u"a@prova.example"_s);
            });
        };
        cliente(CLIENTI[0], u"L1"_s, u"AN"_s, -1);
        const auto bruno = cliente(CLIENTI[1], u"L2"_s, u"BO"_s, 4);
        cliente(CLIENTI[2], u""_s, u""_s, -1);
        cliente(CLIENTI[3], u"L1"_s, u"a vista"_s, 10);
        for (const QString &codice : MERCE) {
            const int numero = codice[0].unicode() - u'A';
            const auto articolo = OrdineProva::articolo(codice, 40 + 10 * numero, 22, [&](Articolo &articolo) {
                articolo.setCampo1(numero == 0 ? u"X"_s : u"Y"_s);
                articolo.setNumerico1(numero == 2 ? 0 : 20 - 15 * numero);
                articolo.setDescrizione(QString::number(9 - numero)); // sorted the other way round
                articolo.setCategoria(AZIENDE[numero % 2]);
            });
            for (const int listino : {1, 2})
                esegui(u"INSERT INTO listini (id, articolo, codice, soggetto, quantita, prezzo) "
                       "VALUES (%1, %2, 'L%3', 0, 0, %4)"_s.arg(QString::number(10 * numero + listino), articolo->getId(),
                                                              QString::number(listino),
                                                              QString::number(articolo->getPrezzo() - 4 * listino)));
        }
        salvato([&](Ordine &ordine) { // his last payment
            ordine.setCliente(bruno.get());
            ordine.setAzienda(u"Y"_s);
            ordine.setTipoPagamento(u"CO"_s);
            ordine.setStato(u"C"_s);
        });
        esegui(u"DELETE FROM articoli WHERE codice = 'A' AND prezzo = 10"_s);
        Articoli::svuotaCache();
    }

    // The user's own steps

    void scegliCliente(const QString &nome)
    {
        m_vista->getScheda()->salvaCampi();
        m_vista->setCliente(getCliente(nome));
        leggiPopup();
    }
    void scegliCodice(QStringView nome, const QString &codice, const QStringList &codici)
    {
        if (campo(nome).isScelta())
            scegli(nome, int(codici.indexOf(codice)));
        else
            digita(nome, codice);
    }
    void ordina(const QString &codice, int pezzi, int omaggi)
    {
        m_vista->aggiungiArticoli();
        AggiuntaOrdine::setImageDescriptorCorrente(
            GestoreCategorie::getTessere(u"articoli.codice = ?"_s, {codice}).value(0));
        AggiuntaOrdine::modificataQuantita(0, QString::number(pezzi), QString::number(omaggi));
        const std::optional<TipoOmaggio> tipo = AggiuntaOrdine::getTipoOmaggio();
        AggiuntaOrdine::inserisciRighe({}, false, tipo ? &*tipo : nullptr);
        navigatore().popView();
    }
    void ordinaFuori(int quante)
    {
        ListaDi<RigaOrdine> righe;
        for (int i = 0; i < quante; ++i) {
            righe += OrdineProva::rigaFuoriMagazzino(u"imballo"_s, 50);
            righe.last()->setAliquotaIva(AggiuntaOrdine::getAliquotaFuoriMagazzino());
        }
        m_ordine->setRigheFuoriMagazzino(righe);
        m_ordine->ricalcola(false, false);
        m_vista->getScheda()->riempiCampi();
    }
    QStringList getMetodi() const
    {
        QStringList codici;
        for (const auto &modo : Spedizione::getSpedizioni(m_ordine->getListino()))
            codici += modo->getCodice();
        return codici;
    }
    static QStringList getPagamenti() { return {u"AN"_s, u"BO"_s, u"CO"_s}; }

    void nuovo()
    {
        Ordini::nuovoOrdine({});
        Ordini::getOrdine()->setTipoDocumento(u"PR"_s);
        apri(Ordini::getOrdine());
    }
    void conserva(const QString &stato)
    {
        m_vista->getScheda()->scegliStato(stato);
        m_vista->getScheda()->salvaCampi();
        m_ordine->salvaInterno(true);
        AntiCRASH::eliminaOrdineTemporaneo();
    }

    // What is expected

    QString getPagamentoProposto() const
    {
        if (m_scelte.cliente.isEmpty())
            return {};
        if (Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO) && m_scelte.cliente == CLIENTI[1]
            && m_scelte.azienda == AZIENDE[1])
            return u"CO"_s;
        return getCliente(m_scelte.cliente)->getPagamento();
    }
    QString getPagamento() const
    {
        return m_scelte.pagamento.isEmpty() ? getPagamentoProposto() : m_scelte.pagamento;
    }
    /// A new payment of the list replaces a typed percentage.
    void seguiPagamento(const QString &precedente)
    {
        if (P::isScontiPagamento && getPagamento() != precedente && getPagamenti().contains(getPagamento()))
            m_scelte.sconto.clear();
    }
    void seguiListino()
    {
        if (!Preferenze::getPreferenzaBoolean(D::SPEDIZIONI_TESTO_LIBERO) && !getMetodi().contains(m_scelte.metodo))
            m_scelte.metodo.clear();
    }

    void passo()
    {
        const QString precedente = getPagamento();
        const int quale = caso(18);
        const auto segna = [this](const QString &testo) { m_passi += testo; };
        if (quale <= 1) {
            const QString nome = uno(CLIENTI);
            segna(nome);
            const bool isPrimo = m_scelte.cliente.isEmpty();
            const bool isAltro = m_scelte.cliente != nome;
            scegliCliente(nome);
            m_scelte.cliente = nome;
            if (isAltro && !isPrimo && !getPagamentoProposto().isEmpty())
                m_scelte.pagamento.clear();
            m_scelte.listino.clear();
            seguiPagamento(precedente);
            seguiListino();
        } else if (quale == 2) {
            const QString listino = uno({u"L1"_s, u"L2"_s});
            segna(listino);
            scegliCodice(C::LISTINO, listino, {u"L1"_s, u"L2"_s});
            m_scelte.listino = listino;
            seguiListino();
        } else if (quale == 3) {
            const QString azienda = uno(AZIENDE);
            segna(u"azienda "_s + azienda);
            const bool isAltra = azienda != m_scelte.azienda;
            scegliCodice(C::AZIENDA, azienda, AZIENDE);
            m_scelte.azienda = azienda;
            if (isAltra && Preferenze::getPreferenzaBoolean(D::PAGAMENTI_RICORDA_ULTIMO)
                && !getPagamentoProposto().isEmpty())
                m_scelte.pagamento.clear();
            seguiPagamento(precedente);
        } else if (quale <= 5) {
            const QString pagamento = uno(getPagamenti());
            segna(pagamento);
            scegliCodice(C::PAGAMENTO, pagamento, getPagamenti());
            m_scelte.pagamento = pagamento;
            seguiPagamento(precedente);
        } else if (quale == 6 && campo(C::SCONTO_PERCENTUALE).isPresente()) {
            m_scelte.sconto = uno({u"7"_s, u"5"_s, u"0"_s});
            segna(m_scelte.sconto + u'%');
            digita(C::SCONTO_PERCENTUALE, u""_s); // also the one that is there is then a typed one
            digita(C::SCONTO_PERCENTUALE, m_scelte.sconto);
        } else if (quale == 7) {
            m_scelte.importo = uno({u"3"_s, u"0"_s});
            segna(u"-"_s + m_scelte.importo);
            digita(C::SCONTO_IMPORTO, m_scelte.importo);
        } else if (quale <= 9) {
            const QStringList metodi = getMetodi();
            m_scelte.metodo = uno(metodi);
            segna(m_scelte.metodo);
            scegliCodice(C::SPEDIZIONE, m_scelte.metodo, metodi);
        } else if (quale == 10 && caso(3) == 0) {
            m_scelte.costo = uno({u"4,5"_s, u"2"_s});
            segna(u"costo "_s + m_scelte.costo);
            digita(C::SPESE_SPEDIZIONE, m_scelte.costo);
        } else if (quale <= 12) {
            const QString codice = uno(MERCE);
            m_scelte.pezzi[codice] = caso(7);
            m_scelte.omaggi[codice] = caso(3) == 0 ? caso(3) : 0;
            segna(u"%1 %2+%3"_s.arg(codice, QString::number(m_scelte.pezzi[codice]),
                                    QString::number(m_scelte.omaggi[codice])));
            ordina(codice, m_scelte.pezzi[codice], m_scelte.omaggi[codice]);
        } else if (quale == 13) {
            m_scelte.fuori = caso(3);
            segna(u"fuori %1"_s.arg(m_scelte.fuori));
            ordinaFuori(m_scelte.fuori);
        } else if (quale == 14) {
            const QString stato = uno({u"B"_s, u"C"_s});
            segna(u"salva "_s + stato);
            conserva(stato);
            controllaSalvato();
            apri(OrdineProva::riletto(*m_ordine));
        } else if (quale == 15 && m_ordine->isSalvato()) {
            segna(u"copia"_s);
            const QString originale = m_ordine->getId();
            Ordini::getDuplicaOrdine(*m_ordine);
            esegui(u"DELETE FROM ordini WHERE id = %1"_s.arg(originale)); // it would be the customer's last order
            apri(Ordini::getOrdine());
        } else if (quale == 16 && m_ordine->isSalvato() && !m_scelte.isOrdine) {
            segna(u"trasforma"_s);
            m_vista->getScheda()->salvaCampi();
            Ordini::trasforma();
            m_vista->getScheda()->riapri();
            m_scelte.isOrdine = true;
            controllaSalvato();
        } else if (quale == 17) {
            segna(u"crash"_s);
            const QString prima = mostrato("totIvato");
            m_vista->getScheda()->annota();
            AntiCRASH::dopoAggiuntaRiga();
            Ordini::setOrdine(nullptr);
            QVERIFY(AntiCRASH::getOrdineTemporaneo());
            apri(Ordini::getOrdine());
            QCOMPARE(mostrato("totIvato"), prima);
        }
    }

    QString getStoria() const { return m_passi.join(u", "_s); }

    /// What the database has is what the form shows, and the company hears the same.
    void controllaSalvato() const
    {
        const std::shared_ptr<Ordine> letto = OrdineProva::riletto(*m_ordine);
        pugi::xml_document documento;
        const double inviato = HelperXML::getNumber(letto->toXMLCompleto(documento), "toi");
        for (const double totale : {letto->getCacheTotaleIvato(), letto->getTotaleIvato(), inviato})
            QCOMPARE(HelperNumber::rappresentaTotale(totale), mostrato("totIvato"));
    }
    void controllaMostrato() const
    {
        QCOMPARE(mostrato("totIvato"), HelperNumber::rappresentaTotale(m_ordine->getTotaleIvato()));
        QCOMPARE(HelperNumber::parse(campo(C::SCONTO_PERCENTUALE).getValore()), m_ordine->getScontoPercentuale());
        QCOMPARE(HelperNumber::parse(campo(C::SPESE_SPEDIZIONE).getValore()), m_ordine->getSpeseSpedizione());
        QCOMPARE(campo(C::PAGAMENTO).getValore(), m_ordine->getTipoPagamento());
        QCOMPARE(campo(C::SPEDIZIONE).getValore(), m_ordine->getSpedizione());
    }

    /// The same choices once more, each after those that it replaces something of.
    void rifai()
    {
        nuovo();
        if (m_scelte.isOrdine)
            m_ordine->setTipoDocumento(u"OR"_s);
        if (!m_scelte.azienda.isEmpty())
            scegliCodice(C::AZIENDA, m_scelte.azienda, AZIENDE);
        for (const QString &codice : MERCE) {
            if (m_scelte.pezzi[codice] != 0 || m_scelte.omaggi[codice] != 0)
                ordina(codice, m_scelte.pezzi[codice], m_scelte.omaggi[codice]);
        }
        if (m_scelte.fuori > 0)
            ordinaFuori(m_scelte.fuori);
        if (!m_scelte.cliente.isEmpty())
            scegliCliente(m_scelte.cliente);
        if (!m_scelte.listino.isEmpty())
            scegliCodice(C::LISTINO, m_scelte.listino, {u"L1"_s, u"L2"_s});
        if (!m_scelte.metodo.isEmpty())
            scegliCodice(C::SPEDIZIONE, m_scelte.metodo, getMetodi());
        if (!m_scelte.costo.isEmpty())
            digita(C::SPESE_SPEDIZIONE, m_scelte.costo);
        if (!m_scelte.pagamento.isEmpty())
            scegliCodice(C::PAGAMENTO, m_scelte.pagamento, getPagamenti());
        if (!m_scelte.sconto.isEmpty())
            digita(C::SCONTO_PERCENTUALE, m_scelte.sconto);
        if (!m_scelte.importo.isEmpty())
            digita(C::SCONTO_IMPORTO, m_scelte.importo);
    }

private Q_SLOTS:
    void theTotalFollowsFromTheChoicesThatHold()
    {
        const int primo = qEnvironmentVariableIntValue("ZELVO_SEME");
        const int quanti = std::max(20, qEnvironmentVariableIntValue("ZELVO_GIRI"));
        for (int seme = primo; seme < primo + quanti; ++seme) {
            m_caso.seed(quint32(seme));
            m_scelte = {};
            prepara();
            const QString impostazioni = getImpostazioni();
            m_passi = {u"%1: %2"_s.arg(QString::number(seme), impostazioni)};
            imposta(u"PagamentiAbilitati=1 SpedizioniAbilitate=1 SpeseSpedizioneAbilitate=1 TIPI_DOCUMENTO_ABILITA=1 "
                    "MULTIAZIENDA_ABILITATO=1 MULTIAZIENDA_OBBLIGATORIO=0 ORDINI_TRASFORMA=PR,OR OMAGGI_ABILITATI=1 "
                    "OMAGGI_GESTIONE_NUOVA=1 ANTICRASH_TIMER=600000 %1=1 "_s.arg(D::LISTINI_ABILITATI.toString())
                    + impostazioni);
            preparaCatalogo();
            nuovo();
            for (int i = 0; i < 14; ++i) {
                passo();
                controllaMostrato();
                if (QTest::currentTestFailed())
                    QFAIL(qPrintable(getStoria()));
            }
            const QString totale = mostrato("totIvato");
            rifai();
            if (mostrato("totIvato") != totale)
                QFAIL(qPrintable(u"%1 for %2\n%3"_s.arg(totale, mostrato("totIvato"), getStoria())));
        }
    }
};

PROVA(PercorsiOrdineTest);
#include "PercorsiOrdineTest.moc"
