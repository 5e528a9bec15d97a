#pragma once

#include <QJsonArray>
#include <QObject>
#include <QUrl>

/// A web view as those who fill it see it; RiquadroWeb.qml is its browser. Each page that is asked for gets a browser
/// of its own, which reports under the number of that request: nothing that an earlier page says is taken for this
/// one's.
class VistaWeb : public QObject
{
    Q_OBJECT
    Q_PROPERTY(int richiesta READ getRichiesta NOTIFY richiestaChanged) ///< 0 without a page
    Q_PROPERTY(QUrl indirizzo READ getIndirizzo NOTIFY richiestaChanged)
    Q_PROPERTY(bool isVisibile READ isVisibile NOTIFY statoChanged)
    Q_PROPERTY(bool isInCorso READ isInCorso NOTIFY statoChanged)

public:
    /// Whether a browser may be started at all.
    static bool isSupportata();
    /// Whether the text of a failed load says that there is no network.
    static bool isSenzaRete(const QString &errore);
    /// The text of a failed load for people. The browser fills it into a page of its own, and names the address.
    static QString getMotivo(const QString &errore);
    /// The statement that calls a function of a page. Whatever the values hold, they stay values.
    static QString getChiamata(const char *funzione, const QJsonArray &valori);

    /// Pages of the web and the maps' own; any other address fails.
    void carica(const QUrl &indirizzo);
    /// The browser goes, with its page.
    void svuota() { cambia({}); }
    void setVisibile(bool visibile);
    /// Whoever fills the page is at it, before it is asked for or after it has come.
    void setInAttesa(bool inAttesa);
    void esegui(const QString &script) { Q_EMIT daEseguire(script); }
    void ferma() { Q_EMIT daFermare(); }

    int getRichiesta() const { return m_indirizzo.isEmpty() ? 0 : m_richieste; }
    QUrl getIndirizzo() const { return m_indirizzo; }
    const QString &getTitolo() const { return m_titolo; }
    bool isVisibile() const { return m_isVisibile; }
    bool isInCorso() const { return m_isInCorso || m_isInAttesa; }

    // The browser reports here.
    Q_INVOKABLE void riferisciCaricata(int richiesta);
    Q_INVOKABLE void riferisciErrore(int richiesta, const QString &errore);
    Q_INVOKABLE void riferisciTitolo(int richiesta, const QString &titolo);
    Q_INVOKABLE void riferisciLuogo(int richiesta, const QUrl &luogo);

Q_SIGNALS:
    // Whoever listens to these four lets no exception out.
    void caricata();
    void fallita(const QString &errore);
    void titoloChanged();
    /// The page has gone elsewhere by itself.
    void spostata(const QUrl &luogo);

    // For the browser
    void richiestaChanged();
    void statoChanged();
    void daEseguire(const QString &script);
    void daFermare();

private:
    void cambia(const QUrl &indirizzo);
    bool concludi(int richiesta);

    int m_richieste = 0;
    QUrl m_indirizzo;
    QUrl m_luogo;
    QString m_titolo;
    bool m_isVisibile = true;
    bool m_isInCorso = false;
    bool m_isInAttesa = false;
};
