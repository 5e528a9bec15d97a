#include "Prova.h"
#include "Sorgenti.h"
#include "common/file/HelperXML.h"
#include "control/articoli/GestoreCategorieGrafiche.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "control/rapporti/HelperRapporti.h"
#include "invio/BancoInvio.h"
#include "invio/email/ServerSMTPProva.h"
#include "objects/clienti/Sospeso.h"
#include "objects/rapporti/Statistica.h"

#include <QProcess>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
struct CicloInterfacciaProva : CicloInvioProva
{
    static CicloInterfacciaProva &getInstance() { return getIstanza<CicloInterfacciaProva>(); }
    std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView) override
    {
        return std::make_shared<FornitoreOggettiIncrementale>();
    }
};

/// A record of a list, with nearly every element that the handbook names for it.
struct Campione
{
    QString file;
    QString salvati; ///< the rows that a download makes of such records; none: they are read from the file itself
    const char *xml;
};
const Campione CAMPIONI[]{
    {u"catalogo-all.xml"_s, u"articoli"_s,
     "<xar><cod>A</cod><des>Polo</des><pre>3</pre><iva>10</iva><dis>7</dis><dis_A01>8</dis_A01><um>MQ</um><ste>6</ste>"
     "<bar>800</bar><det>long</det><imm>a.jpg</imm><im2>b.jpg</im2><co2>801</co2><ord>4</ord><off>1</off><sco>15</sco>"
     "<sts>PZ=1;CF=6</sts><cor>R</cor><gru>G</gru><com>H</com><cat>Old</cat><civ>V</civ><pes>2</pes><url>u</url>"
     "<nu1>1</nu1><nu2>2</nu2><ca1>a</ca1><ca2>b</ca2><ca3>c</ca3><va1>S,M</va1><va2>R</va2><va3>3</va3>"
     "<va4>4</va4><va5>5</va5><va6>6</va6>"
     "<xli><cod>L</cod><pre>2</pre><qta>12</qta><fix>1</fix></xli><xca><cat>Men</cat><liv>2</liv></xca>"
     "<xva><va1>S</va1><va2>R</va2><va3>3</va3><va4>4</va4><va5>5</va5><va6>6</va6><bar>802</bar><imm>c.jpg</imm>"
     "<dis>3</dis><dis_A01>4</dis_A01><ste>2</ste><nu1>1</nu1><nu2>2</nu2><pre>9</pre><lis>L=8</lis></xva></xar>"},
    {u"catalogoc79ec7047f39104c8372382cb20f84c0.xml"_s, u"soggetti WHERE COALESCE(sedeaggiuntiva, '') IN ('', '0')"_s,
     "<xs><cod>C</cod><den>Bar</den><pi>1</pi><cf>2</cf><ind>i</ind><com>c</com><naz>n</naz><cap>40100</cap>"
     "<pro>BO</pro><ema>a@b.it</ema><tel>1</tel><lis>L</lis><pag>P</pag><scs>5</scs><iva>4</iva><fid>9</fid>"
     "<scp>8</scp><age>A01</age><gru>G</gru><pec>p@b.it</pec><cfa>0000000</cfa><fax>3</fax><cel>4</cel><tip>T</tip>"
     "<chi>Mon</chi><ban>b</ban><iba>IT1</iba><not>n</not><coo>44 11</coo><dav>1798373422822</dav><inv>7</inv>"
     "<ca1>1</ca1><ca2>2</ca2><ca3>3</ca3><blo>1</blo><nas>1</nas>"
     "<xsa><cod>S</cod><den>Branch</den></xsa><xstat><cod>x</cod></xstat>"
     "<xec><cod>F</cod><des>Invoice</des><dat>1767265200000</dat><das>1769943600000</das><tot>9</tot><sal>1</sal></xec>"
     "<xsc><art>A</art><scs>1</scs></xsc></xs>"},
    {u"provc79ec7047f39104c8372382cb20f84c0.xml"_s, u"sospesi WHERE soggetto = '0'"_s,
     "<xpr><cod>F</cod><des>Invoice</des><dat>1767265200000</dat><das>1769943600000</das><age>A01</age><sop>C</sop>"
     "<imp>2</imp><tod>3</tod><tot>1</tot><pag>1</pag></xpr>"},
    {u"sconti.xml"_s, u"sconti WHERE soggetto = 0"_s,
     "<xsc><art>A</art><cat>Men</cat><liv>1</liv><scs>5</scs><pre>2</pre><qti>1</qti><qtf>9</qtf>"
     "<dai>1767265200000</dai><daf>1769943600000</daf><gru>gru_G</gru><fix>1</fix><tip>A</tip>"
     "<not>F|20260101|1|2|3|</not></xsc>"},
    {u"paym.xml"_s, u"tipipagamenti"_s, "<xpa><cod>P</cod><des>30 days</des><scs>3</scs><blo>1</blo></xpa>"},
    {u"sped.xml"_s, u"spedizioni"_s, "<xsp><cod>S</cod><des>Courier</des><cos>9</cos><lss>L</lss></xsp>"},
    {u"stats_c79ec7047f39104c8372382cb20f84c0.xml"_s, u""_s,
     "<xstat><cod>Turnover</cod><xss><typ>Cliente</typ><des>Bar</des><val>7</val><xgv><k>2026-01</k><v>7</v></xgv>"
     "</xss></xstat>"},
};

const QString IMPOSTAZIONI = u"IMMAGINI_DOWNLOAD_AGENTI=0 VARIANTI_TABELLA=1 BARCODE_MULTIPLI=1 SCONTI_ABILITATI=1"
                             " PagamentiAbilitati=1 SpedizioniAbilitate=1 PROVVIGIONI_ABILITATE=1 RAPPORTI_ABILITATO=1"
                             " STATO_ORDINI_ABILITATO=1 LOGIN_TIMEOUT=600000 URLREQUEST_TIMEOUT=600000 "_s;
/// Elements that take the place of others
const QString ALTRE = u"VARIANTI_GRUPPO=1 MULTIAZIENDA_ABILITATO=1 DISPONIBILITA_CODICE_AGENTE=1"_s;
} // namespace

/// The handbook of the interface says what is so: its examples work, and what it names is read or written.
class InterfacciaTest : public QObject
{
    Q_OBJECT

    /// An example: a fenced block below a line that begins with its name in bold type, or a program.
    struct Blocco
    {
        QString capitolo;
        QString nome;
        QByteArray testo;
    };
    QList<Blocco> m_esempi;
    /// The names that a table explains, by what stands over its first column: "`xar`"; in its chapter.
    QMap<std::pair<QString, QString>, QStringList> m_tabelle;
    static inline const QString PYTHON = u"program"_s; ///< the name of a chapter's

    std::optional<ServizioEsempio> m_servizio;
    std::shared_ptr<DiarioProva> m_diario;

    void leggiManuale()
    {
        static const QRegularExpression grassetto(u"^\\*\\*([^*]+)\\*\\*"_s);
        static const QRegularExpression nomi(u"`([^`]+)`(?: to `([^`]+)`)?"_s);
        QString capitolo, nome, tabella;
        bool isBlocco = false;
        for (const QString &riga : HelperFile::getStringaDaFile(nelleSorgenti(u"docs/interface.md"_s)).split(u'\n')) {
            if (riga.startsWith("```"_L1)) {
                isBlocco = !isBlocco;
                if (isBlocco)
                    m_esempi.append({capitolo, riga == "```python"_L1 ? PYTHON : std::exchange(nome, {}), {}});
            } else if (isBlocco) {
                m_esempi.last().testo += riga.toUtf8() + '\n';
            } else if (riga.startsWith("## "_L1)) {
                capitolo = riga.sliced(3);
            } else if (const auto trovato = grassetto.match(riga); trovato.hasMatch()) {
                nome = trovato.captured(1);
            }
            if (isBlocco || !riga.startsWith("| "_L1)) {
                tabella.clear();
                continue;
            }
            const QString prima = riga.split(u'|')[1].trimmed();
            if (tabella.isEmpty()) {
                tabella = prima;
                continue;
            }
            for (const QRegularExpressionMatch &trovato : nomi.globalMatch(prima)) {
                QStringList &elementi = m_tabelle[{capitolo, tabella}];
                elementi += trovato.captured(1);
                // "`va1` to `va6`"
                for (char16_t cifra = trovato.captured(1).back().unicode();
                     elementi.last() != trovato.captured(2) && !trovato.captured(2).isEmpty();)
                    elementi += trovato.captured(1).chopped(1) + QChar(++cifra);
            }
        }
    }
    QByteArray getEsempio(const QString &capitolo, const QString &nome) const
    {
        for (const Blocco &esempio : m_esempi) {
            if (esempio.capitolo == capitolo && esempio.nome == nome)
                return esempio.testo;
        }
        return "(the handbook has no such example)";
    }

    /// The first login of a device.
    QString accedi(const QMap<QString, QString> &installazione)
    {
        installa(installazione);
        CicloInterfacciaProva::getInstance(); // before anything asks for one
        FornitoriInvio::installaGanci();
        GanciCatalogo::get().creaPDFOrdine = &OrdinePDF::crea;
        GanciCatalogo::get().scriviFoglio = &HelperExcel::scriviFoglio;
        PonteGUI::setInstance(std::make_shared<PonteProva>());
        apriCatalogoNuovo();
        Preferenze::setPreferenzaNumber(Definizioni::LOGIN_TIMEOUT, 600'000);
        return entra(u"anna@rossi"_s, u"secret"_s);
    }
    /// Without a name the application asks by itself whether the user may go on.
    static QString entra(const QString &utente = {}, const QString &password = {})
    {
        const auto diario = std::make_shared<DiarioProva>();
        const std::shared_ptr<FornitoreLogin> login = CicloInterfacciaProva::getInstance().getFornitoreLogin();
        login->setListener(diario);
        login->login(utente, password);
        return diario->attendi();
    }
    QString aggiorna()
    {
        m_diario = std::make_shared<DiarioProva>();
        HelperSync::inizializza(m_diario);
        m_diario->esiti.clear();
        HelperSync::sincronizza();
        return m_diario->attendi();
    }
    static std::shared_ptr<Soggetto> getBar()
    {
        return ResolverGenerico::getInstance().getLista<Soggetto>(u"SELECT * FROM soggetti"_s).value(0);
    }
    /// Completed, and ready to go.
    static void ordina(const ListaDi<RigaOrdine> &righe, const std::function<void(Ordine &)> &completa = {})
    {
        const auto ordine = OrdineProva::ordine(righe, getBar());
        ordine->setNumeroOrdine(202600001 + contaRighe(u"ordini"_s));
        ordine->setData(QDateTime::currentMSecsSinceEpoch());
        ordine->setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        if (completa)
            completa(*ordine);
        ordine->ricalcola();
        ordine->salva();
    }
    /// Ten notebooks for the bar.
    static QString ordinaEInvia()
    {
        const std::shared_ptr<Articolo> quaderno = Articolo::getArticoloCodice(u"P02"_s);
        if (!quaderno || contaRighe(u"soggetti"_s) != 1)
            return u"nothing to order, or nobody"_s;
        ordina({OrdineProva::riga(quaderno, 10)});
        return invia();
    }
    static QString invia()
    {
        const auto diario = std::make_shared<DiarioProva>();
        GestoreInvio3().inviaSelezionati(GestoreInvio3::getOggettiDaInviare(), diario);
        return diario->attendi();
    }

    /// What a program prints in the folder of each order that has arrived, the first one first.
    QByteArrayList esegui(const QByteArray &programma) const
    {
        const QDir ricevuti(m_servizio->getCartellaRicevuti());
        QByteArrayList stampati;
        for (const QString &arrivato : ricevuti.entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name))
            stampati += esegui(programma, ricevuti.filePath(arrivato));
        return stampati;
    }
    static QByteArray esegui(const QByteArray &programma, const QString &cartella)
    {
        QProcess python;
        python.setProcessChannelMode(QProcess::MergedChannels);
        python.setWorkingDirectory(cartella);
        python.start(u"/usr/bin/python3"_s, {u"-c"_s, QString::fromUtf8(programma)});
        while (!python.waitForFinished(20) && python.state() != QProcess::NotRunning)
            QCoreApplication::processEvents(); // it may talk to a server whose output somebody must read
        return python.readAll();
    }

    /// The company of the first chapter, as "AZIENDA=rossi ./run" serves it.
    void apriAzienda(const QDir &cartella)
    {
        cartella.mkpath(u"rossi"_s);
        for (const Blocco &esempio : m_esempi) {
            if (esempio.capitolo == "In five minutes"_L1)
                HelperFile::scriviByteSuFile(cartella.filePath(esempio.nome), esempio.testo);
        }
        m_servizio.emplace(quint16(0), u"rossi"_s);
        m_servizio->setCartellaAzienda(cartella.filePath(u"rossi"_s));
        QCOMPARE(accedi(m_servizio->getInstallazione()), u""_s);
    }

    /// What Update has stored of each record, with the rows that belong to it, but for ids and times.
    static QStringList getContenuti(const QString &salvati)
    {
        QStringList contenuti;
        if (salvati.isEmpty()) {
            for (const std::shared_ptr<Statistica> &statistica : HelperRapporti::getStatistiche()) {
                contenuti += statistica->codice;
                for (const std::shared_ptr<SoggettoRapporto> &serie : statistica->soggettiRapporti)
                    contenuti.last() += u"|%1|%2|%3|%4"_s.arg(serie->tipo, serie->denominazione, serie->importo)
                                            .arg(serie->graphicValues.size());
            }
            return contenuti;
        }
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        const auto leggi = [&resolver](const QString &tabella, const QString &chiave, const QString &id) {
            QStringList colonne = resolver.getConnection().getColonne(tabella);
            for (const QString &colonna : {u"id"_s, u"ts"_s, u"sedeaggiuntiva"_s, chiave})
                colonne.removeAll(colonna);
            return resolver
                .getValoriCampoQuery("SELECT quote(%1) FROM %2 WHERE %3 = ? ORDER BY rowid"_L1.arg(
                                         colonne.join(u") || ',' || quote("_s), tabella, chiave),
                                     {id})
                .join(u'\n');
        };
        for (const QString &id : resolver.getValoriCampoQuery("SELECT id FROM %1 ORDER BY rowid"_L1.arg(salvati))) {
            contenuti += leggi(salvati.section(u' ', 0, 0), u"id"_s, id);
            for (const QString &tabella : u"varianti listini categorie immaginiaggiuntive"_s.split(u' '))
                contenuti.last() += u'|' + leggi(tabella, u"articolo"_s, id);
            for (const QString &tabella : u"sospesi sconti"_s.split(u' '))
                contenuti.last() += u'|' + leggi(tabella, u"soggetto"_s, id);
            contenuti.last() += u'|' + leggi(u"soggetti"_s, u"sedeaggiuntiva"_s, id);
        }
        return contenuti;
    }
    /// The elements of a record that make no difference, whether they are there or not: it is published once as it is,
    /// and once for each of them without that one.
    QStringList getIgnorati(const Campione &campione, const QString &record, QStringList elementi)
    {
        for (const QString &impostazioni : {IMPOSTAZIONI, QString(IMPOSTAZIONI + ALTRE)}) {
            OrdineProva::imposta(impostazioni);
            QByteArray file = campione.xml;
            for (const QString &elemento : std::as_const(elementi)) {
                pugi::xml_document documento;
                documento.load_string(campione.xml);
                pugi::xml_node trovato = documento.select_node(("//" + record.toLatin1()).constData()).node();
                const QByteArray suo = elemento.toLatin1();
                if (!trovato.remove_child(suo.constData()))
                    trovato.append_child(suo.constData()).text() = 1; // what changes the others' meaning
                file += HelperXML::getMarkup(documento.document_element()).toUtf8();
            }
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM articoli"_s);
            ResolverGenerico::getInstance().eseguiQueryUpdate(u"DELETE FROM soggetti"_s);
            m_servizio->setFile(campione.file, "<r>" + file + "</r>");
            if (const QString errore = aggiorna(); !errore.isEmpty())
                return {errore};
            const QStringList contenuti = getContenuti(campione.salvati);
            if (contenuti.size() <= elementi.size())
                return {u"%1 of %2"_s.arg(contenuti.size()).arg(elementi.size() + 1)};
            qsizetype posto = 0;
            elementi.removeIf([&](const QString &) { return contenuti[++posto] != contenuti.first(); });
        }
        OrdineProva::imposta(u"VARIANTI_GRUPPO=0 MULTIAZIENDA_ABILITATO=0 DISPONIBILITA_CODICE_AGENTE=0"_s);
        return elementi;
    }

private Q_SLOTS:
    void initTestCase()
    {
        QCoreApplication::setApplicationVersion(u"3.12.5"_s);
        leggiManuale();
    }
    void cleanup()
    {
        HelperSync::disconnect();
        Ordini::setOrdine(nullptr);
        m_servizio.reset();
    }

    void fiveMinutesAreEnough()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        QCOMPARE(aggiorna(), u""_s);
        QCOMPARE(ordinaEInvia(), u""_s);

        QCOMPARE(esegui(getEsempio(u"Reading an order"_s, PYTHON)),
                 QByteArrayList{"202600001 C1 Bar Aurora 36.6\nP02 10 3 0\n"_ba});
    }

    void theTotalFollowsFromTheLines_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QByteArray>("costanti");
        QTest::newRow("free goods without VAT") << u"OMAGGI_GESTIONE_NUOVA=0"_s << ""_ba;
        QTest::newRow("free goods with VAT, shipping at 10 %")
            << u"OMAGGI_GESTIONE_NUOVA=1 OMAGGI_ALIQUOTA_PADRE=1 ALIQUOTA_SPEDIZIONE=10"_s
            << "SHIPPING_VAT = 10\nFREE_GOODS_VAT = True\n"_ba;
    }
    void theTotalFollowsFromTheLines()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QByteArray, costanti);
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        QCOMPARE(aggiorna(), u""_s);
        OrdineProva::imposta(impostazioni);

        // Half a cent is what goes wrong: -2 at 8.25 less 5 % are -15.675.
        constexpr double PREZZI[] = {8.25, 0.35, 3, 24.9};
        const QStringList sconti{u""_s, u"M5"_s, u"M12.5"_s, u"M100"_s};
        QRandomGenerator caso(46);
        const auto scegli = [&caso](const auto &valori) { return valori[caso.bounded(int(std::size(valori)))]; };
        const auto aRate = [&](const char *codice) {
            const std::shared_ptr<Articolo> articolo = Articolo::getArticoloCodice(QString::fromLatin1(codice));
            const auto riga = OrdineProva::riga(articolo, caso.bounded(-2, 12), scegli(sconti), caso.bounded(3));
            riga->setPrezzo(scegli(PREZZI));
            return riga;
        };
        constexpr int ORDINI = 20;
        for (int i = 0; i < ORDINI; ++i) {
            ordina({aRate("P01"), aRate("P02"), aRate("P03"), aRate("P03")}, [&](Ordine &ordine) {
                ordine.setScontoPercentuale(caso.bounded(2) * 3);
                ordine.setScontoImporto(caso.bounded(2) * 1.5);
                ordine.setSpeseSpedizione(caso.bounded(2) * 12.55);
                ordine.setSpesePagamento(caso.bounded(2) * 2.1);
            });
        }
        QCOMPARE(invia(), u""_s);

        const QByteArray programma = getEsempio(u"The order's XML"_s, PYTHON);
        const qsizetype dopoLeCostanti = programma.indexOf("\ndef number");
        QVERIFY(dopoLeCostanti > 0);
        const QByteArrayList stampati =
            esegui(getEsempio(u"Reading an order"_s, PYTHON) + QByteArray(programma).insert(dopoLeCostanti, costanti));
        QCOMPARE(stampati.size(), ORDINI);
        for (const QByteArray &stampato : stampati) {
            const double totale = stampato.split('\n').first().split(' ').last().toDouble();
            QVERIFY2(stampato.trimmed().endsWith('\n' + QByteArray::number(totale, 'f', 2)), stampato.constData());
        }
    }

    void theServiceCanMailTheDocuments()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        QCOMPARE(aggiorna(), u""_s);
        OrdineProva::imposta(u"EmailAgente=anna@example.com DESTINATARI_AGGIUNTIVI=Store=store@example.com"
                             " DESTINATARIO_AGGIUNTIVO_CAMPO=1 CONSERVAZIONE_ORDINI=1"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET email = 'bar@example.com', campo1 = 'cook@example.com'"_s);
        // Who doesn't say that he keeps the order gets it a second time.
        m_servizio->setPortiere([this](const ServerProva::Richiesta &richiesta) {
            ServerProva::Risposta risposta = m_servizio->getRisposta(richiesta);
            risposta.corpo.replace("<clo>1</clo>", "");
            return risposta;
        });
        QCOMPARE(ordinaEInvia(), u""_s);
        const auto spedisci = [](const auto &invia) {
            const auto diario = std::make_shared<DiarioProva>();
            invia(diario);
            return diario->attendi();
        };
        QCOMPARE(spedisci([](const auto &diario) { InvioCliente::inviaScheda(getBar().get(), {}, diario); }), u""_s);
        QCOMPARE(spedisci([](const auto &diario) { InvioCliente::inviaEstrattoConto(getBar().get(), diario); }), u""_s);

        ServerSMTPProva posta;
        const QString impostazioni = posta.getImpostazioni();
        const auto leggi = [&impostazioni](const QString &chiave) {
            return QRegularExpression(chiave + u"=(\\S+)"_s).match(impostazioni).captured(1).toLatin1();
        };
        QCOMPARE(esegui(getEsempio(u"Orders"_s, PYTHON)
                            .replace("\"mail.example.com\", 587", "\"127.0.0.1\", " + leggi(u"PortaEmail"_s))
                            .replace("\"orders\", \"PASSWORD\"",
                                     '"' + leggi(u"UtenteEmail"_s) + "\", \"" + leggi(u"PasswordEmail"_s) + '"')),
                 QByteArrayList(4, ""_ba)); // the order, its copy for the archive, the sheet and the statement
        QMap<QString, QStringList> arrivati;
        for (const QJsonObject &messaggio : posta.ritira()) {
            const QJsonArray allegati = messaggio["allegati"_L1].toArray();
            const QByteArray primo = QByteArray::fromBase64(allegati[0].toString().toLatin1());
            QVERIFY(messaggio["testo"_L1].toString().size() > 10);
            const QString genere = allegati.isEmpty()         ? u"statement"_s
                                   : primo.startsWith("%PDF") ? u"order"_s
                                                              : u"sheet"_s;
            arrivati[genere] += messaggio["busta"_L1].toString().section(u'@', 0, 0) + QString::number(allegati.size());
            if (genere == "order"_L1)
                QCOMPARE(messaggio["oggetto"_L1].toString(), // the company says nobody's name
                         M::m(MCatalogo::ORDINE_ORDINE) + " 202600001/A01 Bar Aurora"_L1);
        }
        QStringList elenco;
        for (auto &&[genere, nomi] : arrivati.asKeyValueRange()) {
            nomi.sort();
            elenco += genere + u": "_s + nomi.join(u' ');
        }
        // The spreadsheet is the company's.
        QCOMPARE(elenco, (QStringList{u"order: anna1 bar1 cook1 orders2 store1"_s, u"sheet: anna1 orders1 store1"_s,
                                      u"statement: anna0 bar0 store0"_s}));
    }

    void itsMistakesAreNamed()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        QByteArray utenti = *m_servizio->getFile(u"auth.xml"_s);
        const QByteArray sha512 = QCryptographicHash::hash("secret", QCryptographicHash::Sha512).toHex();
        const QByteArray md5 = QCryptographicHash::hash("secret", QCryptographicHash::Md5).toHex();
        m_servizio->setFile(u"auth.xml"_s, utenti.replace("anna", " Anna ").replace(sha512, md5));
        QCOMPARE(accedi(m_servizio->getInstallazione()), u""_s); // the application takes these as well

        QByteArray impostazioni = *m_servizio->getFile(u"impostazioni.xml"_s);
        m_servizio->setFile(u"impostazioni.xml"_s, impostazioni.replace("S.r.l.", "& Figli <"));
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"^impostazioni.xml, line 3: "_s));
        QVERIFY(!accedi(m_servizio->getInstallazione()).isEmpty());
    }

    void whoIsDismissedLosesTheCatalogue()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        const auto isCongedato = [this](const QByteArray &utenti) {
            m_servizio->setFile(u"auth.xml"_s, utenti);
            return !entra().isEmpty() && Preferenze::getPreferenzaNumber(Definizioni::AUTODISTRUZIONE_SOFT_INIZIO) > 0;
        };
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"^auth.xml, line 1: "_s));
        QVERIFY(!isCongedato("<utenti><user>")); // half of it is written
        QVERIFY(isCongedato("<utenti/>"));
    }

    void theFolderMayHaveAPassword()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        const QString indirizzo = m_servizio->url(m_servizio->getCartella());
        m_servizio->setRisposta(u"/upload/auth_azienda.php"_s,
                                {.corpo = "<r><set><k>URLBase</k><v>" + indirizzo.toUtf8() + "</v><p>1</p></set></r>"});
        m_servizio->impostazioniRemote = {{u"URLBase"_s, QString(indirizzo).replace("://"_L1, "://anna:secret@"_L1)}};
        m_servizio->setPortiere([this](const ServerProva::Richiesta &richiesta) -> ServerProva::Risposta {
            const bool isSua = richiesta.intestazioni.value("authorization") == "Basic " + "anna:secret"_ba.toBase64();
            if (richiesta.percorso.startsWith(m_servizio->getCartella()) && !isSua)
                return {.stato = 401, .intestazioni = {{"WWW-Authenticate", "Basic realm=\"rossi\""}}};
            return m_servizio->getRisposta(richiesta);
        });
        QCOMPARE(accedi(m_servizio->getInstallazione()), u""_s);
        const auto isArrivata = [this](const QString &foto) {
            m_servizio->setFile(foto, "\xff\xd8");
            GestoreImmaginiAsincrone::getInstance().aggiungiImmagineDownload(foto, false, false);
            return QTest::qWaitFor(
                [&foto] { return QFile::exists(PreferenzeStaticheCommon::cartellaImmagini + u'/' + foto); });
        };
        QCOMPARE(aggiorna(), u""_s);
        QVERIFY(isArrivata(u"a.jpg"_s));
        CicloInterfacciaProva::getInstance().getFornitoreLogin()->getPreferenzeLogin(); // as the next start does
        QVERIFY(isArrivata(u"b.jpg"_s));
    }

    void aServiceOfOnesOwnNeedsThreeAnswers()
    {
        const QString capitolo = u"A service of your own"_s;
        ServerProva server;
        const auto qui = [&](const QString &nome) {
            return getEsempio(capitolo, nome).replace("https://orders.example", server.url({}).toUtf8());
        };
        for (const QString &nome : {u"upload/auth_azienda.php"_s, u"auth2/"_s, u"sendhttp/send.php"_s})
            server.setRisposta(u'/' + nome, {.corpo = qui("POST "_L1 + nome)});
        for (const Blocco &esempio : std::as_const(m_esempi)) {
            if (esempio.capitolo == "In five minutes"_L1)
                server.setRisposta(u'/' + esempio.nome, {.corpo = esempio.testo});
        }
        QMap<QString, QString> installazione;
        for (const QString &riga : QString::fromUtf8(qui(u"installazione.conf"_s)).split(u'\n', Qt::SkipEmptyParts))
            installazione.insert(riga.section(u'=', 0, 0), riga.section(u'=', 1));
        QCOMPARE(accedi(installazione), u""_s);
        QCOMPARE(aggiorna(), u""_s);
        QCOMPARE(ordinaEInvia(), u""_s);
        QCOMPARE(ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT stato FROM ordini"_s),
                 QStringList(Definizioni::ORDINE_STATO_INVIATO.toString()));
    }

    void everyExampleIsDownloaded()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        m_servizio->setFile(u"polo.jpg"_s, "\xff\xd8");
        OrdineProva::imposta(IMPOSTAZIONI);
        const auto pubblica = [&](bool isIncrementale) {
            QStringList nomi;
            for (const Blocco &esempio : std::as_const(m_esempi)) {
                if (!esempio.nome.startsWith("rossi/"_L1) || esempio.nome.contains("_-all_"_L1) != isIncrementale)
                    continue;
                m_servizio->setFile(esempio.nome.sliced(6), esempio.testo);
                nomi += esempio.nome.sliced(6);
            }
            m_servizio->richieste.clear();
            return nomi;
        };
        for (const bool isIncrementale : {false, true}) {
            const QStringList nomi = pubblica(isIncrementale);
            QVERIFY(nomi.size() > 4);
            if (isIncrementale)
                OrdineProva::imposta(
                    u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
            QCOMPARE(aggiorna(), u""_s);
            for (const QString &nome : nomi) {
                if (nome != "auth.xml"_L1 && nome != "impostazioni.xml"_L1)
                    QVERIFY2(m_servizio->getFileRichiesti().contains(nome), qPrintable(nome));
            }
            QVERIFY(!m_diario->contiene(M::m(MCatalogo::SYNC_NON_NUMERO)));
            const auto conta = [](const QString &tabelle) {
                QStringList numeri;
                for (const QString &tabella : tabelle.split(u' '))
                    numeri += QString::number(contaRighe(tabella));
                return numeri.join(u' ');
            };
            if (!isIncrementale) {
                QCOMPARE(conta(u"articoli listini categorie soggetti sospesi sconti tipipagamenti spedizioni"_s),
                         u"1 3 2 2 2 3 2 1"_s);
                QCOMPARE(HelperRapporti::getStatistiche().value(0)->codice, u"Turnover by customer"_s);
                QVERIFY(!GestoreCategorieGrafiche::getCategorieGrafiche({u"Men"_s}).first().image.isEmpty());
            } else {
                QCOMPARE(ScaricoProva::leggi("SELECT codice || prezzo || disponibilita FROM articoli"),
                         u"P010.6200.0"_s);
            }
        }
    }

    void whatWasPaidAfterTheFilesFiguresStaysPaid()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        const QString clienti = u"rossi/catalogoc79ec7047f39104c8372382cb20f84c0.xml"_s;
        QFile file(cartella.filePath(clienti));
        QVERIFY(file.open(QIODevice::WriteOnly) && file.write(getEsempio(u"Customers"_s, clienti)) > 0);
        file.close();
        QVERIFY(file.open(QIODevice::Append)
                && file.setFileTime(QDateTime::currentDateTime().addSecs(-3600), QFileDevice::FileModificationTime));
        QCOMPARE(aggiorna(), u""_s);
        OrdineProva::imposta(u"ESTRATTI_CONTO_ABILITATI=1 INCASSI_ABILITATI=1 INCASSI_SU_ESTRATTO=1 VISITE_INVIA=1"_s);
        QCOMPARE(Sospeso::getSaldoCliente(*getBar()), 244);

        Visita incasso;
        incasso.setIdSoggetto(getBar()->getId());
        incasso.setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        incasso.setAcconto(244);
        incasso.salva();
        QCOMPARE(invia(), u""_s);
        QCOMPARE(aggiorna(), u""_s);
        QCOMPARE(Sospeso::getSaldoCliente(*getBar()), 0);
    }

    void theCompanySaysWhatBecameOfAnOrder()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        QCOMPARE(aggiorna(), u""_s);
        QCOMPARE(ordinaEInvia(), u""_s);
        OrdineProva::imposta(IMPOSTAZIONI);
        m_servizio->setRisposta(u"/catalogo/stato_ordini/"_s,
                                {.corpo = getEsempio(u"What became of orders"_s, u"POST catalogo/stato_ordini/"_s)
                                              .replace("1798373422822", // the year must be the order's
                                                       ScaricoProva::leggi("SELECT data FROM ordini").toLatin1())});
        QCOMPARE(aggiorna(), u""_s);
        QVERIFY(ScaricoProva::leggi("SELECT stato3 FROM ordini").contains("Shipped"_L1));
    }

    void nothingThatItNamesIsIgnored()
    {
        const QTemporaryDir cartella;
        apriAzienda(cartella.path());
        for (const Campione &campione : CAMPIONI)
            m_servizio->setFile(campione.file, "<r>"_ba + campione.xml + "</r>");

        QStringList spiegati;
        for (const auto &[dove, elementi] : m_tabelle.asKeyValueRange()) {
            static const QRegularExpression elemento(u"^`(x\\w+)`$"_s);
            const QString record = elemento.match(dove.second).captured(1);
            const auto *campione = std::ranges::find_if(CAMPIONI, [&record](const Campione &altro) {
                return QByteArray(altro.xml).contains('<' + record.toLatin1() + '>')
                       && (record != "xsc"_L1 || altro.file == "sconti.xml"_L1);
            });
            if (record.isEmpty() || campione == std::end(CAMPIONI))
                continue;
            QStringList nomi = elementi;
            nomi.replaceInStrings(u"dis_"_s, u"dis_A01"_s);
            QCOMPARE(getIgnorati(*campione, record, nomi).join(u' '), u""_s);
            m_servizio->setFile(campione->file, "<r>"_ba + campione->xml + "</r>");
            spiegati += record;
        }
        spiegati.sort();
        QCOMPARE(spiegati.join(u' '), u"xar xca xec xli xpa xpr xs xsc xsp xss xstat xva"_s);
    }

    void theOrderHasTheElementsThatItNames()
    {
        apriCatalogoNuovo();
        OrdineProva::imposta(u"CodiceAgenteDanea=A01 VARIANTI_FORZA_CODICE=1"_s);
        const QString cliente = OrdineProva::cliente(u"Bar"_s)->getId();
        const QString articolo =
            OrdineProva::articolo(u"A"_s, 3, 22, [](Articolo &a) { a.setBarcode(u"800"_s); })->getId();
        const QMap<QString, QString> valori{{u"cli"_s, cliente}, {u"sed"_s, cliente},   {u"art"_s, articolo},
                                            {u"tip"_s, u"OR"_s}, {u"sig"_s, u"AAAA"_s}, {u"si2"_s, u"AAAA"_s},
                                            {u"sta"_s, u"C"_s},  {u"scs"_s, u"M5"_s},   {u"dat"_s, u"1767265200000"_s}};
        const auto getNomi = [&](const QString &record) {
            return m_tabelle.value({u"The order's XML"_s, "in `"_L1 + record + u'`'});
        };
        const auto componi = [&](const QString &record) {
            QString xml;
            for (const QString &nome : getNomi(record))
                xml += u"<%1>%2</%1>"_s.arg(nome, valori.value(nome, u"1"_s));
            return xml;
        };
        Ordine ordine;
        ordine.getFromXML(
            HelperXML::analizza("<xor>%1<xri>%2</xri></xor>"_L1.arg(componi(u"xor"_s), componi(u"xri"_s)).toUtf8())
                ->document_element());
        pugi::xml_document documento;
        const ElementoXML scritto = ordine.toXMLCompleto(documento);
        for (const QString &record : {u"xor"_s, u"xri"_s}) {
            QStringList scritti;
            for (const ElementoXML &figlio : (record == "xor"_L1 ? scritto : scritto.child("xri")).children()) {
                if (!QByteArray(figlio.name()).startsWith('x'))
                    scritti += QString::fromLatin1(figlio.name());
            }
            QStringList detti = getNomi(record);
            scritti.sort();
            detti.sort();
            QCOMPARE(scritti, detti);
        }
    }
};

PROVA(InterfacciaTest);
#include "InterfacciaTest.moc"
