#include "geo/GeoDescrizioni.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/UltimiOrdini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

const GeoDescrizioni &GeoDescrizioni::getInstance()
{
    static DellAccount<GeoDescrizioni> istanza(Durata::ricarica());
    return istanza;
}

qint64 GeoDescrizioni::getDifferenzaOrdini() const
{
    if (!m_differenzaOrdini)
        m_differenzaOrdini =
            Preferenze::getPreferenzaUInt(Definizioni::GEO_COLORE_ORDINI_GIORNI) * HelperDate::MILLISECONDS_PER_DAY;
    return *m_differenzaOrdini;
}

QString GeoDescrizioni::getLettera(const Soggetto *soggetto) const
{
    if (!soggetto || soggetto->getDenominazione().isEmpty())
        return u""_s;
    const QChar lettera = soggetto->getDenominazione().front().toUpper();
    return lettera >= u'A' && lettera <= u'Z' ? QString(lettera) : u"#"_s;
}

QString GeoDescrizioni::getColore(const Soggetto &soggetto) const
{
    if (PreferenzeStatiche::isGeolocalizzazioneColoreSospesi)
        return Sospeso::getSaldoCliente(soggetto) > 0 ? RED : GREEN;
    const std::shared_ptr<Ordine> ordine = UltimiOrdini::getUltimoOrdine(soggetto);
    if (!ordine)
        return RED;
    return QDateTime::currentMSecsSinceEpoch() - getDifferenzaOrdini() > ordine->getData() ? YELLOW : GREEN;
}

QString GeoDescrizioni::getColore(const QString &id) const
{
    Soggetto soggetto; // orders and debts are found by the id alone
    soggetto.setId(id);
    return getColore(soggetto);
}

QStringList GeoDescrizioni::getDescrizioni(const Soggetto &soggetto) const
{
    QStringList righe;
    if (Preferenze::getPreferenzaBoolean(Definizioni::GEO_DESCRIZIONE_ORDINE)) {
        const std::shared_ptr<Ordine> ordine = UltimiOrdini::getUltimoOrdine(soggetto);
        righe += ordine ? M::m(MCatalogo::ULTIMO_ORDINE_IL) + u' ' + HelperDate::getDMYnumerico(ordine->getData())
                        : M::m(MCatalogo::ULTIMO_ORDINE_NESSUNO);
    }
    if (Preferenze::getPreferenzaBoolean(Definizioni::GEO_DESCRIZIONE_SOSPESI))
        righe += HelperNumber::rappresentaTotale(Sospeso::getSaldoCliente(soggetto));
    return righe;
}
