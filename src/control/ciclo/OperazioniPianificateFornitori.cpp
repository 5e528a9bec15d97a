// Which provider does a job, as the settings of the account say.
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/FornitoreLoginAutenticazione.h"
#include "control/account/FornitoreLoginMultiplo.h"
#include "control/ciclo/FornitoreOggetti.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/FornitoreNumerazioneN.h"
#include "objects/ordini/Ordine.h"

using D = Definizioni;

namespace {
constexpr Chiave INVIO_MAIL_FTP = u"FornitoreInvioMailFTP";
constexpr Chiave FILE_XML = u"FornitoreFileXML";
constexpr int MODELLI_XML = 9;

/// A file writer with the flag that adds it to every sent order and the code that makes it a document type's own.
struct FormatoConfigurabile
{
    Chiave classe;
    Chiave preferenza;
    Chiave diretto;
    bool isPredefinito = false;
};

constexpr FormatoConfigurabile SCRITTORI[] = {
    {u"FornitoreFileExcel", D::INVIA_ORDINE_EXCEL, u"", true},
    {u"FornitoreFileDanea", D::INVIA_ORDINE_DANEA, D::FORNITORE_FILE_DANEA},
    {u"FornitoreFileFatturaPA", D::INVIA_ORDINE_FATTURAPA, D::FORNITORE_FILE_FATTURAPA},
    {u"FornitoreFileOrchestra", D::INVIA_ORDINE_ORCHESTRA, D::FORNITORE_FILE_ORCHESTRA},
    {u"FornitoreFilePipe", D::INVIA_ORDINE_PIPE, D::FORNITORE_FILE_PIPE},
    {u"FornitoreFileSimpleCSV", D::INVIA_ORDINE_SIMPLE_CSV, u""},
    {u"FornitoreFileSimpleTXT", D::INVIA_ORDINE_SIMPLE_TXT, u""},
    {u"FornitoreFileSicilware", D::INVIA_ORDINE_SICILWARE, D::FORNITORE_FILE_SICILWARE},
    {FILE_XML, D::INVIA_ORDINE_XML, D::FORNITORE_FILE_XML},
    {u"FornitoreFileEsolver", D::INVIA_ORDINE_ESOLVER, u""},
    {u"FornitoreFileReadyPro", D::INVIA_ORDINE_READYPRO, D::FORNITORE_FILE_READYPRO},
};

bool isModelloPresente(int indice)
{
    const QString chiave = indice == 1 ? QString(D::FORNITORE_XML_PATTERN) : D::FORNITORE_XML_PATTERN + indice;
    return !Preferenze::getPreferenzaString(chiave).isEmpty();
}

/// The templates that are sent: those that the settings list, or all that there are. The first one always counts then.
QList<int> getModelliXML()
{
    QList<int> modelli;
    const QString elenco = Preferenze::getPreferenzaString(D::FORNITORE_XML_INDICI_INVIO);
    if (elenco.isEmpty()) {
        for (int indice = 1; indice <= MODELLI_XML; ++indice) {
            if (indice == 1 || isModelloPresente(indice))
                modelli.append(indice);
        }
        return modelli;
    }
    for (const QString &voce : elenco.split(u',')) {
        if (const int indice = HelperNumber::parseInt(voce); isModelloPresente(indice))
            modelli.append(indice);
    }
    return modelli;
}
} // namespace

const std::shared_ptr<FornitoreLogin> &OperazioniPianificateCatalogo::getFornitoreLogin()
{
    if (!m_fornitoreLogin)
        m_fornitoreLogin = std::make_shared<FornitoreLoginMultiplo>();
    return m_fornitoreLogin;
}

std::shared_ptr<FornitoreLogin> OperazioniPianificateCatalogo::creaFornitoreLoginUtente()
{
    const QString scelto = Preferenze::getPreferenzaString(D::FORNITORE_LOGIN_MULTI2);
    if (scelto.isEmpty() || scelto == D::FORNITORE_LOGIN_AUTENTICAZIONE)
        return std::make_shared<FornitoreLoginAutenticazione>();
    return creaFornitoreLogin(scelto);
}

Chiave OperazioniPianificateCatalogo::getNomeFornitoreInvio()
{
    if (Preferenze::getPreferenzaBoolean(D::INVIO_HTTP)) { // its successor takes over
        Preferenze::setPreferenzaBoolean(D::INVIO_HTTP2, true);
        Preferenze::setPreferenzaBoolean(D::INVIO_HTTP, false);
    }
    const std::pair<Chiave, Chiave> scelte[] = {
        {D::INVIO_HTTP2, u"FornitoreInvioHTTP2"},
        {D::INVIO_MAILFTP, INVIO_MAIL_FTP},
        {D::INVIO_MAIL2, u"FornitoreInvioMail2"},
    };
    for (const auto &[preferenza, classe] : scelte) {
        if (Preferenze::getPreferenzaBoolean(preferenza))
            return classe;
    }
    return u"FornitoreInvioMail";
}

std::shared_ptr<FornitoreInvio> OperazioniPianificateCatalogo::getFornitoreInvio()
{
    return creaFornitoreInvio(getNomeFornitoreInvio());
}

QList<std::shared_ptr<FornitoreFile>> OperazioniPianificateCatalogo::getFornitoriFile()
{
    QList<std::shared_ptr<FornitoreFile>> fornitori;
    for (const FormatoConfigurabile &scrittore : SCRITTORI) {
        if (!Preferenze::getPreferenzaBoolean(scrittore.preferenza, scrittore.isPredefinito))
            continue;
        for (const int indice : scrittore.classe == FILE_XML ? getModelliXML() : QList<int>{1})
            fornitori.append(creaFornitoreFile(scrittore.classe, indice));
    }
    fornitori.removeAll(nullptr);
    return fornitori;
}

std::shared_ptr<FornitoreFile> OperazioniPianificateCatalogo::getFornitoreFileDiretto(const Ordine &ordine)
{
    PreferenzeStatiche::fornitoreFileDiretto.reset();
    const QString scelto =
        Preferenze::getPreferenzaString(D::FORNITORE_FILE_DIRETTO, {}, false, ordine.getTipoDocumento());
    for (const FormatoConfigurabile &scrittore : SCRITTORI) {
        if (!scelto.isEmpty() && scrittore.diretto == scelto)
            PreferenzeStatiche::fornitoreFileDiretto = creaFornitoreFile(scrittore.classe, 1);
    }
    return PreferenzeStatiche::fornitoreFileDiretto;
}

std::shared_ptr<FornitoreNumerazione> OperazioniPianificateCatalogo::getFornitoreNumerazione()
{
    if (!PreferenzeStatiche::fornitoreNumerazione) {
        const bool isContatore = Preferenze::getPreferenzaString(D::NUMERAZIONE) == D::NUMERAZIONE_N;
        PreferenzeStatiche::fornitoreNumerazione =
            isContatore ? std::make_shared<FornitoreNumerazioneN>() : std::make_shared<FornitoreNumerazioneYYYYNNNNN>();
    }
    return PreferenzeStatiche::fornitoreNumerazione;
}

std::shared_ptr<FornitoreOggetti> OperazioniPianificateCatalogo::getFornitoreOggetti(bool forza)
{
    std::shared_ptr<FornitoreOggetti> &tenuto = PreferenzeStatiche::fornitoreOggetti;
    if (tenuto && !forza)
        return tenuto;
    const QString scelto = Preferenze::getPreferenzaString(D::FORNITORE_OGGETTI);
    if (scelto == D::FORNITORE_OGGETTI_RAVIK)
        tenuto = creaFornitoreOggetti(u"FornitoreOggettiRavik");
    else if (scelto == D::FORNITORE_OGGETTI_INCREMENTALE)
        tenuto = creaFornitoreOggetti(u"FornitoreOggettiIncrementale");
    return tenuto;
}

bool OperazioniPianificateCatalogo::isUsaFTP()
{
    const std::shared_ptr<FornitoreOggetti> oggetti = getFornitoreOggetti();
    return getNomeFornitoreInvio() == INVIO_MAIL_FTP || (oggetti && oggetti->isUsaFTP());
}

QString OperazioniPianificateCatalogo::getChiaveCifratura() const
{
    return Installazione::CHIAVE_FTP;
}
