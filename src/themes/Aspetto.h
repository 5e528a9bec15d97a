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

/// The control, and the style name under which a page asks for the look.
struct NomeTema
{
    ZelvoTheme::Controllo controllo;
    ZelvoTheme::Stile stile = ZelvoTheme::PREDEFINITO;
};

/// A picture of the theme, or a plain rectangle when only a colour is given.
struct PelleTema
{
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
};

struct TestoTema
{
    int carattere = 3; ///< the class of its size, 5 to 2
    bool isGrassetto = false;
    quint32 testo = TESTO;
    quint32 testoScelto = TESTO;
    int allineamento = Qt::AlignHCenter;
};

/// 0 leaves a measure to the control.
struct MisureTema
{
    int margine = 0;
    int margineLati = 0;
    int spazio = 0;
    int larghezza = 0;
    int altezza = 0;
    int icona = 0;
    int rientro = 0; ///< above and below its skin it still takes a touch
};

/// One row of the theme's table: what a control looks like under one style name. What a row leaves out stays as above.
struct RigaTema : NomeTema, PelleTema, TestoTema, MisureTema
{
    constexpr RigaTema(const NomeTema &nome, const PelleTema &pelle = {}, const TestoTema &scritta = {},
                       const MisureTema &misure = {})
        : NomeTema(nome), PelleTema(pelle), TestoTema(scritta), MisureTema(misure)
    { }
};

std::span<const RigaTema> getTabellaAspetti();

/// The look of a control, as its page sees it. Its colours follow the theme.
class Aspetto : public QObject, private RigaTema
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
    Q_PROPERTY(double opacita MEMBER opacita CONSTANT)
    Q_PROPERTY(double riduzione MEMBER riduzione CONSTANT)
    Q_PROPERTY(int carattere READ getCarattere CONSTANT)
    Q_PROPERTY(bool isGrassetto MEMBER isGrassetto CONSTANT)
    Q_PROPERTY(QColor testo READ getTesto NOTIFY coloriChanged)
    Q_PROPERTY(QColor testoScelto READ getTestoScelto NOTIFY coloriChanged)
    Q_PROPERTY(int allineamento MEMBER allineamento CONSTANT)
    Q_PROPERTY(int margine MEMBER margine CONSTANT)
    Q_PROPERTY(int margineLati READ getMargineLati CONSTANT)
    Q_PROPERTY(int spazio MEMBER spazio CONSTANT)
    Q_PROPERTY(int larghezza MEMBER larghezza CONSTANT)
    Q_PROPERTY(int altezza MEMBER altezza CONSTANT)
    Q_PROPERTY(int icona MEMBER icona CONSTANT)
    Q_PROPERTY(int rientro MEMBER rientro CONSTANT)

public:
    Aspetto(const RigaTema &riga, ZelvoTheme *tema);

    QString getFigura() const { return figura; }
    QString getFiguraPremuta() const { return figuraPremuta.isEmpty() ? figura : figuraPremuta; }
    QString getFiguraScelta() const { return figuraScelta.isEmpty() ? figura : figuraScelta; }
    QColor getRiposo() const { return colore(riposo); }
    QColor getPremuto() const { return colore(premuto); }
    QColor getFuoco() const { return colore(fuoco); }
    QColor getErrore() const { return colore(errore); }
    QColor getSpento() const { return colore(spento); }
    QColor getScelto() const { return colore(scelto); }
    int getCarattere() const { return m_tema.getFontSize(carattere); }
    QColor getTesto() const { return colore(testo); }
    QColor getTestoScelto() const { return colore(testoScelto); }
    int getMargineLati() const { return margineLati ? margineLati : margine; }

Q_SIGNALS:
    void coloriChanged();

private:
    QColor colore(quint32 tinta) const;

    const ZelvoTheme &m_tema;
};
