#include "control/scarico/Percorso.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "database/ResolverGenerico.h"

#include <QCoreApplication>
#include <QDeadlineTimer>

using namespace Qt::StringLiterals;

class Percorso::Corsa : public QObject
{
public:
    Corsa(Scrittura scrittura, QList<Tappa> tappe, ProgressListenerPtr listener)
        : QObject(QCoreApplication::instance()), m_scrittura(scrittura), m_tappe(std::move(tappe)),
          m_listener(std::move(listener)), m_timer(startTimer(0))
    {
        const double minimo = Preferenze::getPreferenzaNumber(Definizioni::SYNC_ITERAZIONI_SINCRONE, MINIMO_DEFAULT);
        m_minimo = minimo >= 1 ? qsizetype(std::min(minimo, 1e9)) : MINIMO_DEFAULT;
    }

protected:
    void timerEvent(QTimerEvent *) override
    {
        std::optional<Errore> errore;
        try {
            fetta();
            if (m_cammino && (m_tappe.isEmpty() || m_scrittura == Scrittura::PerFetta))
                m_cammino->conferma();
        } catch (const std::exception &eccezione) {
            errore = Errore::da(eccezione);
        }
        if (!errore && !m_tappe.isEmpty()) {
            if (m_numero > 0 && m_tappe.first().isLista)
                tenta([this] { m_listener->percentuale(uint(m_indice * 100 / m_numero)); });
            return;
        }
        killTimer(m_timer);
        m_cammino.reset();
        m_tappe.clear();
        deleteLater();
        const ProgressListenerPtr listener = std::move(m_listener);
        tenta([&] { errore ? listener->errore(*errore) : listener->completato(); });
    }

private:
    static constexpr int DURATA_FETTA = 10; ///< ms: short of a dropped frame
    static constexpr int MINIMO_DEFAULT = 50;

    void fetta()
    {
        std::optional<Transazioni::Fetta> fetta;
        if (m_scrittura != Scrittura::Nessuna) {
            if (!m_cammino)
                m_cammino.emplace(ResolverGenerico::getInstance().getTransazioni());
            fetta.emplace(*m_cammino);
        }
        const QDeadlineTimer fine(DURATA_FETTA, Qt::PreciseTimer);
        for (qsizetype fatti = 0; !m_tappe.isEmpty(); ++fatti) {
            const Tappa &tappa = m_tappe.first();
            if (fatti >= (tappa.isLista ? m_minimo : 1) && fine.hasExpired())
                return;
            if (m_numero < 0)
                m_numero = tappa.getNumero();
            if (m_indice < m_numero)
                tappa.elabora(m_indice++);
            if (m_indice == m_numero) {
                m_tappe.removeFirst();
                m_numero = -1;
                m_indice = 0;
            }
        }
    }

    const Scrittura m_scrittura;
    QList<Tappa> m_tappe; ///< those that are not done
    ProgressListenerPtr m_listener;
    const int m_timer;
    std::optional<Transazioni::Cammino> m_cammino;
    qsizetype m_minimo; ///< elements that a slice takes however long they last
    qsizetype m_numero = -1; ///< of the first stage, once it has begun
    qsizetype m_indice = 0;
};

Percorso &Percorso::perIndice(std::function<qsizetype()> getNumero, std::function<void(qsizetype)> elabora)
{
    m_tappe.append({std::move(getNumero), std::move(elabora), true});
    return *this;
}

Percorso &Percorso::poi(std::function<void()> funzione)
{
    m_tappe.append({[] { return 1; }, [funzione = std::move(funzione)](qsizetype) { funzione(); }});
    return *this;
}

Percorso &Percorso::sostituisci(std::function<void()> svuota, std::shared_ptr<ListaDi<DBObject>> nuovi)
{
    return poi([svuota = std::move(svuota), nuovi = std::move(nuovi)] {
        Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
        svuota();
        for (const DBObjectPtr &record : std::as_const(*nuovi))
            record->salva();
        punto.conferma();
    });
}

Percorso &Percorso::perRighe(const QString &tabella, const QString &colonne, const QString &condizione,
                             std::function<void(const Riga &)> funzione)
{
    return perBlocchi(tabella,
                      u"SELECT %1 FROM %2 NOT INDEXED WHERE rowid > ? AND rowid <= ? AND (%3) ORDER BY rowid"_s.arg(
                          colonne, tabella, condizione),
                      std::move(funzione));
}

Percorso &Percorso::aggiornaRighe(const QString &tabella, const QString &assegnazione)
{
    return perBlocchi(tabella, u"UPDATE %1 SET %2 WHERE rowid > ? AND rowid <= ?"_s.arg(tabella, assegnazione),
                      [](const Riga &) {});
}

Percorso &Percorso::perBlocchi(const QString &tabella, const QString &sql, std::function<void(const Riga &)> funzione)
{
    constexpr qint64 BLOCCO = 500;
    const auto getNumero = [tabella] {
        const QString ultima = u"SELECT IFNULL(MAX(rowid), 0) AS numero FROM "_s + tabella;
        return (ResolverGenerico::getInstance().eseguiQueryUpdate(ultima) + BLOCCO - 1) / BLOCCO;
    };
    const auto elabora = [sql, funzione = std::move(funzione)](qint64 blocco) {
        ResolverGenerico::getInstance().perOgniRiga(sql, {blocco * BLOCCO, (blocco + 1) * BLOCCO}, funzione);
    };
    m_tappe.append({getNumero, elabora});
    return *this;
}

void Percorso::avvia(const ProgressListenerPtr &listener)
{
    new Corsa(m_scrittura, std::exchange(m_tappe, {}), listener);
}
