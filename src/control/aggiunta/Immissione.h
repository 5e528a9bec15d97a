#pragma once

#include "database/DBObject.h"

#include <QSet>
#include <QStringList>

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

    /// Each new article begins with a new one.
    struct Voce
    {
        std::shared_ptr<ImageDescriptor> articolo;
        ListaDi<ArticoloOrdinabile> unita;
        QSet<const ArticoloOrdinabile *> conPrezzoProprio; ///< by the catalogue; a price break only lends one
        double quantitaIniziale = 0; ///< what the order held of the article
        std::optional<double> quantitaPrezzata; ///< for which the discounts were chosen since
        std::shared_ptr<Listino> listino;
        double prezzoScelto = 0; ///< that of a list which was chosen for the article; 0: the order's list holds
        double prezzoListino = 0;
        bool isPrezzoDiUna = false; ///< the list price is one unit's own, and says nothing of the others
        double prezzoManuale = std::numeric_limits<double>::quiet_NaN();
        double prezzoScontato = 0;
        QString sconti = QStringLiteral("");
        QString dettaglioSconti; ///< the note of the last rule applied
        bool isNetto = false; ///< the lines take the manual price, without discounts
        bool isRitoccata = false; ///< the user has given terms that the lines don't have yet; they hold for all
        QHash<const ArticoloOrdinabile *, QString> scontiDiUna; ///< typed for one unit, in place of the article's
        bool isManualeTolto = false; ///< a manual discount or a cap has gone that the lines still have
        bool isNotaRifiutata = false; ///< a note without quantities is refused once

        /// The user has given the article other terms.
        void ritocca();
        /// Keeps only the terms that go together; the price is net when the text says so.
        void setSconti(const QString &testo);
        void setTermini(QStringView tipo, const QString &valori);
        void setPrezzoListino(double prezzo, bool isDiUna = false);
        void setPrezzi(double prezzo) { setPrezzoListino(prezzoManuale = prezzoScontato = prezzo); }
        /// What a unit costs before any rule.
        double getPrezzoBase(const ArticoloOrdinabile &riga) const;
        void ricordaPrezziPropri();
        /// It has no price, where another unit has one: its line is net by force, and tells nothing of theirs.
        bool isSenzaPrezzo(const ArticoloOrdinabile &riga) const;
        /// What it costs, if anything, is no price for the others.
        bool isPrezzoSoloSuo(const ArticoloOrdinabile &riga) const;
        double getListinoScontato() const;
        /// The discounts without the order-wide one, which each recalculation gives anew.
        QString getScontiPropri() const;
        /// The manual price as a line's net one, on which the order-wide discount is still to come.
        double getPrezzoNetto() const;
        /// The price breaks of the article's only unit are its own, and show in its price and discounts.
        bool isUnitaSola() const;
        /// The article has several units, and each gets the price break of its own quantity.
        bool isScaglioniPerUnita() const;
        /// The paid quantities of all units, each counted once.
        double getQuantita() const;
        /// The rows that are packs of the same unit, this one included.
        QList<ArticoloOrdinabile *> getConfezioni(ArticoloOrdinabile &riga) const;
    };
    /// The other lines whose quantity discounts depend on the article's quantity.
    struct Gruppo
    {
        std::shared_ptr<ImageDescriptor> articolo; ///< whose change they follow
        QStringList codici;
        double quantita = 0; ///< of the whole group
        double variazione = 0; ///< by which the article has changed it
    };
    /// How far the step rule has come through the units of an article.
    struct Minimo
    {
        QString codice;
        qint32 totale = 0;
        bool isErrato = false;
    };
    /// While it lives other articles may be made current; then the entry is back as it was.
    class Parentesi;

    Voce voce;
    std::shared_ptr<Ordine> ordine;
    std::optional<Gruppo> gruppo;
    Minimo minimo;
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
