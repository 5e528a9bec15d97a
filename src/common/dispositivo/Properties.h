#pragma once

#include <QSizeF>
#include <QString>

#include <functional>
#include <limits>
#include <memory>

/// Facts of the device. A replacement may answer what the base can't.
class Properties
{
public:
    virtual ~Properties() = default;
    static std::shared_ptr<Properties> getInstance();
    static void setInstance(std::shared_ptr<Properties> istanza);

    /// The one source of the system's description; tests and ports replace it.
    static std::function<QString()> testoSistema;

    bool isAndroid();
    bool isIos();
    bool isWindows();
    QString getPiattaforma();
    QString getOs() const { return m_os; }

    bool isTablet();
    double getInches() const { return m_pollici; }
    bool getTabletChecked() const { return m_tabletVerificato; }
    void setTabletChecked(bool verificato) { m_tabletVerificato = verificato; }
    int getNotch() { return isNotchIos() ? 30 : 0; }
    bool isNotchIos();
    bool isPortrait();
    double getMinResolution() const { return m_risoluzioneMinima; }
    void setMinResolution(double risoluzione) { m_risoluzioneMinima = risoluzione; }

    virtual void aggiornaRisoluzione() { }
    virtual double getScaleFactor() const { nonImplementato(); }
    virtual void setHorizontalHeight(int /*altezza*/) { nonImplementato(); }
    virtual void checkProperties() { nonImplementato(); }
    virtual QString getDpiClass() const { nonImplementato(); }
    virtual double getDpi() const { nonImplementato(); }
    virtual double getStageWidth() const { nonImplementato(); }
    virtual double getStageHeight() const { nonImplementato(); }

    int horizontalHeight = 0;

protected:
    /// The screen in pixels and its dots per inch.
    struct Schermo
    {
        QSizeF pixel;
        double dpi = 96;
    };
    virtual Schermo getSchermo() const;

private:
    [[noreturn]] static void nonImplementato();
    QString leggiSistema();

    QString m_os;
    bool m_tabletVerificato = false;
    bool m_tablet = false;
    double m_pollici = std::numeric_limits<double>::quiet_NaN();
    double m_risoluzioneMinima = std::numeric_limits<double>::quiet_NaN();
};
