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
    Q_PROPERTY(QUrl pagina READ getPagina CONSTANT)
    Q_PROPERTY(bool isLargo READ isLargo CONSTANT)
    Q_PROPERTY(bool isCorto READ isCorto CONSTANT)
    Q_PROPERTY(QString etichetta READ getEtichetta NOTIFY statoChanged)
    Q_PROPERTY(QString spiegazione READ getSpiegazione NOTIFY statoChanged)
    Q_PROPERTY(QString testo READ getTesto WRITE setTesto NOTIFY testoChanged)
    Q_PROPERTY(bool isAcceso READ isAcceso WRITE setAcceso NOTIFY testoChanged)
    Q_PROPERTY(bool isModificabile READ isModificabile NOTIFY statoChanged)
    Q_PROPERTY(bool isScelta READ isScelta NOTIFY statoChanged) ///< it has a list or a calendar to pick from
    Q_PROPERTY(bool isScrivibile READ isScrivibile NOTIFY statoChanged) ///< the user can type in it
    Q_PROPERTY(bool isAttivo READ isAttivo NOTIFY statoChanged)
    Q_PROPERTY(bool isVisibile READ isVisibile NOTIFY statoChanged)
    Q_PROPERTY(bool isErrato READ isErrato NOTIFY statoChanged)
    Q_PROPERTY(int lunghezza READ getLunghezza NOTIFY statoChanged)
    Q_PROPERTY(int tastiera READ getTastiera CONSTANT)
    Q_PROPERTY(QString icona READ getIcona CONSTANT) ///< of its button, "" without one
    Q_PROPERTY(bool isAzionabile READ isAzionabile NOTIFY testoChanged) ///< nobody can be called without a number

public:
    /// Opens a picker beside the control; what is picked comes back through setValore.
    using Scelta = std::function<void(QObject *origine)>;

    explicit CampoModulo(const VoceModulo &voce);

    // The screen fills it and reads it
    /// What the user has changed since the last time stays.
    void leggi(const DBObject &record);
    /// Writes what the user changed: a text may show less than what is stored.
    void scrivi(DBObject &record) const;
    /// Shows a value as its kind says, or by a text of its own. It counts as unchanged, and nobody hears of it.
    void inizia(const QString &valore, const QString &testo = {});
    /// What it shows is stored: from now on changes are measured against that. The user may go on typing.
    void segnaScritto();
    const QString &getValore() const { return m_valore; }
    const QString &getTesto() const { return m_testo; }
    bool isAcceso() const { return m_valore == u"1"; }
    bool isCambiato() const { return m_valore != m_valoreLetto; }
    bool isInScrittura() const { return m_isInScrittura; }
    /// He typed what would be read as another value than he means. Until he has mended it the text stays, and the value
    /// is the one that it had before.
    bool isDaCorreggere() const { return m_isDaCorreggere; }
    /// Throws when a record has kept less of the value than was written into it: its columns have a width.
    void controllaTenuto(const QString &tenuto) const;

    // The user changes it
    /// He typed. When he brings the first text back, the first value is back too.
    void setTesto(const QString &testo);
    /// He picked a value. It shows as its kind says, or by a text of its own.
    void setValore(const QString &valore, const QString &testo = {});
    void setAcceso(bool acceso);

    // What he may do with it
    bool isPresente() const { return m_isPresente; }
    void togli() { m_isPresente = false; } ///< from the form, before its page is made
    bool isVisibile() const { return m_isVisibile; }
    void setVisibile(bool visibile) { cambia(m_isVisibile, visibile); }
    bool isAttivo() const { return m_isAttivo; }
    void setAttivo(bool attivo) { cambia(m_isAttivo, attivo); }
    bool isModificabile() const;
    void setModificabile(bool modificabile);
    bool isScelta() const { return bool(m_scelta); }
    bool isScrivibile() const { return isModificabile() && (!m_scelta || m_isTestoLibero); }
    /// With isTestoLibero he can still type what the picker does not offer.
    void setScelta(Scelta scelta, bool isTestoLibero = false);
    /// The most characters that the control holds. What is picked, or was stored without a limit, shows whole.
    int getLunghezza() const;
    void setLunghezza(int lunghezza);

    /// A message complains of it: it is marked until it changes, and comes into sight.
    void segnala();
    bool isErrato() const { return m_isErrato; }
    void setErrato(bool errato) { cambia(m_isErrato, errato); }

    const VoceModulo &getVoce() const { return m_voce; }
    QString getNome() const { return m_voce.nome; }
    QUrl getPagina() const;
    bool isLargo() const { return m_voce.isLargo || m_voce.genere.isLargo; }
    bool isCorto() const { return m_voce.isCorto; }
    QString getEtichetta() const;
    void setEtichetta(const QString &testo) { cambia(m_etichetta, testo); } ///< in place of the table's
    QString getSpiegazione() const;
    int getTastiera() const { return m_voce.genere.tastiera; }
    QString getIcona() const { return m_voce.azione.icona; }
    bool isAzionabile() const { return !m_voce.azione.esegui || !m_testo.trimmed().isEmpty(); }

    Q_INVOKABLE void scegli(QObject *origine);
    /// Its button, or the row of an action.
    Q_INVOKABLE void agisci();
    /// The minus and the plus of a number.
    Q_INVOKABLE void conta(int passi);
    /// The user has finished typing.
    Q_INVOKABLE void conferma();
    /// Enter, and no field in sight follows.
    Q_INVOKABLE void prosegui() { Q_EMIT lasciato(); }

Q_SIGNALS:
    void testoChanged();
    void statoChanged();
    /// The user has given it another value: picked, switched, counted, or typed to the end.
    void modificato();
    void azionato();
    void lasciato();
    /// Its control takes the focus and comes into sight.
    void fuoco();

private:
    template<class T>
    void cambia(T &stato, const T &nuovo)
    {
        if (std::exchange(stato, nuovo) != nuovo)
            Q_EMIT statoChanged();
    }
    QString mostra(const QString &valore) const;
    QString entroLimiti(double numero) const;
    void imposta(const QString &valore, const QString &testo);

    const VoceModulo &m_voce;
    QString m_valore;
    QString m_testo;
    QString m_valoreLetto;
    QString m_testoLetto;
    QString m_valorePrima; ///< before he began to type: what he had typed half-way may be stored by now
    QString m_etichetta;
    Scelta m_scelta;
    bool m_isPresente;
    bool m_isAttivo;
    bool m_isVisibile = true;
    bool m_isModificabile = true;
    bool m_isTestoLibero = false;
    bool m_isErrato = false;
    bool m_isInScrittura = false;
    bool m_isDaCorreggere = false;
    int m_lunghezza = 0;
};
