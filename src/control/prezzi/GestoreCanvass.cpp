#include "control/prezzi/GestoreCanvass.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/rete/TestoJSON.h"
#include "common/testi/M.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDateTime>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
/// One promotion; a member that is absent reads as "" or 0.
struct RegolaCanvass
{
    QJsonObject membri;
    QStringList categorie = getElenco("categorie");

    bool ha(const char *nome) const { return membri.contains(QLatin1StringView(nome)); }
    QString getTesto(const char *nome) const { return getTestoJSON(membri[QLatin1StringView(nome)]); }
    double getNumero(const char *nome) const { return HelperNumber::parse(getTesto(nome)); }
    int getIntero(const char *nome) const { return HelperNumber::parseInt(getTesto(nome)); }
    QStringList getElenco(const char *nome) const { return getTesto(nome).split(u',', Qt::SkipEmptyParts); }
};

/// The number of the free field that a setting names as "campo1" to "campo3"; else 0.
int getNumeroCampoLibero(QStringView chiave)
{
    return int(QStringList{u"campo1"_s, u"campo2"_s, u"campo3"_s}.indexOf(Preferenze::getPreferenzaString(chiave))) + 1;
}

bool isPrezzoRimpiazzato(const RigaOrdine &riga)
{
    return HelperNumber::parse(riga.getCampo1()) > 0
           && Preferenze::getPreferenzaBoolean(Definizioni::CANVASS_RIMPIAZZA_PREZZI_NETTI);
}

/// The order's own price list. One that no promotion names may have another name by now.
QString getListino(const QJsonArray &regole, const Ordine &ordine)
{
    const QString suo = ordine.getListino();
    const auto isSua = [&](const QJsonValue &membri) { return getTestoJSON(membri["listino"_L1]) == suo; };
    return std::ranges::any_of(regole, isSua) ? suo : OrdineCorrente::getCodiceListinoCorrente(&ordine);
}
} // namespace

/// One pass of the rules over an order.
class GestoreCanvass::Giro
{
public:
    /// Takes back what earlier passes gave.
    Giro(const ListaDi<RigaOrdine> &righe, Ordine &ordine, const QString &listino);

    bool isApplicabile(const RegolaCanvass &regola) const;
    void applica(const RegolaCanvass &regola);

private:
    struct Somma
    {
        double importo = 0;
        double pezzi = 0;
    };

    void sommaCategorie();
    Somma getSomma(const QStringList &categorie) const;
    bool isObiettivoRaggiunto(const RegolaCanvass &regola) const;
    bool isStoriaAdatta(const RegolaCanvass &regola) const;
    bool isConsegnaInTempo(const RegolaCanvass &regola) const;
    void sconta(const RegolaCanvass &regola);
    /// The discount text with these values as its terms of the promotions' kind.
    QString getConValori(const QString &sconti, const QString &valori);

    const ListaDi<RigaOrdine> &m_righe;
    Ordine &m_ordine;
    const std::shared_ptr<Soggetto> m_cliente = m_ordine.getCliente();
    const QString m_listino;
    const uint m_tipoImporto = Preferenze::getPreferenzaUInt(Definizioni::CANVASS_TIPO_IMPORTO);
    const bool m_isPrezziNetti = Preferenze::getPreferenzaBoolean(Definizioni::CANVASS_RIMPIAZZA_PREZZI_NETTI);
    double m_risultatoPrecedente = 0;
    QHash<QString, ListaDi<RigaOrdine>> m_righePerCategoria;
    QHash<QString, Somma> m_somme; ///< by category
    QStringList m_applicate; ///< the categories of the rules that applied
    QHash<std::pair<QString, QString>, QString> m_testi; ///< many lines share few discount texts
};

GestoreCanvass::Giro::Giro(const ListaDi<RigaOrdine> &righe, Ordine &ordine, const QString &listino)
    : m_righe(righe), m_ordine(ordine), m_listino(listino)
{
    if (const int campo = getNumeroCampoLibero(Definizioni::CANVASS_CAMPO_RISULTATO); campo > 0 && m_cliente)
        m_risultatoPrecedente = HelperNumber::parse(m_cliente->getCampoNumero(campo));
    ordine.setSezionaleForzato({});

    RigaOrdine::caricaArticoli(righe);
    const int campoCategoria = getNumeroCampoLibero(Definizioni::CANVASS_CAMPO_ARTICOLO);
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        riga->setSconti(getConValori(riga->getSconti(), u"0"_s));
        if (isPrezzoRimpiazzato(*riga))
            riga->setPrezzo(getPrezzoOriginario(*riga));
        if (const QString categoria = riga->getCampoArticolo(campoCategoria); !categoria.isEmpty())
            m_righePerCategoria[categoria].append(riga);
    }
    sommaCategorie();
}

QString GestoreCanvass::Giro::getConValori(const QString &sconti, const QString &valori)
{
    QString &testo = m_testi[{sconti, valori}];
    if (testo.isEmpty())
        testo = HelperSconto::setSconto(sconti, valori, HelperSconto::SCONTO_GESTORE_RIGHE);
    return testo;
}

void GestoreCanvass::Giro::sommaCategorie()
{
    for (auto categoria = m_righePerCategoria.cbegin(); categoria != m_righePerCategoria.cend(); ++categoria) {
        Somma &somma = m_somme[categoria.key()] = {};
        for (const std::shared_ptr<RigaOrdine> &riga : *categoria) {
            somma.pezzi += riga->getQuantita();
            if (m_tipoImporto == 0) {
                somma.importo += riga->getPrezzoTotaleListino();
            } else if (m_tipoImporto == 1) {
                const double sconto = HelperSconto::getSconto(getConValori(riga->getSconti(), u"0"_s));
                somma.importo += riga->getPrezzoTotaleListino() * (1 - sconto / 100);
            }
        }
    }
}

GestoreCanvass::Giro::Somma GestoreCanvass::Giro::getSomma(const QStringList &categorie) const
{
    Somma totale;
    for (const QString &categoria : categorie) {
        const Somma somma = m_somme.value(categoria);
        totale.importo += somma.importo;
        totale.pezzi += somma.pezzi;
    }
    return totale;
}

bool GestoreCanvass::Giro::isApplicabile(const RegolaCanvass &regola) const
{
    if (!regola.ha("categorie") || (regola.ha("listino") && regola.getTesto("listino") != m_listino)
        || m_applicate.contains(regola.getTesto("esclusiva")) || !isObiettivoRaggiunto(regola))
        return false;
    const auto isOrdinata = [this](const QString &categoria) { return m_somme.value(categoria).pezzi > 0; };
    if (regola.ha("categorie_richieste_o")
        && std::ranges::none_of(regola.getElenco("categorie_richieste_o"), isOrdinata))
        return false;
    if (const QString codice = regola.getTesto("articolo_codice");
        !codice.isEmpty() && regola.ha("articolo_minore_di")) {
        double quantita = 0;
        for (const std::shared_ptr<RigaOrdine> &riga : m_righe)
            quantita += riga->getCodiceArticolo() == codice ? riga->getQuantita() : 0;
        if (HelperNumber::pulisci(quantita) >= regola.getNumero("articolo_minore_di"))
            return false;
    }
    if (regola.getIntero("clientenuovo") == 1 && !(m_cliente && m_cliente->getCodice().isEmpty()))
        return false;
    return isConsegnaInTempo(regola) && isStoriaAdatta(regola);
}

bool GestoreCanvass::Giro::isObiettivoRaggiunto(const RegolaCanvass &regola) const
{
    if (regola.ha("target_precedente_minimo")) {
        const double massimo = regola.getNumero("target_precedente_massimo");
        if (m_risultatoPrecedente <= regola.getNumero("target_precedente_minimo")
            || (massimo > 0 && m_risultatoPrecedente > massimo))
            return false;
    }
    const Somma somma = getSomma(regola.categorie);
    // Binary numbers may miss by a hair an amount that is reached to the cent.
    const auto isSotto = [](double valore, double soglia) { return valore < soglia - 1e-7; };
    if ((regola.ha("pezzi_minimo") && isSotto(somma.pezzi, regola.getNumero("pezzi_minimo")))
        || (regola.ha("importo_minimo") && isSotto(somma.importo, regola.getNumero("importo_minimo"))))
        return false;
    return !regola.ha("target_incremento_percentuale") || m_risultatoPrecedente <= 0
           || !isSotto(somma.importo,
                       m_risultatoPrecedente * (1 + regola.getNumero("target_incremento_percentuale") / 100));
}

/// How often the customer has had this promotion lately, and how much he ordered the last time.
bool GestoreCanvass::Giro::isStoriaAdatta(const RegolaCanvass &regola) const
{
    const QString sezionale = regola.getTesto("sezionale");
    const int giorni = regola.getIntero("primo");
    if (!m_cliente || sezionale.isEmpty() || giorni <= 0)
        return true;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const bool isSoloSenzaSede = regola.getIntero("sede") == 1 && !DBObject::isIdValido(m_ordine.getIdSede());
    const QStringList precedenti = resolver.getValoriCampoQuery(
        u"SELECT id FROM ordini WHERE id <> ? AND cliente = ? AND stato <> ? AND data > ? AND sezionale = ?"
        " AND (NOT ? OR sede IS NULL OR sede IN ('', 0)) ORDER BY rowid"_s,
        {m_ordine.getId(), m_ordine.getIdCliente(), Definizioni::ORDINE_STATO_BOZZA.toString(),
         QDateTime::currentMSecsSinceEpoch() - giorni * HelperDate::MILLISECONDS_PER_DAY, sezionale, isSoloSenzaSede});
    if (precedenti.size() != regola.getIntero("primoesatto"))
        return false;

    const double pezziRichiesti = regola.getNumero("precedentepezzi");
    const double importoRichiesto = regola.getNumero("precedenteimporto");
    if (precedenti.isEmpty() || (pezziRichiesti <= 0 && importoRichiesto <= 0))
        return true;
    const std::shared_ptr<Ordine> ultimo = resolver.getOggetto<Ordine>(precedenti.last());
    if (!ultimo)
        return true;
    // From its lines: its own recalculation would run the promotions on it.
    Somma somma;
    for (const std::shared_ptr<RigaOrdine> &riga : ultimo->getRigheTutte(false)) {
        somma.pezzi += riga->getQuantita() + riga->getQuantitaOmaggio();
        somma.importo += riga->getPrezzoTotaleListino();
    }
    return (pezziRichiesti <= 0 || HelperNumber::pulisci(somma.pezzi) >= pezziRichiesti)
           && (importoRichiesto <= 0 || HelperNumber::arrotondaTotale(somma.importo) >= importoRichiesto);
}

bool GestoreCanvass::Giro::isConsegnaInTempo(const RegolaCanvass &regola) const
{
    if (!regola.ha("consegna_entro"))
        return true;
    const qint64 giorno = HelperDate::getFromDMYm(regola.getTesto("consegna_entro"));
    const qint64 consegna = m_ordine.getDataPrevista();
    return giorno != 0 && consegna != 0 && consegna <= HelperDate::getDataMaxOrario(giorno);
}

void GestoreCanvass::Giro::applica(const RegolaCanvass &regola)
{
    if (regola.ha("sconto"))
        sconta(regola);
    if (regola.ha("trasporto"))
        m_ordine.setSpesePromozione(regola.getNumero("trasporto"));
    if (const QString sezionale = regola.getTesto("sezionale"); !sezionale.isEmpty())
        m_ordine.setSezionaleForzato(sezionale);
    if (const QString errore = regola.getTesto("errore"); !errore.isEmpty())
        throw EccezioneUtente(M::m(errore));
    m_applicate += regola.categorie;
}

void GestoreCanvass::Giro::sconta(const RegolaCanvass &regola)
{
    const QString valori = regola.getTesto("sconto");
    const bool isNetto = m_isPrezziNetti && regola.getIntero("sconto_netto") == 1;
    const bool isAggiunto = regola.getIntero("sconto_aggiungi") == 1;
    QStringList categorie = regola.categorie;
    categorie.removeDuplicates();
    for (const QString &categoria : std::as_const(categorie)) {
        for (const std::shared_ptr<RigaOrdine> &riga : std::as_const(m_righePerCategoria)[categoria]) {
            if (isNetto) {
                // The line's first field keeps the price that the next pass starts from.
                if (HelperNumber::parse(riga->getCampo1()) == 0)
                    riga->setCampo1(HelperNumber::getTesto(riga->getPrezzo()));
                riga->setPrezzo(HelperSconto::getPrezzoScontato(riga->getPrezzo(), valori));
            } else if (isAggiunto) {
                const QString presenti =
                    HelperSconto::getScontiSpecifici(riga->getSconti(), HelperSconto::SCONTO_GESTORE_RIGHE);
                riga->setSconti(getConValori(riga->getSconti(), presenti + u'+' + valori));
            } else {
                riga->setSconti(getConValori(riga->getSconti(), valori));
            }
        }
    }
    if (isNetto)
        sommaCategorie();
}

std::unique_ptr<GestoreCanvass> GestoreCanvass::getInstancePreferenza()
{
    if (Preferenze::getPreferenzaString(Definizioni::CANVASS_CAMPO_ARTICOLO).isEmpty())
        return nullptr;
    // The parser takes only objects and arrays: in an array any value can be read.
    const QByteArray testo = '[' + Preferenze::getPreferenzaString(Definizioni::CANVASS_DATI).toUtf8() + ']';
    const QJsonArray valori = QJsonDocument::fromJson(testo).array();
    if (valori.size() != 1 || valori.first().isNull())
        return nullptr;
    return std::make_unique<GestoreCanvass>(valori.first());
}

double GestoreCanvass::getPrezzoOriginario(const RigaOrdine &riga)
{
    return isPrezzoRimpiazzato(riga) ? HelperNumber::parse(riga.getCampo1()) : riga.getPrezzo();
}

void GestoreCanvass::dimenticaPrezzoOriginario(RigaOrdine &riga)
{
    if (isPrezzoRimpiazzato(riga))
        riga.setCampo1(u""_s);
}

QString GestoreCanvass::getSconti(const ListaDi<RigaOrdine> &righe, Ordine &ordine) const
{
    if (!m_regole.isArray())
        return {};
    const QJsonArray regole = m_regole.toArray();
    Giro giro(righe, ordine, getListino(regole, ordine));
    for (const QJsonValue &membri : regole) {
        if (const RegolaCanvass regola{membri.toObject()}; giro.isApplicabile(regola))
            giro.applica(regola);
    }
    return RIGHE_IMPOSTATE;
}
