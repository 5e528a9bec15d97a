// What is sent to the company: orders, single files and visits, and the store that gives orders back.
#include "ServizioEsempio.h"

#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
using CampiRicevuti = QMap<QString, QString>;

const QString FILE_CAMPI = u"campi.json"_s;
const QString FILE_FOTO = u"foto.jpg"_s;

bool scriviRicevuto(const QString &percorso, const QByteArray &byte)
{
    QFile file(percorso);
    return file.open(QIODevice::WriteOnly) && file.write(byte) == byte.size() && file.flush();
}

QString getNomeInnocuo(QString nome)
{
    static const QRegularExpression altro(uR"([^\w .+-]|^\.|^$)"_s, QRegularExpression::UseUnicodePropertiesOption);
    return nome.replace(altro, u"_"_s).right(100);
}

/// Makes the next numbered folder, with the files of a post and the rest of its fields. False when that fails.
bool deposita(const QString &radice, const QString &titolo, CampiRicevuti campi)
{
    const QDir tutte(radice);
    const QStringList nomi = tutte.entryList({u"[0-9]*"_s}, QDir::Dirs, QDir::Name);
    const int numero = nomi.isEmpty() ? 0 : nomi.last().section(u' ', 0, 0).toInt();
    const QDir cartella(tutte.filePath(u"%1 %2"_s.arg(numero + 1, 5, 10, QChar(u'0')).arg(getNomeInnocuo(titolo))));
    bool isScritto = cartella.mkpath(u"."_s);
    for (int i = 0; campi.contains(u"file%1"_s.arg(i)); ++i) {
        isScritto &= scriviRicevuto(cartella.filePath(getNomeInnocuo(campi.value(u"nomefile%1"_s.arg(i)))),
                                    QByteArray::fromBase64(campi.take(u"file%1"_s.arg(i)).toLatin1()));
    }
    campi.remove(u"p"_s); // the password
    QJsonObject resto;
    for (const auto &[nome, valore] : campi.asKeyValueRange())
        resto.insert(nome, valore);
    return isScritto && scriviRicevuto(cartella.filePath(FILE_CAMPI), QJsonDocument(resto).toJson());
}

QJsonObject getCampiRicevuti(const QFileInfo &cartella)
{
    QFile file(QDir(cartella.filePath()).filePath(FILE_CAMPI));
    return QJsonDocument::fromJson(file.open(QIODevice::ReadOnly) ? file.readAll() : "").object();
}

QFileInfoList getCartelleRicevute(const QString &radice)
{
    return QDir(radice).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name);
}

/// Leaves the last of the visits that one user has sent under one id: the others' answers were lost, or it has changed
/// since. It keeps their photo when it came without one.
void togliVisitePrecedenti(const QString &radice, const CampiRicevuti &campi)
{
    const QString id = campi.value(u"id"_s);
    std::optional<QDir> ultima;
    const QFileInfoList cartelle = getCartelleRicevute(radice);
    for (auto cartella = cartelle.crbegin(); !id.isEmpty() && cartella != cartelle.crend(); ++cartella) {
        const QJsonObject altri = getCampiRicevuti(*cartella);
        if (altri["id"_L1] != id || altri["u"_L1] != campi.value(u"u"_s))
            continue;
        QDir questa(cartella->filePath());
        if (!ultima) {
            ultima = questa;
            continue;
        }
        QFile::rename(questa.filePath(FILE_FOTO), ultima->filePath(FILE_FOTO)); // replaces none
        questa.removeRecursively();
    }
}

/// By the number of their folder, the last copy of each document of one agent or customer. Two devices of his may give
/// two documents the same number.
QMap<int, QJsonObject> getConservati(const QString &radice, const QString &codice)
{
    QMap<int, QJsonObject> documenti;
    QHash<QString, int> ultimi;
    for (const QFileInfo &cartella : getCartelleRicevute(radice)) {
        const QJsonObject campi = getCampiRicevuti(cartella);
        const QString numero = campi["numero"_L1].toString();
        if (!campi.contains("corpo"_L1) || !numero.endsWith(u'/' + codice))
            continue;
        int &id = ultimi[numero + campi["tipo"_L1].toString() + u'/' + campi["dev"_L1].toString()];
        documenti.remove(id);
        id = cartella.fileName().section(u' ', 0, 0).toInt();
        documenti.insert(id, campi);
    }
    return documenti;
}

CampiRicevuti getCampiInParti(const QByteArray &corpo)
{
    static const QRegularExpression parte(u"name=\"(\\w+)\"\r\n\r\n(.*)\r\n--"_s);
    CampiRicevuti campi;
    for (const QRegularExpressionMatch &trovata : parte.globalMatch(QString::fromUtf8(corpo)))
        campi.insert(trovata.captured(1), trovata.captured(2));
    return campi;
}

QString getElemento(const QString &nome, const QString &testo)
{
    return u"<%1>%2</%1>"_s.arg(nome, testo.toHtmlEscaped());
}
} // namespace

void ServizioEsempio::serviInvio()
{
    setGestore(u"/sendhttp/send.php"_s, [this](const Richiesta &richiesta) -> Risposta {
        const CampiRicevuti campi = richiesta.campi();
        if (campi.value(u"destinatario"_s).isEmpty())
            return {.corpo = "<invio><msg>DEST</msg></invio>"};
        if (!deposita(getCartellaRicevuti(), campi.value(u"oggetto"_s), campi))
            return {.corpo = "can't keep it", .stato = 503};
        return {.corpo = "<invio><msg>OK</msg><clo>"_ba + (campi.contains(u"corpo"_s) ? '1' : '0') + "</clo></invio>"};
    });
    setGestoreAutenticato(u"/catalogo/send_visita/"_s, [this](const Richiesta &richiesta) -> Risposta {
        CampiRicevuti campi = richiesta.campi();
        if (campi.contains(u"imm"_s))
            campi.insert({{u"nomefile0"_s, FILE_FOTO}, {u"file0"_s, campi.take(u"imm"_s)}});
        if (!deposita(getCartellaRicevuti(), u"Visita"_s, campi))
            return {.corpo = R"({"err": "can't keep it"})"};
        togliVisitePrecedenti(getCartellaRicevuti(), campi);
        return {.corpo = "{}"};
    });
    setGestore(u"/sendhttp/store_get.php"_s, [this](const Richiesta &richiesta) -> Risposta {
        const CampiRicevuti campi = getCampiInParti(richiesta.corpo);
        static const QRegularExpression codice(u"<cod[ac]>([^<]*)"_s);
        const auto utente = codice.match(QString::fromUtf8(getUtente(campi.value(u"user"_s), campi.value(u"pass"_s))));
        if (!utente.hasMatch())
            return {.corpo = "who are you?", .stato = 401};
        const QMap<int, QJsonObject> documenti = getConservati(getCartellaRicevuti(), utente.captured(1));
        if (documenti.isEmpty())
            return {.corpo = "nothing", .stato = 404};

        QString voci;
        for (const auto &[numero, documento] : documenti.asKeyValueRange()) {
            const auto campo = [&documento = documento](const char *nome) {
                return documento[QLatin1StringView(nome)].toString();
            };
            const QString id = QString::number(numero);
            if (campi.value(u"func"_s) == "list"_L1) {
                voci += "<xor>"_L1 + getElemento(u"id"_s, id) + getElemento(u"dat"_s, campo("data"))
                        + getElemento(u"num"_s, campo("numero") + u'/' + campo("tipo")) + "</xor>"_L1;
            } else if (campi.value(u"ids"_s).split(u',').contains(id)) {
                voci += "<xor>"_L1 + getElemento(u"cor"_s, campo("corpo")) + "</xor>"_L1;
            }
        }
        return {.corpo = "<documenti>" + voci.toUtf8() + "</documenti>"};
    });
}
