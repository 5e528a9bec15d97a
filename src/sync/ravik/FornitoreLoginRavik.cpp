#include "sync/ravik/FornitoreLoginRavik.h"

#include "common/MappaOrdinata.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Autodistruzione.h"
#include "control/account/Modalita.h"
#include "control/account/RigaUtente.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "sync/ravik/CollegamentoRavik.h"
#include "sync/ravik/RigaRavik.h"

#include <QCryptographicHash>
#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
struct CampoAgente
{
    enum : int { UTENTE, IMPRONTA, LISTINI, TIPO, CODICE, SUBAGENTI, NOME };
};

CHIAVE_COME(CARATTERE_AUTODISTRUZIONE, "D");
CHIAVE_COME(CARATTERE_TITOLARE, "T");
CHIAVE_COME(CARATTERE_AGENTE, "A");

Chiave getModalitaDelTipo(const QString &tipo)
{
    if (tipo == CARATTERE_AGENTE)
        return Modalita::MODALITA_AGENTE;
    return tipo == CARATTERE_TITOLARE ? Modalita::MODALITA_TITOLARE : Modalita::MODALITA_CLIENTE;
}
} // namespace

/// What the whole file says of the user. Of several rows of his the later one wins.
struct FornitoreLoginRavik::Elenco
{
    bool isAccettato = false;
    QString tipo;
    QString listini;
    QString codice;
    QString subagenti;
    MappaOrdinata<QString, QString> nomi; ///< of all agents, by code
};

void FornitoreLoginRavik::login(const QString &utente, const QString &password)
{
    annulla();
    const ProgressListenerPtr listener = m_listener ? m_listener : Esito();
    if (!prendi(utente, password, utente.isEmpty() && password.isEmpty()))
        return listener->errore(getRifiuto());

    const bool isHTTP = Preferenze::getPreferenzaBoolean(D::RAVIK_DOWNLOAD_HTTP);
    const QString cartella = isHTTP ? u""_s : Preferenze::getPreferenzaString(PERCORSO_AGENTI, u"/"_s);
    const auto collegamento = m_collegamento = std::make_shared<CollegamentoRavik>(isHTTP);
    const auto passo = [listener, proprietario = std::weak_ptr(collegamento)] {
        return Esito(proprietario).inoltra(listener).percentuale([](uint) {});
    };
    const auto concludi = [=, this](const QStringList &linee) {
        annulla();
        listener->info(u"Lettura file agenti"_s);
        if (tenta(listener, [&] { valuta(linee); }))
            listener->completato();
    };
    const auto arrivato = [=, this](const QStringList &linee) {
        m_collegamento->chiudi(passo().comunque([=] { concludi(linee); }));
    };
    collegamento->apri(passo().completato([=, this] {
        listener->info(u"Download agenti"_s);
        m_collegamento->leggi(cartella + QString(FILE_AGENTI), FILE_AGENTI, passo().dati<QStringList>(arrivato));
    }));
}

void FornitoreLoginRavik::valuta(const QStringList &linee)
{
    using C = CampoAgente;
    const QString impronta =
        QString::fromLatin1(QCryptographicHash::hash(m_password.toUtf8(), QCryptographicHash::Md5).toHex());
    Elenco elenco;
    bool isSenzaRighe = true;
    for (qsizetype i = 0; i < linee.size(); ++i) {
        const RigaRavik riga(linee.at(i));
        if (riga.isVuota())
            continue;
        if (riga.getNumeroCampi() <= C::TIPO)
            throw EccezioneUtente("File agenti non conforme alla riga "_L1 + QString::number(i + 1));
        isSenzaRighe = false;
        if (!riga.isVuoto(C::CODICE) && !riga.isVuoto(C::NOME))
            elenco.nomi[riga.getTesto(C::CODICE)] = riga.getTesto(C::NOME);
        if (riga.getTesto(C::UTENTE) != m_utente)
            continue;
        const QString tipo = riga.getTesto(C::TIPO).toUpper();
        if (tipo == CARATTERE_AUTODISTRUZIONE)
            distruggi();
        if (riga.getTesto(C::IMPRONTA) != impronta)
            continue;
        elenco.isAccettato = true;
        elenco.tipo = tipo;
        elenco.listini = riga.getTesto(C::LISTINI);
        elenco.subagenti = riga.getTesto(C::SUBAGENTI);
        if (!riga.isVuoto(C::CODICE))
            elenco.codice = riga.getTesto(C::CODICE);
    }
    if (elenco.isAccettato)
        return accetta(elenco);
    // Neither a typing error nor an export that went wrong may cost the catalogue.
    if (m_isSilenzioso && !isSenzaRighe && Preferenze::getPreferenzaBoolean(D::LOGIN_ASSENTE_AUTODISTRUZIONE))
        distruggi();
    throw getRifiuto();
}

void FornitoreLoginRavik::accetta(const Elenco &elenco) const
{
    const Preferenze::Gruppo gruppo;
    Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, m_utente);
    Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, m_password);
    Preferenze::setPreferenzaString(D::LISTINI_AUTORIZZATI, elenco.listini);
    if (!elenco.codice.isEmpty()) {
        RigaUtente::scrivi(D::CODICE_AGENTE_DANEA, elenco.codice);
        RigaUtente::scrivi(D::AGENTE_CODICE_BLOCCATO, u"1"_s);
    }

    const QString codice = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    QString subagenti = elenco.subagenti;
    if (elenco.tipo == CARATTERE_TITOLARE && subagenti.isEmpty()) {
        QStringList altri = elenco.nomi.keys();
        altri.removeAll(codice);
        subagenti = altri.join(u',');
    }
    Preferenze::setPreferenzaString(D::SUBAGENTI, subagenti);
    if (elenco.nomi.contains(codice))
        RigaUtente::scrivi(D::NOME_AGENTE, elenco.nomi.value(codice));
    for (const QString &agente : QStringList{codice} + subagenti.split(u',')) {
        if (elenco.nomi.contains(agente))
            Preferenze::setPreferenzaString(D::AGENTE_NOME + agente, elenco.nomi.value(agente));
    }
    Preferenze::setPreferenzaNumber(D::AUTENTICAZIONE_ULTIMA, double(QDateTime::currentMSecsSinceEpoch()));

    Modalita::setModalita(getModalitaDelTipo(elenco.tipo));
    if (PreferenzeStatiche::codiceAgente != codice)
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
}

void FornitoreLoginRavik::distruggi()
{
    // One failure must not save the rest.
    tenta(&Preferenze::eliminaPreferenze);
    tenta(&ManutenzioneDB::eliminaArticoliNonOrdinati);
    tenta([] { PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA); });
    ManutenzioneDB::eliminaImmaginiNonUtilizzate(Esito());
    throw ErroreDistruzione(M::m(MCatalogo::LOGIN_ERRORE), RIFIUTATO);
}
