/*
 * Chooses the folder for an account's pictures, in private storage, beside the account's output or
 * temporary, and marks it before returning its path. The account's suffix goes into the names, so
 * accounts don't share a folder by name.
 */
#include "common/preferenze/CartellaImmagini.h"

#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"

#include <QFile>
#include <QHash>
#include <QTemporaryDir>

#include <memory>

using namespace Qt::StringLiterals;
using D = Definizioni;

// Android's media scan skips a folder that holds a file of this name. It is written only where it
// is absent.
static QString conNomedia(const QString &cartella)
{
    const QString file = cartella + u"/.nomedia"_s;
    if (!QFile::exists(file))
        HelperFile::scriviStringaSuFile(file, u"nomedia"_s);
    return cartella;
}

QString CartellaImmagini::getCartella()
{
    // Private storage is used while the application isn't active, whatever the setting says.
    const bool isInterna = !Ganci::get().isApplicazioneAttiva(true)
                           || Preferenze::getPreferenzaGlobale(D::CARTELLA_INTERNA_SEMPRE) == u"1";
    return isInterna ? getInterna() : getDellAccount();
}

QString CartellaImmagini::getInterna()
{
    return conNomedia(HelperFile::getSottocartellaInterna(getNomeInterna(Ganci::get().suffissoAccount())));
}

QString CartellaImmagini::getDellAccount()
{
    const QString suffisso = Ganci::get().suffissoAccount();
    if (Preferenze::getPreferenzaBoolean(D::CARTELLA_IMMAGINI_TEMPORANEA))
        return conNomedia(getTemporanea(suffisso));
    return conNomedia(HelperFile::getSottocartellaEsterna(getNomeDellAccount(suffisso)));
}

QString CartellaImmagini::getNomeInterna(const QString &suffisso)
{
    return "immagini"_L1 + HelperFile::getSuffissoPerNome(suffisso);
}

QString CartellaImmagini::getNomeDellAccount(const QString &suffisso)
{
    return "ZelvoCatalog"_L1 + HelperFile::getSuffissoPerNome(suffisso);
}

/// One for each account and run, so that its pictures outlive a reload of the settings and nothing more.
QString CartellaImmagini::getTemporanea(const QString &suffisso)
{
    // QTemporaryDir deletes its folder when it is destroyed, so this static map keeps the folders
    // until the program ends.
    static QHash<QString, std::shared_ptr<QTemporaryDir>> cartelle;
    std::shared_ptr<QTemporaryDir> &cartella = cartelle[suffisso];
    // A folder that was deleted meanwhile is replaced by a new, empty one. One that couldn't be
    // created has no path, so the next call tries again.
    if (!cartella || !QFile::exists(cartella->path()))
        cartella = std::make_shared<QTemporaryDir>();
    if (!cartella->isValid())
        throw Errore(cartella->errorString());
    return cartella->path();
}
