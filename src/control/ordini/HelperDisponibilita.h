#pragma once

#include "control/ordini/RichiesteDisponibilita.h"
#include "database/DBObject.h"

#include <optional>

class ArticoloOrdinabile;
class ImageDescriptor;
class Ordine;
class RigaOrdine;

/// Answers how much of an article can be had: the stock that the document type names, less what orders hold that the
/// company does not know yet, where the settings ask for it. -1: stock is not managed.
class HelperDisponibilita : public RichiesteDisponibilita
{
public:
    // For the open order with what it had sold already, which is its own to take again, whatever has become of the
    // stock
    static double getDisponibilita(const ImageDescriptor &articolo, bool isPerOrdineAperto = false);
    static double getDisponibilita(const ArticoloOrdinabile &unita, bool isPerOrdineAperto = false);
    /// The traffic light: "green", "yellow", "red" or "purple".
    static QString getColore(const ImageDescriptor &articolo);
    static QString getColore(const ArticoloOrdinabile &unita);
    static bool isMostraDisponibilita();
    /// As stored; 0 for an article that is gone.
    static double getQuantitaDisponibile(const QString &idArticolo);
    /// The lines of the articles of which the order holds more than is stored.
    static ListaDi<RigaOrdine> getRigheIndisponibili(const Ordine *ordine);
    /// An article of which the open order asks for more than can be had, by its code and the values of its variant;
    /// none when there is enough.
    static std::optional<QString> getEsaurito(const Ordine &ordine);
    /// Whether a variant is counted by itself. Others, and those that are typed, share the article's stock with its
    /// free goods.
    static bool isScortaPropria(const ArticoloOrdinabile &unita);

    // What orders hold, read once and kept with the settings
    static double getQuantitaOrdinata(const QString &idArticolo);
    static double getQuantitaOrdinataVarianti(const ArticoloOrdinabile &unita);
    static void getOrdinati();
    /// Forgets the sums; from now on the orders count that share their stock with a document type.
    static void azzeraStimata(const QString &tipoDocumento = QStringLiteral("OR"));
    /// Forgets the sums and the reference prices.
    static void azzeraOrdinati();

    // By article code, read once and kept with the settings
    static double getPrezzoListino(const QString &codice); ///< in the reference list, 0 for none
    static double getAliquota(const QString &codice, double predefinita = 0);
};
