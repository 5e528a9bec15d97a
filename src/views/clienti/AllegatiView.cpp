#include "views/clienti/AllegatiView.h"

#include "control/clienti/Clienti.h"
#include "views/Schermate.h"

SCHERMATA(AllegatiView, "AllegatiPage");

void AllegatiView::inizializza()
{
    m_cliente = Clienti::getFromId(data().get<QString>(NavigatorData::ID_CLIENTE));
    chiediGruppi([] {});
}

void AllegatiView::chiediGruppi(const std::function<void()> &seguito)
{
    const auto arrivati = [this, seguito](const QStringList &gruppi) {
        m_gruppi = gruppi;
        seguito();
    };
    GestoreAllegati::getGruppiAsincrono(m_cliente.get(), m_lavoro.inizia().dati<QStringList>(arrivati));
}

void AllegatiView::apriGruppi(QObject *origine)
{
    const auto offri = [this, origine = QPointer(origine)] {
        m_scelta.offri(origine, m_gruppi, [this](int indice) { scegliGruppo(m_gruppi.value(indice)); });
    };
    if (!m_gruppi.isEmpty())
        offri();
    else if (!m_lavoro.isInCorso())
        chiediGruppi(offri);
}

void AllegatiView::scegliGruppo(const QString &gruppo)
{
    m_gruppoScelto = gruppo;
    const auto arrivati = [this, gruppo](const GestoreAllegati::Lista &allegati) {
        if (gruppo != m_gruppoScelto) // another was chosen since
            return;
        m_allegati = allegati;
        QStringList descrizioni;
        for (const std::shared_ptr<Allegato> &allegato : allegati)
            descrizioni += allegato->descrizione.isEmpty() ? allegato->nome : allegato->descrizione;
        m_righe.setLista(descrizioni);
        m_gruppo = gruppo;
        Q_EMIT gruppoChanged();
    };
    GestoreAllegati::getAllegatiClienteAsincrono(m_cliente.get(), gruppo,
                                                 m_lavoro.inizia().dati<GestoreAllegati::Lista>(arrivati));
}

std::shared_ptr<Allegato> AllegatiView::getScaricabile(int riga) const
{
    return m_lavoro.isInCorso() ? nullptr : m_allegati.value(riga);
}

void AllegatiView::condividi(int riga)
{
    if (const std::shared_ptr<Allegato> allegato = getScaricabile(riga))
        GestoreAllegati::condividi(allegato, m_lavoro.iniziaSenzaEsito());
}

void AllegatiView::apri(int riga)
{
    if (const std::shared_ptr<Allegato> allegato = getScaricabile(riga))
        GestoreAllegati::apriUrl(allegato, m_lavoro.iniziaSenzaEsito());
}
