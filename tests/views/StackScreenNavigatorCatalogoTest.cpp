#include "views/StackScreenNavigatorCatalogo.h"

#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "views/SchermataProva.h"
#include "views/ZelvoScreenDensityScaleFactorManager.h"

#include <set>

using namespace Qt::StringLiterals;

/// The navigator without a window.
class StackScreenNavigatorCatalogoTest : public QObject
{
    Q_OBJECT

private:
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

private Q_SLOTS:
    void initTestCase()
    {
        QCOMPARE(navigatore.getActiveScreenID(), u""_s);
        StackScreenNavigatorCatalogo::popView(); // before the first screen it does nothing
        for (const VoceSchermata &voce : Schermate::getSchermate())
            for (const Chiave &classe : {voce.classe, voce.altraClasse})
                if (!classe.isEmpty())
                    SchermataProva::sostituisci(classe.toString().toLatin1());
    }

    void screensLeaveRoomForTheNotch()
    {
        Preferenze::setPreferenzaGlobale(Definizioni::TOP_PADDING, u"25"_s);
        ZelvoScreenDensityScaleFactorManager::avvia();
        navigatore.avvia(u"homeView"_s);
        QCOMPARE(navigatore.getTopPadding(), 25);
    }

    void tableIsWhole()
    {
        std::set<QString> id;
        for (const VoceSchermata &voce : Schermate::getSchermate())
            QVERIFY2(id.insert(voce.id).second, qPrintable(voce.id.toString()));
        QCOMPARE(id.size(), size_t(60));
        std::set<std::pair<QString, QString>> vie;
        for (const Via &via : Schermate::getVie()) {
            QVERIFY2(id.contains(via.da) && id.contains(via.a), qPrintable(via.da.toString() + via.a.toString()));
            QVERIFY(vie.insert({via.da, via.evento}).second);
        }
        QCOMPARE(vie.size(), size_t(97));
    }

    void sameEventLeadsOnFromEachScreen()
    {
        navigatore.avvia(u"homeView"_s);
        const auto *casa = SchermataProva::attiva();
        SchermataProva::attiva()->dispatchEvent(u"goRapporti"_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaRapportiView"_s);
        SchermataProva::attiva()->dispatchEvent(u"goRapporti"_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"rapportiView"_s);
        SchermataProva::attiva()->dispatchEvent(u"goNessuno"_s);
        SchermataProva::attiva()->dispatchEvent(u""_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"rapportiView"_s);

        navigatore.indietro();
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaRapportiView"_s);
        StackScreenNavigatorCatalogo::popView();
        QCOMPARE(navigatore.getActiveView(), casa); // it was covered, and is the same
        QCOMPARE(casa->passi, (QStringList{u"inizializza"_s, u"mostrata"_s, u"mostrata"_s}));
        navigatore.indietro(); // a home is the end of every way back
        QCOMPARE(navigatore.getActiveView(), casa);
    }

    void someWaysReplace_data()
    {
        QTest::addColumn<QString>("radice");
        QTest::addColumn<QStringList>("eventi");
        QTest::addColumn<QString>("arrivo");
        QTest::addColumn<QString>("sotto");
        QTest::newRow("a home takes the whole stack") << u"homeView"_s << QStringList{u"goLogin"_s, u"goHomeCliente"_s}
                                                      << u"homeClientiView"_s << u"homeClientiView"_s;
        QTest::newRow("the catalogue replaces its categories")
            << u"homeView"_s << QStringList{u"goCategorieGrafiche"_s, u"goArticoli"_s} << u"articoliView"_s
            << u"homeView"_s;
        QTest::newRow("and they the catalogue") << u"homeView"_s << QStringList{u"goArticoli"_s, u"goCategorie"_s}
                                                << u"categorieGraficheView"_s << u"homeView"_s;
        QTest::newRow("the order button comes back to the catalogue")
            << u"homeView"_s << QStringList{u"goArticoli"_s, u"goOrdine"_s} << u"ordineView"_s << u"articoliView"_s;
        QTest::newRow("the catalogue is left for the order")
            << u"homeView"_s << QStringList{u"goArticoli"_s, u"-goOrdine"_s} << u"ordineView"_s << u"homeView"_s;
    }
    void someWaysReplace()
    {
        QFETCH(QString, radice);
        QFETCH(QStringList, eventi);
        QFETCH(QString, arrivo);
        QFETCH(QString, sotto);
        navigatore.avvia(radice);
        for (const QString &evento : eventi) {
            if (evento.startsWith(u'-'))
                SchermataProva::attiva()->esciCon(evento.mid(1));
            else
                SchermataProva::attiva()->dispatchEvent(evento);
        }
        QCOMPARE(navigatore.getActiveScreenID(), arrivo);
        navigatore.indietro();
        QCOMPARE(navigatore.getActiveScreenID(), sotto);
    }

    /// The home reopens an interrupted order while it is still opening itself.
    void eventOfAnOpeningScreenWaits()
    {
        SchermataProva::sostituisci("CatalogoHomeView", u"goOrdine"_s);
        QStringList ordine;
        const auto legame = connect(&navigatore, &StackScreenNavigatorCatalogo::aperta, this,
                                    [&](QObject *vista) { ordine += qobject_cast<SchermataProva *>(vista)->titolo; });
        navigatore.avvia(u"homeView"_s);
        disconnect(legame);
        SchermataProva::sostituisci("CatalogoHomeView");
        QCOMPARE(ordine, (QStringList{u"CatalogoHomeView"_s, u"OrdineView"_s}));
    }

    void aScreenThatCantBeMadeStopsNothing()
    {
        navigatore.avvia(u"homeView"_s);
        Schermate::aggiungi("ClientiView", {},
                            []() -> std::unique_ptr<common::CatalogoView> { throw std::runtime_error("guasto"); });
        SchermataProva::attiva()->dispatchEvent(u"goClienti"_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
        SchermataProva::attiva()->dispatchEvent(u"goOrdini"_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"ordiniView"_s);
        SchermataProva::sostituisci("ClientiView");
    }

    void coveredScreenCantMoveTheUser()
    {
        navigatore.avvia(u"homeView"_s);
        SchermataProva *casa = SchermataProva::attiva();
        casa->dispatchEvent(u"goClienti"_s);
        casa->dispatchEvent(u"goOrdini"_s);
        QCOMPARE(navigatore.getActiveScreenID(), u"clientiView"_s);
    }

    void screensShareTheirDataUntilTheAccountChanges()
    {
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->data().set(NavigatorData::ID_CLIENTE, u"17"_s);
        SchermataProva::attiva()->dispatchEvent(u"goCliente"_s);
        const NavigatorData &data = SchermataProva::attiva()->data();
        QCOMPARE(data.get<QString>(NavigatorData::ID_CLIENTE), u"17"_s);
        QCOMPARE(data.get<bool>(NavigatorData::ID_CLIENTE), false);
        QCOMPARE(data.get<bool>(NavigatorData::SELEZIONA_CLIENTE), false);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
        QCOMPARE(data.get<QString>(NavigatorData::ID_CLIENTE), u"17"_s);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        QCOMPARE(data.get<QString>(NavigatorData::ID_CLIENTE), u""_s);
    }

    void settingsChooseBetweenTwoClasses_data()
    {
        QTest::addColumn<QString>("nuova");
        QTest::addColumn<bool>("isMultiplo");
        QTest::addColumn<QString>("articoli");
        QTest::addColumn<QString>("login");
        QTest::newRow("as installed") << u""_s << true << u"views::articoli::CatalogoView"_s
                                      << u"LoginMultiAziendaView"_s;
        QTest::newRow("older") << u"0"_s << false << u"ArticoliView"_s << u"LoginView"_s;
    }
    void settingsChooseBetweenTwoClasses()
    {
        QFETCH(QString, nuova);
        QFETCH(bool, isMultiplo);
        Preferenze::setPreferenzaString(Definizioni::ARTICOLI_VIEW_NUOVA, nuova);
        PreferenzeStatiche::isLoginMultiplo = isMultiplo;
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->dispatchEvent(u"goArticoli"_s);
        QTEST(SchermataProva::attiva()->titolo, "articoli");
        navigatore.indietro();
        SchermataProva::attiva()->dispatchEvent(u"goLogin"_s);
        QTEST(SchermataProva::attiva()->titolo, "login");
    }
};

PROVA(StackScreenNavigatorCatalogoTest);
#include "StackScreenNavigatorCatalogoTest.moc"
