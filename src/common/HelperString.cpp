#include "common/HelperString.h"

#include "common/EspressioneRegolare.h"
#include "common/HelperNumber.h"
#include "common/eccezioni/Errore.h"
#include "common/preferenze/DefinizioniCommon.h"

#include <QCache>
#include <QIODevice>
#include <QUrl>

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
const QString &nonNullo(const QString &testo)
{
    static const QString vuoto = u""_s;
    return testo.isNull() ? vuoto : testo;
}

/// The pieces of a text; what lies beyond the limit is dropped.
QStringList dividi(const QString &testo, const QString &separatore, int limite = HelperString::SENZA_LIMITE)
{
    QStringList pezzi = testo.split(separatore);
    if (pezzi.size() > limite)
        pezzi.resize(qMax(0, limite));
    return pezzi;
}

template<class Condizione>
std::optional<QStringList> cercaGruppo(const QString &valore, const QString &lista, const QString &separatoreGruppi,
                                       const QString &separatoreElementi, const Condizione &condizione)
{
    if (valore.isEmpty())
        return {};
    for (const QStringList &gruppo :
         HelperString::getArrayBidimensionale(lista, separatoreGruppi, separatoreElementi)) {
        if (condizione(gruppo))
            return gruppo;
    }
    return {};
}
} // namespace

QString HelperString::getStringStringaSeparata(const QString &testo, uint posizione, const QString &separatore,
                                               const QString &predefinito, int limite)
{
    if (testo.isEmpty())
        return predefinito;
    return dividi(testo, separatore, limite).value(posizione, predefinito);
}

qint32 HelperString::getIntStringaSeparata(const QString &testo, uint posizione, const QString &separatore,
                                           qint32 predefinito, int limite)
{
    const QString elemento = getStringStringaSeparata(testo, posizione, separatore, DefinizioniCommon::DEFAULT, limite);
    return elemento == DefinizioniCommon::DEFAULT ? predefinito : HelperNumber::parseInt(elemento);
}

std::optional<QString> HelperString::cercaElementoListaSeparata(const QString &valore, const QString &lista,
                                                                const QString &separatore)
{
    if (valore.isEmpty() || !lista.split(separatore).contains(valore))
        return {};
    return valore;
}

QList<QStringList> HelperString::getArrayBidimensionale(const QString &testo, const QString &separatoreGruppi,
                                                        const QString &separatoreElementi, int limiteGruppi,
                                                        int limiteElementi)
{
    QList<QStringList> gruppi;
    for (const QString &gruppo : dividi(testo, separatoreGruppi, limiteGruppi)) {
        if (!gruppo.isEmpty())
            gruppi << dividi(gruppo, separatoreElementi, limiteElementi);
    }
    return gruppi;
}

std::optional<QStringList> HelperString::cercaArrayPrimoElemento(const QString &valore, const QString &lista,
                                                                 const QString &separatoreGruppi,
                                                                 const QString &separatoreElementi)
{
    return cercaGruppo(valore, lista, separatoreGruppi, separatoreElementi,
                       [&](const QStringList &gruppo) { return gruppo.first() == valore; });
}

std::optional<QStringList> HelperString::cercaArrayQualsiasiElemento(const QString &valore, const QString &lista,
                                                                     const QString &separatoreGruppi,
                                                                     const QString &separatoreElementi)
{
    return cercaGruppo(valore, lista, separatoreGruppi, separatoreElementi,
                       [&](const QStringList &gruppo) { return gruppo.contains(valore); });
}

QString HelperString::cercaElementoListe(const QString &valore, const QString &lista, int gruppo,
                                         const QString &separatoreGruppi, const QString &separatoreElementi)
{
    const QString elementi = lista.split(separatoreGruppi).value(gruppo);
    return cercaElementoListaSeparata(valore, elementi, separatoreElementi).value_or(u""_s);
}

std::optional<QString> HelperString::cercaElementoChiaveValore(const QString &chiave, const QString &lista,
                                                               const QString &separatoreCoppie,
                                                               const QString &separatoreChiave)
{
    if (chiave.isEmpty())
        return {};
    for (const QStringList &coppia :
         getArrayBidimensionale(lista, separatoreCoppie, separatoreChiave, SENZA_LIMITE, 2)) {
        if (coppia.size() == 2 && coppia[0] == chiave)
            return coppia[1];
    }
    return {};
}

double HelperString::getQuantitaValidaSommataNaN(const QString &testo)
{
    if (testo.isNull())
        return std::nan("");
    if (testo.contains(u'+')) {
        double somma = 0;
        for (const QString &addendo : testo.split(u'+'))
            somma += HelperNumber::parse(addendo);
        return std::isfinite(somma) ? somma : std::nan("");
    }
    QString conPunto = testo;
    if (const qsizetype virgola = testo.indexOf(u','); virgola >= 0)
        conPunto[virgola] = u'.';
    const double quantita = HelperNumber::parseRigoroso(conPunto);
    return std::isfinite(quantita) ? quantita : std::nan("");
}

QString HelperString::apostrofi(const QString &testo)
{
    return QString(nonNullo(testo)).replace(u"'"_s, u"''"_s);
}

QString HelperString::rimpiazza(const QString &testo, const QString &modello, const QString &sostituto)
{
    // Exports use few patterns on many texts, and to compile one takes far longer than to use it.
    thread_local QCache<QString, EspressioneRegolare> compilate(50);
    const EspressioneRegolare *espressione = compilate.object(modello);
    if (!espressione) {
        auto *nuova = new EspressioneRegolare(modello);
        compilate.insert(modello, nuova);
        espressione = nuova;
    }
    return nonNullo(espressione->sostituisci(testo, sostituto));
}

QString HelperString::rimpiazzaPrimo(QString testo, QLatin1StringView segnaposto, const QString &valore)
{
    const qsizetype inizio = testo.indexOf(segnaposto);
    return inizio < 0 ? testo : testo.replace(inizio, segnaposto.size(), valore);
}

QString HelperString::rimuoviReturn(const QString &testo)
{
    return QString(testo).replace(u'\n', u' ').replace(u'\r', u' ');
}

QString HelperString::rimuoviTag(const QString &testo)
{
    QString senzaTag = u""_s;
    bool isTag = false;
    for (const QChar carattere : testo) {
        if (carattere == u'<')
            isTag = true;
        else if (carattere == u'>')
            isTag = false;
        else if (!isTag)
            senzaTag += carattere;
    }
    return senzaTag;
}

QString HelperString::urlEncode(const QString &testo)
{
    return QString(nonNullo(testo)).replace(u" "_s, u"%20"_s);
}

QString HelperString::urlEncode2(const QString &testo)
{
    return QString::fromLatin1(QUrl::toPercentEncoding(testo).replace("%20", "+"));
}

QString HelperString::allungaInt(qint64 numero, int lunghezza)
{
    return QString::number(numero).rightJustified(lunghezza, u'0');
}

QString HelperString::limita(const QString &testo, int lunghezza)
{
    if (testo.size() <= lunghezza)
        return nonNullo(testo);
    lunghezza = qMax(0, lunghezza);
    // Half a character outside the basic plane would be no text.
    if (lunghezza > 0 && testo[lunghezza - 1].isHighSurrogate())
        --lunghezza;
    return testo.first(lunghezza);
}

QString HelperString::implode(const QStringList &lista, const QString &separatore)
{
    return nonNullo(lista.join(separatore));
}

QString HelperString::virgolettaElementiStringa(const QString &testo, const QString &separatore, const QString &unione,
                                                const QString &virgoletta, const QString &virgolettaProtetta)
{
    return virgolettaElementiArrayOVector(testo.split(separatore), unione, virgoletta, virgolettaProtetta);
}

QString HelperString::virgolettaElementiArrayOVector(const QStringList &lista, const QString &unione,
                                                     const QString &virgoletta, const QString &virgolettaProtetta)
{
    const EspressioneRegolare daProteggere(virgoletta);
    QStringList elementi;
    for (const QString &elemento : lista) {
        if (!elemento.isEmpty())
            elementi << virgoletta + daProteggere.sostituisci(elemento, virgolettaProtetta) + virgoletta;
    }
    return implode(elementi, unione);
}

uint HelperString::getNumeroRighe(const QString &testo)
{
    if (testo.isEmpty())
        return 0;
    for (const QString &interruzione : {u"\r\n"_s, u"\n"_s}) {
        if (const qsizetype numero = testo.count(interruzione); numero > 0)
            return uint(numero) + 1;
    }
    return uint(testo.count(u'\r')) + 1;
}

void HelperString::scriviStream(const QString &testo, QIODevice &stream, bool isUtf8)
{
    QByteArray byte = testo.toUtf8();
    if (!isUtf8) {
        // One byte a character keeps the columns of fixed width: "è" is written as "e", what has no such letter as "?".
        byte.clear();
        for (const QChar carattere : testo) {
            if (carattere.isLowSurrogate())
                continue;
            const QString scomposto = carattere.decomposition();
            const QChar lettera = scomposto.isEmpty() ? carattere : scomposto[0];
            byte += lettera.unicode() < 128 ? char(lettera.unicode()) : '?';
        }
    }
    if (stream.write(byte) != byte.size())
        throw Errore(stream.errorString());
}
