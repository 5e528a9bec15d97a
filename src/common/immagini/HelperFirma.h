#pragma once

#include "common/processi/ProgressListener.h"

#include <QImage>

/// What the signature files ask of an order.
class IOrdineFirmabile
{
public:
    virtual ~IOrdineFirmabile() = default;
    virtual QString getId() const = 0; ///< "0" while not stored
    virtual double getTotaleScontato() = 0;
    virtual void setFirmaBD(const QImage &firma, uint indice) = 0;
    /// Whether an order with this id is stored.
    virtual bool isOrdineEsistente(const QString &id) const = 0;
};

/// The signatures of orders: older ones are picture files, bound by their name to an order and to its total; the others
/// are Base64 texts. A picture reaches the listener's setDati as a QImage.
class HelperFirma
{
public:
    /// The path that the order's file has or would have, "" when it can't have one. Deletes its files for other totals.
    static QString getFileFirma(IOrdineFirmabile *ordine);
    static bool isFirmatoLegacy(IOrdineFirmabile *ordine);
    /// Without a listener the order takes the picture as its signature 1. Without a file setDati gets no value.
    static void caricaFirmaLegacy(const std::shared_ptr<IOrdineFirmabile> &ordine,
                                  const ProgressListenerPtr &listener = {});
    static void caricaFirmaStringAsincrono(const QString &testo, const ProgressListenerPtr &listener);
};
