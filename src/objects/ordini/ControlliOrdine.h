#pragma once

#include "objects/ordini/Ordine.h"

/// Whether an order may be completed. Each check answers "" or what to tell the user, and the first refusal ends them.
class ControlliOrdine
{
public:
    ControlliOrdine(Ordine &ordine, bool isPerAnteprima);

    /// These settings oblige to nothing, whatever they say.
    void setObblighiSospesi(const QStringList &chiavi) { m_obblighiSospesi = chiavi; }
    QString getRifiuto();
    // One check alone
    QString controllaScorta();
    /// A number that another document has is replaced by the first free one.
    QString controllaNumeroLibero();
    /// What a document that is completed already may still lack: a customer who isn't blocked, the minimum order.
    /// One that has just been turned into another type tells what it was.
    QString controllaCompletato(const QString &tipoPrecedente = {});
    /// The warnings that come only once, and in spite of which a form took the order as it is stored.
    static Ordine::Avvisi getAvvisiAccettati(const Ordine &ordine);
    /// That was the refusal.
    bool isNumeroOccupato() const { return m_isNumeroOccupato; }

private:
    QString controllaTestata();
    QString controllaCliente();
    QString controllaRighe();
    QString controllaFuoriMagazzino();
    QString controllaMerce();
    QString controllaMinimoImponibile();
    QString controllaNumero();
    QString controllaPagamentoEFirme();
    QString controllaSede();
    QString controllaTesti();
    QString controllaCodiciObbligatori();
    QString controllaPezziEMargine();
    QString controllaAllegati();

    bool isNumeroDellAzienda() const;
    double getMinimoImponibile() const;
    bool isEsenteDalMinimo() const;
    bool isRichiesto(QStringView chiave) const;
    /// The same for a setting that may differ for the order's document type.
    bool isRichiestoDalTipo(QStringView chiave) const;

    Ordine &m_ordine;
    bool m_isAnteprima;
    QStringList m_obblighiSospesi;
    bool m_isNumeroOccupato = false;
    std::shared_ptr<Soggetto> m_cliente; ///< read by its check
};
