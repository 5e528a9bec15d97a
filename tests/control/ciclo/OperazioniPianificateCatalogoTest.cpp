#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "control/ciclo/FornitoreFile.h"
#include "control/ciclo/FornitoreInvio.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "control/ordini/FornitoreNumerazioneN.h"
#include "objects/AggiornamentoCatalogo.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// A provider of both kinds that knows only what it is.
struct FornitoreNominato : FornitoreFile, FornitoreInvio
{
    void setListener(const ProgressListenerPtr &) override { }
    QString getNomeFile(const std::shared_ptr<Ordine> &) override { return {}; }
    void esporta(const std::shared_ptr<Ordine> &, const QString &) override { }
    QString getFormato() const override { return nome; }
    QStringList getFileTemporanei() const override { return {}; }
    void invia(const std::shared_ptr<Ordine> &) override { }
    void setVerbose(bool) override { }
    void inviaFileSingolo(const QString &, const QString &, const QString &, const std::shared_ptr<SoggettoEmail> &,
                          bool) override
    { }
    bool isCloud() const override { return false; }
    void setSoloConservazione(bool) override { }

    QString nome;
};

/// An application that has every provider.
class CicloCompleto : public CicloProva
{
public:
    static CicloCompleto &getInstance() { return getIstanza<CicloCompleto>(); }

    static std::shared_ptr<FornitoreNominato> crea(QStringView nome, int indice = 1)
    {
        auto fornitore = std::make_shared<FornitoreNominato>();
        fornitore->nome = nome.sliced(9).toString() + (indice == 1 ? u""_s : QString::number(indice));
        return fornitore;
    }
    std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView nome) override { return crea(nome); }
    std::shared_ptr<FornitoreFile> creaFornitoreFile(QStringView nome, int indice) override
    {
        return crea(nome, indice);
    }
};
} // namespace

class OperazioniPianificateCatalogoTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<PonteProva> m_ponte = std::make_shared<PonteProva>();

    static OperazioniPianificateCatalogo &ciclo() { return CicloCompleto::getInstance(); }
    static QString leggi(QStringView chiave) { return Preferenze::getPreferenzaString(chiave); }
    static void imposta(const QMap<QString, QString> &valori)
    {
        for (auto valore = valori.begin(); valore != valori.end(); ++valore)
            Preferenze::setPreferenzaString(valore.key(), valore.value());
    }

private Q_SLOTS:
    void initTestCase()
    {
        QCOMPARE(OperazioniPianificateCatalogo::getInstance(), nullptr);
        OperazioniPianificate::getInstance();
        QCOMPARE(OperazioniPianificateCatalogo::getInstance(), nullptr);
        OperazioniPianificate *viva = &CicloCompleto::getInstance();
        QCOMPARE(&CicloProva::getInstance(), viva);
        QCOMPARE(&OperazioniPianificate::getInstance(), viva);
        QCOMPARE(OperazioniPianificateCatalogo::getInstance(), viva);
        PonteGUI::setInstance(m_ponte);
    }
    void init()
    {
        PreferenzeManager::getInstance()->clear();
        ciclo().avvioApplicazione();
        m_ponte->mostrati.clear();
    }

    void aFirstStartLaysDownWhatAnAccountNeeds()
    {
        QVERIFY(Modalita::isModalitaAgente());
        QCOMPARE(leggi(D::IS_FIRSTRUN), u"1"_s);
        QCOMPARE(leggi(D::LINGUA), u"en"_s);
        QCOMPARE(leggi(D::TITOLO_HOME_VIEW), u"Zelvo Sales Catalog"_s);
        QCOMPARE(PreferenzeStatiche::titoloHomeView, u"Zelvo Sales Catalog"_s);
        QCOMPARE(leggi(u"PortaEmail2"), u"25"_s);
        QVERIFY(!ResolverCatalogo::getInstance().isInizializzato());

        imposta({{D::IS_FIRSTRUN, u"0"_s},
                 {D::LOGIN_MULTIPLO, u"0"_s},
                 {D::TITOLO_HOME_VIEW, u"Acme"_s},
                 {D::NOME_DITTA, u""_s},
                 {D::LINGUA, u"it"_s},
                 {u"MittenteEmail"_s, u"a@acme.example"_s},
                 {u"PortaEmail2"_s, u"587"_s}});
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        ciclo().avvioApplicazione();
        QVERIFY(Modalita::isModalitaCliente());
        QCOMPARE(leggi(D::IS_FIRSTRUN), u"0"_s);
        QCOMPARE(leggi(D::LOGIN_MULTIPLO), u"1"_s);
        QCOMPARE(leggi(D::TITOLO_HOME_VIEW), u"Acme"_s);
        QCOMPARE(leggi(D::NOME_DITTA), u"Velmora"_s);
        QCOMPARE(leggi(D::LINGUA), u"it"_s);
        QCOMPARE(leggi(u"MittenteEmail2"), u"a@acme.example"_s);
        QCOMPARE(leggi(u"PortaEmail2"), u"587"_s);
    }

    void aCompanyConfiguresTheApplication()
    {
        QVERIFY(!ciclo().isApplicazioneAttiva(true));
        Preferenze::setPreferenzaString(D::DESTINATARIO, u"ordini@acme.example"_s);
        QVERIFY(ciclo().isApplicazioneAttiva());
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        QVERIFY(!ciclo().isApplicazioneAttiva());
        QVERIFY(ciclo().isApplicazioneAttiva(true));
    }

    void whatWaitsForTheUserIsAskedOnce()
    {
        apriCatalogoNuovo();
        const auto aggiornamento = AggiornamentoGenerico::getInstance();
        aggiornamento->isRichiestaGUI = true;
        QObject schermata;
        ciclo().dopoAperturaGUI(&schermata);
        QVERIFY(!aggiornamento->isRichiestaGUI);
        QCOMPARE(ciclo().getNavigator(), &schermata);
        aggiornamento->isRichiestaGUI = true;
        ciclo().dopoAperturaGUI(&schermata);
        QVERIFY(aggiornamento->isRichiestaGUI);
        GestoreEccezioni::gestisciEccezioneGui(Errore(u"guasto"_s), &schermata);
        QCOMPARE(m_ponte->mostrati, QStringList{u"guasto"_s});
    }

    void reportsSayWhoseApplicationItIs()
    {
        ServerProva server;
        installa({{u"SERVER_PRODOTTO"_s, server.url({})}});
        server.setRisposta(u"/trace/"_s, {.corpo = "<ok/>"});
        imposta(
            {{D::DESTINATARIO, u"ordini@acme.example"_s}, {D::NOME_AGENTE, u"Anna"_s}, {D::EMAIL_AGENTE, u"a@b.c"_s}});
        QCoreApplication::setApplicationVersion(u"1.2.3"_s);
        GestoreEccezioni::gestisciEccezioneNascosta(u"Error #2036: niente"_s);
        GestoreEccezioni::gestisciEccezioneNascosta(u"guasto"_s);
        QTRY_COMPARE(server.richieste.size(), 1);
        QVERIFY(server.richieste.first().corpo.contains("<det>ordini@acme.example, ag Anna, em a@b.c</det>"));
        installa({});
    }

    void settingsChooseTheSender_data()
    {
        QTest::addColumn<QStringList>("accesi");
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<bool>("isFTP");
        QTest::newRow("none") << QStringList() << u"InvioMail"_s << false;
        QTest::newRow("the old one") << QStringList{u"INVIO_HTTP"_s, u"INVIO_MAIL2"_s} << u"InvioHTTP2"_s << false;
        QTest::newRow("two") << QStringList{u"INVIO_MAIL2"_s, u"INVIO_MAILFTP"_s} << u"InvioMailFTP"_s << true;
        QTest::newRow("mail") << QStringList{u"INVIO_MAIL2"_s} << u"InvioMail2"_s << false;
    }
    void settingsChooseTheSender()
    {
        QFETCH(QStringList, accesi);
        for (const QString &chiave : {u"INVIO_HTTP"_s, u"INVIO_HTTP2"_s, u"INVIO_MAIL2"_s, u"INVIO_MAILFTP"_s})
            Preferenze::setPreferenzaBoolean(chiave, accesi.contains(chiave));
        QTEST(std::static_pointer_cast<FornitoreNominato>(ciclo().getFornitoreInvio())->nome, "atteso");
        QTEST(ciclo().isUsaFTP(), "isFTP");
        QCOMPARE(leggi(D::INVIO_HTTP), u"0"_s);
    }

    void settingsChooseTheFilesOfAnOrder_data()
    {
        using Valori = QMap<QString, QString>;
        QTest::addColumn<Valori>("valori");
        QTest::addColumn<QString>("attesi");
        const Valori modelli{{u"INVIA_ORDINE_XML"_s, u"1"_s}, {u"FORNITORE_XML_PATTERN4"_s, u"x"_s}};
        Valori scelti = modelli;
        scelti.insert({{u"FORNITORE_XML_PATTERN"_s, u"x"_s},
                       {u"FORNITORE_XML_PATTERN3"_s, u"x"_s},
                       {u"FORNITORE_XML_INDICI_INVIO"_s, u"3,2,1"_s}});
        QTest::newRow("as they come") << Valori() << u"FileExcel"_s;
        QTest::newRow("two") << Valori{{u"INVIA_ORDINE_EXCEL"_s, u"0"_s},
                                       {u"INVIA_ORDINE_READYPRO"_s, u"1"_s},
                                       {u"INVIA_ORDINE_DANEA"_s, u"1"_s}}
                             << u"FileDanea FileReadyPro"_s;
        QTest::newRow("every template") << modelli << u"FileExcel FileXML FileXML4"_s;
        QTest::newRow("chosen templates") << scelti << u"FileExcel FileXML3 FileXML"_s;
    }
    void settingsChooseTheFilesOfAnOrder()
    {
        using Valori = QMap<QString, QString>;
        QFETCH(Valori, valori);
        imposta(valori);
        QStringList nomi;
        for (const auto &fornitore : ciclo().getFornitoriFile())
            nomi.append(fornitore->getFormato());
        QTEST(nomi.join(u' '), "attesi");
    }

    void aDocumentTypeCanHaveItsOwnFile()
    {
        imposta({{u"FORNITORE_FILE_DIRETTO_OR"_s, D::FORNITORE_FILE_PIPE},
                 {D::FORNITORE_FILE_DIRETTO, D::FORNITORE_FILE_XML}});
        Ordine ordine;
        QCOMPARE(ciclo().getFornitoreFileDiretto(ordine)->getFormato(), u"FilePipe"_s);
        ordine.setTipoDocumento(u"PR"_s);
        QCOMPARE(ciclo().getFornitoreFileDiretto(ordine)->getFormato(), u"FileXML"_s);
        Preferenze::setPreferenzaString(D::FORNITORE_FILE_DIRETTO, u""_s);
        QCOMPARE(ciclo().getFornitoreFileDiretto(ordine), nullptr);
    }

    void theNumberingStaysUntilTheSettingsChange()
    {
        const auto isContatore = [] {
            return dynamic_cast<FornitoreNumerazioneN *>(ciclo().getFornitoreNumerazione().get()) != nullptr;
        };
        QVERIFY(!isContatore());
        Preferenze::setPreferenzaString(D::NUMERAZIONE, D::NUMERAZIONE_N);
        QVERIFY(!isContatore());
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
        QVERIFY(isContatore());
        QCOMPARE(ciclo().getFornitoreOggetti(), nullptr); // not part of this application
    }

    void mailsTellWhoOrderedWhat()
    {
        Ordine ordine;
        ordine.setTsRighe(1706606100000);
        const QString testo = ciclo().getBodyTitolari(u"Rossi"_s, u"presto"_s, &ordine);
        const QStringList righe = testo.split(u"\r\n"_s);
        QVERIFY(righe.at(0).startsWith("Un agente "_L1) && righe.at(0).contains(" Rossi. "_L1));
        QCOMPARE(righe.at(2), M::m(MCatalogo::ORDINEPDF_NOTA_ORDINE) + u": presto"_s);
        QVERIFY(righe.at(4).startsWith("Ver. "_L1));
        QVERIFY(righe.at(5).startsWith("Mod. "_L1) && righe.at(6).startsWith("Inv. "_L1));
        QCOMPARE(righe.size(), 7); // no download so far
        Preferenze::setPreferenzaString(D::CODICE_AGENTE_DANEA, u"A7"_s);
        QVERIFY(ciclo().getBodyTitolari({}).startsWith("A7 "_L1));

        ordine.setNota(u"presto"_s);
        QVERIFY(ciclo().getBodyAgenti(&ordine).contains("Velmora. "_L1));
        Preferenze::setPreferenzaBoolean(D::EMAIL_NOTA_AGENTE, true);
        QVERIFY(ciclo().getBodyAgenti(&ordine).endsWith("\r\npresto"_L1));
        Preferenze::setPreferenzaString(D::EMAIL_TESTO_CLIENTE, u"Grazie"_s);
        QCOMPARE(ciclo().getBodyClienti(&ordine), u"Grazie"_s);
    }

    void othersGetTheOrderToo()
    {
        apriCatalogoNuovo();
        Soggetto cliente;
        cliente.setDenominazione(u"Rossi"_s);
        cliente.setPec(u"pec@rossi.example"_s);
        cliente.setIgnoraControlli(true);
        cliente.salva();
        Ordine ordine;
        ordine.setCliente(&cliente);
        ordine.setAzienda(u"B"_s);
        imposta({{D::DESTINATARI_AGGIUNTIVI, u"Ufficio = uff@acme.example; mag@acme.example; "_s},
                 {u"MULTIAZIENDA_DESTINATARI_B"_s, u"non valido;b@acme.example"_s},
                 {u"MULTIAZIENDA_DESTINATARIO_PEC_B"_s, u"1"_s},
                 {D::MULTIAZIENDA_ABILITATO, u"1"_s}});
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
        QStringList destinatari;
        for (const SoggettoEmail &destinatario : ciclo().getDestinatariAggiuntivi(&ordine))
            destinatari.append(destinatario.getNome() + u'=' + destinatario.getEmail());
        QCOMPARE(destinatari,
                 (QStringList{u"Ufficio=uff@acme.example"_s, u"mag@acme.example=mag@acme.example"_s,
                              u"b@acme.example=b@acme.example"_s, u"pec@rossi.example=pec@rossi.example"_s}));
        Preferenze::setPreferenzaString(D::DESTINATARI_AGGIUNTIVI, u"a b@acme.example"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, ciclo().getDestinatariAggiuntivi());
    }
};

PROVA(OperazioniPianificateCatalogoTest);
#include "OperazioniPianificateCatalogoTest.moc"
