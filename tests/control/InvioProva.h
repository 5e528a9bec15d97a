#pragma once

#include "control/CicloProva.h"
#include "control/ciclo/FornitoreInvio.h"

/// A sender that keeps what it is given, and answers as the test says.
class InvioProva : public FornitoreInvio
{
public:
    struct Messaggio
    {
        QString file, contenuto, oggetto, testo, indirizzo;
        bool isAzienda;
        QString percorso, destinatario;
    };
    static inline QList<Messaggio> messaggi;
    static inline QString errore; ///< "" accepts them
    static inline std::function<void(const ProgressListenerPtr &)> rispondi; ///< in place of that

    QStringList getFileTemporanei() const override { return {}; }
    void invia(const std::shared_ptr<Ordine> &) override { }
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void setVerbose(bool) override { }
    bool isCloud() const override { return false; }
    void setSoloConservazione(bool) override { }
    void inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                          const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda) override
    {
        const QString contenuto = file.isEmpty() ? QString() : QString::fromUtf8(HelperFile::getByteArray(file));
        messaggi.append({HelperFile::getSoloNomeFile(file), contenuto, oggetto, testo,
                         destinatario ? destinatario->getEmail() : QString(), inviaAzienda, file,
                         destinatario ? destinatario->toString() : QString()});
        if (rispondi)
            return rispondi(m_listener);
        errore.isEmpty() ? m_listener->completato() : m_listener->errore(Errore(errore));
    }

private:
    ProgressListenerPtr m_listener;
};

/// The lifecycle object whose sender that is.
struct CicloConInvio : CicloProva
{
    static CicloConInvio &getInstance() { return getIstanza<CicloConInvio>(); }
    std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView) override { return std::make_shared<InvioProva>(); }
};
