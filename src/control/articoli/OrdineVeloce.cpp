#include "control/articoli/OrdineVeloce.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/ElencoArticoli.h"
#include "objects/articoli/ImageDescriptor.h"

#include <cmath>

using namespace Qt::StringLiterals;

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

/// "" when it is done, else a text for the user.
QString aggiungiVeloce(const std::shared_ptr<ImageDescriptor> &tessera, double quantita, bool isPezzi)
{
    try {
        const QString rifiuto = AggiuntaOrdine::aggiungiID(tessera, quantita, isPezzi);
        return AggiuntaOrdine::SCELTA_UNITA == rifiuto ? M::m(MCatalogo::ORDINE_VELOCE_FALLITO) : rifiuto;
    } catch (const Errore &errore) {
        return errore.messaggio().isEmpty() ? M::m(MCatalogo::ORDINE_VELOCE_FALLITO) : errore.messaggio();
    }
}

/// Takes an article's notice, which would otherwise stop its order.
QString prendiAvviso(const std::shared_ptr<ImageDescriptor> &tessera)
{
    if (tessera->getCampoNumero(PreferenzeStatiche::articoliAvvisoCampo).isEmpty())
        return {};
    AggiuntaOrdine::setImageDescriptorCorrente(tessera);
    return AggiuntaOrdine::getAvviso();
}
} // namespace

QString OrdineVeloce::ordinaScansione(const std::shared_ptr<ImageDescriptor> &tessera, const QString &codice)
{
    const double pezzi = getPezziScansione(tessera->getBarcode(), codice);
    return pezzi > 0 ? aggiungiVeloce(tessera, pezzi, true) : aggiungiVeloce(tessera, 1, false);
}

QString OrdineVeloce::ordinaElenco(const ElencoArticoli &elenco, const QString &quantita)
{
    const double ciascuno = std::trunc(HelperNumber::parse(quantita));
    if (ciascuno == 0 || !std::isfinite(ciascuno))
        return M::m(MCatalogo::INTERA_QUANTITA_NON_CORRETTA);

    int ordinati = 0;
    QString unita;
    QStringList messaggi;
    for (int indice = 0; indice < elenco.size(); ++indice) {
        const std::shared_ptr<ImageDescriptor> tessera = elenco.at(indice);
        if (!tessera->isOrdinabileDirettamente())
            continue;
        const QString avviso = prendiAvviso(tessera);
        const QString rifiuto = aggiungiVeloce(tessera, ciascuno, false);
        for (const QString &messaggio : {avviso, rifiuto}) {
            if (!messaggio.isEmpty())
                messaggi.append(tessera->getCodice() + ": "_L1 + messaggio);
        }
        if (rifiuto.isEmpty() && ordinati++ == 0)
            unita = tessera->getUnitadimisura();
    }

    QString esito = M::m(MCatalogo::INTERA_ARTICOLI_AGGIUNTI) + ": "_L1 + QString::number(ordinati);
    if (ciascuno != 1 && ordinati > 0)
        esito += " ("_L1 + HelperNumber::getTesto(ordinati * ciascuno) + u' ' + unita + u')';
    messaggi.prepend(esito);
    return messaggi.join(u'\n');
}
