#include "objects/ordini/EspansioneRighe.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/CalcoloTotali.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// How free goods become a line of their own.
struct FormaOmaggi
{
    bool isScontiPadre;
    bool isCredito = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_LEGACY_NEGATIVO);
    bool isCreditoSulPrezzo = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_LEGACY_NEGATIVO_IMPORTO);
    bool isAliquotaPadre = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_ALIQUOTA_PADRE);
    bool isAliquotaZero = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_ALIQUOTA_ZERO);
    bool isAliquotaZeroSePresente = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_ALIQUOTA_ZERO_SE_PRESENTE);
    double aliquotaForzata = Preferenze::getPreferenzaNumber(Definizioni::OMAGGI_ALIQUOTA_FORZATA);
    bool isTestoInVariante1 = Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_LEGACY_VARIANTE1);

    /// The credit takes back the VAT that is not owed, so its rates mirror those of the totals.
    double getAliquotaCredito(const RigaOrdine &padre, double pezzi) const
    {
        if (isAliquotaZeroSePresente)
            return CalcoloTotali::isConPagata(padre.getQuantita(), pezzi) ? padre.getAliquotaIva() : 0;
        if (isAliquotaPadre)
            return 0;
        return isAliquotaZero ? padre.getAliquotaIva() : aliquotaForzata;
    }
};

/// Takes the free goods out of a copy of a line.
std::shared_ptr<RigaOrdine> getRigaOmaggioLegacy(RigaOrdine &padre, const FormaOmaggi &forma)
{
    const double pezzi = padre.getQuantitaOmaggio();
    const QString tipo = padre.getTipoOmaggio(true);
    padre.setQuantitaOmaggio(0);
    const std::shared_ptr<RigaOrdine> omaggio = RigaOrdine::clone(padre);
    omaggio->setQuantita(pezzi);
    omaggio->setTipoOmaggioLegacy(tipo);
    if (!PreferenzeStatiche::omaggiLegacyForzaCodice.isEmpty())
        omaggio->imponiCodice(PreferenzeStatiche::omaggiLegacyForzaCodice);

    if (forma.isCredito) {
        if (forma.isCreditoSulPrezzo)
            omaggio->setPrezzo(-padre.getPrezzo());
        else
            omaggio->setQuantita(-pezzi);
        omaggio->setAliquotaIva(forma.getAliquotaCredito(padre, pezzi));
        padre.setQuantita(HelperNumber::pulisci(padre.getQuantita() + pezzi));
    } else if (forma.isScontiPadre && !tipo.isEmpty()) {
        padre.setTipoOmaggio({});
    } else {
        omaggio->setSconti(u"M100"_s);
    }
    if (forma.isTestoInVariante1)
        omaggio->setVarianti({M::m(MCatalogo::OMAGGIO_VARIANTE)});
    return omaggio;
}

std::shared_ptr<RigaOrdine> getRigaDiTesto(const QString &testo)
{
    const auto riga = std::make_shared<RigaOrdine>();
    riga->setNota(testo);
    return riga;
}

/// The line of one pair CODE=factor of a kit; none when the pair is no good.
std::shared_ptr<RigaOrdine> getRigaComponente(const RigaOrdine &kit, const QString &coppia)
{
    const QStringList parti = coppia.split(u'=');
    const double fattore = HelperNumber::parse(parti.value(1));
    const std::shared_ptr<Articolo> articolo =
        fattore > 0 && !parti.first().isEmpty() ? Articolo::getArticoloCodice(parti.first()) : nullptr;
    if (!articolo)
        return nullptr;
    const auto riga = std::make_shared<RigaOrdine>();
    riga->setIdArticolo(articolo->getId());
    riga->setCodiceArticolo(articolo->getCodice());
    riga->setAliquotaIva(articolo->getAliquotaiva());
    riga->setUnitadimisura(articolo->getUnitadimisura());
    riga->setQuantita(HelperNumber::pulisci(fattore * kit.getQuantita()));
    riga->setQuantitaOmaggio(HelperNumber::pulisci(fattore * kit.getQuantitaOmaggio()));
    return riga;
}
} // namespace

ListaDi<RigaOrdine> EspansioneRighe::getRigheLegacyOmaggi(const ListaDi<RigaOrdine> &righe, bool scontiPadre)
{
    const FormaOmaggi forma{scontiPadre && Preferenze::getPreferenzaBoolean(Definizioni::OMAGGI_SCONTO_PADRE)};
    ListaDi<RigaOrdine> vista;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const std::shared_ptr<RigaOrdine> copia = RigaOrdine::clone(*riga);
        vista.append(copia);
        if (copia->getQuantitaOmaggio() != 0) // some may come back
            vista.append(getRigaOmaggioLegacy(*copia, forma));
    }
    if (!forma.isCredito)
        vista.removeIf([](const std::shared_ptr<RigaOrdine> &riga) { return riga->isVuota(); });
    return vista;
}

ListaDi<RigaOrdine> EspansioneRighe::getRigheLegacyNote(const ListaDi<RigaOrdine> &righe)
{
    const uint campo = std::exchange(campoNoteVariante, 0);
    const QString ignorata = Preferenze::getPreferenzaString(Definizioni::ORDINE_SDOPPIA_NOTE_IGNORA);
    ListaDi<RigaOrdine> vista;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const QString testo = campo == 0 ? riga->getNota() : riga->getVariante(campo);
        if (testo.isEmpty() || testo == ignorata) {
            vista.append(riga);
            continue;
        }
        vista.append(RigaOrdine::clone(*riga));
        vista.last()->setNota({});
        vista.append(getRigaDiTesto(testo));
    }
    return vista;
}

ListaDi<RigaOrdine> EspansioneRighe::getRigheLegacyNotaOrdine(const ListaDi<RigaOrdine> &righe, const Ordine &ordine)
{
    ListaDi<RigaOrdine> vista = righe;
    if (!ordine.getNota().isEmpty())
        vista.append(getRigaDiTesto(ordine.getNota()));
    return vista;
}

ListaDi<RigaOrdine> EspansioneRighe::getRigheEsplodiDistinta(const ListaDi<RigaOrdine> &righe)
{
    RigaOrdine::caricaArticoli(righe);
    ListaDi<RigaOrdine> vista;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        vista.append(riga);
        if (!riga->getArticolo())
            continue;
        for (const QString &coppia : riga->getArticolo()->getGruppo().split(u'|')) {
            if (const std::shared_ptr<RigaOrdine> componente = getRigaComponente(*riga, coppia))
                vista.append(componente);
        }
    }
    return vista;
}

qint64 EspansioneRighe::rinumeraRigheGetTS(const ListaDi<RigaOrdine> &righe, qint64 momento)
{
    uint numero = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        riga->setNumeroRiga(++numero);
        if (riga->getTs() > double(momento) && riga->getTs() < double(std::numeric_limits<qint64>::max()))
            momento = qint64(riga->getTs());
    }
    return momento;
}
