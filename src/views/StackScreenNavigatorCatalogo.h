#pragma once

#include "themes/PerPagine.h"
#include "views/Schermate.h"

#include <QColor>
#include <QPointer>

/// The one stack of screens. A screen sends an event; the table of ways says which screen it leads to. The stage shows
/// the pages of what lies here, and everything works the same without one.
class StackScreenNavigatorCatalogo : public QObject, public PerPagine<StackScreenNavigatorCatalogo>
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(int topPadding READ getTopPadding WRITE setTopPadding NOTIFY topPaddingChanged)
    Q_PROPERTY(QColor coloreSfondo READ getColoreSfondo NOTIFY coloreSfondoChanged)
    Q_PROPERTY(bool coperto READ isCoperto WRITE setCoperto NOTIFY copertoChanged)

public:
    CHIAVE_COME(WELCOME_VIEW, "welcomeView");
    CHIAVE_COME(HOME_VIEW, "homeView");
    CHIAVE_COME(HOME_CLIENTI_VIEW, "homeClientiView");
    CHIAVE_COME(GO_ORDINA_ARTICOLO_VIEW, "goOrdinaArticoloView");

    static StackScreenNavigatorCatalogo &getInstance();

    /// Shows the first screen, and settles for this run which of two classes some screens have.
    void avvia(const QString &idRadice);
    /// Removes the screen in view, as the event "complete" does. The last one stays.
    static void popView();

    common::CatalogoView *getActiveView() const { return m_pila.isEmpty() ? nullptr : m_pila.last().vista; }
    /// The identifier of the screen in view, "" before the first.
    QString getActiveScreenID() const;
    const std::shared_ptr<NavigatorData> &getData() const { return m_data; }

    /// The room left free above the screens, for a notch.
    int getTopPadding() const { return m_topPadding; }
    void setTopPadding(int altezza);
    /// What shows where no screen covers the window.
    QColor getColoreSfondo() const { return m_coloreSfondo; }
    void setColoreSfondo(const QColor &colore);
    /// Behind the splash screen the stage takes no input, and its screen does not count as arrived.
    bool isCoperto() const { return m_isCoperto; }
    void setCoperto(bool isCoperto);

    /// The back key: an open popup takes it, else the screen in view.
    Q_INVOKABLE void indietro();
    /// The back button of the screen in view.
    Q_INVOKABLE void goBack();

    // The stage reports here.
    /// A page was made for a screen: from now on the screen goes when its page does.
    Q_INVOKABLE void affida(QObject *vista, QObject *pagina);
    Q_INVOKABLE void transizioneCompletata();

Q_SIGNALS:
    void coloreSfondoChanged();
    void copertoChanged();
    void topPaddingChanged();
    /// A screen comes into view, and this many of those below it go.
    void aperta(QObject *vista, const QUrl &pagina, int tolte);
    /// The screen in view goes, and the one below is back.
    void chiusa();

private:
    struct Aperta
    {
        QString id;
        QPointer<common::CatalogoView> vista;
    };

    StackScreenNavigatorCatalogo();
    void inTurno(std::function<void()> passo);
    void gestisci(const common::CatalogoView *vista, const QString &evento, bool isUscita);
    void apri(const QString &id, Arrivo arrivo);
    void chiudi();
    void togli(qsizetype quante);

    QList<Aperta> m_pila;
    QList<std::function<void()>> m_passi;
    QHash<QString, QString> m_classi;
    std::shared_ptr<NavigatorData> m_data;
    int m_topPadding = 0;
    QColor m_coloreSfondo;
    bool m_isCoperto = false;
};
