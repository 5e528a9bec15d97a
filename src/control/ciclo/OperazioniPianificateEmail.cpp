// The standard texts and the further recipients of order mails.
#include "common/HelperDate.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperMail.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "objects/ResolverCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
constexpr QLatin1StringView A_CAPO("\r\n");

QString getRingraziamento()
{
    return M::m(MCatalogo::FORNITOREINVIOMAIL_GRAZIE_PER_LORDINE) + u' '
           + Preferenze::getPreferenzaString(D::NOME_DITTA) + ". "_L1
           + M::m(MCatalogo::FORNITOREINVIOMAIL_IN_ALLEGATO_PDF);
}

QString getAgente()
{
    for (const Chiave chiave : {D::NOME_AGENTE, D::CODICE_AGENTE_DANEA}) {
        if (const QString agente = Preferenze::getPreferenzaString(chiave); !agente.isEmpty())
            return agente;
    }
    return u"Un agente"_s;
}

/// When the order was changed and sent, and how old the data was: what the company asks when something is odd.
QString getOrari(const Ordine &ordine)
{
    const std::pair<QLatin1StringView, qint64> orari[] = {
        {"Mod. "_L1, ordine.getTsRighe()},
        {"Inv. "_L1, QDateTime::currentMSecsSinceEpoch()},
        {"Agg. "_L1, qint64(Preferenze::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA))},
    };
    QString testo;
    for (const auto &[nome, momento] : orari) {
        if (momento > 0)
            testo += A_CAPO + nome + HelperDate::getDMYHMnumerico(momento);
    }
    return testo;
}

/// The certified address of the order's customer, when it is a good one.
QList<SoggettoEmail> getPecCliente(const Ordine &ordine, QStringList *rifiuti)
{
    const auto cliente = ResolverCatalogo::getInstance().getOggetto<Soggetto>(ordine.getIdCliente());
    return cliente ? HelperMail::getDestinatari(cliente->getPec(), rifiuti) : QList<SoggettoEmail>();
}
} // namespace

QString OperazioniPianificateCatalogo::getBodyClienti(const Ordine *ordine) const
{
    const QString testo = Preferenze::getPreferenzaString(D::EMAIL_TESTO_CLIENTE);
    if (testo.isEmpty())
        return getRingraziamento();
    return ordine ? DescrizioniOrdini::interpretaOrdineStringa(*ordine, testo) : testo;
}

QString OperazioniPianificateCatalogo::getBodyAgenti(const Ordine *ordine) const
{
    const bool isNota = ordine && Preferenze::getPreferenzaBoolean(D::EMAIL_NOTA_AGENTE);
    return getRingraziamento() + (isNota ? A_CAPO + ordine->getNota() : u""_s);
}

QString OperazioniPianificateCatalogo::getBodyTitolari(const QString &nomeCliente, const QString &nota,
                                                       const Ordine *ordine) const
{
    QString testo = getAgente() + u' ' + M::m(MCatalogo::EMAILORDINE_EFFETTUATO1) + u' ' + nomeCliente + ". "_L1
                    + M::m(MCatalogo::EMAILORDINE_EFFETTUATO2) + u'.';
    if (!nota.isEmpty())
        testo += A_CAPO + A_CAPO + M::m(MCatalogo::ORDINEPDF_NOTA_ORDINE) + ": "_L1 + nota;
    testo += A_CAPO + A_CAPO + "Ver. "_L1 + Preferenze::getVersioneStringa() + u' '
             + Properties::getInstance()->getPiattaforma();
    if (ordine && Preferenze::getPreferenzaBoolean(D::EMAIL_ORARI))
        testo += getOrari(*ordine);
    return testo;
}

QList<SoggettoEmail> OperazioniPianificateCatalogo::getDestinatariAggiuntivi(const Ordine *ordine,
                                                                             QStringList *rifiuti) const
{
    QList<SoggettoEmail> destinatari;
    const QString elenco = Preferenze::getPreferenzaString(D::DESTINATARI_AGGIUNTIVI, {}, false,
                                                           ordine ? ordine->getTipoDocumento() : QString());
    for (const QString &voce : HelperMail::getVoci(elenco))
        destinatari.append(HelperMail::getDestinatario(voce));

    if (!PreferenzeStatiche::isMultiazienda || !ordine || ordine->getAzienda().isEmpty())
        return destinatari;
    const QString &azienda = ordine->getAzienda();
    destinatari +=
        HelperMail::getDestinatari(Preferenze::getPreferenzaString(D::MULTIAZIENDA_DESTINATARI_ + azienda), rifiuti);
    if (Preferenze::getPreferenzaBoolean(D::MULTIAZIENDA_DESTINATARIO_PEC_ + azienda))
        destinatari += getPecCliente(*ordine, rifiuti);
    return destinatari;
}
