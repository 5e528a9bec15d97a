// Draws the pictures that the example company's files name. A name says what it shows: "polo-blu-righe.jpg" is the
// drawing polo.svg in blue, with stripes. A picture that lies in the company's folder is taken as it is.
//   disegna_esempio COMPANY_FOLDER DRAWINGS_FOLDER TARGET_FOLDER
#include "Modello.h"

#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QSvgRenderer>

#include <pugixml.hpp>

#include <cmath>
#include <optional>
#include <set>

using namespace Qt::StringLiterals;

namespace {
const QHash<QString, QRgb> COLORI = {
    {u"avorio"_s, 0xf3ecdc},   {u"azzurro"_s, 0x79aedb}, {u"bianco"_s, 0xf7f8fa},   {u"blu"_s, 0x2b4577},
    {u"bordeaux"_s, 0x862a3f}, {u"bosco"_s, 0x2f6650},   {u"cammello"_s, 0xc6965c}, {u"cipria"_s, 0xe6b1aa},
    {u"corallo"_s, 0xee6f5b},  {u"cuoio"_s, 0xa9622f},   {u"denim"_s, 0x4a6f9e},    {u"grigio"_s, 0x979da6},
    {u"lavanda"_s, 0xa595cf},  {u"moro"_s, 0x5e3e2e},    {u"nero"_s, 0x33353b},     {u"oliva"_s, 0x7a8048},
    {u"petrolio"_s, 0x1f7480}, {u"rosso"_s, 0xcc3238},   {u"ruggine"_s, 0xbb5730},  {u"sabbia"_s, 0xcfb994},
    {u"salvia"_s, 0x92b298},   {u"senape"_s, 0xe0aa32},
};

/// How far a point is from the middle of the nearest of a row of equal cells.
float dalCentro(float posizione, float passo)
{
    return std::abs(posizione - passo * std::floor(posizione / passo + 0.5F));
}

/// 1 within a distance, 0 beyond it, with a smooth edge.
float entro(float distanza, float limite)
{
    return std::clamp(limite - distanza + 0.5F, 0.0F, 1.0F);
}

const QHash<QString, Modello::Motivo> MOTIVI = {
    {u""_s, [](float, float) { return 0.0F; }},
    {u"righe"_s, [](float, float y) { return entro(dalCentro(y, 30), 6); }},
    {u"bastoni"_s, [](float x, float) { return 0.85F * entro(dalCentro(x, 13), 2); }},
    {u"quadri"_s, [](float x, float y) { return 0.4F * (entro(dalCentro(x, 34), 7) + entro(dalCentro(y, 34), 7)); }},
    {u"pois"_s, [](float x, float y) { return entro(std::hypot(dalCentro(x + y, 42), dalCentro(x - y, 42)), 7); }},
    {u"onde"_s, [](float x, float y) { return 0.9F * entro(dalCentro(y + dalCentro(x, 36), 44), 5); }},
};

/// In their order, so that the pictures of one drawing follow each other.
std::set<QString> getNomi(const QDir &azienda)
{
    std::set<QString> nomi;
    for (const QFileInfo &file : azienda.entryInfoList({u"*.xml"_s})) {
        pugi::xml_document documento;
        if (!documento.load_file(QFile::encodeName(file.filePath()).constData()))
            qFatal("%s is no XML", qPrintable(file.fileName()));
        for (const pugi::xpath_node &figura : documento.select_nodes("//imm | //im2"))
            nomi.insert(QString::fromUtf8(figura.node().child_value()).trimmed());
    }
    nomi.erase(QString());
    return nomi;
}

void salva(const QImage &immagine, const QString &file, int qualita)
{
    if (!immagine.save(file, "JPEG", qualita))
        qFatal("Can't write %s", qPrintable(file));
}
} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QGuiApplication::arguments();
    if (argomenti.size() != 4)
        qFatal("disegna_esempio COMPANY_FOLDER DRAWINGS_FOLDER TARGET_FOLDER");
    const QDir disegni(argomenti[2]);
    QDir destinazione(argomenti[3]);
    destinazione.removeRecursively();
    destinazione.mkpath(u"."_s);

    const QDir azienda(argomenti[1]);
    const auto copia = [&](const QString &nome) {
        destinazione.mkpath(QFileInfo(nome).path());
        return azienda.exists(nome) && QFile::copy(azienda.filePath(nome), destinazione.filePath(nome));
    };
    std::optional<Modello> modello;
    QString disegno;
    for (const QString &nome : getNomi(azienda)) {
        const QStringList parti = QFileInfo(nome).baseName().split(u'-');
        const QString file = disegni.filePath(parti[0] + ".svg"_L1);
        if (copia(nome))
            continue;
        if (!QFile::exists(file) || !COLORI.contains(parti.value(1)) || !MOTIVI.contains(parti.value(2))) {
            qWarning("%s isn't drawn: it is neither in the company's folder, nor named after a drawing and a colour",
                     qPrintable(nome));
            continue;
        }
        if (std::exchange(disegno, parti[0]) != parti[0])
            modello.emplace(file);
        salva(modello->fotografa(COLORI[parti[1]], MOTIVI[parti.value(2)]), destinazione.filePath(nome), 86);
    }

    // Last: the build takes the logo for the sign that all are there.
    if (copia(u"logo.jpg"_s))
        return 0;
    QImage logo(1200, 400, QImage::Format_RGB32);
    QPainter pittore(&logo);
    QSvgRenderer(disegni.filePath(u"logo.svg"_s)).render(&pittore);
    pittore.end();
    salva(logo, destinazione.filePath(u"logo.jpg"_s), 95);
}
