#include "OrdineProva.h"
#include "Prova.h"
#include "common/testi/M.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"

using namespace Qt::StringLiterals;

class ControlliOrdineTest : public QObject
{
    Q_OBJECT
    using P = OrdineProva;
    using Modifica = std::function<void(Ordine &)>;

    /// Five pieces of A for 95, to a customer of group G who has a branch.
    static std::shared_ptr<Ordine> getOrdine()
    {
        const auto cliente = P::cliente(u"Rossi"_s, [](Soggetto &c) {
            c.setGruppo(u"G"_s);
            c.setSediAggiuntive({std::make_shared<Soggetto>()});
        });
        const auto ordine = P::ordine({P::riga(P::articolo(u"A"_s, 19), 5)}, cliente);
        ordine->getNumeroOrdine();
        return ordine;
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void refusals_data()
    {
        QTest::addColumn<QString>("preferenze");
        QTest::addColumn<QString>("rifiuto");
        QTest::addColumn<bool>("isAnchePerAnteprima");
        QTest::addColumn<Modifica>("modifica");
        const auto caso = [](
                              const char *nome, const char *preferenze, const QString &rifiuto,
                              bool isAnchePerAnteprima = false, const Modifica &modifica = [](Ordine &) {}) {
            QTest::newRow(nome) << preferenze << rifiuto << isAnchePerAnteprima << modifica;
        };
        caso("none", "", {});
        caso("number", "", M::m(u"ORDINE_NUMERO_ORDINE_ERRATO"), true, [](Ordine &o) { o.setNumeroOrdine(0); });
        caso("its form", "", M::m(u"ORDINE_NUMERO_ERRATO"), true, [](Ordine &o) { o.setNumeroOrdine(3); });
        caso("delivery date", "DataConsegnaObbligata=1", M::m(u"ORDINE_DATA_CONSEGNA_MANCANTE"), true);
        caso("customer", "", M::m(u"ORDINE_CLIENTE_MANCANTE"), true, [](Ordine &o) { o.setCliente(nullptr); });
        caso("who is gone", "", M::m(u"ORDINE_ERRORE_CARICAMENTO_CLIENTE"), true,
             [](Ordine &o) { o.setIdCliente(u"1"_s); });
        caso("or blocked", "", M::m(u"CLIENTE_BLOCCATO"), false,
             [](Ordine &o) { o.setCliente(P::cliente(u"X"_s, [](Soggetto &c) { c.setBloccato(true); }).get()); });
        caso("lines", "", M::m(u"ORDINE_NESSUN_ARTICOLO"), true, [](Ordine &o) { o.setRighe({}); });
        const QString minimo = M::m(u"ORDINE_MINIMO_IMPONIBILE") + u": 99.5 €"_s;
        caso("the lowest minimum", "ORDINE_MINIMO_IMPONIBILE=200 ORDINE_MINIMO_IMPONIBILE_GRUPPO_G=99.5", minimo);
        caso("is reached", "ORDINE_MINIMO_IMPONIBILE=95 ORDINE_MINIMO_IMPONIBILE_GRUPPO_G=99.5", {});
        const auto diDueGruppi = [](Ordine &o) {
            o.setCliente(P::cliente(u"X"_s, [](Soggetto &c) { c.setGruppo(u"BAR,HOTEL"_s); }).get());
        };
        caso("that of any group", "ORDINE_MINIMO_IMPONIBILE=200 ORDINE_MINIMO_IMPONIBILE_GRUPPO_HOTEL=99.5", minimo,
             false, diDueGruppi);
        caso("or of all together", "ORDINE_MINIMO_IMPONIBILE=200 ORDINE_MINIMO_IMPONIBILE_GRUPPO_BAR,HOTEL=99.5",
             minimo, false, diDueGruppi);
        caso("not for invoices", "ORDINE_MINIMO_IMPONIBILE=200", {}, false,
             [](Ordine &o) { o.setTipoDocumento(u"FI"_s, false); });
        const char *inGiornata = "ORDINE_MINIMO_IMPONIBILE=99.5 ORDINE_MINIMO_IMPONIBILE_DEROGA_GIORNO_INVIO=1";
        caso("nor after today's order", inGiornata, {}, false, [](Ordine &o) {
            const auto altro = P::ordine({}, o.getCliente());
            altro->setNumeroOrdine(o.getNumeroOrdine() + 1);
            altro->setStato(u"I"_s);
            altro->salva();
        });
        caso("which it is not itself", inGiornata, minimo, false, [](Ordine &o) {
            o.setStato(u"I"_s);
            o.salva();
        });
        caso("payment", "ORDINE_PAGAMENTO_OBBLIGATORIO=1 FIRMA_OBBLIGATORIA=1", M::m(u"ORDINE_PAGAMENTO_OBBLIGATORIO"));
        caso("a strict preview", "FIRMA2_OBBLIGATORIA=1 ORDINE_PERMETTI_SEMPRE_ANTEPRIMA=0",
             M::m(u"ORDINE_FIRMA2_OBBLIGATORIA"), true);
        caso("a note for this type", "ORDINE_NOTA_OBBLIGATORIA_OR=1", M::m(u"ORDINE_NOTA_MANCANTE"));
        caso("free fields", "ORDINE_CAMPO_LIBERO_OBBLIGATORIO_2=1 ORDINE_CAMPO_LIBERO_OBBLIGATORIO_4=1",
             M::m(u"ORDINE_CAMPO_MANCANTE").replace("[desc]"_L1, M::m(u"ORDINE_CAMPO2")));
        caso("pieces", "ORDINE_MINIMO_PEZZI=6", M::m(u"ORDINE_MINIMO_PEZZI").replace("[num]"_L1, "6"_L1));
        const char *foto = "ORDINE_FOTO_ABILITATA=1 ORDINE_FOTO_OBBLIGATORIA=1";
        caso("photo", foto, M::m(u"ORDINE_FOTO_OBBLIGATORIA"));
        caso("for this type alone", "ORDINE_FOTO_ABILITATA_OR=1 ORDINE_FOTO_OBBLIGATORIA=1",
             M::m(u"ORDINE_FOTO_OBBLIGATORIA"));
        caso("not for this type", "ORDINE_FOTO_ABILITATA=1 ORDINE_FOTO_ABILITATA_OR=0 ORDINE_FOTO_OBBLIGATORIA=1", {});
        caso("that waits for the save", foto, {}, false,
             [](Ordine &o) { o.getVisita()->setBitmapData(QImage(1, 1, QImage::Format_RGB32)); });
    }
    void refusals()
    {
        QFETCH(QString, preferenze);
        QFETCH(QString, rifiuto);
        QFETCH(bool, isAnchePerAnteprima);
        QFETCH(Modifica, modifica);
        P::imposta(preferenze);
        const auto ordine = getOrdine();
        modifica(*ordine);
        QCOMPARE(ordine->isOrdineSalvabile(), rifiuto);
        QCOMPARE(ordine->isOrdineSalvabile(true), isAnchePerAnteprima ? rifiuto : QString());
    }

    void someRefusalsComeOnce()
    {
        P::imposta(u"SEDI_SEGNALA_NULLA=1 ORDINE_CODICI_OBBLIGATORI=A||B|C ORDINE_CODICI_OBBLIGATORI_RIPROVA=1"_s);
        const auto ordine = getOrdine(), gemello = getOrdine();
        gemello->salva();
        QCOMPARE(ordine->isOrdineSalvabile(), M::m(u"ORDINE_NUMERO_OCCUPATO"));
        QCOMPARE(ordine->getNumeroAssegnato(), gemello->getNumeroAssegnato() + 1);
        QCOMPARE(ordine->isOrdineSalvabile(), M::m(u"ORDINE_SEDE_MANCANTE"));
        QCOMPARE(ordine->isOrdineSalvabile(), M::m(u"ORDINE_CODICE_OBBLIGATORIO").replace("[code]"_L1, "B"_L1) + ". "_L1
                                                  + M::m(u"ORDINE_CODICE_OBBLIGATORIO_RIPROVA"));
        QCOMPARE(ordine->isOrdineSalvabile(), QString());
    }
};

PROVA(ControlliOrdineTest);
#include "ControlliOrdineTest.moc"
