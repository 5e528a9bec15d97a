#include "views/impostazioni/PopupNumeroDocumenti.h"

#include "common/HelperString.h"
#include "common/preferenze/PreferenzeManager.h"
#include "control/ordini/GestoreDocumenti.h"
#include "views/impostazioni/VociImpostazioni.h"
#include "views/popups/PopupOk.h"

#include <QDate>

using namespace Qt::StringLiterals;
using namespace vociimpostazioni;

namespace {
QList<OpzioneCampo> getTipiNumerati()
{
    QList<OpzioneCampo> tipi;
    if (PS::tipiDocumentoAbilita) {
        for (const QString &descrizione : GestoreDocumenti::getDescrizioni())
            tipi.append({GestoreDocumenti::getCodice(descrizione), descrizione});
    }
    return tipi;
}

constexpr VoceModulo VOCI_NUMERAZIONE[] = {
    scelta(u"tipo", T::NUMERAZIONE_TIPO, {.mostrata = [] { return getTipiNumerati().value(0).valore; }},
           getTipiNumerati, [] { return PS::tipiDocumentoAbilita; }),
    scelta(u"anno", T::NUMERAZIONE_ANNO, {.mostrata = [] { return QString::number(QDate::currentDate().year()); }},
           [] { return opzioniDa(GestoreDocumenti::getAnniNumerazioni()); }),
    campo(u"numero", T::NUMERAZIONE_PROSSIMO, {}, GenereCampo::NUMERO),
};
} // namespace

PopupNumeroDocumenti::PopupNumeroDocumenti() : Popup(u"PopupNumeroDocumentiPage"_s), m_modulo(VOCI_NUMERAZIONE)
{
    m_modulo.leggiImpostazioni();
    aggiornaNumero();
    connect(&m_modulo, &Modulo::modificato, this, [this](const CampoModulo *cambiato) {
        if (cambiato->isScelta())
            aggiornaNumero();
    });
    connect(&m_modulo, &Modulo::finito, this, &PopupNumeroDocumenti::salva);
}

void PopupNumeroDocumenti::aggiornaNumero()
{
    m_modulo.getCampo(u"numero").inizia(GestoreDocumenti::getProssimoNumero(getTipo(), getAnno()));
}

void PopupNumeroDocumenti::salva()
{
    GestoreDocumenti::setProssimoNumero(getTipo(), getAnno(), m_modulo.getCampo(u"numero").getTesto());
    PreferenzeManager::getInstance()->conferma();
    const QString tipo = getTipo().isEmpty() ? M::m(T::ORDINEPDF_ORDINE) : getTipo();
    const QString conTipo = HelperString::rimpiazzaPrimo(M::m(T::NUMERAZIONE_OK), "[tipo]"_L1, tipo);
    PopupOk::apriPopupOk(HelperString::rimpiazzaPrimo(conTipo, "[anno]"_L1, getAnno()));
}
