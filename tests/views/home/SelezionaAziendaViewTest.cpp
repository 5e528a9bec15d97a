#include "views/home/SelezionaAziendaView.h"
#include "Prova.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

class SelezionaAziendaViewTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        apriCatalogoNuovo();
        for (const auto &[azienda, isNascosto] : {std::pair(u"02 Alfa"_s, false),
                                                  {u"01 Beta"_s, false},
                                                  {u"Alfa 3"_s, false},
                                                  {u"01 Beta"_s, false},
                                                  {u""_s, false},
                                                  {u"Chiusa"_s, true}}) {
            Articolo articolo;
            articolo.setCodice(azienda);
            articolo.setCategoria(azienda);
            articolo.setNascosto(isNascosto);
            articolo.salva();
        }
    }

    void companiesComeFromTheVisibleArticles()
    {
        SelezionaAziendaView vista;
        vista.inizializza();
        QCOMPARE(vista.getAziende(), (QStringList{u"01 Beta"_s, u"02 Alfa"_s, u"Alfa 3"_s}));
        Preferenze::setPreferenzaBoolean(D::MULTIAZIENDA_ORDINA_CODICE, true);
        vista.inizializza();
        QCOMPARE(vista.getAziende(), (QStringList{u"02 Alfa"_s, u"Alfa 3"_s, u"01 Beta"_s}));
    }

    void aChoiceLeadsOnToWhereTheUserWasGoing_data()
    {
        QTest::addColumn<bool>("isVersoCatalogo");
        QTest::addColumn<QString>("evento");
        QTest::newRow("the catalogue") << true << u"goArticoli"_s;
        QTest::newRow("a new order") << false << u"goOrdine"_s;
    }
    void aChoiceLeadsOnToWhereTheUserWasGoing()
    {
        QFETCH(bool, isVersoCatalogo);
        QFETCH(QString, evento);
        if (isVersoCatalogo)
            GestoreIngressoCatalogo::getEventoHomeClienti();
        else
            GestoreIngressoCatalogo::getEventoNuovo();
        SelezionaAziendaView vista;
        QSignalSpy eventi(&vista, &SelezionaAziendaView::evento);
        vista.scegli(u"02 Alfa"_s);
        Ordini::nuovoOrdine({});
        QCOMPARE(Ordini::getOrdine()->getAzienda(), u"02 Alfa"_s);
        QCOMPARE(eventi.size(), 1);
        QCOMPARE(eventi.first().first().toString(), evento);

        vista.goBack(); // without a company there is no new order, but the one that was open stays
        QCOMPARE(Ordini::getOrdine() != nullptr, isVersoCatalogo);
        Ordini::setOrdine(nullptr);
    }
};

PROVA(SelezionaAziendaViewTest);
#include "SelezionaAziendaViewTest.moc"
