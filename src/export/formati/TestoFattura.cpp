#include "export/formati/TestoFattura.h"

#include "export/pdf/FoglioOrdine.h"

using namespace Qt::StringLiterals;

namespace {
// The last character of each of the two sets
constexpr char32_t SEMPLICE = 0x7F;
constexpr char32_t LATINO = 0xFF;

/// What stands for characters that are no letter with an accent, nor several in one as the three points are.
constexpr std::pair<QStringView, QLatin1StringView> TRASCRIZIONI[] = {
    {u"‘’‚‛′ʼ", "'"_L1}, {u"“”„‟«»", "\""_L1}, {u"‐‒–—―−•", "-"_L1}, {u"€", "EUR"_L1}, {u"‹", "<"_L1},  {u"›", ">"_L1},
    {u"⁄", "/"_L1},      {u"×", "x"_L1},       {u"ı", "i"_L1},       {u"Ł", "L"_L1},   {u"ł", "l"_L1},  {u"ĐÐ", "D"_L1},
    {u"đð", "d"_L1},     {u"Ħ", "H"_L1},       {u"ħ", "h"_L1},       {u"Ø", "O"_L1},   {u"ø", "o"_L1},  {u"Œ", "OE"_L1},
    {u"œ", "oe"_L1},     {u"Æ", "AE"_L1},      {u"æ", "ae"_L1},      {u"ẞ", "SS"_L1},  {u"ß", "ss"_L1},
};

/// One character in a set that lacks it; nothing for an emoji.
QString trascriviLettera(char32_t lettera, char32_t ultima)
{
    QString trascritta;
    const QString scomposta = QString::fromUcs4(&lettera, 1).normalized(QString::NormalizationForm_KD);
    for (const QChar parte : scomposta) {
        const auto voce =
            std::ranges::find_if(TRASCRIZIONI, [parte](const auto &voce) { return voce.first.contains(parte); });
        if (parte.unicode() <= ultima)
            trascritta += parte;
        else if (voce != std::end(TRASCRIZIONI))
            trascritta += voce->second;
    }
    return trascritta;
}

QString trascrivi(const QString &testo, char32_t ultima)
{
    QString trascritto;
    // Some phones write a letter and its accent as two characters.
    for (const char32_t lettera : testo.normalized(QString::NormalizationForm_C).toStdU32String())
        trascritto += lettera <= ultima ? QString(QChar(lettera)) : trascriviLettera(lettera, ultima);
    return trascritto.simplified();
}
} // namespace

QString TestoFattura::latino(const QString &testo, qsizetype lunghezza)
{
    return trascrivi(testo, LATINO).left(lunghezza).trimmed();
}

QString TestoFattura::semplice(const QString &testo, qsizetype lunghezza)
{
    return trascrivi(testo, SEMPLICE).left(lunghezza).trimmed();
}

QStringList TestoFattura::aPezzi(const QString &testo)
{
    constexpr double LUNGHEZZA = 60;
    const QStringList pezzi = FoglioOrdine::getMultiriga(trascrivi(testo, LATINO), LUNGHEZZA);
    return pezzi.isEmpty() ? QStringList{u""_s} : pezzi;
}
