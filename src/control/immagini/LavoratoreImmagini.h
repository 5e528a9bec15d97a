#pragma once

#include <QBasicTimer>
#include <QHash>
#include <QObject>
#include <QSet>

/// Works through a list of pictures on its own thread, one at a time, each as soon as the last has ended. Every answer
/// is a status, "|" and a detail; "200|" alone says that the list is used up.
class LavoratoreImmagini : public QObject
{
    Q_OBJECT

public:
    struct Lavoro
    {
        QString sorgente;
        QString destinazione;
        bool sovrascrivi = false;
        QString percorso = {}; ///< what the queue was asked for, should it have to hand the work on
        bool conAnteprima = false; ///< if it is done, that is worth an answer
    };

    /// Passed over when there is nothing to do for it. True when that is so because it is done.
    bool aggiungiImmagine(Lavoro lavoro);
    /// One answer names those that are done and want a thumbnail, parted by "/": 304.
    void aggiungiImmagini(const QList<Lavoro> &lavori);
    /// Answers 202, and 100 percent whenever there is nothing to do. A picture counts from the moment it is taken, and
    /// no longer when its server gives no answer.
    void getPercentuale();
    /// Stops, and hands back what is not done.
    QList<Lavoro> chiudi();
    /// The same orders as plain text: "source|destination", "p" for the percentage, "o" to overwrite from now on.
    void riceviTesto(const QString &testo);

Q_SIGNALS:
    void risposta(const QString &testo);

protected:
    /// Whether the destination is as good as the work would make it.
    virtual bool isFatto(const Lavoro &lavoro) const = 0;
    /// How a success names its file.
    virtual QString getDettaglio(const Lavoro &lavoro) const = 0;
    /// Ends with riuscito or concludi, at once or later.
    virtual void esegui(const Lavoro &lavoro) = 0;
    virtual void interrompi() { }
    virtual QString getAvanzamento(qint64, qint64) const { return {}; }
    /// Takes a text that sets an option.
    virtual bool imposta(const QString &) { return false; }

    void riuscito() { concludi(200, getDettaglio(m_lavori.first())); }
    void concludi(int stato, const QString &dettaglio);
    /// In place of an end: the work goes last, after a rest. False when that has long been in vain, which is soon said
    /// of a server that gives no sign of life: it ends with 404, and is taken up when the server answers again.
    bool rimanda(bool isRaggiunto);
    void raggiunto(); ///< the server answers, if only that a picture is gone

private:
    void timerEvent(QTimerEvent *) override { riprendi(); }
    void riprendi();
    void prosegui();
    void prendi();

    QList<Lavoro> m_lavori; ///< the first is the one in hand
    /// The sources of those that wait, by their destinations: many articles may share a picture, and every download
    /// asks for all that are missing.
    QHash<QString, QString> m_attese;
    QHash<QString, QList<Lavoro>> m_sospesi; ///< by the servers that were asked in vain
    QBasicTimer m_riposo;
    qint64 m_presi = 0;
    qint64 m_totale = 0;
    QSet<QString> m_raggiunti; ///< the servers that have answered
    QHash<QString, int> m_rinvii; ///< since a server's last answer: one that is gone holds up no other
    bool m_isAttivo = false;
    bool m_isChiuso = false;
    bool m_isSovrascriviSempre = false;
};
