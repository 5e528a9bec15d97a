#include "Prova.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/preferenze/Preferenze.h"
#include "control/ciclo/FornitoreFile.h"
#include "control/ciclo/FornitoreInvio.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

/// Whatever a setting chooses by its name is there: a name that isn't found would drop an order's file without a word.
class FornitoriTest : public QObject
{
    Q_OBJECT

    OperazioniPianificateCatalogo &m_ciclo = OperazioniPianificateZelvoCatalog::getInstance();

private Q_SLOTS:
    void everyFileOfAnOrder()
    {
        const Chiave invii[] = {D::INVIA_ORDINE_EXCEL,      D::INVIA_ORDINE_DANEA,     D::INVIA_ORDINE_FATTURAPA,
                                D::INVIA_ORDINE_ORCHESTRA,  D::INVIA_ORDINE_PIPE,      D::INVIA_ORDINE_SIMPLE_CSV,
                                D::INVIA_ORDINE_SIMPLE_TXT, D::INVIA_ORDINE_SICILWARE, D::INVIA_ORDINE_XML,
                                D::INVIA_ORDINE_ESOLVER,    D::INVIA_ORDINE_READYPRO};
        for (const Chiave invio : invii)
            Preferenze::setPreferenzaBoolean(invio, true);
        QCOMPARE(m_ciclo.getFornitoriFile().size(), qsizetype(std::size(invii)));

        for (const Chiave diretto :
             {D::FORNITORE_FILE_DANEA, D::FORNITORE_FILE_FATTURAPA, D::FORNITORE_FILE_ORCHESTRA, D::FORNITORE_FILE_PIPE,
              D::FORNITORE_FILE_SICILWARE, D::FORNITORE_FILE_XML, D::FORNITORE_FILE_READYPRO}) {
            Preferenze::setPreferenzaString(D::FORNITORE_FILE_DIRETTO, diretto);
            QVERIFY2(m_ciclo.getFornitoreFileDiretto(Ordine()), qPrintable(diretto.toString()));
        }
    }

    void everySender()
    {
        const Chiave modi[] = {D::INVIO_HTTP2, D::INVIO_MAILFTP, D::INVIO_MAIL2, D::INVIO_HTTP};
        for (const Chiave scelto : modi) { // the successor of the last one takes over
            for (const Chiave modo : modi)
                Preferenze::setPreferenzaBoolean(modo, modo == scelto);
            QVERIFY2(m_ciclo.getFornitoreInvio(), qPrintable(scelto.toString()));
        }
        for (const Chiave modo : modi)
            Preferenze::setPreferenzaBoolean(modo, false);
        QVERIFY(m_ciclo.getFornitoreInvio());
    }

    void everyDownloadAndLogin()
    {
        for (const Chiave oggetti : {D::FORNITORE_OGGETTI_RAVIK, D::FORNITORE_OGGETTI_INCREMENTALE}) {
            Preferenze::setPreferenzaString(D::FORNITORE_OGGETTI, oggetti);
            QVERIFY2(m_ciclo.getFornitoreOggetti(true), qPrintable(oggetti.toString()));
        }
        for (const Chiave utente : {D::FORNITORE_LOGIN_AUTENTICAZIONE, D::FORNITORE_LOGIN_RAVIK}) {
            Preferenze::setPreferenzaString(D::FORNITORE_LOGIN_MULTI2, utente);
            QVERIFY2(m_ciclo.creaFornitoreLoginUtente(), qPrintable(utente.toString()));
        }
    }
};

PROVA(FornitoriTest);
#include "FornitoriTest.moc"
