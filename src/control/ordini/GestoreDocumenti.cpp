#include "control/ordini/GestoreDocumenti.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/FornitoreNumerazione.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// Each is a code and a description, parted by a comma.
const QStringList &getTipiDocumento()
{
    if (!PreferenzeStatiche::tipiDocumento) {
        const QString tipi = Preferenze::getPreferenzaString(Definizioni::TIPI_DOCUMENTO);
        PreferenzeStatiche::tipiDocumento =
            (tipi.isEmpty() ? u"OR,Ordine|FI,Fattura accompagnatoria|NC,Nota di credito"_s : tipi).split(u'|');
    }
    return *PreferenzeStatiche::tipiDocumento;
}

/// The other half of the first type that has this one at that position.
std::optional<QString> cercaTipoDocumento(int posizione, const QString &valore)
{
    for (const QString &tipo : getTipiDocumento()) {
        const QList<QStringView> parti = QStringView(tipo).split(u',');
        if (parti.size() == 2 && parti[posizione] == valore)
            return parti[1 - posizione].toString();
    }
    return {};
}

qint64 getCapodanno(int anno)
{
    return QDate(anno, 1, 1).startOfDay().toMSecsSinceEpoch();
}
} // namespace

QStringList GestoreDocumenti::getDescrizioni()
{
    QStringList descrizioni;
    for (const QString &tipo : getTipiDocumento()) {
        if (tipo.contains(u','))
            descrizioni += tipo.section(u',', 1, 1);
    }
    return descrizioni;
}

QString GestoreDocumenti::getCodice(const QString &descrizione)
{
    return cercaTipoDocumento(1, descrizione).value_or(u""_s);
}

QString GestoreDocumenti::getDescrizione(const QString &codice)
{
    const QString cercato = codice.isEmpty() ? Definizioni::TIPODOCUMENTO_ORDINE.toString() : codice;
    return cercaTipoDocumento(0, cercato).value_or(cercato);
}

QStringList GestoreDocumenti::getAnniNumerazioni()
{
    const int anno = QDate::currentDate().year();
    return {QString::number(anno - 1), QString::number(anno), QString::number(anno + 1)};
}

QString GestoreDocumenti::getProssimoNumero(const QString &tipo, const QString &anno)
{
    if (anno.isEmpty())
        return M::m(MCatalogo::NUMERAZIONE_ERRORE_ANNO);
    const qint64 data = getCapodanno(HelperNumber::parseInt(anno));
    return QString::number(OperazioniPianificateCatalogo::getFornitoreNumerazione()->getUltimoNumero(tipo, data) + 1);
}

void GestoreDocumenti::setProssimoNumero(const QString &tipo, const QString &anno, const QString &numero)
{
    const double prossimo = HelperNumber::parse(numero);
    if (NumeroDigitato::isMigliaia(numero, 0) || !(prossimo >= 1 && prossimo <= std::numeric_limits<quint32>::max()))
        throw EccezioneUtente(M::m(MCatalogo::NUMERAZIONE_ERRORE_NUMERO));
    const int annoLetto = HelperNumber::parseInt(anno);
    if (annoLetto < 2000 || annoLetto > 2050)
        throw EccezioneUtente(M::m(MCatalogo::NUMERAZIONE_ERRORE_ANNO));
    const auto numerazione = OperazioniPianificateCatalogo::getFornitoreNumerazione();
    const qint64 data = getCapodanno(annoLetto);
    const qint64 contatore = numerazione->getContatore(qint64(prossimo), data);
    if (contatore == 0)
        throw EccezioneUtente(M::m(MCatalogo::NUMERAZIONE_ERRORE_NUMERO));
    numerazione->setUltimoNumero(tipo, data, contatore - 1);
}

uint GestoreDocumenti::getNumeroDocumentoNormalizzato(const Ordine *ordine, const QString &numero)
{
    static const QRegularExpression conAnno(u"^20\\d{7}\\z"_s);
    uint normalizzato = 0;
    tenta([&] {
        const QString testo = ordine ? QString::number(ordine->getNumeroOrdine()) : numero;
        normalizzato = uint(HelperNumber::parseInt(conAnno.match(testo).hasMatch() ? testo.last(5) : testo));
    });
    return normalizzato;
}
