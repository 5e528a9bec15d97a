#pragma once

#include <QList>
#include <QMap>
#include <QString>

/// The scripted orders of one company, for Collaudo.
struct ScenarioCollaudo
{
    struct Passo
    {
        const char *articolo;
        double quantita = 0; ///< pieces; fewer than none take some back
        double omaggio = 0;
        const char *sconto = "";
        double prezzo = 0; ///< a manual one
        // By the value of the first variant
        QMap<QString, double> varianti = {};
        QMap<QString, double> variantiOmaggio = {};
    };
    /// What is done to the order before it is saved and its total, with VAT, is checked.
    struct Tappa
    {
        double totale;
        QList<Passo> passi;
        const char *scontoDiTutte = nullptr;
    };
    struct Documento
    {
        const char *cliente;
        QList<Tappa> tappe; ///< each after the first opens the saved order again
    };

    QList<Documento> ordini; ///< numbered from 1
    QStringList spente = {}; ///< settings that are switched off first

    /// None for a company without one.
    static const ScenarioCollaudo *trova(const QString &idAzienda);
};
