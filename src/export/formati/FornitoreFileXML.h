#pragma once

#include "export/formati/FornitoreFileBase.h"

#include <QList>

class Visita;

/// Fills a company's own template. The template is fetched when it is first needed and kept; an export that waits for
/// it does not need this object.
class FornitoreFileXML : public FornitoreFileBase
{
public:
    explicit FornitoreFileXML(int indicePattern = 1) : m_indice(indicePattern) { }

    void setIndicePattern(int indice) { m_indice = indice; }
    bool isAsincrono() const override { return true; }
    QString getFormato() const override { return FornitoreFileBase::getFormato() + QString::number(m_indice); }

    void esporta(const std::shared_ptr<Ordine> &ordine, const QString &file) override;
    /// One file for all, whose document is their sum. They throw for an empty list.
    void esportaListaOrdini(const QList<std::shared_ptr<Ordine>> &ordini, const QString &file);
    void esportaListaVisite(const QList<std::shared_ptr<Visita>> &visite, const QString &file);

    /// Where the current account keeps the template of that name, fetched or not. Throws for what is no bare name.
    static QString getFileModello(const QString &nome);

protected:
    QString componiNome(const Ordine &ordine) override;
    void scrivi(const Ordine &ordine, const QString &file) override;

private:
    void fallisci(const Errore &errore) const;
    /// From the first of the addresses that has the template.
    void scarica(const std::shared_ptr<Ordine> &ordine, const QString &file, QStringList indirizzi) const;

    int m_indice;
    QString m_modello; ///< its file
    QList<std::shared_ptr<Ordine>> m_ordini;
    QList<std::shared_ptr<Visita>> m_visite;
};
