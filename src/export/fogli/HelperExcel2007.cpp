#include "export/fogli/HelperExcel2007.h"

#include "common/HelperNumber.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperZip.h"
#include "common/file/ScrittoreXML.h"

using namespace Qt::StringLiterals;

namespace {
/// What every package holds beside its sheet. Each is a file of the application, with "#" for "/" in its name.
constexpr QLatin1StringView PARTI_FISSE[] = {"[Content_Types].xml"_L1,        "_rels/.rels"_L1,
                                             "docProps/app.xml"_L1,           "docProps/core.xml"_L1,
                                             "xl/_rels/workbook.xml.rels"_L1, "xl/workbook.xml"_L1};

constexpr char INIZIO_FOGLIO[] = R"(<worksheet xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main")"
                                 R"( xmlns:r="http://schemas.openxmlformats.org/officeDocument/2006/relationships")"
                                 R"( xmlns:mc="http://schemas.openxmlformats.org/markup-compatibility/2006")"
                                 R"( xmlns:x14ac="http://schemas.microsoft.com/office/spreadsheetml/2009/9/ac")"
                                 R"( mc:Ignorable="x14ac">)";

/// A, B, ... Z, AA
QByteArray getLettereColonna(int colonna)
{
    QByteArray lettere;
    for (; colonna >= 0; colonna = colonna / 26 - 1)
        lettere.prepend(char('A' + colonna % 26));
    return lettere;
}

QByteArray getTestoCella(const QString &testo)
{
    QString protetto = testo.trimmed().toHtmlEscaped();
    ScrittoreXML::togliNonAmmessi(protetto);
    return protetto.toUtf8();
}
} // namespace

void HelperExcel2007::salvaSuFile(const QString &file) const
{
    HelperZip pacchetto;
    pacchetto.inizializza();
    for (const QLatin1StringView parte : PARTI_FISSE)
        pacchetto.aggiungiFile(HelperFile::getCartellaApp() + "/excel/zip#"_L1 + QString(parte).replace(u'/', u'#'),
                               parte);
    pacchetto.aggiungiByte(getFoglio(), u"xl/worksheets/sheet1.xml"_s);
    pacchetto.salvaFile(file);
}

QByteArray HelperExcel2007::getFoglio() const
{
    QByteArray xml = QByteArray(INIZIO_FOGLIO) + R"(<dimension ref="A1)";
    if (getCelle().size() > 1 || getColonne() > 1)
        xml += ':' + getLettereColonna(getColonne() - 1) + QByteArray::number(qsizetype(getCelle().size()));
    xml += R"("/><sheetData>)";
    int numeroRiga = 0;
    for (const std::vector<Cella> &celle : getCelle()) {
        const QByteArray riga = QByteArray::number(++numeroRiga);
        const QByteArray ultima = QByteArray::number(std::max(qsizetype(celle.size()), qsizetype(1)));
        xml.append(R"(<row r=")").append(riga).append(R"(" spans="1:)").append(ultima).append(R"(">)");
        for (int colonna = 0; colonna < std::ssize(celle); ++colonna) {
            const auto *testo = std::get_if<QString>(&celle[colonna]);
            const auto *numero = std::get_if<double>(&celle[colonna]);
            if (!testo && !numero)
                continue;
            xml.append(R"(<c r=")")
                .append(getLettereColonna(colonna))
                .append(riga)
                .append(R"(" t="inlineStr"><is><t>)");
            xml.append(testo ? getTestoCella(*testo) : HelperNumber::getTesto(*numero).toLatin1())
                .append("</t></is></c>");
        }
        xml += "</row>";
    }
    return xml + "</sheetData></worksheet>";
}
