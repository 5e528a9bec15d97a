#include "control/descrizioni/TagModello.h"

#include "common/HelperNumber.h"

namespace {
constexpr int LARGHEZZA_MASSIMA = 10'000;

/// Takes the options out of a tag's text one after the other.
class Lettore
{
public:
    explicit Lettore(const QString &testo) : m_testo(testo) { }

    const QString &getResto() const { return m_testo; }
    bool isTrovato() const { return m_isTrovato; }

    /// The value of ";NAME=VALUE", and null when there is no such option or it has no value.
    QString prendi(QStringView opzione)
    {
        const qsizetype inizio = m_testo.lastIndexOf(opzione);
        const qsizetype valore = inizio + opzione.size();
        if (inizio < PRIMA_POSIZIONE)
            return {};
        qsizetype fine = valore;
        while (fine < m_testo.size() && m_testo[fine] != u';' && m_testo[fine] != u']')
            ++fine;
        return fine == valore ? QString() : taglia(inizio, fine, valore, fine);
    }

    /// ";regexs=PATTERN;regexr=REPLACEMENT;regexend", with a flag before its end.
    std::optional<TagModello::Opzioni::Sostituzione> prendiSostituzione()
    {
        constexpr QStringView MODELLO = u";regexs=";
        constexpr QStringView SOSTITUTO = u";regexr=";
        constexpr QStringView FINE = u";regexend";
        constexpr QStringView FLAG = u";regexm=";
        const qsizetype inizio = m_testo.indexOf(MODELLO, PRIMA_POSIZIONE);
        if (inizio < 0)
            return {};
        const qsizetype modello = inizio + MODELLO.size();
        // The pattern may hold the sign that ends it; then the last one counts that leaves a replacement.
        for (qsizetype meta = m_testo.lastIndexOf(SOSTITUTO); meta > modello;
             meta = m_testo.lastIndexOf(SOSTITUTO, meta - 1)) {
            const qsizetype sostituto = meta + SOSTITUTO.size();
            const qsizetype fine = m_testo.indexOf(FINE, sostituto);
            if (fine < 0)
                continue;
            QStringView testo = QStringView(m_testo).sliced(sostituto, fine - sostituto);
            const QStringView coda = testo.last(std::min(testo.size(), FLAG.size() + 1));
            const bool isFlag = coda.startsWith(FLAG) && (coda.endsWith(u'0') || coda.endsWith(u'1'));
            const bool isSoloTrovati = isFlag && coda.endsWith(u'1');
            if (isFlag)
                testo.chop(coda.size());
            if (testo.isEmpty())
                continue;
            const QString scritto = testo.toString();
            return TagModello::Opzioni::Sostituzione{
                EspressioneRegolare(taglia(inizio, fine + FINE.size(), modello, meta)), scritto, isSoloTrovati};
        }
        return {};
    }

    /// The two texts of ";if=THEN;else=ELSE;endif".
    std::optional<std::pair<QString, QString>> prendiScelta()
    {
        constexpr QStringView SE = u";if=";
        constexpr QStringView ALTRIMENTI = u";else=";
        constexpr QStringView FINE = u";endif";
        const qsizetype inizio = m_testo.indexOf(SE);
        const qsizetype allora = inizio + SE.size();
        const qsizetype fine = m_testo.lastIndexOf(FINE);
        if (inizio < 0 || fine < allora)
            return {};
        const qsizetype meta = m_testo.lastIndexOf(ALTRIMENTI, fine - 1);
        const qsizetype altrimenti = meta + ALTRIMENTI.size();
        if (meta <= allora || altrimenti >= fine)
            return {};
        const QString secondo = m_testo.sliced(altrimenti, fine - altrimenti);
        return std::pair{taglia(inizio, fine + FINE.size(), allora, meta), secondo};
    }

private:
    static constexpr qsizetype PRIMA_POSIZIONE = 2; // a name comes first

    /// Cuts an option out and returns the part of it that is its value.
    QString taglia(qsizetype inizio, qsizetype fine, qsizetype inizioValore, qsizetype fineValore)
    {
        const QString valore = m_testo.sliced(inizioValore, fineValore - inizioValore);
        m_testo.remove(inizio, fine - inizio);
        m_isTrovato = true;
        return valore;
    }

    QString m_testo;
    bool m_isTrovato = false;
};
} // namespace

TagModello::TagModello(const QString &testo) : m_originale(testo), m_nudo(testo)
{
    if (testo.contains(u';')) {
        Lettore lettore(testo);
        const auto opzioni = std::make_shared<Opzioni>();
        opzioni->predefinito = lettore.prendi(u";default=");
        opzioni->limite = HelperNumber::parseIntPositivo(lettore.prendi(u";limit="));
        opzioni->larghezza = HelperNumber::parseIntEntro(lettore.prendi(u";limitf="), 0, LARGHEZZA_MASSIMA);
        opzioni->isRiempitoASinistra = lettore.prendi(u";limitr=") == u"1";
        opzioni->riempimento = lettore.prendi(u";limitv=");
        if (const QString rimosso = lettore.prendi(u";remove="); !rimosso.isEmpty())
            opzioni->rimosso.emplace(rimosso);
        opzioni->sostituzione = lettore.prendiSostituzione();
        if (const auto scelta = lettore.prendiScelta())
            opzioni->scelta.emplace(Opzioni::Scelta{leggiRamo(scelta->first), leggiRamo(scelta->second)});
        m_nudo = lettore.getResto();
        if (lettore.isTrovato())
            m_opzioni = opzioni;
    }
    riconosci();
}

/// A branch is a tag when it stands in braces, and has no options of its own.
TagModello TagModello::leggiRamo(const QString &testo)
{
    TagModello ramo;
    ramo.m_nudo = testo;
    if (testo.size() > 2 && testo.startsWith(u'{') && testo.endsWith(u'}'))
        ramo.m_nudo = u'[' + testo.sliced(1, testo.size() - 2) + u']';
    ramo.m_originale = ramo.m_nudo;
    ramo.riconosci();
    return ramo;
}

QStringView TagModello::getNome() const
{
    const QStringView nudo(m_nudo);
    return nudo.size() > 2 && nudo.startsWith(u'[') && nudo.endsWith(u']') ? nudo.sliced(1, nudo.size() - 2)
                                                                           : QStringView();
}
