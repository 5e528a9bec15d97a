// A full reload of the settings, beside the bare reads of as many settings.
#include "CasaProva.h"
#include "common/Ganci.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <QCoreApplication>
#include <QElapsedTimer>

static constexpr int VOLTE = 500;

template<typename Lavoro>
static double misura(Lavoro lavoro)
{
    QElapsedTimer tempo;
    tempo.start();
    for (int i = 0; i < VOLTE; ++i)
        lavoro();
    return double(tempo.nsecsElapsed()) / 1e6 / VOLTE;
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    Ganci::get().isApplicazioneAttiva = [](bool) { return true; };

    Preferenze::setContaPreferenze(true);
    PreferenzeStatiche::inizializza();
    const QStringList chiavi = Preferenze::mappa.keys();
    Preferenze::setContaPreferenze(false);

    const double letture = misura([&chiavi] {
        for (const QString &chiave : chiavi)
            Preferenze::getPreferenzaString(chiave);
    });
    for (const uint motivo : {PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE, PreferenzeStatiche::MOTIVO_TIPO_DOCUMENTO})
        printf("ricarica con motivo %u: %.3f ms; le sole letture di %d chiavi: %.3f ms\n", motivo,
               misura([motivo] { PreferenzeStatiche::inizializza(motivo); }), int(chiavi.size()), letture);
}
