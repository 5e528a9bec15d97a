#pragma once

#include "ServerProva.h"

#include <QSet>
#include <QTemporaryDir>

#include <pugixml.hpp>

#include <optional>

/// Plays the service of the example company on this machine. Each of its topics is a function servi... in a file of
/// its own, which the constructor calls; setGuasto makes any path misbehave.
class ServizioEsempio : public ServerProva
{
public:
    static inline const QString AZIENDA = QStringLiteral("tessaluna");
    static inline const QString LOGIN = QStringLiteral("mario@tessaluna");
    static inline const QString PASSWORD = QStringLiteral("esempio");
    /// The path of that company's folder.
    static inline const QString CARTELLA = QStringLiteral("/aziende/tessaluna/");

    /// Port 0: any that is free. Under another id it is another company, with the same files until they are replaced.
    explicit ServizioEsempio(quint16 porta = 0, const QString &azienda = AZIENDA);
    /// Serves what is in this folder, in place of the example's files and pictures.
    void setCartellaAzienda(const QString &cartella) { m_cartelleAzienda = {cartella}; }
    /// Says in the terminal what would keep everybody from logging in.
    void controlla() const;

    /// The values of an installation whose servers are all this one.
    QMap<QString, QString> getInstallazione() const;

    // The company's folder
    QString getCartella() const { return QStringLiteral("/aziende/%1/").arg(m_azienda); }
    /// Adds or replaces a file; none takes it away.
    void setFile(const QString &nome, const std::optional<QByteArray> &contenuto) { m_file.insert(nome, contenuto); }
    std::optional<QByteArray> getFile(const QString &nome) const;
    /// The names that were asked for, in their order.
    QStringList getFileRichiesti() const;

    /// What a login brings beyond the company's settings file.
    QMap<QString, QString> impostazioniLogin;
    /// What each download brings.
    QMap<QString, QString> impostazioniRemote;
    /// What the company says of the documents that it has received: xor elements.
    QByteArray statiOrdini;

    /// Where what is sent to the company lies, one folder a sending. A temporary one unless another is set.
    QString getCartellaRicevuti() const { return m_ricevuti.isEmpty() ? m_provvisoria.path() : m_ricevuti; }
    void setCartellaRicevuti(const QString &cartella)
    {
        m_ricevuti = cartella;
        m_provvisoria.remove(); // who ends this program by a signal would leave it behind
    }

private:
    void serviAccesso();
    void serviAllegati();
    void serviBackup();
    void serviCartella();
    void serviGeocodifica();
    void serviScarico();
    void serviInvio();

    /// Where a file of the company's folder lies; nothing when there is none, or setFile has taken its place.
    QString getPercorso(const QString &nome) const;
    /// Parses a file of the company, and names the line of a mistake in the terminal.
    bool leggi(const QString &nome, pugi::xml_document &documento) const;
    /// The user's row of the users file when the password is his, else nothing.
    QByteArray getUtente(const QString &nome, const QString &password) const;
    /// A path that answers only to a request with the fields of a user who may log in; any other gets 401.
    void setGestoreAutenticato(const QString &percorso, const Gestore &gestore);

    QString m_azienda;
    QStringList m_cartelleAzienda; ///< where its files are looked for
    QHash<QString, std::optional<QByteArray>> m_file;
    QString m_ricevuti;
    QTemporaryDir m_provvisoria;
};
