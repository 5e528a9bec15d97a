/*
 * Runs one process of a day: it takes the steps left in the diary one by one, checks the result
 * after each, and lets the planned faults strike on the way. faiPasso arms at most one fault for
 * its step; writes, gestures and requests all report to momento, which counts them and calls
 * colpisci when the fault's turn has come. A kill first saves the plan, from which the next
 * process goes on. An Intoppo is a setback to recover from, a Difetto ends the run.
 */
#include "Turno.h"

#include "Disco.h"
#include "control/account/TrasferimentoInCorso.h"
#include "giornata/Verifica.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QImage>
#include <QRandomGenerator>
#include <QTest>

#include <csignal>
#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
constexpr int ATTESA_RETE = 2000; // ms; where a loaded machine is slower, that is one more fault
constexpr int INTOPPI_MASSIMI = 20;

template<class T>
T scegli(QRandomGenerator &caso, std::initializer_list<T> voci)
{
    // Every entry is equally likely, so one that is listed twice comes twice as often: {1, 1, 3,
    // 1000} gives 1 in half of the draws.
    return voci.begin()[caso.bounded(int(voci.size()))];
}

/// All pictures are one small one: to fetch and scale the real ones would be a third of a day's work.
ServerProva::Risposta servi(Aziende &aziende, const ServerProva::Richiesta &richiesta)
{
    if (!richiesta.percorso.endsWith(".jpg"_L1))
        return aziende.servi(richiesta);
    QImage figura(96, 8, QImage::Format_RGB32);
    figura.fill(Qt::gray);
    QBuffer byte;
    figura.save(&byte, "jpeg");
    return {byte.data()};
}
} // namespace

Turno::Turno(const QString &cartella, quint16 porta)
    : m_cartella(cartella), m_piano(Piano::leggi(cartella)), m_aziende(cartella + "/ricevuti"_L1, ATTESA_RETE, porta),
      m_giornata(m_aziende, m_piano.diario)
{
    m_aziende.getServizio().setPortiere(std::bind_front(&Turno::rispondi, this));
    m_giornata.primaDelGesto = [this] { momento(Sciagura::Gesto); };
    Disco::setMomento([this] { momento(Sciagura::Scrittura); });
    Disco::setLettore([](QByteArrayView byte) {
        if (Verifica::isConPassword(byte))
            printf("%s\ta password is written to a file\n", DIFETTO);
    });
    // The process before this one was killed while its disk was full, so this one starts without
    // room too.
    if (m_piano.tentativiSenzaSpazio > 0)
        Disco::setSpazio(0);
}

Turno::~Turno()
{
    // The callback holds this object, and must go before its members do.
    Disco::setMomento({});
}

void Turno::lavora()
{
    // Asked before the loop empties the list. The process that does the last step kills itself and
    // leaves an empty list in the plan; the next one finds it so, makes one more round with its
    // check, and returns.
    const bool isUltimo = m_piano.diario.daFare.isEmpty();
    try {
        do {
            // The step is tried once; after a hitch he tries to get home until that succeeds, and
            // the outer loop then asks for the next step afresh.
            for (int intoppi = 0; !tenta([&] { intoppi ? m_giornata.tornaACasa() : faiPasso(); }); ++intoppi) { }
            if (!std::exchange(m_isDiFretta, false))
                verifica();
        } while (!m_piano.diario.daFare.isEmpty());
    } catch (const Difetto &difetto) {
        printf("%s\t%s\n", DIFETTO, qPrintable(difetto.descrizione.simplified()));
        return;
    }
    if (!isUltimo) {
        puts(SERA);
        muori();
    }
}

bool Turno::tenta(const std::function<void()> &lavoro)
{
    bool isRiuscito = true;
    try {
        lavoro();
    } catch (const Intoppo &intoppo) {
        printf("hitch\t%s\n", qPrintable(intoppo.motivo.simplified()));
        // Only a finished step clears this count, so hitches on the way home add up with those of
        // the steps, and the 21st in a row is a defect.
        if (++m_intoppi > INTOPPI_MASSIMI)
            throw Difetto{"he gets no further: "_L1 + intoppo.motivo};
        isRiuscito = false;
    }
    // A fault that did not strike is disarmed here but stays in the plan, and may wait again in a
    // later step.
    m_inAgguato = -1;
    m_risposteGuaste = 0;
    // Failed attempts count too, and so does the one in which the disk filled up: with 1 there is
    // room again as soon as that attempt ends, with 2 after the one that follows.
    if (m_piano.tentativiSenzaSpazio > 0 && --m_piano.tentativiSenzaSpazio == 0) {
        puts("room again");
        Disco::setSpazio({});
    }
    return isRiuscito;
}

void Turno::faiPasso()
{
    const Diario::Tappa tappa = m_giornata.getProssima();
    printf("step\t%s %s\n", Giornata::getNome(tappa.passo), qPrintable(tappa.azienda));
    // Steps put in for the second company don't count as progress: of a programme of 12 with 9
    // steps of the first company left, 3 are done, whatever else is in the list.
    const qsizetype fatte = Giornata::getProgramma().size()
                            - std::ranges::count(m_piano.diario.daFare, Aziende::PRIMA, &Diario::Tappa::azienda);
    const auto prossima = std::ranges::find_if(m_piano.sciagure, [&](const Sciagura &sciagura) {
        return sciagura.passo == tappa.passo && sciagura.tappeFatte <= fatte;
    });
    m_inAgguato = prossima == m_piano.sciagure.end() ? -1 : prossima - m_piano.sciagure.begin();
    m_momenti = {};
    QElapsedTimer orologio;
    orologio.start();

    m_giornata.prosegui();
    m_intoppi = 0;
    printf("%s\t%d\t%d\t%d\t%d\t%d ms\n", MOMENTI, int(tappa.passo), m_momenti[0], m_momenti[1], m_momenti[2],
           int(orologio.elapsed()));
    // Faults of other kinds stay in the plan when their moment does not come.
    if (m_inAgguato >= 0 && m_piano.sciagure[m_inAgguato].tipo == Sciagura::Uccisione)
        colpisci(); // the step was shorter than on other days
}

void Turno::verifica()
{
    if (!QTest::qWaitFor([] { return !TrasferimentoInCorso::isAttivo(); }, 90'000))
        throw Difetto{u"a transfer never ends"_s};
    // What the check itself writes must neither count as a moment nor run into the full disk.
    const Disco::Estraneo estraneo;
    if (const QStringList difetti = Verifica::getDifetti(m_aziende, m_piano.diario); !difetti.isEmpty())
        throw Difetto{difetti.mid(0, 5).join("; "_L1)};
}

void Turno::momento(Sciagura::Momento quale)
{
    ++m_momenti[quale];
    if (m_inAgguato < 0)
        return;
    const Sciagura &sciagura = m_piano.sciagure[m_inAgguato];
    // Moments count from 0: a kill at moment 5 strikes at the sixth write, gesture or request of
    // the step.
    if (Sciagura::conta(sciagura.tipo, m_momenti) > sciagura.momento)
        colpisci();
}

void Turno::colpisci()
{
    using enum ServerProva::Guasto;
    // Taken out before it strikes, because a kill saves the plan: left in, the same fault would
    // meet the next process again. The index of -1 keeps momento from striking twice.
    const Sciagura sciagura = m_piano.sciagure.takeAt(std::exchange(m_inAgguato, -1));
    printf("%s\t%d\t%d\t%s at moment %d\n", SCIAGURA, sciagura.tipo, int(sciagura.passo),
           Sciagura::getNome(sciagura.tipo), sciagura.momento);
    QRandomGenerator caso(sciagura.seme);
    switch (sciagura.tipo) {
    case Sciagura::Uccisione:
        muori();
    case Sciagura::DiscoPieno:
        m_piano.tentativiSenzaSpazio = caso.bounded(1, 4);
        // Half of the time the bound is 1, which leaves 0 bytes; otherwise there is room for up to
        // 9,999 or 299,999 more.
        return Disco::setSpazio(caso.bounded(scegli(caso, {1, 1, 10'000, 300'000})));
    case Sciagura::AltraAzienda:
        return vaiAllAltraAzienda(caso.generate());
    case Sciagura::Stallo:
        m_guasto = Stallo;
        break;
    case Sciagura::Taglio:
        m_guasto = Taglio;
        break;
    default:
        m_guasto = scegli(caso, {Vuoto, PaginaWeb, Spazzatura, ErroreServer});
    }
    m_risposteGuaste = scegli(caso, {1, 1, 3, 1000});
    m_isRicevuta = caso.bounded(2);
}

void Turno::muori()
{
    // The plan has to reach the file even when the disk is full for the application.
    const Disco::Estraneo estraneo;
    m_piano.scrivi(m_cartella);
    std::raise(SIGKILL);
    std::abort();
}

void Turno::vaiAllAltraAzienda(quint32 seme)
{
    using enum Passo;
    QRandomGenerator caso(seme);
    Diario &diario = m_piano.diario;
    QList<Diario::Tappa> tappe;
    if (!diario.accessi.contains(Aziende::SECONDA))
        tappe += {Accesso, Aziende::SECONDA};
    for (const Passo passo : {Scarico, scegli(caso, {Ordine, Ordine, Incasso}), scegli(caso, {Invio, Catalogo})})
        tappe += {passo, Aziende::SECONDA};
    diario.daFare = tappe + diario.daFare;
    m_isDiFretta = true;
    // This fault counts gestures alone, so the exception starts from primaDelGesto and not from
    // within a write or an answer to a request. tenta catches it, and the new steps are then first
    // in the list.
    throw Intoppo{u"the other company calls"_s};
}

ServerProva::Risposta Turno::rispondi(const ServerProva::Richiesta &richiesta)
{
    const Disco::Estraneo estraneo;
    // Pictures and error reports come when they will: they suffer with the rest, but a seed can't count on them.
    const bool isContata = !richiesta.percorso.endsWith(".jpg"_L1) && !richiesta.percorso.startsWith("/trace"_L1);
    // Counted before the test below, so that a fault which strikes at this request already spoils
    // its answer.
    if (isContata)
        momento(Sciagura::Richiesta);
    if (m_risposteGuaste == 0)
        return servi(m_aziende, richiesta);

    --m_risposteGuaste;
    if (isContata)
        printf("spoilt\t%s (%d, %s)\n", qPrintable(richiesta.percorso), int(m_guasto),
               m_isRicevuta ? "received" : "lost");
    // Here the company has acted on the request though the application can't tell; below, it never
    // hears of it.
    if (m_isRicevuta)
        return ServerProva::guasta(servi(m_aziende, richiesta), m_guasto);
    return ServerProva::guasta({}, m_guasto); // to break off before anything is to say nothing
}
