#include "invio/CampiInvio.h"

#include "common/HelperDate.h"
#include "common/HelperRuntime.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperMail.h"
#include "control/account/GestoreServer.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// Tells this device's orders from those of another with the same login.
QString getIdDispositivo()
{
    constexpr quint64 SEDICI_CIFRE = 10'000'000'000'000'000;
    const std::shared_ptr<ArchivioLocale> archivio = ArchivioLocale::apri(u"stats"_s);
    if (const QString *id = archivio->leggi(u"uuid"))
        return *id;
    const QString id = QString::number(QRandomGenerator::system()->bounded(SEDICI_CIFRE));
    archivio->scrivi(u"uuid", id);
    archivio->salva();
    return id;
}

QStringList getNomiEIndirizzi(const QList<SoggettoEmail> &destinatari)
{
    QStringList voci;
    for (const SoggettoEmail &destinatario : destinatari)
        voci += destinatario.getNome() + u'=' + destinatario.getEmail();
    return voci;
}

QString getTestoXMLCompleto(const Ordine &ordine)
{
    pugi::xml_document documento;
    return HelperXML::getMarkup(ordine.toXMLCompleto(documento));
}
} // namespace

CampiInvio CampiInvio::perOrdine(const Ordine &ordine, const FilePostati &file)
{
    const OperazioniPianificateCatalogo &ciclo = *OperazioniPianificateCatalogo::getInstance();
    const std::shared_ptr<Soggetto> cliente = ordine.getCliente();
    CampiInvio campi;
    QStringList aggiuntivi = getNomiEIndirizzi(ciclo.getDestinatariAggiuntivi(&ordine, &campi.rifiuti));
    if (const QString altro = cliente ? campi.getIndirizzoDaCampo(ordine, *cliente) : QString(); !altro.isEmpty())
        aggiuntivi += altro;
    const bool isAlCliente =
        cliente && ordine.isInviaMailCliente() && !Preferenze::getPreferenzaBoolean(D::EMAIL_IGNORA_CLIENTE);

    if (file.isSoloConservazione)
        campi.aggiungi("store_only", u"1"_s);
    campi.aggiungi("destinatario", Preferenze::getPreferenzaString(D::DESTINATARIO));
    campi.aggiungi("ver", HelperRuntime::getVersione().remove(u'.'));
    campi.aggiungi("testo",
                   ciclo.getBodyTitolari(cliente ? cliente->getDenominazione() : u""_s, ordine.getNota(), &ordine));
    campi.aggiungi("testocli", ciclo.getBodyClienti(&ordine));
    campi.aggiungi("testoage", ciclo.getBodyAgenti(&ordine));
    campi.aggiungi("destinatariagg", aggiuntivi.join(u';'));
    campi.aggiungi("agente", campi.getSeValido(Preferenze::getPreferenzaString(D::EMAIL_AGENTE)));
    campi.aggiungi("dev", getIdDispositivo());
    if (Preferenze::getPreferenzaBoolean(D::INVIO_HTTP2_CORPO))
        campi.aggiungiCorpo(ordine, cliente.get());
    campi.aggiungi("cliente", isAlCliente ? campi.getSeValido(cliente->getEmail()) : u""_s);
    campi.aggiungiIndici(file);
    campi.aggiungi("oggetto", HelperMail::inUnaRiga(ordine.getOggettoEmail()));
    if (Preferenze::getPreferenzaBoolean(D::INVIO_HTTP2_ALLEGA_XML))
        campi.aggiungi("documento", getTestoXMLCompleto(ordine));
    if (Preferenze::getPreferenzaBoolean(D::INVIO_HTTP2_AUTENTICATO))
        GestoreServer::aggiungiParametriAutenticazione(campi.nomi, campi.valori);
    return campi;
}

CampiInvio CampiInvio::perFileSingolo(const QString &oggetto, const QString &testo, const SoggettoEmail *destinatario,
                                      bool inviaAzienda)
{
    const QString azienda = Preferenze::getPreferenzaString(D::DESTINATARIO);
    QList<SoggettoEmail> aggiuntivi = OperazioniPianificateCatalogo::getInstance()->getDestinatariAggiuntivi();
    aggiuntivi.removeIf([&azienda](const SoggettoEmail &altro) { return altro.getEmail() == azienda; });
    const bool isAlCliente = destinatario && !(inviaAzienda && destinatario->getEmail() == azienda);

    CampiInvio campi;
    campi.aggiungi("destinatario", azienda);
    campi.aggiungi("testo", testo);
    campi.aggiungi("testocli", testo);
    campi.aggiungi("destinatariagg", getNomiEIndirizzi(aggiuntivi).join(u';'));
    campi.aggiungi("agente", campi.getSeValido(Preferenze::getPreferenzaString(D::EMAIL_AGENTE)));
    campi.aggiungi("cliente", isAlCliente ? destinatario->getEmail() : u""_s);
    campi.aggiungi("indicidiretti", u""_s);
    campi.aggiungi("indicimail", u"0"_s);
    campi.aggiungi("indicipubblici", u"0"_s);
    campi.aggiungi("oggetto", HelperMail::inUnaRiga(oggetto));
    campi.aggiungi("cloud", u"0"_s);
    campi.aggiungi("noweb", u"1"_s);
    if (!inviaAzienda)
        campi.aggiungi("noazi", u"1"_s);
    return campi;
}

QString CampiInvio::getSeValido(const QString &indirizzo)
{
    try {
        return HelperMail::getIndirizzo(indirizzo);
    } catch (const Errore &errore) {
        if (!rifiuti.contains(errore.messaggio()))
            rifiuti += errore.messaggio();
        return u""_s;
    }
}

/// The further recipient that one of the customer's extra fields may hold.
QString CampiInvio::getIndirizzoDaCampo(const Ordine &ordine, const Soggetto &cliente)
{
    const QString scelto =
        Preferenze::getPreferenzaString(D::DESTINATARIO_AGGIUNTIVO_CAMPO, {}, false, ordine.getTipoDocumento());
    const QString campi[] = {cliente.getCampo1(), cliente.getCampo2(), cliente.getCampo3()};
    for (int i = 0; i < 3; ++i) {
        if (const QString numero = QString::number(i + 1); scelto == numero || scelto == "campo"_L1 + numero)
            return getSeValido(campi[i]);
    }
    return {};
}

void CampiInvio::aggiungi(const char *nome, const QString &valore)
{
    nomi += QLatin1StringView(nome);
    valori += valore;
}

void CampiInvio::aggiungiCorpo(const Ordine &ordine, const Soggetto *cliente)
{
    const QString agente = cliente ? cliente->getAgente() : u""_s;
    aggiungi("soggettoag",
             cliente && agente.isEmpty() ? getSeValido(Preferenze::getPreferenzaString(D::EMAIL_AGENTE)) : agente);
    aggiungi("soggettode", cliente ? cliente->getDenominazione() : u""_s);
    aggiungi("soggettocod", cliente ? cliente->getCodice() : u""_s);
    aggiungi("tipo", ordine.getTipoDocumento());
    aggiungi("data", HelperDate::getYMD(ordine.getData()));
    aggiungi("numero", QString::number(ordine.getNumeroOrdine()) + u'/' + Modalita::getCodiceAgenteOppureCliente());

    // An installation without a key has no cipher, and its orders must go all the same.
    const bool isCifrato =
        PreferenzeStatiche::isConservazioneCifrata && !QString(Installazione::CIFRATURA_PREFISSO).isEmpty();
    const QString xml = getTestoXMLCompleto(ordine);
    aggiungi("corpo",
             isCifrato ? FornitoreInvioHTTP2::getStringaCifrata(xml) : FornitoreInvioHTTP2::getStringaCompressa(xml));
}

/// Which of the files the service mails, shows to the customer, and hands to the company's software.
void CampiInvio::aggiungiIndici(const FilePostati &file)
{
    QString diretti = Preferenze::getPreferenzaString(D::INVIO_HTTP2_INDICIDIRETTI);
    if (file.isConDiretto && Preferenze::getPreferenzaBoolean(D::INVIO_HTTP2_INDICE_DIRETTO_ULTIMO))
        diretti += (diretti.isEmpty() ? ""_L1 : ";"_L1) + QString::number(file.allegati);
    QStringList perMail;
    for (qsizetype i = 0; !file.isSoloConservazione && i < file.allegati; ++i)
        perMail += QString::number(i);
    aggiungi("indicidiretti", diretti);
    aggiungi("indicimail", perMail.join(u';'));
    aggiungi("indicipubblici", Preferenze::getPreferenzaString(D::INVIO_HTTP2_INDICIPUBBLICI));
}
