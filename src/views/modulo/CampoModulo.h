#pragma once

#include "views/modulo/VoceModulo.h"

#include <QQmlEngine>

#include <functional>

/// A field of a form: its value, the text that stands in it while the user types, and what he may do with it.
class CampoModulo : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a form")
    Q_PROPERTY(QString nome READ getNome CONSTANT)
    Q_PROPERTY(QString etichetta READ getEtichetta CONSTANT)
    Q_PROPERTY(QString testo READ getTesto WRITE setTesto NOTIFY testoChanged)
    Q_PROPERTY(bool isModificabile READ isModificabile NOTIFY statoChanged)
    Q_PROPERTY(bool isScelta READ isScelta NOTIFY statoChanged) ///< picked from a list or a calendar, not typed
    Q_PROPERTY(bool isAttivo READ isAttivo CONSTANT)
    Q_PROPERTY(int lunghezza READ getLunghezza NOTIFY statoChanged)
    Q_PROPERTY(int tastiera READ getTastiera CONSTANT)
    Q_PROPERTY(QString icona READ getIcona CONSTANT) ///< of the button beside it, "" without one

public:
    /// Opens a picker beside the control; what is picked comes back through setValore.
    using Scelta = std::function<void(QObject *origine)>;

    explicit CampoModulo(const VoceModulo &voce);

    /// What the user has changed since the last time stays.
    void leggi(const DBObject &record);
    /// Writes what the user changed: a text may show less than what is stored.
    void scrivi(DBObject &record) const;

    const QString &getTesto() const { return m_testo; }
    /// The user typed. When he brings the first text back, the first value is back too.
    void setTesto(const QString &testo);
    const QString &getValore() const { return m_valore; }
    /// The user picked a value. It shows as its kind says, or by a text of its own.
    void setValore(const QString &valore, const QString &testo = {});

    bool isPresente() const { return m_isPresente; }
    void togli() { m_isPresente = false; } ///< from the form, before its page is made
    bool isAttivo() const { return m_isAttivo; }
    bool isModificabile() const { return m_isModificabile && m_isAttivo && m_voce.valore.scrivi; }
    void setModificabile(bool modificabile);
    bool isScelta() const { return bool(m_scelta); }
    void setScelta(Scelta scelta);

    const VoceModulo &getVoce() const { return m_voce; }
    QString getNome() const { return m_voce.nome; }
    QString getEtichetta() const;
    /// The most characters that the control holds. What is picked, or was stored without a limit, shows whole.
    int getLunghezza() const;
    int getTastiera() const { return m_voce.genere.tastiera; }
    QString getIcona() const { return m_voce.azione.icona; }

    Q_INVOKABLE void scegli(QObject *origine);
    /// The button beside the field.
    Q_INVOKABLE void agisci();

Q_SIGNALS:
    void testoChanged();
    void statoChanged();
    void azionato(); ///< by its button

private:
    QString mostra(const QString &valore) const;
    void imposta(const QString &valore, const QString &testo);

    const VoceModulo &m_voce;
    QString m_valore;
    QString m_testo;
    QString m_valoreLetto;
    QString m_testoLetto;
    Scelta m_scelta;
    bool m_isPresente;
    bool m_isAttivo;
    bool m_isModificabile = true;
    int m_lunghezza;
};
