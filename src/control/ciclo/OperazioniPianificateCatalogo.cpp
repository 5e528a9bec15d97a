#include "control/ciclo/OperazioniPianificateCatalogo.h"

#include "common/Ganci.h"
#include "common/dispositivo/Properties.h"
#include "common/dispositivo/Statistiche.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/account/Decrypt.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/ciclo/ControlliAvvio.h"
#include "control/ciclo/PonteGUI.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/Ordini.h"
#include "control/scarico/RegoleSync.h"
#include "objects/AggiornamentoCatalogo.h"
#include "objects/ResolverCatalogo.h"

#include <QDateTime>
#include <QDir>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// A backup or restore that was killed leaves files as large as the database.
void eliminaResiduiBackup()
{
    const QString cartella = GestoreAccount::getNomeCartellaBackup(GestoreAccount::getSuffisso());
    QDir(HelperFile::getCartellaInterna() + u'/' + cartella).removeRecursively();
}
} // namespace

OperazioniPianificateCatalogo::OperazioniPianificateCatalogo() = default;
OperazioniPianificateCatalogo::~OperazioniPianificateCatalogo() = default;

void OperazioniPianificateCatalogo::installaGanci()
{
    Ganci &ganci = Ganci::get();
    ganci.suffissoAccount = &GestoreAccount::getSuffisso;
    ganci.modalita = &Modalita::getModalita;
    ganci.isApplicazioneAttiva = [](bool isIgnoraPubblico) {
        return getInstance()->isApplicazioneAttiva(isIgnoraPubblico);
    };
    ganci.isPasswordValida = &ResolverGenerico::isPasswordValida;
    ganci.aggiornaServer = &GestoreServer::aggiornaServer;
    ganci.urlBase = &GestoreServer::getUrlBase;
    ganci.urlEccezioni = &GestoreServer::getUrlEccezioni;
    ganci.urlWellknown = &GestoreServer::getUrlWellknown;
    ganci.tipoDocumentoCorrente = &Ordini::getTipoDocumentoCorrente;
    ganci.decifra = &Decrypt::decryptDefault;
}

void OperazioniPianificateCatalogo::avvioApplicazione()
{
    tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE); });
    AggiornamentoCatalogo::getInstance();
    ResolverCatalogo::getInstance(); // opens its file when the first screen asks
    if (tenta(&ManutenzioneDB::concludiRipristino)) // it looks at them
        tenta(&eliminaResiduiBackup);
    OperazioniPianificate::avvioApplicazione();
    tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE); });
    Statistiche::inizializza();
    Statistiche::registraDevice();
}

void OperazioniPianificateCatalogo::dopoAperturaGUI(QObject *navigatore)
{
    m_navigator = navigatore;
    if (isEseguitoAperturaGUI() || !PonteGUI::isInstallato())
        return;
    ControlliAvvio::fissaFinestra();
    try {
        OperazioniPianificate::dopoAperturaGUI(navigatore);
    } catch (const std::exception &errore) {
        mostraPopupOverride(navigatore, Errore::da(errore).messaggio()); // an order may still wait for its recovery
    }
    ControlliAvvio::esegui();
}

void OperazioniPianificateCatalogo::cambiatoAccountGui()
{
    ControlliAvvio::controllaCartellaAccount();
}

void OperazioniPianificateCatalogo::setPreferenzeBloccate()
{
    OperazioniPianificate::setPreferenzeBloccate();
    tenta(&RegoleSync::disattivaRicercaVeloce);

    // The second mail profile needs a whole one or none.
    const QString mittente = Preferenze::getPreferenzaString(u"MittenteEmail");
    if (Preferenze::getPreferenzaString(u"ServerEmail2").isEmpty()) {
        const std::pair<Chiave, QString> profilo[] = {
            {u"MittenteEmail2", mittente}, {u"PasswordEmail2", u""_s},
            {u"PortaEmail2", u"25"_s},     {u"ServerEmail2", Installazione::SMTP_ALTERNATIVO},
            {u"SSLEmail2", u"0"_s},        {u"UtenteEmail2", u""_s},
        };
        for (const auto &[chiave, valore] : profilo)
            Preferenze::setPreferenzaString(chiave, valore);
    }
    Preferenze::setPreferenzaVuota(u"MittenteEmail2", mittente);
}

void OperazioniPianificateCatalogo::setPreferenzePrimoAvvio()
{
    getFornitoreLogin()->reimpostaPreferenze();
    OperazioniPianificate::setPreferenzePrimoAvvio();
}

void OperazioniPianificateCatalogo::gestisciEccezione(const EccezioneNonGestita &eccezione)
{
    QString dettagli;
    try {
        dettagli = Preferenze::getPreferenzaString(D::DESTINATARIO) + ", ag "_L1
                   + Preferenze::getPreferenzaString(D::NOME_AGENTE) + ", em "_L1
                   + Preferenze::getPreferenzaString(D::EMAIL_AGENTE);
    } catch (const std::exception &) {
        // a report without them is better than none
    }
    GestoreEccezioni::gestisciEccezione(eccezione, dettagli);
}

QStringList OperazioniPianificateCatalogo::getEccezioniIgnorate()
{
    // What a device's graphics and connections do of themselves
    static const QStringList frammenti{u"hit test"_s,
                                       u"#1090"_s,
                                       u"#2015"_s,
                                       u"#2035"_s,
                                       u"#2036"_s,
                                       u"#2124"_s,
                                       u"#2134"_s,
                                       u"#3672"_s,
                                       u"#3691"_s,
                                       u"#3766"_s,
                                       u"VertexData/copyTo"_s};
    return frammenti;
}

QString OperazioniPianificateCatalogo::getActiveView()
{
    try {
        return PonteGUI::getInstance().getActiveView();
    } catch (const std::exception &) {
        return u""_s;
    }
}

void OperazioniPianificateCatalogo::mostraPopupOverride(QObject *schermata, const QString &messaggio)
{
    PonteGUI::getInstance().popupOk(schermata, messaggio);
}

bool OperazioniPianificateCatalogo::isAggiornamentoSospeso() const
{
    return AggiornamentoGenerico::getInstance()->isRichiestaGUI;
}

/// Tries the upgrade again, now that the user can be asked whether to go on without a statement that fails.
void OperazioniPianificateCatalogo::mostraAggiornamentiOverride(QObject *navigatore)
{
    Esito domande;
    domande.richiedi(
        [vista = QPointer(navigatore)](const QString &domanda, const ProgressListener::Risposta &risposta) {
            PonteGUI::getInstance().popupSiNo(vista, domanda, [risposta](bool si) { risposta(si); });
        });
    const auto aggiornamento = AggiornamentoGenerico::getInstance();
    aggiornamento->isRichiestaGUI = false;
    aggiornamento->setListener(domande);
    aggiornamento->applicaAggiornamenti();
}

QString OperazioniPianificateCatalogo::getNomeDatabase() const
{
    return ResolverCatalogo::getNomeDatabaseSuffisso(GestoreAccount::getSuffisso());
}

QString OperazioniPianificateCatalogo::getNomeCartella() const
{
    return CartellaImmagini::getNomeDellAccount(GestoreAccount::getSuffisso());
}

QString OperazioniPianificateCatalogo::getCartellaImmagini() const
{
    return CartellaImmagini::getDellAccount();
}

bool OperazioniPianificateCatalogo::isApplicazioneAttiva(bool isIgnoraPubblico) const
{
    const QString iniziale = Preferenze::getPreferenzaString(D::DESTINATARIO_INIZIALE, D::EMAIL_VELMORA);
    return Preferenze::getPreferenzaString(D::DESTINATARIO, iniziale) != iniziale
           && (isIgnoraPubblico || !Modalita::isModalitaPubblico());
}

bool OperazioniPianificateCatalogo::isTitolare() const
{
    return Modalita::isModalitaTitolare();
}

bool OperazioniPianificateCatalogo::isBottoneDemo() const
{
    return Preferenze::getPreferenzaBoolean(D::DEMO_BOTTONE) && !Properties::getInstance()->isIos();
}

bool OperazioniPianificateCatalogo::isSuggerimento(QStringView chiave, int volte, qint64 pausa)
{
    QStringList momenti = Preferenze::getPreferenzaString(chiave).split(u',', Qt::SkipEmptyParts);
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    if (!momenti.isEmpty() && (momenti.size() >= volte || adesso - momenti.last().toLongLong() <= pausa))
        return false;
    momenti.append(QString::number(adesso));
    Preferenze::setPreferenzaString(chiave, momenti.join(u','));
    return true;
}
