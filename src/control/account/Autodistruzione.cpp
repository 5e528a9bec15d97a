#include "control/account/Autodistruzione.h"

#include "common/HelperDate.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "objects/ResolverCatalogo.h"

#include <QDateTime>

#include <cmath>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
constexpr double GIORNO = HelperDate::MILLISECONDS_PER_DAY;

struct Tolleranza
{
    Chiave limite; ///< how long the company lets him go on
    double predefinito;
    Chiave testo;
};

constexpr Tolleranza PER_UTENTE{D::AUTODISTRUZIONE_SOFT_LIMITE_USERNAME, 2 * GIORNO,
                                MCatalogo::AUTODISTRUZIONE_SOFT_UTENTE};
constexpr Tolleranza PER_PASSWORD{D::AUTODISTRUZIONE_SOFT_LIMITE_PASSWORD, 0, MCatalogo::AUTODISTRUZIONE_SOFT_PASSWORD};
constexpr double LIMITE_SENZA_SCELTA = 4 * GIORNO;

void segnala(QLatin1StringView fatto, const QString &utente)
{
    GestoreEccezioni::gestisciEccezioneNascosta("Autodistruzione "_L1 + fatto + u' ' + utente + u'@'
                                                + Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA));
}

QString getTesto(Chiave chiave, double millisecondi)
{
    // A day that has begun counts: nobody is told of 0 days while some time is left.
    const QString giorni = QString::number(int(std::ceil(millisecondi / GIORNO)));
    return M::m(chiave).replace("[num]"_L1, giorni);
}
} // namespace

void Autodistruzione::esegui(const QString &utente)
{
    // One failure must not save the rest.
    const bool riusciti[] = {
        tenta([] { Modalita::setModalita(Modalita::MODALITA_PUBBLICO); }),
        tenta(&ManutenzioneDB::eliminaArticoliNonOrdinati),
        tenta([] { HelperFile::eliminaSottocartellaEsterna(ResolverCatalogo::getInstance().getNomeCartella()); }),
        tenta([] { HelperFile::eliminaCartella(CartellaImmagini::getInterna()); }),
    };
    PreferenzeStatiche::aggiornaCartellaImmagini();
    if (std::ranges::all_of(riusciti, [](bool riuscito) { return riuscito; }))
        segnala("effettuata"_L1, utente);
}

QString Autodistruzione::avvisa(Motivo motivo, const QString &utente)
{
    const Tolleranza &tolleranza = motivo == Motivo::Utente ? PER_UTENTE : PER_PASSWORD;
    double limite = Preferenze::getPreferenzaNumber(tolleranza.limite, tolleranza.predefinito);
    if (!(limite > 0))
        limite = LIMITE_SENZA_SCELTA;

    const double adesso = double(QDateTime::currentMSecsSinceEpoch());
    double inizio = Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO);
    if (!(inizio > 0 && inizio <= adesso)) { // a clock that was ahead would lend him days
        inizio = adesso;
        Preferenze::setPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO, inizio);
        Preferenze::setPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_FINE, inizio + limite);
        segnala("inizio"_L1, utente);
    }
    const double rimasti = inizio + limite - adesso;
    if (rimasti >= 0)
        return getTesto(tolleranza.testo, rimasti);
    esegui(utente);
    return getTesto(MCatalogo::AUTODISTRUZIONE_SOFT_SCADUTA, limite);
}
