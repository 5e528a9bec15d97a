#include "Prova.h"
#include "Sorgenti.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"

#include <QHash>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// A row of the key tables: how the setting is declared, and its default as a settings file would write it.
struct Impostazione
{
    QString genere;
    QString predefinito;
};

using Tabella = QMap<QString, Impostazione>;

QString leggiSorgente(const QString &file)
{
    return HelperFile::getStringaDaFile(nelleSorgenti(file));
}

/// The text of C++ string literals that follow each other.
QString leggiLetterali(const QString &codice)
{
    static const QRegularExpression letterale(uR"re("((?:[^"\\]|\\.)*)")re"_s);
    static const QRegularExpression protetto(uR"(\\(["\\]))"_s); // a line break is written as one
    QString testo;
    for (const QRegularExpressionMatch &parte : letterale.globalMatch(codice))
        testo += parte.captured(1);
    return testo.replace(protetto, u"\\1"_s);
}

QString calcola(const QString &prodotto)
{
    double valore = 1;
    for (QString fattore : prodotto.split(u'*')) {
        fattore = fattore.trimmed().remove(QRegularExpression(u"(?<=\\d)u$"_s));
        valore *= fattore.startsWith("0x"_L1) ? fattore.toUInt(nullptr, 16) : fattore.toDouble();
    }
    return QString::number(valore, 'g', 15);
}

/// The constants that the tables name as defaults.
QHash<QString, QString> leggiCostanti()
{
    static const QRegularExpression costante(
        uR"re(CHIAVE(?:_COME)?\(\s*(\w+)(?:,\s*((?:"(?:[^"\\]|\\.)*"\s*)+))?\)|constexpr \w+ (\w+) = ([^;]+);)re"_s);
    QHash<QString, QString> costanti;
    for (const QString &file : {u"Codici"_s, u"Predefiniti"_s, u"Modelli"_s}) {
        const QString testo = leggiSorgente("src/common/preferenze/Definizioni"_L1 + file + ".h"_L1);
        for (const QRegularExpressionMatch &trovata : costante.globalMatch(testo)) {
            if (!trovata.captured(3).isEmpty())
                costanti.insert(trovata.captured(3), trovata.captured(4));
            else
                costanti.insert(trovata.captured(1), trovata.captured(2).isEmpty() ? u'"' + trovata.captured(1) + u'"'
                                                                                   : trovata.captured(2));
        }
    }
    return costanti;
}

Tabella leggiTabelle()
{
    static const QRegularExpression chiave(
        uR"re(CHIAVE(|_COME|_SI_NO|_INTERO|_NUMERO|_TESTO)\(\s*(\w+)(?:,\s*((?:"(?:[^"\\]|\\.)*"|[^")])*))?\);)re"_s);
    static const QRegularExpression argomenti(
        uR"re(^((?:u?"(?:[^"\\]|\\.)*"\s*)+|[^",]*)(?:,\s*("(?:[^"\\]|\\.)*"))?$)re"_s);
    const QHash<QString, QString> costanti = leggiCostanti();
    Tabella tabella{{u"Background"_s, {}}, {u"Foreground"_s, {}}, {u"PREFERENZE_INIZIALIZZATE"_s, {}}}; // of Preferenze
    for (const QString &file : {u"common/preferenze/DefinizioniCommon"_s, u"common/preferenze/DefinizioniChiavi"_s,
                                u"invio/email/OpzioniEmail"_s}) {
        const QString testo = leggiSorgente("src/"_L1 + file + ".h"_L1);
        for (const QRegularExpressionMatch &trovata : chiave.globalMatch(testo)) {
            const QString genere = trovata.captured(1);
            const QRegularExpressionMatch parti = argomenti.match(trovata.captured(3).trimmed());
            QString valore = parti.captured(1).trimmed();
            // The text of the key stands last, where it differs from the name.
            const QString scritta = genere == "_COME"_L1 ? valore : parti.captured(2);
            const QString nome = scritta.isEmpty() ? trovata.captured(2) : leggiLetterali(scritta);
            while (costanti.contains(valore.trimmed()))
                valore = costanti.value(valore.trimmed());
            if (genere == "_TESTO"_L1)
                valore = leggiLetterali(valore);
            else if (genere == "_SI_NO"_L1)
                valore = valore.trimmed() == "true"_L1 ? u"1"_s : u"0"_s;
            else if (!genere.isEmpty() && genere != "_COME"_L1)
                valore = calcola(valore);
            tabella.insert(nome, {genere, valore});
        }
    }
    return tabella;
}

constexpr QLatin1StringView NUMERI("whole number|number|amount|percent|milliseconds|seconds|minutes|hours|days|pixels|"
                                   "millimetres|points|colour|field number|moment");
} // namespace

/// The settings' handbook and the key tables say the same, and the example company sets nothing that isn't there.
class ManualeTest : public QObject
{
    Q_OBJECT

    const Tabella m_tabella = leggiTabelle();

private Q_SLOTS:
    void theHandbookHasEachSettingOnceWithItsTypeAndDefault()
    {
        static const QRegularExpression separatore(uR"((?<!\\)\|)"_s);
        static const QRegularExpression chiave(u"^(?:- )?`([^`]+)`"_s);
        static const QRegularExpression numero(u"^-?[\\d.]+"_s);
        static const QRegularExpression numerico(u"^(?:"_s + NUMERI + u")\\b"_s);
        QStringList difetti;
        QMap<QString, int> volte;
        bool isInutili = false;
        for (const QString &riga : leggiSorgente(u"docs/settings.md"_s).split(u'\n')) {
            isInutili = isInutili || riga.startsWith("## Settings that do nothing"_L1);
            if (isInutili && riga.startsWith("- `"_L1))
                ++volte[chiave.match(riga).captured(1)];
            const QStringList celle = riga.split(separatore);
            if (isInutili || !riga.startsWith("| `"_L1) || celle.size() != 6)
                continue;
            const QString nome = chiave.match(celle[1].trimmed()).captured(1);
            const QString ammessi = celle[2].trimmed();
            const QString predefinito = celle[3].trimmed().replace("\\|"_L1, "|"_L1);
            ++volte[nome];
            const auto [genere, atteso] = m_tabella.value(nome);
            const bool isNumero = genere == "_INTERO"_L1 || genere == "_NUMERO"_L1;
            if (genere == "_SI_NO"_L1 && (ammessi != "0, 1"_L1 || !predefinito.startsWith(atteso)))
                difetti += nome;
            if (isNumero
                && (!numerico.match(ammessi).hasMatch() || calcola(numero.match(predefinito).captured()) != atteso))
                difetti += nome;
            if (genere == "_TESTO"_L1
                && (ammessi == "0, 1"_L1
                    || (atteso.isEmpty() ? !predefinito.isEmpty() : !predefinito.startsWith(u'`' + atteso + u'`'))))
                difetti += nome;
        }
        for (const QString &nome : m_tabella.keys())
            volte[nome] -= 1;
        for (const auto &[nome, resto] : volte.asKeyValueRange()) {
            if (resto != 0)
                difetti += "%1 stands %2 times"_L1.arg(nome).arg(resto + 1);
        }
        QVERIFY2(difetti.isEmpty(), qPrintable(difetti.join(u", ")));
    }

    void theExampleCompanySetsWhatThereIs()
    {
        static const QRegularExpression numero(u"^-?\\d+(?:[.,]\\d+)?$"_s);
        const DocumentoXML file = HelperXML::getXMLdaFileSincrono(nelleSorgenti(u"esempio/azienda/impostazioni.xml"_s));
        const QList<ElementoXML> voci = HelperXML::getListaElementi(file->document_element(), "set");
        QVERIFY(!voci.isEmpty());
        for (const ElementoXML &voce : voci) {
            const QString nome = HelperXML::getString(voce, "k");
            const QString valore = HelperXML::getString(voce, "v");
            QVERIFY2(m_tabella.contains(nome), qPrintable(nome));
            const QString genere = m_tabella.value(nome).genere;
            if (genere == "_SI_NO"_L1)
                QVERIFY2(valore == "0"_L1 || valore == "1"_L1, qPrintable(nome));
            if (genere == "_INTERO"_L1 || genere == "_NUMERO"_L1)
                QVERIFY2(numero.match(valore).hasMatch(), qPrintable(nome));
        }
    }
};

PROVA(ManualeTest);
#include "ManualeTest.moc"
