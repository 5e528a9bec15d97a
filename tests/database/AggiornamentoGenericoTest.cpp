#include "database/AggiornamentoGenerico.h"
#include "DatabaseProva.h"
#include "Prova.h"
#include "common/processi/ProgressListenerVuoto.h"

using namespace Qt::StringLiterals;

/// Three versions; the second can be broken.
class AggiornamentoProva : public AggiornamentoGenerico
{
public:
    int getUltimaVersione() const override { return 3; }
    QMap<int, QStringList> getAggiornamenti() const override
    {
        return {{1, {u"ALTER TABLE scaffali ADD COLUMN nota VARCHAR(9) DEFAULT 'x'"_s}},
                {2,
                 {u"alter table scaffali add column PESO FLOAT"_s, // it is there
                  u"UPDATE scaffali SET peso = peso + 1"_s, istruzione}},
                {3, {u"UPDATE scaffali SET nota = 'fine'"_s}}};
    }
    QString istruzione = u"UPDATE scaffali SET nota = 'due'"_s;
};

class AggiornamentoGenericoTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<AggiornamentoProva> m_aggiornamento;
    QStringList m_righe;
    int m_conclusi = 0;

    static ResolverGenerico &resolver() { return ResolverGenerico::getInstance(); }
    static QString valore(const QString &query) { return resolver().getValoriCampoQuery(query).value(0); }
    static QString versione() { return valore(u"SELECT versione FROM informazioni"_s); }

    /// Reports to the test, and answers its questions.
    void ascolta(bool continua)
    {
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionInfo([this](const QString &riga) { m_righe.append(riga); });
        listener->setFunctionCompletato([this] { ++m_conclusi; });
        listener->setFunctionRichiedi(
            [continua](const QString &, const ProgressListener::Risposta &risposta) { risposta(continua); });
        m_aggiornamento->setListener(listener);
    }

private Q_SLOTS:
    /// A file with one shelf, at version 0.
    void init()
    {
        m_righe.clear();
        m_conclusi = 0;
        m_aggiornamento = std::make_shared<AggiornamentoProva>();
        AggiornamentoGenerico::setInstance(m_aggiornamento);
        ResolverGenerico::setInstance(std::make_shared<ResolverProva>());
        resolver().eliminaDatabase();
        resolver().inizializza();
        resolver().eseguiQueryUpdate(u"INSERT INTO scaffali (id, peso) VALUES (1, 1)"_s);
        resolver().eseguiQueryUpdate(u"UPDATE informazioni SET versione = 0"_s);
    }

    void bringsAnOldFileForwardAtItsOpening()
    {
        ascolta(false);
        QVERIFY(m_aggiornamento->controllaAggiornamenti());
        resolver().inizializza();
        QCOMPARE(versione(), u"3"_s);
        QCOMPARE(valore(u"SELECT nota || peso FROM scaffali"_s), u"fine2.0"_s);
        QVERIFY(!m_aggiornamento->isRichiestaGUI);
        QCOMPARE(m_conclusi, 1);
        QCOMPARE(m_righe.size(), 9); // how many there are, then each with its version's stamp
        QVERIFY(m_righe.at(3).endsWith(" 3 di 8"_L1));

        QVERIFY(!m_aggiornamento->controllaAggiornamenti());
        resolver().inizializza();
        QCOMPARE(valore(u"SELECT peso FROM scaffali"_s), u"2"_s);
        QCOMPARE(m_conclusi, 2);
    }

    void aFailedVersionLeavesNothingBehind()
    {
        m_aggiornamento->istruzione = u"UPDATE manca SET x = 1"_s;
        resolver().inizializza();
        QVERIFY(resolver().isInizializzato());
        QCOMPARE(versione(), u"1"_s);
        QCOMPARE(valore(u"SELECT nota || peso FROM scaffali"_s), u"x1.0"_s);
        QVERIFY(m_aggiornamento->isRichiestaGUI);

        m_aggiornamento->istruzione = u"UPDATE scaffali SET nota = 'due'"_s;
        resolver().inizializza();
        QCOMPARE(versione(), u"3"_s);
        QCOMPARE(valore(u"SELECT peso FROM scaffali"_s), u"2"_s);
    }

    void goesOnWithoutAStatementWhenTheUserSaysSo()
    {
        m_aggiornamento->istruzione = u"UPDATE manca SET x = 1"_s;
        ascolta(true);
        resolver().inizializza();
        QCOMPARE(versione(), u"3"_s);
        QCOMPARE(valore(u"SELECT nota || peso FROM scaffali"_s), u"fine2.0"_s);
        QCOMPARE(m_conclusi, 1);
    }

    void aVersionThatCannotBeReadRunsNothing()
    {
        resolver().eseguiQueryUpdate(u"UPDATE informazioni SET versione = 'boh'"_s);
        resolver().inizializza();
        QCOMPARE(versione(), u"boh"_s);
        QVERIFY(!resolver().getConnection().getColonne(u"scaffali"_s).contains(u"nota"_s));
        QVERIFY(m_aggiornamento->isRichiestaGUI);
    }
};

PROVA(AggiornamentoGenericoTest);
#include "AggiornamentoGenericoTest.moc"
