#include "database/AggiornamentoGenerico.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/testi/M.h"
#include "database/ResolverGenerico.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<AggiornamentoGenerico> s_istanza;

/// A column addition whose column is there already has nothing left to do.
bool isColonnaPresente(const QString &istruzione)
{
    static const QRegularExpression aggiunta(u"^ALTER TABLE (\\S+) ADD COLUMN (\\S+)"_s,
                                             QRegularExpression::CaseInsensitiveOption);
    const QRegularExpressionMatch trovata = aggiunta.match(istruzione);
    return trovata.hasMatch()
           && ResolverGenerico::getInstance()
                  .getConnection()
                  .getColonne(trovata.captured(1))
                  .contains(trovata.captured(2), Qt::CaseInsensitive);
}

class ErroreIstruzione : public Errore
{
public:
    ErroreIstruzione(const QString &messaggio, QString istruzione)
        : Errore(messaggio), istruzione(std::move(istruzione))
    { }
    QString istruzione;
};
} // namespace

std::shared_ptr<AggiornamentoGenerico> AggiornamentoGenerico::getInstance()
{
    if (!s_istanza)
        s_istanza = std::make_shared<AggiornamentoGenerico>();
    return s_istanza;
}

void AggiornamentoGenerico::setInstance(std::shared_ptr<AggiornamentoGenerico> istanza)
{
    s_istanza = std::move(istanza);
}

std::optional<int> AggiornamentoGenerico::getVersioneDB()
{
    try {
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        if (!resolver.getConnection().isTabellaEsistente(DefinizioniCommon::TABELLAINFORMAZIONI))
            return 0;
        const QStringList versioni =
            resolver.getValoriCampoQuery(u"SELECT versione FROM informazioni ORDER BY versione DESC"_s);
        bool isNumero = false;
        const int versione = versioni.isEmpty() ? 0 : versioni.first().toInt(&isNumero);
        return isNumero ? std::optional(versione) : std::nullopt;
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
        return {};
    }
}

bool AggiornamentoGenerico::controllaAggiornamenti()
{
    const std::optional<int> versione = getVersioneDB();
    return versione && *versione < getUltimaVersione();
}

void AggiornamentoGenerico::applicaAggiornamenti()
{
    m_mancanti.clear();
    m_saltate.clear();
    m_contatore = 0;
    m_totale = 0;
    const std::optional<int> versione = getVersioneDB();
    if (!versione) {
        // Which upgrades the file has seen is unknown: running any could damage it.
        isRichiestaGUI = true;
        concludi();
        return;
    }
    const QMap<int, QStringList> aggiornamenti = getAggiornamenti();
    for (auto voce = aggiornamenti.upperBound(*versione); voce != aggiornamenti.end(); ++voce) {
        m_mancanti.insert(voce.key(), voce.value());
        m_totale += int(voce->size()) + 1;
    }
    informa(m_totale == 0 ? M::m(M::AGGIORNAMENTOGENERICO_DATABASE_AGGIORNATO)
                          : M::m(M::AGGIORNAMENTOGENERICO_SONO_PRESENTI) + u' ' + QString::number(m_totale) + u' '
                                + M::m(M::AGGIORNAMENTOGENERICO_AGGIORNAMENTI));
    prosegui();
}

void AggiornamentoGenerico::prosegui()
{
    while (!m_mancanti.isEmpty()) {
        const int eseguite = m_contatore;
        try {
            applica(m_mancanti.firstKey(), m_mancanti.first());
            m_mancanti.remove(m_mancanti.firstKey());
        } catch (const ErroreIstruzione &errore) {
            m_contatore = eseguite;
            informa(M::m(M::AGGIORNAMENTOGENERICO_ERRORE_ISTRUZIONE) + ": "_L1 + errore.istruzione);
            isRichiestaGUI = true;
            if (m_listener) {
                m_listener->richiedi(M::m(M::AGGIORNAMENTOGENERICO_ERRORE_AGGIORNAMENTO),
                                     [this, istruzione = errore.istruzione](const std::any &risposta) {
                                         const bool *continua = std::any_cast<bool>(&risposta);
                                         if (continua && *continua) {
                                             m_saltate.insert(istruzione);
                                             prosegui();
                                         } else {
                                             concludi();
                                         }
                                     });
            }
            return;
        }
    }
    concludi();
}

void AggiornamentoGenerico::applica(int versione, const QStringList &istruzioni)
{
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Connessione &connessione = resolver.getConnection();
    Transazioni::Punto punto(resolver.getTransazioni());
    QStringList tutte = istruzioni;
    tutte.append("UPDATE informazioni SET versione = "_L1 + QString::number(versione));
    QString corrente;
    try {
        for (const QString &istruzione : std::as_const(tutte)) {
            informa(M::m(M::AGGIORNAMENTOGENERICO_AGGIORNAMENTO) + u' ' + QString::number(++m_contatore) + " di "_L1
                    + QString::number(m_totale));
            corrente = istruzione;
            if (!m_saltate.contains(istruzione) && !isColonnaPresente(istruzione))
                connessione.esegui(istruzione);
        }
        punto.conferma();
    } catch (const std::exception &errore) {
        throw ErroreIstruzione(QString::fromUtf8(errore.what()), corrente);
    }
    connessione.dimenticaIstruzioni();
}

void AggiornamentoGenerico::concludi()
{
    if (m_listener)
        m_listener->completato();
}

void AggiornamentoGenerico::informa(const QString &riga)
{
    if (m_listener)
        m_listener->info(riga);
}
