#pragma once

#include "common/eccezioni/Errore.h"

#include <QIODevice>

#include <memory>
#include <optional>

class QSaveFile;

/// The one way to write a file: beside it, and into its place only by conferma, when every byte is on the disk. Dropped
/// before that, it leaves what was there. It is an open device that can seek, for writers that take one; whatever fails
/// under their hands is remembered, and conferma throws it.
class ScrittoreFile : public QIODevice
{
public:
    enum class Accesso { Solito, SoloProprietario };
    /// The number of an error for lack of room. One for lack of a right has HelperFile::ACCESSO_NEGATO.
    static constexpr int SPAZIO_ESAURITO = 3002;

    /// Throws when nothing can be written there.
    explicit ScrittoreFile(const QString &file, Accesso accesso = Accesso::Solito);
    ~ScrittoreFile() override;

    /// As write, but throws.
    void scrivi(QByteArrayView byte);
    /// The same with all that another file holds, piece by piece.
    void scriviFile(const QString &origine);
    /// Waits until the disk holds all that was written, or throws. The slow part of conferma, which another thread may
    /// do beforehand.
    void consolida();
    /// Puts the file in its place, or throws. The device may have been closed.
    void conferma();

    /// When it throws, the destination stays as it was.
    static void copia(const QString &origine, const QString &destinazione);

    qint64 size() const override { return m_misura; }
    bool seek(qint64 posizione) override;

protected:
    qint64 readData(char *, qint64) override { return -1; }
    qint64 writeData(const char *byte, qint64 quanti) override;

private:
    bool annota(bool isRiuscito);
    void controlla() const;

    std::unique_ptr<QSaveFile> m_file;
    std::optional<Errore> m_errore; ///< the first one
    qint64 m_misura = 0;
};
