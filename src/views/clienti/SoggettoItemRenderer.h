#pragma once

#include "common/preferenze/PreferenzeStatiche.h"

#include <QColor>
#include <QQmlEngine>

#include <memory>

class CalloutGenerico;
class Soggetto;

/// A customer as its row in the list shows it, with a strip that plans visits. RigaCliente.qml lays it out. A question
/// that is still open keeps it alive, so that no answer is lost when the user leaves the list.
class SoggettoItemRenderer : public QObject, public std::enable_shared_from_this<SoggettoItemRenderer>
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the list of customers")
    Q_PROPERTY(QString iniziale MEMBER m_iniziale NOTIFY aggiornata)
    Q_PROPERTY(bool isScaduto MEMBER m_isScaduto NOTIFY aggiornata) ///< to be marked: some of its items are overdue
    Q_PROPERTY(QColor coloreScaduto READ getColoreScaduto CONSTANT)
    Q_PROPERTY(QString riga1 MEMBER m_riga1 NOTIFY aggiornata)
    Q_PROPERTY(QString riga2 MEMBER m_riga2 NOTIFY aggiornata)

    // The strip, where visits are planned
    Q_PROPERTY(bool isGiroVisite READ isGiroVisite CONSTANT)
    Q_PROPERTY(bool isNotificabile READ isNotificabile CONSTANT)
    Q_PROPERTY(bool isDropDownAperto READ isDropDownAperto WRITE setDropDownAperto NOTIFY dropDownChanged)
    Q_PROPERTY(QString dataVisita READ getDataVisita NOTIFY aggiornata)
    Q_PROPERTY(QString cambiaVisita READ getCambiaVisita NOTIFY aggiornata) ///< what the date's button says
    Q_PROPERTY(QString notaVisita MEMBER m_notaVisita NOTIFY aggiornata)
    Q_PROPERTY(bool isNotifica READ isNotifica NOTIFY aggiornata)

public:
    static constexpr quint32 COLORE_SCADUTO = 0xFF5D5D;

    SoggettoItemRenderer();
    ~SoggettoItemRenderer() override;

    const std::shared_ptr<Soggetto> &getSoggetto() const { return m_cliente; }
    void setSoggetto(const std::shared_ptr<Soggetto> &cliente);

    bool isDropDownAperto() const { return m_isDropDownAperto; }
    void setDropDownAperto(bool isAperto);

    /// The next visit, by a date picker beside a control of the page.
    Q_INVOKABLE void cambiaData(QObject *origine);
    /// The customer was visited: proposes the next visit and asks for a note.
    Q_INVOKABLE void visitato();
    /// Sets the reminder of the next visit, or cancels it.
    Q_INVOKABLE void cambiaNotifica(QObject *origine);
    Q_INVOKABLE void apriMenu(QObject *origine);

Q_SIGNALS:
    void aggiornata();
    void dropDownChanged();
    /// The customer was deleted or hidden.
    void eliminaSoggetto(const QString &idCliente);

private:
    static QColor getColoreScaduto() { return QColor::fromRgb(COLORE_SCADUTO); }
    static bool isGiroVisite() { return PreferenzeStatiche::isGiroVisite; }
    static bool isConNota() { return isGiroVisite() && PreferenzeStatiche::isSoggettoNotaVisita; }
    static bool isNotificabile();
    QString getDataVisita() const;
    QString getCambiaVisita() const;
    bool isNotifica() const;

    void aggiorna();
    std::shared_ptr<Soggetto> rileggi();
    void salvaDataVisita(qint64 data);
    void creaNotifica(qint64 momento);
    void annullaNotifica();
    void chiediNota(const QString &iniziale = {});
    void modificaNota();
    void annota(const QString &nota);
    void registraVisita(const QString &nota);
    void elimina();

    std::shared_ptr<Soggetto> m_cliente;
    std::unique_ptr<CalloutGenerico> m_menu;
    QString m_iniziale;
    bool m_isScaduto = false;
    QString m_riga1;
    QString m_riga2;
    QString m_notaVisita;
    bool m_isDropDownAperto = false;
};
