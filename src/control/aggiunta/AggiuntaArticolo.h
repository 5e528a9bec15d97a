#pragma once

#include "database/DBObject.h"
#include "objects/ordini/TipoOmaggio.h"

#include <QStringList>

class ArticoloOrdinabile;
class ImageDescriptor;
class Ordine;

/// The article that is being ordered and its units: those of the catalogue, their packs, and variants made on demand.
class AggiuntaArticolo
{
public:
    CHIAVE_COME(VARIANTE1_TESTOLIBERO, "_"); ///< as an article's first variant: its variants are typed

    /// Begins anew with this article, from what the open order holds of it. The screen that orders one article
    /// names itself as `Definizioni::ORIGINE_ORDINA_ARTICOLO`.
    static void setImageDescriptorCorrente(const std::shared_ptr<ImageDescriptor> &articolo, QStringView origine = {});
    static std::shared_ptr<ImageDescriptor> getImageDescriptorCorrente();
    /// In the order in which they are shown, further packs included.
    static ListaDi<ArticoloOrdinabile> getArticoliOrdinabiliCorrenti();
    /// From 0; none out of range.
    static std::shared_ptr<ArticoloOrdinabile> getArticoloOrdinabile(qsizetype indice);
    /// The units that an article would have as the current one. For captions: the entry at work stays as it is, and
    /// so their prices hold only within the call.
    static void perOgniUnitaDi(const ImageDescriptor &articolo,
                               const std::function<void(const ArticoloOrdinabile &)> &funzione);
    /// Whether some of them have a price of their own.
    static bool isPrezziPerUnita(const ImageDescriptor &articolo);
    /// What each of them costs: as it is ordered, or as its first press would order it.
    static QList<double> getPrezziUnita(const ImageDescriptor &articolo);
    /// Forgets the order that the entry holds, whichever is given.
    static void setOrdineCorrente(const std::shared_ptr<Ordine> &ordine);
    static void avvisaModificato(const std::shared_ptr<ImageDescriptor> &) { }

    // Variants on demand
    /// The values that a level from 1 to 6 offers.
    static QStringList getVariantiPossibiliUno(const ImageDescriptor &articolo, int livello);
    static bool isVarianteTestoLibero(const ImageDescriptor &articolo);
    /// Adds one step to the unit that begins with these values. Answers the unit only when it had to be made.
    static std::shared_ptr<ArticoloOrdinabile> aggiungiVariante(const QStringList &valori);
    /// The same for the unit of free goods, where they are a variant of their own.
    static std::shared_ptr<ArticoloOrdinabile> aggiungiOmaggio();

    // What a screen begins with
    /// The article's notice; "" when it has none, or was the last one to give its own.
    static QString getAvviso();
    static QString getNota();
    static std::optional<TipoOmaggio> getTipoOmaggio();
};
