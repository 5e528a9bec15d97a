#include "views/popups/SelettoreData.h"

#include "common/HelperDate.h"

namespace {
constexpr int PRIMO_ANNO = 1900;

/// The same day of the next year; 29 February leads to 1 March.
QDateTime getTraUnAnno(const QDateTime &adesso)
{
    const QDate oggi = adesso.date();
    const QDate stessoGiorno(oggi.year() + 1, oggi.month(), oggi.day());
    return QDateTime(stessoGiorno.isValid() ? stessoGiorno : QDate(oggi.year() + 1, 3, 1), adesso.time());
}
} // namespace

SelettoreData::SelettoreData(qint64 inizio, bool isConOra, const QDateTime &adesso)
    : m_massimo(getTraUnAnno(adesso)),
      m_data(HelperDate::isInitialized(inizio) ? QDateTime::fromMSecsSinceEpoch(inizio) : adesso), m_isConOra(isConOra)
{
    m_data = std::min(m_data, m_massimo);
    ferma();
}

QStringList SelettoreData::getAnni() const
{
    QStringList anni;
    for (int anno = PRIMO_ANNO; anno <= m_massimo.date().year(); ++anno)
        anni += QString::number(anno);
    return anni;
}

QStringList SelettoreData::getMesi() const
{
    QStringList mesi;
    for (int mese = 0; mese < 12; ++mese)
        mesi += HelperDate::getMese(mese);
    return mesi;
}

int SelettoreData::getIndice(int parte) const
{
    const QDate giorno = m_data.date();
    const QTime ora = m_data.time();
    const int indici[] = {giorno.day() - 1, giorno.month() - 1, giorno.year() - PRIMO_ANNO, ora.hour(), ora.minute()};
    return indici[parte];
}

void SelettoreData::gira(int parte, int indice)
{
    if (std::exchange(m_ruote.at(size_t(parte)), indice) == indice)
        return;
    const QDate mese(m_ruote[Anno] + PRIMO_ANNO, m_ruote[Mese] + 1, 1);
    const QDate giorno = mese.addDays(std::min(m_ruote[Giorno], mese.daysInMonth() - 1));
    const QTime ora(m_ruote[Ora], m_ruote[Minuto], m_data.time().second(), m_data.time().msec());
    m_data = std::min(QDateTime(giorno, ora), m_massimo);
}

void SelettoreData::ferma()
{
    for (const Parte parte : {Giorno, Mese, Anno, Ora, Minuto})
        m_ruote[parte] = getIndice(parte);
}
