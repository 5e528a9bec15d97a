#include "control/aggiunta/AggiuntaCondizioni.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/AggiuntaRighe.h"
#include "control/aggiunta/Immissione.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// Those of the newest order of the same customer and, where there are several, the same company.
QString getUltimiPredefiniti(const Ordine &ordine)
{
    QString sql = u"SELECT IFNULL(scontipredefinitirighe, '') FROM ordini WHERE cliente = ?"_s;
    Valori valori{ordine.getIdCliente()};
    if (PreferenzeStatiche::isMultiazienda) {
        if (ordine.getAzienda().isEmpty())
            return {};
        sql += " AND azienda = ?"_L1;
        valori << ordine.getAzienda();
    }
    return ResolverGenerico::getInstance().getValoriCampoQuery(sql + " ORDER BY data DESC LIMIT 1"_L1, valori).value(0);
}

Chiave getMessaggioSostituzione(int intere, int parziali)
{
    if (intere > 0)
        return parziali > 0 ? MCatalogo::ORDINE_SCONTO_SOSTITUITO_MIX : MCatalogo::ORDINE_SCONTO_SOSTITUITO_INT;
    return parziali > 0 ? MCatalogo::ORDINE_SCONTO_SOSTITUITO_PARZ : MCatalogo::ORDINE_SCONTO_SOSTITUITO_0;
}

/// Typed discounts come off the last prices of the order's customer, as if they had been typed for him.
void scontaDalSuoUltimo()
{
    ListaDi<RigaOrdine> scontate = OrdineCorrente::getRigheAttuali();
    scontate.removeIf([](const auto &riga) { return Accordo::di(*riga, {}).tipo != Accordo::Tipo::Sconto; });
    AggiuntaRighe::perOgniPagata(scontate, [](RigaOrdine &riga, const ArticoloOrdinabile &unita) {
        Accordo suo = AggiuntaRegole::getAccordo(unita);
        const CalcoloPrezzo::Termini daSole = AggiuntaRegole::getDaSole(unita, suo);
        if (daSole.tipi != HelperSconto::SCONTO_ULTIMO)
            return;
        suo.prima = daSole.getUnitario();
        riga.setAccordo(suo.getTesto());
    });
}
} // namespace

QString AggiuntaCondizioni::getScontiPredefinitiRighe(const std::shared_ptr<Ordine> &ordine)
{
    std::shared_ptr<Ordine> &tenuto = Immissione::get().ordine;
    if (ordine)
        tenuto = ordine;
    if (!tenuto)
        return u""_s;
    if (!tenuto->getScontiPredefinitiRighe().isEmpty())
        return tenuto->getScontiPredefinitiRighe();
    const std::shared_ptr<Soggetto> cliente = tenuto->getCliente();
    if (!cliente)
        return u""_s;
    const QString ultimi = Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_SCONTO_PREDEFINITO_ULTIMO)
                               ? getUltimiPredefiniti(*tenuto)
                               : QString();
    return ultimi.isEmpty() ? cliente->getSconti() : ultimi;
}

QString AggiuntaCondizioni::sostituisciSconti(const QString &testo)
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        return u""_s;
    const double sconto = HelperSconto::getSconto(testo);
    int intere = 0, parziali = 0;
    AggiuntaRighe::perOgniPagata(ordine->getRighe(false), [&](RigaOrdine &riga, const ArticoloOrdinabile &unita) {
        const double massimo = AggiuntaPrezzi::getScontoConsentito(unita.getScontomax());
        Immissione::get().voce.dai(
            {.tipo = std::min(massimo, sconto) == 0 ? Accordo::Tipo::SenzaSconti : Accordo::Tipo::ScontoUnico,
             .sconti = massimo < sconto ? HelperNumber::getTesto(massimo) : HelperSconto::parse(testo)},
            &unita);
        AggiuntaRighe::impostaPrezziCorrentiRiga(riga, unita, false);
        ++(massimo < sconto ? parziali : intere);
    });
    ordine->ricalcola(false, true);
    AntiCRASH::dopoAggiuntaRigaAsincrono();
    return M::m(getMessaggioSostituzione(intere, parziali))
        .replace("[numi]"_L1, QString::number(intere))
        .replace("[nump]"_L1, QString::number(parziali));
}

void AggiuntaCondizioni::ricordaAccordi()
{
    ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
    righe.removeIf([](const std::shared_ptr<RigaOrdine> &riga) { return !riga->getAccordo().isEmpty(); });
    AggiuntaRighe::perOgniPagata(righe, [](RigaOrdine &riga, const ArticoloOrdinabile &unita) {
        riga.setAccordo(Immissione::get().voce.getAccordo(&unita).getTesto());
    });
}

void AggiuntaCondizioni::riprezzaRighe(bool isAltroCliente)
{
    if (isAltroCliente && PreferenzeStatiche::isListiniProponiUltimoPrezzo)
        scontaDalSuoUltimo();
    if (const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali(); !righe.isEmpty())
        AggiuntaRighe::riprezza(righe);
    else if (const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine())
        ordine->ricalcola(false, true); // its costs, and goods from outside the catalogue
}

double AggiuntaCondizioni::getAliquotaOppure(double usuale)
{
    const double delCliente = Immissione::get().aliquotaCliente;
    return PreferenzeStatiche::isAliquotaDifferenziataCliente && delCliente >= 0 ? delCliente : usuale;
}

double AggiuntaCondizioni::getFattoreIva(double aliquota)
{
    return PreferenzeStatiche::isPrezziIvati && aliquota > 0 ? 1 + aliquota / 100 : 1;
}

double AggiuntaCondizioni::getAliquotaIva(const ArticoloOrdinabile &unita)
{
    return getAliquotaOppure(unita.getAliquotaIva());
}

double AggiuntaCondizioni::getAliquotaFuoriMagazzino()
{
    return getAliquotaOppure(PreferenzeStatiche::aliquotaIvaDefault);
}

void AggiuntaCondizioni::setAliquotaCliente(double aliquota)
{
    Immissione::get().aliquotaCliente = aliquota;
}
