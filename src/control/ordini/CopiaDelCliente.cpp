#include "control/ordini/CopiaDelCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/Accordo.h"
#include "control/prezzi/GestoreSpedizione.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using P = PreferenzeStatiche;

namespace {
QString getPacchetto(const Articolo &articolo)
{
    return articolo.getGruppo().section(u',', 0, 0);
}

/// Whether the catalogue sells a hidden article with another one: a deposit with its crate, a component in its set.
bool isPortatoDaAltri(const Articolo &articolo, const ListaDi<RigaOrdine> &righe)
{
    const auto isSuoPacchetto = [&articolo](const std::shared_ptr<RigaOrdine> &riga) {
        const std::shared_ptr<Articolo> &altro = riga->getArticolo();
        return altro && !altro->isNascosto() && getPacchetto(*altro) == getPacchetto(articolo);
    };
    if (P::isPacchetto && Preferenze::getPreferenzaBoolean(D::ARTICOLI_PACCHETTO_NASCOSTI)
        && !getPacchetto(articolo).isEmpty() && std::ranges::any_of(righe, isSuoPacchetto))
        return true;
    const QString separatore = Preferenze::getPreferenzaString(D::VARIANTI_GRUPPO_SEPARATORE);
    return P::isVariantiGruppo
           && ResolverGenerico::getInstance().eseguiQueryUpdate(
                  u"SELECT COUNT(*) AS numero FROM articoli WHERE IFNULL(nascosto, 0) = 0 AND INSTR(? || gruppo, ?) > 0"_s,
                  {separatore, separatore + articolo.getCodice() + u'='})
                  > 0;
}

bool isOrdinabile(const RigaOrdine &riga, const ListaDi<RigaOrdine> &righe)
{
    const std::shared_ptr<Articolo> &articolo = riga.getArticolo();
    return articolo && !riga.isOmaggio()
           && (!articolo->isNascosto() || P::isMostraNascostiSempre || isPortatoDaAltri(*articolo, righe));
}
} // namespace

void CopiaDelCliente::spoglia(Ordine &copia)
{
    ListaDi<RigaOrdine> righe = copia.getRighe(false);
    RigaOrdine::caricaArticoli(righe);
    righe.removeIf([tutte = righe](const std::shared_ptr<RigaOrdine> &riga) { return !isOrdinabile(*riga, tutte); });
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

    copia.setTipoDocumento(P::tipoDocumentoPredefinito, false);
    copia.setListino(u""_s);
    copia.setScontiPredefinitiRighe(u""_s);
    copia.setScontoImporto(0);
    copia.setScontoPercentuale(0);
    copia.setSconti(u""_s);
    copia.setIgnoraSconti(false);
    copia.setSpesePagamento(0);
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
