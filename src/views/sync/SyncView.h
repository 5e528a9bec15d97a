#pragma once

#include "common/preferenze/Preferenze.h"
#include "views/common/CatalogoView.h"

#include <QTimer>

/// Starts a download of the company's data and follows it, with a log and two rings: the download's, and that of the
/// pictures that come beside it. Who leaves does not stop it. SyncPage.qml shows it.
class SyncView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isPronta READ isPronta NOTIFY statoChanged) ///< a download can be started
    Q_PROPERTY(QString ultimaSync READ getUltimaSync NOTIFY statoChanged)
    Q_PROPERTY(bool isAnelloImmagini MEMBER m_isAnelloImmagini NOTIFY statoChanged)
    Q_PROPERTY(int percentuale MEMBER m_percentualeCorrente NOTIFY avanzata)
    Q_PROPERTY(int percentualeImmagini MEMBER m_ultimaPercentualeImmagini NOTIFY avanzata)
    Q_PROPERTY(QStringList messaggi MEMBER m_messaggi NOTIFY avanzata) ///< the newest first
    Q_PROPERTY(bool isMessaggiVisibili READ isMessaggiVisibili CONSTANT)
    Q_PROPERTY(bool isStorico READ isStorico CONSTANT)
    Q_PROPERTY(bool isDebug MEMBER m_isDebug CONSTANT)
    Q_PROPERTY(QStringList parti MEMBER m_parti CONSTANT) ///< of the download, that can be left out
    Q_PROPERTY(QList<bool> partiScelte MEMBER m_partiScelte NOTIFY opzioniChanged)
    Q_PROPERTY(bool sovrascrivi MEMBER m_isSovrascrivi NOTIFY opzioniChanged)
    Q_PROPERTY(bool verbose MEMBER m_isVerbose NOTIFY opzioniChanged)
    Q_PROPERTY(QString debug MEMBER m_debug NOTIFY opzioniChanged) ///< the code of an article to trace

public:
    CHIAVE_COME(GO_STORICO, "goStorico");

    SyncView();
    ~SyncView() override;

    void inizializza() override;
    void mostrata() override { collega(); }
    void transizioneCompletata() override;
    void goBack() override;

    bool isPronta() const { return m_stato == Stato::Pronta; }
    QString getUltimaSync() const;
    bool isMessaggiVisibili() const;
    bool isStorico() const { return Preferenze::getPreferenzaBoolean(Definizioni::SYNC_STORICO_ABILITATO); }

    Q_INVOKABLE void scegliParte(int indice, bool isScelta);
    Q_INVOKABLE void sincronizza();
    Q_INVOKABLE void apriStorico();

Q_SIGNALS:
    void statoChanged();
    void opzioniChanged();
    void avanzata();

private:
    class Ascolto;
    enum class Stato {
        Attesa, ///< for the size of the download, or for the end of one that was started elsewhere
        Pronta,
        InCorso,
    };

    void collega();
    void scollega();
    void setStato(Stato stato);
    void completato();
    void info(const QString &riga);
    void setPercentualeImmagini(int percentuale);
    void avvisaSeMancaSpazio();
    void mostraAvanzamento();

    static inline const SyncView *s_collegata = nullptr; ///< one that is on its way out must not cut off the next

    Stato m_stato = Stato::Attesa;
    bool m_isEntrata = false;
    bool m_isAnelloImmagini = false;
    int m_percentualeCorrente = 0;
    int m_ultimaPercentualeImmagini = 0;
    bool m_isSpazioDetto = false;
    bool m_isImmaginiFinite = false; ///< the worker has nothing to do, whatever the ring shows
    QString m_ultimoStatoDownloadMostrato;
    QStringList m_messaggi;
    QStringList m_tipi;
    QTimer m_ridisegno; ///< a download writes thousands of lines a second

    QStringList m_parti;
    QList<bool> m_partiScelte;
    bool m_isSovrascrivi = false;
    bool m_isVerbose = false;
    bool m_isDebug = false;
    QString m_debug;
};
