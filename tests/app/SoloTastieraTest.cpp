#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/Ordini.h"
#include "giornata/Aziende.h"
#include "giornata/Dito.h"
#include "giornata/Giornata.h"
#include "objects/clienti/Soggetto.h"
#include "views/PagineProva.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>

using namespace Qt::StringLiterals;

/// Who has no mouse takes an order as well, and need not press Tab for ever.
class SoloTastieraTest : public QObject
{
    Q_OBJECT

    static constexpr int TAB_DI_FILA = 5;

    QQuickWindow *m_finestra = nullptr;
    std::unique_ptr<Dito> m_occhi; ///< it touches nothing here

    void premi(Qt::Key tasto) const
    {
        m_occhi->attendiRiposo();
        if (tasto == Qt::Key_Return && GestorePopup::getInstance().getUltimo())
            QTest::qWait(500); // a popup that nobody can have read takes no answer
        QTest::keyClick(m_finestra, tasto);
    }
    void scrivi(const QString &testo) const
    {
        for (const QChar lettera : testo)
            QTest::keyClick(m_finestra, lettera.toLatin1());
    }
    QString getFuoco() const
    {
        const QQuickItem *voce = m_finestra->activeFocusItem();
        while (voce && voce->objectName().isEmpty())
            voce = voce->parentItem();
        return voce ? voce->objectName() : QString();
    }
    /// Presses the key until the keyboard is there.
    void vai(const QString &nome, Qt::Key tasto = Qt::Key_Tab, int volte = TAB_DI_FILA) const
    {
        premi(Qt::Key_Shift); // any key brings the keyboard back from a popup that has gone
        QStringList via{getFuoco()};
        while (via.last() != nome && via.size() <= volte) {
            premi(tasto);
            via += getFuoco();
        }
        if (via.last() != nome)
            throw Difetto{nome + " is not on the way "_L1 + via.join(" > "_L1)};
    }
    /// In a popup, which may be a message.
    void attendi(const QString &nome) const
    {
        m_occhi->attendiComunque(nome, [&] {
            const QQuickItem *tasto = m_occhi->vede(nome);
            return tasto && tasto->isEnabled();
        });
    }
    /// A tile of the home, by the arrows.
    void apri(const QString &riquadro, const QString &schermata, Qt::Key verso = Qt::Key_Right) const
    {
        m_occhi->attendiComunque(u"home"_s, [] { return Dito::getSchermata() == "homeView"_L1; });
        vai(riquadro, verso, 10);
        premi(Qt::Key_Return);
        m_occhi->attendiSchermata(schermata);
    }

    void ordina();

private Q_SLOTS:
    void anOrderFromTheLoginToTheSending()
    {
        try {
            ordina();
        } catch (const Difetto &difetto) {
            QFAIL(qPrintable(difetto.descrizione));
        } catch (const Intoppo &intoppo) {
            QFAIL(qPrintable(intoppo.motivo));
        }
    }
};

void SoloTastieraTest::ordina()
{
    const AvvisiProva avvisi;
    const QTemporaryDir ricevuti;
    Aziende aziende(ricevuti.path(), 600'000);
    Diario diario;
    diario.daFare = Giornata::getProgramma();
    Giornata giornata(aziende, diario);
    giornata.prosegui(); // the start
    m_finestra = qobject_cast<QQuickWindow *>(QGuiApplication::topLevelWindows().value(0));
    m_occhi = std::make_unique<Dito>(m_finestra);

    apri(u"goLogin"_s, u"loginView"_s);
    vai(u"aggiungi"_s);
    premi(Qt::Key_Return);
    attendi(u"nome"_s);
    vai(u"nome"_s);
    scrivi(Aziende::getLogin(Aziende::PRIMA));
    vai(u"password"_s);
    scrivi(Aziende::getPassword(Aziende::PRIMA));
    premi(Qt::Key_Return);
    attendi(u"ok"_s);
    QCOMPARE(Dito::leggiPopup(), M::m(MCatalogo::LOGIN_ACCESSO_EFFETTUATO));
    premi(Qt::Key_Return);
    premi(Qt::Key_Escape);

    apri(u"goSync"_s, u"syncView"_s);
    vai(u"sincronizza"_s);
    premi(Qt::Key_Return);
    m_occhi->attendiComunque(u"end of the download"_s, [this] {
        return m_occhi->vede(u"sincronizza"_s)->isEnabled()
               && m_occhi->vede(u"anelloCatalogo"_s)->property("percentuale") == 100;
    });
    if (Dito::isMessaggio()) { // the pictures are still on their way
        attendi(u"ok"_s);
        premi(Qt::Key_Return);
    }
    premi(Qt::Key_Escape);

    apri(u"goOrdini"_s, u"ordiniView"_s, Qt::Key_Left);
    premi(Qt::Key_Down);
    vai(u"nuovo"_s);
    premi(Qt::Key_Return);
    // A quick hand doesn't wait for the popup that asks for the customer.
    scrivi(u"Aurora"_s);
    QTest::keyClick(m_finestra, Qt::Key_Down);
    QTest::keyClick(m_finestra, Qt::Key_Return);
    m_occhi->attendi(u"customer"_s, [] { return Ordini::getCliente() != nullptr; });
    QVERIFY(Ordini::getCliente()->getDenominazione().startsWith("Boutique Aurora"_L1));
    m_occhi->attendiSchermata(u"ordineView"_s);
    vai(u"aggiungiButton"_s);
    premi(Qt::Key_Return);
    m_occhi->attendiSchermata(u"articoliView"_s);
    vai(u"testoRicerca"_s);
    scrivi(u"AC009"_s);
    premi(Qt::Key_Return);
    m_occhi->attendi(u"single article"_s, [this] { return !m_occhi->vede(u"tessera1"_s); });
    premi(Qt::Key_Down);
    premi(Qt::Key_Plus);
    premi(Qt::Key_Escape);
    m_occhi->attendiSchermata(u"ordineView"_s);
    vai(u"salva"_s, Qt::Key_Backtab);
    premi(Qt::Key_Return);
    attendi(u"si"_s);
    premi(Qt::Key_Return);
    m_occhi->attendiSchermata(u"ordiniView"_s);
    premi(Qt::Key_Escape);
    apri(u"goOrdini"_s, u"ordiniView"_s, Qt::Key_Left);
    vai(u"nuovo"_s); // also past a row
    premi(Qt::Key_Escape);

    apri(u"goInvio2"_s, u"invioView2"_s);
    vai(u"invia"_s);
    premi(Qt::Key_Return);
    m_occhi->trova(u"completato"_s);
    QCOMPARE(aziende.getRicevuti(Aziende::PRIMA).size(), 1);
}

PROVA(SoloTastieraTest);
#include "SoloTastieraTest.moc"
