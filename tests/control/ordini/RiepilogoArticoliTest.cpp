#include "control/GestioneProva.h"

#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/RiepilogoArticoli.h"

using namespace Qt::StringLiterals;

class RiepilogoArticoliTest : public GestioneProva
{
    Q_OBJECT

    void invia(const ListaDi<Ordine> &ordini)
    {
        RiepilogoArticoli riepilogo;
        riepilogo.setListener(ascolta());
        riepilogo.inviaRiepilogo(ordini, 0, giorno(2024, 3, 5));
    }

private Q_SLOTS:
    void init()
    {
        apriAccount();
        imposta(u"DestinatarioPredefinito=ordini@acme.example"_s);
    }

    void sumsEachArticleAndVariant_data()
    {
        QTest::addColumn<QString>("omaggi");
        QTest::newRow("free goods are lines") << u""_s;
        QTest::newRow("they are billed and credited") << u"OMAGGI_LEGACY_NEGATIVO=1"_s;
    }
    void sumsEachArticleAndVariant()
    {
        QFETCH(QString, omaggi);
        imposta(omaggi);
        imposta(u"ORDINI_RIEPILOGO_SOTTOCATEGORIE=1 ORDINI_RIEPILOGO_NOMEFILE=../fuori CodiceAgenteDanea=[numo] "
                "ORDINI_RIEPILOGO_OGGETTO=[agen]|[numo]|[docs]|[dati]|[datf]|[Numo]|[altro]"_s);
        const auto maglia =
            OrdineProva::articolo(u"A"_s, 1, 22, [](Articolo &articolo) { articolo.setDescrizione(u"Lana;\r\nè"_s); });
        esegui(
            u"INSERT INTO categorie (id, articolo, livello, categoria) VALUES (1, %1, 2, 'Maglie'), (2, %1, 1, 'Uomo')"_s
                .arg(maglia->getId()));
        const auto riga = [&](const QString &colore, double quantita, double omaggio) {
            const auto riga = OrdineProva::riga(maglia, quantita, {}, omaggio);
            riga->setVarianti({colore, u"M"_s});
            return riga;
        };
        const ListaDi<Ordine> ordini{OrdineProva::ordine({riga(u"red"_s, 2, 1), riga(u"blue"_s, 0.1, 0)}),
                                     OrdineProva::ordine({riga(u"blue"_s, 0.2, 0), riga(u"red"_s, 1, 0),
                                                          OrdineProva::rigaFuoriMagazzino(u"a mano"_s, 1)})};
        ordini[0]->setNumeroOrdine(7);
        ordini[1]->setNumeroOrdine(8);
        invia(ordini);
        QTRY_COMPARE(m_esiti, (QStringList{M::m(T::ORDINI_RIEPILOGO_OK), u"ok"_s}));
        const InvioProva::Messaggio messaggio = InvioProva::messaggi.first();
        QCOMPARE(messaggio.contenuto, u"A;Lana  è;4;red;M;Uomo-Maglie\r\nA;Lana  è;0.3;blue;M;Uomo-Maglie\r\n"_s);
        QCOMPARE(messaggio.oggetto, u"[numo]|2|7, 8||05/03/2024|[Numo]|[altro]"_s);
        QCOMPARE(messaggio.file + u' ' + messaggio.indirizzo, u"Riepilogo.csv ordini@acme.example"_s);
        QCOMPARE(ordini[0]->getTotalePezzi(true), 3.1);
    }

    void everyFailureIsOneError_data()
    {
        using Guasto = std::function<void()>;
        QTest::addColumn<Guasto>("guasto");
        QTest::newRow("no orders") << Guasto([] { esegui(u"DELETE FROM ordini"_s); });
        QTest::newRow("an article is gone") << Guasto([] { esegui(u"DELETE FROM articoli"_s); });
        QTest::newRow("a bad address") << Guasto([] { imposta(u"DestinatarioPredefinito=acme"_s); });
        QTest::newRow("the sender") << Guasto([] { InvioProva::errore = u"rete"_s; });
    }
    void everyFailureIsOneError()
    {
        QFETCH(std::function<void()>, guasto);
        imposta(u"ORDINI_RIEPILOGO_SOTTOCATEGORIE=1"_s);
        salvato();
        guasto();
        invia(Ordini::getOrdini());
        QTRY_COMPARE(m_esiti.size(), 1);
        QVERIFY(m_esiti.first().startsWith(u'!'));
        QVERIFY(!TrasferimentoInCorso::isAttivo());
    }
};

PROVA(RiepilogoArticoliTest);
#include "RiepilogoArticoliTest.moc"
