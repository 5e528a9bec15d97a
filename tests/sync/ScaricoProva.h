#pragma once

#include "ServizioEsempio.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListener.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/account/FornitoreLogin.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "sync/FornitoreOggettiIncrementale.h"
#include "sync/HelperSync.h"

#include <QDir>
#include <QEventLoop>
#include <QTest>

/// The lifecycle object without screens, with the download's providers.
class CicloScaricoProva : public CicloProva
{
public:
    static CicloScaricoProva &getInstance() { return getIstanza<CicloScaricoProva>(); }

protected:
    std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView) override
    {
        return std::make_shared<FornitoreOggettiIncrementale>();
    }
};

/// A screen that remembers all that it hears.
class DiarioProva : public ProgressListener
{
public:
    void completato() override { concludi({}); }
    void errore(const Errore &errore) override { concludi(errore.messaggio()); }
    void percentuale(uint valore) override { percentuali.append(valore); }
    void info(const QString &riga) override
    {
        righe.append(riga);
        if (suRiga)
            suRiga(riga);
    }
    void popupOk(const QString &) override { }
    void richiedi(const QString &, const Risposta &risposta) override { risposta(false); }
    void setDati(const std::any &) override { }

    /// Waits for the outcome: the text of the error, or nothing.
    QString attendi()
    {
        if (esiti.isEmpty())
            m_attesa.exec();
        return esiti.join(u'|');
    }
    bool contiene(const QString &testo) const { return !righe.filter(testo).isEmpty(); }

    QStringList esiti;
    QStringList righe;
    QList<uint> percentuali;
    std::function<void(const QString &)> suRiga;

private:
    void concludi(const QString &esito)
    {
        esiti.append(esito);
        m_attesa.quit();
    }

    QEventLoop m_attesa;
};

/// An empty account whose agent has logged in to the example company. Pictures are left on the server.
class ScaricoProva : public ServizioEsempio
{
public:
    static inline const QString CATALOGO = QStringLiteral("catalogo-agenti.xml");
    static inline const QString CHIAVE_AGENTE = QStringLiteral("c79ec7047f39104c8372382cb20f84c0");
    static inline const QString CLIENTI = QStringLiteral("catalogo") + CHIAVE_AGENTE + QStringLiteral(".xml");

    ScaricoProva()
    {
        installa(getInstallazione());
        CicloScaricoProva &ciclo = CicloScaricoProva::getInstance();
        apriCatalogoNuovo();
        impostazioniLogin = {{QStringLiteral("IMMAGINI_DOWNLOAD_AGENTI"), QStringLiteral("0")},
                             {QStringLiteral("DIMENSIONE_PREFISSATA"), QStringLiteral("1")},
                             {QStringLiteral("LOGIN_TIMEOUT"), QStringLiteral("600000")}};
        Preferenze::setPreferenzaNumber(Definizioni::LOGIN_TIMEOUT, 600'000);
        ciclo.getFornitoreLogin()->setListener(diario);
        ciclo.getFornitoreLogin()->login(LOGIN, PASSWORD);
        if (const QString errore = diario->attendi(); !errore.isEmpty())
            qFatal("No login: %s", qPrintable(errore));
        QDir(PreferenzeStaticheCommon::cartellaImmagini).removeRecursively();
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    }
    ~ScaricoProva()
    {
        HelperSync::disconnect();
        HelperSync::sovrascriviImmagini = false;
        Ordini::setOrdine(nullptr);
    }

    /// Starts a download, as a screen does, with a new diary.
    void avvia(const std::function<void(const QString &)> &suRiga = {})
    {
        richieste.clear();
        diario = std::make_shared<DiarioProva>();
        HelperSync::inizializza(diario);
        diario->esiti.clear();
        diario->suRiga = suRiga;
        HelperSync::sincronizza();
    }
    /// A whole download: the text of its error, or nothing.
    QString scarica(const std::function<void(const QString &)> &suRiga = {})
    {
        avvia(suRiga);
        return diario->attendi();
    }

    /// Two downloads: the service has no settings, then it doesn't answer.
    void scaricaSenzaImpostazioni()
    {
        const QString percorso = QStringLiteral("/catalogo/extra/");
        const QString nessuna = M::m(MCatalogo::SYNC_PREFERENZE_NESSUNA);
        const QString muta = M::m(MCatalogo::LOGIN_TIMEOUT);
        setRisposta(percorso, {.stato = 404});
        scarica();
        QVERIFY(diario->contiene(nessuna) && !diario->contiene(muta));
        setRisposta(percorso, {.tagliaDopo = 0});
        scarica();
        QVERIFY(diario->contiene(muta) && !diario->contiene(nessuna));
    }

    /// One element for each code.
    static QByteArray elementi(const char *nome, const QByteArray &codici, const QByteArray &resto = {})
    {
        QByteArray xml;
        for (const QByteArray &codice : codici.split(' ')) {
            xml += QByteArray("<") + nome + "><cod>" + codice + "</cod><den>" + codice + "</den>" + resto + "</" + nome
                   + '>';
        }
        return xml;
    }
    /// A file of the company's folder that was written some seconds ago.
    void setScritto(const QString &nome, const QByteArray &contenuto, int secondiFa)
    {
        setGestore(CARTELLA + nome, [=](const auto &) -> ServerProva::Risposta {
            const QDateTime adesso = QDateTime::currentDateTimeUtc();
            return {.corpo = contenuto,
                    .intestazioni = {{"Last-Modified", getDataHTTP(adesso.addSecs(-secondiFa))},
                                     {"Date", getDataHTTP(adesso)}}};
        });
    }
    void setXML(const QString &nome, const QByteArray &figli) { setFile(nome, QByteArray("<r>" + figli + "</r>")); }

    /// The first column of a query, parted by blanks.
    static QString leggi(const char *sql)
    {
        return ResolverGenerico::getInstance().getValoriCampoQuery(QString::fromUtf8(sql)).join(u' ');
    }
    /// The codes of a table in their order, a hidden one with a star.
    static QString codici(const QByteArray &tabella)
    {
        return leggi(QByteArray("SELECT codice || IIF(nascosto, '*', '') FROM " + tabella + " ORDER BY 1").constData());
    }

    std::shared_ptr<DiarioProva> diario = std::make_shared<DiarioProva>();
};
