#pragma once

#include <QQmlEngine>
#include <QTimer>

#include <functional>

/// The search of a list: it decides when its screen searches. Who types is not disturbed: the list follows once he
/// pauses. CampoRicerca.qml shows it.
class SearchInput : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen with a list")
    Q_PROPERTY(QString text READ getText WRITE setText NOTIFY textChanged)
    Q_PROPERTY(bool isX MEMBER m_isX CONSTANT)
    Q_PROPERTY(bool isBarcode MEMBER m_isBarcode CONSTANT)
    Q_PROPERTY(bool isQr MEMBER m_isQr CONSTANT)
    /// Who comes to the field types over what it has, as a scanner does with its next code.
    Q_PROPERTY(bool isDaSovrascrivere READ isDaSovrascrivere CONSTANT)
    Q_PROPERTY(bool isToccata MEMBER m_isToccata) ///< a finger lies on the list, which stays as it is
    Q_PROPERTY(int spazio READ getSpazio CONSTANT) ///< between the buttons

public:
    static constexpr int PAUSA = 200; ///< milliseconds

    /// What a screen gives its search; the QR button needs its handler and the setting.
    struct Opzioni
    {
        std::function<void()> cercaHandler;
        std::function<void()> xHandler = {}; ///< after the search was cleared
        std::function<void()> barcodeHandler = {};
        std::function<void()> qrHandler = {};
        bool barcodeEnabled = false;
        bool xEnabled = false;
        bool isDaSovrascrivere = false;
    };
    explicit SearchInput(Opzioni opzioni);

    const QString &getText() const { return m_text; }
    void setText(const QString &text);
    /// Shows the text that the list was searched for: there is nothing left to search.
    void mostra(const QString &text);
    /// Whether the user has typed since the last search.
    bool isDaCercare() const { return m_text != m_ultimoTesto; }
    /// Whether the last search was asked for with Enter or the button, and not by typing or leaving the field.
    bool isEsplicita() const { return m_isEsplicita; }
    bool isDaSovrascrivere() const { return m_opzioni.isDaSovrascrivere; }
    int getSpazio() const;
    void setFocus() { Q_EMIT fuoco(false); }
    void selectAll() { Q_EMIT fuoco(true); }

    /// Enter, or the search button. With nothing to search for, the user is about to write it.
    Q_INVOKABLE void cercaManuale();
    /// The user leaves the field: what he typed is searched, unless it was before.
    Q_INVOKABLE void lascia();
    Q_INVOKABLE void svuota();
    Q_INVOKABLE void leggiBarcode() { chiama(m_opzioni.barcodeHandler); }
    Q_INVOKABLE void leggiQr() { chiama(m_opzioni.qrHandler); }

Q_SIGNALS:
    void textChanged();
    void fuoco(bool isSeleziona);
    void cercato(); ///< the screen has searched

private:
    void finisciPausa();
    void cerca(bool isEsplicita);
    void scrivi(const QString &text);
    void chiama(const std::function<void()> &handler);

    Opzioni m_opzioni;
    QString m_text;
    QString m_ultimoTesto; ///< of the last search
    QTimer m_pausa;
    bool m_isEsplicita = false;
    bool m_isToccata = false;
    bool m_isAutomatica;
    bool m_isX;
    bool m_isBarcode;
    bool m_isQr;
};
