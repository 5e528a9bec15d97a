#include "Prova.h"
#include "ServerFTPProva.h"
#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/processi/Esito.h"
#include "control/clienti/SospesoOverlay.h"
#include "control/ordini/GestoreStorico.h"
#include "control/ordini/HelperDisponibilita.h"
#include "invio/BancoInvio.h"
#include "objects/clienti/Sospeso.h"
#include "sync/ravik/RavikProva.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 3;
constexpr int NEL_FURGONE = 12;
constexpr qint64 ORA = 3'600'000;

/// The lifecycle object of a whole agent without screens, whichever way his company chose.
struct CicloAgente : CicloScaricoProva
{
    static CicloAgente &getInstance() { return getIstanza<CicloAgente>(); }

protected:
    std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView classe) override
    {
        if (classe == u"FornitoreOggettiRavik")
            return std::make_shared<FornitoreOggettiRavik>();
        return CicloScaricoProva::creaFornitoreOggetti(classe);
    }
    std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView classe) override
    {
        return FornitoriInvio::crea(classe);
    }
    std::shared_ptr<FornitoreFile> creaFornitoreFile(QStringView classe, int indice) override
    {
        return FormatiFile::crea(classe, indice);
    }
};

/// What the agent remembers of a payment. With an order it is its down payment, which no statement shows.
struct Pagamento
{
    QString id;
    int cliente;
    double importo;
    QString ordine; ///< its note
    qint64 inviato = 0; ///< 0: it waits
};

struct Venduto
{
    QString id;
    QString nota; ///< no other order has the same
    int cliente;
    qint64 numero;
    int pezzi;
    int pezziNoti = 0; ///< to the company
    bool isRispostaPersa = false; ///< it may have the order, and this device doesn't know
};

struct Dispositivo
{
    QString suffisso;
    QString furgone = {}; ///< the article that only this device sells
    QList<Venduto> venduti = {};
    QList<Pagamento> pagamenti = {};
    qint64 trascorso = 0; ///< up to when its data have aged
};

/// What the company publishes.
struct Edizione
{
    qint64 scritta;
    std::array<double, CLIENTI> saldi;
};
} // namespace

/// Two devices on which one agent works at the same time: random days of orders, payments, corrections and lost
/// answers. Each statement is what the company wrote, less what this device has collected since; each device keeps its
/// own orders and sells no more than its van holds, and the company has every order once. The clock can't be moved, so
/// all that is stored moves into the past.
class DueDispositiviTest : public QObject
{
    Q_OBJECT

    enum Via { HTTP, FTP, FTPAlternativo };

    static inline QString s_suffisso;

    std::optional<ScaricoProva> s;
    std::unique_ptr<ServerFTPProva> m_ftp;
    QRandomGenerator m_caso;
    Via m_via = HTTP;
    std::array<Dispositivo, 2> m_dispositivi;
    Dispositivo *m_questo = nullptr;
    QList<Venduto> m_eliminati; ///< which the company still has
    std::array<double, CLIENTI> m_fatture{};
    QList<Edizione> m_edizioni;
    QHash<QString, QByteArray> m_file;
    qint64 m_trascorso = 0;
    int m_note = 0;

    qint64 getAdesso() const { return QDateTime::currentMSecsSinceEpoch() + m_trascorso; }
    static std::shared_ptr<Soggetto> getCliente(int numero)
    {
        return ResolverGenerico::getInstance()
            .getLista<Soggetto>(u"SELECT * FROM soggetti WHERE codice = ?"_s, {u"C%1"_s.arg(numero)})
            .value(0);
    }
    static std::shared_ptr<Articolo> getArticolo(const QString &codice)
    {
        return ResolverGenerico::getInstance()
            .getLista<Articolo>(u"SELECT * FROM articoli WHERE codice = ?"_s, {codice})
            .value(0);
    }

    static void accendi(const QString &suffisso)
    {
        Ordini::setOrdine(nullptr);
        MemoriaAccount::chiudi();
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.chiudiDatabase();
        s_suffisso = suffisso;
        PreferenzeManager::getInstance(suffisso);
        resolver.inizializza();
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
        ArchivioLocale::apri(u"stats"_s)->scrivi(u"uuid", "dispositivo"_L1 + suffisso);
    }
    void prendi(Dispositivo &dispositivo)
    {
        if (m_questo != &dispositivo)
            accendi(dispositivo.suffisso);
        m_questo = &dispositivo;
        const qint64 durata = m_trascorso - std::exchange(dispositivo.trascorso, m_trascorso);
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        resolver.eseguiQueryUpdate(
            u"UPDATE visite SET ts = ts - ?1, dataeffettiva = dataeffettiva - ?1, inviata = inviata - ?1"_s, {durata});
        resolver.eseguiQueryUpdate(u"UPDATE datesospesi SET data = data - ?"_s, {durata});
    }
    void accedi() const
    {
        QString impostazioni = u"INCASSI_SU_ESTRATTO=1 VISITE_INVIA=1 SuffissoFileAgente=Segreta1"
                               " DestinatarioPredefinito=ordini@ditta.example ORDINE_INVIATO_BLOCCATO=0"
                               " DISPONIBILITA_STIMATA=1 INVIA_ORDINE_EXCEL=0 URLREQUEST_TIMEOUT=600000"_s;
        if (m_via != HTTP) {
            impostazioni += u" FORNITORE_OGGETTI=FORNITORE_OGGETTI_RAVIK IMMAGINI_WORKER=0 LogoNomeFile="
                            " IMMAGINE_DEFAULT= INVIO_HTTP2=0 INVIO_MAILFTP=1 ServerEmail=127.0.0.1 PortaEmail=1"
                            " FORNITORE_FILE_DIRETTO=FORNITORE_FILE_PIPE FTP_ALTERNATIVO=%1"_s.arg(m_via - FTP);
            m_ftp->imposta();
        }
        OrdineProva::imposta(impostazioni);
    }

    // The company
    QList<QJsonObject> getRicevuti() const
    {
        QList<QJsonObject> ricevuti;
        const QDir cartelle(s->getCartellaRicevuti());
        for (const QString &nome : cartelle.entryList({u"[0-9]*"_s}, QDir::Dirs, QDir::Name))
            ricevuti +=
                QJsonDocument::fromJson(HelperFile::getByteArray(cartelle.filePath(nome + "/campi.json"_L1))).object();
        return ricevuti;
    }
    /// What it has booked, by the payments' ids.
    QMap<QString, std::pair<QString, double>> getRegistrati() const
    {
        QMap<QString, std::pair<QString, double>> registrati;
        for (const QJsonObject &campi : getRicevuti()) {
            const QJsonObject visita = QJsonDocument::fromJson(campi["corpo"_L1].toString().toUtf8()).object();
            if (!campi.contains("numero"_L1))
                registrati[campi["id"_L1].toString()] = {visita["sog"_L1]["cod"_L1].toString(),
                                                         visita["acc"_L1].toDouble()};
        }
        return registrati;
    }
    /// The stock is always up to date with the orders that have come.
    QByteArray getArticoli() const
    {
        QByteArray articoli;
        for (const Dispositivo &dispositivo : m_dispositivi) {
            int nelFurgone = NEL_FURGONE;
            for (const Venduto &venduto : dispositivo.venduti)
                nelFurgone -= venduto.pezziNoti;
            const QByteArray codice = dispositivo.furgone.toLatin1();
            const QByteArray pezzi = QByteArray::number(nelFurgone);
            articoli += m_via == HTTP ? s->elementi("xar", codice, "<pre>5</pre><dis>" + pezzi + "</dis>")
                                      : codice + '|' + codice + "||||||" + pezzi + "|22\n";
        }
        return m_via == HTTP ? "<r>" + articoli + "</r>" : articoli;
    }
    void pubblica()
    {
        Edizione edizione{getAdesso(), m_fatture};
        for (const auto &[cliente, importo] : getRegistrati())
            edizione.saldi.at(size_t(cliente.mid(1).toInt())) -= importo;
        m_edizioni.append(edizione);
        const QByteArray agente = Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA).toLatin1();
        QByteArray clienti, sospesi;
        for (int numero = 0; numero < CLIENTI; ++numero) {
            const QByteArray codice = 'C' + QByteArray::number(numero);
            const QByteArray saldo = HelperNumber::getTesto(edizione.saldi[size_t(numero)]).toLatin1();
            const QByteArray quale = QByteArray::number(m_edizioni.size() - 1);
            if (m_via == HTTP) {
                clienti += "<xs><cod>" + codice + "</cod><den>" + codice + "</den><ca1>" + quale
                           + "</ca1><xec><cod>S</cod><des>S</des><tot>" + saldo + "</tot></xec></xs>";
            } else {
                clienti += codice + '|' + codice + QByteArray(12, '|') + agente + QByteArray(11, '|') + quale + "\n";
                sospesi += codice + "||20240131|20240229|" + saldo + "|0|S\n";
            }
        }
        if (m_via == HTTP)
            m_file = {{s->CLIENTI, "<r>" + clienti + "</r>"}};
        else
            m_file = {{u"clienti.csv"_s, clienti}, {u"sospesi.csv"_s, sospesi}};
    }
    /// The files as they are when somebody asks for them now.
    void servi()
    {
        m_file.insert(m_via == HTTP ? u"catalogoSegreta1.xml"_s : u"articoli.csv"_s, getArticoli());
        const qint64 scritta = m_edizioni.last().scritta - m_trascorso;
        const auto data = [](qint64 momento) {
            return ServerProva::getDataHTTP(QDateTime::fromMSecsSinceEpoch(momento));
        };
        for (const auto &[nome, contenuto] : m_file.asKeyValueRange()) {
            if (m_via == HTTP) {
                s->setGestore(s->CARTELLA + nome, [=, contenuto = contenuto](const auto &) -> ServerProva::Risposta {
                    return {.corpo = contenuto,
                            .intestazioni = {{"Last-Modified", data(scritta)},
                                             {"Date", data(QDateTime::currentMSecsSinceEpoch())}}};
                });
                continue;
            }
            m_ftp->scrivi(nome, contenuto);
            QFile file(m_ftp->percorso(nome));
            QVERIFY(file.open(QIODevice::ReadWrite)
                    && file.setFileTime(QDateTime::fromMSecsSinceEpoch(scritta), QFileDevice::FileModificationTime));
        }
    }

    // The agent
    void scarica()
    {
        servi();
        s->diario = std::make_shared<DiarioProva>();
        HelperSync::inizializza(s->diario);
        s->diario->esiti.clear();
        HelperSync::sincronizza();
        QCOMPARE(s->diario->attendi(), QString());
    }
    int getDisponibili() const
    {
        const QString id = getArticolo(m_questo->furgone)->getId();
        return int(HelperDisponibilita::getQuantitaDisponibile(id) - HelperDisponibilita::getQuantitaOrdinata(id));
    }
    void incassa()
    {
        const int numero = m_caso.bounded(CLIENTI);
        Visita visita;
        visita.setIdSoggetto(getCliente(numero)->getId());
        visita.setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        visita.setAcconto(m_caso.bounded(1, 5000) / 100.0);
        visita.salva();
        m_questo->pagamenti.append({visita.getId(), numero, visita.getAcconto(), {}});
    }
    /// The order's down payment as it is now.
    void annotaAcconto(const Ordine &ordine, const Venduto &venduto)
    {
        const std::shared_ptr<Visita> visita = ordine.getVisita();
        const auto noto = std::ranges::find(m_questo->pagamenti, visita->getId(), &Pagamento::id);
        if (noto == m_questo->pagamenti.end())
            m_questo->pagamenti.append({visita->getId(), venduto.cliente, visita->getAcconto(), venduto.nota});
        else if (noto->importo != visita->getAcconto())
            noto->importo = visita->getAcconto(), noto->inviato = 0;
    }
    void ordina()
    {
        const int pezzi = m_caso.bounded(1, 8);
        if (pezzi > getDisponibili())
            return;
        const int numero = m_caso.bounded(CLIENTI);
        const auto ordine =
            OrdineProva::ordine({OrdineProva::riga(getArticolo(m_questo->furgone), pezzi)}, getCliente(numero));
        ordine->setStato(u"C"_s);
        ordine->setNota(u"nota %1."_s.arg(++m_note));
        const bool isAcconto = m_caso.bounded(2) == 0;
        if (isAcconto)
            ordine->getVisita()->setAcconto(m_caso.bounded(1, 3000) / 100.0);
        ordine->getNumeroOrdine(); // as its form shows it
        QCOMPARE(ordine->isOrdineSalvabile(), QString());
        ordine->salva();
        m_questo->venduti.append({ordine->getId(), ordine->getNota(), numero, ordine->getNumeroOrdine(), pezzi});
        if (isAcconto)
            annotaAcconto(*ordine, m_questo->venduti.last());
    }
    /// An order that may have been sent.
    void correggi()
    {
        if (m_questo->venduti.isEmpty())
            return;
        Venduto &venduto = m_questo->venduti[m_caso.bounded(int(m_questo->venduti.size()))];
        const auto ordine = ResolverGenerico::getInstance().getOggetto<Ordine>(venduto.id);
        Ordini::setOrdine(ordine);
        if (m_caso.bounded(2) == 0) {
            const int pezzi = m_caso.bounded(1, 8);
            if (pezzi - venduto.pezzi <= getDisponibili()) {
                ordine->getRighe(false).first()->setQuantita(pezzi);
                ordine->ricalcola(false, true);
                venduto.pezzi = pezzi;
            }
        } else {
            ordine->getVisita()->setAcconto(m_caso.bounded(3) == 0 ? 0 : m_caso.bounded(1, 3000) / 100.0);
        }
        // One that still waits gives way to a document of its number that came from the other device.
        QString rifiuto = ordine->isOrdineSalvabile();
        if (rifiuto == M::m(MCatalogo::ORDINE_NUMERO_OCCUPATO) && ordine->getStato() == u"C") {
            rifiuto = ordine->isOrdineSalvabile();
            venduto.numero = ordine->getNumeroOrdine();
        }
        QCOMPARE(rifiuto, QString());
        ordine->salva();
        if (ordine->getVisita()->isSalvato())
            annotaAcconto(*ordine, venduto);
        Ordini::setOrdine(nullptr);
    }
    void elimina()
    {
        if (m_questo->venduti.isEmpty())
            return;
        const auto scelto = m_questo->venduti.begin() + m_caso.bounded(int(m_questo->venduti.size()));
        if (scelto->pezziNoti != scelto->pezzi)
            return;
        ResolverGenerico::getInstance().getOggetto<Ordine>(scelto->id)->elimina();
        for (Pagamento &pagamento : m_questo->pagamenti) {
            if (pagamento.ordine == scelto->nota)
                pagamento.ordine.clear();
        }
        m_eliminati.append(*scelto);
        m_questo->venduti.erase(scelto);
    }
    void invia(bool isGuasto)
    {
        const QString percorso = m_caso.bounded(2) == 0 ? BancoInvio::ORDINI : BancoInvio::VISITE;
        if (isGuasto)
            s->setGuasto(percorso, ServerProva::Guasto::Taglio);
        const auto diario = std::make_shared<DiarioProva>();
        GestoreInvio3().inviaSelezionati(GestoreInvio3::getOggettiDaInviare(), diario);
        const QString errore = diario->attendi();
        s->setGuasto(percorso, ServerProva::Guasto::Nessuno);
        QVERIFY2(isGuasto || errore.isEmpty(), qPrintable(errore));

        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        for (Venduto &venduto : m_questo->venduti) {
            const auto ordine = resolver.getOggetto<Ordine>(venduto.id);
            if (ordine->getStato() == u"I" && !ordine->isReinvia())
                venduto.pezziNoti = venduto.pezzi;
            else
                venduto.isRispostaPersa |= isGuasto;
        }
        for (Pagamento &pagamento : m_questo->pagamenti) {
            if (pagamento.inviato == 0 && resolver.getOggetto<Visita>(pagamento.id)->getStato() == u"I")
                pagamento.inviato = getAdesso();
        }
    }
    /// Brings every stored document of the login to this device.
    void recupera() const
    {
        const auto isOrdine = [](const QJsonObject &campi) { return campi.contains("numero"_L1); };
        if (std::ranges::none_of(getRicevuti(), isOrdine))
            return; // by FTP none is stored
        QStringList id;
        const auto diario = std::make_shared<DiarioProva>();
        GestoreStorico storico;
        storico.inizializza(diario);
        storico.getListaDocumenti(
            Esito()
                .dati<QList<VecchioOrdineDescriptor>>([&](const QList<VecchioOrdineDescriptor> &documenti) {
                    for (const VecchioOrdineDescriptor &documento : documenti)
                        id += documento.ordine->getId();
                    diario->completato();
                })
                .inoltra(diario));
        QCOMPARE(diario->attendi(), QString());
        const auto arrivo = std::make_shared<DiarioProva>();
        storico.inizializza(arrivo);
        storico.getDocumenti(id.join(u','), arrivo);
        QCOMPARE(arrivo->attendi(), QString());
    }

    /// What is wrong on this device.
    QString getSbagliato() const
    {
        for (int numero = 0; numero < CLIENTI; ++numero) {
            const std::shared_ptr<Soggetto> cliente = getCliente(numero);
            const Edizione &edizione = m_edizioni.at(cliente->getCampo1().toInt());
            double atteso = edizione.saldi[size_t(numero)];
            for (const Pagamento &pagamento : m_questo->pagamenti) {
                if (pagamento.cliente == numero && pagamento.ordine.isEmpty()
                    && (pagamento.inviato == 0 || pagamento.inviato > edizione.scritta))
                    atteso -= pagamento.importo;
            }
            SospesoOverlay estratto;
            estratto.inizializza(cliente.get());
            if (HelperNumber::arrotondaTotale(estratto.getTotaleSaldo() - atteso) != 0)
                return u"C%1: %2 in place of %3"_s.arg(numero).arg(estratto.getTotaleSaldo()).arg(atteso);
        }
        int pezzi = 0;
        for (const Venduto &venduto : m_questo->venduti) {
            pezzi += venduto.pezzi;
            const auto ordine = ResolverGenerico::getInstance().getOggetto<Ordine>(venduto.id);
            if (!ordine || ordine->getNota() != venduto.nota || ordine->getNumeroOrdine() != venduto.numero
                || ordine->getTotalePezzi() != venduto.pezzi)
                return "this device has lost "_L1 + venduto.nota;
        }
        if (pezzi > NEL_FURGONE)
            return u"the van has sold %1"_s.arg(pezzi);
        if (const QString doppi = s->leggi("SELECT nota FROM ordini GROUP BY nota HAVING COUNT(*) > 1");
            !doppi.isEmpty())
            return "twice here: "_L1 + doppi;
        return {};
    }
    /// Everything has been sent: what is wrong at the company.
    QString getSbagliatoInAzienda()
    {
        const auto registrati = getRegistrati();
        QList<Venduto> venduti = m_eliminati;
        for (const Dispositivo &dispositivo : m_dispositivi) {
            venduti += dispositivo.venduti;
            for (const Pagamento &pagamento : dispositivo.pagamenti) {
                if (registrati.value(pagamento.id).second != pagamento.importo)
                    return u"%1 booked in place of %2"_s.arg(registrati.value(pagamento.id).second)
                        .arg(pagamento.importo);
            }
        }
        QStringList ordini; // as the company reads them
        if (m_via == HTTP) {
            Dispositivo terzo{.suffisso = u"_tre"_s};
            prendi(terzo);
            apriCatalogoNuovo();
            accediAlServizio();
            recupera();
            ordini = ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT nota FROM ordini"_s);
            m_questo = nullptr;
        } else {
            for (const QString &nome : QDir(m_ftp->percorso({})).entryList({u"ordini_*"_s}, QDir::Files))
                ordini += QString::fromLatin1(m_ftp->leggi(nome));
        }
        for (const Venduto &venduto : venduti) {
            const qsizetype volte = ordini.filter(venduto.nota).size();
            if (volte == 0 || (volte > 1 && !venduto.isRispostaPersa))
                return u"the company has %1 %2 times"_s.arg(venduto.nota).arg(volte);
        }
        return {};
    }
    void accediAlServizio() const
    {
        const auto diario = std::make_shared<DiarioProva>();
        const auto accesso = CicloAgente::getInstance().getFornitoreLogin();
        accesso->setListener(diario);
        accesso->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
        QCOMPARE(diario->attendi(), QString());
        accedi();
    }

private Q_SLOTS:
    void agreeWithTheCompany_data()
    {
        QTest::addColumn<int>("giorno");
        for (int giorno = 0; giorno < 20; ++giorno)
            QTest::addRow("day %d", giorno) << giorno;
    }
    void agreeWithTheCompany()
    {
        QFETCH(int, giorno);
        m_caso.seed(quint32(giorno));
        // The alternative client takes a second for each goodbye, and a download has eight.
        m_via = giorno % 10 == 9 ? FTPAlternativo : Via(giorno % 2);
        m_dispositivi = {Dispositivo{.suffisso = u"_uno"_s, .furgone = u"F1"_s},
                         Dispositivo{.suffisso = u"_due"_s, .furgone = u"F2"_s}};
        m_questo = nullptr;
        m_fatture = {100, 200, 300};
        m_edizioni.clear();
        m_eliminati.clear();
        m_trascorso = 0;
        QCoreApplication::setApplicationVersion(u"3.12.5"_s);
        CicloAgente::getInstance();
        FornitoriInvio::installaGanci();
        GanciCatalogo::get().creaPDFOrdine = &OrdinePDF::crea;
        Ganci::get().suffissoAccount = [] { return s_suffisso; };
        if (m_via != HTTP)
            m_ftp = std::make_unique<ServerFTPProva>();
        accendi(m_dispositivi[0].suffisso);
        s.emplace();
        for (Dispositivo &dispositivo : m_dispositivi) {
            prendi(dispositivo);
            apriCatalogoNuovo();
            accediAlServizio();
            if (m_edizioni.isEmpty()) {
                for (const QString &nome : {u"listini.csv"_s, u"codiciaggiuntivi.csv"_s, u"offerte.csv"_s}) {
                    if (m_ftp)
                        m_ftp->scrivi(nome, {});
                }
                pubblica();
            }
            scarica();
        }

        const struct
        {
            const char *nome;
            std::function<void()> esegui;
            int peso;
        } passi[] = {
            {"an order", [this] { ordina(); }, 8},
            {"a correction", [this] { correggi(); }, 6},
            {"a collection", [this] { incassa(); }, 4},
            {"a sending", [this] { invia(false); }, 4},
            {"a sending that breaks", [this] { invia(true); }, 3},
            {"an order deleted", [this] { elimina(); }, 1},
            {"an invoice", [this] { m_fatture.at(size_t(m_caso.bounded(CLIENTI))) += 10; }, 1},
            {"new figures", [this] { pubblica(); }, 3},
            {"a download", [this] { scarica(); }, 3},
            {"stored documents", [this] { recupera(); }, 3},
        };
        QStringList fatti;
        for (int passo = 0; passo < (m_via == FTPAlternativo ? 15 : 30); ++passo) {
            m_trascorso += ORA * m_caso.bounded(1, 6);
            prendi(m_dispositivi.at(size_t(m_caso.bounded(2))));
            int scelto = m_caso.bounded(36);
            const auto *prossimo = std::begin(passi);
            while (scelto >= prossimo->peso)
                scelto -= prossimo++->peso;
            fatti.append(QString::fromLatin1(prossimo->nome) + m_questo->suffisso);
            prossimo->esegui();
            const QString sbagliato = getSbagliato();
            if (QTest::currentTestFailed() || !sbagliato.isEmpty())
                QFAIL(qPrintable(fatti.join(u", "_s) + ": "_L1 + sbagliato));
        }
        for (Dispositivo &dispositivo : m_dispositivi) {
            prendi(dispositivo);
            invia(false);
        }
        const QString sbagliato = getSbagliatoInAzienda();
        QVERIFY2(sbagliato.isEmpty(), qPrintable(fatti.join(u", "_s) + ": "_L1 + sbagliato));
    }
};

PROVA(DueDispositiviTest);
#include "DueDispositiviTest.moc"
