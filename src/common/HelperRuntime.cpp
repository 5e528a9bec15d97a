#include "common/HelperRuntime.h"

#include "common/Ganci.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"

#include <QCoreApplication>
#include <QLibraryInfo>

#include <algorithm>

using namespace Qt::StringLiterals;

QString HelperRuntime::getVersione()
{
    const QString versione = Preferenze::getVersioneStringa();
    if (versione.isEmpty())
        throw Errore(u"The application has no version"_s);
    return correggiVersione(versione);
}

QString HelperRuntime::correggiVersione(const QString &versione)
{
    QStringList parti = versione.split(u'.');
    for (QString &parte : parti) {
        if (parte.size() == 1)
            parte.prepend(u'0');
    }
    return parti.join(u'.');
}

QString HelperRuntime::getFilenameRuntime()
{
    return QCoreApplication::applicationName();
}

bool HelperRuntime::isDebugBuild()
{
#ifdef QT_NO_DEBUG
    return false;
#else
    return true;
#endif
}

QString HelperRuntime::getDescrizioneDebug()
{
    if (QLibraryInfo::isDebugBuild())
        return u"debug"_s;
    return isDebugBuild() ? u"debug build"_s : u""_s;
}

QString HelperRuntime::infoMultipla(QStringList &righe, const QString &messaggio, int limite, QStringList *tag)
{
    QString riga = messaggio;
    QString etichetta = u""_s;
    const qsizetype chiusura = messaggio.indexOf(u'>');
    if (tag && messaggio.size() > 3 && messaggio.startsWith(u'<') && chiusura >= 2) {
        etichetta = messaggio.mid(1, chiusura - 1);
        riga = messaggio.mid(chiusura + 1);
    }

    const qsizetype precedente = etichetta.isEmpty() ? -1 : tag->indexOf(etichetta);
    if (precedente >= 0) {
        righe.resize(qMax(righe.size(), precedente + 1));
        righe[precedente] = riga;
        return righe.join(u'\n');
    }
    if (righe.size() > limite) {
        righe.removeLast();
        if (tag && !tag->isEmpty())
            tag->removeLast();
    }
    righe.prepend(riga);
    if (tag)
        tag->prepend(etichetta);
    return righe.join(u'\n');
}

void HelperRuntime::controllaPasswordComplessa(const QString &password)
{
    const auto manca = [&password](QChar prima, QChar ultima) {
        return std::none_of(password.cbegin(), password.cend(),
                            [=](QChar carattere) { return carattere >= prima && carattere <= ultima; });
    };
    if (password.size() < 8)
        throw EccezioneUtente(u"La password deve essere di almeno 8 caratteri"_s);
    if (manca(u'a', u'z'))
        throw EccezioneUtente(u"La password deve contenere almeno un carattere minuscolo"_s);
    if (manca(u'A', u'Z'))
        throw EccezioneUtente(u"La password deve contenere almeno un carattere maiuscolo"_s);
    if (manca(u'0', u'9'))
        throw EccezioneUtente(u"La password deve contenere almeno un numero"_s);
    if (!Ganci::get().isPasswordValida(password))
        throw EccezioneUtente(u"La password non è valida (errore validazione)"_s);
}
