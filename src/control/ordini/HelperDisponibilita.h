#pragma once

#include <QString>

class ArticoloOrdinabile;
class ImageDescriptor;

/// Answers how much of an article can be had: the stock that the document type names, less what orders hold that the
/// company does not know yet, where the settings ask for it. -1: stock is not managed.
class HelperDisponibilita
{
public:
    static double getDisponibilita(const ImageDescriptor &articolo);
    static double getDisponibilita(const ArticoloOrdinabile &unita);

    // What orders hold, read once and kept with the settings
    static double getQuantitaOrdinata(const QString &idArticolo);
    static double getQuantitaOrdinataVarianti(const ArticoloOrdinabile &unita);
    /// Forgets the sums; from now on the orders count that share their stock with a document type.
    static void azzeraStimata(const QString &tipoDocumento = QStringLiteral("OR"));

private:
    static void getOrdinati();

    static inline QString s_tipoDocumento; ///< none: every type counts
};
