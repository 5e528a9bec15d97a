#include "control/GestioneProva.h"

#include "control/ordini/FornitoreNumerazione.h"
#include "control/ordini/GestoreDocumenti.h"

using namespace Qt::StringLiterals;

class NumerazioneTest : public GestioneProva
{
    Q_OBJECT

    static std::shared_ptr<Ordine> nuovo(const QString &tipo, qint64 numero = 0, qint64 data = giorno(2024, 6, 1))
    {
        const auto ordine = OrdineProva::ordine({OrdineProva::rigaFuoriMagazzino(u"merce"_s, 1)});
        ordine->setData(data);
        ordine->setTipoDocumento(tipo, false);
        ordine->setNumeroOrdine(numero);
        ordine->getNumeroOrdine();
        return ordine;
    }
    static qint64 prossimo(const QString &tipo = {}) { return nuovo(tipo)->getNumeroOrdine(); }

private Q_SLOTS:
    void init() { apriAccount(); }

    void aTakenNumberIsRefusedAndTheNextFreeOneOffered()
    {
        const auto ordine = nuovo({}), fattura = nuovo(u"FI"_s), secondo = nuovo(u"OR"_s);
        for (const auto &documento : {ordine, fattura}) {
            QCOMPARE(documento->getNumeroOrdine(), 202400001);
            QCOMPARE(documento->isOrdineSalvabile(), u""_s);
            documento->salva();
            QCOMPARE(documento->isOrdineSalvabile(), u""_s);
        }
        nuovo({}, 202400004)->salva();
        nuovo({}, 20249)->salva(); // a draft may have any number
        Preferenze::setPreferenzaUInt(u"numerazione2024", 0);
        QCOMPARE(secondo->isOrdineSalvabile(), M::m(T::ORDINE_NUMERO_OCCUPATO));
        QCOMPARE(secondo->getNumeroOrdine(), 202400005);
        QCOMPARE(secondo->isOrdineSalvabile(), u""_s);
        secondo->salva();
        QCOMPARE(prossimo(), 202400006);
        QCOMPARE(Preferenze::getPreferenzaUInt(u"numerazione_FI_2024"), 1U);
        QCOMPARE(nuovo({}, 0, giorno(2025, 1, 1, {0, 0}))->getNumeroOrdine(), 202500001);
    }

    void mergedTypesShareTheirNumbers()
    {
        imposta(u"NUMERAZIONE_ACCORPA=OR,PR||FI,FP"_s);
        nuovo({}, 202400009)->salva();
        nuovo({}, 202400003)->salva();
        nuovo(u"FP"_s)->salva();
        QCOMPARE(prossimo(u"PR"_s), 202400010);
        QCOMPARE(prossimo(u"FI"_s), 202400002);
        QCOMPARE(nuovo(u"PR"_s, 202400003)->isOrdineSalvabile(), M::m(T::ORDINE_NUMERO_OCCUPATO));
        QCOMPARE(nuovo(u"FI"_s, 202400003)->isOrdineSalvabile(), u""_s);
        QCOMPARE(nuovo({}, 2024100000)->isOrdineSalvabile(), M::m(T::ORDINE_NUMERO_ERRATO));
    }

    void onlyThePlainCounterGivesANumberBack()
    {
        const auto primo = nuovo({});
        primo->salva();
        primo->elimina();
        QCOMPARE(prossimo(), 202400002);

        imposta(u"NUMERAZIONE=NUMERAZIONE_N"_s);
        nuovo({}, 50, giorno(2023, 12, 31, {23, 59, 59, 999}))->salva();
        const auto nono = nuovo({}, 9, giorno(2024, 1, 1, {0, 0})), decimo = nuovo({}, 10), ultimo = nuovo({}, 11);
        for (const auto &ordine : {nono, decimo, ultimo})
            ordine->salva();
        QCOMPARE(nuovo({}, 9)->isOrdineSalvabile(), M::m(T::ORDINE_NUMERO_OCCUPATO));
        QCOMPARE(nuovo({}, 50)->isOrdineSalvabile(), u""_s);
        ultimo->elimina();
        QCOMPARE(prossimo(), 11);
        nono->elimina();
        decimo->elimina();
        QCOMPARE(prossimo(), 1);
    }

    void theUserSetsTheNextNumber()
    {
        GestoreDocumenti::setProssimoNumero({}, u"2024"_s, u"25"_s);
        QCOMPARE(prossimo(), 202400025);
        for (const auto &[anno, numero] : {std::pair(u"2024"_s, u"0"_s),
                                           {u"2024"_s, u"x"_s},
                                           {u"2024"_s, u"1.000"_s},
                                           {u"1999"_s, u"3"_s},
                                           {u"2024"_s, u"120000"_s},
                                           {u"2024"_s, u"202300031"_s}})
            QVERIFY_THROWS_EXCEPTION(EccezioneUtente, GestoreDocumenti::setProssimoNumero({}, anno, numero));
        QCOMPARE(GestoreDocumenti::getProssimoNumero(u"OR"_s, u"2024"_s), u"25"_s);
        GestoreDocumenti::setProssimoNumero({}, u"2024"_s, u"202400031"_s); // as it stands on orders
        QCOMPARE(prossimo(), 202400031);
        imposta(u"NUMERAZIONE=NUMERAZIONE_N"_s);
        GestoreDocumenti::setProssimoNumero({}, u"2024"_s, u"20245"_s);
        QCOMPARE(GestoreDocumenti::getProssimoNumero({}, u"2024"_s), u"20245"_s);
        GestoreDocumenti::setProssimoNumero({}, u"2024"_s, u"202400031"_s); // a company that has changed its numbers
        QCOMPARE(GestoreDocumenti::getProssimoNumero({}, u"2024"_s), u"202400031"_s);
        QCOMPARE(prossimo(), 202400031);
        nuovo({})->salva();
        imposta(u"NUMERAZIONE=NUMERAZIONE_YYYYNNNNN"_s); // it has changed its mind
        QCOMPARE(prossimo(), 202400032);
        QCOMPARE(GestoreDocumenti::getProssimoNumero({}, u"2024"_s), u"32"_s);
    }

    void typesHaveDescriptions()
    {
        QCOMPARE(GestoreDocumenti::getDescrizione({}), u"Ordine"_s);
        QCOMPARE(GestoreDocumenti::getCodice(u"Nota di credito"_s), u"NC"_s);
        imposta(u"TIPI_DOCUMENTO=PR,Offerta|XX|DD,Bolla,altro"_s);
        QCOMPARE(GestoreDocumenti::getDescrizioni(), (QStringList{u"Offerta"_s, u"Bolla"_s}));
        QCOMPARE(GestoreDocumenti::getDescrizione(u"DD"_s) + GestoreDocumenti::getCodice(u"Bolla"_s), u"DD"_s);
    }
};

PROVA(NumerazioneTest);
#include "NumerazioneTest.moc"
