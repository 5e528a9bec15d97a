#include "control/scarico/Percorso.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "database/ResolverGenerico.h"

#include <QCoreApplication>
#include <QDeadlineTimer>

using namespace Qt::StringLiterals;

namespace {
Valori conTesti(Valori valori, const QStringList &testi)
{
    for (const QString &testo : testi)
        valori.push_back(testo);
    return valori;
}

/// Lays new records over stored rows, the first over the first. From one day to the next few of them differ.
struct Sostituzione
{
    void confronta(const Riga &riga)
    {
        if (const qsizetype posto = salvate++; posto < nuovi->size()) {
            ultimaCoperta = riga.getIntero(0);
            if (!tabella.isUguale(*nuovi->at(posto), riga))
                diverse.append({posto, riga.getTesto("id")});
        }
    }

    void scrivi()
    {
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        const QString righe = u" FROM %1 WHERE rowid > ? AND (%2)"_s.arg(tabella.nome(), condizione);
        Transazioni::Punto punto(resolver.getTransazioni());
        // Rows may have gone with a customer meanwhile; and many are written faster anew than one over the other.
        const qsizetype presenti =
            resolver.eseguiQueryUpdate("SELECT COUNT(*) AS numero"_L1 + righe, conTesti({qint64(0)}, valori));
        if (presenti != salvate || diverse.size() > salvate / 2) {
            diverse.clear();
            salvate = ultimaCoperta = 0;
        }
        resolver.eseguiQueryUpdate("DELETE"_L1 + righe, conTesti({ultimaCoperta}, valori));
        for (const auto &[posto, id] : std::as_const(diverse)) {
            nuovi->at(posto)->setId(id);
            nuovi->at(posto)->setModificato(true);
            nuovi->at(posto)->salva();
        }
        for (qsizetype posto = salvate; posto < nuovi->size(); ++posto)
            nuovi->at(posto)->salva();
        punto.conferma();
    }

    const Tabella &tabella;
    const QString condizione;
    const QStringList valori;
    const std::shared_ptr<ListaDi<DBObject>> nuovi;
    qsizetype salvate = 0;
    qint64 ultimaCoperta = 0; ///< the rowid of the last row that has a record over it
    QList<std::pair<qsizetype, QString>> diverse = {}; ///< the place of a record, and the id of its row
};
} // namespace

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
        if (m_cammino) {
            m_cammino.reset();
            if (ResolverGenerico &resolver = ResolverGenerico::getInstance(); resolver.isInizializzato())
                tenta([&resolver] { resolver.getConnection().setMemoria(Connessione::Memoria::Letture); });
        }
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
            if (!m_cammino) {
                ResolverGenerico &resolver = ResolverGenerico::getInstance();
                resolver.getConnection().setMemoria(Connessione::Memoria::Scarico);
                m_cammino.emplace(resolver.getTransazioni(), m_scrittura == Scrittura::Indivisa);
            }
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

Percorso &Percorso::sostituisci(const Tabella &tabella, const QString &condizione, const QStringList &valori,
                                std::shared_ptr<ListaDi<DBObject>> nuovi)
{
    const auto lavoro = std::make_shared<Sostituzione>(Sostituzione{tabella, condizione, valori, nuovi});
    perRighe(tabella.nome(), u"rowid, *"_s, condizione, std::bind_front(&Sostituzione::confronta, lavoro), valori);
    poi([lavoro] { lavoro->scrivi(); });
    // Even giving them back takes its time.
    m_tappe.append({[nuovi] { return nuovi->size(); }, [nuovi](qsizetype) { nuovi->removeLast(); }});
    return *this;
}

Percorso &Percorso::perRighe(const QString &tabella, const QString &colonne, const QString &condizione,
                             std::function<void(const Riga &)> funzione, const QStringList &valori)
{
    return perBlocchi(tabella,
                      u"SELECT %1 FROM %2 NOT INDEXED WHERE rowid > ? AND rowid <= ? AND (%3) ORDER BY rowid"_s.arg(
                          colonne, tabella, condizione),
                      std::move(funzione), valori);
}

Percorso &Percorso::aggiornaRighe(const QString &tabella, const QString &assegnazione)
{
    return perBlocchi(tabella, u"UPDATE %1 SET %2 WHERE rowid > ? AND rowid <= ?"_s.arg(tabella, assegnazione),
                      [](const Riga &) {});
}

Percorso &Percorso::perBlocchi(const QString &tabella, const QString &sql, std::function<void(const Riga &)> funzione,
                               const QStringList &valori)
{
    constexpr qint64 BLOCCO = 500;
    const auto getNumero = [tabella] {
        const QString ultima = u"SELECT IFNULL(MAX(rowid), 0) AS numero FROM "_s + tabella;
        return (ResolverGenerico::getInstance().eseguiQueryUpdate(ultima) + BLOCCO - 1) / BLOCCO;
    };
    const auto elabora = [sql, valori, funzione = std::move(funzione)](qint64 blocco) {
        ResolverGenerico::getInstance().perOgniRiga(sql, conTesti({blocco * BLOCCO, (blocco + 1) * BLOCCO}, valori),
                                                    funzione);
    };
    m_tappe.append({getNumero, elabora});
    return *this;
}

void Percorso::avvia(const ProgressListenerPtr &listener)
{
    new Corsa(m_scrittura, std::exchange(m_tappe, {}), listener);
}
