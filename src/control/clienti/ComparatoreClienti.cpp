#include "control/clienti/ComparatoreClienti.h"

#include "common/eccezioni/Errore.h"
#include "common/testi/M.h"

void ComparatoreClienti::inizializza(const ListaDi<Soggetto> &clienti)
{
    svuota();
    for (const std::shared_ptr<Soggetto> &cliente : clienti)
        aggiungi(cliente);
}

ListaDi<Soggetto> ComparatoreClienti::getSoggettiNonTrovati() const
{
    ListaDi<Soggetto> clienti = m_attesi;
    clienti.removeAll(nullptr);
    return clienti;
}

void ComparatoreClienti::svuota()
{
    m_posizioni.clear();
    m_attesi.clear();
}

void ComparatoreClienti::attendi(const QString &chiave, const std::shared_ptr<Soggetto> &cliente)
{
    if (chiave.isEmpty())
        return;
    if (!m_posizioni.contains(chiave)) {
        m_posizioni.insert(chiave, m_attesi.size());
        m_attesi.append(nullptr);
    }
    m_attesi[m_posizioni.value(chiave)] = cliente;
}

std::shared_ptr<Soggetto> ComparatoreClienti::prendi(const QString &chiave)
{
    const qsizetype posizione = m_posizioni.value(chiave, -1);
    return posizione < 0 ? nullptr : std::exchange(m_attesi[posizione], nullptr);
}

void ComparatoreClienti::rifiuta(Chiave motivo, const QString &denominazione)
{
    throw EccezioneUtente(M::m(motivo) + QStringLiteral(": ") + denominazione);
}
