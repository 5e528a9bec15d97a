#include "common/NumeroDigitato.h"
#include "control/clienti/CampoCliente.h"
#include "control/clienti/Clienti.h"
#include "views/clienti/AzioniCliente.h"
#include "views/clienti/ClienteView.h"
#include "views/clienti/PopupNuovaSede.h"
#include "views/clienti/SediAggiuntiveView.h"
#include "views/common/TentaGui.h"
#include "views/ordine/BancoOrdine.h"
#include "views/ordine/CampiOrdine.h"
#include "views/ordine/PopupDatiMancanti.h"

#include <QSet>

using namespace Qt::StringLiterals;
using C = CampiOrdine;

/// What is typed into a form is what is stored, or a message says why not, whatever way the user leaves the form.
class DigitatoTest : public BancoOrdine
{
    Q_OBJECT

    enum Forma { ORDINE, CLIENTE, SEDE, DATI };
    struct Caso
    {
        Forma forma;
        QString campo;
        QString testo;
        QString tenuto; ///< null: it is refused
        int larghezza = 0; ///< why: it has more characters than that. 0: it is no number
    };

    /// Every field of the forms in which a user can type.
    static QList<Caso> getCasi()
    {
        QList<Caso> casi{
            {ORDINE, C::SCONTO_PERCENTUALE, u"10+5%"_s, u"14.5"_s},
            {ORDINE, C::SCONTO_PERCENTUALE, u"33,333"_s, u"33.333"_s},
            {ORDINE, C::SCONTO_PERCENTUALE, u"10+5 euro"_s, {}},
            {ORDINE, C::SCONTO_PERCENTUALE, u"20000680"_s, {}}, // from a scanner
            {ORDINE, C::SCONTO_IMPORTO, u"12,5"_s, u"12.5"_s},
            {ORDINE, C::SCONTO_IMPORTO, u"1.000"_s, {}},
            {ORDINE, C::SCONTO_IMPORTO, u"1,250"_s, {}},
            {ORDINE, C::SPESE_PAGAMENTO, u"3,20"_s, u"3.2"_s},
            {ORDINE, C::SPESE_PAGAMENTO, u"1.000"_s, {}},
            {ORDINE, C::SPESE_SPEDIZIONE, u"1250"_s, u"1250"_s},
            {ORDINE, C::SPESE_SPEDIZIONE, u"1.250,00"_s, {}},
            {ORDINE, C::ACCONTO, u"1250,5"_s, u"1250.5"_s},
            {ORDINE, C::ACCONTO, u"1.250,50"_s, {}},
            {ORDINE, C::SCONTO_PREDEFINITO, u"10+5"_s, u"10+5"_s},
            {ORDINE, C::SCONTO_PREDEFINITO, u"10%"_s, u"10%"_s},
            {ORDINE, C::SCONTO_PREDEFINITO, u"10/5"_s, {}},
            {ORDINE, C::SCONTO_PREDEFINITO, u"10 %"_s, {}},
            {ORDINE, C::NUMERO, u"77"_s, u"77"_s},
            {ORDINE, C::NUMERO, u"1.000"_s, {}},
            {ORDINE, C::NUMERO, u"1,000"_s, {}},
            {CLIENTE, u"sconto"_s, u"10+5"_s, u"10+5"_s},
            {CLIENTE, u"sconto"_s, u"10%"_s, u"10"_s},
            {CLIENTE, u"sconto"_s, u"10/5"_s, {}},
            {CLIENTE, u"sconto"_s, u"10 %"_s, {}},
            {CLIENTE, u"fido"_s, u"1500,5"_s, u"1500.5"_s},
            {CLIENTE, u"fido"_s, u"mille"_s, {}},
            {CLIENTE, u"fido"_s, u"1,000"_s, {}},
            {CLIENTE, u"intervallo"_s, u"7"_s, u"7"_s},
            {CLIENTE, u"intervallo"_s, u"1.000"_s, {}},
            {CLIENTE, u"intervallo"_s, u"30 giorni"_s, {}},
        };
        for (const Chiave campo : {C::PAGAMENTO, C::SPEDIZIONE, C::LUOGO_CONSEGNA, C::NOTA})
            casi += {ORDINE, campo, u"domani, 1.250,00"_s, u"domani, 1.250,00"_s};
        for (int libero = 1; libero <= C::CAMPI_LIBERI; ++libero)
            casi += {ORDINE, C::CAMPO_ + libero, u" 1.000 "_s, u" 1.000 "_s};

        const auto largo = [&casi](Forma forma, const QString &campo, int larghezza) {
            const QString testo(larghezza, u'x');
            casi += {forma, campo, testo, testo};
            casi += {forma, campo, testo + u'y', {}, larghezza};
        };
        const auto aPezzi = [&casi](Forma forma, const QString &campo, int larghezza) { // blanks don't count
            const QString testo(larghezza - 2, u'x');
            casi += {forma, campo, u"A "_s + testo + u" 1 "_s, u'A' + testo + u'1'};
            casi += {forma, campo, u"A "_s + testo + u" 12"_s, {}, larghezza};
        };
        for (const char *campo : {"denominazione", "indirizzo", "comune"}) {
            largo(CLIENTE, QString::fromLatin1(campo), 255);
            largo(SEDE, QString::fromLatin1(campo), 255);
        }
        for (const char *campo : {"nazione", "banca", "campo1", "campo2", "campo3"})
            largo(CLIENTE, QString::fromLatin1(campo), 255);
        for (const char *campo : {"provincia", "telefono", "cellulare", "fax", "pec", "codicefattura", "pagamento",
                                  "listino", "iban", "chiusura", "gruppo"})
            largo(CLIENTE, QString::fromLatin1(campo), 50);
        largo(CLIENTE, u"email"_s, 300);
        largo(CLIENTE, u"note"_s, 2000);
        largo(SEDE, u"provincia"_s, 50);
        largo(DATI, T::CLIENTI_TELEFONO, 50);
        largo(DATI, T::PEC, 50);
        aPezzi(CLIENTE, u"partitaiva"_s, 13);
        aPezzi(CLIENTE, u"codicefiscale"_s, 16);
        aPezzi(CLIENTE, u"cap"_s, 5);
        aPezzi(SEDE, u"cap"_s, 5);
        aPezzi(DATI, T::CLIENTI_PARTITAIVA, 13);
        aPezzi(DATI, T::CLIENTI_CODICEFISCALE, 16);
        aPezzi(DATI, T::CLIENTI_CAP, 5);
        return casi;
    }

    static void aggiungi(Forma forma)
    {
        QTest::addColumn<QString>("campo");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("tenuto");
        QTest::addColumn<int>("larghezza");
        for (const Caso &caso : getCasi()) {
            if (caso.forma == forma)
                QTest::addRow("%s: %s", qPrintable(caso.campo), qPrintable(caso.testo.right(20)))
                    << caso.campo << caso.testo << caso.tenuto << caso.larghezza;
        }
    }
    static QString getRifiuto(const QString &etichetta)
    {
        QFETCH(int, larghezza);
        return larghezza ? u"%1: al massimo %2 caratteri"_s.arg(etichetta).arg(larghezza)
                         : NumeroDigitato::getRifiuto(etichetta);
    }
    static QStringList getDigitabili(const Modulo &modulo)
    {
        QStringList nomi;
        for (const QObject *voce : modulo.getCampi()) {
            const auto *campo = static_cast<const CampoModulo *>(voce);
            const Chiave pagina = campo->getVoce().genere.pagina;
            if (campo->isScrivibile() && (pagina == GenereCampo::TESTO.pagina || pagina == GenereCampo::NOTA.pagina))
                nomi += campo->getNome();
        }
        return nomi;
    }

    struct Via
    {
        QString nome;
        std::function<void()> vai;
        bool isControllata = false; ///< it refuses at once; the others leave the text to be mended later
    };
    QList<Via> getVie() const
    {
        const auto premi = [this](QStringView tasto) { return [=, this] { m_vista->agisci(tasto.toString()); }; };
        return {
            {u"articles"_s, [this] { agliArticoliERitorno(); }},
            {u"another customer"_s,
             [this] {
                 campo(C::CLIENTE).scegli(nullptr);
                 m_vista->setCliente(OrdineProva::cliente(u"Neri"_s));
             }},
            {u"another type"_s, [this] { scegli(C::TIPO_DOCUMENTO, 1); }},
            {u"goods from outside"_s,
             [this] {
                 m_vista->agisci(u"fuorimagazzino"_s);
                 QCOMPARE(schermata(), u"fuoriMagazzinoView"_s);
                 navigatore().popView();
             }},
            {u"crash copy"_s, [this] { m_vista->getScheda()->annota(); }},
            {u"preview"_s, premi(u"anteprima"), true},
            {u"print"_s, premi(u"stampa"), true},
            {u"quote"_s, premi(u"preventivo"), true},
            {u"signature"_s, premi(u"btnFirma"), true},
            {u"all lines"_s, [this] { campo(C::SOSTITUISCI_SCONTO).agisci(); }, true},
            {u"back"_s,
             [] {
                 navigatore().indietro();
                 rispondi(M::m(T::ORDINE_VUOI_SALVARE_DOCUMENTO), true);
             },
             true},
            {u"save"_s, [this] { m_vista->salvaHandler(); }, true},
        };
    }
    static void preparaOrdine()
    {
        imposta(u"TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Ordine|PR,Preventivo PagamentiAbilitati=1 "
                "PAGAMENTI_TESTO_LIBERO=1 SpedizioniAbilitate=1 SPEDIZIONI_TESTO_LIBERO=1 SpeseSpedizioneAbilitate=1 "
                "ACCONTO_DURANTE_ORDINE=1 ORDINE_SCONTO_PREDEFINITO_VISIBILE=1 "
                "ORDINE_SCONTO_PREDEFINITO_MODIFICABILE=1 FUORI_MAGAZZINO=1 ORDINE_STAMPA=1 INVIA_PREVENTIVO=1 "
                "INVIA_PREVENTIVO_CHIEDI_MAIL=1 ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO1=0 "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO2=0 ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO3=0 "
                "ORDINE_CAMPO_DISABILITATO_ORDINE_CAMPO4=0 ANTICRASH_TIMER=600000"_s);
    }

    static inline const QString ID_CLIENTE = u"1"_s;
    static constexpr auto SALVA = [](ClienteView &vista) { QMetaObject::invokeMethod(&vista, "salva"); };
    static constexpr auto TORNA_E_SALVA = [](ClienteView &vista) {
        vista.mostrata();
        SALVA(vista);
    };
    static constexpr auto ORDINA = [](ClienteView &vista) {
        tentaGui(&vista, [&vista] { vista.agisci(AzioniCliente::ORDINE); });
    };
    std::unique_ptr<ClienteView> apriCliente(Chiave modalita)
    {
        Ordini::setOrdine(nullptr);
        Modalita::setModalita(modalita.toString());
        imposta(u"FIDO_ABILITATO=1 GIRO_VISITE_ABILITATO=1 CLIENTI_GRUPPO_MODIFICABILE=1 ListiniAbilitati=1 "
                "PAGAMENTI_TESTO_LIBERO=1 ORDINE_NUOVO_SALVA_CLIENTE=1 LIMITA_CAMPI_DATABASE=1 "
                "LANG_0=CLIENTE_CAMPO1=Uno LANG_1=CLIENTE_CAMPO2=Due LANG_2=CLIENTE_CAMPO3=Tre"_s);
        const auto dati = std::make_shared<NavigatorData>();
        esegui(u"DELETE FROM soggetti"_s);
        // Where he orders for himself, this is his own record.
        OrdineProva::cliente(u"Rossi"_s, [](Soggetto &cliente) { cliente.setIdProposto(ID_CLIENTE); });
        dati->set(NavigatorData::ID_CLIENTE, ID_CLIENTE);
        auto vista = std::make_unique<ClienteView>();
        vista->setData(dati);
        vista->inizializza();
        vista->mostrata();
        return vista;
    }

private Q_SLOTS:
    void init() { prepara(); }

    void everyFieldHasItsCases()
    {
        QMap<Forma, QSet<QString>> provati;
        for (const Caso &caso : getCasi())
            provati[caso.forma] += caso.campo;
        const auto senza = [&provati](Forma forma, const Modulo &modulo) {
            QStringList nomi = getDigitabili(modulo);
            nomi.removeIf([&](const QString &nome) { return provati[forma].contains(nome); });
            return nomi;
        };
        preparaOrdine();
        apri(daCento());
        QCOMPARE(senza(ORDINE, *m_vista->getScheda()->getModulo()), QStringList());
        const auto cliente = apriCliente(Modalita::MODALITA_AGENTE);
        QCOMPARE(senza(CLIENTE, *cliente->getScheda()) + senza(CLIENTE, *cliente->getVisite()), QStringList());
        QCOMPARE(senza(SEDE, *PopupNuovaSede(nullptr, {}).getModulo()), QStringList());
    }

    void anOrder_data() { aggiungi(ORDINE); }
    void anOrder()
    {
        QFETCH(QString, campo);
        QFETCH(QString, testo);
        QFETCH(QString, tenuto);
        preparaOrdine();
        for (const Via &via : getVie()) {
            if (campo == C::SCONTO_PREDEFINITO && !tenuto.isNull() && via.nome == u"another customer")
                continue; // who brings his own
            esegui(u"DELETE FROM ordini"_s); // or its number is taken
            apri(daCento());
            const auto getValore = [&] { return this->campo(campo).getVoce().valore.leggi(*m_ordine); };
            const QString prima = getValore();
            const QString rifiuto = getRifiuto(this->campo(campo).getEtichetta());
            this->campo(campo).setTesto(testo);
            via.vai();
            const QStringList detti = leggiPopup();
            if (!tenuto.isNull()) {
                QVERIFY2(getValore() == tenuto, qPrintable(via.nome + u' ' + getValore()));
                continue;
            }
            QVERIFY2(detti.contains(rifiuto) == via.isControllata, qPrintable(via.nome));
            QVERIFY2(getValore() == prima && this->campo(campo).getTesto() == testo, qPrintable(via.nome));
            m_vista->salvaHandler();
            QCOMPARE(leggiPopup(), QStringList{rifiuto});
            QCOMPARE(contaRighe(u"ordini"_s), 0U);
            digita(campo, u"5"_s);
            QCOMPARE(getValore(), u"5"_s);
        }
    }

    void aCustomer_data() { aggiungi(CLIENTE); }
    void aCustomer()
    {
        QFETCH(QString, campo);
        QFETCH(QString, testo);
        QFETCH(QString, tenuto);
        const std::pair<Chiave, void (*)(ClienteView &)> vie[] = {{Modalita::MODALITA_AGENTE, SALVA},
                                                                  {Modalita::MODALITA_AGENTE, TORNA_E_SALVA},
                                                                  {Modalita::MODALITA_AGENTE, ORDINA},
                                                                  {Modalita::MODALITA_CLIENTE, SALVA}};
        for (const auto &[modalita, lascia] : vie) {
            const auto vista = apriCliente(modalita);
            const QList<const Modulo *> moduli{vista->getScheda(), vista->getVisite()};
            const auto suo = std::ranges::find_if(
                moduli, [&](const Modulo *modulo) { return modulo && getDigitabili(*modulo).contains(campo); });
            if (suo == moduli.end()) // the company decides on it
                continue;
            CampoModulo &digitato = (*suo)->getCampo(campo);
            const QString prima = digitato.getValore();
            digitato.setTesto(testo);
            lascia(*vista);
            const QStringList rifiuti =
                tenuto.isNull() ? QStringList{getRifiuto(digitato.getEtichetta())} : QStringList();
            QCOMPARE(leggiPopup(), rifiuti);
            QCOMPARE(digitato.getTesto(), testo);
            QCOMPARE(digitato.getVoce().valore.leggi(*Clienti::getFromId(ID_CLIENTE)),
                     tenuto.isNull() ? prima : tenuto);
        }
    }

    void aBranch_data() { aggiungi(SEDE); }
    void aBranch()
    {
        QFETCH(QString, campo);
        QFETCH(QString, testo);
        QFETCH(QString, tenuto);
        SediAggiuntiveView vista;
        const auto dati = std::make_shared<NavigatorData>();
        const std::shared_ptr<Soggetto> cliente = OrdineProva::cliente();
        dati->set(NavigatorData::CLIENTE, cliente);
        vista.setData(dati);
        vista.inizializza();
        vista.apriNuovaSede();
        QPointer sede = popup<PopupNuovaSede>();
        for (const QString &nome : {u"indirizzo"_s, u"comune"_s})
            sede->getModulo()->getCampo(nome).setTesto(u"Roma"_s);
        sede->getModulo()->getCampo(campo).setTesto(testo);
        sede->close();
        QTRY_VERIFY(!sede);

        vista.apriNuovaSede(); // he finds what he had typed
        sede = popup<PopupNuovaSede>();
        CampoModulo &digitato = sede->getModulo()->getCampo(campo);
        QCOMPARE(digitato.getTesto(), testo);
        const QString rifiuto = getRifiuto(digitato.getEtichetta());
        QVERIFY(QMetaObject::invokeMethod(sede, "aggiungi"));
        const ListaDi<Soggetto> sedi = Clienti::getSedi(*cliente);
        if (tenuto.isNull()) {
            QCOMPARE(leggiPopup().first(), rifiuto);
            QCOMPARE(sedi.size(), 0);
        } else {
            QCOMPARE(digitato.getVoce().valore.leggi(*sedi.value(0)), tenuto);
            QTRY_VERIFY(!sede);
            vista.apriNuovaSede();
            QCOMPARE(popup<PopupNuovaSede>()->getModulo()->getCampo(campo).getTesto(), u""_s);
        }
    }

    void whatTheCustomerLacks_data() { aggiungi(DATI); }
    void whatTheCustomerLacks()
    {
        QFETCH(QString, campo);
        QFETCH(QString, testo);
        QFETCH(QString, tenuto);
        imposta(u"CLIENTE_CAMPO_CONSIGLIATO_%1=1"_s.arg(campo)
                + uR"( DATI_MANCANTI_CRITERI=[{"codice":"ALTRO","label":"Altro"}])"_s);
        apri(daCento());
        m_vista->salvaHandler();
        const QPointer dati = popup<PopupDatiMancanti>();
        QCOMPARE(dati->getCampi().size(), 2);
        dati->getCampi().first()->setProperty("testo", testo);
        dati->getCampi().last()->setProperty("testo", QString(300, u'x')); // a question of the company's
        QVERIFY(QMetaObject::invokeMethod(dati, "avanti"));
        QCOMPARE(dati->isChiuso(), !tenuto.isNull());
        const QString primo = leggiPopup().value(0);
        if (tenuto.isNull())
            QCOMPARE(primo, getRifiuto(M::m(campo)));
        const std::shared_ptr<Soggetto> cliente = Clienti::getFromId(m_ordine->getIdCliente());
        QCOMPARE(CampoCliente::getValore(*cliente, campo), tenuto.isNull() ? u""_s : tenuto);
    }
};

PROVA(DigitatoTest);
#include "DigitatoTest.moc"
