#pragma once

#include "common/HelperNumber.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/ProgressListener.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"

/// The forms that the lines of a download's log have. A line that begins with "<tag>" takes the place of the earlier
/// one with that tag.
class Testi
{
public:
    /// A step says that it begins: in the log, and where only one line is shown.
    static void annuncia(ProgressListener &listener, const QString &testo)
    {
        listener.info(testo);
        listener.popupOk(testo);
    }
    /// The text with the number for its "[num]".
    static QString conNumero(Chiave testo, double numero)
    {
        return M::m(testo).replace(QLatin1StringView("[num]"), HelperNumber::getTesto(numero));
    }
    /// "Text: detail"
    static QString con(Chiave testo, const QString &dettaglio)
    {
        return M::m(testo) + QStringLiteral(": ") + dettaglio;
    }
    static QString con(Chiave testo, qsizetype numero) { return con(testo, QString::number(numero)); }
    /// "Text (12)"
    static QString conTotale(Chiave testo, qsizetype numero)
    {
        return QStringLiteral("%1 (%2)").arg(M::m(testo), QString::number(numero));
    }
    /// The text when the company has no such file, else what went wrong, and with which file.
    static QString perGuasto(const Errore &errore, Chiave assente, const QString &nome)
    {
        return HelperURL::isAssente(errore) ? M::m(assente) : perGuasto(errore, nome);
    }
    static QString perGuasto(const Errore &errore, const QString &nome)
    {
        return HelperURL::isDellaRete(errore) ? Segreti::mascheraNome(nome) + QStringLiteral(": ") + errore.messaggio()
                                              : errore.messaggio();
    }
    /// Why there are no settings: the service has none, or it could not be asked.
    static QString perImpostazioni(const Errore &errore)
    {
        return HelperURL::isDellaRete(errore) && !HelperURL::isAssente(errore)
                   ? errore.messaggio()
                   : M::m(MCatalogo::SYNC_PREFERENZE_NESSUNA);
    }
    /// "Added: 3, modified: 27"
    static QString aggiuntiModificati(qsizetype aggiunti, qsizetype elaborati)
    {
        return con(MCatalogo::SYNC_AGGIUNTI, aggiunti) + QStringLiteral(", ")
               + con(MCatalogo::SYNC_MODIFICATI, elaborati - aggiunti);
    }
    /// "30 pictures fetched of 150"
    static QString immaginiScaricate(qsizetype fatte, qsizetype totale)
    {
        return QStringLiteral("%1 %2 %3")
            .arg(QString::number(fatte), M::m(MCatalogo::SYNC_IMMAGINI_SCARICATE), QString::number(totale));
    }
    /// Names what two rows have, and only one should.
    static void avvisaSeDoppi(ProgressListener &listener, Chiave testo, const QStringList &codici)
    {
        constexpr qsizetype MOSTRATI = 20;
        if (codici.isEmpty())
            return;
        QString elenco = codici.first(std::min(codici.size(), MOSTRATI)).join(QStringLiteral(", "));
        if (codici.size() > MOSTRATI)
            elenco += QStringLiteral("… (+%1)").arg(codici.size() - MOSTRATI);
        listener.info(con(testo, elenco));
    }
    static void avvisaSeTanteImmagini(ProgressListener &listener, qsizetype totale)
    {
        if (totale > 100)
            annuncia(listener, conTotale(MCatalogo::SYNC_AVVISO_TANTE_IMMAGINI, totale));
    }
};
