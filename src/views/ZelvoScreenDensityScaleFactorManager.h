#pragma once

#include <QSize>
#include <QStringList>

#include <memory>
#include <optional>

/// Decides how many pixels a point of the interface takes on a phone or tablet, so that controls have about the same
/// size on every screen, with the size that the user chose on top. Desktops scale by themselves.
class ZelvoScreenDensityScaleFactorManager
{
public:
    /// What the screen says of itself.
    struct Schermo
    {
        enum Tipo { Desktop, Android, Ios } tipo = Desktop;
        int dpi = 0;
        QSize nativo; ///< in pixels
    };

    explicit ZelvoScreenDensityScaleFactorManager(const Schermo &schermo);
    /// The one of this run, or none before the start.
    static ZelvoScreenDensityScaleFactorManager *getInstance() { return s_istanza.get(); }
    /// Scales every window of this run. Before the first one.
    static void avvia();

    double getScala() const { return m_scala; }
    /// The room that the screens leave free above them, in points.
    int getTopPadding() const;
    /// Scale, density as the interface sees it and as the system does, the density used, the size step, and the
    /// screen's width and height.
    QStringList info() const;

private:
    int getVariazione();

    static inline std::unique_ptr<ZelvoScreenDensityScaleFactorManager> s_istanza;

    Schermo m_schermo;
    int m_densita = 0;
    int m_variazione = 0;
    double m_scala = 1;
};
