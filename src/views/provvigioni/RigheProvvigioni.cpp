#include "views/provvigioni/RigheProvvigioni.h"

#include "common/preferenze/Preferenze.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Sospeso.h"

#include <QSet>

void RigheProvvigioni::setProvvigioni(const ListaDi<Sospeso> &provvigioni)
{
    beginResetModel();
    m_provvigioni = provvigioni;
    endResetModel();
}

QString RigheProvvigioni::getTotali() const
{
    const bool isImponibileUnico = Preferenze::getPreferenzaBoolean(Definizioni::PROVVIGIONI_IMPONIBILI_FILTRA);
    double totale = 0;
    double maturate = 0;
    double imponibile = 0;
    double documenti = 0;
    double daIncassare = 0;
    QSet<QString> visti;
    for (const std::shared_ptr<Sospeso> &provvigione : m_provvigioni) {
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

QVariant RigheProvvigioni::getDato(int riga, int ruolo) const
{
    const Sospeso &provvigione = *m_provvigioni.at(riga);
    if (ruolo == Titolo)
        return GestoreDescrizioni::interpretaProvvigione1(provvigione);
    if (ruolo == Importo)
        return GestoreDescrizioni::interpretaProvvigioneImporto(provvigione);
    QStringList righe{GestoreDescrizioni::interpretaProvvigione2(provvigione),
                      GestoreDescrizioni::interpretaProvvigione3(provvigione)};
    righe.removeAll(QString());
    return righe.join(u'\n');
}
