#include "common/file/HelperZip.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"

#include <QBuffer>
#include <QDir>

#include <quazip/quazip.h>
#include <quazip/quazipfile.h>
#include <quazip/quazipnewinfo.h>

using namespace Qt::StringLiterals;

void HelperZip::aggiungiFile(const QString &file, const QString &nome)
{
    aggiungiByte(HelperFile::getByteArray(file), nome);
}

void HelperZip::salvaFile(const QString &file)
{
    QBuffer byte;
    QuaZip archivio(&byte);
    archivio.setUtf8Enabled(true);
    bool isRiuscito = archivio.open(QuaZip::mdCreate);
    for (const Voce &voce : getVoci()) {
        QuaZipFile scrittore(&archivio);
        isRiuscito = isRiuscito && scrittore.open(QIODevice::WriteOnly, QuaZipNewInfo(voce.nome))
                     && scrittore.write(voce.byte) == voce.byte.size();
        scrittore.close();
        isRiuscito = isRiuscito && scrittore.getZipError() == ZIP_OK;
    }
    archivio.close();
    if (!isRiuscito || archivio.getZipError() != ZIP_OK)
        throw Errore(u"ZIP: "_s + QString::number(archivio.getZipError()));
    HelperFile::scriviByteSuFile(file, byte.data());
}

void HelperZip::salvaPercorso(const QString &percorso)
{
    salvaFile(QDir::fromNativeSeparators(percorso));
}

void HelperZip::comprimiFile(const QString &file, const QString &nome, const QString &archivio)
{
    constexpr qint64 BLOCCO = 1 << 20;
    QFile lettore(file);
    if (!lettore.open(QIODevice::ReadOnly))
        throw Errore(lettore.errorString());
    ScrittoreFile destinazione(archivio);
    QuaZip zip(&destinazione);
    zip.setZip64Enabled(lettore.size() > std::numeric_limits<qint32>::max());
    QuaZipFile voce(&zip);
    bool isRiuscito = zip.open(QuaZip::mdCreate) && voce.open(QIODevice::WriteOnly, QuaZipNewInfo(nome));
    while (isRiuscito && !lettore.atEnd()) {
        const QByteArray blocco = lettore.read(BLOCCO);
        isRiuscito = !blocco.isEmpty() && voce.write(blocco) == blocco.size();
    }
    if (voce.isOpen())
        voce.close();
    zip.close();
    destinazione.consolida(); // a full disk, in its own words
    if (!isRiuscito || voce.getZipError() != ZIP_OK || zip.getZipError() != ZIP_OK)
        throw Errore(u"ZIP: "_s + QString::number(zip.getZipError()));
    destinazione.conferma();
}

std::vector<HelperZip::Voce> &HelperZip::getVoci()
{
    if (!m_voci)
        throw Errore(u"File ZIP non inizializzato"_s);
    return *m_voci;
}
