// A full reload of the settings, beside the bare reads of as many settings.
#include "CasaProva.h"
#include "Misura.h"
#include "common/Ganci.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <QCoreApplication>

static constexpr int VOLTE = 500;

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    Ganci::get().isApplicazioneAttiva = [](bool) { return true; };

    Preferenze::setContaPreferenze(true);
    PreferenzeStatiche::inizializza();
    const QStringList chiavi = Preferenze::mappa.keys();
    Preferenze::setContaPreferenze(false);

    const double letture = mediana(
        [&chiavi] {
            for (const QString &chiave : chiavi)
                Preferenze::getPreferenzaString(chiave);
        },
        VOLTE);
    const auto misura = [letture](const char *nome, uint motivo) {
        const double tempo = mediana([motivo] { PreferenzeStatiche::inizializza(motivo); }, VOLTE);
        Cifra(nome, tempo).accanto("its settings read", letture).entro(2);
    };
    misura("a full reload of the settings", PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE);
    misura("  for another type of document", PreferenzeStatiche::MOTIVO_TIPO_DOCUMENTO);
}
