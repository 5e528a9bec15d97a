#include "AziendaEsempio.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/ordini/Ordini.h"
#include "views/FinestraProva.h"

using namespace Qt::StringLiterals;

/// A day of selling from the van, by touch: the company opens it, the agent sells, collects and closes it.
class GiornataFurgoneTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> m_finestra;

    /// These controls one after the other; their names are parted by blanks.
    void tocca(const QString &nomi) const
    {
        for (const QString &nome : nomi.split(u' ')) {
            if (!m_finestra->toccaAppena(nome))
                qFatal("No %s on %s. %s", qPrintable(nome), qPrintable(getSchermata()), qPrintable(getMessaggio()));
        }
    }
    static QString getSchermata() { return StackScreenNavigatorCatalogo::getInstance().getActiveScreenID(); }
    static QString getMessaggio()
    {
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return popup ? popup->property("text").toString() : QString();
    }
    static QStringList leggi(const QString &query)
    {
        return ResolverGenerico::getInstance().getValoriCampoQuery(query);
    }
    void cerca(const QString &testo) const
    {
        tocca(u"testoRicerca"_s);
        m_finestra->premi(Qt::Key_A, Qt::ControlModifier);
        m_finestra->scrivi(testo);
        m_finestra->premi(Qt::Key_Return);
    }
    void apriCliente() const
    {
        tocca(u"goClienti"_s);
        cerca(u"Boutique Aurora"_s);
        tocca(u"riga0"_s);
    }

private Q_SLOTS:
    void cleanup() { m_finestra.reset(); }

    void twoDocumentsAndACollectionThenNoMore()
    {
        QCoreApplication::setApplicationVersion(u"3.12.5"_s);
        ServizioEsempio servizio;
        installa(servizio.getInstallazione());
        servizio.impostazioniLogin = {{u"TENTATA_VENDITA_ABILITATA"_s, u"1"_s},
                                      {u"TENTATA_VENDITA_CHIUDI_GIORNATA"_s, u"1"_s},
                                      {u"TENTATA_VENDITA_GIORNATA_ATTIVA"_s, u"G7"_s},
                                      {u"INCASSI_ABILITATI"_s, u"1"_s},
                                      {u"VISITE_INVIA"_s, u"1"_s},
                                      {u"SUGGERIMENTI_LONGPRESS"_s, u"1,2,3,4,5"_s}};
        auto &ciclo = OperazioniPianificateZelvoCatalog::getInstance();
        ciclo.avvioApplicazione();
        Preferenze::setPreferenzaNumber(Definizioni::LOGIN_TIMEOUT, 600'000);
        bool isEntrato = false;
        ciclo.getFornitoreLogin()->setListener(Esito(this).completato([&isEntrato] { isEntrato = true; }));
        ciclo.getFornitoreLogin()->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
        QTRY_VERIFY(isEntrato);
        AziendaEsempio::carica(AziendaEsempio::SenzaImpostazioni);
        m_finestra = std::make_unique<FinestraProva>();
        m_finestra->finestra->resize(1280, 1000);
        QVERIFY(QTest::qWaitForWindowExposed(m_finestra->finestra));
        PagineProva::accelera(10);
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);

        apriCliente();
        for (int documento = 0; documento < 2; ++documento) {
            tocca(u"ordine aggiungiButton"_s);
            QTRY_COMPARE(getSchermata(), u"articoliView"_s);
            cerca(u"AC009"_s);
            QTRY_VERIFY(m_finestra->trova(u"tessera0"_s) && !m_finestra->trova(u"tessera1"_s));
            tocca(u"piu ordine salva si"_s);
            QTRY_COMPARE(getSchermata(), u"clienteView"_s);
        }
        tocca(u"estratto sospeso0 incassa salva indietro indietro indietro"_s);
        QCOMPARE(leggi(u"SELECT stato FROM ordini WHERE stato3 LIKE '%\"G7\"%'"_s), QStringList(2, u"C"_s));
        QCOMPARE(leggi(u"SELECT giornata FROM visite WHERE acconto = 1655.4"_s), QStringList{u"G7"_s});

        tocca(u"goTentataVendita chiudi si"_s);
        QTRY_COMPARE(getMessaggio(), M::m(MCatalogo::TENTATA_VENDITA_CONFERMA_CHIUSURA));
        QCOMPARE(leggi(u"SELECT stato FROM ordini UNION ALL SELECT stato FROM visite WHERE acconto <> 0"_s),
                 QStringList(3, u"I"_s));
        tocca(u"si"_s);
        QTRY_COMPARE(getMessaggio(), M::m(MCatalogo::TENTATA_VENDITA_CHIUSURA_OK));
        tocca(u"ok indietro"_s);

        apriCliente();
        tocca(u"ordine"_s);
        QTRY_COMPARE(getMessaggio(), M::m(MCatalogo::TENTATA_VENDITA_BLOCCATA));
        tocca(u"ok indietro indietro goOrdini nuovo"_s);
        QTRY_COMPARE(getMessaggio(), M::m(MCatalogo::TENTATA_VENDITA_BLOCCATA));
        QVERIFY(!Ordini::getOrdine());
    }
};

PROVA(GiornataFurgoneTest);
#include "GiornataFurgoneTest.moc"
