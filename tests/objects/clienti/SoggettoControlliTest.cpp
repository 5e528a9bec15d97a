#include "Prova.h"
#include "objects/CatalogoProva.h"

#include "common/eccezioni/Errore.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;
using Impostazioni = QList<std::pair<QString, QString>>;
using Modifica = std::function<void(Soggetto &)>;
Q_DECLARE_METATYPE(Modifica)

namespace {
/// The user's text when the customer is refused, "" when it may be saved.
QString getRifiuto(Soggetto &soggetto)
{
    try {
        soggetto.controllaSalvataggio();
        return u""_s;
    } catch (const EccezioneUtente &errore) {
        return errore.messaggio();
    }
}

QString mancante(Chiave campo)
{
    return M::m(T::CLIENTE_DATI_MANCANTI) + ": "_L1 + M::m(campo);
}

QString errato(Chiave campo)
{
    return M::m(T::CLIENTE_DATI_ERRATI).replace(u"[campo]"_s, M::m(campo));
}

void lista(const QString &codice, const QString &partitaIva)
{
    TabellaGenerica riga;
    riga.setTipo(u"pi"_s);
    riga.setCodice(codice);
    riga.setDescrizione(partitaIva);
    riga.salva();
}
} // namespace

class SoggettoControlliTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void refusesWhatSettingsForbid_data()
    {
        QTest::addColumn<Impostazioni>("impostazioni");
        QTest::addColumn<Modifica>("modifica");
        QTest::addColumn<QString>("rifiuto");
        const auto riga = [](const char *nome, const Impostazioni &impostazioni, const Modifica &modifica,
                             const QString &rifiuto) { QTest::newRow(nome) << impostazioni << modifica << rifiuto; };
        const auto niente = [](Soggetto &) {};
        const QString si = u"1"_s;

        riga("nothing is asked for", {}, niente, {});
        const Impostazioni fiscali{{D::CLIENTE_CAMPI_OBBLIGATI_CFPI, si}};
        riga(
            "blank tax code", fiscali, [](Soggetto &s) { s.setCodiceFiscale(u"   "_s); },
            M::m(T::CLIENTE_DATI_FISCALI_MANCANTI));
        riga("VAT number is enough", fiscali, [](Soggetto &s) { s.setPartitaIva(u"012"_s); }, {});

        const Impostazioni obbligati{{D::CLIENTE_CAMPO_OBBLIGATO_ + T::CLIENTI_DENOMINAZIONE, si},
                                     {D::CLIENTE_CAMPO_OBBLIGATO_ + T::CLIENTI_CODICEFISCALE, si}};
        riga("the first missing field", obbligati, niente, mancante(T::CLIENTI_CODICEFISCALE));
        riga(
            "the next one", obbligati, [](Soggetto &s) { s.setCodiceFiscale(u"RSS"_s); },
            mancante(T::CLIENTI_DENOMINAZIONE));

        const QString modello = D::CLIENTE_REGEX_ + T::CLIENTI_CAP;
        riga("empty against a pattern", {{modello, u"^\\d{5}$"_s}}, niente, errato(T::CLIENTI_CAP));
        riga("a reason of its own", {{modello, u"^\\d{5}$"_s}, {D::CLIENTE_REGEX_MOTIVO_ + T::CLIENTI_CAP, u"CAP!"_s}},
             niente, u"CAP!"_s);
        riga("matches anywhere", {{modello, u"\\d"_s}}, [](Soggetto &s) { s.setCap(u"a1b"_s); }, {});
        riga("a pattern that is none", {{modello, u"("_s}}, niente, {});

        const Impostazioni pagamento{{D::CLIENTE_CAMPO_CONSIGLIATO_ + T::CLIENTI_PAGAMENTO, si}};
        riga("advised payment that can't be typed", pagamento, niente, mancante(T::CLIENTI_PAGAMENTO));
        riga("advised payment", pagamento + Impostazioni{{D::PAGAMENTI_TESTO_LIBERO, si}}, niente, {});

        const Impostazioni fattura{{D::CLIENTE_CAMPI_OBBLIGATI_FATTURA, si}};
        const QString mancaFattura = M::m(T::CLIENTE_DATI_FATTURA_MANCANTI);
        riga(
            "wrong certified address", fattura, [](Soggetto &s) { s.setPec(u"rossi"_s); }, mancaFattura);
        riga("certified address", fattura, [](Soggetto &s) { s.setPec(u"rossi@pec.it"_s); }, {});
        riga("recipient code", fattura, [](Soggetto &s) { s.setCodiceFattura(u"0000000"_s); }, {});
        riga("no invoice data in a download", fattura + Impostazioni{{D::SYNC_SALTA_CONTROLLO_SOGGETTI, u"0"_s}},
             [](Soggetto &s) { s.setSync(true); }, {});

        const Impostazioni listino{{D::CLIENTE_CAMPO_OBBLIGATO_ + T::LISTINO, si}};
        riga("price lists are off", listino, niente, {});

        const Impostazioni nome{{D::CLIENTE_CAMPO_OBBLIGATO_ + T::CLIENTI_DENOMINAZIONE, si}};
        riga("a download", nome, [](Soggetto &s) { s.setSync(true); }, {});
        riga(
            "a download that is checked", nome + Impostazioni{{D::SYNC_SALTA_CONTROLLO_SOGGETTI, u"0"_s}},
            [](Soggetto &s) { s.setSync(true); }, mancante(T::CLIENTI_DENOMINAZIONE));
        riga("a branch", nome, [](Soggetto &s) { s.setSedeAggiuntiva(u"5"_s); }, {});
        riga("told to skip", nome, [](Soggetto &s) { s.setIgnoraControlli(true); }, {});
    }
    void refusesWhatSettingsForbid()
    {
        QFETCH(Impostazioni, impostazioni);
        QFETCH(Modifica, modifica);
        for (const auto &[chiave, valore] : impostazioni)
            Preferenze::setPreferenzaString(chiave, valore);
        PreferenzeStatiche::inizializza();
        Soggetto soggetto;
        modifica(soggetto);
        QTEST(getRifiuto(soggetto), "rifiuto");
    }

    void asksForAPriceListWhereTheyShow()
    {
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPO_OBBLIGATO_ + T::LISTINO, true);
        PreferenzeStatiche::isListiniAbilitati = true;
        PreferenzeStatiche::isListiniAbilitatiNascosti = false;
        Soggetto soggetto;
        QCOMPARE(getRifiuto(soggetto), mancante(T::LISTINO));
        PreferenzeStatiche::isListiniAbilitatiNascosti = true;
        QCOMPARE(getRifiuto(soggetto), u""_s);
    }

    void storesTaxDataWithoutBlanks()
    {
        Preferenze::setPreferenzaBoolean(D::CLIENTE_CAMPI_OBBLIGATI_CFPI, true);
        Soggetto soggetto;
        soggetto.setCodiceFiscale(u" RSS "_s);
        soggetto.salva();
        QCOMPARE(contaRighe(u"soggetti"_s, u"codicefiscale = 'RSS'"_s), 1U);
    }

    void aVatNumberBelongsToOneStoredCustomer()
    {
        Preferenze::setPreferenzaBoolean(D::CLIENTE_PARTITA_IVA_UNIVOCA, true);
        Soggetto sede;
        sede.setDenominazione(u"Rossi"_s);
        sede.setPartitaIva(u"012"_s);
        sede.setSedeAggiuntiva(u"5"_s);
        sede.salva();
        Soggetto nuovo;
        nuovo.setPartitaIva(u"012"_s);
        QCOMPARE(getRifiuto(nuovo), M::m(T::CLIENTE_PARTITA_IVA_DUPLICATA).replace(u"[deno]"_s, u"Rossi"_s));
        nuovo.setPartitaIva({});
        nuovo.salva();
        nuovo.setPartitaIva(u"012"_s);
        QCOMPARE(getRifiuto(nuovo), u""_s); // stored already
    }

    void aVatNumberBelongsToItsCodesInTheCompanysList_data()
    {
        QTest::addColumn<QString>("codice");
        QTest::addColumn<QString>("partitaIva");
        QTest::addColumn<bool>("accettato");
        QTest::newRow("its own") << u"C1"_s << u"V"_s << true;
        QTest::newRow("one of two codes") << u"C2"_s << u"V"_s << true;
        QTest::newRow("somebody else's") << u"C3"_s << u"V"_s << false;
        QTest::newRow("a new customer") << u""_s << u"V"_s << false;
        QTest::newRow("unknown") << u"C3"_s << u"W"_s << true;
        QTest::newRow("none") << u"C3"_s << u""_s << true;
    }
    void aVatNumberBelongsToItsCodesInTheCompanysList()
    {
        QFETCH(QString, codice);
        QFETCH(QString, partitaIva);
        Preferenze::setPreferenzaBoolean(D::CLIENTE_PARTITA_IVA_UNIVOCA, true);
        PreferenzeStatiche::isTabelleGeneriche = true;
        lista(u"C1"_s, u"V"_s);
        lista(u"C2"_s, u"V"_s);
        lista(u"C4"_s, {});
        Soggetto soggetto;
        soggetto.setCodice(codice);
        soggetto.setPartitaIva(partitaIva);
        const QString rifiuto = getRifiuto(soggetto);
        QTEST(rifiuto.isEmpty(), "accettato");
        if (!rifiuto.isEmpty())
            QCOMPARE(rifiuto, M::m(T::CLIENTE_PARTITA_IVA_DUPLICATA_GESTIONALE));
    }

    void aProductHasTheLastWord()
    {
        struct Prodotto : OperazioniPianificateCatalogo
        {
            static Prodotto &get() { return getIstanza<Prodotto>(); }
            void controllaSalvataggioPersonalizzato(DBObject &) override { throw EccezioneUtente(u"No"_s); }
        };
        Prodotto::get();
        Soggetto soggetto;
        QCOMPARE(getRifiuto(soggetto), u"No"_s);
    }
};

PROVA(SoggettoControlliTest);
#include "SoggettoControlliTest.moc"
