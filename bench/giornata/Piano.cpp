/*
 * Draws from a seed the faults that are to strike a day, and carries them with the diary from one
 * process to the next in a single file. Each stored type names its fields once, in a getCampi
 * overload, and scambia follows these lists both to read and to write. One generator serves the
 * whole draw: the same seed and the same counts of moments give the same plan, while a draw added,
 * dropped or moved changes those after it.
 */
#include "Piano.h"

#include "giornata/Giornata.h"

#include <QDataStream>
#include <QFile>
#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
auto getCampi(Diario::Tappa &t)
{
    return std::tie(t.passo, t.azienda);
}

auto getCampi(Diario::Documento &d)
{
    return std::tie(d.azienda, d.nota, d.importo, d.righe, d.isInviato, d.isNelBackup);
}

auto getCampi(Sciagura &s)
{
    return std::tie(s.tipo, s.passo, s.tappeFatte, s.momento, s.seme);
}

auto getCampi(Piano &p)
{
    Diario &d = p.diario;
    return std::tie(d.daFare, d.documenti, d.accessi, d.scaricate, d.backup, d.ripristino, d.note, p.sciagure,
                    p.tentativiSenzaSpazio);
}

/// Reads or writes, as the stream was opened.
template<class T>
void scambia(QDataStream &flusso, T &valore)
{
    if constexpr (requires { getCampi(valore); }) {
        std::apply([&flusso](auto &...campi) { (scambia(flusso, campi), ...); }, getCampi(valore));
    } else if constexpr (requires { getCampi(valore.first()); }) {
        // When writing, resize changes nothing; when reading, it makes as many default elements as
        // the file says, for the loop to fill. Lists of plain values go to the stream's own
        // operators.
        int quanti = int(valore.size());
        scambia(flusso, quanti);
        valore.resize(quanti);
        for (auto &voce : valore)
            scambia(flusso, voce);
    } else if (flusso.device()->isWritable()) {
        flusso << valore;
    } else {
        flusso >> valore;
    }
}

// The plan comes by value because scambia needs something it can change, even to write it. The
// file is closed on return, so its bytes are with the system before a caller kills the process.
Piano scambiaFile(const QString &cartella, QIODevice::OpenMode modo, Piano piano)
{
    QFile file(cartella + "/piano"_L1);
    if (!file.open(modo))
        qFatal("Can't open %s", qPrintable(file.fileName()));
    QDataStream flusso(&file);
    scambia(flusso, piano);
    return piano;
}
} // namespace

const char *Sciagura::getNome(Tipo tipo)
{
    constexpr const char *NOMI[] = {"killed", "disk full", "stall", "break-off", "rubbish", "switched"};
    return NOMI[tipo];
}

int Sciagura::conta(Tipo tipo, const Conteggio &momenti)
{
    // With 10 writes, 4 gestures and 3 requests a kill has 17 moments, a full disk 14, the other
    // company 4 and a spoilt answer 3. Drawing and striking both count by this, so a drawn moment
    // means the same in both.
    switch (tipo) {
    case Uccisione:
        return momenti[Scrittura] + momenti[Gesto] + momenti[Richiesta];
    case DiscoPieno:
        return momenti[Scrittura] + momenti[Gesto];
    case AltraAzienda:
        return momenti[Gesto];
    default:
        return momenti[Richiesta];
    }
}

Piano Piano::estrai(quint32 seme, const std::array<Sciagura::Conteggio, PASSI> &momenti)
{
    QRandomGenerator caso(seme);
    Piano piano;
    const QList<Diario::Tappa> tappe = piano.diario.daFare = Giornata::getProgramma();
    const auto aggiungi = [&](Sciagura::Tipo tipo, Passo passo, int tappeFatte) {
        const int possibili = Sciagura::conta(tipo, momenti[size_t(passo)]);
        // The result stays below 1, so the moment lies between 0 and possibili - 1: 0.9 of 40 is
        // moment 36.
        const double quando = caso.bounded(3) ? caso.bounded(1.0) : 0.75 + caso.bounded(0.25); // a step commits late
        const Sciagura sciagura{tipo, passo, tappeFatte, int(quando * possibili), caso.generate()};
        if (possibili > 0)
            piano.sciagure += sciagura;
        return possibili > 0;
    };
    const auto estraiTipo = [&caso] {
        using enum Sciagura::Tipo;
        constexpr Sciagura::Tipo TIPI_PESATI[] = {Uccisione,  Uccisione,  Uccisione,  DiscoPieno,
                                                  DiscoPieno, Stallo,     Stallo,     Taglio,
                                                  Taglio,     Spazzatura, Spazzatura, AltraAzienda};
        return TIPI_PESATI[caso.bounded(int(std::size(TIPI_PESATI)))];
    };

    // Three to seven faults are wanted, and one that follows from the last may add an eighth.
    // Index -1 stands for the start, and as tappeFatte it holds back nothing.
    for (const int volute = caso.bounded(3, 8); piano.sciagure.size() < volute;) {
        const int tappa = caso.bounded(-1, int(tappe.size()));
        const Sciagura::Tipo tipo = estraiTipo();
        if (!aggiungi(tipo, tappa < 0 ? Passo::Avvio : tappe[tappa].passo, tappa))
            continue;
        // Troubles that follow from one another: the start after a kill, a kill on a full disk, the way back.
        if (tipo == Sciagura::Uccisione && caso.bounded(4) == 0) {
            aggiungi(caso.bounded(2) ? Sciagura::Uccisione : Sciagura::DiscoPieno, Passo::Avvio, tappa);
            piano.sciagure.last().momento %= 4; // only the first start has a catalogue to copy
        }
        // The kill falls in the same step or the next; value() answers a default Tappa where the
        // index leaves the list.
        if (tipo == Sciagura::DiscoPieno && caso.bounded(2) == 0)
            aggiungi(Sciagura::Uccisione, tappe.value(tappa + caso.bounded(2)).passo, tappa);
        if (tipo == Sciagura::AltraAzienda)
            aggiungi(estraiTipo(), caso.bounded(3) ? Passo::Cambio : Passo::Accesso, tappa);
    }
    return piano;
}

Piano Piano::leggi(const QString &cartella)
{
    return scambiaFile(cartella, QIODevice::ReadOnly, {});
}

void Piano::scrivi(const QString &cartella) const
{
    scambiaFile(cartella, QIODevice::WriteOnly, *this);
}
