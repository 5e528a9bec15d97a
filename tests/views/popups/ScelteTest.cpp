#include "FornitoreOggettiProva.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/clienti/Clienti.h"
#include "objects/CatalogoProva.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/TipoPagamento.h"
#include "sync/HelperSync.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupRicercaClienti.h"
#include "views/popups/PopupSync.h"
#include "views/popups/SearchInput.h"

#include <QGuiApplication>
#include <QStyleHints>

using namespace Qt::StringLiterals;

namespace {
QStringList getTesti(const QAbstractItemModel *righe)
{
    QStringList testi;
    for (int i = 0; i < righe->rowCount(); ++i)
        testi += righe->index(i, 0).data(righe->roleNames().constBegin().key()).toString();
    return testi;
}

std::shared_ptr<TabellaGenerica> voce(const QString &codice, const QString &descrizione)
{
    const auto voce = std::make_shared<TabellaGenerica>();
    voce->setCodice(codice);
    voce->setDescrizione(descrizione);
    return voce;
}

/// A screen that has a customer chosen.
class Chiamante : public QObject, public IRicercaClientiCaller
{
public:
    void setCliente(const std::shared_ptr<Soggetto> &cliente) override { scelti += cliente->getDenominazione(); }
    void pushNuovoClienteView() override { scelti += u"nuovo"_s; }

    QStringList scelti;
};
} // namespace

/// The pickers' rules, without a window.
class ScelteTest : public QObject
{
    Q_OBJECT

    template<class T = Popup>
    static T *ultimo()
    {
        return qobject_cast<T *>(GestorePopup::getInstance().getUltimo());
    }

private Q_SLOTS:
    void cleanup()
    {
        while (Popup *popup = ultimo()) {
            popup->close();
            QTRY_VERIFY(ultimo() != popup);
        }
    }

    void listIsFilteredByTheRecordsOwnText()
    {
        auto lista = std::make_unique<PopupListaGenerico>();
        lista->setLista(ListaDi<TabellaGenerica>{voce(u"1"_s, u"Bonifico"_s), voce(u"2"_s, u"Ricevuta"_s),
                                                 voce(u"3"_s, u"Contanti BONI"_s)});
        lista->setMostra(
            [](const QVariant &oggetto) { return oggetto.value<std::shared_ptr<TabellaGenerica>>()->getCodice(); });
        QList<int> scelte;
        PopupListaGenerico *popup = lista.get();
        lista->setChanging([&, popup](int indice) { scelte += popup->isChiuso() ? indice : -1; });
        PopupListaGenerico::apri(std::move(lista), u""_s);

        QCOMPARE(getTesti(popup->getRighe()), (QStringList{u"1"_s, u"2"_s, u"3"_s}));
        popup->cerca(u"BONI"_s);
        QCOMPARE(getTesti(popup->getRighe()), (QStringList{u"1"_s, u"3"_s}));
        popup->scegli(1);
        popup->scegli(0);
        QCOMPARE(scelte, QList<int>{2}); // its place among all, once, after the popup closed
    }

    void everyItemCanBeFound()
    {
        struct SenzaTesto
        { };
        RigheLista righe;
        const auto pagamento = std::make_shared<TipoPagamento>();
        pagamento->setDescrizione(u"Bonifico"_s);
        righe.setLista(ListaDi<TipoPagamento>{pagamento});
        righe.filtra(u"boni"_s);
        QCOMPARE(getTesti(&righe), QStringList{u"Bonifico"_s});
        // What has no text of its own is found by what it shows.
        righe.setLista(QList{std::make_shared<SenzaTesto>()});
        righe.setMostra([](const QVariant &) { return u"Listino"_s; });
        righe.filtra(u"list"_s);
        QCOMPARE(righe.rowCount(), 1);
        righe.filtra(u"boni"_s);
        QCOMPARE(righe.rowCount(), 0);
    }

    void emptyListsDontOpen()
    {
        PopupListaGenerico::apri(std::make_unique<PopupListaGenerico>(), u"titolo"_s);
        CalloutGenerico callout;
        callout.open(this);
        QVERIFY(!ultimo());
    }

    void aChoiceCountsOnceAndOnlyWhileItsOwnerLives()
    {
        auto proprietario = std::make_unique<QObject>();
        QList<int> scelte;
        const auto apri = [&] {
            PopupListaGenerico::apri(proprietario.get(), u"Banca"_s, {u"Una"_s, u"Due"_s},
                                     [&scelte](int indice) { scelte += indice; });
            return ultimo<PopupListaGenerico>();
        };
        PopupListaGenerico *lista = apri();
        lista->scegli(1);
        lista->scegli(0); // a quick finger, while the list fades out
        QCOMPARE(scelte, QList<int>{1});
        lista = apri();
        proprietario.reset();
        lista->scegli(0);
        QCOMPARE(scelte, QList<int>{1});
    }

    void eachListHasItsOwnFunctions()
    {
        QStringList chiamate;
        auto prima = std::make_unique<PopupListaGenerico>();
        prima->setLista(QStringList{u"a"_s});
        prima->setMostra([](const QVariant &) { return u"mostrata"_s; });
        prima->setAnnulla([&] { chiamate += u"annullata"_s; });
        PopupListaGenerico::apri(std::move(prima), u""_s);
        ultimo<PopupListaGenerico>()->annulla();
        QTRY_VERIFY(!ultimo());

        auto poi = std::make_unique<PopupListaGenerico>();
        poi->setLista(QStringList{u"a"_s});
        poi->setChangingFacile([&](const QVariant &oggetto) { chiamate += oggetto.toString(); });
        PopupListaGenerico::apri(std::move(poi), u""_s);
        QCOMPARE(getTesti(ultimo<PopupListaGenerico>()->getRighe()), QStringList{u"a"_s});
        ultimo<PopupListaGenerico>()->annulla();
        QCOMPARE(chiamate, QStringList{u"annullata"_s});
    }

    void aChoiceLeavesTheCalloutOpen()
    {
        CalloutGenerico callout;
        callout.setLista(QStringList{u"a"_s, u"b"_s});
        QList<int> scelte;
        callout.setChanging([&] {
            scelte += callout.getIndex();
            if (scelte.size() == 2)
                callout.close();
        });
        callout.open(this);
        auto *aperto = ultimo<ListaFumetto>();
        Q_EMIT aperto->scelta(1);
        QVERIFY(!aperto->isChiuso());
        Q_EMIT aperto->scelta(0);
        QVERIFY(aperto->isChiuso());
        QCOMPARE(scelte, (QList<int>{1, 0}));
        callout.open(this);
        QCOMPARE(callout.getIndex(), -1);
    }

    void wheelsStayOnDaysThatCanBeChosen_data()
    {
        QTest::addColumn<QString>("adesso");
        QTest::addColumn<QString>("inizio"); ///< "": none
        QTest::addColumn<int>("parte");
        QTest::addColumn<int>("indice");
        QTest::addColumn<QString>("atteso");
        const QString adesso = u"2024-02-29T10:30:00"_s;
        QTest::newRow("begins now") << adesso << u""_s << int(SelettoreData::Ora) << 10 << adesso;
        QTest::newRow("a shorter month") << adesso << u"2023-01-31T08:00:00"_s << int(SelettoreData::Mese) << 1
                                         << u"2023-02-28T08:00:00"_s;
        QTest::newRow("a year ahead at most")
            << adesso << u"2025-01-10T08:00:00"_s << int(SelettoreData::Mese) << 11 << u"2025-03-01T10:30:00"_s;
        QTest::newRow("a time") << adesso << u"2024-01-10T08:00:00"_s << int(SelettoreData::Minuto) << 59
                                << u"2024-01-10T08:59:00"_s;
    }
    void wheelsStayOnDaysThatCanBeChosen()
    {
        QFETCH(QString, adesso);
        QFETCH(QString, inizio);
        QFETCH(int, parte);
        QFETCH(int, indice);
        const auto leggi = [](const QString &testo) { return QDateTime::fromString(testo, Qt::ISODate); };
        SelettoreData selettore(inizio.isEmpty() ? 0 : leggi(inizio).toMSecsSinceEpoch(), true, leggi(adesso));
        selettore.gira(parte, indice);
        QFETCH(QString, atteso);
        QCOMPARE(QDateTime::fromMSecsSinceEpoch(selettore.getData()).toString(Qt::ISODate), atteso);
    }

    void aShortMonthOnTheWayCostsNoDay()
    {
        SelettoreData selettore(QDateTime(QDate(2023, 1, 31), QTime(8, 0)).toMSecsSinceEpoch());
        const auto getGiorno = [&] { return QDateTime::fromMSecsSinceEpoch(selettore.getData()).date(); };
        selettore.gira(SelettoreData::Mese, 1);
        selettore.gira(SelettoreData::Mese, 2);
        QCOMPARE(getGiorno(), QDate(2023, 3, 31));
        selettore.gira(SelettoreData::Mese, 1);
        selettore.ferma();
        selettore.gira(SelettoreData::Mese, 2);
        QCOMPARE(getGiorno(), QDate(2023, 3, 28)); // as he has seen it
    }

    void datesAreChosenByClosingOrByOk()
    {
        const qint64 giorno = QDateTime(QDate(2024, 5, 3), QTime(9, 0)).toMSecsSinceEpoch();
        QStringList chiamate;
        PopupData::apriPopupData(
            this, [&] { chiamate += QString::number(PopupData::value); }, giorno);
        ultimo()->tastoIndietro();
        QCOMPARE(chiamate, QStringList{QString::number(giorno)});
        QTRY_VERIFY(!ultimo());

        PopupDataSiNo::value = 1;
        PopupDataSiNo::apriPopupDataSiNo(
            this, [&] { chiamate += u"ok"_s; }, giorno);
        ultimo()->tastoIndietro();
        QCOMPARE(PopupDataSiNo::value, 1);
        QTRY_VERIFY(!ultimo());
        PopupDataSiNo::apriPopupDataSiNo(
            this, [&] { chiamate += u"ok"_s; }, giorno);
        ultimo<PopupDataSiNo>()->ok();
        ultimo<PopupDataSiNo>()->ok();
        QCOMPARE(PopupDataSiNo::value, giorno);
        QCOMPARE(chiamate.size(), 2);
    }

    void searchesWhenTheUserMeansIt_data()
    {
        QTest::addColumn<QString>("automatica");
        QTest::addColumn<QString>("attese");
        // typed, left, left again, cleared, cleared again, left
        QTest::newRow("as he types") << u""_s << u"c:ab c: x x"_s;
        QTest::newRow("on demand") << u"0"_s << u"c:ab x x c:"_s;
    }
    void searchesWhenTheUserMeansIt()
    {
        QFETCH(QString, automatica);
        Preferenze::setPreferenzaString(u"RICERCA_AUTOMATICA_SEARCH_INPUT", automatica);
        QStringList chiamate;
        SearchInput *campo = nullptr;
        SearchInput ricerca(
            {.cercaHandler = [&] { chiamate += u"c:"_s + campo->getText(); }, .xHandler = [&] { chiamate += u"x"_s; }});
        campo = &ricerca;
        ricerca.setText(u"a"_s);
        ricerca.setText(u"ab"_s);
        ricerca.lascia();
        ricerca.lascia();
        ricerca.svuota();
        ricerca.svuota();
        ricerca.lascia();
        QTEST(chiamate.join(u' '), "attese");
        Preferenze::setPreferenzaString(u"RICERCA_AUTOMATICA_SEARCH_INPUT", u""_s);
    }

    void searchesOnceTheTypingPauses()
    {
        QStringList chiamate;
        SearchInput *campo = nullptr;
        SearchInput ricerca({.cercaHandler = [&] { chiamate += campo->getText(); }});
        campo = &ricerca;
        ricerca.setText(u"a"_s);
        ricerca.setText(u"ab"_s);
        QVERIFY(chiamate.isEmpty());
        QTRY_COMPARE(chiamate, QStringList{u"ab"_s});
        ricerca.setText(u"abc"_s);
        ricerca.cercaManuale();
        ricerca.setText(u"x"_s);
        ricerca.mostra(u"found"_s);
        QTest::qWait(2 * SearchInput::PAUSA);
        QCOMPARE(chiamate, (QStringList{u"ab"_s, u"abc"_s}));
    }

    void onlyAListThatReadsCodesOffersTo()
    {
        Preferenze::setPreferenzaString(u"QR_ABILITATO", u"1"_s);
        QVERIFY(!SearchInput({.cercaHandler = {}}).property("isQr").toBool());
        QVERIFY(SearchInput({.cercaHandler = {}, .qrHandler = [] {}}).property("isQr").toBool());
    }

    void aStoredCustomerIsChosen()
    {
        apriCatalogoNuovo();
        for (const QString &nome : {u"Rossi"_s, u"D'Angelo"_s, u"bianchi"_s}) {
            Soggetto cliente;
            cliente.setDenominazione(nome);
            if (nome != "Rossi"_L1)
                cliente.setCoordinate(u"41.9,12.5"_s);
            cliente.salva();
        }
        Clienti::setSoloSospesi(true);
        Clienti::setTestoRicerca(u"zzz"_s);
        Chiamante chiamante;
        PopupRicercaClienti::apri(&chiamante);
        auto *popup = ultimo<PopupRicercaClienti>();
        QCOMPARE(getTesti(popup->getClienti()), (QStringList{u"bianchi"_s, u"D'Angelo"_s, u"Rossi"_s}));
        popup->cerca(u"d'a"_s);
        QCOMPARE(getTesti(popup->getClienti()), QStringList{u"D'Angelo"_s});
        popup->scegli(0);
        popup->nuovo(); // too late
        QCOMPARE(chiamante.scelti, QStringList{u"D'Angelo"_s});
        QCOMPARE(Clienti::getTestoRicerca(), u""_s);
        QVERIFY(!Clienti::getSoloSospesi());
        QTRY_VERIFY(!ultimo());

        PopupRicercaClienti::apri(&chiamante, PopupRicercaClienti::SOLO_GEOLOCALIZZATI);
        popup = ultimo<PopupRicercaClienti>();
        popup->cerca(u""_s); // every load keeps to them
        QCOMPARE(getTesti(popup->getClienti()), (QStringList{u"bianchi"_s, u"D'Angelo"_s}));
        popup->nuovo();
        QCOMPARE(chiamante.scelti.last(), u"nuovo"_s);
    }

    void customersOfOneNameShowWhereTheyAre_data()
    {
        QTest::addColumn<QString>("modello");
        QTest::addColumn<QStringList>("attesi");
        QTest::newRow("the name") << u"[deno]"_s
                                  << QStringList{u"BAR SPORT - Pisa - Via Po 2"_s, u"Bar Sport - Pisa"_s, u"Osteria"_s};
        QTest::newRow("the name among other words") << u"Cliente [deno]"_s
                                                    << QStringList{u"Cliente BAR SPORT - Pisa - Via Po 2"_s,
                                                                   u"Cliente Bar Sport - Pisa"_s, u"Cliente Osteria"_s};
        QTest::newRow("more than the name")
            << u"[deno] [comu]"_s << QStringList{u"BAR SPORT Pisa"_s, u"Bar Sport Pisa"_s, u"Osteria Pisa"_s};
    }
    void customersOfOneNameShowWhereTheyAre()
    {
        QFETCH(QString, modello);
        apriCatalogoNuovo();
        PreferenzeStatiche::descrizioneSoggettoPopup = modello;
        for (const auto &[nome, indirizzo] :
             {std::pair(u"Bar Sport"_s, u""_s), {u"BAR SPORT"_s, u"Via Po 2"_s}, {u"Osteria"_s, u"Via Po 3"_s}}) {
            Soggetto cliente;
            cliente.setDenominazione(nome);
            cliente.setComune(u"Pisa"_s);
            cliente.setIndirizzo(indirizzo);
            cliente.salva();
        }
        Chiamante chiamante;
        PopupRicercaClienti::apri(&chiamante);
        auto *popup = ultimo<PopupRicercaClienti>();
        QStringList testi = getTesti(popup->getClienti());
        testi.sort();
        QTEST(testi, "attesi");
        popup->cerca(u" osteria "_s); // as a phone's keyboard completes it
        QCOMPARE(getTesti(popup->getClienti()).size(), 1);
        popup->close();
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    }

    void theSearchForACustomerSaysWhereItLooks_data()
    {
        QTest::addColumn<QString>("ordinamento");
        QTest::addColumn<QString>("comeOrdinamento");
        QTest::addColumn<QString>("gruppo");
        QTest::addColumn<QString>("invito");
        QTest::newRow("by name") << u""_s << u""_s << u""_s << u"Cerca cliente"_s;
        QTest::newRow("by town") << Soggetto::XML_COMUNE.toString() << u""_s << u""_s << u"Cerca cliente: Comune"_s;
        QTest::newRow("by turnover") << MCatalogo::CLIENTI_FATTURATO.toString() << u""_s << u""_s << u"Cerca cliente"_s;
        QTest::newRow("always at names") << Soggetto::XML_COMUNE.toString() << u"0"_s << u""_s << u"Cerca cliente"_s;
        QTest::newRow("towns of a group")
            << Soggetto::XML_COMUNE.toString() << u""_s << u"Bar"_s << u"Cerca cliente: Comune, Bar"_s;
    }
    void theSearchForACustomerSaysWhereItLooks()
    {
        QFETCH(QString, ordinamento);
        QFETCH(QString, comeOrdinamento);
        QFETCH(QString, gruppo);
        apriCatalogoNuovo();
        Preferenze::setPreferenzaString(Definizioni::CLIENTI_CERCA_COME_ORDINAMENTO, comeOrdinamento);
        Clienti::setOrdinamento(ordinamento);
        Clienti::setFiltro(gruppo);
        Chiamante chiamante;
        PopupRicercaClienti::apri(&chiamante);
        QTEST(ultimo()->property("invito").toString(), "invito");
        ultimo()->close();
    }

    /// Without a provider the preparation reports a completion of its own, before the question is answered.
    void theEndOfADownloadOfWholeFilesIsShown()
    {
        apriCatalogoNuovo();
        PreferenzeStatiche::fornitoreOggetti = nullptr;
        PopupSync::apriPopupSync(u"scarico?"_s);
        auto *popup = ultimo<PopupSync>();
        popup->triggered(true);
        QTRY_VERIFY(!HelperSync::isSync());
        QVERIFY(popup->getText() != M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO));
    }

    void theDownloadRunsInsideItsQuestion()
    {
        CicloProva::getInstance();
        const auto fornitore = FornitoreOggettiProva::installa();
        const ProgressListenerPtr &download = fornitore->download;
        PreferenzeStatiche::isImmaginiWorker = false; // as the proposal at the start has it
        PopupSync::apriPopupSync(u"scarico?"_s);
        ultimo<PopupSync>()->triggered(false);
        QTRY_VERIFY(!ultimo());
        QVERIFY(!download && PreferenzeStatiche::isImmaginiWorker);

        PopupSync::apriPopupSync(u"scarico?"_s);
        auto *popup = ultimo<PopupSync>();
        popup->triggered(true);
        popup->triggered(true); // the second of two quick presses
        QVERIFY(!popup->isChiuso());
        QVERIFY2(download && HelperSync::isSync(), qPrintable(popup->getText()));
        download->percentuale(50);
        QCOMPARE(popup->property("percentuale").toInt(), 40);
        download->popupOk(u"avviso"_s);
        QCOMPARE(popup->getText(), u"avviso"_s);
        bool risposta = true;
        download->richiedi(u"domanda"_s, [&](const std::any &valore) { risposta = std::any_cast<bool>(valore); });
        QVERIFY(!risposta);
        download->errore(Errore(u"guasto"_s));
        QCOMPARE(popup->getText(), u"guasto"_s);
        QVERIFY(!popup->isChiuso() && !HelperSync::isSync());
        const int doppiaPressione = QGuiApplication::styleHints()->mouseDoubleClickInterval() + 1;
        QTest::qWait(doppiaPressione);
        popup->triggered(true);
        QTRY_VERIFY(!ultimo());

        PopupSync::apriPopupSync(u"scarico?"_s);
        ultimo<PopupSync>()->triggered(true);
        QTest::qWait(doppiaPressione);
        ultimo<PopupSync>()->triggered(true); // closes the popup and stops nothing
        QTRY_VERIFY(!ultimo());
        QVERIFY(HelperSync::isSync());
        download->percentuale(50);
        download->completato();
        QTRY_VERIFY(!HelperSync::isSync());
    }

    void theQuestionOutlivesARequiredLogin()
    {
        PopupSync::apriPopupSync(u"scarico?"_s);
        apriCatalogoNuovo();
        const auto fornitore = FornitoreOggettiProva::installa();
        ultimo<PopupSync>()->triggered(true);
        QVERIFY2(fornitore->download, qPrintable(ultimo<PopupSync>()->getText()));
        fornitore->download->completato();
        QTRY_VERIFY(!HelperSync::isSync());
    }
};

PROVA(ScelteTest);
#include "ScelteTest.moc"
