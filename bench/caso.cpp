// Random clicks, drags, keys and resizes on every screen that the navigator knows, with the example company and its
// service. Now and then it starts again, with other features switched on and another screen to go to.
//   misura_caso [SECONDS [SEED]]
// It fails when a line comes on the error output. What the application itself logs (a way to a screen that does not
// exist, a server that is not there) is listed apart. The same seed makes the same choices, though not the same timing.
// An administrator gets the maps' browser only with QTWEBENGINE_DISABLE_SANDBOX=1.
// The sanitizers stop at that browser, without ASAN_OPTIONS=detect_leaks=0:new_delete_type_mismatch=0.
#include "Caso.h"
#include "CasaProva.h"
#include "Guardiano.h"
#include "IndirizziProva.h"
#include "InstallazioneProva.h"
#include "PosizioneProva.h"
#include "Quaderno.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/processi/Esito.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/TrasferimentoInCorso.h"
#include "views/FotocameraProva.h"
#include "views/console/TestCatalogo.h"

#include <QGuiApplication>
#include <QTimer>

namespace {
constexpr Chiave STATI[] = {Definizioni::ORDINE_STATO_BOZZA, Definizioni::ORDINE_STATO_COMPLETATO,
                            Definizioni::ORDINE_STATO_INVIATO};
constexpr int PASSI_PER_GIRO = 60;
/// Each is on in two rounds of three.
constexpr auto FUNZIONI =
    "ACCONTO_DURANTE_ORDINE ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE ARTICOLI_VIEW_NUOVA BACKUP_MODALITA_AGENTE "
    "BARCODE_ABILITATO DASHBOARD_ABILITATA FIDO_ABILITATO FUORI_MAGAZZINO GEO_ABILITATA GEO_GEOCODING_REMOTO "
    "GEO_PANNELLO_TESTING GIRO_VISITE_ABILITATO INCASSI_ABILITATI INCASSI_FOTOCAMERA_ABILITATA INCASSI_LISTA "
    "INVIA_PREVENTIVO INVIOVIEW2 INVIO_AUTOMATICO_SALVATAGGIO LOGIN_MULTIPLO OMAGGI_ABILITATI "
    "ORDINE_DATA_FINE_ABILITATA ORDINE_FOTO_ABILITATA ORDINE_SCONTO_PREDEFINITO_MODIFICABILE "
    "ORDINE_SCONTO_PREDEFINITO_VISIBILE ORDINE_SECONDA_FIRMA ORDINE_STAMPA ORDINE_TRACKING_ABILITATO "
    "ORDINI_RIEPILOGO_ABILITATO PICKING_ABILITATO PROVVIGIONI_IMPONIBILI_FILTRA RAPPORTI_LINEA RAPPORTI_PALLINO "
    "STORICO_ARTICOLO_ABILITATO SYNC_STORICO_ABILITATO TAGLIE_COLORI_POPUP TEMI_ABILITA TIPI_DOCUMENTO_ABILITA "
    "VISITE_VIEW_ABILITATO"_L1;
/// These stand in the way of something, and are on in one round of six.
constexpr auto FUNZIONI_RARE = "BACKUP_GOOGLE BLOCCA_IMPOSTAZIONI INCASSI_SOLO_COLLEGATI MULTIAZIENDA_ABILITATO "
                               "TENTATA_VENDITA_ABILITATA TIPI_DOCUMENTO_CHIEDI_PRIMA"_L1;
/// What is typed into the service console.
constexpr auto COMANDI = "abb,account0,anteprime0,archivio,backup,barcode,coerenza,collaudo,correlati,creaarticoli 2,"
                         "creaordini 1 2,decrypt,display,ecc,fix2016,foto,geo,get LINGUA,immagine UO001,mappa,pattern,"
                         "pdf,preffile,print,push,scambia,sconti,sino,sql SELECT * FROM ordini,sql ',testzip,work"_L1;

/// The steps may have logged out, changed the account or emptied it.
void preparaAccount(Caso &caso)
{
    const auto login = OperazioniPianificateZelvoCatalog::getInstance().getFornitoreLogin();
    if (!login->isLoginMemorizzato()) {
        QEventLoop attesa;
        const auto fine = [&attesa] { QTimer::singleShot(0, &attesa, &QEventLoop::quit); };
        login->setListener(Esito(&attesa).comunque(fine));
        login->login(ServizioEsempio::LOGIN, ServizioEsempio::PASSWORD);
        attesa.exec();
    }
    AziendaEsempio::carica(AziendaEsempio::SenzaImpostazioni);
    const std::shared_ptr<Ordine> ordine = caso.creaOrdine();
    ordine->setStato(caso.uno(STATI));
    ordine->salva();
}

void cambiaFunzioni(QRandomGenerator &dado)
{
    QString voci;
    for (const QString &chiave : QString(FUNZIONI).split(u' '))
        voci += chiave + (dado.bounded(3) ? "=1 "_L1 : "=0 "_L1);
    for (const QString &chiave : QString(FUNZIONI_RARE).split(u' '))
        voci += chiave + (dado.bounded(6) ? "=0 "_L1 : "=1 "_L1);
    OrdineProva::imposta(voci);
}

void faiGiro(Caso &caso, QRandomGenerator &dado, PosizioneProva &posizione)
{
    Caso::chiudiPopup();
    Ordini::setOrdine(nullptr);
    if (!TrasferimentoInCorso::isAttivo())
        preparaAccount(caso);
    const QString meta = dado.bounded(6) ? caso.getMeta() : u"ordineView"_s;
    const bool isCliente = meta == u"homeClientiView" || !dado.bounded(10);
    Modalita::setModalita(isCliente ? Modalita::MODALITA_CLIENTE : Modalita::MODALITA_AGENTE);
    cambiaFunzioni(dado);
    const QString comando = dado.bounded(4) ? QString() : caso.uno(QString(COMANDI).split(u','));
    printf("%s %s\n", qPrintable(meta), qPrintable(comando)); // after a crash, the last line tells where it was
    caso.vai(meta);
    for (int i = 0; i < PASSI_PER_GIRO; ++i) {
        if (i % 10 == 0)
            posizione.vai(44 + dado.generateDouble(), 11 + dado.generateDouble());
        if (i == PASSI_PER_GIRO * 2 / 3 && !comando.isEmpty()) {
            ++caso.passi[u"commands of the console"_s];
            TestCatalogo::getInstance().esegui(caso.getFinestra());
            QTest::qWait(Popup::DURATA_CHIUSURA);
            for (const QChar lettera : QString(comando + u'\r'))
                QTest::keyClick(caso.getFinestra(), lettera.toLatin1());
        }
        caso.passo();
    }
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    const quint32 seme = argc > 2 ? argomenti.at(2).toUInt() : QRandomGenerator::global()->generate();
    printf("seed %u\n", seme);

    Quaderno::apri();
    const IndirizziProva indirizzi;
    QCoreApplication::setApplicationVersion(u"1.0.0"_s);
    const ServizioEsempio servizio;
    installa(servizio.getInstallazione());
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    FotocameraProva::installa();
    PosizioneProva &posizione = PosizioneProva::installa();

    Caso caso(seme);
    QRandomGenerator dado(~seme);
    const AvvisiProva avvisi([](const QString &) {}); // they are counted with all other lines
    PagineProva::accelera(5);
    for (const QDeadlineTimer fine(argomenti.value(1, u"600"_s).toInt() * 1000); !fine.hasExpired();) {
        concediTempo(120);
        faiGiro(caso, dado, posizione);
    }
    Quaderno::elenca("Steps on each screen", caso.passi);
    return Quaderno::chiudi();
}
