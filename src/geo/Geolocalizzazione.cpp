#include "geo/Geolocalizzazione.h"

#include "common/HelperString.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "geo/FornitoreMappaNativo.h"
#include "geo/FornitoreMappaWebGUI.h"
#include "objects/clienti/Soggetto.h"

#include <QDateTime>
#include <QtMath>

using namespace Qt::StringLiterals;

namespace {
constexpr double RAGGIO_TERRESTRE = 6378;
constexpr QLatin1StringView LOCALIZZATO("coordinate NOT IN ('', 'x')");
constexpr QLatin1StringView NON_LOCALIZZATO("coordinate IN ('', 'x')");

struct StatoGeo
{
    SottolistaDi<Soggetto> soggettiDaElaborare;
    int contatore = -1;
    std::shared_ptr<Soggetto> attuale;
    uint corrispondentiNonLocalizzati = 0;
    ProgressListenerPtr listener;
};

struct FornitoriGeo
{
    std::shared_ptr<FornitoreMappa> mappa;
    std::shared_ptr<FornitoreMappa> geocoding;
};

DellAccount<StatoGeo> s_geo;
DellAccount<FornitoriGeo> s_fornitoriGeo;
DellAccount<QHash<QString, QString>> s_nomiGenitori(Durata::ricarica());

QString getCondizioneDaGeolocalizzare()
{
    const QString condizione = u"coordinate = '' AND comune <> ''"_s;
    return Preferenze::getPreferenzaBoolean(Definizioni::GEO_INDIRIZZO_RICHIESTO)
               ? condizione + " AND indirizzo <> ''"_L1
               : condizione;
}

ListaDi<Soggetto> leggiSoggetti(const QString &condizione)
{
    return ResolverGenerico::getInstance().getLista<Soggetto>("SELECT * FROM soggetti WHERE "_L1 + condizione
                                                              + " ORDER BY rowid"_L1);
}

SoggettiMappa trovaSoggetti(const QString &condizione, const Valori &valori = {})
{
    SoggettiMappa trovati;
    ResolverGenerico::getInstance().perOgniRiga(
        "SELECT id, coordinate FROM soggetti WHERE "_L1 + condizione + " ORDER BY rowid"_L1, valori,
        [&](const Riga &riga) {
            trovati.append({riga.getTesto(0), PuntoGeo::leggi(riga.getTesto(1))});
        });
    return trovati;
}

SoggettiMappa cercaLocalizzati(const QString &condizione, const Valori &valori)
{
    s_geo.corrispondentiNonLocalizzati = ResolverGenerico::getInstance().eseguiQueryUpdate(
        "SELECT COUNT(*) AS numero FROM soggetti WHERE COALESCE(coordinate, '') IN ('', 'x') AND "_L1 + condizione,
        valori);
    return trovaSoggetti(condizione + " AND "_L1 + LOCALIZZATO, valori);
}

void mettiInCoda(const ListaDi<Soggetto> &soggetti)
{
    s_geo.soggettiDaElaborare = soggetti;
    s_geo.contatore = -1;
    s_geo.attuale = nullptr;
}

const ListaDi<Soggetto> &getCoda()
{
    if (!s_geo.soggettiDaElaborare)
        Geolocalizzazione::inizializzaGeocoding();
    return *s_geo.soggettiDaElaborare;
}

/// The current customer, or the first one of a run that has not begun.
std::shared_ptr<Soggetto> getDiTurno()
{
    return s_geo.contatore != -1 || Geolocalizzazione::next() ? s_geo.attuale : nullptr;
}

/// A download may go on meanwhile: only the place is written, neither over another one nor for an address that is no
/// longer his.
void scriviCoordinate(const QString &coordinate)
{
    const std::shared_ptr<Soggetto> soggetto = s_geo.attuale;
    if (!soggetto) {
        if (const ProgressListenerPtr listener = s_geo.listener)
            listener->popupOk(M::m(MCatalogo::SOGGETTO_NULLO));
        return;
    }
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    const bool isScritto =
        resolver.eseguiQueryUpdate(
            u"UPDATE soggetti SET coordinate = ?, ts = ? WHERE id = ? AND COALESCE(coordinate, '') IN ('', 'x', ?) "
            "AND COALESCE(indirizzo, '') = COALESCE(?, '') AND COALESCE(comune, '') = COALESCE(?, '')"_s,
            {coordinate, double(QDateTime::currentMSecsSinceEpoch()), soggetto->getId(), soggetto->getCoordinate(),
             soggetto->getIndirizzo(), soggetto->getComune()})
        > 0;
    if (isScritto && resolver.isRegistraModifiche())
        resolver.registraModifica(Soggetto::tabella().nome());
    punto.conferma();
    if (isScritto)
        soggetto->setCoordinate(coordinate);
}
} // namespace

Geolocalizzazione::Conteggio Geolocalizzazione::conta()
{
    Conteggio conteggio;
    const QString sql = u"SELECT TOTAL(%1), TOTAL(%2), TOTAL(%3) FROM soggetti"_s.arg(
        LOCALIZZATO, getCondizioneDaGeolocalizzare(), NON_LOCALIZZATO);
    ResolverGenerico::getInstance().perOgniRiga(sql, {}, [&](const Riga &riga) {
        conteggio = {uint(riga.getNumero(0)), uint(riga.getNumero(1)), uint(riga.getNumero(2) - riga.getNumero(1))};
    });
    return conteggio;
}

ListaDi<Soggetto> Geolocalizzazione::getSoggettiNonGeolocalizzati()
{
    s_geo.contatore = -1;
    return leggiSoggetti(NON_LOCALIZZATO);
}

ListaDi<Soggetto> Geolocalizzazione::getSoggettiDaGeolocalizzare()
{
    mettiInCoda(leggiSoggetti(getCondizioneDaGeolocalizzare()));
    return getCoda();
}

SoggettiMappa Geolocalizzazione::getSoggettiGeolocalizzati()
{
    s_geo.corrispondentiNonLocalizzati = 0;
    return trovaSoggetti(LOCALIZZATO);
}

SoggettiMappa Geolocalizzazione::getSoggettiAppuntamenti(qint64 da, qint64 a)
{
    return cercaLocalizzati(u"datavisita BETWEEN ? AND ?"_s, {da, a});
}

SoggettiMappa Geolocalizzazione::getSoggettiGruppo(const QString &gruppo)
{
    return cercaLocalizzati(u"gruppo = ?"_s, {gruppo});
}

uint Geolocalizzazione::getSoggettiCorrispondentiNonLocalizzati()
{
    return s_geo.corrispondentiNonLocalizzati;
}

SoggettiMappa Geolocalizzazione::getSoggettiVicinoSoggetto(uint km, const Soggetto &centro)
{
    if (const std::optional<PuntoGeo> punto = PuntoGeo::leggi(centro.getCoordinate()))
        return getSoggettiVicinoCoordinate(km, punto->latitudine, punto->longitudine, centro.getId());
    s_geo.corrispondentiNonLocalizzati = 0;
    if (const ProgressListenerPtr listener = s_geo.listener)
        listener->errore(Errore(M::m(MCatalogo::GEO_SOGGETTO_NON_LOCALIZZATO)));
    return {};
}

SoggettiMappa Geolocalizzazione::getSoggettiVicinoCoordinate(uint km, double latitudine, double longitudine,
                                                             const QString &idEscluso)
{
    inizializzaGeolocalizzazione();
    s_geo.corrispondentiNonLocalizzati = 0;

    // Nobody is nearer than his latitude alone makes him; the cast reads the text's first number.
    const double fascia = qRadiansToDegrees(km / RAGGIO_TERRESTRE) + 1e-6;
    SoggettiMappa vicini = trovaSoggetti(u"CAST(REPLACE(coordinate, ',', '.') AS REAL) BETWEEN ? AND ?"_s,
                                         {latitudine - fascia, latitudine + fascia});
    vicini.removeIf([&](const SoggettoMappa &soggetto) {
        const std::optional<PuntoGeo> &punto = soggetto.punto;
        return !punto || soggetto.id == idEscluso
               || !(getDistanza(latitudine, longitudine, punto->latitudine, punto->longitudine) < km);
    });
    return vicini;
}

double Geolocalizzazione::getDistanza(double lat1, double lon1, double lat2, double lon2)
{
    const double senoLat = std::sin(qDegreesToRadians(lat2 - lat1) / 2);
    const double senoLon = std::sin(qDegreesToRadians(lon2 - lon1) / 2);
    const double coseni = std::cos(qDegreesToRadians(lat1)) * std::cos(qDegreesToRadians(lat2));
    const double a = std::min(senoLat * senoLat + senoLon * senoLon * coseni, 1.0);
    return RAGGIO_TERRESTRE * 2 * std::atan2(std::sqrt(a), std::sqrt(1 - a));
}

void Geolocalizzazione::inizializzaGeocoding(const SottolistaDi<Soggetto> &soggetti)
{
    isGeocoding = true;
    mettiInCoda(soggetti ? *soggetti : leggiSoggetti(getCondizioneDaGeolocalizzare()));
}

bool Geolocalizzazione::next()
{
    const ListaDi<Soggetto> &coda = getCoda();
    s_geo.attuale = coda.value(++s_geo.contatore);
    if (!s_geo.attuale) {
        s_geo.contatore = -1;
        return false;
    }
    // He may have moved since the queue was made. Who has been placed since stays as he was, and is not placed again.
    const auto riletto = ResolverGenerico::getInstance().getOggetto<Soggetto>(s_geo.attuale->getId());
    if (riletto && riletto->getCoordinate() == s_geo.attuale->getCoordinate())
        s_geo.attuale = riletto;
    return true;
}

int Geolocalizzazione::getContatore()
{
    return s_geo.contatore;
}

std::shared_ptr<Soggetto> Geolocalizzazione::getSoggettoGeocodingAttuale()
{
    return s_geo.attuale;
}

uint Geolocalizzazione::getNumeroGeocoding()
{
    return isGeocoding ? uint(getCoda().size()) : 0;
}

QString Geolocalizzazione::getDescrizioneIndirizzo()
{
    const std::shared_ptr<Soggetto> soggetto = getDiTurno();
    if (!soggetto)
        return u""_s;
    QString testo = soggetto->getIndirizzo();
    testo.remove(u',').replace(u' ', u'-').replace(u'/', u'-').replace(u'\\', u'-');
    if (!testo.isEmpty())
        testo += u',';
    testo += soggetto->getComune();
    return HelperString::apostrofi(testo);
}

QString Geolocalizzazione::getDescrizioneProssimoSoggetto()
{
    const std::shared_ptr<Soggetto> soggetto = getDiTurno();
    return soggetto ? getDescrizioneSoggetto(*soggetto) : M::m(MCatalogo::GEO_NESSUN_SOGGETTO);
}

QString Geolocalizzazione::getDescrizioneSoggetto(const Soggetto &soggetto)
{
    if (!soggetto.isSede())
        return soggetto.getDenominazione();
    const QString &id = soggetto.getSedeAggiuntiva();
    if (!s_nomiGenitori.contains(id)) {
        if (const auto genitore = ResolverGenerico::getInstance().getOggetto<Soggetto>(id))
            s_nomiGenitori.insert(id, genitore->getDenominazione());
    }
    return s_nomiGenitori.value(id) + " - "_L1 + soggetto.getDenominazione();
}

void Geolocalizzazione::saltaSoggettoAttuale()
{
    scriviCoordinate(u"x"_s);
}

void Geolocalizzazione::impostaCoordinate(const QString &latitudine, const QString &longitudine)
{
    scriviCoordinate(latitudine + u' ' + longitudine);
}

std::shared_ptr<FornitoreMappa> Geolocalizzazione::getFornitoreMappa()
{
    if (!s_fornitoriGeo.mappa) {
        const QString nativo = Definizioni::GEO_FORNITORE_NATIVO;
        if (Preferenze::getPreferenzaString(Definizioni::GEO_FORNITORE, nativo) == nativo)
            s_fornitoriGeo.mappa = std::make_shared<FornitoreMappaNativo>();
        else
            s_fornitoriGeo.mappa = std::make_shared<FornitoreMappaWebGUI>();
        s_fornitoriGeo.geocoding = std::make_shared<FornitoreMappaWebGUI>();
    }
    return isGeocoding ? s_fornitoriGeo.geocoding : s_fornitoriGeo.mappa;
}

void Geolocalizzazione::setListener(const ProgressListenerPtr &listener)
{
    if (!listener)
        return;
    s_geo.listener = listener;
    getFornitoreMappa()->setListener(listener);
}

void Geolocalizzazione::svuotaCache()
{
    s_geo.svuota();
}
