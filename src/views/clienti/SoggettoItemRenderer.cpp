#include "views/clienti/SoggettoItemRenderer.h"

#include "common/HelperDate.h"
#include "common/eccezioni/Tenta.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/GestoreNotificheLocali.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/SalvaSenzaControlli.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;
using T = MCatalogo;

namespace {
/// Asks for one line of text. Who cancels is not heard.
void chiediTesto(Chiave domanda, const QString &iniziale, std::function<void(const QString &testo)> risposta)
{
    PopupInput::apriPopupInput(M::m(domanda), Esito().dati<QString>(std::move(risposta)).errore(&PopupOk::apriErrore),
                               iniziale);
}

QString getDomandaAppuntamento(qint64 data)
{
    const int giorno = QDateTime::fromMSecsSinceEpoch(data).date().dayOfWeek() % 7;
    return M::m(T::CLIENTI_CREO_APPUNTAMENTO) + u' ' + HelperDate::getGiornoSettimana(giorno) + u' '
           + HelperDate::getDMY(data) + u'?';
}
/// Without what stands on one side of it, a dash separates nothing.
QString senzaTrattiniSoli(QString testo)
{
    static const QRegularExpression solo(u"^\\s*-(\\s+|$)|(^|\\s+)-\\s*$"_s);
    return testo.remove(solo);
}
} // namespace

SoggettoItemRenderer::SoggettoItemRenderer() = default;
SoggettoItemRenderer::~SoggettoItemRenderer() = default;

void SoggettoItemRenderer::setSoggetto(const std::shared_ptr<Soggetto> &cliente)
{
    if (cliente == m_cliente)
        return;
    if (m_cliente) { // a reminder is not stored: the customer as it was read anew knows nothing of it
        cliente->setIsNotifica(m_cliente->getIsNotifica());
        cliente->setIdNotifica(m_cliente->getIdNotifica());
        cliente->setDataNotifica(m_cliente->getDataNotifica());
    }
    m_cliente = cliente;
    aggiorna();
}

void SoggettoItemRenderer::aggiorna()
{
    m_iniziale = m_cliente->getDenominazione().left(1).toUpper();
    m_isScaduto = PreferenzeStatiche::isColoreSospesiClienti && m_cliente->isSospesiScaduti();
    tenta([this] { // no failure may reach the list on the screen
        m_riga1 = GestoreDescrizioni::interpretaSoggetto(*m_cliente);
        if (PreferenzeStatiche::isSoggettoRiga2)
            m_riga2 = senzaTrattiniSoli(GestoreDescrizioni::interpretaSoggetto2(*m_cliente));
        if (isConNota())
            m_notaVisita = Clienti::getNotaVisita(*m_cliente);
    });
    if (!HelperDate::isInitialized(m_cliente->getDataVisita()))
        annullaNotifica();
    Q_EMIT aggiornata();
}

void SoggettoItemRenderer::setDropDownAperto(bool isAperto)
{
    m_isDropDownAperto = isAperto;
    Q_EMIT dropDownChanged();
}

bool SoggettoItemRenderer::isNotificabile()
{
    return GestoreNotificheLocali::notificheSupportate && PreferenzeStatiche::isNotificaAppuntamenti;
}

QString SoggettoItemRenderer::getDataVisita() const
{
    const qint64 data = m_cliente->getDataVisita();
    return M::m(T::CLIENTI_PROSSIMA_VISITA) + ": "_L1
           + (HelperDate::isInitialized(data) ? HelperDate::getDMYHM(data) : M::m(T::CLIENTI_NON_IMPOSTATA));
}

QString SoggettoItemRenderer::getCambiaVisita() const
{
    return M::m(HelperDate::isInitialized(m_cliente->getDataVisita()) ? T::CLIENTI_CAMBIA : T::CLIENTI_SCEGLI);
}

bool SoggettoItemRenderer::isNotifica() const
{
    return m_cliente->getIsNotifica();
}

void SoggettoItemRenderer::cambiaData(QObject *origine)
{
    PopupDataSiNo::apriPopupDataSiNo(
        origine, [riga = shared_from_this()] { riga->salvaDataVisita(PopupDataSiNo::value); },
        m_cliente->getDataVisita(), true);
}

/// The customer as he is stored now. A download may have changed him since his row was read, which must not undo that,
/// or taken him away: then there is none, and the row goes too.
std::shared_ptr<Soggetto> SoggettoItemRenderer::rileggi()
{
    std::shared_ptr<Soggetto> cliente = Clienti::getFromId(m_cliente->getId());
    if (cliente && !cliente->isNascosto())
        return cliente;
    Q_EMIT eliminaSoggetto(m_cliente->getId());
    return nullptr;
}

void SoggettoItemRenderer::salvaDataVisita(qint64 data)
{
    const std::shared_ptr<Soggetto> cliente = rileggi();
    if (!cliente)
        return;
    salvaSenzaControlli(*cliente, [data](Soggetto &modificato) { modificato.setDataVisita(data); });
    m_cliente->setDataVisita(data);
    aggiorna();
}

void SoggettoItemRenderer::visitato()
{
    const bool isAppuntamento = m_cliente->getDataVisita() > 0;
    const qint64 prossima = Visita::getProssimaVisita(*m_cliente);
    annullaNotifica();
    if (HelperDate::isInitialized(prossima)) {
        PopupSiNo::apriPopupSiNo(getDomandaAppuntamento(prossima), [riga = shared_from_this(), prossima](bool si) {
            riga->chiediNota(); // whatever the answer, and even if the save fails
            if (si)
                riga->salvaDataVisita(prossima);
        });
    } else if (isAppuntamento) {
        PopupSiNo::apriPericolo(M::m(T::CLIENTI_ANNULLO_APPUNTAMENTO), [riga = shared_from_this()](bool si) {
            if (si)
                riga->salvaDataVisita(0);
        });
    } else {
        chiediNota();
    }
}

void SoggettoItemRenderer::chiediNota(const QString &iniziale)
{
    chiediTesto(T::CLIENTI_INSERISCI_NOTA, iniziale,
                [riga = shared_from_this()](const QString &nota) { riga->annota(nota); });
}

/// Visits are never changed: another note is that of a new one.
void SoggettoItemRenderer::modificaNota()
{
    chiediTesto(T::CLIENTI_INSERISCI_NOTA, m_notaVisita, [riga = shared_from_this()](const QString &nota) {
        if (nota != riga->m_notaVisita)
            riga->annota(nota);
    });
}

void SoggettoItemRenderer::annota(const QString &nota)
{
    if (!nota.isEmpty())
        return registraVisita(nota);
    PopupSiNo::apriPopupSiNo(M::m(T::CLIENTE_VISITATO_NOTA_VUOTA), [riga = shared_from_this()](bool si) {
        if (si)
            riga->registraVisita(u""_s);
    });
}

void SoggettoItemRenderer::registraVisita(const QString &nota)
{
    try {
        if (!rileggi())
            return;
        Clienti::setVisitato(*m_cliente, nota);
    } catch (...) {
        chiediNota(nota); // below the message: what was typed is not lost
        throw;
    }
    aggiorna();
}

void SoggettoItemRenderer::cambiaNotifica(QObject *origine)
{
    if (m_cliente->getIsNotifica()) {
        annullaNotifica();
    } else if (!HelperDate::isInitialized(m_cliente->getDataVisita())) {
        PopupOk::apriPopupOk(M::m(T::CLIENTI_DATA_APPUNTAMENTO_ASSENTE));
    } else {
        PopupDataSiNo::apriPopupDataSiNo(
            origine, [riga = shared_from_this()] { riga->creaNotifica(PopupDataSiNo::value); }, 0, true);
    }
}

/// A reminder lives in memory: there is nothing to save.
void SoggettoItemRenderer::creaNotifica(qint64 momento)
{
    const QString testo = m_cliente->getDenominazione() + u' ' + HelperDate::getDMY(m_cliente->getDataVisita());
    m_cliente->setDataNotifica(momento);
    m_cliente->setIdNotifica(
        GestoreNotificheLocali::creaNotifica(M::m(T::CLIENTI_PROMEMORIA_APPUNTAMENTO), testo, momento));
    m_cliente->setIsNotifica(true);
    Q_EMIT aggiornata();
}

void SoggettoItemRenderer::annullaNotifica()
{
    if (!m_cliente->getIsNotifica())
        return;
    GestoreNotificheLocali::annullaNotifica(m_cliente->getIdNotifica());
    m_cliente->setIsNotifica(false);
    Q_EMIT aggiornata();
}

void SoggettoItemRenderer::apriMenu(QObject *origine)
{
    QStringList voci{M::m(T::ORDINI_ELIMINA_ORDINE)};
    if (isConNota())
        voci += M::m(T::CLIENTI_MODIFICA_NOTA);
    m_menu = std::make_unique<CalloutGenerico>();
    const auto scegli = [this](int scelta) { scelta == 0 ? elimina() : modificaNota(); };
    m_menu->offri(origine, voci, scegli, true); // nobody gets to another customer meanwhile
}

void SoggettoItemRenderer::elimina()
{
    const std::shared_ptr<Soggetto> cliente = rileggi();
    if (!cliente)
        return;
    const auto chiedi = [riga = shared_from_this()](const QString &domanda, const std::function<void(bool)> &risposta) {
        PopupSiNo::apriPericolo(domanda, [riga, risposta, id = riga->m_cliente->getId()](bool si) {
            risposta(si); // a failure ends here, and the customer stays in the list
            if (si)
                Q_EMIT riga->eliminaSoggetto(id);
        });
    };
    Clienti::eliminaOppureNascondi(cliente, chiedi);
}
