#pragma once

#include "common/processi/ProgressListener.h"

#include <QMap>
#include <QSet>
#include <QStringList>

#include <optional>

/// Brings an opened database to the current schema, version by version. A version and its stamp are one transaction.
class AggiornamentoGenerico
{
public:
    virtual ~AggiornamentoGenerico() = default;
    static std::shared_ptr<AggiornamentoGenerico> getInstance();
    static void setInstance(std::shared_ptr<AggiornamentoGenerico> istanza);

    void setListener(ProgressListenerPtr listener) { m_listener = std::move(listener); }

    /// 0 when the file has no version, nothing when it can't be read.
    std::optional<int> getVersioneDB();
    virtual int getUltimaVersione() const { return 0; }
    bool controllaAggiornamenti();
    void applicaAggiornamenti();

    bool isRichiestaGUI = false; ///< an upgrade failed: the user is to be told once the first screen is open

protected:
    /// Each version with its statements, without the stamp.
    virtual QMap<int, QStringList> getAggiornamenti() const { return {}; }

private:
    void prosegui();
    void applica(int versione, const QStringList &istruzioni);
    void concludi();
    void informa(const QString &riga);

    ProgressListenerPtr m_listener;
    QMap<int, QStringList> m_mancanti;
    QSet<QString> m_saltate; ///< statements that the user chose to go on without
    int m_contatore = 0;
    int m_totale = 0;
};
