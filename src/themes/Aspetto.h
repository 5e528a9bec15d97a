#pragma once

#include "themes/ZelvoTheme.h"

#include <span>

/// A colour in the theme's table: 0xRRGGBB, or one of the theme's own colours, which may change.
enum Tinta : quint32 {
    BIANCO = 0xFFFFFF,
    NESSUNA = 0x1000000,
    PRIMO,
    PRIMO_PREMUTO,
    PRIMO_CHIARO,
    PRIMO_VISIBILE, ///< the first colour, where that can be seen on white
    SU_PRIMO, ///< white, where that reads well on the first colour
    TESTO,
    TESTO_SCURO,
    ERRORE,
    TESTO_ROSSO, ///< the same, dark enough to be read
    SPENTO,
    COME_A_RIPOSO,
};

/// One row of the theme's table: what a control looks like under one style name. What a row leaves out stays as here.
struct RigaTema
{
    ZelvoTheme::Controllo controllo;
    ZelvoTheme::Stile stile = ZelvoTheme::PREDEFINITO;

    // The skin: a picture of the theme, or a plain rectangle when only a colour is given
    Chiave figura = u"";
    Chiave figuraPremuta = u"";
    Chiave figuraScelta = u"";
    quint32 riposo = NESSUNA;
    quint32 premuto = COME_A_RIPOSO;
    quint32 fuoco = COME_A_RIPOSO;
    quint32 errore = COME_A_RIPOSO;
    quint32 spento = COME_A_RIPOSO;
    quint32 scelto = COME_A_RIPOSO;
    double opacita = 1;
    double riduzione = 1; ///< the control's scale while it is pressed

    // The text
    int carattere = 3; ///< the class of its size, 5 to 2
    bool isGrassetto = false;
    quint32 testo = TESTO;
    quint32 testoScelto = TESTO;
    int allineamento = Qt::AlignHCenter;

    // The measures; 0 leaves them to the control
    int margine = 0;
    int margineLati = 0;
    int spazio = 0;
    int larghezza = 0;
    int altezza = 0;
    int icona = 0;
    int rientro = 0; ///< above and below its skin it still takes a touch
};

std::span<const RigaTema> getTabellaAspetti();

/// The look of a control, as its page sees it. Its colours follow the theme.
class Aspetto : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("asked of ZelvoTheme.aspetto")
    Q_PROPERTY(QString figura READ getFigura CONSTANT)
    Q_PROPERTY(QString figuraPremuta READ getFiguraPremuta CONSTANT)
    Q_PROPERTY(QString figuraScelta READ getFiguraScelta CONSTANT)
    Q_PROPERTY(QColor riposo READ getRiposo NOTIFY coloriChanged)
    Q_PROPERTY(QColor premuto READ getPremuto NOTIFY coloriChanged)
    Q_PROPERTY(QColor fuoco READ getFuoco NOTIFY coloriChanged)
    Q_PROPERTY(QColor errore READ getErrore NOTIFY coloriChanged)
    Q_PROPERTY(QColor spento READ getSpento NOTIFY coloriChanged)
    Q_PROPERTY(QColor scelto READ getScelto NOTIFY coloriChanged)
    Q_PROPERTY(double opacita READ getOpacita CONSTANT)
    Q_PROPERTY(double riduzione READ getRiduzione CONSTANT)
    Q_PROPERTY(int carattere READ getCarattere CONSTANT)
    Q_PROPERTY(bool isGrassetto READ isGrassetto CONSTANT)
    Q_PROPERTY(QColor testo READ getTesto NOTIFY coloriChanged)
    Q_PROPERTY(QColor testoScelto READ getTestoScelto NOTIFY coloriChanged)
    Q_PROPERTY(int allineamento READ getAllineamento CONSTANT)
    Q_PROPERTY(int margine READ getMargine CONSTANT)
    Q_PROPERTY(int margineLati READ getMargineLati CONSTANT)
    Q_PROPERTY(int spazio READ getSpazio CONSTANT)
    Q_PROPERTY(int larghezza READ getLarghezza CONSTANT)
    Q_PROPERTY(int altezza READ getAltezza CONSTANT)
    Q_PROPERTY(int icona READ getIcona CONSTANT)
    Q_PROPERTY(int rientro READ getRientro CONSTANT)

public:
    Aspetto(const RigaTema &riga, ZelvoTheme *tema);

    QString getFigura() const { return m_riga.figura; }
    QString getFiguraPremuta() const { return m_riga.figuraPremuta.isEmpty() ? m_riga.figura : m_riga.figuraPremuta; }
    QString getFiguraScelta() const { return m_riga.figuraScelta.isEmpty() ? m_riga.figura : m_riga.figuraScelta; }
    QColor getRiposo() const { return colore(m_riga.riposo); }
    QColor getPremuto() const { return colore(m_riga.premuto); }
    QColor getFuoco() const { return colore(m_riga.fuoco); }
    QColor getErrore() const { return colore(m_riga.errore); }
    QColor getSpento() const { return colore(m_riga.spento); }
    QColor getScelto() const { return colore(m_riga.scelto); }
    double getOpacita() const { return m_riga.opacita; }
    double getRiduzione() const { return m_riga.riduzione; }
    int getCarattere() const { return m_tema.getFontSize(m_riga.carattere); }
    bool isGrassetto() const { return m_riga.isGrassetto; }
    QColor getTesto() const { return colore(m_riga.testo); }
    QColor getTestoScelto() const { return colore(m_riga.testoScelto); }
    int getAllineamento() const { return m_riga.allineamento; }
    int getMargine() const { return m_riga.margine; }
    int getMargineLati() const { return m_riga.margineLati ? m_riga.margineLati : m_riga.margine; }
    int getSpazio() const { return m_riga.spazio; }
    int getLarghezza() const { return m_riga.larghezza; }
    int getAltezza() const { return m_riga.altezza; }
    int getIcona() const { return m_riga.icona; }
    int getRientro() const { return m_riga.rientro; }

Q_SIGNALS:
    void coloriChanged();

private:
    QColor colore(quint32 tinta) const;

    const RigaTema &m_riga;
    const ZelvoTheme &m_tema;
};
