#pragma once

#include <QDateTime>

#include <ctime>

/// The clock of other time zones while it lives. Between these two there is always another day.
class FusoProva
{
public:
    static constexpr char OGGI[] = "<OGGI>+12", DOMANI[] = "<DOMANI>-14";

    FusoProva() = default;
    ~FusoProva() { vai(m_prima); }
    Q_DISABLE_COPY_MOVE(FusoProva)

    void vai(const QByteArray &fuso)
    {
        fuso.isNull() ? qunsetenv("TZ") : qputenv("TZ", fuso);
        tzset();
    }
    /// Where it is so long past midnight, or to it when below 0.
    void vaiDaMezzanotte(int minuti)
    {
        const int ora = QTime(0, 0).secsTo(QDateTime::currentDateTimeUtc().time()) / 60;
        const int fuso = minuti - ora + (ora < 720 ? 0 : 1440); // on the same side of the date line
        const QTime differenza = QTime(0, 0).addSecs(std::abs(fuso) * 60);
        vai((fuso < 0 ? "<ORA>+" : "<ORA>-") + differenza.toString(QStringLiteral("hh:mm")).toLatin1());
    }

private:
    const QByteArray m_prima = qgetenv("TZ");
};
