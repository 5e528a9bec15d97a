#pragma once

#include "InstallazioneProva.h"
#include "ServerProva.h"
#include "common/preferenze/Preferenze.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ciclo/PonteGUI.h"
#include "control/ciclo/PreferenzeProdotto.h"

#include <QCryptographicHash>

/// The lifecycle object with the product's settings and without screens.
class CicloProva : public OperazioniPianificateCatalogo
{
public:
    static CicloProva &getInstance() { return getIstanza<CicloProva>(); }

    void setPreferenzeBloccate() override
    {
        OperazioniPianificateCatalogo::setPreferenzeBloccate();
        PreferenzeProdotto::setBloccate();
    }
    void setPreferenzePrimoAvvio() override
    {
        OperazioniPianificateCatalogo::setPreferenzePrimoAvvio();
        PreferenzeProdotto::setPrimoAvvio();
        Preferenze::setPreferenzaUInt(Definizioni::LOGIN_TIMEOUT, 600'000); // a loaded machine takes its time
    }
};

/// Screens that only remember what they would have shown.
class PonteProva : public PonteGUI
{
public:
    void popupOk(QObject *, const QString &testo, int, const Seguito &) override { mostrati.append(testo); }

    QStringList mostrati;
};

/// The service of a company in the test process: its settings, its users, and the requests that a login makes.
class ServizioProva : public ServerProva
{
public:
    ServizioProva()
    {
        installa({{QStringLiteral("SERVER_PRODOTTO"), url({})}});
        setImpostazioni(voce("PROVA", "1"));
        setRisposta(QStringLiteral("/velmora.wellknown"), {.corpo = "1"});
    }

    void setImpostazioni(const QByteArray &voci)
    {
        setRisposta(QStringLiteral("/upload/auth_azienda.php"), {.corpo = "<settings>" + voci + "</settings>"});
    }
    void setUtenti(const QByteArray &righe)
    {
        setRisposta(QStringLiteral("/auth2/"), {.corpo = "<utenti>" + righe + "</utenti>"});
    }
    /// A setting as the company's file has it.
    static QByteArray voce(const QByteArray &chiave, const QByteArray &valore, bool isProtetta = false)
    {
        return "<set><k>" + chiave + "</k><v>" + valore + "</v><p>" + (isProtetta ? "1" : "0") + "</p></set>";
    }
    static QByteArray utente(const QByteArray &nome, const QByteArray &password, const QByteArray &resto = {})
    {
        const QByteArray impronta = QCryptographicHash::hash(password, QCryptographicHash::Md5).toHex();
        return "<user><nome>" + nome + "</nome><pass>" + impronta + "</pass>" + resto + "</user>";
    }

    /// The requests to the two services that take part in a login, in their order.
    QList<Richiesta> accessi() const
    {
        QList<Richiesta> trovate = richieste;
        trovate.removeIf(
            [](const Richiesta &richiesta) { return !richiesta.percorso.contains(QStringLiteral("auth")); });
        return trovate;
    }
};
