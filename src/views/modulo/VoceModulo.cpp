#include "views/modulo/VoceModulo.h"

#include "common/HelperDate.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "views/modulo/SceltaCampo.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
QString mostraTotale(const QString &valore)
{
    return HelperNumber::rappresentaTotale(HelperNumber::parse(valore));
}
/// With all its decimals, and the comma of every other number that the user reads.
QString mostraNumero(const QString &valore)
{
    return QString(valore).replace(u'.', u',');
}
QString interpretaNumero(const QString &testo)
{
    return HelperNumber::getTesto(HelperNumber::parse(testo));
}
QString interpretaIntero(const QString &testo)
{
    return QString::number(HelperNumber::parseInt(testo));
}
bool isInteroFrainteso(const QString &testo)
{
    const double numero = std::trunc(HelperNumber::parse(testo));
    return NumeroDigitato::isMigliaia(testo, 0) || numero != HelperNumber::parseInt(testo);
}
bool isTotaleFrainteso(const QString &testo)
{
    return NumeroDigitato::isFrainteso(testo, PreferenzeStaticheCommon::decimaliTotali);
}
QString mostraDataOra(const QString &valore)
{
    const qint64 data = valore.toLongLong();
    return HelperDate::isInitialized(data) ? HelperDate::getDMYHM(data) : u""_s;
}
QString mostraData(const QString &valore)
{
    const qint64 data = valore.toLongLong();
    return HelperDate::isInitialized(data) ? HelperDate::getDMY(data) : u""_s;
}
} // namespace

constexpr GenereCampo GenereCampo::TESTO{};
constexpr GenereCampo GenereCampo::TELEFONO{.tastiera = Qt::ImhDialableCharactersOnly};
constexpr GenereCampo GenereCampo::EMAIL{.tastiera = Qt::ImhEmailCharactersOnly};
constexpr GenereCampo GenereCampo::CODICE{
    .interpreta = [](const QString &testo) { return testo.simplified().remove(u' '); }};
constexpr GenereCampo GenereCampo::INTERO{
    .interpreta = interpretaIntero, .isFrainteso = isInteroFrainteso, .tastiera = Qt::ImhFormattedNumbersOnly};
constexpr GenereCampo GenereCampo::TOTALE{.mostra = mostraTotale,
                                          .interpreta = interpretaNumero,
                                          .isFrainteso = isTotaleFrainteso,
                                          .tastiera = Qt::ImhFormattedNumbersOnly};
constexpr GenereCampo GenereCampo::DATA_ORA{.mostra = mostraDataOra, .scegli = SceltaCampo::daCalendario};
constexpr GenereCampo GenereCampo::DATA{.mostra = mostraData, .scegli = SceltaCampo::daGiorno};
constexpr GenereCampo GenereCampo::PASSWORD{
    .tastiera = int(Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoAutoUppercase | Qt::ImhNoPredictiveText)};
constexpr GenereCampo GenereCampo::NUMERO{.interpreta = interpretaNumero, .tastiera = Qt::ImhFormattedNumbersOnly};
constexpr GenereCampo GenereCampo::NOTA{.pagina = u"RigaNota", .isLargo = true};
constexpr GenereCampo GenereCampo::INTERRUTTORE{.pagina = u"RigaInterruttore", .isLargo = true};
constexpr GenereCampo GenereCampo::CONTATORE{.mostra = mostraNumero,
                                             .interpreta = interpretaNumero,
                                             .tastiera = Qt::ImhFormattedNumbersOnly,
                                             .pagina = u"RigaContatore",
                                             .isLargo = true};
constexpr GenereCampo GenereCampo::AZIONE{.pagina = u"RigaAzione", .isLargo = true};
constexpr GenereCampo GenereCampo::LETTURA{.pagina = u"RigaLettura", .isLargo = true};
constexpr GenereCampo GenereCampo::LETTURA_TOTALE{.mostra = mostraTotale, .pagina = u"RigaLettura", .isLargo = true};

bool PreferenzaCampo::isAccesa() const
{
    return !chiave.isEmpty() && Preferenze::getPreferenzaBoolean(chiave + seguito, predefinita);
}

int PreferenzaCampo::getNumero() const
{
    return chiave.isEmpty() ? 0 : HelperNumber::parseIntPositivo(Preferenze::getPreferenzaString(chiave + seguito));
}
