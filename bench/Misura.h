#pragma once

#include <QElapsedTimer>
#include <QEventLoop>
#include <QFile>
#include <QTimer>

#include <algorithm>
#include <cstdio>
#include <ctime>

/// A frame, at sixty a second.
constexpr double FOTOGRAMMA = 1000.0 / 60;
/// The longest turn of the event loop with which the window still answers.
constexpr double TURNO = 50;

/// One figure of a benchmark, printed at the end of its statement as a row of the table that scripts/misura heads:
///   Cifra("the list opened", nostro).accanto("SQLite alone", nudo).entro(50).entroVolte(2.5);
class Cifra
{
public:
    Cifra(QAnyStringView nome, double valore, const char *unita = "ms")
        : m_nome(nome.toString().toUtf8()), m_valore(valore), m_unita(unita)
    { }
    Q_DISABLE_COPY_MOVE(Cifra)
    ~Cifra()
    {
        std::printf("| %-58s | %9s | %-36s | %5s | %-14s | %-6s |\n", m_nome.constData(),
                    getTesto(m_valore).constData(), m_accanto.constData(), m_volte.constData(),
                    m_obiettivi.join(", ").constData(), m_isMancato ? "MISSED" : "");
        std::fflush(stdout);
    }

    /// The floor: what the same costs without our code, or the figure that this one should not exceed.
    Cifra &accanto(const char *nome, double fondo)
    {
        m_fondo = fondo;
        m_accanto = getTesto(fondo) + ' ' + nome;
        m_volte = fondo > 0 ? QByteArray::number(m_valore / fondo, 'f', 2) : QByteArray();
        return *this;
    }
    /// Targets: at most so much, or so many times the floor.
    Cifra &entro(double massimo) { return esigi(massimo, getTesto(massimo)); }
    Cifra &entroVolte(double volte) { return esigi(volte * m_fondo, QByteArray::number(volte) + " x"); }

private:
    Cifra &esigi(double massimo, const QByteArray &testo)
    {
        m_obiettivi += testo;
        m_isMancato |= m_valore > massimo;
        return *this;
    }
    QByteArray getTesto(double valore) const
    {
        const QByteArray numero =
            valore >= 100 ? QByteArray::number(valore, 'f', 0) : QByteArray::number(valore, 'g', 3);
        return (numero + ' ' + m_unita).trimmed();
    }

    QByteArray m_nome;
    double m_valore;
    const char *m_unita;
    double m_fondo = 0;
    QByteArray m_accanto;
    QByteArray m_volte;
    QByteArrayList m_obiettivi;
    bool m_isMancato = false;
};

inline double getQuantile(QList<double> valori, double quota = 0.5)
{
    std::sort(valori.begin(), valori.end());
    return valori.at(qsizetype(double(valori.size()) * quota));
}

inline double getMillisecondi(const QElapsedTimer &orologio)
{
    return double(orologio.nsecsElapsed()) / 1e6;
}

/// One run, in milliseconds.
double cronometra(auto &&lavoro)
{
    QElapsedTimer orologio;
    orologio.start();
    lavoro();
    return getMillisecondi(orologio);
}

/// The middle one of several runs, in milliseconds.
double mediana(auto &&lavoro, int volte = 9)
{
    QList<double> tempi;
    for (int i = 0; i < volte; ++i)
        tempi += cronometra(lavoro);
    return getQuantile(tempi);
}

/// The milliseconds that the processor has worked for this thread: waiting and a busy machine don't count.
inline double getLavoro(clockid_t orologio = CLOCK_THREAD_CPUTIME_ID)
{
    timespec tempo{};
    clock_gettime(orologio, &tempo);
    return double(tempo.tv_sec) * 1e3 + double(tempo.tv_nsec) / 1e6;
}

/// In MB: VmRSS is what the process has now, VmHWM the most that it had.
inline double getMemoria(const QByteArray &voce = "VmRSS")
{
    QFile stato(QStringLiteral("/proc/self/status"));
    if (!stato.open(QIODevice::ReadOnly))
        return 0;
    const QByteArray testo = stato.readAll().simplified();
    return testo.sliced(testo.indexOf(voce)).split(' ').at(1).toDouble() / 1024;
}

inline void aspetta(int millisecondi)
{
    QEventLoop attesa;
    QTimer::singleShot(millisecondi, &attesa, &QEventLoop::quit);
    attesa.exec();
}

/// Watches the event loop for as long as it lives.
class Battito
{
public:
    Battito()
    {
        m_timer.callOnTimeout([this] {
            m_massimo = getTurnoMassimo();
            m_turno.start();
        });
        m_timer.start(1);
        m_turno.start();
    }
    double getTurnoMassimo() const { return std::max(m_massimo, getMillisecondi(m_turno)); }

private:
    QTimer m_timer;
    QElapsedTimer m_turno;
    double m_massimo = 0;
};

/// The times that a screen took to open: the first, which reads its page, and the usual one beside that of a bare page.
inline void riferisciApertura(QAnyStringView nome, const QList<double> &tempi, double nuda, double massimo = 100)
{
    Cifra(nome.toString() + QLatin1StringView(" opened"), getQuantile(tempi))
        .accanto("a bare page", nuda)
        .entro(massimo);
    Cifra("  the first time", tempi.first()).entro(massimo);
}
