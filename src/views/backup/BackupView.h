#pragma once

#include "common/file/FileId.h"
#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"

class GestoreBackup;

/// Backs up and restores through the provider that the settings have left for it. BackupPage.qml shows it.
class BackupView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isInCorso READ isInCorso NOTIFY statoChanged)
    Q_PROPERTY(bool isInizializzato MEMBER m_isInizializzato NOTIFY statoChanged)
    Q_PROPERTY(bool isPronto READ isPronto NOTIFY statoChanged)
    Q_PROPERTY(bool isElencato READ isElencato NOTIFY puntiChanged)
    Q_PROPERTY(QStringList punti READ getPunti NOTIFY puntiChanged)

public:
    BackupView();

    void inizializza() override;
    /// Not during a restore: it would close whatever the user has opened by then.
    void goBack() override;

    bool isInCorso() const { return m_lavoro.isInCorso() || m_ripristino.isInCorso(); }
    /// The provider has been initialised, and nothing runs.
    bool isPronto() const { return m_isInizializzato && !isInCorso(); }
    bool isElencato() const { return m_punti.has_value(); }
    QStringList getPunti() const;

    Q_INVOKABLE void inizializzaGestore();
    Q_INVOKABLE void eseguiBackup();
    Q_INVOKABLE void elencaPunti();
    Q_INVOKABLE void ripristina(int punto);

Q_SIGNALS:
    void statoChanged();
    void puntiChanged();

private:
    void setPunti(const std::optional<QList<FileId>> &punti);
    /// The provider, about to report to this listener.
    GestoreBackup &avvia(const ProgressListenerPtr &listener);
    /// Of a backup or a restore: the user reads how it ended wherever he is by then.
    Esito inizia(Lavoro &lavoro);

    std::shared_ptr<GestoreBackup> m_gestore;
    Lavoro m_lavoro;
    Lavoro m_ripristino;
    bool m_isInizializzato = false;
    std::optional<QList<FileId>> m_punti;
};
