#include "control/ordini/CopiaDelCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/Accordo.h"
#include "control/prezzi/GestoreSpedizione.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QSet>

using namespace Qt::StringLiterals;
using D = Definizioni;
using P = PreferenzeStatiche;

namespace {
/// The codes of what the sets on offer are made of.
QSet<QString> getComponenti()
{
    QSet<QString> codici;
    if (!P::isVariantiGruppo)
        return codici;
    const QString separatore = Preferenze::getPreferenzaString(D::VARIANTI_GRUPPO_SEPARATORE);
    for (const QString &gruppo : ResolverGenerico::getInstance().getValoriCampoQuery(
             u"SELECT gruppo FROM articoli WHERE IFNULL(nascosto, 0) = 0 AND gruppo LIKE '%=%'"_s)) {
        for (const QString &componente : gruppo.split(separatore)) {
            if (const QStringList parti = componente.split(u'='); parti.size() == 2 && !parti.contains(u""_s))
                codici.insert(parti[0]);
        }
    }
    return codici;
}

/// A size that the company no longer sends. It would cost what the article does. One that was typed is none of its.
bool isTagliaSparita(const RigaOrdine &riga)
{
    if (P::isVariantiOnDemand || std::ranges::all_of(riga.getVarianti(), &QString::isEmpty))
        return false;
    ImageDescriptor tessera; // with no more than its sizes are found by
    tessera.setIdArticolo(riga.getIdArticolo());
    return std::ranges::none_of(ArticoloOrdinabile::getArticoliOrdinabili(tessera),
                                [&riga](const auto &unita) { return riga.riguarda(*unita); });
}

/// What today's catalogue sells, be it with another article: a deposit with its crate, a component in its set.
void togliNonInVendita(ListaDi<RigaOrdine> &righe)
{
    righe.removeIf([](const std::shared_ptr<RigaOrdine> &riga) {
        return !riga->getArticolo() || riga->isOmaggio() || isTagliaSparita(*riga);
    });
    const auto isNascosta = [](const std::shared_ptr<RigaOrdine> &riga) { return riga->getArticolo()->isNascosto(); };
    if (P::isMostraNascostiSempre || std::ranges::none_of(righe, isNascosta))
        return;
    QStringList pacchetti;
    if (P::isPacchetto && Preferenze::getPreferenzaBoolean(D::ARTICOLI_PACCHETTO_NASCOSTI)) {
        for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(righe)) {
            if (const QString nome = riga->getArticolo()->getGruppo().section(u',', 0, 0);
                !nome.isEmpty() && !isNascosta(riga))
                pacchetti.append(nome);
        }
    }
    righe.removeIf([&, componenti = getComponenti()](const std::shared_ptr<RigaOrdine> &riga) {
        const Articolo &articolo = *riga->getArticolo();
        const auto isSuo = [&articolo](const QString &pacchetto) { return articolo.getGruppo().startsWith(pacchetto); };
        return isNascosta(riga) && std::ranges::none_of(pacchetti, isSuo) && !componenti.contains(articolo.getCodice());
    });
}
} // namespace

QStringList CopiaDelCliente::spoglia(Ordine &copia)
{
    ListaDi<RigaOrdine> righe = copia.getRighe(false);
    RigaOrdine::caricaArticoli(righe);
    ListaDi<RigaOrdine> escluse = copia.getRigheTutte(false);
    togliNonInVendita(righe);
    for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(righe)) {
        riga->setQuantitaOmaggio(0);
        riga->setTipoOmaggio({});
        riga->setAccordo(Accordo().getTesto()); // else one would be read back from its discounts
        if (P::numeroVarianteDettagliSconto > 0)
            riga->setVariante(P::numeroVarianteDettagliSconto, u""_s);
    }
    copia.setRighe(righe);
    if (!Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO)
        || !Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO_CLIENTE))
        copia.setRigheFuoriMagazzino({});
    righe += copia.getRigheFuoriMagazzino();
    escluse.removeIf([&righe](const std::shared_ptr<RigaOrdine> &riga) {
        return riga->isOmaggio() || riga->getQuantita() == 0 || righe.contains(riga);
    });

    copia.setTipoDocumento(P::tipoDocumentoPredefinito, false);
    copia.setListino(u""_s);
    copia.setScontiPredefinitiRighe(u""_s);
    copia.setScontoImporto(0);
    copia.setScontoPercentuale(0);
    copia.setSconti(u""_s);
    copia.setIgnoraSconti(false);
    copia.setSpesePagamento(0);

    QStringList nomi;
    for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(escluse)) {
        const QString descrizione = riga->getDescrizioneArticolo();
        nomi += descrizione.isEmpty() ? riga->getCodiceForzato() : descrizione;
        if (riga->getArticolo() && !riga->getArticolo()->isNascosto()) // only its size is gone
            nomi.last() += u' ' + DescrizioniUnita::getDescrizioneVarianti(*riga);
    }
    nomi.removeDuplicates();
    nomi.removeAll(QString());
    return nomi;
}

void CopiaDelCliente::prezza(Ordine &copia)
{
    const QString pagamento = copia.getTipoPagamento();
    copia.setTipoPagamento(u""_s);
    if (const std::shared_ptr<Soggetto> utente = OrdineCorrente::getUtente())
        OrdineCorrente::setCliente(*utente);
    if (!pagamento.isEmpty())
        OrdineCorrente::setPagamentoSconto(copia, pagamento);
    copia.setSpeseSpedizione(GestoreSpedizione::getCostoMetodo(copia), true);
    AggiuntaOrdine::riprezzaRighe();
}
