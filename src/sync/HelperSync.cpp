#include "sync/HelperSync.h"

#include "common/processi/ProgressListenerVuoto.h"
#include "control/account/TrasferimentoInCorso.h"

namespace {
struct Stato
{
    HelperSync::Motore motore;
    std::shared_ptr<ProgressListenerVuoto> tramite = std::make_shared<ProgressListenerVuoto>();
    std::optional<TrasferimentoInCorso> inCorso;
};

Stato &stato()
{
    static Stato stato;
    return stato;
}

/// The end of the download is noted whoever follows it.
void collega(const ProgressListenerPtr &listener)
{
    const std::shared_ptr<ProgressListenerVuoto> &tramite = stato().tramite;
    tramite->setListenerSecondario(listener);
    tramite->setFunctionCompletato([listener] {
        stato().inCorso.reset();
        if (listener)
            listener->completato();
    });
    tramite->setFunctionErrore([listener](const Errore &errore) {
        stato().inCorso.reset();
        if (listener)
            listener->errore(errore);
    });
}
} // namespace

void HelperSync::setMotore(Motore motore)
{
    stato().motore = std::move(motore);
}

bool HelperSync::inizializza(const ProgressListenerPtr &listener)
{
    collega(listener);
    return !isSync();
}

void HelperSync::sincronizza()
{
    if (isSync())
        return;
    stato().inCorso.emplace();
    if (stato().motore)
        stato().motore(stato().tramite);
    else
        stato().tramite->errore(Errore(QStringLiteral("Estensione non installata")));
}

void HelperSync::disconnect()
{
    collega(nullptr);
}

bool HelperSync::isSync()
{
    return stato().inCorso.has_value();
}
