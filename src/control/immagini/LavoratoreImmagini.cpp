#include "control/immagini/LavoratoreImmagini.h"

#include <QTimer>
#include <QUrl>

using namespace Qt::StringLiterals;

bool LavoratoreImmagini::aggiungiImmagine(Lavoro lavoro)
{
    lavoro.sovrascrivi = lavoro.sovrascrivi || m_isSovrascriviSempre;
    if (m_isChiuso || lavoro.sorgente.isEmpty() || lavoro.destinazione.isEmpty())
        return false;
    if (!lavoro.sovrascrivi && isFatto(lavoro))
        return true;
    if (!m_isAttivo) {
        m_rinvii.clear();
        riprendi();
    }
    if (m_attese.value(lavoro.destinazione) == lavoro.sorgente)
        return false;
    m_attese.insert(lavoro.destinazione, lavoro.sorgente);
    m_lavori.append(lavoro);
    ++m_totale;
    return false;
}

void LavoratoreImmagini::aggiungiImmagini(const QList<Lavoro> &lavori)
{
    QStringList fatte;
    for (const Lavoro &lavoro : lavori) {
        if (aggiungiImmagine(lavoro) && lavoro.conAnteprima)
            fatte.append(getDettaglio(lavoro));
    }
    if (!fatte.isEmpty())
        Q_EMIT risposta("304|"_L1 + fatte.join(u'/'));
}

void LavoratoreImmagini::getPercentuale()
{
    const qint64 percentuale = m_isAttivo ? 100 * m_presi / m_totale : 100;
    Q_EMIT risposta("202|"_L1 + QString::number(percentuale) + getAvanzamento(m_presi, m_totale));
}

QList<LavoratoreImmagini::Lavoro> LavoratoreImmagini::chiudi()
{
    m_isChiuso = true;
    interrompi();
    for (const QList<Lavoro> &lavori : std::as_const(m_sospesi))
        m_lavori.append(lavori);
    return std::exchange(m_lavori, {});
}

void LavoratoreImmagini::riceviTesto(const QString &testo)
{
    if (testo.indexOf(u'|') > 0) {
        if (const QStringList campi = testo.split(u'|'); campi.size() == 2)
            aggiungiImmagine({campi[0], campi[1]});
    } else if (testo == "p"_L1) {
        getPercentuale();
    } else if (!imposta(testo) && testo == "o"_L1) {
        m_isSovrascriviSempre = true;
    }
}

/// One picture tells whether a server answers again, and another the next time: a bad one must not hide that.
void LavoratoreImmagini::riprendi()
{
    m_riposo.stop();
    m_isAttivo = true;
    for (QList<Lavoro> &lavori : m_sospesi)
        m_lavori.append(lavori.takeFirst());
    m_sospesi.removeIf([](const auto &server) { return server->isEmpty(); });
    prosegui();
}

/// Through the event loop, so that orders are heard between two pictures.
void LavoratoreImmagini::prosegui()
{
    QMetaObject::invokeMethod(this, &LavoratoreImmagini::prendi, Qt::QueuedConnection);
}

void LavoratoreImmagini::prendi()
{
    if (m_isChiuso)
        return;
    if (m_lavori.isEmpty()) {
        constexpr int RIPOSO = 5 * 60'000; // ms
        m_isAttivo = false;
        if (!m_sospesi.isEmpty())
            m_riposo.start(RIPOSO, this);
        Q_EMIT risposta(u"200|"_s);
        return;
    }
    ++m_presi;
    const Lavoro lavoro = m_lavori.first();
    m_attese.remove(lavoro.destinazione);
    if (!lavoro.sovrascrivi && isFatto(lavoro))
        riuscito();
    else
        esegui(lavoro);
}

bool LavoratoreImmagini::rimanda(bool isRaggiunto)
{
    constexpr int PRIMA_ATTESA = 250; // ms
    interrompi();
    const Lavoro lavoro = m_lavori.first();
    const QString server = QUrl(lavoro.sorgente).host();
    const int massimi = isRaggiunto || m_raggiunti.contains(server) ? 9 : 4; // some two minutes, or four seconds
    int &rinvii = m_rinvii[server];
    --m_presi;
    m_attese.insert(lavoro.destinazione, lavoro.sorgente);
    if (rinvii >= massimi) {
        m_sospesi[server].append(lavoro);
        concludi(404, lavoro.sorgente);
        return false;
    }
    m_lavori.append(m_lavori.takeFirst());
    QTimer::singleShot(PRIMA_ATTESA << rinvii++, this, &LavoratoreImmagini::prendi);
    return true;
}

void LavoratoreImmagini::raggiunto()
{
    const QString server = QUrl(m_lavori.first().sorgente).host();
    m_raggiunti.insert(server);
    m_rinvii.remove(server);
    m_lavori.append(m_sospesi.take(server));
}

void LavoratoreImmagini::concludi(int stato, const QString &dettaglio)
{
    interrompi();
    m_lavori.removeFirst();
    prosegui();
    Q_EMIT risposta(QString::number(stato) + u'|' + dettaglio);
}
