#include "control/prezzi/PrezziEffettivi.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/RigaOrdine.h"

#include <QStringBuilder>

using namespace Qt::StringLiterals;

namespace {
using RighePerChiave = QHash<QString, std::shared_ptr<RigaOrdine>>;
DellAccount<std::optional<RighePerChiave>> s_righeEffettive;
DellAccount<std::optional<QHash<QString, double>>> s_scontiMassimi;

QString getChiaveUnita(const QString &codice, const std::array<QString, 6> &varianti)
{
    const auto &[uno, due, tre, quattro, cinque, sei] = varianti; // joined at once: a press asks for those of all lines
    return codice % u'|' % uno % u'|' % due % u'|' % tre % u'|' % quattro % u'|' % cinque % u'|' % sei;
}

QString getChiaveUnita(const ArticoloOrdinabile &unita)
{
    const QString forzato = unita.getCodiceForzato();
    return getChiaveUnita(forzato.isEmpty() ? unita.getCodice() : forzato, unita.getVarianti());
}
} // namespace

QString PrezziEffettivi::getChiave(const ImageDescriptor &articolo)
{
    return articolo.getCodice().isEmpty() ? articolo.getIdArticolo() : articolo.getCodice();
}

const RighePerChiave &PrezziEffettivi::getMappaPrezziEffettivi()
{
    if (!s_righeEffettive || s_righeEffettive->isEmpty()) {
        const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
        RighePerChiave mappa;
        mappa.reserve(2 * righe.size());
        for (const std::shared_ptr<RigaOrdine> &riga : righe) {
            if (riga->getScontoLegacy() >= 100) // free goods don't tell a price
                continue;
            mappa.insert(riga->getCodiceArticolo(), riga);
            mappa.insert(getChiaveUnita(riga->getCodiceForzato(), riga->getVarianti()), riga);
        }
        s_righeEffettive = std::move(mappa);
    }
    return *s_righeEffettive;
}

void PrezziEffettivi::rileggiPrezziEffettivi()
{
    s_righeEffettive.emplace(); // when they are asked for
}

void PrezziEffettivi::setPrezzoEffettivo(const ImageDescriptor &articolo, const std::shared_ptr<RigaOrdine> &riga,
                                         const ArticoloOrdinabile *unita)
{
    getMappaPrezziEffettivi();
    if (!articolo.isPrezziMultipli())
        s_righeEffettive->insert(getChiave(articolo), riga);
    if (!unita)
        return;
    if (!unita->getCodiceForzato().isEmpty())
        s_righeEffettive->insert(unita->getCodiceForzato(), riga);
    s_righeEffettive->insert(getChiaveUnita(*unita), riga);
}

std::shared_ptr<RigaOrdine> PrezziEffettivi::getRigaEffettiva(const ImageDescriptor *articolo,
                                                              const ArticoloOrdinabile *unita)
{
    if (!s_righeEffettive || (!articolo && !unita))
        return nullptr;
    return getMappaPrezziEffettivi().value(unita ? getChiaveUnita(*unita) : getChiave(*articolo));
}

double PrezziEffettivi::getPrezzoEffettivo(const ImageDescriptor &articolo)
{
    const std::shared_ptr<RigaOrdine> riga = getMappaPrezziEffettivi().value(getChiave(articolo));
    if (riga && !PreferenzeStatiche::scontiDatiOpzionali.isEmpty())
        GestoreSconti::getTermini(articolo); // for the data that its rules write onto the tile
    return riga ? riga->getPrezzoUnitarioScontato() : GestoreSconti::getPrezzoScontato(articolo);
}

double PrezziEffettivi::getScontoEffettivo(const ImageDescriptor &articolo)
{
    const std::shared_ptr<RigaOrdine> riga = getMappaPrezziEffettivi().value(getChiave(articolo));
    return riga ? riga->getScontoLegacy() : GestoreSconti::getScontoEffettivo(articolo);
}

QString PrezziEffettivi::getTipiScontiEffettivi(const ImageDescriptor &articolo)
{
    const std::shared_ptr<RigaOrdine> riga = getRigaEffettiva(&articolo);
    const QString tipi = riga ? HelperSconto::getTipiSconti(riga->getSconti()) : QString();
    return tipi.isEmpty() ? GestoreSconti::getTipiSconti(articolo) : tipi;
}

const QHash<QString, double> &PrezziEffettivi::getMappaScontoMax()
{
    if (!s_scontiMassimi)
        s_scontiMassimi = ResolverGenerico::getInstance().getNumeri(
            u"SELECT IIF(codice <> '', codice, id), scontomax FROM articoli WHERE scontomax < 100"_s);
    return *s_scontiMassimi;
}

void PrezziEffettivi::svuotaPrezziEffettivi()
{
    s_righeEffettive.svuota();
    s_scontiMassimi.svuota();
}
