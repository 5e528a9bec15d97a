#pragma once

#include "views/Motore.h"

#include <memory>

class OperazioniPianificate;

/// The start of the application: it prepares the screen and the pictures, then opens the window, whose splash screen
/// starts the rest.
class BootstrapCatalogo
{
public:
    virtual ~BootstrapCatalogo() = default;

    /// The window with the splash screen. A product may have its own.
    virtual QUrl getSplashScreen() const;
    /// Opens the window, once.
    void complete();

protected:
    /// The lifecycle object must live before anything else asks for it.
    explicit BootstrapCatalogo(OperazioniPianificate &ciclo);

private:
    Motore m_motore;
    bool m_initialized = false;
};

/// The start of this product.
class BootstrapApp : public BootstrapCatalogo
{
public:
    BootstrapApp();
};
