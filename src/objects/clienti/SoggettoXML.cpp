// The customer outside the database: the company's downloads, the orders sent to it, the visits.
#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/clienti/Clienti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/FigliXML.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/prezzi/Sconto.h"

#include <QJsonObject>

#include <array>

using namespace Qt::StringLiterals;

namespace {
/// A tag as the XML functions take it.
struct Nome
{
    constexpr Nome(Chiave chiave)
    {
        for (qsizetype i = 0; i < chiave.size(); ++i)
            lettere[size_t(i)] = char(chiave[i].unicode());
    }
    operator const char *() const { return lettere.data(); }

    std::array<char, 8> lettere{};
};

/// A field with its three outside forms.
struct Campo
{
    Nome nome;
    void (*leggi)(Soggetto &soggetto, const ElementoXML &xml, const char *nome);
    void (*scrivi)(const Soggetto &soggetto, const ElementoXML &xml, const char *nome);
    QJsonValue (*getJson)(const Soggetto &soggetto); ///< undefined: no key
};

enum Regola {
    SEMPRE = 0,
    LETTO_SE_PIENO = 1, ///< an empty or missing element leaves the field as it was
    JSON_SE_PIENO = 2,
};

template<auto Prendi, auto Imposta, int regola = SEMPRE>
constexpr Campo testo(Chiave nome)
{
    return {nome,
            [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                const QString valore = HelperXML::getString(xml, tag);
                if (!(regola & LETTO_SE_PIENO) || !valore.isEmpty())
                    (soggetto.*Imposta)(valore);
            },
            [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                HelperXML::aggiungiFiglioNonVuoto(xml, tag, (soggetto.*Prendi)());
            },
            [](const Soggetto &soggetto) {
                const QString &valore = (soggetto.*Prendi)();
                return (regola & JSON_SE_PIENO) && valore.isEmpty() ? QJsonValue(QJsonValue::Undefined)
                                                                    : QJsonValue(valore);
            }};
}

void scriviNumero(const ElementoXML &xml, const char *tag, double valore, double assente = 0)
{
    if (valore != assente)
        HelperXML::aggiungiFiglioNonVuoto(xml, tag, {}, valore);
}

template<auto Prendi, auto Imposta, int assente = 0>
constexpr Campo numero(Chiave nome)
{
    return {nome,
            [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                (soggetto.*Imposta)(HelperXML::getNumber(xml, tag, assente));
            },
            [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                scriviNumero(xml, tag, (soggetto.*Prendi)(), assente);
            },
            [](const Soggetto &soggetto) { return QJsonValue((soggetto.*Prendi)()); }};
}

constexpr Campo DATA_VISITA = {Soggetto::XML_DATAVISITA,
                               [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                   const QString valore = HelperXML::getString(xml, tag);
                                   if (valore.isEmpty())
                                       return;
                                   HelperXML::getDate(xml, tag); // a download names it when it is none
                                   soggetto.setDataVisita(HelperDate::getDate(HelperNumber::parse(valore)));
                               },
                               [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                   scriviNumero(xml, tag, double(soggetto.getDataVisita()));
                               },
                               [](const Soggetto &soggetto) {
                                   return soggetto.getDataVisita() == 0 ? QJsonValue(u""_s)
                                                                        : QJsonValue(soggetto.getDataVisita());
                               }};

constexpr Campo INTERVALLO_VISITA = {
    Soggetto::XML_INTERVALLOVISITA,
    [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
        if (const QString valore = HelperXML::getString(xml, tag); !valore.isEmpty())
            soggetto.setIntervalloVisita(HelperNumber::parseInt(valore));
    },
    [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
        scriviNumero(xml, tag, soggetto.getIntervalloVisita());
    },
    [](const Soggetto &soggetto) { return QJsonValue(soggetto.getIntervalloVisita()); }};

constexpr Campo SCONTI = {Soggetto::XML_SCONTI,
                          [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                              soggetto.setSconti(HelperXML::getString(xml, tag));
                              if (soggetto.getSconti().isEmpty()) { // the plain percentages of older companies
                                  soggetto.setSconti(
                                      HelperSconto::setSconto({}, HelperXML::getString(xml, Nome(Soggetto::XML_SCONTO)),
                                                              HelperSconto::SCONTO_SOGGETTO));
                              }
                          },
                          [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                              if (soggetto.getSconti() != "0"_L1)
                                  HelperXML::aggiungiFiglioNonVuoto(xml, tag, soggetto.getSconti());
                          },
                          [](const Soggetto &soggetto) { return QJsonValue(soggetto.getSconti()); }};

constexpr Campo STATISTICHE = {Soggetto::XML_STATISTICHE_STRINGA,
                               [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                   QString valore = HelperXML::getString(xml, tag);
                                   if (valore.isEmpty()) {
                                       for (const ElementoXML &serie : HelperXML::getListaElementi(xml, "xstat"))
                                           valore += HelperXML::getMarkup(serie);
                                   }
                                   soggetto.setStatisticheStringa(valore);
                               },
                               [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                   HelperXML::aggiungiFiglioNonVuoto(xml, tag, soggetto.getStatisticheStringa());
                               },
                               [](const Soggetto &soggetto) { return QJsonValue(soggetto.getStatisticheStringa()); }};

constexpr Campo BLOCCATO = {Soggetto::XML_BLOCCATO,
                            [](Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                soggetto.setBloccato(HelperXML::getBoolean(xml, tag));
                            },
                            [](const Soggetto &soggetto, const ElementoXML &xml, const char *tag) {
                                scriviNumero(xml, tag, soggetto.isBloccato());
                            },
                            [](const Soggetto &soggetto) { return QJsonValue(soggetto.isBloccato()); }};

/// In the order in which they are written.
constexpr Campo CAMPI[] = {
    testo<&Soggetto::getCodice, &Soggetto::setCodice, JSON_SE_PIENO>(Soggetto::XML_CODICE),
    testo<&Soggetto::getDenominazione, &Soggetto::setDenominazione, JSON_SE_PIENO>(Soggetto::XML_DENOMINAZIONE),
    testo<&Soggetto::getIndirizzo, &Soggetto::setIndirizzo, JSON_SE_PIENO>(Soggetto::XML_INDIRIZZO),
    testo<&Soggetto::getComune, &Soggetto::setComune, JSON_SE_PIENO>(Soggetto::XML_COMUNE),
    testo<&Soggetto::getCodiceFiscale, &Soggetto::setCodiceFiscale>(Soggetto::XML_CODICEFISCALE),
    testo<&Soggetto::getPartitaIva, &Soggetto::setPartitaIva>(Soggetto::XML_PARTITAIVA),
    testo<&Soggetto::getTelefono, &Soggetto::setTelefono>(Soggetto::XML_TELEFONO),
    testo<&Soggetto::getFax, &Soggetto::setFax>(Soggetto::XML_FAX),
    testo<&Soggetto::getCellulare, &Soggetto::setCellulare>(Soggetto::XML_CELLULARE),
    testo<&Soggetto::getEmail, &Soggetto::setEmail, LETTO_SE_PIENO>(Soggetto::XML_EMAIL),
    testo<&Soggetto::getPec, &Soggetto::setPec, LETTO_SE_PIENO>(Soggetto::XML_PEC),
    testo<&Soggetto::getPagamento, &Soggetto::setPagamento>(Soggetto::XML_PAGAMENTO),
    testo<&Soggetto::getBanca, &Soggetto::setBanca>(Soggetto::XML_BANCA),
    testo<&Soggetto::getIban, &Soggetto::setIban, LETTO_SE_PIENO>(Soggetto::XML_IBAN),
    testo<&Soggetto::getCap, &Soggetto::setCap>(Soggetto::XML_CAP),
    testo<&Soggetto::getProvincia, &Soggetto::setProvincia>(Soggetto::XML_PROVINCIA),
    testo<&Soggetto::getChiusura, &Soggetto::setChiusura>(Soggetto::XML_CHIUSURA),
    testo<&Soggetto::getListino, &Soggetto::setListino>(Soggetto::XML_LISTINO),
    numero<&Soggetto::getFidomax, &Soggetto::setFidomax>(Soggetto::XML_FIDOMAX),
    numero<&Soggetto::getScoperto, &Soggetto::setScoperto>(Soggetto::XML_SCOPERTO),
    testo<&Soggetto::getAgente, &Soggetto::setAgente>(Soggetto::XML_AGENTE),
    testo<&Soggetto::getTipo, &Soggetto::setTipo>(Soggetto::XML_TIPO),
    testo<&Soggetto::getNazione, &Soggetto::setNazione>(Soggetto::XML_NAZIONE),
    testo<&Soggetto::getNote, &Soggetto::setNote, LETTO_SE_PIENO>(Soggetto::XML_NOTE),
    testo<&Soggetto::getCoordinate, &Soggetto::setCoordinate, LETTO_SE_PIENO>(Soggetto::XML_COORDINATE),
    testo<&Soggetto::getGruppo, &Soggetto::setGruppo>(Soggetto::XML_GRUPPO),
    DATA_VISITA,
    INTERVALLO_VISITA,
    SCONTI,
    testo<&Soggetto::getCodiceFattura, &Soggetto::setCodiceFattura, LETTO_SE_PIENO>(Soggetto::XML_CODICEFATTURA),
    numero<&Soggetto::getAliquota, &Soggetto::setAliquota, int(Soggetto::ALIQUOTA_ASSENTE)>(Soggetto::XML_ALIQUOTA),
    STATISTICHE,
    testo<&Soggetto::getCampo1, &Soggetto::setCampo1>(Soggetto::XML_CAMPO1),
    testo<&Soggetto::getCampo2, &Soggetto::setCampo2>(Soggetto::XML_CAMPO2),
    testo<&Soggetto::getCampo3, &Soggetto::setCampo3, LETTO_SE_PIENO>(Soggetto::XML_CAMPO3),
    BLOCCATO,
};

/// Whether so many branches lie around an element that those within it are left out: each level is read by a call.
bool isTroppoAnnidato(ElementoXML xml, const char *sede)
{
    constexpr int LIVELLI_MASSIMI = 100;
    int livello = 0;
    for (; qstrcmp(xml.name(), sede) == 0 && livello < LIVELLI_MASSIMI; xml = xml.parent())
        ++livello;
    return livello == LIVELLI_MASSIMI;
}

/// Whether the codes are only the branches' places in the list: when one closes, they pass to the next ones.
bool isContate(const ListaDi<Soggetto> &sedi, int primo)
{
    return std::ranges::all_of(
        sedi, [&primo](const auto &sede) { return sede->getCodice().endsWith(QString::number(primo++)); });
}
} // namespace

void Soggetto::getFromXML(const ElementoXML &xml)
{
    Record::getFromXML(xml);
    for (const Campo &campo : CAMPI)
        campo.leggi(*this, xml, campo.nome);
    // A customer hidden on the device stays so until the company says something of it.
    if (!PreferenzeStatiche::isClientiNascondiSeElimina || !HelperXML::getString(xml, Nome(XML_NASCOSTO)).isEmpty())
        m_isNascosto = HelperXML::getBoolean(xml, Nome(XML_NASCOSTO));

    if (PreferenzeStatiche::isEstrattiContoAbilitati)
        m_unaVolta.sospesi = leggiFigli<Sospeso>(xml, Sospeso::XML_ROOT);
    m_sediAggiuntive = leggiSedi(xml);
    m_scontiCliente = leggiFigli<Sconto>(xml, Sconto::XML_ROOT);
    if (m_scontiCliente->isEmpty() && PreferenzeStatiche::isScontiCategorieModificabili)
        m_scontiCliente.reset();
}

/// The branches of an element. Those that are stored already keep their rows; none leaves the stored ones alone while
/// branches are made on the device.
SottolistaDi<Soggetto> Soggetto::leggiSedi(const ElementoXML &xml) const
{
    const ListaDi<Soggetto> nuove =
        isTroppoAnnidato(xml, XML_SEDEAGGIUNTIVA) ? ListaDi<Soggetto>() : leggiFigli<Soggetto>(xml, XML_SEDEAGGIUNTIVA);
    if (nuove.isEmpty())
        return PreferenzeStatiche::isSediModificabili ? SottolistaDi<Soggetto>() : nuove;
    for (const std::shared_ptr<Soggetto> &sede : nuove)
        sede->setGenitore(*this);

    using Distintivo = std::function<QString(const Soggetto &)>;
    const bool isPerDati = PreferenzeStatiche::isSediComparaDati;
    const bool isPerPosto = isPerDati && !PreferenzeStatiche::isSediComparaDenominazione;
    const bool isCodiceIncerto = isPerDati && (isContate(nuove, 0) || isContate(nuove, 1));
    const auto getPosto = [](const Soggetto &sede) { return (sede.getComune() + sede.getIndirizzo()).toCaseFolded(); };
    const auto getDati = [&](const Soggetto &sede) { return getPosto(sede) + sede.getDenominazione().toCaseFolded(); };
    const Distintivo codiceEDati = [&](const Soggetto &sede) { return sede.getCodice() + u'\r' + getDati(sede); };
    const Distintivo codice = [&](const Soggetto &sede) { // that of a closed branch is another one's now
        return isCodiceIncerto && sede.isSalvato() && sede.isNascosto() ? u""_s : sede.getCodice();
    };
    const Distintivo dati = [&](const Soggetto &sede) { return isPerDati ? getDati(sede) : u""_s; };
    const Distintivo posto = [&](const Soggetto &sede) {
        return isPerPosto || sede.getCodice().isEmpty() ? getPosto(sede) : u""_s;
    };
    // Without a code any other will do, except one that orders name: those would go to another address.
    const Distintivo qualsiasi = [](const Soggetto &sede) {
        return sede.getCodice().isEmpty() && !(sede.isSalvato() && isNominato(sede.getId())) ? u"-"_s : u""_s;
    };
    return aggiornaSottolista<Soggetto>(
        Clienti::getSedi(*this), nuove,
        {codiceEDati, isCodiceIncerto ? dati : codice, isCodiceIncerto ? codice : dati, posto, qualsiasi});
}

ElementoXML Soggetto::scriviXML(ElementoXML genitore, const char *nome) const
{
    const ElementoXML xml = genitore.append_child(nome);
    for (const Campo &campo : CAMPI)
        campo.scrivi(*this, xml, campo.nome);
    return xml;
}

QJsonObject Soggetto::toObject() const
{
    QJsonObject oggetto;
    for (const Campo &campo : CAMPI) {
        if (const QJsonValue valore = campo.getJson(*this); !valore.isUndefined())
            oggetto.insert(QLatin1StringView(campo.nome), valore);
    }
    return oggetto;
}
