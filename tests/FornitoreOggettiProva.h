#pragma once

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ciclo/FornitoreOggetti.h"

/// A provider with one update, which lasts until the test ends it through the listener.
class FornitoreOggettiProva : public FornitoreOggetti
{
public:
    /// Makes a new one the account's provider.
    static std::shared_ptr<FornitoreOggettiProva> installa()
    {
        const auto fornitore = std::make_shared<FornitoreOggettiProva>();
        PreferenzeStatiche::fornitoreOggetti = fornitore;
        return fornitore;
    }

    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void elaboraListaAggiornamenti() override
    {
        ProgressListenerPtr(m_listener)->setDati(QStringList(QStringLiteral("uno")));
    }
    void elaboraAggiornamento(const QString &) override { download = m_listener; }
    ListaDi<DBObject> getOggettiEliminati() override { return eliminati; }
    ListaDi<DBObject> getOggettiAggiornati() override { return aggiornati; }
    void chiudiAsincrono() override { ProgressListenerPtr(m_listener)->completato(); }

    ProgressListenerPtr download; ///< of the update, whose 0 to 100 are 10 to 70 of the whole
    ListaDi<DBObject> eliminati;
    ListaDi<DBObject> aggiornati;

private:
    ProgressListenerPtr m_listener;
};
