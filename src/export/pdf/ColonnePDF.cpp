#include "export/pdf/ColonnePDF.h"

#include "common/HelperNumber.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "export/pdf/CampoRigaPDF.h"

#include <QHash>

using namespace Qt::StringLiterals;

namespace {
DellAccount<std::optional<QHash<QString, ColonnePDF::Colonna>>> s_colonne(Durata::ricarica());

/// Whether one of the fields has a setting, if only an empty one.
bool isColonnaImpostata(std::initializer_list<Chiave> campi)
{
    return std::ranges::any_of(campi, [](QStringView campo) {
        return Preferenze::getPreferenzaString(Definizioni::PDF_COLONNE + campo, u"?"_s) != u'?';
    });
}

void leggiColonna(QStringView campo, QStringView predefinita = {})
{
    const QStringList voci =
        Preferenze::getPreferenzaString(Definizioni::PDF_COLONNE + campo, predefinita.toString()).split(u',');
    if (voci.size() != 3)
        return;
    using A = StampaVirtuale::Allineamento;
    const ColonnePDF::Colonna colonna{HelperNumber::parseRigoroso(voci[0]), HelperNumber::parseRigoroso(voci[1]),
                                      voci[2] == Definizioni::STAMPA_ALIGN_RIGHT ? A::Destra : A::Sinistra};
    if (std::isfinite(colonna.x) && std::isfinite(colonna.l))
        s_colonne->insert(campo.toString(), colonna);
}
} // namespace

std::optional<ColonnePDF::Colonna> ColonnePDF::getColonna(QStringView campo)
{
    if (!s_colonne)
        inizializzaColonne();
    const auto trovata = s_colonne->constFind(campo.toString());
    return trovata == s_colonne->cend() ? std::nullopt : std::optional(*trovata);
}

void ColonnePDF::inizializzaColonne()
{
    s_colonne.emplace();
    leggiColonna(CODICE, u"4,25,L");
    leggiColonna(DESCRIZIONE, u"29,78,L");
    leggiColonna(UNITADIMISURA, u"107,12,R");
    leggiColonna(QUANTITA, u"119,16,R");

    // Two fields share a place: the default goes to one of them.
    const auto leggiCoppia = [](bool isSeconda, Chiave prima, Chiave seconda, QStringView posto) {
        leggiColonna(isSeconda ? seconda : prima, posto);
        leggiColonna(isSeconda ? prima : seconda);
    };
    leggiCoppia(isColonnaImpostata({SCONTO, SCONTI}), SCONTI, SCONTO, u"151,18,R");
    const bool isIvati = PreferenzeStatiche::isPrezziIvati
                         && !isColonnaImpostata({PREZZO, PREZZOIVATO, PREZZOSCONTATO, PREZZOSCONTATOIVATO, PREZZOTOTALE,
                                                 PREZZOTOTALEIVATO});
    leggiCoppia(isIvati, PREZZO, PREZZOIVATO, u"135,16,R");
    leggiCoppia(isIvati, PREZZOSCONTATO, PREZZOSCONTATOIVATO, u"169,16,R");
    leggiCoppia(isIvati, PREZZOTOTALE, PREZZOTOTALEIVATO, u"185,20,R");

    for (const CampoRigaPDF &campo : CampoRigaPDF::getTutti())
        leggiColonna(campo.colonna);
}
