#pragma once

#include "control/ciclo/PonteGUI.h"

#include <QObject>

/// The controllers' way to our popups, toasts and screens.
class PonteGUISchermi : public QObject, public PonteGUI
{
    Q_OBJECT

public:
    /// A screen that can open the order form on the order in hand: the homes.
    struct ApreOrdine
    {
        virtual ~ApreOrdine() = default;
        virtual void apriOrdine() = 0;
    };

    /// None where no bridge, or another one, is installed.
    static PonteGUISchermi *getInstallato();

    void popupOk(QObject *vista, const QString &testo, int secondi = 0, const Seguito &seguito = {}) override;
    void popupSiNo(QObject *vista, const QString &testo, const RispostaSiNo &risposta) override;
    void popupBivio(QObject *vista, const QString &testo, const RispostaSiNo &risposta) override;
    void popUpInput(QObject *vista, const QString &domanda, const ProgressListenerPtr &listener) override;
    void mostraPopupSync(QObject *vista, const QString &testo) override;
    void toast(const QString &testo, int secondi = 0, QObject *vista = nullptr) override;

    void mostraViewOrdine(QObject *vista) override;
    void aggiornaPulsanteOrdine() override { Q_EMIT pulsanteOrdineSuperato(); }
    QString getActiveView() override;
    QWindow *getWindow(QObject *vista) override;

    void articoliSostituiti() override { Q_EMIT articoliChanged(); }

    void bloccaRotazione() override;
    void sbloccaRotazione() override;
    QString getRotazione() override;
    QString ruota() override;

Q_SIGNALS:
    void articoliChanged();
    /// The order has changed under the button that names it.
    void pulsanteOrdineSuperato();
};
