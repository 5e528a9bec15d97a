#include "IndirizziProva.h"
#include "Prova.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"
#include "views/info/CatalogoInfoView.h"
#include "views/info/InfoView.h"
#include "views/info/UrlView.h"
#include "views/info/ZelvoInfoView.h"
#include "views/popups/GestorePopup.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The information screens without a window.
class InfoTest : public QObject
{
    Q_OBJECT

    IndirizziProva m_sistema;

private Q_SLOTS:
    void init()
    {
        PreferenzeManager::getInstance()->clear();
        m_sistema.aperti.clear();
    }

    void companyWithoutSettingsHasOnlyAName()
    {
        CatalogoInfoView vista;
        vista.inizializza();
        QCOMPARE(vista.property("nomeAzienda").toString(), u"Nome azienda"_s);
        QCOMPARE(vista.property("gruppo").toList().size(), 0);
    }

    void companyIsReachedByWhatIsStored()
    {
        const QMap<QString, QString> valori{
            {u"INFO_NOME_AZIENDA"_s, u""_s},
            {u"INFO_WHATSAPP"_s, u"39333"_s},
            {u"INFO_SITO_WEB"_s, u"acme.example"_s},
            {u"INFO_FAX_1"_s, u"06/2"_s},
            {u"INFO_FAX_2"_s, u"06 3"_s},
            {u"INFO_FAX_2_DESCRIZIONE"_s, u"Fax ufficio"_s},
            {u"INFO_TELEFONO_2"_s, u"+39 06.1"_s},
            {u"INFO_EMAIL"_s, u"a@acme.example"_s},
            {u"INFO_INDIRIZZO"_s, u"Via Roma 1"_s},
        };
        for (auto valore = valori.begin(); valore != valori.end(); ++valore)
            Preferenze::setPreferenzaString(valore.key(), valore.value());
        CatalogoInfoView vista;
        vista.inizializza();
        QCOMPARE(vista.property("nomeAzienda").toString(), u""_s);
        QStringList testi;
        const QVariantList gruppo = vista.property("gruppo").toList();
        for (int i = 0; i < gruppo.size(); ++i) {
            testi += gruppo.at(i).value<RecapitoAzienda>().testo;
            vista.apri(i);
        }
        QCOMPARE(testi, (QStringList{u"Via Roma 1"_s, u"Telefono: +39 06.1"_s, u"Fax: 06/2"_s, u"Fax ufficio 06 3"_s,
                                     u"a@acme.example"_s, u"acme.example"_s, u"39333"_s}));
        QVERIFY(m_sistema.aperti.takeFirst().endsWith(u"Via%20Roma%201"));
        QCOMPARE(m_sistema.aperti, (QStringList{u"tel:+39061"_s, u"tel:062"_s, u"tel:063"_s, u"mailto:a@acme.example"_s,
                                                u"http://acme.example"_s, u"https://wa.me/39333"_s}));
    }

    void aPartnerTakesTheMakersPlace()
    {
        ZelvoInfoView produttore;
        produttore.inizializza();
        QVERIFY(!produttore.property("nome").toString().isEmpty());
        Preferenze::setPreferenzaString(u"PARTNER_NOME", u"Socio"_s);
        Preferenze::setPreferenzaString(u"PARTNER_INDIRIZZO", u""_s);
        Preferenze::setPreferenzaString(u"PARTNER_TEL", u"06 1"_s);
        ZelvoInfoView socio;
        socio.inizializza();
        QCOMPARE(socio.property("nome").toString(), u"Socio"_s);
        QCOMPARE(socio.property("indirizzo").toString(), u""_s);
        QCOMPARE(socio.property("mail"), produttore.property("mail"));
        socio.telefona();
        QCOMPARE(m_sistema.aperti, QStringList{u"tel:061"_s});
    }

    void aPageThatFailsLeadsBackAndKeepsItsAddress_data()
    {
        QTest::addColumn<QString>("indirizzo");
        QTest::addColumn<QString>("errore");
        QTest::addColumn<QString>("messaggio");
        const QString segreto = u"https://documenti.example/?p=segreta"_s;
        QTest::newRow("no network") << segreto << u"net::ERR_INTERNET_DISCONNECTED"_s
                                    << u"Connessione a internet assente"_s;
        QTest::newRow("another failure") << segreto << u"Can't load https://documenti.example/?p=segreta now"_s
                                         << u"Errore o connessione a Internet (Can't load now)"_s;
        QTest::newRow("a script") << u"javascript:alert(1)"_s << u""_s
                                  << u"Errore o connessione a Internet (javascript)"_s;
    }
    void aPageThatFailsLeadsBackAndKeepsItsAddress()
    {
        QFETCH(QString, indirizzo);
        QFETCH(QString, errore);
        UrlView::url = indirizzo;
        UrlView vista;
        vista.inizializza();
        QCOMPARE(UrlView::url, QString());
        QSignalSpy eventi(&vista, &common::CatalogoView::evento);
        if (errore.isEmpty())
            vista.transizioneCompletata();
        else
            vista.errore(errore);
        QCOMPARE(eventi.size(), 1);
        QCOMPARE(eventi.first().first().toString(), common::CatalogoView::COMPLETE.toString());
        Popup *popup = GestorePopup::getInstance().getUltimo();
        QVERIFY(popup);
        QTEST(popup->property("text").toString(), "messaggio");
        popup->close();
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }
};

PROVA(InfoTest);
#include "InfoTest.moc"
