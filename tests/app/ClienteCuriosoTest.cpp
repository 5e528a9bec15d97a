#include "AziendaEsempio.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "Sorgenti.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/file/HelperFile.h"
#include "common/testi/M.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/Accordo.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Spedizione.h"
#include "views/FinestraProva.h"

#include <QRandomGenerator>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

/// A customer who orders for himself touches whatever his screens show, and types amounts into whatever takes a text,
/// under the settings of the handbook's tasks.
class ClienteCuriosoTest : public QObject
{
    Q_OBJECT

    using Impostazioni = QList<std::pair<QString, QString>>;

    ServizioEsempio m_servizio;
    std::unique_ptr<FinestraProva> f;
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();
    QRandomGenerator m_caso{20261227};
    QHash<QString, int> m_provate; ///< how often, by screen, popup and name

    /// Those of all tasks of a chapter. Returned goods lower a total by design.
    static Impostazioni getImpostazioni(const QString &capitolo)
    {
        const QString manuale = HelperFile::getStringaDaFile(nelleSorgenti(u"docs/settings.md"_s));
        const QString compiti = manuale.section("\n### "_L1 + capitolo + u'\n', 1, 1).section("\n### "_L1, 0, 0);
        static const QRegularExpression voce(u"<set><k>(.+?)</k><v>(.*?)</v>"_s);
        Impostazioni impostazioni;
        for (const QString &compito : compiti.split("\n#### "_L1).mid(1)) {
            if (compito.startsWith("Returned goods"_L1))
                continue;
            for (const QRegularExpressionMatch &trovata : voce.globalMatch(compito))
                impostazioni.append({trovata.captured(1), trovata.captured(2)});
        }
        return impostazioni;
    }

    void chiudiPopup() const
    {
        QVERIFY(QTest::qWaitFor(
            [this] {
                if (Popup *popup = GestorePopup::getInstance().getUltimo())
                    popup->close();
                return f->isInRiposo();
            },
            60'000));
    }

    void tocca(const QPoint &punto) const
    {
        static QPointingDevice *const schermo = QTest::createTouchDevice();
        QTest::touchEvent(f->finestra, schermo).press(0, punto);
        QTest::touchEvent(f->finestra, schermo).release(0, punto);
    }

    static QString getNome(const QQuickItem *voce)
    {
        while (voce && voce->objectName().isEmpty())
            voce = voce->parentItem();
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return StackScreenNavigatorCatalogo::getInstance().getActiveScreenID() + u' '
               + QLatin1StringView(popup ? popup->metaObject()->className() : "") + u' '
               + (voce ? voce->objectName() : QString());
    }

    /// Touches something in sight that he has tried the least. Where that opens the keyboard, an amount follows.
    void provaQualcosa()
    {
        static constexpr const char *IMPORTI[] = {"0", "1", "50", "0,01", "99", "0=0"};
        std::pair<int, quint32> meno{std::numeric_limits<int>::max(), 0};
        QPoint punto;
        QString nome;
        for (const QQuickItem *voce : PagineProva::getVisibili(f->finestra->contentItem())) {
            const QPointF centro = voce->mapToScene(voce->boundingRect().center());
            if (!voce->isEnabled() || !voce->acceptedMouseButtons() || centro.isNull()
                || !QRectF({}, f->finestra->size() - QSize(1, 1)).contains(centro))
                continue;
            const std::pair<int, quint32> volte{m_provate.value(getNome(voce)), m_caso.generate()};
            if (volte < meno) {
                meno = volte;
                punto = centro.toPoint();
                nome = getNome(voce);
            }
        }
        ++m_provate[nome];
        tocca(punto);
        QTest::qWait(15);
        const QQuickItem *campo = f->finestra->activeFocusItem();
        if (!campo || !campo->property("selectedText").isValid())
            return;
        f->premi(Qt::Key_A, Qt::ControlModifier);
        f->scrivi(QLatin1StringView(IMPORTI[m_caso.bounded(int(std::size(IMPORTI)))]));
        f->premi(Qt::Key_Return);
    }

    /// From the home, by an event and these touches; a number is typed.
    void vai(const QString &evento, const QString &tocchi)
    {
        chiudiPopup();
        Ordini::setOrdine(nullptr);
        m_navigatore.avvia(u"homeClientiView"_s);
        QVERIFY(f->riposa());
        m_navigatore.getActiveView()->dispatchEvent(evento);
        for (const QString &nome : tocchi.split(u' ', Qt::SkipEmptyParts)) {
            QVERIFY(f->riposa());
            if (nome[0].isDigit())
                f->scrivi(nome);
            else
                f->toccaColDito(nome); // where it is offered
        }
    }

    /// What an order costs in which only the goods, the payment, the delivery and the shipping method were chosen.
    static double getDovuto(const Ordine &ordine)
    {
        Ordini::nuovoOrdine({});
        const std::shared_ptr<Ordine> onesto = Ordini::getOrdine();
        ListaDi<RigaOrdine> righe;
        for (const std::shared_ptr<RigaOrdine> &riga : ordine.getRighe(false)) {
            righe.append(std::make_shared<RigaOrdine>());
            righe.last()->setIdArticolo(riga->getIdArticolo());
            righe.last()->setVarianti(riga->getVarianti());
            righe.last()->setQuantita(riga->getQuantita());
            righe.last()->setAccordo(Accordo().getTesto());
        }
        onesto->setRighe(righe);
        onesto->setAzienda(ordine.getAzienda());
        onesto->setDataPrevista(ordine.getDataPrevista());
        onesto->setTipoPagamento(ordine.getTipoPagamento());
        for (const std::shared_ptr<Spedizione> &modo : Spedizione::getSpedizioni(onesto->getListino())) {
            if (modo->getCodice() == ordine.getSpedizione()) {
                onesto->setSpedizione(modo->getCodice());
                onesto->setSpeseSpedizione(modo->getCostofisso());
            }
        }
        AggiuntaOrdine::riprezzaRighe();
        const double dovuto = onesto->getTotaleIvato();
        Ordini::setOrdine(nullptr);
        return dovuto;
    }

private Q_SLOTS:
    void initTestCase()
    {
        installa(m_servizio.getInstallazione());
        OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
        f = std::make_unique<FinestraProva>();
        f->finestra->resize(800, 1280); // most of a form is in sight
        QVERIFY(QTest::qWaitForWindowExposed(f->finestra));
        PagineProva::accelera(10);
    }
    void cleanup() { chiudiPopup(); }
    void cleanupTestCase() { f.reset(); }

    void paysWhatTheRulesSay_data()
    {
        QTest::addColumn<QString>("capitolo");
        for (const char *capitolo : {"Prices and discounts", "Shipping, payment and minimum order",
                                     "Stock and quantities", "Taking orders", "Customers", "Catalogue"})
            QTest::newRow(capitolo) << QString::fromLatin1(capitolo);
    }
    void paysWhatTheRulesSay()
    {
        QFETCH(QString, capitolo);
        const Impostazioni impostazioni = getImpostazioni(capitolo);
        QVERIFY(impostazioni.size() > 5);
        apriCatalogoNuovo();
        AziendaEsempio::carica(AziendaEsempio::SenzaImpostazioni);
        OrdineProva::cliente(u"Boutique Aurora"_s, [](Soggetto &cliente) {
            cliente.setIdProposto(u"1"_s);
            cliente.setListino(u"NEGOZI"_s);
            cliente.setSconti(u"5"_s);
            cliente.setEmail(u"aurora@prova.example"_s);
        });
        for (const auto &[chiave, valore] : impostazioni)
            Preferenze::setPreferenzaString(chiave, valore);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        OrdineProva::imposta(u"INCASSI_ABILITATI=1 ACCONTO_DURANTE_ORDINE=1 OMAGGI_ABILITATI=1 "
                             "ESTRATTI_CONTO_ABILITATI=1 ORDINI_ELIMINABILI=0 BLOCCA_IMPOSTAZIONI=1"_s);
        m_provate.clear();
        M::setLingua(u"en"_s);
        Ordini::nuovoOrdine({});
        const auto polo = OrdineProva::riga(AziendaEsempio::articolo(u"UO002"_s), 13);
        polo->setVariante1(u"M"_s);
        polo->setVariante2(u"Rosso"_s);
        Ordini::getOrdine()->setRighe({OrdineProva::riga(AziendaEsempio::articolo(u"AC009"_s), 4), polo});
        AggiuntaOrdine::riprezzaRighe();
        Ordini::getOrdine()->salva();

        constexpr int TENTATIVI = 30;
        const std::pair<QString, QString> mete[] = {
            {u"goOrdini"_s, u"riga0"_s}, {u"goArticoli"_s, u"piu"_s},
            {u"goOrdini"_s, u"riga0"_s}, {u"goCliente"_s, u""_s},
            {u"goOrdini"_s, u"nuovo"_s}, {u"goArticoli"_s, u"tessera0"_s},
            {u"goOrdini"_s, u"menu"_s},  {u"goCliente"_s, u"estratto incassa importo 30 salva"_s},
            {u"goOrdini"_s, u"riga0"_s},
        };
        for (const auto &[evento, tocchi] : mete) {
            vai(evento, tocchi);
            for (int tentativo = 0; tentativo < TENTATIVI; ++tentativo)
                provaQualcosa();
            if (const std::shared_ptr<Ordine> aperto = Ordini::getOrdine(); aperto && aperto->getTotalePezzi() != 0) {
                aperto->ricalcola(false, true); // as the form does before it saves
                aperto->salva();
            }
        }
        chiudiPopup();

        const ListaDi<Ordine> ordini = ResolverGenerico::getInstance().getLista<Ordine>(u"SELECT * FROM ordini"_s);
        QVERIFY(!ordini.isEmpty());
        for (const std::shared_ptr<Ordine> &ordine : ordini) {
            QCOMPARE(ordine->getTipoDocumento(), u"OR"_s);
            for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe(false))
                QVERIFY(!riga->isOmaggio() && riga->getQuantitaOmaggio() == 0);
            const double totale = ordine->getTotaleIvato();
            QCOMPARE(totale, getDovuto(*ordine));
        }
        QCOMPARE(contaRighe(u"visite"_s, u"acconto <> 0"_s), 0U);
        if (capitolo.startsWith("Shipping"_L1)) // there the field holds his shipping costs
            QCOMPARE(Clienti::getFromId(u"1"_s)->getCampo1(), u""_s);
    }
};

PROVA(ClienteCuriosoTest);
#include "ClienteCuriosoTest.moc"
