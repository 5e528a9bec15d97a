#pragma once

#include "OrdineProva.h"
#include "Prova.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/GanciCatalogo.h"
#include "control/InvioProva.h"
#include "control/account/Modalita.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"

#include <QDateTime>

/// The base of the tests around orders: an agent's new account, a sender, and a listener that writes down what it
/// hears.
class GestioneProva : public QObject
{
protected:
    using D = Definizioni;
    using T = MCatalogo;

    using Ciclo = CicloConInvio;

    struct Ponte : PonteProva
    {
        void aggiornaPulsanteOrdine() override { }
    };

    void apriAccount()
    {
        Ciclo::getInstance();
        PonteGUI::setInstance(m_ponte);
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        M::setLingua(QStringLiteral("it")); // that of the tables of cases, which are made before any account
        InvioProva::messaggi.clear();
        InvioProva::errore.clear();
        m_esiti.clear();
    }

    /// Settings as "KEY=value", parted by blanks.
    static void imposta(const QString &impostazioni)
    {
        for (const QString &voce : impostazioni.split(u' ', Qt::SkipEmptyParts))
            Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    }

    static qint64 giorno(int anno, int mese, int numero, QTime ora = {12, 0})
    {
        return QDateTime(QDate(anno, mese, numero), ora).toMSecsSinceEpoch();
    }
    static qint64 fraGiorni(int giorni)
    {
        return QDateTime(QDate::currentDate().addDays(giorni), QTime(12, 0)).toMSecsSinceEpoch();
    }

    /// A stored order of two pieces at 10. The function sets what else it needs.
    static std::shared_ptr<Ordine> salvato(const std::function<void(Ordine &)> &altro = {})
    {
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(QStringLiteral("A"), 10), 2)});
        if (altro)
            altro(*ordine);
        ordine->salva();
        return ordine;
    }
    static std::shared_ptr<Ordine> salvato(const QString &stato)
    {
        return salvato([&stato](Ordine &ordine) { ordine.setStato(stato); });
    }

    static void esegui(const QString &sql) { ResolverGenerico::getInstance().eseguiQueryUpdate(sql); }

    /// Writes "ok", "! " and an error, or a message.
    Esito ascolta()
    {
        return Esito(this)
            .completato([this] { m_esiti += QStringLiteral("ok"); })
            .errore([this](const Errore &errore) { m_esiti += QStringLiteral("! ") + errore.messaggio(); })
            .popupOk([this](const QString &testo) { m_esiti += testo; });
    }
    static QString rifiuto(Chiave testo) { return QStringLiteral("! ") + M::m(testo); }

    QStringList m_esiti;
    const std::shared_ptr<Ponte> m_ponte = std::make_shared<Ponte>();
};
