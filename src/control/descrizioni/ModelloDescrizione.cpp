#include "control/descrizioni/ModelloDescrizione.h"

#include "common/preferenze/DellAccount.h"

#include <QHash>

using namespace Qt::StringLiterals;

namespace {
/// Where a tag ends: at the next closing bracket without a backslash. -1 when it has no end.
qsizetype cercaFine(const QString &modello, qsizetype inizio)
{
    qsizetype fine = modello.indexOf(u']', inizio + 1);
    while (fine >= 0 && modello[fine - 1] == u'\\')
        fine = modello.indexOf(u']', fine + 1);
    return fine;
}
} // namespace

ModelloDescrizione::ModelloDescrizione(const QString &modello)
{
    qsizetype letti = 0;
    for (qsizetype inizio = modello.indexOf(u'['); inizio >= 0; inizio = modello.indexOf(u'[', letti)) {
        const qsizetype fine = cercaFine(modello, inizio);
        if (fine < 0)
            break;
        m_parti.append({modello.sliced(letti, inizio - letti), TagModello(modello.sliced(inizio, fine + 1 - inizio))});
        letti = fine + 1;
    }
    m_coda = modello.sliced(letti);
}

std::shared_ptr<const ModelloDescrizione> ModelloDescrizione::get(const QString &modello)
{
    constexpr qsizetype MASSIMO = 2'000; // some templates are made up as they are needed
    static DellAccount<QHash<QString, std::shared_ptr<const ModelloDescrizione>>> letti(Durata::ricarica());

    const auto trovato = letti.constFind(modello);
    if (trovato != letti.cend())
        return *trovato;
    if (letti.size() >= MASSIMO)
        letti.clear();
    return *letti.insert(modello, std::shared_ptr<const ModelloDescrizione>(new ModelloDescrizione(modello)));
}

QString ModelloDescrizione::rendi(const QString &modello, const Tag::Interprete &interprete)
{
    const auto letto = get(modello); // stays whole when a reload empties the cache meanwhile
    QString testo = u""_s;
    for (const Parte &parte : letto->m_parti) {
        testo += parte.testo;
        testo += interprete(Tag(parte.tag, interprete));
    }
    testo += letto->m_coda;
    convertiACapo(testo);
    return testo;
}

void ModelloDescrizione::convertiACapo(QString &testo)
{
    if (testo.contains(u'&'))
        testo.replace("&#13;"_L1, "\n"_L1);
}
