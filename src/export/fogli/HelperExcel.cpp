#include "export/fogli/HelperExcel.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "export/fogli/HelperExcel2007.h"

#include <QDir>
#include <QtEndian>

#include <bit>

using namespace Qt::StringLiterals;

namespace {
/// A BIFF2 worksheet stream: records of a type, a length and their fields, the low byte first.
class FlussoBiff
{
public:
    enum Tipo : quint16 {
        DIMENSIONI = 0x00,
        VUOTA = 0x01,
        NUMERO = 0x03,
        TESTO = 0x04,
        INIZIO = 0x09,
        FINE = 0x0A,
        FORMATO = 0x1E,
        NUMERO_FORMATI = 0x1F,
        SISTEMA_DATE = 0x22,
        CODEPAGE = 0x42,
    };
    static constexpr int RIGHE_MASSIME = 65535;
    static constexpr int COLONNE_MASSIME = 256;

    void aggiungi(Tipo tipo, std::initializer_list<int> parole, QByteArrayView coda = {})
    {
        parola(tipo);
        parola(int(parole.size() * 2 + coda.size()));
        for (const int valore : parole)
            parola(valore);
        byte.append(coda);
    }
    void aggiungiCella(Tipo tipo, int riga, int colonna, const QByteArray &valore = {})
    {
        aggiungi(tipo, {riga, colonna}, QByteArray(3, '\0') + valore); // three bytes of the default style
    }

    static QByteArray getNumero(double valore)
    {
        const auto bit = qToLittleEndian(std::bit_cast<quint64>(valore));
        return {reinterpret_cast<const char *>(&bit), sizeof bit};
    }
    /// Its length in one byte, then the text in code page 1252.
    static QByteArray getTesto(const QString &testo)
    {
        // Where this code page differs from Latin-1: the letters of the bytes from 0x80 on.
        static constexpr QStringView PROPRIE = u"€?‚ƒ„…†‡ˆ‰Š‹Œ?Ž??‘’“”•–—˜™š›œ?žŸ";
        QByteArray lettere;
        for (const QChar lettera : testo) {
            const char16_t codice = lettera.unicode();
            if (codice < 0x80 || (codice >= 0xA0 && codice <= 0xFF))
                lettere += char(codice);
            else if (const qsizetype posto = PROPRIE.indexOf(lettera); !lettera.isLowSurrogate())
                lettere += posto < 0 ? '?' : char(0x80 + posto);
        }
        lettere.truncate(255);
        return char(lettere.size()) + lettere;
    }

    QByteArray byte;

private:
    void parola(int valore) { byte.append(char(valore & 0xFF)).append(char(valore >> 8)); }
};

constexpr const char *FORMATI_BIFF[] = {"General",
                                        "0",
                                        "0.00",
                                        "#,##0",
                                        "#,##0.00",
                                        "\"$\"#,##0_);\\(\"$\"#,##0\\)",
                                        "\"$\"#,##0_);[Red]\\(\"$\"#,##0\\)",
                                        "\"$\"#,##0.00_);\\(\"$\"#,##0.00\\)",
                                        "\"$\"#,##0.00_);[Red]\\(\"$\"#,##0.00\\)",
                                        "0%",
                                        "0.00%",
                                        "0.00E+00",
                                        "m/d/yy",
                                        "d\\-mmm\\-yy",
                                        "d\\-mmm",
                                        "mmm\\-yy",
                                        "h:mm\\ AM/PM",
                                        "h:mm:ss\\ AM/PM",
                                        "h:mm",
                                        "h:mm:ss",
                                        "m/d/yy\\ h:mm"};

/// The number that a text stands for, when a spreadsheet shows it as the same text. Codes stay what they are: 12.10,
/// 007, 1e5 and 16 digits.
std::optional<double> leggiNumeroCella(const QString &testo)
{
    constexpr int CIFRE = 15; // that a spreadsheet keeps
    const double numero = HelperNumber::parseRigoroso(testo);
    const bool isUguale = std::isfinite(numero) && QString::number(numero, 'g', CIFRE) == testo;
    return isUguale && !testo.contains(u'e') ? std::optional(numero) : std::nullopt;
}
} // namespace

std::unique_ptr<HelperExcel> HelperExcel::getNewInstance()
{
    if (Preferenze::getPreferenzaBoolean(Definizioni::EXCEL_2007))
        return std::make_unique<HelperExcel2007>();
    return std::make_unique<HelperExcel>();
}

QString HelperExcel::scriviFoglio(const QList<QStringList> &righe, const QString &percorsoSenzaEstensione)
{
    const std::unique_ptr<HelperExcel> foglio = getNewInstance();
    for (int riga = 0; riga < righe.size(); ++riga) {
        for (int colonna = 0; colonna < righe[riga].size(); ++colonna)
            foglio->setValore(riga, colonna, righe[riga][colonna]);
    }
    const QString file = percorsoSenzaEstensione + u'.' + foglio->getEstensione();
    foglio->salvaSuFile(file);
    return file;
}

void HelperExcel::setValore(int riga, int colonna, const QString &testo)
{
    setCella(riga, colonna, QString(testo).replace(u'€', "EUR"_L1));
}

void HelperExcel::setValore(int riga, int colonna, QDate giorno)
{
    setCella(riga, colonna, giorno.toString(u"dd/MM/yyyy"));
}

void HelperExcel::salvaSuFile(const QString &file) const
{
    using F = FlussoBiff;
    const int righe = int(m_celle.size());
    if (righe > F::RIGHE_MASSIME || m_colonne > F::COLONNE_MASSIME)
        throw Errore(u"Foglio troppo grande per il formato xls"_s);

    F flusso;
    flusso.aggiungi(F::INIZIO, {2, 0x10}); // the version, and "a worksheet"
    flusso.aggiungi(F::CODEPAGE, {1252});
    flusso.aggiungi(F::SISTEMA_DATE, {1});
    flusso.aggiungi(F::NUMERO_FORMATI, {int(std::size(FORMATI_BIFF))});
    for (const char *formato : FORMATI_BIFF)
        flusso.aggiungi(F::FORMATO, {}, F::getTesto(QString::fromLatin1(formato)));
    flusso.aggiungi(F::DIMENSIONI, {0, righe, 0, m_colonne});
    for (int riga = 0; riga < righe; ++riga) {
        for (int colonna = 0; colonna < m_colonne; ++colonna) {
            const Cella *cella = colonna < std::ssize(m_celle[riga]) ? &m_celle[riga][colonna] : nullptr;
            const auto *testo = std::get_if<QString>(cella);
            const auto *numero = std::get_if<double>(cella);
            if (const std::optional<double> valore = numero ? *numero : testo ? leggiNumeroCella(*testo) : std::nullopt)
                flusso.aggiungiCella(F::NUMERO, riga, colonna, F::getNumero(*valore));
            else if (testo && !testo->isEmpty())
                flusso.aggiungiCella(F::TESTO, riga, colonna, F::getTesto(*testo));
            else
                flusso.aggiungiCella(F::VUOTA, riga, colonna);
        }
    }
    flusso.aggiungi(F::FINE, {});
    HelperFile::scriviByteSuFile(file, flusso.byte);
}

void HelperExcel::salvaSuPercorso(const QString &percorso) const
{
    salvaSuFile(QDir::fromNativeSeparators(percorso));
}

void HelperExcel::allarga(int righe, int colonne)
{
    constexpr int RIGHE_MASSIME = 1 << 20;
    constexpr int COLONNE_MASSIME = 1 << 14;
    if (righe < 0 || righe > RIGHE_MASSIME || colonne < 0 || colonne > COLONNE_MASSIME)
        throw Errore(u"Cella fuori dal foglio"_s);
    if (righe > std::ssize(m_celle))
        m_celle.resize(righe);
    m_colonne = std::max(m_colonne, colonne);
}

void HelperExcel::setCella(int riga, int colonna, Cella valore)
{
    allarga(riga < 0 ? riga : riga + 1, colonna < 0 ? colonna : colonna + 1);
    std::vector<Cella> &celle = m_celle[riga];
    if (colonna >= std::ssize(celle))
        celle.resize(colonna + 1);
    celle[colonna] = std::move(valore);
}
