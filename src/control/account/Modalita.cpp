#include "control/account/Modalita.h"

#include "common/HelperDate.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ciclo/PonteGUI.h"

#include <QUrl>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
struct Voce
{
    ModalitaOperativa modalita;
    Chiave testo;
    char16_t lettera;
};

constexpr Voce VOCI_MODALITA[] = {
    {ModalitaOperativa::Pubblico, Modalita::MODALITA_PUBBLICO, u'P'},
    {ModalitaOperativa::Cliente, Modalita::MODALITA_CLIENTE, u'C'},
    {ModalitaOperativa::Agente, Modalita::MODALITA_AGENTE, u'A'},
    {ModalitaOperativa::Titolare, Modalita::MODALITA_TITOLARE, u'T'},
};

const Voce *trova(const QString &testo)
{
    const auto *trovata = std::ranges::find(VOCI_MODALITA, QStringView(testo), &Voce::testo);
    return trovata == std::end(VOCI_MODALITA) ? nullptr : trovata;
}

/// Every change of mode also changes whose catalogue file is read.
void cambia(const QString &testo, const QString &suffissoFile)
{
    const Voce *nuova = trova(testo);
    if (!nuova)
        throw EccezioneUtente(M::m(MCatalogo::MODALITA_NON_SUPPORTATA));
    const bool isCambiata = nuova->modalita != Modalita::getModalita();
    {
        const Preferenze::Gruppo gruppo;
        Preferenze::setPreferenzaString(D::MODALITA, testo);
        Preferenze::setPreferenzaString(D::SUFFISSOFILEAGENTE, suffissoFile);
    }
    if (isCambiata)
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_MODALITA);
}

QString getFile(const QString &suffisso)
{
    return Preferenze::getPreferenzaString(D::PREFISSOFILEREMOTO) + suffisso + u".xml"_s;
}

QString getSuffissoFile(const QString &password)
{
    return password.isEmpty() ? Preferenze::getPreferenzaString(D::SUFFISSOFILEPUBBLICO) : password;
}

/// A running grace period makes it time, whatever the interval.
bool isOraDiRiautenticare()
{
    if (Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO) > 0)
        return true;
    const double intervallo = Preferenze::getPreferenzaNumber(D::AUTENTICAZIONE_OGNI);
    return intervallo > 0
           && HelperDate::getTrascorsi(Preferenze::getPreferenzaNumber(D::AUTENTICAZIONE_ULTIMA)) > intervallo;
}
} // namespace

void Modalita::setModalita(const QString &modalita)
{
    cambia(modalita, u""_s);
}

ModalitaOperativa Modalita::getModalita()
{
    const Voce *corrente = trova(Preferenze::getPreferenzaString(D::MODALITA));
    return corrente ? corrente->modalita : ModalitaOperativa::Pubblico;
}

bool Modalita::isModalitaAgente()
{
    const ModalitaOperativa modalita = getModalita();
    return modalita == ModalitaOperativa::Agente || modalita == ModalitaOperativa::Titolare;
}

QString Modalita::getModalitaLettera(bool isFormaAgente)
{
    if (isFormaAgente && isModalitaAgente())
        return u"A"_s;
    return QChar(VOCI_MODALITA[int(getModalita())].lettera);
}

QString Modalita::getCodiceAgenteOppureCliente()
{
    const QString agente = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    if (!agente.isEmpty())
        return agente;
    return Preferenze::getPreferenzaString(D::CODICE_CLIENTE_PREFISSO_AGENTE)
           + Preferenze::getPreferenzaString(D::SYNC_CODICE_CLIENTE);
}

QString Modalita::getNomeFileDaPassword(const QString &password)
{
    return getFile(getSuffissoFile(password));
}

QString Modalita::getURLdaPassword(const QString &password)
{
    // What a user types must not lead out of the folder, nor cut the address off.
    return PreferenzeStatiche::urlBase
           + getFile(QString::fromLatin1(QUrl::toPercentEncoding(getSuffissoFile(password))));
}

QString Modalita::getURL()
{
    return getURLdaPassword(Preferenze::getPreferenzaString(D::SUFFISSOFILEAGENTE));
}

void Modalita::setModalitaPassword(const QString &password, const ProgressListenerPtr &listener)
{
    const auto rifiuta = [listener](Chiave testo) { listener->errore(EccezioneUtente(M::m(testo))); };
    if (password.isEmpty())
        return rifiuta(MCatalogo::MODALITA_PASSWORD_NON_VUOTA);
    if (password.toLower() == Preferenze::getPreferenzaString(D::SUFFISSOFILEPUBBLICO))
        return rifiuta(MCatalogo::MODALITA_PASSWORD_NON_UGUALE_SUFFISSO_PUBBLICO);
    if (const QString demo = Installazione::CODICE_DEMO; !demo.isEmpty() && password.toLower() == demo)
        OperazioniPianificateCatalogo::getInstance()->cambiaPreferenzeDemo();

    Esito risposta;
    risposta.errore([rifiuta](const Errore &) { rifiuta(MCatalogo::MODALITA_PASSWORD_O_CONNESSIONE); });
    risposta.completato([=, account = GestoreAccount::getSuffisso()] {
        // The file belongs to the company that was asked.
        if (account != GestoreAccount::getSuffisso())
            return rifiuta(MCatalogo::MODALITA_PASSWORD_O_CONNESSIONE);
        cambia(MODALITA_AGENTE, password);
        listener->completato();
    });
    HelperURL(risposta).downloadFile({}, getURLdaPassword(password));
}

void Modalita::riautentica(QObject *navigatore)
{
    const auto mostra = [navigatore = QPointer(navigatore)](const Errore &errore) {
        PonteGUI::getInstance().popupOk(navigatore, errore.messaggio());
    };
    try {
        const auto fornitore = OperazioniPianificateCatalogo::getInstance()->getFornitoreLogin();
        if (!isOraDiRiautenticare() || !fornitore->isLoginMemorizzato())
            return;
        Esito listener;
        listener.errore([mostra](const Errore &errore) {
            if (Preferenze::getPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO) > 0)
                mostra(errore);
        });
        fornitore->setListener(listener);
        fornitore->login({}, {});
    } catch (const std::exception &errore) {
        mostra(Errore::da(errore));
    }
}
