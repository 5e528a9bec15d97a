// The documents that the company keeps: a folder for each group, and in it files named by a code and a description.
#include "ServizioEsempio.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

void ServizioEsempio::serviAllegati()
{
    setGestoreAutenticato(u"/catalogo/allegati/"_s, [this](const Richiesta &richiesta) -> Risposta {
        const auto rispondi = [](const QString &chiave, const QJsonValue &valore) -> Risposta {
            return {.corpo = QJsonDocument(QJsonObject{{chiave, valore}}).toJson()};
        };
        const QMap<QString, QString> campi = richiesta.campi();
        const QDir radice(m_cartelleAzienda.first() + "/allegati"_L1);
        const QStringList gruppi = radice.entryList(QDir::Dirs | QDir::NoDotAndDotDot);
        if (campi.value(u"op"_s) == u'g')
            return rispondi(u"g"_s, QJsonArray::fromStringList(gruppi));

        // Only names that the folders themselves give ever become part of a path.
        const QString gruppo = campi.value(u"gru"_s);
        const QString inizio = campi.value(u"cod"_s) + u' ';
        QStringList nomi =
            gruppi.contains(gruppo) ? QDir(radice.filePath(gruppo)).entryList(QDir::Files) : QStringList();
        nomi.removeIf([&inizio](const QString &nome) { return !nome.startsWith(inizio); });
        if (campi.contains(u"file"_s)) {
            const QString nome = campi.value(u"file"_s);
            const auto contenuto = nomi.contains(nome) ? getFile("allegati/"_L1 + gruppo + u'/' + nome) : std::nullopt;
            return contenuto ? rispondi(u"file"_s, QString::fromLatin1(contenuto->toBase64()))
                             : Risposta{.corpo = "not here", .stato = 404};
        }
        QJsonArray allegati;
        for (const QString &nome : std::as_const(nomi))
            allegati +=
                QJsonObject{{u"nom"_s, nome}, {u"des"_s, QFileInfo(nome.mid(inizio.size())).completeBaseName()}};
        return rispondi(u"a"_s, allegati);
    });
}
