#include "geo/FornitoreMappaWebGUI.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "geo/GeoDescrizioni.h"
#include "geo/Geolocalizzazione.h"
#include "geo/VistaMappa.h"
#include "geo/VistaWeb.h"
#include "objects/clienti/Soggetto.h"

#include <QDir>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
constexpr int PAUSA_TRA_ESAMI = 100;
constexpr int ESAMI_DEL_TITOLO = 100;
constexpr uint OVUNQUE = 1000; // kilometres

PuntoGeo getPuntoCentro(const Soggetto &centro)
{
    return PuntoGeo::leggi(centro.getCoordinate()).value_or(CENTRO_ITALIA);
}

/// Defines creaMap, which draws the whole map.
QString getScriptMappa(PuntoGeo punto, const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &trovati,
                       uint distanza)
{
    const QJsonArray inizio{punto.latitudine, punto.longitudine};
    QString script = "function creaMap() {\n"_L1
                     + VistaWeb::getChiamata("nuovaMappa", {inizio, distanza < 100 ? 9 : 6, VistaMappa::getSfondo()});
    ListaDi<Soggetto> soggetti;
    for (const SoggettoMappa &trovato : trovati)
        soggetti.append(trovato.leggi());
    soggetti.append(centro);
    const GeoDescrizioni &descrizioni = GeoDescrizioni::getInstance();
    for (int i = 0; i < soggetti.size(); ++i) {
        if (!soggetti.at(i))
            continue;
        const Soggetto &soggetto = *soggetti.at(i);
        const QString nome = Geolocalizzazione::getDescrizioneSoggetto(soggetto);
        const std::optional<PuntoGeo> posto = PuntoGeo::leggi(soggetto.getCoordinate());
        if (nome.isEmpty() || !posto)
            continue;
        const QStringList righe = QStringList{soggetto.getIndirizzo()} + descrizioni.getDescrizioni(soggetto);
        script += VistaWeb::getChiamata("aggiungiCliente",
                                        {i, posto->latitudine, posto->longitudine, descrizioni.getColore(soggetto),
                                         descrizioni.getLettera(&soggetto), nome, righe.join(u'\n')});
    }
    return script + "}\n"_L1;
}

bool isRispostaValida(const QString &latitudine, const QString &longitudine)
{
    static const QRegularExpression numero(uR"(\A[-+]?\d{1,3}([.,]\d{1,30})?([eE]-\d{1,2})?\z)"_s);
    return numero.match(latitudine).hasMatch() && numero.match(longitudine).hasMatch()
           && PuntoGeo{HelperNumber::parse(latitudine), HelperNumber::parse(longitudine)}.isValido();
}
} // namespace

FornitoreMappaWebGUI::FornitoreMappaWebGUI() : m_listener(Esito())
{
    m_attesa.setInterval(PAUSA_TRA_ESAMI);
    connect(&m_attesa, &QTimer::timeout, this, [this] { tenta([this] { esaminaTitolo(); }); });
}

void FornitoreMappaWebGUI::setListener(const ProgressListenerPtr &listener)
{
    m_listener = listener ? listener : Esito();
}

void FornitoreMappaWebGUI::setDestinazione(VistaWeb *destinazione)
{
    if (m_urlRemoto.isEmpty())
        m_urlRemoto = Preferenze::getPreferenzaString(Definizioni::GEO_GEOCODING_REMOTO_URL,
                                                      Installazione::SERVER_SITO.con(u"/geo/geocode.html"));
    if (m_webView)
        m_webView->disconnect(this);
    m_webView = destinazione;
    if (!destinazione)
        return;
    connect(destinazione, &VistaWeb::caricata, this, &FornitoreMappaWebGUI::caricata);
    connect(destinazione, &VistaWeb::fallita, this, [this](const QString &errore) { tenta([&] { fallita(errore); }); });
    connect(destinazione, &VistaWeb::spostata, this, [this](const QUrl &luogo) { tenta([&] { spostata(luogo); }); });
}

void FornitoreMappaWebGUI::chiudi()
{
    if (m_webView)
        m_webView->setVisibile(false);
}

void FornitoreMappaWebGUI::carica(const QUrl &indirizzo, const QString &script)
{
    m_attesa.stop();
    m_script = script;
    if (!m_webView)
        return;
    m_webView->setVisibile(true);
    m_webView->carica(indirizzo);
}

void FornitoreMappaWebGUI::mostraMappaSoggettoAttuale(const QString &indirizzo)
{
    if (Geolocalizzazione::getContatore() != -1 || Geolocalizzazione::next())
        return mostraMappaIndirizzo(indirizzo.isEmpty() ? Geolocalizzazione::getDescrizioneIndirizzo() : indirizzo);
    m_esamiRimasti = 0;
    carica(QUrl(u"about:blank"_s));
}

void FornitoreMappaWebGUI::mostraMappaIndirizzo(const QString &indirizzo)
{
    m_esamiRimasti = ESAMI_DEL_TITOLO;
    const QString domanda = "?q="_L1 + QString::fromLatin1(QUrl::toPercentEncoding(indirizzo, ","));
    if (Preferenze::getPreferenzaBoolean(Definizioni::GEO_GEOCODING_REMOTO))
        carica(QUrl(m_urlRemoto + domanda));
    else
        carica(QUrl(u"qrc:/geo/"_s + QString(HTML_GEOCODE) + domanda),
               VistaWeb::getChiamata("cerca", {QString(Installazione::MAPPA_INDIRIZZI), VistaMappa::getSfondo()}));
}

void FornitoreMappaWebGUI::caricata()
{
    if (!m_script.isEmpty())
        m_webView->esegui(std::exchange(m_script, {}));
    if (m_esamiRimasti > 0)
        m_attesa.start();
}

void FornitoreMappaWebGUI::fallita(const QString &errore)
{
    const ProgressListenerPtr listener = m_listener;
    listener->popupOk(VistaWeb::isSenzaRete(errore)
                          ? M::m(MCatalogo::GEO_CONNESSIONE_ASSENTE)
                          : M::m(MCatalogo::GEO_ERRORE_CONNESSIONE) + " ("_L1 + VistaWeb::getMotivo(errore) + u')');
}

void FornitoreMappaWebGUI::spostata(const QUrl &luogo)
{
    m_attesa.stop();
    m_esamiRimasti = 0;
    const ProgressListenerPtr listener = m_listener;
    const QString titolo = m_webView->getTitolo();
    if (luogo.toString().contains("#ERROR"_L1))
        listener->errore(Errore(M::m(MCatalogo::GEO_ERRORE_GEOCODING)));
    else if (luogo.toString().contains("#OK"_L1))
        listener->completato();
    listener->setDati(titolo);
}

void FornitoreMappaWebGUI::esaminaTitolo()
{
    const QString titolo = m_webView ? m_webView->getTitolo() : QString();
    const bool isTrovato = titolo.startsWith("OK"_L1);
    const bool isErrore = titolo.startsWith("ERROR"_L1);
    m_esamiRimasti = isTrovato || isErrore ? 0 : m_esamiRimasti - 1;
    if (m_esamiRimasti <= 0)
        m_attesa.stop();

    const ProgressListenerPtr listener = m_listener;
    if (isTrovato)
        listener->completato();
    else if (isErrore)
        listener->errore(Errore(titolo.size() > 6 ? titolo.sliced(6) : titolo));
}

void FornitoreMappaWebGUI::impostaCoordinateAttuali()
{
    const QString titolo = m_webView ? m_webView->getTitolo() : QString();
    if (titolo.startsWith("OK"_L1)) {
        if (const QStringList parole = titolo.split(u' '); parole.size() == 3 && isRispostaValida(parole[1], parole[2]))
            Geolocalizzazione::impostaCoordinate(parole[1], parole[2]);
    } else if (!titolo.startsWith("ERROR"_L1)) {
        ProgressListenerPtr(m_listener)->popupOk(M::m(MCatalogo::GEO_RISPOSTA_SCONOSCIUTA));
    }
}

void FornitoreMappaWebGUI::mostraMappaCoordinate(double latitudine, double longitudine,
                                                 const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                                 uint distanza)
{
    m_esamiRimasti = 0;
    carica(VistaMappa::getPagina(),
           getScriptMappa({latitudine, longitudine}, centro, soggetti, distanza) + "creaMap();"_L1);
}

void FornitoreMappaWebGUI::mostraMappaCentroSoggetto(const std::shared_ptr<Soggetto> &centro,
                                                     const SoggettiMappa &soggetti, uint distanza, bool isCerchio,
                                                     bool isCentro)
{
    // Only a circle tells how near they are: all others may be anywhere.
    const PuntoGeo punto = getPuntoCentro(*centro);
    mostraMappaCoordinate(punto.latitudine, punto.longitudine, isCentro ? centro : nullptr, soggetti,
                          isCerchio ? distanza : OVUNQUE);
}

QString FornitoreMappaWebGUI::creaUrlSoggetti(const std::shared_ptr<Soggetto> &centro, const SoggettiMappa &soggetti,
                                              uint distanza)
{
    const QDir cartella(HelperFile::getSottocartellaInterna(u"geo"_s));
    for (const QFileInfo &file : QDir(u":/geo"_s).entryInfoList(QDir::Files)) // else the last copy serves
        tenta([&] {
            HelperFile::scriviByteSuFile(cartella.filePath(file.fileName()), HelperFile::getByteArray(file.filePath()));
        });
    HelperFile::scriviStringaSuFile(cartella.filePath(u"result.js"_s),
                                    getScriptMappa(getPuntoCentro(*centro), centro, soggetti, distanza));
    return QUrl::fromLocalFile(cartella.filePath(HTML_GEOLOCALIZZAZIONE)).toString();
}
