#include "Prova.h"

#include "common/Ganci.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using S = PreferenzeStatiche;
using Impostazioni = QList<std::pair<QString, QString>>;
using Campo = std::function<QVariant()>;
Q_DECLARE_METATYPE(Campo)

namespace {
constexpr auto PUBBLICO = ModalitaOperativa::Pubblico;
constexpr auto CLIENTE = ModalitaOperativa::Cliente;
constexpr auto AGENTE = ModalitaOperativa::Agente;
constexpr auto TITOLARE = ModalitaOperativa::Titolare;

void imposta(const Impostazioni &impostazioni)
{
    for (const auto &[chiave, valore] : impostazioni)
        Preferenze::setPreferenzaString(chiave, valore);
}

/// A listener for the time of a test.
class Orecchio
{
public:
    Orecchio(FaseRicarica fase, AnnuncioRicarica::Ascoltatore ascoltatore)
        : m_numero(AnnuncioRicarica::ascolta(fase, std::move(ascoltatore)))
    { }
    ~Orecchio() { AnnuncioRicarica::smetti(m_numero); }
    Q_DISABLE_COPY_MOVE(Orecchio)

private:
    int m_numero;
};
} // namespace

class PreferenzeStaticheTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        Ganci::get() = Ganci();
        Ganci::get().isApplicazioneAttiva = [](bool) { return true; };
        Preferenze::eliminaPreferenze();
        S::inizializza(S::MOTIVO_CAMBIO_ACCOUNT);
    }

    void readsEachFieldByItsRule_data()
    {
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<int>("modalita");
        QTest::addColumn<Campo>("campo");
        QTest::addColumn<QVariant>("atteso");
        const auto riga = [](const char *nome, const Impostazioni &impostazioni, ModalitaOperativa modalita,
                             const Campo &campo, const QVariant &atteso) {
            QTest::newRow(nome) << impostazioni << int(modalita) << campo << atteso;
        };
#define DI(campo) [] { return QVariant(S::campo); }
        riga("an absent flag", {}, AGENTE, DI(isLabelPrezzo), true);
        riga("an empty flag", {{D::PREZZO_VISIBILE, u""_s}}, AGENTE, DI(isLabelPrezzo), true);
        riga("a word is no flag", {{D::PREZZO_VISIBILE, u"true"_s}}, AGENTE, DI(isLabelPrezzo), false);
        riga("a stored key", {{u"AliquotaIVA"_s, u"10"_s}}, AGENTE, DI(aliquotaIvaDefault), 10.0);
        riga("another key", {{u"ALIQUOTA_IVA"_s, u"10"_s}}, AGENTE, DI(aliquotaIvaDefault), 22.0);
        riga("an unsigned drops the fraction", {{D::ALIQUOTA_IVA, u"10.5"_s}}, AGENTE, DI(aliquotaIvaDefault), 10.0);
        riga("a decimal comma", {{D::PDF_MOLTIPLICATORE_FOTO, u"9,5"_s}}, AGENTE, DI(pdfMoltiplicatoreFoto), 9.5);
        riga("a decimal point", {{D::PDF_MOLTIPLICATORE_FOTO, u"9.5"_s}}, AGENTE, DI(pdfMoltiplicatoreFoto), 9.5);
        riga("no colour", {}, AGENTE, DI(triangoloColore1), 4294967295u);
        riga("no height", {{D::VARIANTI_ALTEZZA, u"alta"_s}}, AGENTE, DI(altezzaVarianti), qQNaN());
        riga("a height", {{D::VARIANTI_ALTEZZA, u"40"_s}}, AGENTE, DI(altezzaVarianti), 40.0);
        riga("an empty text is a text", {{D::DESCRIZIONE_CATALOGO2, u""_s}}, AGENTE, DI(descrizioneCatalogo2), u""_s);
        riga("a blank by default", {}, AGENTE, DI(descrizioneCatalogo2), u" "_s);

        riga("categories of the owner", {{D::CATEGORIE_ABILITATE, u"3"_s}, {D::CATEGORIE_ABILITATE_TITOLARE, u"2,7"_s}},
             PUBBLICO, DI(categorieAbilitate), 2u);
        riga("categories in the order of the list", {{D::CATEGORIE_ABILITATE_TITOLARE, u"2,7"_s}}, AGENTE,
             DI(maxOrdinaCategorie), 2u);
        riga("more categories than there are", {{D::CATEGORIE_ABILITATE, u"4000000000"_s}}, AGENTE,
             DI(categorieAbilitate), 8u);
        riga("fewer categories than none", {{D::CATEGORIE_ABILITATE_TITOLARE, u"-1"_s}}, AGENTE, DI(categorieAbilitate),
             0u);
        riga("no category colours", {{D::CATEGORIE_COLORI, u""_s}}, AGENTE, DI(coloriCategorieArray), QStringList());
        riga("category colours", {{D::CATEGORIE_COLORI, u"a;;b"_s}}, AGENTE, DI(coloriCategorieArray),
             QStringList({u"a"_s, u""_s, u"b"_s}));

        riga("more incompatible discounts", {{D::SCONTI_INCOMPATIBILI_CUSTOM, u"AB"_s}}, AGENTE,
             DI(scontiIncompatibili), u"FACQS,ACQS,RS,AB"_s);
        riga("only its own incompatible discounts",
             {{D::SCONTI_INCOMPATIBILI, u""_s}, {D::SCONTI_INCOMPATIBILI_CUSTOM, u"AB"_s}}, AGENTE,
             DI(scontiIncompatibili), u"AB"_s);
        riga("discounts have a category", {{D::SCONTI_ABILITATI, u"1"_s}}, AGENTE, DI(isCategoriaSconti), true);

        const Impostazioni soloTitolari{{D::LISTINI_ABILITATI, u"0"_s}, {D::LISTINI_ABILITATI_TITOLARI, u"1"_s}};
        riga("price lists of the owner", soloTitolari, TITOLARE, DI(isListiniAbilitati), true);
        riga("price lists of the owner, for an agent", soloTitolari, AGENTE, DI(isListiniAbilitati), false);
        riga("locked price lists are in use", {{D::LISTINI_BLOCCATI, u"1"_s}}, AGENTE, DI(isListiniAbilitati), true);
        riga("customers don't see price lists", {{D::LISTINI_ABILITATI, u"1"_s}}, CLIENTE,
             DI(isListiniAbilitatiNascosti), true);
        riga("prices by quantity are net", {{D::LISTINI_ABILITATI, u"1"_s}}, AGENTE, DI(isListiniQuantitaNetto), true);
        riga("discounts by quantity", {{D::LISTINI_ABILITATI, u"1"_s}, {D::LISTINI_SCONTO_PER_QUANTITA, u"1"_s}},
             AGENTE, DI(isListiniQuantitaNetto), false);

        riga("customers type no price", {{D::PREZZO_MANUALE_PROIBITO, u"0"_s}}, CLIENTE, DI(isPrezzoManualeProibito),
             true);
        riga("customers force no price", {{D::PREZZO_MANUALE_DINAMICO, u"1"_s}}, CLIENTE, DI(isPrezzoManualeDinamico),
             false);
        riga("customers type no discount", {}, CLIENTE, DI(isScontoProibito), true);
        riga("customers give no discount", {{D::SCONTO_IMPORTO, u"1"_s}}, CLIENTE, DI(isScontoImporto), false);
        riga("customers send at once", {}, CLIENTE, DI(isOrdineInviaDirettamente), true);
        riga("the public has no visits", {{D::GIRO_VISITE_ABILITATO, u"1"_s}}, PUBBLICO, DI(isGiroVisite), false);
        riga("the owner has visits", {{D::GIRO_VISITE_ABILITATO, u"1"_s}}, TITOLARE, DI(isGiroVisite), true);
        riga("visits come with collections", {{D::INCASSI_ABILITATI, u"1"_s}}, AGENTE, DI(isVisiteView), true);
        riga("collections without visits", {{D::INCASSI_ABILITATI, u"1"_s}, {D::VISITE_VIEW_ABILITATO, u"0"_s}}, AGENTE,
             DI(isVisiteView), false);
        riga("the owner sees what agents see", {{D::DISPONIBILITA_MOSTRA_TITOLARE, u"0"_s}}, TITOLARE,
             DI(isMostraDisponibilitaTitolare), true);

        const Impostazioni multiazienda{
            {D::MULTIAZIENDA_ABILITATO, u"1"_s}, {D::CATEGORIA_1_DA_ARTICOLO, u"1"_s}, {D::ORDINE_APRI_SEMPRE, u"1"_s}};
        riga("several companies: categories", multiazienda, AGENTE, DI(isCategoriaDaArticolo), false);
        riga("several companies: no order at once", multiazienda, AGENTE, DI(isApriSempreOrdine), false);
        riga("an order needs its customer first", {{D::ORDINE_APRI_SEMPRE, u"1"_s}, {D::CLIENTEOBBLIGATO, u"1"_s}},
             AGENTE, DI(isApriSempreOrdine), false);

        const Impostazioni continuo{{D::RICERCA_BARCODE_CONTINUO, u"1"_s}, {D::ARTICOLI_TESTO_ESCI_CARRELLO, u"1"_s}};
        riga("scanning on: orders at once", continuo, AGENTE, DI(isAggiungiDirettamenteCarrello), true);
        riga("scanning on: keeps the text", continuo, AGENTE, DI(isTestoEsciCarrello), false);
        riga("thumbnails with the workers", {}, AGENTE, DI(isAnteprime), true);
        riga("thumbnails off", {{D::ANTEPRIME, u"0"_s}}, AGENTE, DI(isAnteprime), false);
        riga("pictures at the company's address", {{D::URLBASE, u"https://ditta.example/"_s}}, AGENTE, DI(urlImmagini),
             u"https://ditta.example/"_s);

        const Impostazioni comune{{D::DESCRIZIONE_CATALOGO1, u"[x]"_s}, {D::DESCRIZIONE_CATALOGO1PREZZO, u"[p]"_s}};
        riga("one template for the layouts", comune, AGENTE, DI(descrizioneElenco), u"[x]"_s);
        riga("the product's too", comune, AGENTE, DI(descrizioneProduct1), u"[x]"_s);
        riga("not the card's", comune, AGENTE, DI(descrizioneScheda), u"[desc]"_s);
        riga("the product's price", comune, AGENTE, DI(descrizioneProductPrezzo), u"[p]"_s);
        riga("not a related article's price", comune, AGENTE, DI(descrizioneCorrelatoPrezzo), u"[pric]"_s);
        riga("a list has its own default", {}, AGENTE, DI(descrizioneElenco), u"[code]: [desc]"_s);
        riga("orders with their state", {{D::STATO_ORDINI_ABILITATO, u"1"_s}}, AGENTE, DI(descrizioneOrdini),
             QString(D::DESCRIZIONE_ORDINI_STATO3_DEFAULT));
#undef DI
    }
    void readsEachFieldByItsRule()
    {
        QFETCH(Impostazioni, impostazioni);
        QFETCH(int, modalita);
        QFETCH(Campo, campo);
        QFETCH(QVariant, atteso);
        Ganci::get().modalita = [modalita] { return ModalitaOperativa(modalita); };
        imposta(impostazioni);
        S::inizializza(S::MOTIVO_PREFERENZA_MANUALE);
        if (atteso.typeId() == QMetaType::Double)
            QCOMPARE(campo().toDouble(), atteso.toDouble());
        else
            QCOMPARE(campo(), atteso);
    }

    void aDocumentTypeHasItsOwnSettings()
    {
        imposta({{D::VINCOLA_QUANTITA_DISPONIBILE, u"0"_s}, {D::VINCOLA_QUANTITA_DISPONIBILE + u"_DD"_s, u"1"_s}});
        S::inizializza(S::MOTIVO_TIPO_DOCUMENTO);
        QVERIFY(!S::isVincolaQuantita);
        Ganci::get().tipoDocumentoCorrente = [] { return u"DD"_s; };
        S::inizializza(S::MOTIVO_TIPO_DOCUMENTO);
        QVERIFY(S::isVincolaQuantita);
    }

    void theOldTitleWins()
    {
        imposta({{u"Orvesta Zelvo"_s, u"Ditta Rossi"_s}, {D::TITOLO_HOME_VIEW, u"Altro"_s}});
        S::inizializza();
        QCOMPARE(S::titoloHomeView, u"Ditta Rossi"_s);
        QCOMPARE(Preferenze::getPreferenzaString(D::TITOLO_HOME_VIEW), u"Ditta Rossi"_s);
    }

    void theCompanyNamesTheHome()
    {
        imposta({{u"LANG_0"_s, u"HOME_TITLE=Ditta Rossi"_s}, {u"LANG_1"_s, u"SALUTO=Da Rossi"_s}});
        S::inizializza(S::MOTIVO_SYNC);
        QCOMPARE(S::titoloHomeView, u"Ditta Rossi"_s);
        QCOMPARE(M::m(u"SALUTO"), u"Da Rossi"_s);

        // The next company has its own texts alone, also those that no language file names.
        Preferenze::eliminaPreferenze();
        S::inizializza(S::MOTIVO_CAMBIO_ACCOUNT);
        QCOMPARE(S::titoloHomeView, u"Zelvo Catalog"_s);
        QCOMPARE(M::m(u"SALUTO"), u"SALUTO"_s);
    }

    void hiddenPricesAreTheUsersChoice()
    {
        S::isNascondiPrezzo = true;
        for (uint motivo = 0; motivo <= 9; ++motivo)
            S::inizializza(motivo);
        QVERIFY(S::isNascondiPrezzo);
        imposta({{D::PREZZI_NASCONDI_AVVIO, u"0"_s}});
        S::inizializza();
        QVERIFY(!S::isNascondiPrezzo);
    }

    void nothingOfACompanyOutlivesItsAccount()
    {
        imposta({{D::LISTINI_ABILITATI, u"1"_s},
                 {D::LISTINI_PREZZO_PER_QUANTITA, u"1"_s},
                 {D::LISTINI_SCONTO_PER_QUANTITA, u"1"_s},
                 {D::SCONTI_CATEGORIE, u"1"_s},
                 {D::SCONTI_CATEGORIE_UNICO, u"0"_s},
                 {D::PREZZI_NASCONDI_AVVIO, u"1"_s}});
        S::inizializza();
        QVERIFY(S::isListiniQuantita && !S::isListiniQuantitaNetto && !S::isScontiCategorieUnico);
        QVERIFY(S::isNascondiPrezzo);
        S::mappaIdFatturatoCliente.emplace();

        // Even the reload that a new server starts inside the first one sees the new company alone.
        Ganci::get().aggiornaServer = [](const QString &) {
            Ganci::get().aggiornaServer = [](const QString &) {};
            S::inizializza(S::MOTIVO_CAMBIO_SERVER);
            QVERIFY(!S::isListiniQuantita && !S::isNascondiPrezzo);
        };
        Preferenze::eliminaPreferenze();
        S::inizializza(S::MOTIVO_CAMBIO_ACCOUNT);
        QVERIFY(!S::isListiniQuantita && S::isListiniQuantitaNetto && S::isScontiCategorieUnico);
        QVERIFY(!S::isNascondiPrezzo);
        QVERIFY(!S::mappaIdFatturatoCliente);
    }

    void theReasonDecidesWhatIsDropped_data()
    {
        QTest::addColumn<uint>("motivo");
        QTest::addColumn<QString>("restano"); // a: article caches, f: providers, m: maps of a download
        QTest::newRow("unknown") << 0u << u"fm"_s;
        QTest::newRow("start") << S::MOTIVO_AVVIO_APPLICAZIONE << u"m"_s;
        QTest::newRow("download") << S::MOTIVO_SYNC << u"f"_s;
        QTest::newRow("company's settings") << S::MOTIVO_PREFERENZE_AZIENDA << u"fm"_s;
        QTest::newRow("account") << S::MOTIVO_CAMBIO_ACCOUNT << u""_s;
        QTest::newRow("by hand") << S::MOTIVO_PREFERENZA_MANUALE << u"m"_s;
        QTest::newRow("mode") << S::MOTIVO_CAMBIO_MODALITA << u"fm"_s;
        QTest::newRow("server") << S::MOTIVO_CAMBIO_SERVER << u"fm"_s;
        QTest::newRow("document type") << S::MOTIVO_TIPO_DOCUMENTO << u"afm"_s;
    }
    void theReasonDecidesWhatIsDropped()
    {
        QFETCH(uint, motivo);
        QFETCH(QString, restano);
        const auto qualcosa = std::make_shared<int>();
        S::cacheAliquote.emplace();
        S::cacheUltimeVisite.emplace();
        S::fornitoreOggetti = std::shared_ptr<FornitoreOggetti>(qualcosa, nullptr);
        S::mappaCodiceCategoriaArticoli.emplace();
        S::mappaSospesiScaduti.emplace();
        S::tipiDocumento.emplace();
        S::inizializza(motivo);
        QCOMPARE(S::cacheAliquote.has_value(), restano.contains(u'a'));
        QCOMPARE(S::cacheUltimeVisite.has_value(), restano.contains(u'a'));
        QCOMPARE(S::fornitoreOggetti.use_count() > 0, restano.contains(u'f'));
        QCOMPARE(S::mappaCodiceCategoriaArticoli.has_value(), restano.contains(u'm'));
        QVERIFY(!S::mappaSospesiScaduti && !S::tipiDocumento);
    }

    void aFailedStepStopsNoOther()
    {
        imposta({{D::VALUTA, u"CHF"_s}, {D::DECIMALI_TOTALI, u"3"_s}, {D::URLBASE, u"https://ditta.example/"_s}});
        S::urlBase = u"https://altra.example/"_s;
        S::immagineDefaultEsportatore = u"altra.jpg"_s;
        Ganci::get().aggiornaServer = [](const QString &) { throw Errore(u"server"_s); };
        Ganci::get().urlBase = []() -> QString { throw Errore(u"indirizzo"_s); };
        const Orecchio immagine(FaseRicarica::ImmagineDefault, [](uint) { throw Errore(u"immagine"_s); });
        uint concluso = 0;
        const Orecchio fine(FaseRicarica::Conclusa, [&concluso](uint motivo) { concluso = motivo; });
        S::inizializza(S::MOTIVO_PREFERENZE_AZIENDA);
        QCOMPARE(S::valuta, u"CHF"_s);
        QCOMPARE(PreferenzeStaticheCommon::decimaliTotali, 3u);
        QCOMPARE(S::urlBase, u""_s);
        QVERIFY(S::immagineDefaultEsportatore.isNull());
        QCOMPARE(concluso, S::MOTIVO_PREFERENZE_AZIENDA);
    }

    void listenersHearInOrderAndSeeEveryField()
    {
        QStringList sentiti;
        int ritirato = 0;
        const Orecchio coda(FaseRicarica::CodaImmagini, [&](uint motivo) { sentiti << u"coda %1"_s.arg(motivo); });
        const Orecchio categorie(FaseRicarica::CategorieSelezionate, [&](uint) {
            sentiti << S::descrizionePdfCodice;
            AnnuncioRicarica::smetti(ritirato);
        });
        ritirato =
            AnnuncioRicarica::ascolta(FaseRicarica::CategorieSelezionate, [&](uint) { sentiti << u"ritirato"_s; });
        imposta({{D::DESCRIZIONE_PDF_CODICE, u"[nuovo]"_s}});
        S::inizializza(S::MOTIVO_SYNC);
        QCOMPARE(sentiti, QStringList({u"[nuovo]"_s, u"coda 2"_s}));
    }

    void aMarkUpDependsOnTheMode_data()
    {
        QTest::addColumn<int>("modalita");
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<bool>("possibile");
        const Impostazioni agenti{{D::GESTORE_RICARICO_TITOLARE, u"0"_s}, {D::GESTORE_RICARICO_AGENTE, u"1"_s}};
        QTest::newRow("owner") << int(TITOLARE) << Impostazioni() << true;
        QTest::newRow("owner, as an agent") << int(TITOLARE) << agenti << true;
        QTest::newRow("agent") << int(AGENTE) << Impostazioni() << false;
        QTest::newRow("agent, allowed") << int(AGENTE) << agenti << true;
        QTest::newRow("customer") << int(CLIENTE) << Impostazioni() << true;
        QTest::newRow("public") << int(PUBBLICO) << agenti << false;
    }
    void aMarkUpDependsOnTheMode()
    {
        QFETCH(int, modalita);
        QFETCH(Impostazioni, impostazioni);
        QFETCH(bool, possibile);
        Ganci::get().modalita = [modalita] { return ModalitaOperativa(modalita); };
        imposta(impostazioni);
        bool chiesto = false;
        const Orecchio ricarico(FaseRicarica::GestoreRicarico, [&chiesto](uint) { chiesto = true; });
        S::inizializza();
        QCOMPARE(chiesto, possibile);
    }

    void readsTheSettingsOfTheHelpers()
    {
        using C = PreferenzeStaticheCommon;
        imposta({{D::DECIMALI_INTERMEDI, u"4"_s}, {D::SCONTI_PREDEFINITI, u"10+5,20"_s}});
        C::isCartellaAndroidEsterna = true;
        C::inizializza();
        QCOMPARE(C::decimaliIntermedi, 4u);
        QCOMPARE(C::decimaliSconto, 2);
        QCOMPARE(C::scontiPredefiniti, QStringList({u"10+5"_s, u"20"_s}));
        QVERIFY(!C::isCartellaAndroidEsterna);
        Preferenze::eliminaPreferenze();
        C::inizializza();
        QCOMPARE(C::decimaliIntermedi, 2u);
        QVERIFY(C::scontiPredefiniti.isEmpty());
    }
};

PROVA(PreferenzeStaticheTest);
#include "PreferenzeStaticheTest.moc"
