#pragma once

#include <QByteArray>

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

private:
    const QByteArray m_prima = qgetenv("TZ");
};
