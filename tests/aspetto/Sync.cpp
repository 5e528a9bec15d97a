// The download: under way, its options, and as the public sees it.
#include "OrdineProva.h"
#include "Scene.h"
#include "control/account/Modalita.h"
#include "sync/HelperSync.h"
#include "views/StackScreenNavigatorCatalogo.h"

using namespace Qt::StringLiterals;

namespace {
QObject *apriSync(const QString &impostazioni, Chiave modalita = Modalita::MODALITA_AGENTE)
{
    Modalita::setModalita(modalita);
    OrdineProva::imposta(u"DIMENSIONE_PREFISSATA=12000000 ULTIMA_SYNC_RIUSCITA=1709626020000 "_s + impostazioni);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    StackScreenNavigatorCatalogo::getInstance().avvia(u"syncView"_s);
    Scene::trova(u"sincronizza"_s);
    HelperSync::disconnect();
    return StackScreenNavigatorCatalogo::getInstance().getActiveView();
}
} // namespace

SCENA(sync_diario)
{
    QObject *vista = apriSync(u"SYNC_STORICO_ABILITATO=1"_s);
    vista->setProperty("percentuale", 64);
    vista->setProperty("percentualeImmagini", 38);
    vista->setProperty("messaggi",
                       QStringList{u"Download dei clienti"_s, u"Download delle immagini: 54/141"_s,
                                   u"Eliminazione degli articoli non più a catalogo, e di quelli senza codice"_s,
                                   u"Rimanenti: 21"_s, u"Aggiunti: 12, modificati: 108"_s,
                                   u"Elaborazione degli articoli"_s, u"Download del catalogo"_s});
}

SCENA(sync_opzioni)
{
    apriSync(u"FORNITORE_OGGETTI=FORNITORE_OGGETTI_RAVIK DEBUG_ARTICOLO=UO001"_s);
    Scene::premi(u"impostazioni"_s);
}

SCENA(sync_pubblico)
{
    apriSync(u"IMMAGINI_WORKER=0"_s, Modalita::MODALITA_PUBBLICO);
}
