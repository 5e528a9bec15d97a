#include "control/articoli/OrdineVeloce.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"

namespace {
/// What follows the barcode in a scanned code, as scales print it; such a code may lack the barcode's first digit.
double getPezziScansione(const QString &barcode, const QString &codice)
{
    if (barcode.size() < 2 || barcode.size() >= codice.size()
        || !Preferenze::getPreferenzaBoolean(Definizioni::BARCODE_RIDOTTO_QUANTITA))
        return 0;
    const qsizetype inizio = codice.indexOf(QStringView(barcode).sliced(1));
    if (inizio < 0)
        return 0;
    QString coda = codice.sliced(inizio + barcode.size() - 1);
    if (coda.size() > 1 && Preferenze::getPreferenzaBoolean(Definizioni::BARCODE_RIDOTTO_QUANTITA_ESCLUDI_ULTIMA))
        coda.chop(1);
    return HelperNumber::parse(coda);
}

/// Takes an article's notice, which would otherwise stop its order.
QString prendiAvviso(const std::shared_ptr<ImageDescriptor> &tessera)
{
    if (tessera->getCampoNumero(PreferenzeStatiche::articoliAvvisoCampo).isEmpty())
        return {};
    AggiuntaOrdine::setImageDescriptorCorrente(tessera);
    return AggiuntaOrdine::getAvviso();
}

QString getRifiuto(const std::shared_ptr<ImageDescriptor> &tessera, double quantita, bool isPezzi, QStringList &avvisi)
{
    try {
        const QString rifiuto = AggiuntaOrdine::aggiungiID(tessera, quantita, isPezzi, &avvisi);
        const bool isSceltaUnita = AggiuntaOrdine::SCELTA_UNITA == rifiuto;
        // Variants that are made on demand are no units before.
        const bool isDaFare = PreferenzeStatiche::isVariantiOnDemand && !rifiuto.isEmpty()
                              && AggiuntaOrdine::getArticoliOrdinabiliCorrenti().isEmpty();
        if (isDaFare || (isSceltaUnita && !tessera->isOrdinabileDirettamente()))
            return M::m(MCatalogo::VARIANTE_SELEZIONA);
        return isSceltaUnita ? M::m(MCatalogo::ORDINE_VELOCE_FALLITO) : rifiuto; // several packs
    } catch (const Errore &errore) {
        return errore.messaggio().isEmpty() ? M::m(MCatalogo::ORDINE_VELOCE_FALLITO) : errore.messaggio();
    }
}
} // namespace

OrdineVeloce::Esito OrdineVeloce::aggiungi(const std::shared_ptr<ImageDescriptor> &tessera, double quantita,
                                           bool isPezzi)
{
    QStringList avvisi{prendiAvviso(tessera)};
    const QString rifiuto = getRifiuto(tessera, quantita, isPezzi, avvisi);
    avvisi.removeAll(QString());
    return {avvisi.join(u'\n'), rifiuto};
}

OrdineVeloce::Esito OrdineVeloce::ordinaScansione(const std::shared_ptr<ImageDescriptor> &tessera,
                                                  const QString &codice)
{
    const double pezzi = getPezziScansione(tessera->getBarcode(), codice);
    return pezzi > 0 ? aggiungi(tessera, pezzi, true) : aggiungi(tessera, 1, false);
}
