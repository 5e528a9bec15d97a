#include "views/clienti/AllegatiView.h"

#include "control/clienti/Clienti.h"
#include "views/Schermate.h"

SCHERMATA(AllegatiView, "AllegatiPage");

void AllegatiView::inizializza()
{
    m_cliente = Clienti::getFromId(data().get<QString>(NavigatorData::ID_CLIENTE));
    m_scelta.setChanging([this] {
        const QString gruppo = m_gruppi.value(m_scelta.getIndex());
        m_scelta.close();
        scegliGruppo(gruppo);
    });
    chiediGruppi([] {});
}

void AllegatiView::chiediGruppi(const std::function<void()> &seguito)
{
    const auto arrivati = [this, seguito](const QStringList &gruppi) {
        m_gruppi = gruppi;
        m_scelta.setLista(gruppi);
        seguito();
    };
    GestoreAllegati::getGruppiAsincrono(m_cliente.get(), m_lavoro.inizia().dati<QStringList>(arrivati));
}

void AllegatiView::apriGruppi(QObject *origine)
{
    if (!m_gruppi.isEmpty())
        m_scelta.open(origine);
    else if (!m_lavoro.isInCorso())
        chiediGruppi([this, origine = QPointer(origine)] { m_scelta.open(origine); });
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
