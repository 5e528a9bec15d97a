#pragma once

#include "common/preferenze/Chiave.h"
#include "themes/AtlanteFigure.h"
#include "themes/PerPagine.h"

#include <QColor>

#include <memory>

class Aspetto;

/// The look of the whole application: its colours and sizes, and for every kind of control the looks that a page can
/// name. Colours follow at once when they change, also on screens that are already open.
class ZelvoTheme : public QObject, public PerPagine<ZelvoTheme>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QColor firstColor READ getFirstColor NOTIFY coloriChanged)
    Q_PROPERTY(QColor firstColorDown READ getFirstColorDown NOTIFY coloriChanged)
    Q_PROPERTY(QColor backgroundColor READ getBackgroundColor NOTIFY coloriChanged)
    Q_PROPERTY(QColor backgroundColorDown READ getBackgroundColorDown NOTIFY coloriChanged)
    Q_PROPERTY(QColor textColor READ getTextColor CONSTANT)
    Q_PROPERTY(QColor errorColor READ getErrorColor CONSTANT)
    Q_PROPERTY(QColor errorTextColor READ getErrorTextColor CONSTANT) ///< the same, dark enough to be read
    Q_PROPERTY(QColor disabledColor READ getDisabledColor CONSTANT)
    Q_PROPERTY(QColor textOnFirstColor READ getTextOnFirstColor NOTIFY coloriChanged)
    Q_PROPERTY(QColor firstColorLight READ getFirstColorLight NOTIFY coloriChanged) ///< behind what is chosen
    Q_PROPERTY(QColor strongTextColor READ getStrongTextColor CONSTANT) ///< names and values
    Q_PROPERTY(QColor faintColor READ getFaintColor CONSTANT) ///< pictures and marks that stay in the background
    Q_PROPERTY(QColor cardColor READ getCardColor CONSTANT)
    Q_PROPERTY(QColor lineColor READ getLineColor CONSTANT)
    Q_PROPERTY(QColor successColor READ getSuccessColor CONSTANT)
    Q_PROPERTY(QColor warningColor READ getWarningColor CONSTANT)
    /// 0 while every text reads well on cards and on the background; else a number that changes with the colours.
    Q_PROPERTY(int contrasto READ getContrasto NOTIFY coloriChanged)
    Q_PROPERTY(int fontSize5 READ getFontSize5 CONSTANT)
    Q_PROPERTY(int fontSize4 READ getFontSize4 CONSTANT)
    Q_PROPERTY(int fontSize3 READ getFontSize3 CONSTANT)
    Q_PROPERTY(int fontSize2 READ getFontSize2 CONSTANT)
    Q_PROPERTY(int actionbarHeight READ getActionbarHeight CONSTANT)
    Q_PROPERTY(int actionBarButtonSize READ getActionBarButtonSize CONSTANT)

public:
    /// The names by which a page chooses a look. The same name may mean different looks for different controls.
    enum Stile {
        PREDEFINITO, ///< the look that a control has when its page names none
        TEXT_LABEL_1,
        TEXT_LABEL_1_JUSTIFIED,
        TEXT_LABEL_2,
        TEXT_LABEL_2_JUSTIFIED,
        FIRST_COLOR_LABEL,
        TEXT_HEADER_1,
        TEXT_HEADER_2,
        HEADER_FIRST_COLOR = FIRST_COLOR_LABEL,
        HEADER_TRANSPARENT = TEXT_HEADER_2 + 1,
        TOGGLE_BUTTON, ///< no control has a look of this name
        ROUND_BIG_BUTTON,
        ROUND_BIG_CORNER_BUTTON,
        CORNER_BIG_BUTTON,
        ROUND_SMALL_BUTTON,
        FLOATING_ACTION_BUTTON,
        FLAT_BUTTON,
        TRANSPARENT_BUTTON,
        LONG_ROUND_BUTTON,
        LONG_ROUND_BUTTON_SECONDARY,
        ROUND_CORNER_BUTTON,
        RECTANGULAR_BUTTON,
        RAISED_SQUARE_BUTTON,
        TEXT_INPUT_ROUND,
        TEXT_INPUT_AREA,
        BLANK_TEXT_INPUT_AREA,
        BLANK_TEXT_INPUT,
        GREY_TEXT_INPUT,
        LONG_TEXT_AREA,
        BLANK_ITEM_RENDERER,
        ITEM_RENDERER_SELECTABLE,
        ITEM_RENDERER_LINE,
        LAYOUTGROUP_WHITE,
        LAYOUTGROUP_CARD_TOP,
        LAYOUTGROUP_CARD_BOTTOM,
        LAYOUTGROUP_TOAST,
        LAYOUTGROUP_POPUP,
        LAYOUTGROUP_GREY_RECT,
        LAYOUTGROUP_TOOLBAR,
        LAYOUTGROUP_ITEMRENDERER_WHITE,
        LAYOUTGROUP_ITEMRENDERER_WHITE_SELECTABLE,
        LAYOUTGROUP_ITEMRENDERER_WHITE_ROUND,
        SCROLLCONTAINER_WHITE,
        DATE_TIME_SPINNER_WHITE,
        WHITE_SPINNER_LIST = DATE_TIME_SPINNER_WHITE, ///< a picker and its wheels look alike

        // The pieces of lists and forms
        TESTO_FORTE, ///< a name or a value
        TESTO_TITOLO, ///< of a popup, or a total
        TESTO_VETRINA, ///< the name and the price of an article that has a page to itself
        TESTO_DIDASCALIA, ///< a caption, a second line
        TESTO_GRUPPO, ///< above a group of fields or rows
        TESTO_ERRORE,
        BOTTONE_PRIMARIO,
        BOTTONE_SECONDARIO,
        BOTTONE_PERICOLO, ///< it deletes or replaces what the user has
        BOTTONE_FILTRO,
        BOTTONE_TASTO, ///< of a keypad
        RIGA_ELENCO,
        CAMPO_MODULO,
        CAMPO_LETTURA, ///< a field that can't be changed
    };
    Q_ENUM(Stile)

    /// The kinds of controls, and the parts of controls, that the theme gives a look.
    enum Controllo {
        Etichetta,
        Intestazione,
        Bottone,
        CampoTesto,
        RigaLista,
        Gruppo,
        Casella,
        Scelta,
        Avanzamento,
        Cursore,
        CursoreMedia,
        BottoneMedia,
        Interruttore,
        Scheda,
        Contatore,
        ContatorePiu,
        ContatoreMeno,
        Ruota,
        Fumetto,
        IndicatorePagine,
        TestataGruppo,
    };
    Q_ENUM(Controllo)

    /// What darkens the screen below a popup.
    enum Velo { VELO_LEGGERO, VELO_MESSAGGIO, VELO_SCURO, VELO_FITTO };
    Q_ENUM(Velo)

    static constexpr quint32 WHITE = 0xFFFFFF;
    static constexpr quint32 NEAR_BLACK = 0x16181B;
    static constexpr quint32 LIGHT_GREY = 0xCECECE;
    static constexpr quint32 DARKENER = 0xEDEDED; ///< lowers every channel by 19
    static constexpr int FONT_SIZE_5 = 50;
    static constexpr int FONT_SIZE_4 = 35;
    static constexpr int FONT_SIZE_3 = 24;
    static constexpr int FONT_SIZE_2 = 20;
    static constexpr int PADDING_1 = 5;
    static constexpr int PADDING_2 = 10;
    CHIAVE_COME(FONT_NAME, "latoregular");

    /// Texts are larger on a big screen than on a phone.
    explicit ZelvoTheme(bool isSchermoGrande);
    /// The theme of this run, made for this device unless another one was set before.
    static ZelvoTheme &getInstance();
    static void setInstance(std::unique_ptr<ZelvoTheme> istanza);

    /// The look of a control under a style name; a name that means nothing to it gives its default look.
    Q_INVOKABLE Aspetto *aspetto(ZelvoTheme::Controllo controllo, ZelvoTheme::Stile stile = PREDEFINITO) const;

    /// A text's colour on a surface: its own, or below a contrast of 3:1 white or near-black, whichever reads better.
    static quint32 getLeggibile(quint32 testo, quint32 fondo);
    /// The colour of a text on a surface that is filled with any colour.
    Q_INVOKABLE QColor testoSu(const QColor &fondo) const { return getLeggibile(WHITE, fondo.rgb()); }
    /// One of the theme's text colours, readable where the item lies: on the "fondo" of the nearest item around it that
    /// has one, else on white. Any other colour stays as it is.
    Q_INVOKABLE QColor leggibile(const QColor &colore, QObject *voce) const;
    Q_INVOKABLE QColor velo(ZelvoTheme::Velo velo) const;
    /// The key of what a screen reader says for a button that shows only this icon; "" for an icon of many meanings.
    Q_INVOKABLE QString didascalia(const QString &icona) const;

    /// The pictures of the controls.
    const AtlanteFigure &getAtlante() const { return m_atlante; }

    quint32 getFirstColor() const { return m_primo; }
    quint32 getFirstColorDown() const { return m_primoPremuto; }
    quint32 getBackgroundColor() const { return m_sfondo; }
    quint32 getBackgroundColorDown() const;
    quint32 getTextColor() const { return 0x666666; }
    quint32 getErrorColor() const { return 0xFF0000; }
    quint32 getErrorTextColor() const { return 0xD50000; }
    quint32 getDisabledColor() const { return 0xAAAAAA; }
    quint32 getTextOnFirstColor() const { return getLeggibile(WHITE, m_primo); }
    quint32 getFirstColorLight() const;
    quint32 getStrongTextColor() const { return 0x24292F; }
    quint32 getFaintColor() const { return 0x9AA3AD; }
    quint32 getCardColor() const { return WHITE; }
    quint32 getLineColor() const { return 0xE3E6EA; }
    quint32 getSuccessColor() const { return 0x1E8449; }
    quint32 getWarningColor() const { return 0xB26A00; }
    int getContrasto() const { return m_contrasto; }
    void setFirstColor(quint32 colore);
    void setBackgroundColor(quint32 colore);
    /// Takes the colours of the current account.
    void ricarica();

    /// The second colour takes the place of the first, and back.
    void switchColors();
    void switchToFirstColor();
    void switchToSecondColor();
    bool isFirstColor() const { return m_isPrimo; }

    /// The size of texts of class 5 (titles) to 2 (captions).
    int getFontSize(int classe) const;
    int getFontSize5() const { return getFontSize(5); }
    int getFontSize4() const { return getFontSize(4); }
    int getFontSize3() const { return getFontSize(3); }
    int getFontSize2() const { return getFontSize(2); }
    int getActionbarHeight() const { return 50; }
    int getActionBarButtonSize() const { return 40; }

Q_SIGNALS:
    void coloriChanged();

private:
    QList<quint32> getInchiostri() const;
    void annunciaColori();

    quint32 m_primo = 0x0072DD;
    quint32 m_primoPremuto;
    quint32 m_secondo = 0x000000;
    quint32 m_secondoPremuto = 0x000000;
    quint32 m_sfondo = 0xF3F3F3;
    bool m_isPrimo = true;
    int m_contrasto = 0;
    double m_divisore;
    AtlanteFigure m_atlante;
    QHash<QPair<Controllo, Stile>, Aspetto *> m_aspetti;
};
