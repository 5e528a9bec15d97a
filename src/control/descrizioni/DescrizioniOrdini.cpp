#include "control/descrizioni/DescrizioniOrdini.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/TagPartiOrdine.h"
#include "control/descrizioni/ValoriTag.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/ordini/RegoleOrdine.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/TipoPagamento.h"

using namespace Qt::StringLiterals;

namespace tagOrdine {
using namespace ValoriTag;
using D = Definizioni;

std::weak_ptr<const Ordine> ultimoReso;

/// A date that may be missing.
template<auto Forma>
QString sePresente(qint64 data)
{
    return data == 0 ? u""_s : Forma(data);
}

QString anno(qint64 data)
{
    return HelperDate::getYMD(data).left(4);
}

QString conPunti(qint64 data)
{
    return HelperDate::getDMYnumerico(data).replace(u'/', u'.');
}

/// As spreadsheets count days.
QString giorno(qint64 data)
{
    return QString::number(HelperDate::getGiorniDa1900(data));
}

QString getNumero(const Ordine &ordine)
{
    return QString::number(ordine.getNumeroOrdine());
}

/// An order that has no lines yet has no time of its lines: that is the start of time, not now.
QString momentoRighe(qint64 momento)
{
    return HelperDate::getYMD(momento) + HelperDate::getHMS(momento);
}

qint64 getTsRighe(const Ordine &ordine)
{
    if (ordine.getTsRighe() == 0)
        ordine.getRigheTutte(false); // the lines know when they were saved
    return ordine.getTsRighe();
}

/// A figure that the order only knows from its last recalculation.
template<auto Lettore>
double calcolato(const Ordine &ordine)
{
    ordine.getTotaleIvato();
    return (ordine.*Lettore)();
}

double getAcconto(const Ordine &ordine)
{
    try {
        return ordine.getAcconto();
    } catch (const std::exception &) {
        return 0;
    }
}

template<bool IsPercentuale>
QString getMargine(const Ordine &ordine)
{
    try {
        return TOTALE(RegoleOrdine::calcolaMargine(ordine, IsPercentuale));
    } catch (const Errore &errore) {
        return errore.messaggio();
    }
}

std::shared_ptr<TipoPagamento> getPagamento(const Ordine &ordine)
{
    return ordine.getTipoPagamento().isEmpty() ? nullptr : TipoPagamento::getTipoPagamento(ordine.getTipoPagamento());
}

QString getStato(const Ordine &ordine)
{
    return StatiOrdine::getStatoTestuale(&ordine);
}

QString getStatoRemoto(const Ordine &ordine)
{
    return StatiOrdine::getStatoTestuale(nullptr, ordine.getStato3(Definizioni::ORDINE_STATO3_STATO), false);
}

/// The names that accounting programs know.
QString getNomeFisso(const Ordine &ordine)
{
    static const QHash<QString, QString> nomi{
        {D::TIPODOCUMENTO_DDT, u"Doc. di Trasporto"_s},
        {D::TIPODOCUMENTO_FATTURAIMMEDIATA, u"Fattura Accompagnatoria"_s},
        {D::TIPODOCUMENTO_NOTACREDITO, u"Nota di Credito"_s},
        {D::TIPODOCUMENTO_ORDINE, u"Ordine a Cliente"_s},
        {D::TIPODOCUMENTO_PREVENTIVO, u"Preventivo"_s},
    };
    return nomi.value(ordine.getTipoDocumento(), ordine.getTipoDocumento());
}

QString getCloud(const Ordine &ordine, const Tag &tag)
{
    return ordine.getCloud() == 1 ? u" (cloud)"_s : tag.filtra(u""_s);
}

const TabellaTag<Ordine> &tabella()
{
    using O = Ordine;
    using Date = HelperDate;
    static const TabellaTag<Ordine> tabella{
        // Which document
        {u"nume", &getNumero},
        {u"numo", &getNumero},
        {u"numn", [](const O &o) { return QString::number(GestoreDocumenti::getNumeroDocumentoNormalizzato(&o)); }},
        {u"numq", [](const O &o) { return getNumero(o).right(4).rightJustified(4, u'0'); }},
        {u"idun", [](const O &o) -> QString { return Modalita::getCodiceAgenteOppureCliente() + u' ' + o.getId(); }},
        {u"sezi", [](const O &) { return Preferenze::getPreferenzaString(D::SEZIONALE); }},
        {u"seza", [](const O &o) { return DescrizioniOrdini::getSezionaleAgenteOAnagrafica(&o); }},
        {u"typc", &valore<&O::getTipoDocumento>},
        {u"type", &valore<&O::getTipoDocumento, &GestoreDocumenti::getDescrizione>},
        {u"tysf", &intero<&getNomeFisso>},
        {u"azie", &valore<&O::getAzienda>},
        {u"note", &valore<&O::getNota>},

        // Its states
        {u"stat", &getStato},
        {u"stap", [](const O &o) -> QString { return u'[' + getStato(o) + u']'; }},
        {u"sta2", &getStatoRemoto},
        {u"sta3", &getStatoRemoto},
        {u"st3c", [](const O &o) { return o.getStato3(Definizioni::ORDINE_STATO3_STATO); }},
        {u"st3t", [](const O &o) { return o.getStato3(Definizioni::ORDINE_STATO3_DESCRIZIONE); }},
        {u"clop", &getCloud},

        // Its date
        {u"data", &valore<&O::getData, DATA>},
        {u"datb", &valore<&O::getData, &Date::getDMYbreve>},
        {u"datc", &valore<&O::getData, &giorno>},
        {u"datp", &valore<&O::getData, &conPunti>},
        {u"datx", &valore<&O::getData, &sePresente<&Date::getYMDm>>},
        {u"daty", &valore<&O::getData, &Date::getYMDm>},
        {u"datz", &valore<&O::getData, &sePresente<&Date::getYMD>>},
        {u"numa", &valore<&O::getData, &sePresente<&anno>>},
        {u"anno", &valore<&O::getData, &sePresente<&anno>>},
        {u"oggs", [](const O &) { return Date::getYmdhms(); }},

        // Its delivery
        {u"dacx", &valore<&O::getDataPrevista, &sePresente<&Date::getYMDm>>},
        {u"dacv", &valore<&O::getDataPrevistaOppureOrdine, &Date::getYMDm>},
        {u"datd", &valore<&O::getDataPrevistaOppureOrdine, &giorno>},
        {u"datw", &valore<&O::getDataPrevistaOppureOrdine, &sePresente<&Date::getYMD>>},

        // The last change of its lines
        {u"darz", &valore<&getTsRighe, &momentoRighe>},
        {u"datr", &valore<&getTsRighe, &Date::getDMYHMnumerico>},
        {u"dtsr", &valore<&getTsRighe, &Date::getYMD>},
        {u"orts", &intero<&getTsRighe, &Date::getHMS>},

        // Totals
        {u"impo", &valore<&O::getTotaleImponibile, TOTALE>},
        {u"tiva", &valore<&O::getTotaleIva, TOTALE>},
        {u"tivn", &valore<&O::getTotaleIva, SEMPLICE>},
        {u"tota", &valore<&O::getTotaleIvato, TOTALE>},
        {u"totb", &valore<&O::getTotaleIvato, ARROTONDATO>},
        {u"tots", &valore<&O::getTotaleScontato, TOTALE>},
        {u"tott", &valore<&O::getTotaleScontato, ARROTONDATO>},
        {u"pezz", [](const O &o) { return SEMPLICE(o.getTotalePezzi()); }},
        {u"omag", &valore<&calcolato<&O::getTotaleOmaggi>, SEMPLICE>},
        {u"pall", &intero<&calcolato<&O::getPallet>, TOTALE>},
        {u"pala", &intero<&calcolato<&O::getRapportoPalletArrotondato>, TOTALE>},
        {u"palr", &intero<&calcolato<&O::getRapportoPalletEsatto>, TOTALE>},
        {u"marg", &getMargine<false>},
        {u"marp", &getMargine<true>},

        // Terms
        {u"list", &valore<&O::getListino>},
        {u"scir", &valore<&O::getScontoImporto, SCONTO>},
        {u"scoi", &valore<&O::getScontoImporto, SEMPLICE>},
        {u"scpr", &valore<&O::getScontoPercentuale, SCONTO>},
        {u"scop", &valore<&O::getScontoPercentuale, SEMPLICE>},
        {u"sper", &valore<&O::getSpeseSpedizione, TOTALE>},
        {u"spes", &valore<&O::getSpeseSpedizione, SEMPLICE>},
        {u"paga", &valore<&O::getTipoPagamento>},
        {u"pagc", &di<&getPagamento, &TipoPagamento::getCodice>},
        {u"pagd", &di<&getPagamento, &TipoPagamento::getDescrizione>},
        {u"accr", &valore<&getAcconto, TOTALE>},
        {u"acco", &valore<&getAcconto, ARROTONDATO>},
    };
    return tabella;
}
} // namespace tagOrdine

QString DescrizioniOrdini::elaboraOrdine(const QString &modello, const Ordine *ordine)
{
    if (!ordine) {
        tagOrdine::ultimoReso.reset();
        return ModelloDescrizione::rendi(
            modello, [](const Tag &tag) { return tag.isGlobale() ? tag.getValoreGlobale() : u""_s; });
    }
    tagOrdine::ultimoReso = std::static_pointer_cast<const Ordine>(ordine->weak_from_this().lock());
    const TabellaTag<Ordine> &documento = tagOrdine::tabella();
    const TagPartiOrdine parti(*ordine);
    return ModelloDescrizione::rendi(modello, [&](const Tag &tag) {
        return documento.contiene(tag) ? documento.getValore(*ordine, tag) : parti.getValore(tag);
    });
}

QString DescrizioniOrdini::interpretaOrdineStringa(const Ordine &ordine, const QString &modello)
{
    return elaboraOrdine(modello, &ordine);
}

QString DescrizioniOrdini::interpretaOrdine(const Ordine &ordine)
{
    return elaboraOrdine(PreferenzeStatiche::descrizioneOrdini, &ordine);
}

QString DescrizioniOrdini::interpretaNotaOrdine(const Ordine &ordine)
{
    return elaboraOrdine(Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_PDF_NOTA), &ordine);
}

QString DescrizioniOrdini::getIdentificativoDocumento(const Ordine &ordine)
{
    return elaboraOrdine(Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_ID_DOCUMENTO), &ordine);
}

QString DescrizioniOrdini::getSezionaleAgenteOAnagrafica(const Ordine *ordine)
{
    const QString sezionale = Preferenze::getPreferenzaString(Definizioni::SEZIONALE);
    return sezionale.isEmpty() ? TagPartiOrdine::getAgenteDellUtente(ordine) : sezionale;
}

QString DescrizioniOrdini::getDescrizioneTornaOrdine(const Ordine &ordine)
{
    using P = PreferenzeStatiche;
    const bool isParziale = Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_MOSTRA_TOTALE_PARZIALE);
    if (!P::descrizioneTornaOrdine.isEmpty())
        return elaboraOrdine(isParziale ? P::descrizioneTornaOrdine : P::descrizioneTornaOrdineNoParziale, &ordine);

    QStringList dettagli;
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_MOSTRA_NUMERO_PEZZI))
        dettagli += HelperNumber::getTestoCalcolato(ordine.getTotalePezzi()) + " pz"_L1;
    if (isParziale) {
        const bool isIvato = Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_TOTALE_PARZIALE_IVATO);
        const double totale = isIvato ? ordine.getTotaleIvato() : ordine.getTotaleScontato();
        dettagli += P::valuta + HelperNumber::rappresentaTotale(DescrizioniUnita::prezzo(totale, nullptr));
    }
    const QString testo = M::m(MCatalogo::ORDINI_TORNA_ORDINE);
    return dettagli.isEmpty() ? testo : testo + " ("_L1 + dettagli.join(u' ') + u')';
}

std::shared_ptr<const Ordine> DescrizioniOrdini::getUltimoOrdineReso()
{
    return tagOrdine::ultimoReso.lock();
}
