#pragma once

#include "control/ciclo/FornitoreOggetti.h"

#include <QHash>

class ScaricoRavik;

/// The provider of one customer firm, whose software exports its data as text files. It has one update, which is done
/// at every run: ScaricoRavik.
class FornitoreOggettiRavik : public FornitoreOggetti
{
public:
    void setIgnoraImmaginiEsistenti(bool ignora) override { m_isSovrascriviImmagini = !ignora; }
    void setListener(const ProgressListenerPtr &listener) override;
    void elaboraListaAggiornamenti() override;
    void elaboraAggiornamento(const QString &nome) override;
    ListaDi<DBObject> getOggettiEliminati() override;
    void getImmaginiArticoliModificati(const ProgressListenerPtr &listener) override;
    void chiudiAsincrono() override;

    QStringList getChecks() const override;
    void setOpzioni(const QStringList &opzioni) override;
    QString getDescrizioneOttimizza() const override { return QStringLiteral("Opzione non utilizzata"); }
    bool isUsaFTP() const override { return true; }

private:
    ProgressListenerPtr m_listener;
    QHash<QString, QString> m_opzioni; ///< they hold from run to run
    bool m_isSovrascriviImmagini = false;
    std::shared_ptr<ScaricoRavik> m_scarico;
};
