#pragma once

#include "control/aggiunta/RegoleQuantita.h"
#include "control/prezzi/CalcoloPrezzo.h"

#include <QSet>

#include <limits>

class ArticoloOrdinabile;
class ImageDescriptor;
class Listino;
class Ordine;

/// What order entry holds while an article is being ordered. Only the parts of `AggiuntaOrdine` know it.
struct Immissione
{
    /// Belongs to the current account.
    static Immissione &get();

    /// What was typed or pressed in each pack's row.
    using Parti = QHash<QStringList, RegoleQuantita::Quantita>;

    /// Each new article begins with a new one.
    struct Voce
    {
        using Unita = const ArticoloOrdinabile *;

        std::shared_ptr<ImageDescriptor> articolo;
        QHash<QString, std::shared_ptr<ImageDescriptor>> altreTessere; ///< by id, where its units are several articles
        ListaDi<ArticoloOrdinabile> unita; ///< what can be ordered, each once
        ListaDi<ArticoloOrdinabile> mostrate; ///< as screens show it: a row for each pack of each unit
        bool isConConfezioni = false; ///< packs can be chosen there
        ListaDi<ArticoloOrdinabile> intero; ///< the article itself, which is priced while it has no unit to pay for
        QHash<Unita, std::shared_ptr<RigaOrdine>> righe; ///< what the order holds of each
        Parti parti;
        std::shared_ptr<Listino> listino; ///< the one chosen for the article, else the order's
        QString listinoOrdine;

        // What the user has given, from which the prices follow
        QHash<Unita, Accordo> accordi;
        Accordo comune; ///< to the units that come later
        QString idComune; ///< the article whose own that is
        QSet<Unita> ritoccate; ///< whose lines don't have it yet
        QSet<Unita> forzate; ///< whose lines keep their price as a net one

        CalcoloPrezzo::Termini termini; ///< those shown for the article
        bool isNotaRifiutata = false; ///< a note without quantities is refused once

        /// It goes to one unit, or to all that it is for; what only one had goes too.
        void dai(const Accordo &accordo, Unita sola = nullptr);
        Accordo getAccordo(Unita riga) const;
        /// Not one of another article, of the same picture or group.
        bool isDellArticolo(Unita riga) const;
        /// The pack of its article, or the customer's own.
        double getStep(const ArticoloOrdinabile &una) const;
        /// The units that the catalogue still has: all but those that only the open order holds.
        ListaDi<ArticoloOrdinabile> getVendute() const;
        /// The units to pay for, or the article itself while there is none.
        ListaDi<ArticoloOrdinabile> getPagate() const;
        /// The unit whose price is shown: the first that is ordered, of all that are sold or of the article's own. None
        /// without one.
        std::shared_ptr<ArticoloOrdinabile> getPrima(bool isPropria = false) const;
        /// Whether a line keeps what came by its article's category or price list: a withdrawn one has neither left.
        static bool isRitirata(const RigaOrdine &riga, const ArticoloOrdinabile &unita);
        /// Whether its line keeps the price that it has.
        bool isPrezzoFermo(Unita riga) const;
        /// Each unit gets the price break of its own quantity.
        static bool isScaglioniPerUnita();
        /// So several that are ordered have no price in common that a discount could come off.
        bool isPrezziSeparati() const;
        /// The paid quantities of all units, or of those of one article.
        double getQuantita(const QString &idArticolo = {}) const;
        /// None where one has to choose a size or a pack. What a package brings along comes in its first pack.
        std::shared_ptr<ArticoloOrdinabile> getSola() const;
    };
    /// While it lives other articles may be made current; then the entry is back as it was.
    class Parentesi;

    Voce voce;
    std::shared_ptr<Ordine> ordine;
    Parti parti; ///< as they were confirmed in this order: whoever comes back to correct 12 bottles finds no two cases
    bool isPacchettoInCorso = false; ///< the current article is one that another has brought along
    QString codiceUltimoAvviso;
    double aliquotaCliente = std::numeric_limits<double>::quiet_NaN();
};

class Immissione::Parentesi
{
public:
    Parentesi() = default;
    ~Parentesi() { get() = std::move(m_prima); }
    Q_DISABLE_COPY_MOVE(Parentesi)

private:
    Immissione m_prima = get();
};
