#pragma once

#include <QByteArray>
#include <QList>

#include <functional>
#include <memory>

class QIODevice;

/// The body of a request, put together from bytes and files. Files are read, and fields encoded, only piece by piece
/// while the body goes out, so its size costs neither memory nor a still window. Copies are cheap.
class CorpoRichiesta
{
public:
    CorpoRichiesta() = default;
    CorpoRichiesta(const QByteArray &byte) { aggiungi(byte); }

    void aggiungi(const QByteArray &byte);
    /// A file's bytes as they are. It is opened now, which may throw.
    void aggiungiFile(const QString &file);
    /// A field of an URL-encoded form.
    void aggiungiCampo(const QString &nome, const QByteArray &valore);
    /// A field of an URL-encoded form that holds a file in Base64. It is opened now, which may throw.
    void aggiungiCampoFile(const QString &nome, const QString &file);

    /// Whether misura has so much to read that it belongs on another thread.
    bool isLungoDaMisurare() const;
    /// The number of bytes that will go out; -1 when a file can't be read.
    qint64 misura() const;
    /// A device that gives so many bytes, once: it can't be rewound. If they turn out to be more or fewer, it keeps the
    /// last ones back and calls the function.
    std::unique_ptr<QIODevice> apri(qint64 misura, std::function<void()> illeggibile) const;

private:
    enum class Codifica { Nessuna, Campo, CampoBase64 };
    struct File;
    class Flusso;
    struct Pezzo
    {
        QByteArray byte;
        std::shared_ptr<File> file; ///< in place of the bytes
        qint64 misura; ///< before encoding
        Codifica codifica;

        /// The next block from a position, which it advances; empty when it can't be read.
        QByteArray leggi(qint64 &posizione) const;
    };

    void aggiungiNome(const QString &nome);
    static Pezzo getPezzoFile(const QString &file, Codifica codifica);

    QList<Pezzo> m_pezzi;
};
