#include "control/clienti/InvioCliente.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/processi/Esito.h"
#include "common/rete/SoggettoEmail.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/FornitoreInvio.h"
#include "control/clienti/CampoCliente.h"
#include "control/clienti/DatiCliente.h"
#include "control/clienti/SospesoOverlay.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

#include <QFile>
#include <QFileInfo>

using namespace Qt::StringLiterals;
using T = MCatalogo;

namespace {
const QString A_CAPO = u"\r\n"_s;

/// The sheet: the label and the value of each row.
QList<QStringList> getRighe(const Soggetto &cliente)
{
    QList<QStringList> righe;
    const auto aggiungi = [&righe](Chiave etichetta, const QString &valore) {
        righe.append({M::m(etichetta), valore});
    };
    const auto aggiungiCampi = [&](std::initializer_list<Chiave> campi) {
        for (const Chiave campo : campi)
            aggiungi(campo, CampoCliente::getValore(cliente, campo));
    };
    aggiungiCampi({T::CLIENTI_DENOMINAZIONE, T::CLIENTI_INDIRIZZO, T::CLIENTI_COMUNE, T::CLIENTI_CAP,
                   T::CLIENTI_PROVINCIA, T::CLIENTI_CODICEFISCALE, T::CLIENTI_PARTITAIVA, T::CLIENTI_TELEFONO,
                   T::CLIENTI_CELLULARE, T::CLIENTI_MAIL, T::CLIENTI_FAX, T::PEC});
    aggiungi(T::CLIENTI_SCONTO_PREDEFINITO, HelperSconto::rappresenta(cliente.getSconti(), HelperSconto::TIPO_EXPORT));
    aggiungiCampi(
        {T::CLIENTI_PAGAMENTO, T::CLIENTI_BANCA, T::CLIENTI_IBAN, T::CLIENTI_GIORNO_CHIUSURA, T::CLIENTI_NOTE});
    for (const Chiave campo : {T::CLIENTE_CAMPO1, T::CLIENTE_CAMPO2, T::CLIENTE_CAMPO3}) {
        if (M::m(campo) != campo) // only a company that uses the field gives it a name
            aggiungiCampi({campo});
    }
    aggiungi(T::IMPOSTAZIONI_AGENTE_NOME, Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA) + u' '
                                              + Preferenze::getPreferenzaString(Definizioni::NOME_AGENTE));
    aggiungiCampi({T::CLIENTI_CODICE_FATTURA});
    return righe;
}

/// Where the sheet is written, without the extension that its writer gives it.
QString getPercorsoScheda()
{
    const QString &immagini = PreferenzeStaticheCommon::cartellaImmagini;
    const QFileInfo cartella(immagini);
    return (!immagini.isEmpty() && cartella.isDir() && cartella.isWritable() ? immagini
                                                                             : HelperFile::getCartellaInterna())
           + "/SchedaCliente"_L1;
}

/// The name of an amount, and the amount as a total.
QString getRigaTotale(Chiave etichetta, double importo)
{
    return M::m(etichetta) + ": "_L1 + HelperNumber::rappresentaTotale(importo) + A_CAPO;
}
} // namespace

void InvioCliente::inviaScheda(const Soggetto *cliente, const QString &altroDestinatario,
                               const ProgressListenerPtr &listener)
{
    tenta(listener, [&] {
        if (!cliente)
            throw Errore(u"Soggetto nullo"_s);
        if (Modalita::isModalitaPubblico()) {
            QStringList mancanti = DatiCliente::controllaDatiObbligatori(*cliente);
            if (!mancanti.isEmpty()) {
                std::transform(mancanti.begin(), mancanti.end(), mancanti.begin(), &M::m);
                throw EccezioneUtente(M::m(T::CLIENTE_DATI_MANCANTI) + ": "_L1 + mancanti.join(", "_L1));
            }
        }
        std::shared_ptr<SoggettoEmail> destinatario;
        if (!altroDestinatario.isEmpty())
            destinatario = std::make_shared<SoggettoEmail>(altroDestinatario, altroDestinatario);

        const QList<QStringList> righe = getRighe(*cliente);
        QString testo;
        for (const QStringList &riga : righe)
            testo += riga.join(A_CAPO) + A_CAPO;
        const QString file = GanciCatalogo::get().scriviFoglio(righe, getPercorsoScheda());
        FornitoreInvio::inviaFile(Esito().riferisci(listener, [file] { QFile::remove(file); }), file,
                                  M::m(T::SCHEDA_CLIENTE) + u' ' + cliente->getDenominazione(), testo, destinatario,
                                  true);
    });
}

void InvioCliente::inviaEstrattoConto(const Soggetto *cliente, const ProgressListenerPtr &listener)
{
    tenta(listener, [&] {
        if (!cliente)
            throw Errore(u"Soggetto nullo"_s);
        if (cliente->getEmail().isEmpty())
            throw EccezioneUtente(M::m(T::CLIENTE_EMAIL_MANCANTE));
        const auto destinatario = std::make_shared<SoggettoEmail>(cliente->getDenominazione(), cliente->getEmail());

        const QStringList colonne{M::m(T::ESTRATTICONTO_DARE), M::m(T::ESTRATTICONTO_AVERE),
                                  M::m(T::ESTRATTICONTO_SALDO)};
        QString testo = GestoreDescrizioni::interpretaSoggetto(*cliente, M::m(T::ESTRATTICONTO_TESTO)) + A_CAPO + A_CAPO
                        + colonne.join(u'\t') + A_CAPO;
        const QString modello = Preferenze::getPreferenzaString(Definizioni::ESTRATTI_CONTO_PATTERN);
        SospesoOverlay estratto;
        estratto.inizializza(cliente, true);
        for (const std::shared_ptr<Sospeso> &sospeso : estratto.getSospesi())
            testo += GestoreDescrizioni::interpretaSospesoPattern(*sospeso, modello) + A_CAPO;
        testo += A_CAPO + A_CAPO + getRigaTotale(T::ESTRATTICONTO_DARE, estratto.getTotaleDare())
                 + getRigaTotale(T::ESTRATTICONTO_AVERE, estratto.getTotaleAvere())
                 + getRigaTotale(T::ESTRATTICONTO_SALDO, estratto.getTotaleSaldo());
        FornitoreInvio::inviaFile(listener, {},
                                  GestoreDescrizioni::interpretaSoggetto(*cliente, M::m(T::ESTRATTICONTO_OGGETTO)),
                                  testo, destinatario, false);
    });
}
