#pragma once

#include "common/processi/ProgressListener.h"

#include <QObject>

class QWindow;

/// The controllers' way to the screens. The screens install theirs at start; this base can only say that it is none.
/// A view is the screen from which a call comes.
class PonteGUI
{
public:
    using Seguito = std::function<void()>;
    using RispostaSiNo = std::function<void(bool si)>;

    virtual ~PonteGUI() = default;
    /// Throws while no bridge is installed.
    static PonteGUI &getInstance();
    static bool isInstallato();
    static void setInstance(std::shared_ptr<PonteGUI> istanza);

    // Popups open at once and answer later.
    /// OK stays disabled for some seconds; its press calls what follows, if anything does.
    virtual void popupOk(QObject *vista, const QString &testo, int secondi = 0, const Seguito &seguito = {});
    virtual void popupSiNo(QObject *vista, const QString &testo, const RispostaSiNo &risposta);
    /// The same for a question that only its buttons may answer: the back key is no "no".
    virtual void popupBivio(QObject *vista, const QString &testo, const RispostaSiNo &risposta);
    /// The listener's setDati gets the typed text as a QString; cancelled, it hears nothing.
    virtual void popUpInput(QObject *vista, const QString &domanda, const ProgressListenerPtr &listener);
    virtual void mostraPopupSync(QObject *vista, const QString &testo);
    /// 0 seconds: as long as toasts usually last.
    virtual void toast(const QString &, int secondi = 0, QObject *vista = nullptr);

    virtual void mostraViewOrdine(QObject *vista);
    virtual void aggiornaPulsanteOrdine();
    /// The identifier of the screen that is shown, "" without one. Never throws.
    virtual QString getActiveView() { return QStringLiteral(""); }
    /// The desktop window of a screen, or none.
    virtual QWindow *getWindow(QObject *vista);

    /// The catalogue has another list: Articoli::getArticoli.
    virtual void articoliSostituiti() { }

    // The orientation, as the platform calls it
    virtual void bloccaRotazione() { }
    virtual void sbloccaRotazione() { }
    virtual QString getRotazione() { return QStringLiteral(""); }
    /// Chooses the next orientation for the following starts and returns it.
    virtual QString ruota() { return QStringLiteral(""); }
};
