// The company's folder: its files and its pictures.
#include "ServizioEsempio.h"

#include <QDateTime>
#include <QFileInfo>

using namespace Qt::StringLiterals;

void ServizioEsempio::serviCartella()
{
    setGestoreCartella(getCartella(), [this](const Richiesta &richiesta) -> Risposta {
        // The logo is asked for with a slash too many.
        const QString nome = richiesta.percorso.mid(getCartella().size()).split(u'/', Qt::SkipEmptyParts).join(u'/');
        const bool isRiservato = nome == "auth.xml"_L1 || nome.startsWith("allegati/"_L1);
        const std::optional<QByteArray> contenuto = getFile(nome);
        if (!contenuto || isRiservato)
            return {.corpo = "not here", .stato = 404};
        Risposta risposta{.corpo = *contenuto};
        // By it a device knows which of its sales and collections the figures hold.
        if (const QString percorso = getPercorso(nome); !percorso.isEmpty()) {
            risposta.intestazioni = {{"Date", getDataHTTP(QDateTime::currentDateTimeUtc())},
                                     {"Last-Modified", getDataHTTP(QFileInfo(percorso).lastModified())}};
        }
        return risposta;
    });
}

std::optional<QByteArray> ServizioEsempio::getFile(const QString &nome) const
{
    if (m_file.contains(nome))
        return m_file.value(nome);
    const QString percorso = getPercorso(nome);
    if (QFile file(percorso); !percorso.isEmpty() && file.open(QIODevice::ReadOnly))
        return file.readAll();
    return {};
}

QString ServizioEsempio::getPercorso(const QString &nome) const
{
    if (m_file.contains(nome) || nome.startsWith(u'.') || nome.contains("/."_L1))
        return {};
    for (const QString &cartella : m_cartelleAzienda) {
        if (const QFileInfo file(cartella + u'/' + nome); file.isFile())
            return file.filePath();
    }
    return {};
}

QStringList ServizioEsempio::getFileRichiesti() const
{
    QStringList nomi;
    for (const Richiesta &richiesta : richieste) {
        if (richiesta.percorso.startsWith(getCartella()))
            nomi.append(richiesta.percorso.mid(getCartella().size()));
    }
    return nomi;
}
