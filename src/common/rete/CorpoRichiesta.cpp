#include "common/rete/CorpoRichiesta.h"

#include "common/eccezioni/Errore.h"

#include <QFile>
#include <QMutex>
#include <QUrl>

namespace {
/// A multiple of 3, so that blocks in Base64 join without filling.
constexpr qint64 BLOCCO_CORPO = 3 * 32768;
} // namespace

struct CorpoRichiesta::File
{
    QFile file;
    QMutex turno; ///< one copy of the body may be measured while another goes out
};

class CorpoRichiesta::Flusso : public QIODevice
{
public:
    Flusso(QList<Pezzo> pezzi, qint64 misura, std::function<void()> illeggibile)
        : m_pezzi(std::move(pezzi)), m_mancanti(misura), m_illeggibile(std::move(illeggibile))
    {
        open(ReadOnly | Unbuffered);
    }

    bool isSequential() const override { return true; }
    /// The HTTP client would rewind it to send the request again, unasked.
    bool reset() override { return false; }
    qint64 bytesAvailable() const override { return m_mancanti + m_blocco.size() - m_letti; }

protected:
    qint64 readData(char *byte, qint64 massimo) override
    {
        qint64 dati = 0;
        while (dati < massimo && (m_letti < m_blocco.size() || caricaBlocco())) {
            const qint64 quanti = std::min(massimo - dati, m_blocco.size() - m_letti);
            std::copy_n(m_blocco.constData() + m_letti, quanti, byte + dati);
            m_letti += quanti;
            dati += quanti;
        }
        return dati > 0 || bytesAvailable() > 0 ? dati : -1;
    }
    qint64 writeData(const char *, qint64) override { return -1; }

private:
    bool caricaBlocco()
    {
        if (m_mancanti == 0 || m_pezzi.isEmpty())
            return false;
        const QByteArray blocco = m_pezzi.constFirst().leggi(m_posizione);
        if (m_posizione == m_pezzi.constFirst().misura) {
            m_pezzi.removeFirst();
            m_posizione = 0;
        }
        // A file that changed meanwhile must not reach the server as a body that looks whole.
        if (blocco.isEmpty() || (m_pezzi.isEmpty() ? blocco.size() != m_mancanti : blocco.size() >= m_mancanti)) {
            m_pezzi.clear();
            m_illeggibile();
            return false;
        }
        m_blocco = blocco;
        m_letti = 0;
        m_mancanti -= blocco.size();
        return true;
    }

    QList<Pezzo> m_pezzi; ///< still to be read
    qint64 m_posizione = 0; ///< in the first of them
    qint64 m_mancanti; ///< what they have to give
    QByteArray m_blocco;
    qint64 m_letti = 0; ///< of the block
    std::function<void()> m_illeggibile;
};

QByteArray CorpoRichiesta::Pezzo::leggi(qint64 &posizione) const
{
    const qint64 quanti = std::min(BLOCCO_CORPO, misura - posizione);
    QByteArray blocco;
    if (file) {
        const QMutexLocker turno(&file->turno);
        if (file->file.seek(posizione))
            blocco = file->file.read(quanti);
    } else {
        blocco = byte.sliced(posizione, quanti);
    }
    if (blocco.size() != quanti)
        return {};
    posizione += quanti;
    switch (codifica) {
    case Codifica::Campo:
        return blocco.toPercentEncoding();
    case Codifica::CampoBase64:
        return blocco.toBase64().toPercentEncoding();
    default:
        return blocco;
    }
}

void CorpoRichiesta::aggiungi(const QByteArray &byte)
{
    if (!byte.isEmpty())
        m_pezzi.append({byte, nullptr, byte.size(), Codifica::Nessuna});
}

void CorpoRichiesta::aggiungiFile(const QString &file)
{
    if (const Pezzo pezzo = getPezzoFile(file, Codifica::Nessuna); pezzo.misura > 0)
        m_pezzi.append(pezzo);
}

void CorpoRichiesta::aggiungiCampo(const QString &nome, const QByteArray &valore)
{
    aggiungiNome(nome);
    if (!valore.isEmpty())
        m_pezzi.append({valore, nullptr, valore.size(), Codifica::Campo});
}

void CorpoRichiesta::aggiungiCampoFile(const QString &nome, const QString &file)
{
    const Pezzo pezzo = getPezzoFile(file, Codifica::CampoBase64);
    aggiungiNome(nome);
    if (pezzo.misura > 0)
        m_pezzi.append(pezzo);
}

void CorpoRichiesta::aggiungiNome(const QString &nome)
{
    // QUrlQuery would leave a "+", which servers read as a blank.
    aggiungi((m_pezzi.isEmpty() ? "" : "&") + QUrl::toPercentEncoding(nome) + '=');
}

CorpoRichiesta::Pezzo CorpoRichiesta::getPezzoFile(const QString &file, Codifica codifica)
{
    const auto aperto = std::make_shared<File>();
    aperto->file.setFileName(file);
    if (!aperto->file.open(QIODevice::ReadOnly | QIODevice::Unbuffered))
        throw Errore(aperto->file.errorString());
    return {{}, aperto, aperto->file.size(), codifica};
}

bool CorpoRichiesta::isLungoDaMisurare() const
{
    qint64 daCodificare = 0;
    for (const Pezzo &pezzo : m_pezzi)
        daCodificare += pezzo.codifica == Codifica::Nessuna ? 0 : pezzo.misura;
    return daCodificare > 2 * BLOCCO_CORPO;
}

qint64 CorpoRichiesta::misura() const
{
    qint64 totale = 0;
    for (const Pezzo &pezzo : m_pezzi) {
        if (pezzo.codifica == Codifica::Nessuna) {
            totale += pezzo.misura;
            continue;
        }
        for (qint64 posizione = 0; posizione < pezzo.misura;) {
            const qint64 quanti = pezzo.leggi(posizione).size();
            if (quanti == 0)
                return -1;
            totale += quanti;
        }
    }
    return totale;
}

std::unique_ptr<QIODevice> CorpoRichiesta::apri(qint64 misura, std::function<void()> illeggibile) const
{
    return std::make_unique<Flusso>(m_pezzi, misura, std::move(illeggibile));
}
