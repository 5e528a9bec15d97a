#include "control/descrizioni/Tag.h"

#include "control/descrizioni/UscitaDescrizioni.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

namespace {
QString sostituisci(const QString &valore, const TagModello::Opzioni::Sostituzione &sostituzione)
{
    if (sostituzione.isSoloTrovati && sostituzione.modello.cerca(valore) == EspressioneRegolare::Esito::Assente)
        return sostituzione.modello.sostituisci(u""_s, sostituzione.sostituto);
    return sostituzione.modello.sostituisci(valore, sostituzione.sostituto);
}

/// Whole fill texts are added, and what then is too much goes from the end.
void riempi(QString &valore, const TagModello::Opzioni &opzioni)
{
    const qsizetype manca = opzioni.larghezza - valore.size();
    if (manca > 0) {
        const qsizetype unita = opzioni.riempimento.size();
        const QString aggiunta = opzioni.riempimento.repeated((manca + unita - 1) / unita);
        valore = opzioni.isRiempitoASinistra ? aggiunta + valore : valore + aggiunta;
    }
    valore.truncate(opzioni.larghezza);
}
} // namespace

QString Tag::getValoreGlobale() const
{
    const TagGlobali::Voce &voce = *m_modello.getGlobale();
    const QString valore = TagGlobali::getValore(voce, getNome());
    return voce.isGrezzo ? lasciaIntero(valore) : filtra(valore);
}

QString Tag::lasciaIntero(QString valore)
{
    UscitaDescrizioni::proteggi(valore);
    return valore;
}

QString Tag::filtra(const QString &valore) const
{
    QString filtrato = valore;
    UscitaDescrizioni::normalizza(filtrato);
    if (const TagModello::Opzioni *opzioni = m_modello.getOpzioni())
        return applicaOpzioni(filtrato, *opzioni);
    UscitaDescrizioni::proteggi(filtrato);
    return filtrato;
}

QString Tag::applicaOpzioni(QString valore, const TagModello::Opzioni &opzioni) const
{
    if (opzioni.sostituzione)
        valore = sostituisci(valore, *opzioni.sostituzione);
    if (opzioni.limite > 0)
        valore.truncate(opzioni.limite);
    if (opzioni.larghezza > 0 && !opzioni.riempimento.isEmpty())
        riempi(valore, opzioni);
    bool isDelModello = false; // what the template itself says is right as it stands
    if (opzioni.scelta) {
        const TagModello &ramo = valore == u"1" ? opzioni.scelta->allora : opzioni.scelta->altrimenti;
        const QScopedValueRollback unaVolta(UscitaDescrizioni::isXML, false); // escaped below, after the last cut
        valore = m_interprete(Tag(ramo, m_interprete));
        isDelModello = ramo.getNome().isEmpty();
    }
    if (opzioni.rimosso)
        valore = opzioni.rimosso->sostituisci(valore, u""_s);
    if (valore.isEmpty() && !opzioni.scelta && !opzioni.predefinito.isEmpty())
        return opzioni.predefinito;
    if (!isDelModello)
        UscitaDescrizioni::proteggi(valore);
    return valore;
}
