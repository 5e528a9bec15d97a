// How the units of an article are found depends on how the company keeps its variants.
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/ordini/HelperVarianti.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
using Unita = std::shared_ptr<ArticoloOrdinabile>;
using Lista = ListaDi<ArticoloOrdinabile>;

constexpr auto CON_VARIANTI = "(variante1 <> '' OR variante2 <> '' OR variante3 <> '' OR variante4 <> ''"
                              " OR variante5 <> '' OR variante6 <> '')"_L1;

/// The components of a group, or nothing for an article that is no group.
std::optional<Lista> getComponenti(const ImageDescriptor &descriptor)
{
    const QString gruppo = ResolverGenerico::getInstance()
                               .getValoriCampoQuery(u"SELECT gruppo FROM articoli WHERE id = ? AND gruppo <> ''"_s,
                                                    {descriptor.getIdArticolo()})
                               .value(0);
    if (gruppo.isEmpty())
        return std::nullopt;
    const QString separatore = Preferenze::getPreferenzaString(Definizioni::VARIANTI_GRUPPO_SEPARATORE);
    QStringList codici;
    QList<double> quantita;
    for (const QString &voce : gruppo.split(separatore)) {
        const QStringList parti = voce.split(u'=');
        if (parti.size() != 2 || parti[0].isEmpty() || parti[1].isEmpty())
            continue;
        codici.append(parti[0]);
        quantita.append(HelperNumber::parse(parti[1]));
    }
    return GestoreCategorie::getInstance().getArticoliOrdinabiliComponenti(descriptor, codici, quantita);
}

/// The lists of values in the article's own row: each pair of the first two is a unit.
Lista getDaListeValori(const ImageDescriptor &descriptor)
{
    const bool isImmagine = PreferenzeStatiche::isRaggruppaImmagini && !descriptor.getImmagine().isEmpty();
    // Beside the tile's own article, none that is withdrawn.
    const Lista righe = ResolverGenerico::getInstance().getLista<ArticoloOrdinabile>(
        "SELECT * FROM articoli WHERE "_L1
            + (isImmagine ? "immagine = ? AND (id = ? OR ? OR nascosto IS NOT 1)"_L1 : "id = ?"_L1),
        isImmagine ? Valori{descriptor.getImmagine(), descriptor.getIdArticolo(),
                            int(PreferenzeStatiche::isMostraNascostiSempre)}
                   : Valori{descriptor.getIdArticolo()});
    Lista lista;
    for (const Unita &riga : righe) {
        if (riga->getVariante1().isEmpty()) {
            lista.append(riga);
            continue;
        }
        for (const QString &valore1 : HelperVarianti::getValori(riga->getVariante1())) {
            const bool isVuoto = valore1 == "-"_L1 && !PreferenzeStatiche::isVariante1Trattino;
            for (const QString &valore2 : HelperVarianti::getValori(riga->getVariante2())) {
                const auto unita = std::make_shared<ArticoloOrdinabile>();
                unita->setId(riga->getId());
                unita->setImmagine(riga->getImmagineRaw());
                unita->setVarianti({isVuoto ? u""_s : valore1, valore2});
                lista.append(unita);
            }
        }
    }
    return lista;
}

/// The text by which units of the variants table sort, where the settings choose another one than the usual.
void setOrdinamento(ArticoloOrdinabile &unita, const Variante &variante, const QString &modo)
{
    const auto numero = [](const QString &valore) {
        return HelperNumber::getStringaOrdinamento(HelperNumber::parse(valore));
    };
    if (modo == "barcode"_L1)
        unita.stringaOrdinamento = variante.getBarcode();
    else if (modo == "prezzo"_L1)
        unita.stringaOrdinamento = HelperNumber::getStringaOrdinamento(variante.getPrezzo());
    else if (modo == "prezzovarianti"_L1)
        unita.stringaOrdinamento = HelperNumber::getStringaOrdinamento(variante.getPrezzo())
                                   + DescrizioniUnita::getDescrizioneVarianti(unita, u""_s);
    else if (modo == "variante4"_L1)
        unita.stringaOrdinamento = numero(variante.getVariante4());
    else if (modo == "variante5"_L1)
        unita.stringaOrdinamento = numero(variante.getVariante5());
    else if (modo == "variante6"_L1)
        unita.stringaOrdinamento = numero(variante.getVariante6());
}

Lista getDaTabella(const ImageDescriptor &descriptor)
{
    const ListaDi<Variante> varianti = ResolverGenerico::getInstance().getLista<Variante>(
        "SELECT * FROM varianti WHERE articolo = ? AND "_L1 + CON_VARIANTI, {descriptor.getIdArticolo()});
    if (varianti.isEmpty())
        return {ArticoloOrdinabile::getFromImageDescriptor(descriptor)};
    const QString modo = Preferenze::getPreferenzaString(Definizioni::VARIANTI_TABELLA_ORDINAMENTO);
    Lista lista;
    for (const std::shared_ptr<Variante> &variante : varianti) {
        lista.append(ArticoloOrdinabile::getFromVariante(*variante, descriptor));
        setOrdinamento(*lista.last(), *variante, modo);
    }
    return lista;
}

/// The lines of the open order that hold the article. One without a code is known by its id.
ListaDi<RigaOrdine> getRigheArticolo(const ImageDescriptor &descriptor, bool espandiOmaggi)
{
    const QString codice = descriptor.getCodice().isEmpty() ? descriptor.getIdArticolo() : descriptor.getCodice();
    const std::shared_ptr<Ordine> ordine = Ordini::getOrdine();
    ListaDi<RigaOrdine> righe = ordine ? ordine->getRighe(espandiOmaggi) : ListaDi<RigaOrdine>();
    righe.removeIf([&](const std::shared_ptr<RigaOrdine> &riga) { return riga->getCodiceArticolo() != codice; });
    return righe;
}

/// Variants that are typed while ordering: the order's own lines tell which there are.
Lista getOnDemand(const ImageDescriptor &descriptor)
{
    const bool isTabella = PreferenzeStatiche::isVariantiTabella;
    const bool isSenzaVarianti =
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            "SELECT COUNT(*) AS numero FROM "_L1 + (isTabella ? "varianti WHERE articolo"_L1 : "articoli WHERE id"_L1)
                + " = ? AND "_L1 + CON_VARIANTI,
            {descriptor.getIdArticolo()})
        == 0;
    if (isSenzaVarianti && !Preferenze::getPreferenzaBoolean(Definizioni::VARIANTI_ON_DEMAND_TUTTI))
        return isTabella ? Lista{ArticoloOrdinabile::getFromImageDescriptor(descriptor)} : getDaListeValori(descriptor);
    if (!Ordini::getOrdine())
        return {};

    Lista lista;
    for (const std::shared_ptr<RigaOrdine> &riga : getRigheArticolo(descriptor, false)) {
        const Unita unita = ArticoloOrdinabile::getFromImageDescriptor(descriptor);
        unita->setVarianti({riga->getVariante1(), riga->getVariante2(), riga->getVariante3(), riga->getVariante4(),
                            riga->getVariante5(), riga->getVariante6()});
        if (unita->isOmaggio())
            continue;
        unita->setQuantitaAggiunta(riga->getQuantita());
        unita->setQuantitaOmaggio(riga->getQuantitaOmaggio());
        unita->setScontoForzato(HelperSconto::getScontoSpecifico(riga->getSconti(), HelperSconto::SCONTO_QUANTITA));
        unita->setStep(riga->getStepForzato());
        lista.append(unita);
    }
    const QString predefinita = Preferenze::getPreferenzaString(Definizioni::VARIANTI_ON_DEMAND_DEFAULT);
    if (lista.isEmpty() && !predefinita.isEmpty()) {
        lista.append(ArticoloOrdinabile::getFromImageDescriptor(descriptor));
        lista.first()->setVariante1(predefinita);
    }
    return lista;
}

/// Where free goods are a variant of their own, those of the open order.
void aggiungiOmaggi(Lista &lista, const ImageDescriptor &descriptor)
{
    for (const std::shared_ptr<RigaOrdine> &riga : getRigheArticolo(descriptor, true)) {
        const Unita omaggio = ArticoloOrdinabile::getFromImageDescriptor(descriptor);
        omaggio->setVariante1(riga->getVariante1());
        if (!omaggio->isOmaggio())
            continue;
        omaggio->setQuantitaAggiunta(riga->getQuantita());
        omaggio->setScontoForzato(100);
        lista.append(omaggio);
    }
}
} // namespace

Lista ArticoloOrdinabile::getArticoliOrdinabili(const ImageDescriptor &descriptor)
{
    const std::optional<Lista> componenti =
        PreferenzeStatiche::isVariantiGruppo ? getComponenti(descriptor) : std::nullopt;
    Lista lista = componenti                               ? *componenti
                  : PreferenzeStatiche::isVariantiOnDemand ? getOnDemand(descriptor)
                  : PreferenzeStatiche::isVariantiTabella  ? getDaTabella(descriptor)
                                                           : getDaListeValori(descriptor);
    std::ranges::stable_sort(lista, {}, &ArticoloOrdinabile::stringaOrdinamento);
    const double step = descriptor.getStep();
    if (!PreferenzeStatiche::scontiDatiOpzionali.isEmpty() && !componenti && step != 1) {
        for (const Unita &unita : std::as_const(lista)) {
            if (unita->getStepForzato() == 0)
                unita->setStep(step);
        }
    }
    if (PreferenzeStatiche::isOmaggi && !PreferenzeStatiche::isOmaggiGestioneNuova)
        aggiungiOmaggi(lista, descriptor);
    if (PreferenzeStatiche::isImmaginiVariantiDaPrincipale) {
        for (const Unita &unita : std::as_const(lista)) {
            if (unita->getImmagineRaw().isEmpty())
                unita->setImmagine(descriptor.getImmagine());
        }
    }
    return lista;
}

QStringList ArticoloOrdinabile::getCodici(const ListaDi<ArticoloOrdinabile> &unita)
{
    QStringList codici;
    for (const Unita &voce : unita)
        codici.append(voce->getCodice());
    codici.removeDuplicates();
    return codici;
}

QString ArticoloOrdinabile::getCodiciString(const ListaDi<ArticoloOrdinabile> &unita)
{
    return getCodici(unita).join(u", "_s);
}
