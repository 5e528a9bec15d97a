#include "control/ordini/GestoreStorico.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/OperazioneAsincrona.h"
#include "common/rete/Decompressore.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Decrypt.h"
#include "control/account/GestoreServer.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ordini/RipristinoDocumenti.h"
#include "objects/ordini/Ordine.h"

#include <QHostAddress>
#include <QUrl>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
/// Why the service says no; "" for a status that it doesn't use.
QString getRifiutoStorico(int stato)
{
    switch (stato) {
    case 400:
        return u"Funzione mancante"_s;
    case 401:
        return u"Dati di accesso mancanti"_s;
    case 404:
        return M::m(T::STORICO_NESSUN_DOCUMENTO_UTENTE);
    case 406:
        return u"Func non prevista"_s;
    case 410:
        return M::m(T::STORICO_NON_ABILITATO_AZIENDA);
    case 412:
        return u"Lista ID mancante"_s;
    default:
        return u""_s;
    }
}

/// The request holds the agent's password. Whatever the installation itself names is its own affair.
bool isIndirizzoInChiaro()
{
    const QUrl url(Preferenze::getPreferenzaString(D::URL_STORICO).trimmed());
    const bool isQuestaMacchina = url.host() == "localhost"_L1 || QHostAddress(url.host()).isLoopback();
    return url.scheme() == "http"_L1 && !isQuestaMacchina;
}

QList<ElementoXML> getVociStorico(const DocumentoXML &risposta, QLatin1StringView operazione)
{
    if (!risposta || !risposta->document_element())
        throw Errore("Dati non XML in "_L1 + operazione);
    return HelperXML::getListaElementi(risposta->document_element(), Ordine::XML_ROOT);
}

VecchioOrdineDescriptor leggiVoceStorico(const ElementoXML &voce)
{
    const auto ordine = std::make_shared<Ordine>();
    const QStringList parti = HelperXML::getString(voce, "num").split(u'/');
    if (parti.size() >= 2) {
        ordine->setNumeroOrdine(qint64(qBound(0.0, HelperNumber::parse(parti[0]), 1e15)));
        ordine->setAgente(parti[1]);
    }
    ordine->setTipoDocumento(parti.value(2), false);
    ordine->setId(HelperXML::getString(voce, "id"));
    ordine->setData(HelperDate::getFromYMD(HelperXML::getString(voce, "dat")));
    return {ordine};
}
} // namespace

void GestoreStorico::inizializza(const ProgressListenerPtr &listener)
{
    m_messaggi = listener;
    m_url = GestoreServer::getUrlStoricoOrdini();
}

void GestoreStorico::getListaDocumenti(const ProgressListenerPtr &listener) const
{
    chiedi({u"func"_s}, {u"list"_s}, listener, [listener](const DocumentoXML &risposta) {
        QList<VecchioOrdineDescriptor> documenti;
        for (const ElementoXML &voce : getVociStorico(risposta, "getListaDocumenti()"_L1))
            documenti += leggiVoceStorico(voce);
        listener->setDati(documenti);
    });
}

void GestoreStorico::getDocumenti(const QString &ids, const ProgressListenerPtr &listener, bool isRinumera) const
{
    struct Scaricamento
    {
        DocumentoXML risposta;
        RipristinoDocumenti ripristino;
        int persi = 0;
        TrasferimentoInCorso inCorso = {};
    };
    chiedi({u"func"_s, u"ids"_s}, {u"get"_s, ids}, listener, [listener, isRinumera](const DocumentoXML &risposta) {
        const std::shared_ptr<Scaricamento> lavoro(new Scaricamento{risposta, RipristinoDocumenti(isRinumera)});
        const auto ripristina = [lavoro](const ElementoXML &voce) {
            if (!tenta([&] {
                    lavoro->ripristino.ripristina(
                        getXMLDecifrato(HelperXML::getString(voce, "cor"))->document_element());
                }))
                ++lavoro->persi;
        };
        const auto concludi = [lavoro, listener] {
            if (lavoro->persi > 0)
                throw EccezioneUtente(HelperString::rimpiazzaPrimo(M::m(T::STORICO_DOCUMENTI_PERSI), "[num]"_L1,
                                                                   QString::number(lavoro->persi)));
            listener->completato();
        };
        OperazioneAsincrona<ElementoXML>::percorri(getVociStorico(risposta, "getDocumenti()"_L1), ripristina,
                                                   Esito().completato(concludi).inoltra(listener));
    });
}

DocumentoXML GestoreStorico::getXMLDecifrato(QString corpo)
{
    if (corpo.startsWith(PREFISSO_CIFRATO))
        corpo.remove(0, PREFISSO_CIFRATO.size());
    Decompressore decompressore;
    const QByteArray xml = decompressore.decomprimi(QByteArray::fromBase64(Decrypt::decryptDefault(corpo).toLatin1()));
    if (!decompressore.isFinito())
        throw Errore(u"Documento dello storico incompleto"_s);
    return HelperXML::analizza(xml);
}

void GestoreStorico::chiedi(const QStringList &nomi, const QStringList &valori, const ProgressListenerPtr &listener,
                            const std::function<void(const DocumentoXML &)> &leggi) const
{
    if (isIndirizzoInChiaro())
        return listener->errore(EccezioneUtente(M::m(T::STORICO_INDIRIZZO_IN_CHIARO)));
    // The answer is about this account, which therefore stays.
    const auto suRisposta = [leggi, inCorso = std::make_shared<TrasferimentoInCorso>()](const DocumentoXML &risposta) {
        leggi(risposta);
    };
    const ProgressListenerPtr esito =
        Esito().dati<DocumentoXML>(suRisposta).errore([listener](const Errore &errore) { listener->errore(errore); });
    HelperURL richiesta(esito);
    richiesta.setFunctionStatus([esito, messaggi = m_messaggi ? m_messaggi : listener](int stato) {
        if (stato <= 200)
            return;
        const QString rifiuto = getRifiutoStorico(stato);
        if (rifiuto.isEmpty())
            return esito->errore(Errore(M::m(M::HELPERURL_ERRORE_SERVER) + ": "_L1 + QString::number(stato)));
        esito->completato(); // nothing that follows is heard
        messaggi->popupOk(rifiuto);
    });
    const auto impostazione = [](Chiave chiave) { return Preferenze::getPreferenzaString(chiave); };
    richiesta.getXMLdaParametriPOST2(m_url, QStringList{u"user"_s, u"pass"_s, u"comp"_s, u"url"_s, u"dest"_s} + nomi,
                                     QStringList{impostazione(D::LOGIN_NOME_UTENTE), impostazione(D::LOGIN_PASSWORD),
                                                 impostazione(D::CIFRATURA_ID_AZIENDA), PreferenzeStatiche::urlBase,
                                                 impostazione(D::DESTINATARIO)}
                                         + valori);
}
