#include "control/ciclo/PreferenzeProdotto.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

void PreferenzeProdotto::setBloccate()
{
    const std::pair<Chiave, QString> sempre[] = {
        {D::LOGIN_MULTIPLO, u"1"_s},
        {D::DEMO_DESTINATARIO, Installazione::EMAIL_INFORMAZIONI},
        {D::STATISTICHE_ATTIVE, u"1"_s},
        {D::FORNITORE_LOGIN_MULTI1, D::FORNITORE_LOGIN_DEMO},
        {D::FORNITORE_LOGIN_MULTI2, D::FORNITORE_LOGIN_AUTENTICAZIONE},
    };
    for (const auto &[chiave, valore] : sempre)
        Preferenze::setPreferenzaString(chiave, valore);

    const std::pair<Chiave, QString> seVuote[] = {
        {D::DESTINATARIO, D::EMAIL_VELMORA},
        {D::URLBASE, Installazione::SERVER_SITO.con(u"/upload/bundle/")},
        {D::APP_NOSTRA, u"1"_s},
        {D::DESCRIZIONE_CATALOGO1PREZZO, u"[pref]"_s},
        {D::ESTRATTI_CONTO_ABILITATI, u"1"_s},
        {D::GEO_FORNITORE, D::GEO_FORNITORE_NATIVO},
        {D::GEO_ABILITATA, u"1"_s},
        {D::INVIO_HTTP2, u"1"_s},
        {D::LINGUE_ABILITATE, u"1"_s},
        {D::NASCONDI_ACTIONBARS, u"0"_s},
        {D::NOME_DITTA, u"Velmora"_s},
        {D::ORDINE_VELOCE, u"1"_s},
        {D::RAGGRUPPA_ARTICOLI_PER_IMMAGINE, u"0"_s},
        {D::RAPPORTI_ABILITATO, u"1"_s},
        {D::SCONTO_IMPORTO, u"1"_s},
        {D::SCONTO_PERCENTUALE, u"1"_s},
        {D::TITOLO_HOME_VIEW, u"Zelvo Sales Catalog"_s},
        {D::DIMENSIONE_TESTO, QString::number(D::DIMENSIONE_TESTO_DUE)},
    };
    for (const auto &[chiave, valore] : seVuote)
        Preferenze::setPreferenzaVuota(chiave, valore);
    const QString lingua = Preferenze::getPreferenzaString(D::LINGUA);
    M::setLingua(lingua.isEmpty() ? QString(M::EN) : lingua); // another account's may be in use

    OperazioniPianificateCatalogo::getInstance()->getFornitoreLogin()->getPreferenzeLogin();
}

void PreferenzeProdotto::setPrimoAvvio()
{
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    Preferenze::setPreferenzaBoolean(D::IS_FIRSTRUN, true);
    Preferenze::setPreferenzaBoolean(D::APP_NOSTRA, true);
}
