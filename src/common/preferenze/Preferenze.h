#pragma once

#include "common/file/TipiXML.h"
#include "common/preferenze/ArchivioLocale.h"
#include "common/preferenze/Definizioni.h"

#include <QHash>
#include <QMap>

/// The settings: one store for each company account and one for the device. Every value is text.
class Preferenze
{
public:
    CHIAVE_COME(BACKGROUND, "Background");
    CHIAVE_COME(FOREGROUND, "Foreground");
    CHIAVE(USA_BACKGROUND_IMAGE);
    CHIAVE(BACKGROUND_IMAGE);
    CHIAVE_COME(INDIRIZZO_SERVER, "Indirizzo Server");
    CHIAVE(PREFERENZE_INIZIALIZZATE);
    CHIAVE_COME(ARCHIVIO_DISPOSITIVO, "ACCOUNTS");
    static constexpr bool BOTTONI_ROTONDI_DEFAULT = false;
    static constexpr bool USA_BACKGROUND_IMAGE_DEFAULT = true;
    CHIAVE_COME(BACKGROUND_IMAGE_DEFAULT, "assets/background1.jpg");

    // A variant of a key wins over the key, even when it holds the empty text. Texts are never null.
    static QString getPreferenzaString(QStringView chiave, const QString &predefinito = {}, bool isSistema = false,
                                       QStringView tipoDocumento = {});
    static bool getPreferenzaBoolean(QStringView chiave, bool predefinito = false, bool isSistema = false,
                                     QStringView tipoDocumento = {});
    static quint32 getPreferenzaUInt(QStringView chiave, quint32 predefinito = 0, bool isSistema = false);
    static double getPreferenzaNumber(QStringView chiave, double predefinito = 0);
    /// The texts of a key with a number behind it, up to the first that is "".
    static QStringList getPreferenzeNumerate(const QString &chiave, int prima = 1, std::optional<int> ultima = {});

    // A setting that knows its default: read as what it is, or it doesn't compile.
    static QString getPreferenzaString(const Impostazione<Chiave> &impostazione);
    static bool getPreferenzaBoolean(const Impostazione<bool> &impostazione)
    {
        return getPreferenzaBoolean(impostazione, impostazione.predefinito);
    }
    static quint32 getPreferenzaUInt(const Impostazione<quint32> &impostazione)
    {
        return getPreferenzaUInt(impostazione, impostazione.predefinito);
    }
    static double getPreferenzaNumber(const Impostazione<double> &impostazione)
    {
        return getPreferenzaNumber(impostazione, impostazione.predefinito);
    }
    template<typename Valore>
    static bool getPreferenzaBoolean(const Impostazione<Valore> &) = delete;
    template<typename Valore>
    static quint32 getPreferenzaUInt(const Impostazione<Valore> &) = delete;
    template<typename Valore>
    static double getPreferenzaNumber(const Impostazione<Valore> &) = delete;

    static void setPreferenzaString(QStringView chiave, const QString &valore);
    static void setPreferenzaBoolean(QStringView chiave, bool valore);
    static void setPreferenzaUInt(QStringView chiave, quint32 valore);
    static void setPreferenzaNumber(QStringView chiave, double valore);
    /// Lays down a default: writes only when the key reads as "".
    static void setPreferenzaVuota(QStringView chiave, const QString &valore);

    static QString getPreferenzaGlobale(QStringView chiave);
    static void setPreferenzaGlobale(QStringView chiave, const QString &valore);

    /// The stored password in the clear, "" when it can't be deciphered.
    static QString getPassword(QStringView chiave, const QString &chiaveCifratura);

    static void cambiaAccount(const QString &suffisso);
    static void eliminaPreferenze();
    /// Every stored entry as stored, without secrets, for backups.
    static QMap<QString, QString> getTuttePreferenze();
    /// False for secrets and for who is logged in: a backup neither takes nor brings those.
    static bool isDaBackup(QStringView chiave);
    /// What a restore stores for an entry: the same address keeps the login that this device has for it.
    static QString getDaBackup(QStringView chiave, const QString &valore);

    /// Imports a company's settings file; answers how many entries were written.
    static int getFromFile(const QString &file, bool isProtetteAmmesse = false);
    static int getFromXML(const ElementoXML &impostazioni, bool isProtetteAmmesse = false);

    static QString getVersioneStringa();
    static int getVersione();
    static QString getApplicationId();

    static void setContaPreferenze(bool conta);
    static QHash<QString, QString> mappa; ///< reads of each key, while they are counted

    /// Groups the writes of its lifetime into one flush of each store.
    using Gruppo = ArchivioLocale::Gruppo;
};
