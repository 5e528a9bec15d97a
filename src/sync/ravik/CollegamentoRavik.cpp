#include "sync/ravik/CollegamentoRavik.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/file/LineReader2.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Sfondo.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/scarico/Prelievo.h"
#include "invio/ftp/FactoryFTP.h"
#include "invio/ftp/client/FTPCommand.h"
#include "invio/ftp/client/FTPReply.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

namespace {
void assicuraPasswordFTP()
{
    using D = Definizioni;
    if (!Preferenze::getPreferenzaString(D::FTP_PASSWORD).isEmpty())
        return;
    QString password = Preferenze::getPreferenzaString(D::SUFFISSOFILEAGENTE);
    if (password.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_NECESSARIO));
    if (Preferenze::getPreferenzaBoolean(D::FTP_PASSWORD_CRIPTATA))
        password = HelperCrypto::encrypt(password, OperazioniPianificateCatalogo::getInstance()->getChiaveCifratura());
    Preferenze::setPreferenzaString(D::FTP_PASSWORD, password);
}

struct FileLetto
{
    QStringList linee;
    QString guasto;
};

/// For another thread. The file goes: that of the agents holds the digests of their passwords.
FileLetto consumaFile(const QString &percorso)
{
    FileLetto letto;
    LineReader2 file(percorso);
    if (file.open(QIODevice::ReadOnly)) {
        while (file.error() == QFile::NoError && !file.atEnd())
            letto.linee.append(file.readUTFLine());
    }
    if (file.error() != QFile::NoError)
        letto.guasto = file.errorString();
    file.remove();
    return letto;
}

/// A file without rows is the firm's word; blanks or a web page are not, and must not empty the catalogue.
void controllaContenuto(const FileLetto &letto, const QString &nome)
{
    constexpr qsizetype LINEE_DI_INIZIO = 50;
    const QStringList &linee = letto.linee;
    const auto isVuota = [](const QString &linea) { return linea.isEmpty(); };
    const auto isBianca = [](const QString &linea) { return QStringView(linea).trimmed().isEmpty(); };
    QString guasto = letto.guasto;
    if (HelperXML::isPaginaWeb(linee.mid(0, LINEE_DI_INIZIO).join(u'\n')))
        guasto = M::m(M::ERRORE_DATI_NON_XML);
    else if (std::ranges::all_of(linee, isBianca) && !std::ranges::all_of(linee, isVuota))
        guasto = M::m(M::HELPERURL_RISPOSTA_VUOTA);
    if (!guasto.isEmpty())
        throw Errore(u"%1 (%2)"_s.arg(guasto, nome));
}
} // namespace

CollegamentoRavik::~CollegamentoRavik()
{
    if (m_richiesta)
        m_richiesta->annulla();
}

bool CollegamentoRavik::isNomeSemplice(const QString &nome)
{
    return HelperFile::isNomeSicuro(nome) && !nome.contains(u'/') && !nome.contains(u'\\');
}

void CollegamentoRavik::apri(const ProgressListenerPtr &listener)
{
    if (m_isHTTP)
        return listener->completato();
    tenta(listener, [&] {
        assicuraPasswordFTP();
        const HelperFTPPtr ftp = m_ftp = FactoryFTP::getHelperFTP();
        ftp->setListener(inoltra(listener));
        ftp->inizializzaAsincrono();
    });
}

void CollegamentoRavik::leggi(const QString &percorsoRemoto, const QString &nomeLocale,
                              const ProgressListenerPtr &listener)
{
    const QString file = HelperFile::getPercorsoSicuro(HelperFile::getCartellaInterna(), nomeLocale);
    QFile::remove(file); // what a killed process has left
    const auto arrivato = [=, this] {
        const ProgressListenerPtr lettura = inoltra(listener).dati<FileLetto>([=](const FileLetto &letto) {
            controllaContenuto(letto, nomeLocale);
            listener->setDati(letto.linee);
        });
        Sfondo::esegui([file] { return consumaFile(file); },
                       [lettura](const FileLetto &letto) { lettura->setDati(letto); });
    };
    const ProgressListenerPtr trasferimento = inoltra(listener).completato(arrivato);
    const qint64 chiesto = m_scritto = QDateTime::currentMSecsSinceEpoch();
    if (m_ftp) {
        // Asked before the file comes: one that is replaced meanwhile may pass for older than it is, never for newer.
        const auto risposto = [=, this](const FTPReply &reply) {
            if (const QDateTime scritto = reply.getMomento(); scritto.isValid())
                m_scritto = std::min(chiesto, scritto.toMSecsSinceEpoch());
            getFTP(trasferimento)->downloadAsincrono(file, percorsoRemoto);
        };
        return getFTP(inoltra(listener).dati<FTPReply>(risposto))->chiediAsincrono(Commands::MDTM, percorsoRemoto);
    }
    m_richiesta = std::make_shared<HelperURL>(trasferimento);
    m_richiesta->setFunctionEta([chiesto, questo = weak_from_this()](qint64 eta) {
        if (const auto vivo = questo.lock())
            vivo->m_scritto = chiesto - eta;
    });
    m_richiesta->downloadFile(file, Prelievo::getUrl(percorsoRemoto));
}

void CollegamentoRavik::scaricaImmagine(const QString &cartellaRemota, const QString &nome,
                                        const ProgressListenerPtr &listener)
{
    const QString immagini = PreferenzeStaticheCommon::cartellaImmagini;
    if (m_ftp)
        return getFTP(listener)->downloadAsincrono(HelperFile::getPercorsoSicuro(immagini, nome),
                                                   cartellaRemota + nome);
    Prelievo::file(Prelievo::getUrl(cartellaRemota + nome), immagini, nome, inoltra(listener), {});
}

void CollegamentoRavik::chiudi(const ProgressListenerPtr &listener)
{
    if (m_ftp)
        getFTP(listener)->terminaAsincrono();
    else
        listener->completato();
}

HelperFTPPtr CollegamentoRavik::getFTP(const ProgressListenerPtr &listener)
{
    m_ftp->cambiaListener(inoltra(listener));
    return m_ftp;
}
