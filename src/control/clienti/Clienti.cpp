#include "control/clienti/Clienti.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/SospesoOverlay.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

std::shared_ptr<Soggetto> Clienti::getFromId(const QString &id)
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
}

void Clienti::eliminaOppureNascondi(const std::shared_ptr<Soggetto> &cliente, const Conferma &conferma)
{
    if (!cliente)
        return;
    const bool isDaGestionale = !cliente->getCodice().isEmpty();
    const bool isNascondi = PreferenzeStatiche::isClientiNascondiSeElimina;
    const Chiave domanda = isDaGestionale && !isNascondi ? MCatalogo::CLIENTI_CONFERMA_ELIMINA_GESTIONALE
                                                         : MCatalogo::CLIENTI_CONFERMA_ELIMINAZIONE;
    conferma(M::m(domanda), [cliente, isDaNascondere = isDaGestionale && isNascondi](bool isConfermato) {
        if (!isConfermato)
            return;
        if (isDaNascondere)
            cliente->nascondi();
        else
            cliente->elimina();
    });
}

void Clienti::precaricaSospesiScaduti()
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    QHash<QString, double> scaduti = resolver.getNumeri(
        u"SELECT soggetto, TOTAL(totale) FILTER (WHERE datascadenza < ?1) - TOTAL(saldato) FILTER (WHERE datascadenza "
        "< ?1) AS scaduto FROM sospesi GROUP BY soggetto HAVING scaduto <> 0 AND TOTAL(totale) - TOTAL(saldato) > 0.01"_s,
        {adesso});
    // Of those who have paid since, only their statement knows which items are still open.
    if (Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SU_ESTRATTO)) {
        for (const QString &id : resolver.getValoriCampoQuery("SELECT DISTINCT soggetto FROM visite WHERE "_L1
                                                              + Visita::getCondizioneIncassiNuovi())) {
            if (scaduti.contains(id))
                scaduti[id] = SospesoOverlay::getScaduto(id, adesso);
        }
    }
    PreferenzeStatiche::mappaSospesiScaduti = scaduti;
}
