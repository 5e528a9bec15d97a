#pragma once

#include "OrdineProva.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/account/Modalita.h"
#include "export/fogli/HelperExcel.h"
#include "export/formati/FormatiFile.h"
#include "export/pdf/OrdinePDF.h"
#include "invio/FornitoriInvio.h"
#include "invio/GestoreInvio3.h"
#include "objects/clienti/Visita.h"
#include "sync/ScaricoProva.h"

#include <QCoreApplication>
#include <QDateTime>

/// The lifecycle object without screens, with the real senders and writers.
struct CicloInvioProva : CicloProva
{
    static CicloInvioProva &getInstance() { return getIstanza<CicloInvioProva>(); }
    std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView classe) override
    {
        return FornitoriInvio::crea(classe);
    }
    std::shared_ptr<FornitoreFile> creaFornitoreFile(QStringView classe, int indice) override
    {
        return FormatiFile::crea(classe, indice);
    }
};

/// The new account of an agent of the example company, and that company's service.
class BancoInvio : public ServizioEsempio
{
public:
    static inline const QString ORDINI = QStringLiteral("/sendhttp/send.php");
    static inline const QString VISITE = QStringLiteral("/catalogo/send_visita/");
    static inline const QByteArray ACCETTATO = "<r><msg>OK</msg></r>";

    /// Further settings, as KEY=value parted by blanks.
    explicit BancoInvio(const QString &impostazioni = {})
    {
        QCoreApplication::setApplicationVersion(QStringLiteral("3.12.5"));
        installa(getInstallazione());
        CicloInvioProva::getInstance();
        FornitoriInvio::installaGanci();
        GanciCatalogo::get().creaPDFOrdine = &OrdinePDF::crea;
        GanciCatalogo::get().scriviFoglio = &HelperExcel::scriviFoglio;
        PonteGUI::setInstance(ponte);
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        const QString account = QStringLiteral("DestinatarioPredefinito=ordini@ditta.example NomeDitta=Tessaluna "
                                               "CodiceAgenteDanea=A01 URLREQUEST_TIMEOUT=600000 %1=mario %2=%3 ");
        OrdineProva::imposta(
            account.arg(Definizioni::LOGIN_NOME_UTENTE.toString(), Definizioni::LOGIN_PASSWORD.toString(), PASSWORD)
            + impostazioni);
        M::setLingua(QStringLiteral("it"));
        for (const QString &file : getFileRimasti())
            QFile::remove(getCartellaLavoro().filePath(file));
    }
    ~BancoInvio() { Ordini::setOrdine(nullptr); }

    /// A completed order of Caffè Niccolò. Each is older than the one before, so they go in the order of their making.
    std::shared_ptr<Ordine> ordine(const std::function<void(Ordine &)> &altro = {})
    {
        if (!cliente) {
            cliente = OrdineProva::cliente(QStringLiteral("Caffè \"Niccolò\""), [](Soggetto &nuovo) {
                nuovo.setCodice(QStringLiteral("C7"));
                nuovo.setEmail(QStringLiteral("bar@cliente.example"));
            });
            articolo = OrdineProva::articolo(QStringLiteral("TÈ+1"), 10);
        }
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, 2)}, cliente);
        ordine->setNumeroOrdine(++m_ordini);
        ordine->setData(QDateTime(QDate(2026, 3, 5), QTime(12, 0)).addSecs(-m_ordini).toMSecsSinceEpoch());
        ordine->setStato(Definizioni::ORDINE_STATO_COMPLETATO);
        if (altro)
            altro(*ordine);
        ordine->salva();
        return ordine;
    }
    void ordini(int quanti)
    {
        while (quanti-- > 0)
            ordine();
    }
    std::shared_ptr<Visita> incasso(double importo = 50) const
    {
        const auto visita = std::make_shared<Visita>();
        visita->setIdSoggetto(cliente ? cliente->getId() : QString());
        visita->setDataEffettiva(QDateTime::currentMSecsSinceEpoch());
        visita->setAcconto(importo);
        visita->salva();
        return visita;
    }

    /// Starts sending all that waits, with a new diary.
    std::shared_ptr<DiarioProva> avvia()
    {
        diario = std::make_shared<DiarioProva>();
        GestoreInvio3().inviaSelezionati(GestoreInvio3::getOggettiDaInviare(), diario);
        return diario;
    }
    /// The text of the error, or nothing.
    QString invia() { return avvia()->attendi(); }

    QList<QMap<QString, QString>> getPostati(const QString &percorso = ORDINI) const
    {
        QList<QMap<QString, QString>> postati;
        for (const Richiesta &richiesta : richieste) {
            if (richiesta.percorso == percorso)
                postati += richiesta.campi();
        }
        return postati;
    }
    /// The numbers of the orders that were posted, parted by blanks.
    QString getNumeriPostati() const
    {
        QStringList numeri;
        for (const auto &campi : getPostati())
            numeri += campi.value(QStringLiteral("numero")).section(u'/', 0, 0);
        return numeri.join(u' ');
    }
    /// A letter for each order, in the order of their making; a small one when the server's store has it.
    static QString getStati()
    {
        return ResolverGenerico::getInstance()
            .getValoriCampoQuery(QStringLiteral(
                "SELECT CASE cloud WHEN 1 THEN lower(stato) ELSE stato END FROM ordini ORDER BY data DESC"))
            .join(QString());
    }
    static QDir getCartellaLavoro()
    {
        return HelperFile::getSottocartellaEsterna(ResolverGenerico::getInstance().getNomeCartella());
    }
    static QStringList getFileRimasti()
    {
        return getCartellaLavoro().entryList(
            {QStringLiteral("*.pdf"), QStringLiteral("*.xl*"), QStringLiteral("*.csv")});
    }

    std::shared_ptr<Soggetto> cliente;
    std::shared_ptr<Articolo> articolo;
    std::shared_ptr<DiarioProva> diario;
    const std::shared_ptr<PonteProva> ponte = std::make_shared<PonteProva>();

private:
    int m_ordini = 0;
};
