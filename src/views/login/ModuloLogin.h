#pragma once

#include "common/processi/ProgressListener.h"

#include <QQmlEngine>

class FornitoreLogin;

/// The name and the password that a login asks for. Nobody can change them while the login is under way.
class ModuloLogin : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a login screen")
    Q_PROPERTY(QString nome READ getNome WRITE setNome NOTIFY cambiato)
    Q_PROPERTY(QString password READ getPassword WRITE setPassword NOTIFY cambiato)
    Q_PROPERTY(bool isAttivo READ isAttivo NOTIFY cambiato)

public:
    const QString &getNome() const { return m_nome; }
    void setNome(const QString &nome);
    const QString &getPassword() const { return m_password; }
    void setPassword(const QString &password);
    /// No login is under way.
    bool isAttivo() const { return m_isAttivo; }
    void abilitaPulsanti(bool attivi);
    /// Takes the form for a login. When something is missing or in the way it says so, and there is no login.
    bool inizia(bool isAziendaObbligatoria = false);
    /// Who hears of that login. A failure is shown and leaves the form for another try; a success is told, and then
    /// what follows is done. A provider may bring records, which are saved.
    ProgressListenerPtr ascolta(const std::shared_ptr<FornitoreLogin> &fornitore, std::function<void()> seguito);

Q_SIGNALS:
    void cambiato();

private:
    /// What stands against a login, or "".
    QString checkCampi(bool isAziendaObbligatoria) const;
    void fallisci(const Errore &errore);

    QString m_nome;
    QString m_password;
    bool m_isAttivo = true;
    bool m_eraDemo = false; ///< no company had configured the application when the login began
};
