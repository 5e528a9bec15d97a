#include "common/preferenze/Installazione.h"

#include "common/file/HelperFile.h"

#include <QCoreApplication>
#include <QFile>
#include <QHash>

#include <optional>

using namespace Qt::StringLiterals;

static std::optional<QHash<QString, QString>> s_valori;

QString Installazione::getFile()
{
    const QString nome = u"/installazione.conf"_s;
    const QString accanto = QCoreApplication::applicationDirPath() + nome;
    return QFile::exists(accanto) ? accanto : HelperFile::getCartellaApp() + nome;
}

void Installazione::leggi(const QString &file)
{
    s_valori.emplace();
    QFile aperto(file);
    if (!aperto.open(QIODevice::ReadOnly))
        return;
    for (const QString &riga : QString::fromUtf8(aperto.readAll()).split(u'\n')) {
        const int uguale = riga.indexOf(u'=');
        if (uguale > 0 && !riga.startsWith(u'#'))
            s_valori->insert(riga.left(uguale).trimmed(), riga.mid(uguale + 1).trimmed());
    }
}

VoceInstallazione::operator QString() const
{
    if (!s_valori)
        Installazione::leggi(Installazione::getFile());
    const auto trovato = s_valori->constFind(nome);
    return (trovato == s_valori->cend() ? QString(esempio) : *trovato) + coda;
}
