/*
 * Plays the servers of two companies and reads back what they were sent. The constructor rewrites
 * the sample files of each, so that its id shows in names and texts, and gives both the address of
 * the first server. Each request thus reaches servi, which works out the company and lets its
 * service answer. getRicevuti reads the stored documents from disk, and servi uses it to make up
 * the order states.
 */
#include "giornata/Aziende.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "control/account/Decrypt.h"
#include "control/ordini/GestoreStorico.h"
#include "objects/clienti/Visita.h"

#include <QCryptographicHash>
#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>

using namespace Qt::StringLiterals;

namespace {
QByteArray getImpronta(const QString &password)
{
    return QCryptographicHash::hash(password.toUtf8(), QCryptographicHash::Sha512).toHex();
}

void personalizza(ServizioEsempio &servizio, const QString &azienda)
{
    // Dereferences the file without a look, so it must exist. A text that does not occur in it is
    // left alone without any sign.
    const auto sostituisci = [&servizio](const QString &file, const QByteArray &prima, const QByteArray &dopo) {
        servizio.setFile(file, servizio.getFile(file)->replace(prima, dopo));
    };
    const QByteArray id = azienda.toUtf8();
    // The sample holds the password as a SHA-512 hash in hex, so the hash is what has to be
    // exchanged.
    sostituisci(u"auth.xml"_s, getImpronta(ServizioEsempio::PASSWORD), getImpronta(Aziende::getPassword(azienda)));
    sostituisci(u"catalogo-agenti.xml"_s, "</des><pre>", ' ' + id + "</des><pre>");
    sostituisci(u"catalogoc79ec7047f39104c8372382cb20f84c0.xml"_s, "</den>", ' ' + id + "</den>");
    for (const QString &file : {u"impostazioni.xml"_s, u"condizioni.txt"_s}) {
        sostituisci(file, "tessaluna", id);
        // The name also occurs with a capital: for "ferrovalle" this writes "Ferrovalle".
        sostituisci(file, "Tessaluna", id.first(1).toUpper() + id.sliced(1));
    }
}

// Undoes the packing of an order from the outside in: prefix, encryption, Base64, compression,
// XML. The body must be at least as long as the prefix.
Ricevuto leggiOrdine(const QJsonObject &campi, const QByteArray &chiave, const QString &vettore)
{
    const QString corpo = campi["corpo"_L1].toString().sliced(GestoreStorico::PREFISSO_CIFRATO.size());
    // qUncompress expects four bytes with the unpacked size ahead of the data. Zeros give it no
    // size to go by, and it enlarges its buffer as needed.
    const QByteArray testo = qUncompress(
        QByteArray(4, '\0') + QByteArray::fromBase64(Decrypt::decryptBytes(corpo, chiave, vettore).toLatin1()));
    const DocumentoXML documento = HelperXML::analizza(testo);
    const ElementoXML ordine = documento->document_element();
    return {HelperXML::getString(ordine, "not"), campi["numero"_L1].toString(), HelperXML::getNumber(ordine, "toi"),
            !HelperXML::getString(ordine, "sig").isEmpty(), QString::fromUtf8(testo)};
}

// A collection comes as plain JSON. Its number stays empty, and that is how servi tells it from an
// order.
Ricevuto leggiIncasso(const QJsonObject &campi)
{
    const QString testo = campi["corpo"_L1].toString();
    const QJsonObject incasso = QJsonDocument::fromJson(testo.toUtf8()).object();
    return {incasso[Visita::XML_DETTAGLI].toString(), {}, incasso[Visita::XML_ACCONTO].toDouble(), false, testo};
}
} // namespace

QString Aziende::getPassword(const QString &azienda)
{
    return azienda == PRIMA ? u"Telaio71Spola"_s : u"Incudine58Maglio"_s;
}

// Port 0 lets the system choose a free one for the second server. It is not told to the
// application: both base addresses point to the first, and differ by the folder in their path.
Aziende::Aziende(const QString &cartella, int attesa, quint16 porta) : m_prima(porta, PRIMA), m_seconda(0, SECONDA)
{
    for (const auto &[servizio, azienda] : {std::pair(&m_prima, PRIMA), std::pair(&m_seconda, SECONDA)}) {
        personalizza(*servizio, azienda);
        servizio->setCartellaRicevuti(cartella + u'/' + azienda);
        servizio->impostazioniLogin = {
            {u"URLBase"_s, m_prima.url(servizio->getCartella())},
            {u"LOGIN_TIMEOUT"_s, QString::number(attesa)},
            {u"URLREQUEST_TIMEOUT"_s, QString::number(attesa)},
            {u"INCASSI_ABILITATI"_s, u"1"_s},
            {u"VISITE_INVIA"_s, u"1"_s},
            {u"SUGGERIMENTI_LONGPRESS"_s, u"1,2,3,4,5"_s}, // he knows that hint
            {u"ANTICRASH_TIMER"_s, u"50"_s}, // as much quicker than its default as this finger is than a man's
        };
    }
    // The handler keeps a bare pointer to this object, which must therefore stay where it is while
    // the server runs.
    m_prima.setPortiere(std::bind_front(&Aziende::servi, this));
}

ServerProva::Risposta Aziende::servi(const ServerProva::Richiesta &richiesta)
{
    const QMap<QString, QString> campi = richiesta.campi();
    // The company's id may stand in the path or in one of three fields. If the second company is
    // named in none of them, the first one answers.
    const QStringList indizi{richiesta.percorso, campi[u"a"_s], campi[u"azienda"_s], campi[u"destinatario"_s]};
    const QString azienda = indizi.filter(SECONDA).isEmpty() ? PRIMA : SECONDA;
    ServizioEsempio &servizio = azienda == PRIMA ? m_prima : m_seconda;
    if (richiesta.percorso.contains("stato_ordini"_L1)) {
        // Built again from the folder at each request; without the clearing, every order would be
        // listed once more each time.
        servizio.statiOrdini.clear();
        for (const Ricevuto &ricevuto : getRicevuti(azienda)) {
            if (!ricevuto.numero.isEmpty())
                servizio.statiOrdini += u"<xor><num>%1</num><st2>P</st2></xor>"_s.arg(ricevuto.numero).toUtf8();
        }
    }
    return servizio.getRisposta(richiesta);
}

QList<Ricevuto> Aziende::getRicevuti(const QString &azienda) const
{
    const QMap<QString, QString> installazione = m_prima.getInstallazione();
    // Each company has its own key, the SHA-256 of the common prefix followed by its id. An order
    // can't be read with the other's.
    const QByteArray chiave = QCryptographicHash::hash(
        QString(installazione[u"CIFRATURA_PREFISSO"_s] + azienda).toUtf8(), QCryptographicHash::Sha256);
    QList<Ricevuto> ricevuti;
    // Sorted by name as text, which would put 10 before 9.
    for (const QFileInfo &cartella :
         QDir(getServizio(azienda).getCartellaRicevuti()).entryInfoList({u"[0-9]*"_s}, QDir::Dirs, QDir::Name)) {
        const QJsonObject campi =
            QJsonDocument::fromJson(HelperFile::getByteArray(cartella.filePath() + "/campi.json"_L1)).object();
        ricevuti += campi.contains("numero"_L1) ? leggiOrdine(campi, chiave, installazione[u"CIFRATURA_VETTORE"_s])
                                                : leggiIncasso(campi);
    }
    return ricevuti;
}
