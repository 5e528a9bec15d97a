#include "views/provvigioni/ProvvigioniView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "objects/clienti/Sospeso.h"
#include "views/Schermate.h"

using namespace Qt::StringLiterals;

SCHERMATA(ProvvigioniView, "ProvvigioniPage");

void ProvvigioniView::inizializza()
{
    if (Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA).isEmpty())
        return;
    m_codici = GestoreProvvigioni::getCodiciSubagenti();
    m_codici.removeAll(QString());
    for (const QString &codice : std::as_const(m_codici)) {
        const QString nome = Preferenze::getPreferenzaString(Definizioni::AGENTE_NOME + codice);
        m_nomi += nome.isEmpty() ? codice : nome;
    }
    carica();
}

QString ProvvigioniView::getAgente() const
{
    const QString testo = M::m(MCatalogo::PROVVIGIONI_AGENTE);
    return m_nomi.isEmpty() ? testo : testo + ": "_L1 + m_nomi.at(m_agente);
}

void ProvvigioniView::setSospese(bool sospese)
{
    m_isSospese = sospese;
    carica();
}

void ProvvigioniView::apriAgenti(QObject *origine)
{
    m_scelta.offri(origine, m_nomi, [this](int agente) { scegliAgente(agente); });
}

void ProvvigioniView::scegliAgente(int agente)
{
    if (agente < 0 || agente >= m_codici.size())
        return;
    m_agente = agente;
    carica();
}

void ProvvigioniView::carica()
{
    if (!m_codici.isEmpty()) {
        m_righe.setProvvigioni(Sospeso::getProvvigioniPagate(m_codici.at(m_agente), !m_isSospese));
        m_totali = m_righe.getTotali();
        if (const QString &valuta = PreferenzeStatiche::valuta; !valuta.isEmpty()) // no line ends before its amount
            m_totali.replace(valuta + u' ', valuta + QChar(QChar::Nbsp));
    }
    Q_EMIT cambiate();
}
