#include "invio/FornitoreInvioHTTP2.h"

#include "common/HelperDate.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperURL.h"
#include "common/testi/M.h"
#include "control/account/Decrypt.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/ordini/GestoreStorico.h"
#include "control/ordini/RegoleOrdine.h"
#include "export/formati/FornitoreFileBase.h"
#include "invio/CampiInvio.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
/// What the service means by its statuses.
enum StatoServizio {
    SENZA_AGENTE = 401,
    VUOLE_CONSERVAZIONE = 409,
    VUOLE_CORPO = 412,
    ARCHIVIO_ASSENTE = 501,
    ARCHIVIO_GUASTO = 503,
};

constexpr std::pair<Chiave, Chiave> CODICI_RISPOSTA[] = {
    {u"DEST", T::HTTP2_DESTINATARIO_MANCANTE},
    {u"AUTH", T::HTTP2_DESTINATARIO_AUTORIZZATO},
    {u"EXT", T::HTTP2_FILE_AUTORIZZATO},
    {u"EXIST", T::HTTP2_FILE_ESISTENTE},
    {u"FTP", T::HELPER_FTP_ERRORE_GENERICO},
    {u"MAIL", T::HTTP2_ERRORE_MAIL},
    {u"CHDIR", T::HTTP2_FTP_CHDIR},
    {u"HOST", T::HTTP2_SMTP_HOST},
    {u"STORE", T::CONSERVAZIONE_CLIENT},
};

QString traduciCodice(const QString &codice)
{
    for (const auto &[noto, testo] : CODICI_RISPOSTA) {
        if (noto == codice)
            return M::m(testo);
    }
    return codice;
}

void setConservazioneOrdini(bool attiva)
{
    Preferenze::setPreferenzaBoolean(D::CONSERVAZIONE_ORDINI, attiva);
    PreferenzeStatiche::isConservazioneOrdini = attiva;
}

QString getNomePDFInvio(const Ordine &ordine)
{
    QStringList parti{QString::number(ordine.getNumeroOrdine())};
    if (Preferenze::getPreferenzaBoolean(D::PDF_NOME_NUOVO)) {
        const QString codice = Modalita::getCodiceAgenteOppureCliente();
        if (codice.isEmpty())
            throw EccezioneUtente(M::m(T::AGENTE_NON_INSERITO));
        parti = QStringList{HelperDate::getYMD(ordine.getTsRighe()), codice} + parti;
    } else if (const QString agente = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA); !agente.isEmpty()) {
        parti += agente;
    }
    // An agent's code may hold a slash.
    return FornitoreFileBase::pulisciNome(parti.join(u'-') + ".pdf"_L1);
}

QString getCartellaInvio()
{
    return HelperFile::getCartellaEsternaFallback(ResolverGenerico::getInstance().getNomeCartella(),
                                                  GestoreAccount::getNomeCartellaUscita(GestoreAccount::getSuffisso()),
                                                  Preferenze::getPreferenzaBoolean(D::INVIO_FILE_CARTELLA_INTERNA));
}

QStringList getAllegatiVisita(const Ordine &ordine)
{
    if (!Preferenze::getPreferenzaBoolean(D::INVIO_ALLEGA_VISITA, false, false, ordine.getTipoDocumento()))
        return {};
    const std::shared_ptr<Visita> visita = ordine.getVisita();
    return visita ? visita->getFileAllegati() : QStringList();
}
} // namespace

void FornitoreInvioHTTP2::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine)
{
    if (Preferenze::getPreferenzaBoolean(D::ORDINI_CONTROLLA_INVIO)) {
        if (const QString rifiuto = RegoleOrdine::controllaInviabile(*ordine); !rifiuto.isEmpty())
            throw EccezioneUtente(rifiuto);
    }
    prepara({ordine, fine});
}

void FornitoreInvioHTTP2::prepara(const Tentativo &tentativo)
{
    if (m_isSoloConservazione)
        return spedisci(tentativo, {});
    const auto getFile = [nome = getNomePDFInvio(*tentativo.ordine)] {
        return HelperFile::getPercorsoSicuro(getCartellaInvio(), nome);
    };
    scriviDocumenti(tentativo.ordine, {.getFilePDF = getFile, .isConDiretto = true, .isAsincroniInCoda = true},
                    getPassoTecnico(tentativo.fine),
                    [this, tentativo](const Documenti &documenti) { spedisci(tentativo, documenti); });
}

void FornitoreInvioHTTP2::spedisci(const Tentativo &tentativo, const Documenti &documenti)
{
    QStringList file = documenti.pdf + documenti.esportati + getAllegatiVisita(*tentativo.ordine);
    const CampiInvio campi = CampiInvio::perOrdine(*tentativo.ordine, {.isSoloConservazione = m_isSoloConservazione,
                                                                       .allegati = file.size(),
                                                                       .isConDiretto = !documenti.diretto.isEmpty()});
    if (!documenti.diretto.isEmpty())
        file += documenti.diretto;
    if (m_isVerbose)
        tentativo.fine->info(HelperURL::getIndirizzoMostrabile(GestoreServer::getUrlInvio()));
    posta(campi, file, tentativo.fine, [this, tentativo](int stato) { rifiutato(tentativo, stato); });
}

void FornitoreInvioHTTP2::rifiutato(Tentativo tentativo, int stato)
{
    switch (stato) {
    case SENZA_AGENTE:
        throw EccezioneUtente(M::m(T::AGENTE_NON_INSERITO));
    case ARCHIVIO_ASSENTE:
        setConservazioneOrdini(false);
        throw EccezioneUtente(M::m(T::CONSERVAZIONE_ERRORE_DATABASE));
    case ARCHIVIO_GUASTO:
        throw EccezioneUtente(M::m(T::CONSERVAZIONE_ERRORE_REGISTRAZIONE));
    case VUOLE_CONSERVAZIONE:
        setConservazioneOrdini(true);
        break;
    case VUOLE_CORPO:
        Preferenze::setPreferenzaBoolean(D::INVIO_HTTP2_CORPO, true);
        break;
    default:
        throw HelperURL::getErroreStato(stato);
    }
    if (tentativo.ripetutoPer.contains(stato))
        throw HelperURL::getErroreStato(stato);
    tentativo.ripetutoPer += stato;
    // A name with the time in it would not be overwritten.
    for (const QString &file : std::exchange(m_temporanei, {}))
        QFile::remove(file);
    prepara(tentativo);
}

void FornitoreInvioHTTP2::inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                                           const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda)
{
    esegui([&](const ProgressListenerPtr &fine) {
        posta(CampiInvio::perFileSingolo(oggetto, testo, destinatario.get(), inviaAzienda),
              file.isEmpty() ? QStringList() : QStringList{file}, fine,
              [](int stato) { throw HelperURL::getErroreStato(stato); });
    });
}

void FornitoreInvioHTTP2::posta(const CampiInvio &campi, const QStringList &file, const ProgressListenerPtr &fine,
                                const std::function<void(int)> &suRifiuto)
{
    for (const QString &rifiuto : campi.rifiuti)
        fine->info(rifiuto);
    // An error status always ends as a failed transfer, whatever its body says.
    const auto stato = std::make_shared<int>(0);
    const auto fallita = [stato, fine, suRifiuto](const Errore &errore) {
        if (*stato >= 400)
            tenta(fine, [&] { suRifiuto(*stato); });
        else
            fine->errore(errore);
    };
    HelperURL richiesta(getPassoTecnico(fine).errore(fallita).dati<DocumentoXML>(
        [this, fine](const DocumentoXML &risposta) { leggiRisposta(risposta, *fine); }));
    richiesta.setFunctionStatus([stato](int ricevuto) { *stato = ricevuto; });
    richiesta.getXMLdaPostFile(GestoreServer::getUrlInvio(), file, campi.nomi, campi.valori);
}

void FornitoreInvioHTTP2::leggiRisposta(const DocumentoXML &risposta, ProgressListener &fine)
{
    const ElementoXML radice = risposta->document_element();
    const QString messaggio = HelperXML::getString(radice, "msg");
    if (messaggio.isEmpty())
        throw Errore(u"Risposta non supportata"_s);
    for (const QString &dettaglio : HelperXML::getString(radice, "det").split(u',', Qt::SkipEmptyParts))
        fine.info(traduciCodice(dettaglio));
    if (messaggio != "OK"_L1)
        throw EccezioneUtente(traduciCodice(messaggio));
    m_isUltimoInvioCloud = HelperXML::getString(radice, "clo") == u'1';
    fine.completato();
}

QString FornitoreInvioHTTP2::getStringaCompressa(const QString &xml)
{
    constexpr qsizetype MISURA_IN_TESTA = 4; // Qt's own, no part of a zlib stream
    return QString::fromLatin1(qCompress(xml.toUtf8()).sliced(MISURA_IN_TESTA).toBase64());
}

QString FornitoreInvioHTTP2::getStringaCifrata(const QString &xml)
{
    return GestoreStorico::PREFISSO_CIFRATO + Decrypt::encryptDefault(getStringaCompressa(xml));
}

DocumentoXML FornitoreInvioHTTP2::getXMLDecifrato(const QString &corpo)
{
    return GestoreStorico::getXMLDecifrato(corpo);
}
