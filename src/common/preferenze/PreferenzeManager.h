#pragma once

#include "common/preferenze/ArchivioLocale.h"

#include <QHash>

#include <optional>

/// The settings of one account, as texts. Secrets are enciphered here and read back in the clear.
class PreferenzeManager
{
public:
    /// The settings of the current account; of another one, when its suffix is given, which then is the current one.
    static const std::shared_ptr<PreferenzeManager> &getInstance(const std::optional<QString> &suffisso = {});
    /// Deletes what an account has stored, be it the current one or not.
    static void elimina(const QString &suffisso);
    static bool isPresente(const QString &suffisso);
    /// A setting of any account, which does not become the current one; "" when it has none.
    static QString leggi(const QString &suffisso, QStringView chiave);

    std::optional<QString> getProperty(QStringView chiave) const;
    void setProperty(QStringView chiave, const QString &valore);
    QStringList getAllKeys() const { return m_archivio->getChiavi(); }
    void clear() { m_archivio->svuota(); }
    bool save() { return m_archivio->salva(); }
    /// Saves at once, or throws.
    void conferma() { m_archivio->conferma(); }

    /// Every entry as it is stored, enciphered ones unopened, to be put back later.
    using Copia = QHash<QString, QString>;
    Copia getCopia() const;
    void ripristina(const Copia &copia);

private:
    explicit PreferenzeManager(const QString &suffisso);
    static void seleziona(const QString &suffisso);

    std::shared_ptr<ArchivioLocale> m_archivio;
};
