#include "objects/clienti/Visita.h"

#include "common/Ganci.h"
#include "common/HelperString.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"

#include <QDateTime>
#include <QDir>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
const QLatin1StringView CARTELLA_ALLEGATI = "/visite"_L1;

bool isGiaNelFile(const QString &file, const QByteArray &byte)
{
    const QFileInfo salvato(file);
    return salvato.isFile() && salvato.size() == byte.size() && HelperFile::getByteArray(file) == byte;
}

/// The files of a company's visits. Its id is the same whatever its capitals.
QStringList getNomiAllegati(const QDir &cartella, const QString &azienda)
{
    const QRegularExpression nome(
        QRegularExpression::anchoredPattern(QRegularExpression::escape(azienda) + R"(_\d+\.(jpg|pdf))"_L1),
        QRegularExpression::CaseInsensitiveOption);
    return cartella.entryList(QDir::Files).filter(nome);
}

/// Files bear the id as it was written when they were stored: those of another spelling take the current one.
void unisciGrafie(const QDir &cartella, const QString &azienda)
{
    static DellAccount<QString> s_unite; // the last folder and id
    const QString unite = cartella.filePath(azienda);
    if (s_unite == unite)
        return;
    s_unite = unite;
    for (const QString &nome : getNomiAllegati(cartella, azienda)) {
        if (!nome.startsWith(azienda))
            QFile::rename(cartella.filePath(nome), cartella.filePath(azienda + nome.sliced(azienda.size())));
    }
}

/// Writes the new content beside the file now and puts it in place with the commit, so that a save that is undone
/// leaves the old file.
void sostituisci(const QString &file, const QByteArray &byte)
{
    // The senders take a file that was written again for a new one, and would bring the company all of it twice.
    if (isGiaNelFile(file, byte))
        return;
    const auto nuovo = std::make_shared<ScrittoreFile>(file);
    nuovo->scrivi(byte);
    nuovo->consolida();
    ResolverGenerico::getInstance().getTransazioni().dopoConferma([nuovo] { nuovo->conferma(); });
}
} // namespace

void Visita::setBitmapData(const QImage &immagine)
{
    m_bitmapData = immagine;
    m_daEliminare = QString::fromLatin1(immagine.isNull() ? ESTENSIONE_IMMAGINE : "");
}

void Visita::sostituisciAllegati(const QImage &immagine, const QString &documento)
{
    m_bitmapData = immagine;
    m_allegato = documento;
    m_daEliminare = QString::fromLatin1(immagine.isNull() ? ESTENSIONE_IMMAGINE : ESTENSIONE_PDF);
}

void Visita::salvaAllegati()
{
    const auto percorso = [this](const QString &estensione) {
        const QString file = getFileAllegatoForzato(estensione);
        if (file.isEmpty())
            throw Errore(u"Cartella degli allegati non disponibile"_s);
        return file;
    };
    const QString jpg = QString::fromLatin1(ESTENSIONE_IMMAGINE);
    if (!m_bitmapData.isNull())
        sostituisci(percorso(jpg), HelperImmagini::getByteJpeg(m_bitmapData));
    if (!m_allegato.isEmpty()) {
        const QString estensione = HelperFile::getEstensione(m_allegato).toLower();
        if (estensione != jpg && estensione != QLatin1StringView(ESTENSIONE_PDF)) {
            throw EccezioneUtente(
                HelperString::rimpiazzaPrimo(M::m(MCatalogo::ALLEGATI_ESTENSIONE_ERRATA), "[desc]"_L1, estensione));
        }
        // Said once: a file that has gone since it was chosen replaces nothing, and keeps no order from being saved.
        if (const QFileInfo scelto(m_allegato); !scelto.isFile() || !scelto.isReadable()) {
            m_allegato.clear();
            m_daEliminare.clear();
            throw EccezioneUtente(M::m(M::FILE_NON_ESISTENTE) + ": "_L1 + scelto.fileName());
        }
        sostituisci(percorso(estensione), HelperFile::getByteArray(m_allegato));
        conserva(&Visita::m_allegato); // the next save needn't find it any more
        m_allegato.clear();
        if (estensione == jpg)
            m_bitmapData = {}; // it has won
        if (m_daEliminare == estensione)
            m_daEliminare.clear();
    }
    if (m_daEliminare.isEmpty())
        return;
    const auto elimina = [vecchio = getFileAllegatoForzato(m_daEliminare)] {
        QFile file(vecchio);
        if (file.exists() && !file.remove())
            throw Errore(file.errorString(), file.error());
    };
    ResolverGenerico::getInstance().getTransazioni().dopoConferma(elimina);
    conserva(&Visita::m_daEliminare);
    m_daEliminare.clear();
}

QString Visita::getFileAllegatoForzato(const QString &estensione) const
{
    const QString base = PreferenzeStatiche::isCartellaVisiteInterna ? HelperFile::getCartellaInterna()
                                                                     : PreferenzeStaticheCommon::cartellaImmagini;
    if (base.isEmpty() || !QDir(base).exists())
        return u""_s;
    const QString cartella = base + CARTELLA_ALLEGATI;
    QDir().mkdir(cartella);
    const QString azienda = Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA);
    const QString nome = u'_' + getId() + u'.' + estensione;
    const QString file = HelperFile::getPercorsoSicuro(cartella, azienda + nome);
    if (!azienda.isEmpty()) {
        unisciGrafie(cartella, azienda);
        if (const QString primaDelLogin = cartella + u'/' + nome; QFile::exists(primaDelLogin))
            QFile::rename(primaDelLogin, file);
    }
    return file;
}

QString Visita::getFileAllegatoNull(const QString &estensione) const
{
    const QString file = isSalvato() ? getFileAllegatoForzato(estensione) : QString();
    return !file.isEmpty() && QFile::exists(file) ? file : u""_s;
}

QStringList Visita::getFileAllegati() const
{
    QStringList file;
    for (const char *estensione : {ESTENSIONE_IMMAGINE, ESTENSIONE_PDF})
        file.append(getFileAllegatoNull(QString::fromLatin1(estensione)));
    file.removeAll(QString());
    return file;
}

QString Visita::getImprontaAllegati() const
{
    QString impronta;
    for (const QString &file : getFileAllegati()) {
        const QFileInfo info(file);
        impronta += u"%1 %2 %3;"_s.arg(info.suffix()).arg(info.size()).arg(info.lastModified().toMSecsSinceEpoch());
    }
    return impronta;
}

bool Visita::isAllegatoCambiato() const
{
    const QString foto = getFileAllegatoNull(QString::fromLatin1(ESTENSIONE_IMMAGINE));
    if (isFileAllegato(m_daEliminare)
        || (!m_bitmapData.isNull() && !isGiaNelFile(foto, HelperImmagini::getByteJpeg(m_bitmapData))))
        return true;
    return QFileInfo(m_allegato).isFile()
           && !isGiaNelFile(getFileAllegatoNull(HelperFile::getEstensione(m_allegato).toLower()),
                            HelperFile::getByteArray(m_allegato));
}

QStringList Visita::getAllegatiInterni(const QString &azienda)
{
    const QDir cartella(HelperFile::getCartellaInterna() + CARTELLA_ALLEGATI);
    QStringList file = getNomiAllegati(cartella, azienda);
    for (QString &uno : file)
        uno = cartella.filePath(uno);
    return file;
}

bool Visita::isAllegato() const
{
    return (!m_allegato.isEmpty() && QFile::exists(m_allegato)) || !m_bitmapData.isNull()
           || !getFileAllegati().isEmpty();
}

bool Visita::isImmagineAllegata() const
{
    const bool isFileScelto = HelperFile::getEstensione(m_allegato).toLower() == QLatin1StringView(ESTENSIONE_IMMAGINE)
                              && QFile::exists(m_allegato);
    return !m_bitmapData.isNull() || isFileScelto
           || (m_daEliminare != QLatin1StringView(ESTENSIONE_IMMAGINE) && isFileImmagineAllegato());
}

QImage Visita::getBitmapDataSyncAsync(const ProgressListenerPtr &listener) const
{
    const QString file = getFileAllegatoNull(QString::fromLatin1(ESTENSIONE_IMMAGINE));
    if (m_bitmapData.isNull() && isImmagineAllegata() && !file.isEmpty())
        HelperImmagini::loadBitmapData(file, listener);
    return m_bitmapData;
}

void Visita::getBitmapDataAsync(const ProgressListenerPtr &listener) const
{
    if (!m_bitmapData.isNull())
        listener->setDati(m_bitmapData);
    else if (isFileImmagineAllegato())
        getBitmapDataSyncAsync(listener);
    else
        listener->errore(Errore(u"Nessun allegato"_s));
}

QString Visita::getFotoIncasso() const
{
    const QString nome =
        HelperFile::getSuffissoPerNome(Ganci::get().suffissoAccount()) + "_incasso_"_L1 + getId() + ".jpg"_L1;
    return HelperFile::getPercorsoSicuro(HelperFile::getCartellaInterna(), nome);
}

void Visita::assegnaFile(const QString &file) const
{
    if (QFile foto(file); !file.isEmpty() && !foto.rename(getFotoIncasso()))
        throw Errore(foto.errorString(), foto.error());
}
