#pragma once

#include "common/OperazioniPianificate.h"
#include "common/preferenze/Chiave.h"
#include "common/rete/SoggettoEmail.h"

#include <QObject>
#include <QPointer>

class DBObject;
class FornitoreFile;
class FornitoreInvio;
class FornitoreLogin;
class FornitoreNumerazione;
class FornitoreOggetti;
class Ordine;

/// The lifecycle object as the controllers know it. It also decides by the settings which provider does a job, names
/// what belongs to the account and writes the standard texts of order mails.
class OperazioniPianificateCatalogo : public OperazioniPianificate
{
public:
    OperazioniPianificateCatalogo();
    ~OperazioniPianificateCatalogo() override;
    /// None before a level that knows the catalogue is alive.
    static OperazioniPianificateCatalogo *getInstance()
    {
        return dynamic_cast<OperazioniPianificateCatalogo *>(getViva());
    }

    void avvioApplicazione() override;
    void dopoAperturaGUI(QObject *navigatore) override;
    /// What follows an account switch once its screen is shown.
    virtual void cambiatoAccountGui();
    /// The home screen, or none before the first one is shown.
    QObject *getNavigator() const { return m_navigator; }
    void setPreferenzeBloccate() override;
    void setPreferenzePrimoAvvio() override;
    void gestisciEccezione(const EccezioneNonGestita &eccezione) override;
    QStringList getEccezioniIgnorate() override;
    QString getActiveView() override;
    void mostraPopupOverride(QObject *schermata, const QString &messaggio) override;
    /// A user who types the demo code may get settings of his own.
    virtual void cambiaPreferenzeDemo() { }
    /// A login set up an application that no company had configured before: its data may need a permission.
    virtual void chiediAutorizzazione() { }
    /// A product's own last check before a customer or an order is saved; it throws to refuse.
    virtual void controllaSalvataggioPersonalizzato(DBObject &) { }

    // Providers. One whose maker is not part of the application is absent.
    const std::shared_ptr<FornitoreLogin> &getFornitoreLogin();
    /// A new one for the second stage of a login, which proves the company's users.
    std::shared_ptr<FornitoreLogin> creaFornitoreLoginUtente();
    std::shared_ptr<FornitoreInvio> getFornitoreInvio();
    /// The writers of the files that go with a sent order.
    QList<std::shared_ptr<FornitoreFile>> getFornitoriFile();
    /// The writer that an order's document type has for itself.
    std::shared_ptr<FornitoreFile> getFornitoreFileDiretto(const Ordine &ordine);
    /// Never absent.
    static std::shared_ptr<FornitoreNumerazione> getFornitoreNumerazione();
    /// None: the data comes in whole files.
    std::shared_ptr<FornitoreOggetti> getFornitoreOggetti(bool forza = false);
    bool isUsaFTP();
    /// Opens the stored FTP password.
    QString getChiaveCifratura() const;

    // What belongs to the account
    QString getNomeDatabase() const;
    QString getNomeCartella() const;
    /// The folder of its pictures, made when it is missing. It may be out of reach: then this throws.
    QString getCartellaImmagini() const;

    // Order mails
    QString getBodyClienti(const Ordine *ordine = nullptr) const;
    QString getBodyAgenti(const Ordine *ordine = nullptr) const;
    QString getBodyTitolari(const QString &nomeCliente, const QString &nota = {}, const Ordine *ordine = nullptr) const;
    /// Who else gets an order. Throws when an address is refused.
    QList<SoggettoEmail> getDestinatariAggiuntivi(const Ordine *ordine = nullptr, QStringList *rifiuti = nullptr) const;

    /// A company has configured the application; a public user counts only on demand.
    bool isApplicazioneAttiva(bool isIgnoraPubblico = false) const;
    bool isTitolare() const;
    bool isBottoneDemo() const;

    /// Whether a hint is due: so many times in all, and only after a pause in milliseconds. The setting keeps the
    /// moments at which the answer was yes.
    static bool isSuggerimento(QStringView chiave, int volte, qint64 pausa);

protected:
    void installaGanci() override;
    bool isAggiornamentoSospeso() const override;
    void mostraAggiornamentiOverride(QObject *navigatore) override;

    // Make the provider of that class name. Levels that know such classes refine them.
    virtual std::shared_ptr<FornitoreLogin> creaFornitoreLogin(QStringView) { return nullptr; }
    virtual std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView) { return nullptr; }
    /// The index chooses the template of those that have several.
    virtual std::shared_ptr<FornitoreFile> creaFornitoreFile(QStringView, int) { return nullptr; }
    virtual std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView) { return nullptr; }

private:
    static Chiave getNomeFornitoreInvio();

    std::shared_ptr<FornitoreLogin> m_fornitoreLogin;
    QPointer<QObject> m_navigator;
};
