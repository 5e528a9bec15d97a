// The company's folder: its files and its pictures.
#include "ServizioEsempio.h"

#include <QFile>

using namespace Qt::StringLiterals;

void ServizioEsempio::serviCartella()
{
    setGestoreCartella(getCartella(), [this](const Richiesta &richiesta) -> Risposta {
        // The logo is asked for with a slash too many.
        const QString nome = richiesta.percorso.mid(getCartella().size()).split(u'/', Qt::SkipEmptyParts).join(u'/');
        const bool isRiservato = nome == "auth.xml"_L1 || nome.startsWith("allegati/"_L1);
        if (const std::optional<QByteArray> contenuto = getFile(nome); contenuto && !isRiservato)
            return {.corpo = *contenuto};
        return {.corpo = "not here", .stato = 404};
    });
}

std::optional<QByteArray> ServizioEsempio::getFile(const QString &nome) const
{
    if (m_file.contains(nome))
        return m_file.value(nome);
    if (nome.startsWith(u'.') || nome.contains("/."_L1))
        return {};
    for (const QString &cartella : m_cartelleAzienda) {
        if (QFile file(cartella + u'/' + nome); QFileInfo(file).isFile() && file.open(QIODevice::ReadOnly))
            return file.readAll();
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
