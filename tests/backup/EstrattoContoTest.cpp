#include "BackupProva.h"
#include "Prova.h"
#include "backup/GestoreBackupHTTP.h"
#include "common/HelperNumber.h"
#include "control/clienti/RipartoIncasso.h"
#include "control/clienti/SospesoOverlay.h"
#include "invio/FornitoreInvioVisita.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 4;
constexpr qint64 ORA = 3'600'000;

/// What the agent's device knows of a payment.
struct Pagamento
{
    QString id;
    int cliente;
    double importo;
    qint64 inviato = 0; ///< 0: it waits
};

/// The company's accounts, which it publishes from time to time.
struct Contabilita
{
    struct Documento
    {
        QString codice;
        double aperto;
    };
    struct Edizione
    {
        qint64 scritta;
        std::array<double, CLIENTI> saldi;
    };

    void emetti(int cliente, double importo)
    {
        documenti[cliente].append({u"D%1"_s.arg(++numero), importo});
        cambiati.insert(cliente);
    }
    /// A payment that comes twice is booked once.
    void registra(const Pagamento &pagamento)
    {
        if (ricevuti.contains(pagamento.id))
            return;
        ricevuti.insert(pagamento.id);
        double resto = pagamento.importo;
        for (Documento &documento : documenti[pagamento.cliente]) {
            const double quota = documento.aperto > 0 && resto > 0 ? std::min(documento.aperto, resto) : 0;
            documento.aperto = HelperNumber::arrotonda(documento.aperto - quota, 2);
            resto = HelperNumber::arrotonda(resto - quota, 2);
        }
        documenti[pagamento.cliente].removeIf([](const Documento &documento) { return documento.aperto == 0; });
        if (resto != 0)
            emetti(pagamento.cliente, -resto);
        cambiati.insert(pagamento.cliente);
    }
    /// The customer's element; his free field tells the edition.
    QByteArray getXML(int cliente) const
    {
        QString xml = u"<xs><cod>C%1</cod><den>C%1</den><ca1>%2</ca1>"_s.arg(cliente).arg(edizioni.size() - 1);
        for (const Documento &documento : documenti[cliente])
            xml += u"<xec><cod>%1</cod><des>%1</des><tot>%2</tot></xec>"_s.arg(
                documento.codice, HelperNumber::getTesto(documento.aperto));
        return (xml + "</xs>"_L1).toUtf8();
    }

    std::array<QList<Documento>, CLIENTI> documenti;
    QSet<QString> ricevuti;
    QSet<int> cambiati; ///< since the last edition
    QList<Edizione> edizioni;
    int numero = 0;
};
} // namespace

/// The statement on days on which everything happens to it: it is what the company wrote, less the payments that it
/// did not know by then. The clock can't be moved, so all that is stored moves into the past.
class EstrattoContoTest : public QObject
{
    Q_OBJECT

    struct Copia
    {
        QString id;
        QList<Pagamento> pagamenti;
        qint64 trascorso;
    };

    std::optional<ScaricoProva> s;
    GestoreBackupHTTP m_gestore;
    QRandomGenerator m_caso;
    Contabilita m_azienda;
    QList<Pagamento> m_pagamenti;
    QList<Copia> m_copie;
    qint64 m_trascorso = 0;
    bool m_isIncrementale = false;
    bool m_isDatata = true; ///< the server says when a file was written; else the company writes it when it is asked

    qint64 getAdesso() const { return QDateTime::currentMSecsSinceEpoch() + m_trascorso; }
    static std::shared_ptr<Soggetto> getCliente(int numero)
    {
        return ResolverGenerico::getInstance()
            .getLista<Soggetto>(u"SELECT * FROM soggetti WHERE codice = ?"_s, {u"C%1"_s.arg(numero)})
            .value(0);
    }
    static void invecchia(qint64 durata)
    {
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        resolver.eseguiQueryUpdate(
            u"UPDATE visite SET ts = ts - ?1, dataeffettiva = dataeffettiva - ?1, inviata = inviata - ?1"_s, {durata});
        resolver.eseguiQueryUpdate(u"UPDATE datesospesi SET data = data - ?"_s, {durata});
    }

    /// The company's files, dated.
    void servi(const QString &nome, const QByteArray &contenuto)
    {
        s->setFile(nome, contenuto);
        const auto data = [](qint64 momento) {
            return ServerProva::getDataHTTP(QDateTime::fromMSecsSinceEpoch(momento));
        };
        s->setGestore(s->CARTELLA + nome, [=, this, scritta = getAdesso()](const auto &) -> ServerProva::Risposta {
            if (!m_isDatata)
                return {.corpo = contenuto};
            return {.corpo = contenuto,
                    .intestazioni = {{"Last-Modified", data(scritta - m_trascorso)},
                                     {"Date", data(QDateTime::currentMSecsSinceEpoch())}}};
        });
    }
    /// A new series begins with all customers, and nothing of the one before is on the server any more.
    void pubblica(bool isSerieNuova = false)
    {
        Contabilita::Edizione edizione{getAdesso(), {}};
        for (int cliente = 0; cliente < CLIENTI; ++cliente) {
            for (const auto &documento : m_azienda.documenti[cliente])
                edizione.saldi[cliente] += documento.aperto;
        }
        m_azienda.edizioni.append(edizione);
        QByteArray clienti;
        for (int cliente = 0; cliente < CLIENTI; ++cliente) {
            if (!m_isIncrementale || isSerieNuova || m_azienda.cambiati.contains(cliente))
                clienti += m_azienda.getXML(cliente);
        }
        m_azienda.cambiati.clear();
        if (!m_isIncrementale)
            return servi(s->CLIENTI, "<r>" + clienti + "</r>");
        const QString nome = u"catalog_xs_%1_%2.xml"_s.arg(s->CHIAVE_AGENTE).arg(1000 + m_azienda.edizioni.size());
        const QString indice = u"catalog_xs_%1_index.txt"_s.arg(s->CHIAVE_AGENTE);
        servi(nome, "<r><type>xs</type>" + clienti + "</r>");
        const QByteArray precedenti = isSerieNuova ? "" : s->getFile(indice).value_or("");
        s->setFile(indice, precedenti + nome.toLatin1() + "\r\n");
    }

    void incassa()
    {
        const int numero = m_caso.bounded(CLIENTI);
        const std::shared_ptr<Soggetto> cliente = getCliente(numero);
        SospesoOverlay estratto;
        estratto.inizializza(cliente.get());
        ListaDi<Sospeso> scelti = estratto.getSospesi();
        scelti.removeIf([this](const auto &voce) { return voce->getSaldo() == 0 || m_caso.bounded(2) == 0; });
        const double saldo = HelperNumber::arrotondaTotale(RipartoIncasso::getSaldo(scelti));
        Visita visita;
        visita.setIdSoggetto(cliente->getId());
        visita.setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        const double altro = m_caso.bounded(1, 20'000) / (m_caso.bounded(4) == 0 ? -100.0 : 100.0);
        visita.setAcconto(saldo != 0 && m_caso.bounded(3) != 0 ? saldo : altro);
        visita.setCampi(RipartoIncasso::getCampi(visita.getAcconto(), scelti));
        visita.salva();
        m_pagamenti.append({visita.getId(), numero, visita.getAcconto()});
    }
    void invia()
    {
        using Guasto = ServerProva::Guasto;
        const QString percorso = u"/catalogo/send_visita/"_s;
        for (Pagamento &pagamento : m_pagamenti) {
            if (pagamento.inviato != 0)
                continue;
            // The company may refuse it, or its answer may get lost.
            const Guasto guasto = std::array{Guasto::Nessuno, Guasto::Nessuno, Guasto::ErroreServer,
                                             Guasto::Taglio}[size_t(m_caso.bounded(4))];
            s->setGuasto(percorso, guasto);
            const auto diario = std::make_shared<DiarioProva>();
            FornitoreInvioVisita::inviaVisita(ResolverGenerico::getInstance().getOggetto<Visita>(pagamento.id), diario);
            const QString errore = diario->attendi();
            QCOMPARE(errore.isEmpty(), guasto == Guasto::Nessuno);
            if (guasto != Guasto::ErroreServer)
                m_azienda.registra(pagamento);
            if (guasto == Guasto::Nessuno)
                pagamento.inviato = getAdesso();
        }
    }

    /// Breaks off at any byte of any file, or not at all. What came before that stays.
    void scarica(bool isRotto, bool isConClienti = true)
    {
        if (!m_isDatata)
            pubblica();
        int richieste = isRotto ? m_caso.bounded(16) : -1;
        s->setPortiere([this, richieste](const ServerProva::Richiesta &richiesta) mutable {
            ServerProva::Risposta risposta = s->getRisposta(richiesta);
            if (richieste-- == 0 && !risposta.corpo.isEmpty())
                risposta.tagliaDopo = m_caso.bounded(int(risposta.corpo.size()));
            return risposta;
        });
        s->diario = std::make_shared<DiarioProva>();
        HelperSync::inizializza(s->diario);
        s->diario->esiti.clear();
        if (m_isIncrementale)
            HelperSync::setValoriCheck({true, isConClienti, true, true});
        HelperSync::sincronizza();
        const QString errore = s->diario->attendi();
        s->setPortiere({});
        QVERIFY2(isRotto || errore.isEmpty(), qPrintable(errore));
    }

    void copia() { m_copie.append({UtenteProva::backup(m_gestore)->id, m_pagamenti, m_trascorso}); }
    void ripristina(const Copia &copia, bool isConImpostazioni)
    {
        QCOMPARE(UtenteProva::ripristina(m_gestore, u"0"_s, {copia.id, isConImpostazioni}), QString());
        invecchia(m_trascorso - copia.trascorso);
        m_pagamenti = copia.pagamenti;
    }

    /// The first customer whose statement is not what he owes.
    QString getSbagliato() const
    {
        for (int numero = 0; numero < CLIENTI; ++numero) {
            const std::shared_ptr<Soggetto> cliente = getCliente(numero);
            const Contabilita::Edizione &edizione = m_azienda.edizioni.at(cliente->getCampo1().toInt());
            double atteso = edizione.saldi[size_t(numero)];
            for (const Pagamento &pagamento : m_pagamenti) {
                if (pagamento.cliente == numero && (pagamento.inviato == 0 || pagamento.inviato > edizione.scritta))
                    atteso -= pagamento.importo;
            }
            SospesoOverlay estratto;
            estratto.inizializza(cliente.get());
            if (HelperNumber::arrotondaTotale(estratto.getTotaleSaldo() - atteso) != 0)
                return u"C%1: %2 in place of %3"_s.arg(numero).arg(estratto.getTotaleSaldo()).arg(atteso);
            if (HelperNumber::arrotondaTotale(Sospeso::getSaldoCliente(*cliente) - atteso) != 0)
                return u"C%1: %2 outside the statement"_s.arg(numero).arg(Sospeso::getSaldoCliente(*cliente));
        }
        return {};
    }

private Q_SLOTS:
    void isAlwaysWhatTheCustomerOwes_data()
    {
        QTest::addColumn<int>("giorno");
        for (int giorno = 0; giorno < 10; ++giorno)
            QTest::addRow("day %d", giorno) << giorno;
    }
    void isAlwaysWhatTheCustomerOwes()
    {
        QFETCH(int, giorno);
        s.emplace();
        m_caso.seed(quint32(giorno));
        m_isIncrementale = giorno % 2 == 1;
        m_isDatata = giorno % 5 != 0;
        m_azienda = {};
        m_pagamenti.clear();
        m_copie.clear();
        m_trascorso = 0;
        OrdineProva::imposta(u"INCASSI_SU_ESTRATTO=1 SuffissoFileAgente=Segreta1"_s);
        if (m_isIncrementale)
            OrdineProva::imposta(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_INCREMENTALE INCREMENTALE_OTTIMIZZA_PRIMA=0"_s);
        s->setXML(u"catalogoSegreta1.xml"_s, s->elementi("xar", "A"));
        s->setXML(u"catalog_xar_Segreta1_1000.xml"_s, "<type>xar</type>" + s->elementi("xar", "A"));
        s->setFile(u"catalog_xar_Segreta1_index.txt"_s, "catalog_xar_Segreta1_1000.xml\r\n");
        for (int cliente = 0; cliente < CLIENTI; ++cliente)
            m_azienda.emetti(cliente, 100 + cliente);
        pubblica();
        scarica(false);
        copia();

        const struct
        {
            const char *nome;
            std::function<void()> esegui;
            int peso;
        } passi[] = {
            {"a collection", [this] { incassa(); }, 8},
            {"a sending", [this] { invia(); }, 4},
            {"an invoice", [this] { m_azienda.emetti(m_caso.bounded(CLIENTI), m_caso.bounded(1, 30000) / 100.0); }, 2},
            {"new figures", [this] { pubblica(); }, 3},
            {"a new series", [this] { pubblica(true); }, 2},
            {"a download", [this] { scarica(false); }, 3},
            {"a broken download", [this] { scarica(true); }, 4},
            {"a download without customers", [this] { scarica(false, !m_isIncrementale); }, 2},
            {"a backup", [this] { copia(); }, 1},
            {"a restore", [this] { ripristina(m_copie[m_caso.bounded(int(m_copie.size()))], m_caso.bounded(2) == 0); },
             2},
        };
        // A payment that the customers' new series does not know.
        constexpr int PRIMI[] = {4, 0, 1, 5};
        QStringList fatti;
        for (int passo = 0; passo < 30; ++passo) {
            const qint64 durata = ORA * m_caso.bounded(1, 6);
            m_trascorso += durata;
            invecchia(durata);
            int scelto = m_caso.bounded(31);
            const auto *prossimo = std::begin(passi);
            while (scelto >= prossimo->peso)
                scelto -= prossimo++->peso;
            if (passo < int(std::size(PRIMI)))
                prossimo = std::begin(passi) + PRIMI[passo];
            fatti.append(QString::fromLatin1(prossimo->nome));
            prossimo->esegui();
            if (QTest::currentTestFailed())
                return;
            const QString sbagliato = getSbagliato();
            QVERIFY2(sbagliato.isEmpty(), qPrintable(fatti.join(u", "_s) + ": "_L1 + sbagliato));
        }
    }
};

PROVA(EstrattoContoTest);
#include "EstrattoContoTest.moc"
