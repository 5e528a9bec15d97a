#include "views/provvigioni/ProvvigioniView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "objects/clienti/Sospeso.h"
#include "views/Schermate.h"

#include <QSet>

using namespace Qt::StringLiterals;

SCHERMATA(ProvvigioniView, "ProvvigioniPage");

namespace {
QString getDettagliProvvigione(const Sospeso &provvigione)
{
    QStringList righe{GestoreDescrizioni::interpretaProvvigione2(provvigione),
                      GestoreDescrizioni::interpretaProvvigione3(provvigione)};
    righe.removeAll(QString());
    return righe.join(u'\n');
}

/// What they add up to. A document with several commissions counts once.
QString getTotaliProvvigioni(const ListaDi<Sospeso> &provvigioni)
{
    const bool isImponibileUnico = Preferenze::getPreferenzaBoolean(Definizioni::PROVVIGIONI_IMPONIBILI_FILTRA);
    double totale = 0;
    double maturate = 0;
    double imponibile = 0;
    double documenti = 0;
    double daIncassare = 0;
    QSet<QString> visti;
    for (const std::shared_ptr<Sospeso> &provvigione : provvigioni) {
        const qsizetype prima = visti.size();
        visti.insert(provvigione->getRiferimento());
        const bool isPrima = visti.size() > prima;
        totale += provvigione->getImporto();
        maturate += provvigione->getAcconto();
        daIncassare += std::max(0.0, provvigione->getImporto() - provvigione->getPagato());
        if (isPrima || !isImponibileUnico)
            imponibile += provvigione->getImponibile();
        if (isPrima)
            documenti += provvigione->getTotaleDocumento();
    }
    return GestoreDescrizioni::interpretaProvvigioniTotali(totale, maturate, imponibile, documenti, daIncassare);
}
} // namespace

ProvvigioniView::ProvvigioniView()
    : m_righe({
        {"titolo", GestoreDescrizioni::interpretaProvvigione1},
        {"sottotitolo", getDettagliProvvigione},
        {"valore", GestoreDescrizioni::interpretaProvvigioneImporto},
    })
{ }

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
        m_righe.setRighe(Sospeso::getProvvigioniPagate(m_codici.at(m_agente), !m_isSospese));
        m_totali = getTotaliProvvigioni(m_righe.getRighe());
        if (const QString &valuta = PreferenzeStatiche::valuta; !valuta.isEmpty()) // no line ends before its amount
            m_totali.replace(valuta + u' ', valuta + QChar(QChar::Nbsp));
    }
    Q_EMIT cambiate();
}
