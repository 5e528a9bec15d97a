#include "common/file/HelperZip.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"

#include <QBuffer>
#include <QDir>

#include <quazip/quazip.h>
#include <quazip/quazipfile.h>
#include <quazip/quazipnewinfo.h>

using namespace Qt::StringLiterals;

void HelperZip::inizializza()
{
    m_voci.emplace();
}

void HelperZip::aggiungiFile(const QString &file, const QString &nome)
{
    aggiungiByte(HelperFile::getByteArray(file), nome);
}

void HelperZip::aggiungiByte(const QByteArray &byte, const QString &nome)
{
    getVoci().push_back({nome, byte});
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

std::vector<HelperZip::Voce> &HelperZip::getVoci()
{
    if (!m_voci)
        throw Errore(u"File ZIP non inizializzato"_s);
    return *m_voci;
}
