#include "objects/articoli/ImpronteArticoli.h"
#include "Prova.h"
#include "common/file/HelperXML.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"

using namespace Qt::StringLiterals;
using P = PreferenzeStatiche;

class ImpronteArticoliTest : public QObject
{
    Q_OBJECT

    /// Each setting of the reader changes what becomes of it.
    const DocumentoXML m_documento = HelperXML::analizza(
        "<r><xar><cod>A</cod><des>Maglia di puro cotone a maniche lunghe, collo alto&amp;egrave;</des><dis>7</dis>"
        "<dis_A1>5</dis_A1><dis_A12>6</dis_A12><nu1>1</nu1><nu2>2</nu2><ste>6</ste><um>pezzi</um><cat>Uomo</cat>"
        "<gru>G</gru><com>B=1</com><co2>800</co2><xca><cat>Maglie</cat><liv>1</liv></xca>"
        "<xva><va1>S</va1><dis>3</dis></xva></xar></r>"_ba);
    const ElementoXML m_xar = m_documento->document_element().first_child();

    /// All that a save of the element leaves in the database.
    QString leggiSalvato() const
    {
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        const Transazioni::Punto punto(resolver.getTransazioni()); // undone
        Articolo articolo;
        articolo.getFromXML(m_xar);
        articolo.salva();
        QString salvato;
        for (const QString &tabella : u"articoli listini categorie immaginiaggiuntive varianti"_s.split(u' ')) {
            resolver.perOgniRiga("SELECT * FROM "_L1 + tabella, {}, [&](const Riga &riga) {
                for (int colonna = 2; colonna < riga.getNumeroColonne(); ++colonna) {
                    if (qstrcmp(riga.getNome(colonna), "articolo") != 0)
                        salvato += riga.getTesto(colonna) + u'|';
                }
            });
        }
        return salvato;
    }

    static void cambia(bool &campo) { campo = !campo; }
    template<class Numero>
    static void cambia(Numero &campo)
    {
        campo = campo > 1 ? campo / 50 : campo + 1;
    }
    static void cambia(QString &campo) { campo += u'2'; }

    /// Whether a setting has a say in what is saved; then it has one in the digest.
    template<class Tipo>
    bool isDecisivo(Tipo &campo, const char *nome, const QString &salvato, qint64 impronta)
    {
        const Tipo prima = campo;
        cambia(campo);
        MemoriaAccount::scadi(P::MOTIVO_SYNC);
        const bool isDiverso = leggiSalvato() != salvato;
        if (isDiverso && ImpronteArticoli::getImpronta(m_xar) == impronta)
            QTest::qFail(nome, __FILE__, __LINE__);
        campo = prima;
        return isDiverso;
    }

private Q_SLOTS:
    void init() { apriCatalogoNuovo(); }

    void everySettingThatShapesAnArticleCounts()
    {
        P::isDisponibilitaCodiceAgente = P::isVariantiTabella = true;
        P::codiceAgente = u"A1"_s;
        const QString salvato = leggiSalvato();
        const qint64 impronta = ImpronteArticoli::getImpronta(m_xar);
        int decisivi = 0;
#define CAMPO(tipo, nome, ...) decisivi += isDecisivo(P::nome, #nome, salvato, impronta)
#include "common/preferenze/PreferenzeStaticheCampi.h"
#undef CAMPO
        decisivi += isDecisivo(P::aliquotaIvaDefault, "aliquotaIvaDefault", salvato, impronta);
        decisivi += isDecisivo(P::unitaMisuraDefault, "unitaMisuraDefault", salvato, impronta);
        decisivi +=
            isDecisivo(P::isArticoliGruppoDaComponentiSempre, "isArticoliGruppoDaComponentiSempre", salvato, impronta);
        decisivi += isDecisivo(PreferenzeStaticheCommon::isXMLDecodificaHTML, "isXMLDecodificaHTML", salvato, impronta);
        QCOMPARE(decisivi, 13);
    }

    void anArticleIsReadAgainForANewColumn()
    {
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        ImpronteArticoli::prepara();
        Articolo articolo;
        articolo.getFromXML(m_xar);
        articolo.salva();
        ImpronteArticoli::registra(articolo.getId(), 1);
        resolver.getConnection().esegui(u"ALTER TABLE articoli DROP COLUMN steps"_s);
        QVERIFY(ImpronteArticoli::cerca(u"A"_s, 1).isInvariato);
        resolver.chiudiDatabase();
        resolver.inizializza();
        QCOMPARE(ImpronteArticoli::cerca(u"A"_s, 1).id, articolo.getId());
        QVERIFY(!ImpronteArticoli::cerca(u"A"_s, 1).isInvariato);
    }

    void everythingInAnElementCountsAndNothingBesideIt_data()
    {
        QTest::addColumn<QByteArray>("a");
        QTest::addColumn<QByteArray>("b");
        QTest::newRow("text") << "<r><x><a>1</a></x></r>"_ba
                              << "<r><x><a>2</a></x></r>"_ba;
        QTest::newRow("name") << "<r><x><a>1</a></x></r>"_ba
                              << "<r><x><b>1</b></x></r>"_ba;
        QTest::newRow("order") << "<r><x><a/><b/></x></r>"_ba
                               << "<r><x><b/><a/></x></r>"_ba;
        QTest::newRow("depth") << "<r><x><a/><b/></x></r>"_ba
                               << "<r><x><a><b/></a></x></r>"_ba;
        QTest::newRow("where a text ends") << "<r><x><a>b</a><c/></x></r>"_ba
                                           << "<r><x><a/><bc/></x></r>"_ba;
        QTest::newRow("attribute") << "<r><x><a xmlns='u'>1</a></x></r>"_ba
                                   << "<r><x><a>1</a></x></r>"_ba;
        QTest::newRow("the root's namespace") << "<r xmlns='u'><x><a>1</a></x></r>"_ba
                                              << "<r><x><a>1</a></x></r>"_ba;
    }
    void everythingInAnElementCountsAndNothingBesideIt()
    {
        QFETCH(QByteArray, a);
        QFETCH(QByteArray, b);
        const auto getImpronta = [](const QByteArray &xml) {
            return ImpronteArticoli::getImpronta(HelperXML::analizza(xml)->document_element().first_child());
        };
        QCOMPARE(getImpronta(a), getImpronta(a));
        QVERIFY(getImpronta(a) != getImpronta(b));
        QCOMPARE(getImpronta(QByteArray(a).replace("<r", "<r day='2'")), getImpronta(a));
    }
};

PROVA(ImpronteArticoliTest);
#include "ImpronteArticoliTest.moc"
