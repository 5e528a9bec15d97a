#include "control/clienti/Clienti.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperMail.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"

#include <QDateTime>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// A company's pattern, compiled once. One that is no pattern is reported once and then matches everything.
QRegularExpression getEspressione(const QString &modello)
{
    static QHash<QString, QRegularExpression> espressioni;
    auto trovata = espressioni.find(modello);
    if (trovata == espressioni.end()) {
        QRegularExpression espressione(modello);
        if (!espressione.isValid()) {
            GestoreEccezioni::gestisciEccezioneNascosta("Espressione non valida: "_L1 + espressione.errorString());
            espressione = QRegularExpression();
        }
        trovata = espressioni.insert(modello, espressione);
    }
    return *trovata;
}
} // namespace

ListaDi<Soggetto> Clienti::getSedi(const Soggetto &cliente)
{
    if (!cliente.isSalvato())
        return {};
    return ResolverGenerico::getInstance().getLista<Soggetto>(u"SELECT * FROM soggetti WHERE sedeaggiuntiva = ?"_s,
                                                              {cliente.getId()});
}

Clienti::Valutazione Clienti::getValoreDatoMancante(const QString &valore, QStringView campo)
{
    const QString modello = Preferenze::getPreferenzaString(Definizioni::CLIENTE_REGEX_ + campo);
    if (!modello.isEmpty() && !getEspressione(modello).match(valore).hasMatch())
        return Valutazione::Errato;
    if (!valore.isEmpty())
        return Valutazione::Presente;
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPO_OBBLIGATO_ + campo))
        return isCampoCompilabile(campo) ? Valutazione::Obbligato : Valutazione::NonCompilabile;
    if (Preferenze::getPreferenzaBoolean(Definizioni::CLIENTE_CAMPO_CONSIGLIATO_ + campo))
        return isCampoCompilabile(campo) ? Valutazione::Consigliato : Valutazione::NonCompilabile;
    return Valutazione::Niente;
}

bool Clienti::isCampoCompilabile(QStringView campo)
{
    return campo != MCatalogo::CLIENTI_PAGAMENTO
           || Preferenze::getPreferenzaBoolean(Definizioni::PAGAMENTI_TESTO_LIBERO);
}

bool Clienti::isFatturaElettronicaValida(const Soggetto &cliente)
{
    if (!cliente.getPec().isEmpty()) {
        try {
            HelperMail::controllaIndirizzoMail(cliente.getPec());
            return true;
        } catch (const std::exception &) {
            // The recipient code may still do.
        }
    }
    return !cliente.getCodiceFattura().isEmpty();
}

void Clienti::precaricaSospesiScaduti()
{
    QHash<QString, double> scaduti;
    ResolverGenerico::getInstance().perOgniRiga(
        u"SELECT soggetto, SUM(totale - saldato) FROM sospesi WHERE datascadenza < ? AND soggetto IN "
        "(SELECT soggetto FROM sospesi GROUP BY soggetto HAVING SUM(totale - saldato) > 0.01) GROUP BY soggetto"_s,
        {QDateTime::currentMSecsSinceEpoch()},
        [&scaduti](const Riga &riga) { scaduti.insert(riga.getTesto(0), riga.getNumero(1)); });
    PreferenzeStatiche::mappaSospesiScaduti = scaduti;
}
