#include "invio/FornitoreInvioMail2.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/M.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "export/pdf/ArticoloPDF.h"
#include "invio/email/GestoreEmail.h"
#include "invio/email/OpzioniEmail.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
const OperazioniPianificateCatalogo &getCicloMail()
{
    return *OperazioniPianificateCatalogo::getInstance();
}

/// Its refusal names the address.
SoggettoEmail getDestinatarioCopia(const QString &nome, const QString &indirizzo)
{
    try {
        return {nome, indirizzo};
    } catch (const Errore &errore) {
        throw EccezioneUtente(errore.messaggio() + ": "_L1 + indirizzo);
    }
}

SoggettoEmail getAziendaPerNome()
{
    return {Preferenze::getPreferenzaString(D::NOME_DITTA), Preferenze::getPreferenzaString(D::DESTINATARIO)};
}
} // namespace

/// What the three messages of an order share.
struct FornitoreInvioMail2::Giro
{
    std::shared_ptr<Ordine> ordine;
    ProgressListenerPtr fine;
    GestoreEmail posta;
    SoggettoEmail agente;
    Documenti documenti = {};

    void annuncia(Chiave testo, const QString &indirizzo = {}) const
    {
        const QString riga = M::m(testo) + " ("_L1 + QString::number(ordine->getNumeroOrdine()) + u')';
        fine->info(indirizzo.isEmpty() ? riga : riga + u' ' + indirizzo);
    }
    void spedisci(const ProgressListenerPtr &esito, const QList<SoggettoEmail> &destinatari, const QString &testo,
                  const QStringList &altriAllegati = {}, const QList<SoggettoEmail> &nascosti = {}) const
    {
        GestoreEmail gestore = posta;
        gestore.setListener(esito);
        try {
            gestore.inviaEmail(destinatari, ordine->getOggettoEmail(), testo, documenti.pdf + altriAllegati, nascosti);
        } catch (const std::exception &) {
            esito->errore(Errore(M::m(T::FORNITOREINVIOMAIL_ERRORE_EMAIL)));
        }
    }
};

struct FornitoreInvioMail2::Copia
{
    SoggettoEmail destinatario;
    QString testo;
};

void FornitoreInvioMail2::inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &fine)
{
    // The agent's address is checked now: failing after the first message, every new try would mail the owners again.
    Giro giro{ordine, fine, OpzioniEmail::getGestore(),
              getDestinatarioCopia(Preferenze::getPreferenzaString(D::NOME_AGENTE),
                                   Preferenze::getPreferenzaString(D::EMAIL_AGENTE))};
    giro.posta.setVerbose(m_isVerbose);
    if (m_isVerbose)
        fine->info(M::m(T::INVIO_SERVER) + u' ' + OpzioniEmail::getServerAttuale());
    scriviDocumenti(ordine, getRichiestaPerMail(ordine), getPassoTecnico(fine),
                    [this, giro](const Documenti &documenti) mutable {
                        giro.documenti = documenti;
                        inviaAiTitolari(giro);
                    });
}

void FornitoreInvioMail2::inviaAiTitolari(const Giro &giro)
{
    const QList<SoggettoEmail> titolari = QList{SoggettoEmail(u""_s, Preferenze::getPreferenzaString(D::DESTINATARIO))}
                                          + getCicloMail().getDestinatariAggiuntivi();
    const std::shared_ptr<Soggetto> cliente = giro.ordine->getCliente();
    const QString testo = getCicloMail().getBodyTitolari(cliente ? cliente->getDenominazione() : u""_s,
                                                         giro.ordine->getNota(), giro.ordine.get());
    const auto arrivato = [this, giro] {
        annunciaArrivato();
        inviaAllAgente(giro);
    };
    giro.annuncia(T::INVIO_TITOLARI);
    giro.spedisci(getPassoTecnico(giro.fine).completato(arrivato), titolari, testo, giro.documenti.esportati,
                  OpzioniEmail::getCopiaDemo());
}

void FornitoreInvioMail2::inviaAllAgente(const Giro &giro) const
{
    const auto poi = [this, giro] { inviaAlCliente(giro); };
    if (giro.agente.getEmail().isEmpty())
        return poi();
    inviaCopia(
        giro, T::INVIO_AGENTE,
        [giro] {
            return Copia{giro.agente, getCicloMail().getBodyAgenti()};
        },
        poi);
}

void FornitoreInvioMail2::inviaAlCliente(const Giro &giro) const
{
    const auto poi = [giro] { giro.fine->completato(); };
    const std::shared_ptr<Soggetto> cliente = giro.ordine->getCliente();
    if (!cliente || cliente->getEmail().isEmpty() || Preferenze::getPreferenzaBoolean(D::EMAIL_IGNORA_CLIENTE))
        return poi();
    const auto prepara = [giro, cliente] {
        return Copia{getDestinatarioCopia(cliente->getDenominazione(), cliente->getEmail()),
                     getCicloMail().getBodyClienti(giro.ordine.get())};
    };
    inviaCopia(giro, T::INVIO_CLIENTE, prepara, poi);
}

void FornitoreInvioMail2::inviaCopia(const Giro &giro, Chiave annuncio, const std::function<Copia()> &prepara,
                                     const std::function<void()> &poi) const
{
    const auto fallita = [fine = giro.fine, poi](const QString &motivo) {
        fine->info(motivo);
        poi();
    };
    try {
        const Copia copia = prepara();
        const QString &indirizzo = copia.destinatario.getEmail();
        const auto nonPartita = [=, inizio = M::m(T::FORNITOREINVIOMAIL_ERRORE_EMAIL) + " ("_L1 + indirizzo + "): "_L1](
                                    const Errore &errore) { fallita(inizio + errore.messaggio()); };
        giro.annuncia(annuncio, indirizzo);
        giro.spedisci(getPassoTecnico(giro.fine).completato(poi).errore(nonPartita), {copia.destinatario}, copia.testo);
    } catch (const std::exception &errore) {
        fallita(Errore::da(errore).messaggio());
    }
}

void FornitoreInvioMail2::inviaFileSingolo(const QString &file, const QString &oggetto, const QString &testo,
                                           const std::shared_ptr<SoggettoEmail> &destinatario, bool inviaAzienda)
{
    esegui([&](const ProgressListenerPtr &fine) {
        QList<SoggettoEmail> destinatari;
        if (destinatario)
            destinatari += *destinatario;
        if (inviaAzienda)
            destinatari += getAziendaPerNome();
        destinatari += getCicloMail().getDestinatariAggiuntivi();

        const auto elimina = [file] { return file.isEmpty() || QFile::remove(file); };
        GestoreEmail posta = OpzioniEmail::getGestore();
        posta.setListener(getPassoTecnico(fine)
                              .completato([elimina, fine] {
                                  elimina();
                                  fine->completato();
                              })
                              .errore([elimina, fine](const Errore &errore) {
                                  elimina();
                                  fine->errore(errore);
                              }));
        posta.inviaEmail(destinatari, oggetto, testo, {file}, OpzioniEmail::getCopiaDemo());
    });
}

void FornitoreInvioMail2::inviaSchedaArticolo(const ImageDescriptor *articolo, const QString &email,
                                              const QString &nomeDestinatario)
{
    esegui([&](const ProgressListenerPtr &fine) {
        if (!articolo)
            throw Errore(u"ImageDescriptor nullo"_s);
        const SoggettoEmail destinatario =
            email.isEmpty() ? getAziendaPerNome() : SoggettoEmail(nomeDestinatario, email);
        const QString file = HelperFile::getPercorsoSicuro(
            HelperFile::getSottocartellaEsterna(getCicloMail().getNomeCartella()), u"SchedaProdotto.pdf"_s);
        const auto spedisci = [=, this, descrizione = articolo->getDescrizione()] {
            GestoreEmail posta = OpzioniEmail::getGestore();
            posta.setListener(getPassoTecnico(fine));
            posta.inviaEmail({destinatario}, "Scheda articolo "_L1 + descrizione,
                             "In allegato la scheda dell'articolo "_L1 + descrizione, {file});
        };
        ArticoloPDF scheda;
        scheda.setListener(getPassoTecnico(fine).completato(spedisci));
        scheda.creaPDFAsincrono(*articolo, file);
    });
}
