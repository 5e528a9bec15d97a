#pragma once

#include "Piano.h"
#include "giornata/Aziende.h"
#include "giornata/Giornata.h"

/// One process of a day: the application, the agent at it, the companies, and what befalls them. It tells on its
/// output, in lines whose fields are parted by tabs, what happens.
class Turno
{
public:
    static constexpr char SCIAGURA[] = "fault"; ///< its kind and its step, as numbers and in words
    static constexpr char MOMENTI[] = "done"; ///< a step's number, its moments and its time
    static constexpr char DIFETTO[] = "WRONG";
    static constexpr char SERA[] = "evening"; ///< the day is over, and the process is killed a last time

    Turno(const QString &cartella, quint16 porta);
    ~Turno();

    /// Returns only when nothing is left to do, or something is wrong.
    void lavora();

private:
    /// False after an Intoppo.
    bool tenta(const std::function<void()> &lavoro);
    void faiPasso();
    void verifica();

    void momento(Sciagura::Momento quale);
    void colpisci();
    [[noreturn]] void muori();
    void vaiAllAltraAzienda(quint32 seme);
    ServerProva::Risposta rispondi(const ServerProva::Richiesta &richiesta);

    QString m_cartella;
    Piano m_piano;
    Aziende m_aziende;
    Giornata m_giornata;

    Sciagura::Conteggio m_momenti{};
    qsizetype m_inAgguato = -1; ///< the fault that waits for its moment in this step
    ServerProva::Guasto m_guasto = ServerProva::Guasto::Nessuno;
    int m_risposteGuaste = 0; ///< still to come
    bool m_isRicevuta = false; ///< the company gets a request whose answer is spoilt
    bool m_isDiFretta = false; ///< he does not wait for a transfer to end
    int m_intoppi = 0; ///< since the last step that was done
};
