#pragma once

#include <QByteArray>
#include <QString>

#include <optional>
#include <vector>

/// Builds a ZIP archive from whole files, in memory until it is saved.
class HelperZip
{
public:
    /// Starts a new, empty archive.
    void inizializza() { m_voci.emplace(); }
    /// The entry's name takes "/" between its folders.
    void aggiungiFile(const QString &file, const QString &nome);
    void aggiungiByte(const QByteArray &byte, const QString &nome) { getVoci().push_back({nome, byte}); }
    void salvaFile(const QString &file);
    void salvaPercorso(const QString &percorso);

    /// An archive of one file, however large: it goes from file to file. For any thread.
    static void comprimiFile(const QString &file, const QString &nome, const QString &archivio);

private:
    struct Voce
    {
        QString nome;
        QByteArray byte;
    };
    std::vector<Voce> &getVoci();

    std::optional<std::vector<Voce>> m_voci;
};
