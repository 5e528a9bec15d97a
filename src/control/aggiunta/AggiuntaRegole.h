#pragma once

#include "control/prezzi/CalcoloPrezzo.h"

class ArticoloOrdinabile;
class ImageDescriptor;

/// The price of the article that is being ordered. It fetches what `CalcoloPrezzo` needs: what was given, the rules of
/// the customer, and the settings.
class AggiuntaRegole
{
public:
    /// As the open order's lines of the article have it; by the rules when there are none.
    static void calcolaScontoIniziale();
    static void calcolaScontoInizialeIgnoraRighe();
    static void cambiataQuantitaArticoli(ArticoloOrdinabile &unita);
    static void mostraTermini();
    /// Of a unit's article. Those that share a picture, and the components of a group, each have their own rules.
    static std::shared_ptr<ImageDescriptor> getTessera(const ArticoloOrdinabile &unita);
    /// Of a unit that is being ordered: those of its line, while that stays as it is. None for any other unit.
    static std::optional<CalcoloPrezzo::Termini> getTermini(const ArticoloOrdinabile &unita);

    /// What the unit's line is charged at the quantities that are entered.
    static CalcoloPrezzo::Termini prezza(const ArticoloOrdinabile &unita);
    /// What it would be charged if nothing had been given but a price list.
    static CalcoloPrezzo::Termini getDaSole(const ArticoloOrdinabile &unita, Accordo accordo = {});
    /// What the user has given the unit, as its line keeps it.
    static Accordo getAccordo(const ArticoloOrdinabile &unita);
    /// Whatever was given before a quantity counts as given at those that are entered now.
    static void chiudiAttese();
    /// With the quantity at which it is given to this unit, and what the rules alone give there.
    static Accordo misura(const ArticoloOrdinabile &unita, Accordo accordo);
    /// The same as far as it is allowed.
    static Accordo accetta(const ArticoloOrdinabile &unita, const Accordo &accordo);
};
