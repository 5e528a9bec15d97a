#pragma once

#include "objects/prezzi/Sconto.h"

/// Which of the discounts that an article could get go together. Functions of what they are given: the candidates are
/// never changed.
class SceltaSconti
{
public:
    /// The texts hold kinds of discount, one letter each.
    struct Criteri
    {
        QString codiceEscluso; ///< a rule whose note lists this customer code is dropped; "" for none
        QString incompatibili; ///< as in "FACQS,RS": the first kind of each entry drops the others
        QString modificabili; ///< a manual discount drops these
        QString esclusivi; ///< of these only the greatest stays
        QString compatibiliFisso; ///< these may stand beside a fixed rule
        QString ordinamento;
        double massimo = 100; ///< percentage
        bool isScarta001 = false;
    };

    /// The article's price tells which of two equal discounts is the cheaper one.
    static ListaDi<Sconto> scegli(ListaDi<Sconto> candidati, const Criteri &criteri, double prezzo = 0);
    /// The net price or the last price among the candidates, which leaves room for nothing else; else none.
    static std::shared_ptr<Sconto> getSolitario(const ListaDi<Sconto> &candidati);
    /// The normalised text without the terms that others in it exclude.
    static QString filtraTesto(const QString &sconti, const QString &incompatibili);

    /// The text with the maximum in place of its percentages, where together they exceed it.
    static QString limitaTesto(const QString &sconti, double massimo);

    /// The discount text that the rules give together.
    static QString getScontiStringa(const ListaDi<Sconto> &regole);
    /// The rule with the lowest price, those of single variants apart; none when no rule has a price.
    static std::shared_ptr<Sconto> getPrezzoManuale(const ListaDi<Sconto> &regole);
    static bool isScontoVarianti(const Sconto &regola);
    static QString getTipiScontiDaRimpiazzare() { return QStringLiteral("ABCFXQLSDU"); }

    /// A rule for the occasion.
    static std::shared_ptr<Sconto> crea(QStringView tipo, const QString &sconti, double prezzo = 0);
};
