#pragma once

#include "common/file/TipiXML.h"

#include <QList>

/// The articles of a catalogue's file, one after the other. Parsed all at once they take five times the file's size,
/// for a large one more than a phone gives an application: of such a file a few are parsed at a time.
class ArticoliInFila
{
public:
    static constexpr qsizetype FILE_GRANDE = 8 << 20;

    /// Those that are parsed already.
    explicit ArticoliInFila(const QList<ElementoXML> &elementi) : m_elementi(elementi), m_numero(elementi.size()) { }
    /// Takes them out of a file, which keeps an empty one in their place. Null, and the file as it was, when they don't
    /// simply follow one another below its root, or when anything can't be parsed.
    static std::shared_ptr<ArticoliInFila> estrai(QByteArray &file);

    qsizetype size() const { return m_numero; }
    /// Valid until the next call.
    ElementoXML at(qsizetype indice);

private:
    struct Blocco
    {
        qsizetype inizio;
        qsizetype fine;
        qsizetype primo; ///< the index of its first article
    };

    ArticoliInFila() = default;
    void leggi(const Blocco &blocco);

    QByteArray m_file;
    QByteArray m_radice; ///< its name
    QList<Blocco> m_blocchi;
    DocumentoXML m_documento; ///< of the block in hand
    QList<ElementoXML> m_elementi; ///< its articles
    qsizetype m_primo = 0;
    qsizetype m_numero = 0;
};
