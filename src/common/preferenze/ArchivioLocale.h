#pragma once

#include "common/eccezioni/Errore.h"

#include <QString>
#include <QStringList>

#include <memory>
#include <optional>
#include <unordered_map>

/// A named object of text entries that outlives the run. Each is one file, written beside and renamed: a process that
/// dies leaves the old entries or the new ones.
class ArchivioLocale
{
public:
    /// The object of that name, one for all who ask. Throws when its file can't be read.
    static std::shared_ptr<ArchivioLocale> apri(const QString &nome);

    /// The value, or none. Looking for an absent entry costs no allocation.
    const QString *leggi(QStringView chiave) const;
    void scrivi(QStringView chiave, const QString &valore);
    void svuota();
    QStringList getChiavi() const;

    /// Makes the changes last: now, or when the open group ends. False when the disk refuses them: they are written
    /// again by the next call and at exit.
    bool salva();
    /// The same for what others depend on: no group delays it.
    bool salvaSubito();
    /// For what must not go on otherwise: the disk has the changes now, or it throws why not, in the user's words.
    void conferma();
    /// The same for every object.
    static void confermaAperti();

    /// Groups the changes of its lifetime into one flush of each object.
    class Gruppo
    {
    public:
        Gruppo();
        ~Gruppo();
        Q_DISABLE_COPY_MOVE(Gruppo)
    };

private:
    /// Not noexcept, so that the map keeps each hash: a miss then computes its own alone.
    struct Impronta
    {
        using is_transparent = void;
        size_t operator()(QStringView testo) const { return qHash(testo); }
    };
    struct Uguale
    {
        using is_transparent = void;
        bool operator()(QStringView a, QStringView b) const noexcept { return a == b; }
    };

    explicit ArchivioLocale(QString percorso) : m_percorso(std::move(percorso)) { }
    bool carica();
    std::optional<Errore> scriviModifiche();
    void scriviFile() const;
    static void salvaTutti();

    QString m_percorso;
    std::unordered_map<QString, QString, Impronta, Uguale> m_voci;
    bool m_modificato = false;
    bool m_segnalato = false; ///< the failure that lasts was reported
};
