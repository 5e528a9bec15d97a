#include "control/account/FornitoreLoginDemo.h"

#include "common/HelperRuntime.h"
#include "common/HelperString.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// Companies send passwords too. An enciphered document is kept opened: its key changes with the login.
void conserva(const QString &impostazioni, const QString &file)
{
    HelperFile::scriviStringaSuFile(file, Segreti::cifra(D::PREFERENZE_LOGIN, impostazioni));
}

EccezioneUtente conCausa(const Errore &errore)
{
    return EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE) + u": "_s + errore.messaggio(), errore.numero());
}

DocumentoXML leggi(const QString &file)
{
    const QString testo = HelperFile::getStringaDaFile(file);
    return HelperXML::getXMLdaStringSincrono(Segreti::isCifrato(testo) ? Segreti::decifra(D::PREFERENZE_LOGIN, testo)
                                                                       : testo);
}
} // namespace

FornitoreLoginDemo::~FornitoreLoginDemo()
{
    annulla();
}

QString FornitoreLoginDemo::getFile(const QString &suffisso)
{
    const auto getPercorso = [&suffisso](const QString &nome) {
        return HelperFile::getCartellaInterna() + u'/' + nome + HelperFile::getSuffissoPerNome(suffisso) + u".xml"_s;
    };
    const QString file = getPercorso(D::PREFERENZE_LOGIN);
    if (!QFile::exists(file))
        QFile::rename(getPercorso(u"extra_settings"_s), file); // its older name
    return file;
}

QString FornitoreLoginDemo::getImpostazione(QStringView chiave)
{
    const QString file = getFile(GestoreAccount::getSuffisso());
    if (!QFile::exists(file))
        return u""_s;
    const DocumentoXML impostazioni = leggi(file);
    QString valore = u""_s;
    for (const ElementoXML &voce : HelperXML::getListaElementi(impostazioni->document_element(), "set")) {
        if (HelperXML::getString(voce, "k") == chiave)
            valore = HelperXML::getString(voce, "v");
    }
    return valore;
}

void FornitoreLoginDemo::login(const QString &azienda, const QString &)
{
    annulla();
    if (azienda.isEmpty())
        return m_listener->completato();
    Esito risposta;
    risposta.dati<QString>([this](const QString &testo) { ricevi(testo); });
    risposta.errore([this](const Errore &errore) { fallisci(errore); });
    m_richiesta = std::make_shared<HelperURL>(risposta);
    m_richiesta->setFunctionStatus([](int) {}); // an error status fails the transfer as well
    m_richiesta->getStringdaParametriPOST(GestoreServer::getUrlAzienda(HelperRuntime::isDebugBuild()),
                                          {u"a"_s, u"app"_s}, {azienda, Preferenze::getApplicationId()});
}

void FornitoreLoginDemo::annulla()
{
    if (const auto richiesta = std::exchange(m_richiesta, nullptr))
        richiesta->annulla();
}

void FornitoreLoginDemo::ricevi(const QString &risposta)
{
    try {
        if (HelperXML::isPaginaWeb(risposta))
            throw Errore(M::m(MCatalogo::RISPOSTA_INATTESA));
        // Only a settings file may replace the one of before: no blank for an unknown company.
        const QString testo = HelperXML::getInChiaro(risposta);
        const DocumentoXML impostazioni = HelperXML::getXMLdaStringSincrono(testo);
        if (!HelperXML::getFiglioXML(impostazioni->document_element(), "set"))
            return concludi(EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE), RIFIUTATO));
        conserva(testo, getFile(GestoreAccount::getSuffisso()));
        const int ricevute = Preferenze::getFromXML(impostazioni->document_element(), true);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
        m_listener->popupOk(M::m(MCatalogo::LOGIN_IMPOSTAZIONI_RICEVUTE) + u": "_s + QString::number(ricevute));
    } catch (const std::exception &errore) {
        return concludi(conCausa(Errore::da(errore)));
    }
    if (std::exchange(m_richiesta, nullptr)) // who heard the message may have given up
        m_listener->completato();
}

void FornitoreLoginDemo::fallisci(const Errore &errore)
{
    if (errore.numero() != HelperURL::TRASFERIMENTO_FALLITO) // whoever answers was reached, whatever he says
        return concludi(conCausa(errore));
    HelperURL::isInternetCollegato([this, errore, richiesta = std::weak_ptr(m_richiesta)](bool isCollegato) {
        if (!richiesta.expired())
            concludi(isCollegato ? conCausa(errore) : EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE_INTERNET)));
    });
}

void FornitoreLoginDemo::concludi(const EccezioneUtente &errore)
{
    m_richiesta.reset();
    m_listener->errore(errore);
}

QString FornitoreLoginDemo::getDescrizione()
{
    return HelperString::rimpiazzaPrimo(M::m(MCatalogo::LOGIN_DESCRIZIONE), "[partner]"_L1,
                                        Preferenze::getPreferenzaString(D::PARTNER_NOME, u"Velmora"_s));
}

void FornitoreLoginDemo::getPreferenzeLogin()
{
    tenta([] {
        if (const QString file = getFile(GestoreAccount::getSuffisso()); QFile::exists(file))
            Preferenze::getFromXML(leggi(file)->document_element());
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZE_AZIENDA);
    });
}

void FornitoreLoginDemo::reimpostaPreferenze()
{
    QFile file(getFile(GestoreAccount::getSuffisso()));
    if (file.exists() && !file.remove())
        GestoreEccezioni::gestisciEccezioneNascosta(Errore(file.errorString()));
}
