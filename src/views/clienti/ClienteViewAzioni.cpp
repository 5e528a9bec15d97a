// What the buttons of the customer record do.
#include "views/clienti/ClienteView.h"

#include "common/dispositivo/Statistiche.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/clienti/Soggetto.h"
#include "views/clienti/AzioniCliente.h"
#include "views/clienti/CampiCliente.h"
#include "views/clienti/PopupSconti.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

void ClienteView::agisci(const QString &nome)
{
    using Azioni = AzioniCliente;
    if (m_registrazione.isInCorso() || !m_scheda || !Azioni::isPossibile(nome, *m_cliente))
        return;
    data().set(NavigatorData::CLIENTE, m_cliente);
    data().set(NavigatorData::ID_CLIENTE, m_cliente->getId()); // a customer opens his own record without one

    if (nome == Azioni::ORDINE)
        nuovoOrdine();
    else if (nome == Azioni::ESTRATTO)
        dispatchEvent(GO_ESTRATTI_CONTO);
    else if (nome == Azioni::RAPPORTI)
        scegliRapporto();
    else if (nome == Azioni::SEDI)
        dispatchEvent(GO_SEDI_AGGIUNTIVE);
    else if (nome == Azioni::ALLEGATI)
        dispatchEvent(GO_ALLEGATI);
    else if (m_lavoro.isInCorso())
        return;
    else if (nome == Azioni::WEB)
        chiedi(M::m(T::CLIENTE_IMPORTA_WEB_DOMANDA), &ClienteView::importaWeb);
    else if (Preferenze::getPreferenzaBoolean(D::SCHEDA_CLIENTE_CHIEDI_EMAIL))
        chiedi(M::m(T::SCHEDA_CLIENTE_DESTINATARIO) + u':', &ClienteView::inviaScheda);
    else
        inviaScheda({});
}

void ClienteView::chiedi(const QString &domanda, void (ClienteView::*seguito)(const QString &))
{
    PopupInput::apriPopupInput(domanda, Esito(this).dati<QString>([this, seguito](const QString &testo) {
        (this->*seguito)(testo.trimmed());
    }));
}

void ClienteView::nuovoOrdine()
{
    Ordini::controllaOrdinePossibile();
    if (!PreferenzeStatiche::tipiDocumentoAbilita || !Preferenze::getPreferenzaBoolean(D::TIPI_DOCUMENTO_CHIEDI_PRIMA))
        return creaOrdine({});
    const QStringList tipi = GestoreDocumenti::getDescrizioni();
    PopupListaGenerico::apri(this, M::m(T::ORDINE_TIPO_DOCUMENTO), tipi, [this, tipi](int indice) {
        if (const QString tipo = GestoreDocumenti::getCodice(tipi.value(indice)); !tipo.isEmpty())
            creaOrdine(tipo);
    });
}

/// A change that can't be stored stops the order, which would go out without it. A customer whom nobody changed is not
/// checked: he orders as the company sent him.
void ClienteView::creaOrdine(const QString &tipoDocumento)
{
    const bool isCambiato = m_scheda->isCambiato() || (m_visite && m_visite->isCambiato());
    if (isCambiato && Preferenze::getPreferenzaBoolean(D::ORDINE_NUOVO_SALVA_CLIENTE))
        conserva();
    if (Ordini::getOrdine() || !Ordini::nuovoOrdine(m_lavoro.inizia(), tipoDocumento))
        return;
    Ordini::setCliente(*rileggiCliente());
    Statistiche::addStatistica(Statistiche::NUOVO_ORDINE, Statistiche::NUOVO_ORDINE_CLIENTE);
    data().set(NavigatorData::SELEZIONA_CLIENTE, false);
    dispatchEvent(GO_ORDINE);
}

void ClienteView::scegliRapporto()
{
    const QStringList rapporti = HelperRapporti::getRapportiCliente(*m_cliente);
    PopupListaGenerico::apri(this, M::m(T::CLIENTE_STATISTICHE), rapporti, [this, rapporti](int indice) {
        if (HelperRapporti::selezionaStatisticaSoggettoTipo(m_cliente.get(), rapporti.value(indice)))
            dispatchEvent(GO_STATISTICHE);
        else
            PopupOk::apriPopupOk(u"Nessun dato"_s);
    });
}

/// The answer fills a blank customer, and only what it told goes into the form: the rest stays as it was typed, and so
/// does what the user writes while he waits.
void ClienteView::importaWeb(const QString &identificativo)
{
    if (identificativo.isEmpty())
        return;
    QStringList prima;
    for (const VoceModulo &voce : CampiCliente::getScheda())
        prima += m_scheda->getCampo(voce.nome).getTesto();
    const auto trascrivi = [this, prima](const std::shared_ptr<Soggetto> &importato) {
        const Soggetto bianco;
        for (qsizetype i = 0; const VoceModulo &voce : CampiCliente::getScheda()) {
            CampoModulo &campo = m_scheda->getCampo(voce.nome);
            const QString valore = voce.valore.leggi(*importato);
            if (campo.getTesto() == prima.at(i++) && valore != voce.valore.leggi(bianco))
                campo.setValore(valore);
        }
    };
    const ProgressListenerPtr listener = m_lavoro.inizia().dati<std::shared_ptr<Soggetto>>(trascrivi);
    tenta(listener, [&] { Clienti::importaWeb(identificativo, std::make_shared<Soggetto>(), listener); });
}

void ClienteView::inviaScheda(const QString &altroDestinatario)
{
    const auto inviata = [] { PopupOk::apriPopupOk(M::m(T::INVIO_SCHEDA_COMPLETATO)); };
    Clienti::inviaScheda(m_cliente.get(), altroDestinatario, m_lavoro.inizia().completato(inviata));
}

void ClienteView::apriSconti()
{
    if (!m_cliente->isSalvato())
        throw EccezioneUtente(M::m(T::CLIENTE_SCONTI_DETTAGLI_ID));
    PopupSconti::apriPopupSconti(GestoreSconti::getScontiCategorieModificabili(m_cliente.get()));
}
