#include "control/ordini/AntiCRASH.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/ordini/Ordine.h"

#include <QCoreApplication>
#include <QPointer>
#include <QTimer>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
QTimer &getAttesaCopia()
{
    static QPointer<QTimer> timer;
    if (!timer) {
        timer = new QTimer(qApp);
        timer->setSingleShot(true);
        timer->callOnTimeout(&AntiCRASH::dopoAggiuntaRiga);
    }
    return *timer;
}

/// The copy that was there becomes the older one.
void sostituisciCopia(const QString &copia)
{
    getAttesaCopia().stop();
    const Preferenze::Gruppo insieme;
    const QString precedente = Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE);
    if (!precedente.isEmpty())
        Preferenze::setPreferenzaString(D::ANTICRASH_OLD, precedente);
    Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, copia);
}

bool riapriCopia(Chiave chiave)
{
    const QString copia = Preferenze::getPreferenzaString(chiave);
    return PreferenzeStatiche::isAnticrashAbilitato && !copia.isEmpty() && tenta([&copia] {
               const DocumentoXML documento = HelperXML::analizza(copia.toUtf8());
               const ElementoXML xml = documento->child(Ordine::XML_ROOT);
               if (!xml)
                   throw Errore(u"La copia di sicurezza non contiene un ordine"_s);
               const auto ordine = std::make_shared<Ordine>();
               ordine->getFromXML(xml);
               OrdineCorrente::setOrdine(ordine);
           });
}
} // namespace

void AntiCRASH::dopoAggiuntaRigaAsincrono()
{
    if (PreferenzeStatiche::isAnticrashAbilitato && !getAttesaCopia().isActive())
        getAttesaCopia().start(
            int(qBound(0.0, PreferenzeStatiche::anticrashTimer, double(std::numeric_limits<int>::max()))));
}

void AntiCRASH::dopoAggiuntaRiga()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (PreferenzeStatiche::isAnticrashAbilitato && ordine)
        tenta([&ordine] { sostituisciCopia(ordine->getTestoCopia()); });
}

void AntiCRASH::dopoSalvataggio(const Ordine &ordine)
{
    if (OrdineCorrente::getOrdine().get() == &ordine && isOrdinePresente())
        dopoAggiuntaRiga();
}

void AntiCRASH::concludi()
{
    if (getAttesaCopia().isActive())
        dopoAggiuntaRiga();
    getAttesaCopia().stop();
}

void AntiCRASH::eliminaOrdineTemporaneo()
{
    if (PreferenzeStatiche::isAnticrashAbilitato)
        tenta([] { sostituisciCopia(u""_s); });
}

bool AntiCRASH::isOrdinePresente()
{
    return PreferenzeStatiche::isAnticrashAbilitato && !Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE).isEmpty();
}

bool AntiCRASH::getOrdineTemporaneo()
{
    return riapriCopia(D::ANTICRASH_ORDINE);
}

bool AntiCRASH::getOrdineOld()
{
    return riapriCopia(D::ANTICRASH_OLD);
}
