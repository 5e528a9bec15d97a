#include "Modello.h"

#include <QColor>
#include <QFile>
#include <QPainter>
#include <QSvgRenderer>

#include <pugixml.hpp>

#include <cmath>
#include <numeric>
#include <sstream>

using namespace Qt::StringLiterals;

namespace {
constexpr int LATO = Modello::LATO;
constexpr int PUNTI = LATO * LATO;
using Piano = std::vector<float>;

/// What a class gives a piece that does not say otherwise.
constexpr std::pair<const char *, const char *> STILI[] = {
    {"piega", R"(fill="none" stroke="#000" stroke-opacity=".3" stroke-width="4")"},
    {"luce", R"(fill="none" stroke="#fff" stroke-opacity=".2" stroke-width="8")"},
    {"ombra", R"(fill-opacity=".55")"},
    {"cucitura", R"(fill="none" stroke="#000" stroke-opacity=".3" stroke-width=".8" stroke-dasharray="2.5 2.5")"},
    {"coste", R"(fill="none" stroke="#000" stroke-opacity=".14" stroke-dasharray="1.2 2.4" stroke-linecap="butt")"},
    {"larghe", R"(stroke-dasharray="3 5")"},
};

QImage disegna(const pugi::xml_node &pezzo, const QStringList &classi, bool isSpecchiato)
{
    std::ostringstream svg;
    svg << R"(<svg viewBox="0 0 400 400"><g stroke-linecap="round" stroke-linejoin="round">)";
    std::string chiusura = "</g></svg>";
    for (const auto &[classe, stile] : STILI) {
        if (classi.contains(QLatin1StringView(classe))) {
            svg << "<g " << stile << '>';
            chiusura.insert(0, "</g>");
        }
    }
    pezzo.print(svg);
    svg << chiusura;

    QImage immagine(LATO, LATO, QImage::Format_ARGB32_Premultiplied);
    immagine.fill(Qt::transparent);
    QPainter pittore(&immagine);
    QSvgRenderer(QByteArray::fromStdString(svg.str())).render(&pittore);
    pittore.end();
    return immagine.mirrored(isSpecchiato, false);
}

const QRgb *getPixel(const QImage &immagine)
{
    return reinterpret_cast<const QRgb *>(immagine.constBits());
}

Piano getCopertura(const QImage &immagine)
{
    Piano piano(PUNTI);
    std::transform(getPixel(immagine), getPixel(immagine) + PUNTI, piano.begin(),
                   [](QRgb pixel) { return float(qAlpha(pixel)) / 255; });
    return piano;
}

/// Running means, down and across, twice: near enough to a bell curve.
Piano sfoca(Piano piano, int raggio)
{
    Piano girato(PUNTI);
    const float peso = 1 / float(2 * raggio + 1);
    for (int passata = 0; passata < 4; ++passata) {
        for (int y = 0; y < LATO; ++y) {
            const float *riga = &piano[y * LATO];
            float somma = std::accumulate(riga, riga + raggio, 0.0F);
            for (int x = 0; x < LATO; ++x) {
                somma += (x + raggio < LATO ? riga[x + raggio] : 0) - (x > raggio ? riga[x - raggio - 1] : 0);
                girato[x * LATO + y] = somma * peso;
            }
        }
        piano.swap(girato);
    }
    return piano;
}

/// Half the mean width of a shape: its area over the length of its outline.
float getSpessore(const Piano &copertura)
{
    float area = 0;
    float contorno = 1;
    for (int i = LATO; i < PUNTI; ++i) {
        area += copertura[i];
        contorno += std::abs(copertura[i] - copertura[i - 1]) + std::abs(copertura[i] - copertura[i - LATO]);
    }
    return area / contorno;
}

std::array<float, 3> getCanali(const QColor &colore)
{
    return {colore.redF(), colore.greenF(), colore.blueF()};
}

/// The weave of the cloth: a little noise, the same in every build.
float getGrana(int punto)
{
    quint32 rumore = quint32(punto) * 2654435761U;
    rumore = (rumore ^ (rumore >> 15)) * 2246822519U;
    return 0.975F + 0.05F * float(rumore >> 24) / 255;
}
} // namespace

void Modello::Punto::copri(float quanto)
{
    for (float &canale : fisso)
        canale *= 1 - quanto;
    tinta *= 1 - quanto;
    stoffa *= 1 - quanto;
    opacita += quanto * (1 - opacita);
}

Modello::Modello(const QString &disegno) : m_punti(PUNTI), m_altezza(PUNTI)
{
    pugi::xml_document documento;
    if (!documento.load_file(QFile::encodeName(disegno).constData()))
        qFatal("No drawing %s", qPrintable(disegno));
    for (const pugi::xml_node &pezzo : documento.document_element().children()) {
        aggiungi(pezzo, false);
        if (QByteArray(pezzo.attribute("class").value()).contains("doppio"))
            aggiungi(pezzo, true);
    }

    std::transform(m_punti.begin(), m_punti.end(), m_altezza.begin(), [](const Punto &punto) { return punto.corpo; });
    m_altezza = sfoca(m_altezza, 22);
    constexpr int CADUTA = 14 * LATO + 6; // the light stands above, a little to the left
    for (int i = CADUTA; i < PUNTI; ++i)
        m_punti[i].opacita += 0.24F * m_altezza[i - CADUTA] * (1 - m_punti[i].opacita);
}

void Modello::aggiungi(const pugi::xml_node &pezzo, bool isSpecchiato)
{
    const QStringList classi = QString::fromLatin1(pezzo.attribute("class").value()).split(u' ');
    const QImage immagine = disegna(pezzo, classi, isSpecchiato);
    const QString &genere = classi.first();
    if (genere == "stoffa"_L1 || genere == "tinta"_L1 || genere == "rilievo"_L1)
        aggiungiCorpo(immagine, classi);
    else if (genere == "piega"_L1 || genere == "luce"_L1 || genere == "ombra"_L1)
        aggiungiSfumatura(immagine, genere == "luce"_L1 ? 1 : 0, genere != "ombra"_L1);
    else
        aggiungiSegno(immagine, genere != "segno"_L1);
}

void Modello::aggiungiCorpo(const QImage &pezzo, const QStringList &classi)
{
    const Piano copertura = getCopertura(pezzo);
    const float gonfiore = classi.contains("gonfia"_L1) ? 0.7F : 0.36F;
    const int raggio = std::clamp(int(getSpessore(copertura) * gonfiore), 1, 70);
    const Piano altezza = sfoca(copertura, raggio);
    const Piano ombra = sfoca(copertura, std::min(raggio + 1, 4));
    const float esposizione = classi.contains("scura"_L1) ? 0.62F : 1;
    const float lucentezza = classi.contains("lucida"_L1) ? 0.3F : 0.11F;
    const bool isStoffa = classi.first() == "stoffa"_L1;
    const bool isTinta = classi.first() == "tinta"_L1;

    for (int i = 2 * LATO; i < PUNTI - LATO; ++i) {
        Punto &punto = m_punti[i];
        punto.copri(0.3F * ombra[i - 2 * LATO] * (0.35F + 0.65F * punto.corpo));
        const float quanto = copertura[i];
        if (quanto == 0)
            continue;
        const float versoLuce =
            float(raggio) * (0.6F * (altezza[i + 1] - altezza[i - 1]) + 0.8F * (altezza[i + LATO] - altezza[i - LATO]));
        const float dallAlto = 1.06F - 0.1F * float(i / LATO) / LATO - 0.05F * float(i % LATO) / LATO;
        const float luce = esposizione * dallAlto * (0.72F + 0.3F * altezza[i] + 0.13F * versoLuce);
        const float riflesso = esposizione * lucentezza * std::max(versoLuce, 0.0F) * altezza[i];

        punto.copri(quanto);
        const std::array<float, 3> proprio = getCanali(QColor(getPixel(pezzo)[i]));
        for (int canale = 0; canale < 3; ++canale)
            punto.fisso[canale] += proprio[canale] * luce + quanto * riflesso;
        punto.stoffa += isStoffa ? quanto * luce * getGrana(i) : 0;
        punto.tinta += isTinta ? quanto * luce * getGrana(i) : 0;
        punto.corpo += quanto * (1 - punto.corpo);
    }
}

void Modello::aggiungiSegno(const QImage &pezzo, bool isSoloSuiCorpi)
{
    for (int i = 0; i < PUNTI; ++i) {
        const QRgb pixel = getPixel(pezzo)[i];
        if (qAlpha(pixel) == 0)
            continue;
        Punto &punto = m_punti[i];
        const float presa = isSoloSuiCorpi ? punto.corpo : 1;
        punto.copri(presa * float(qAlpha(pixel)) / 255);
        const std::array<float, 3> proprio = getCanali(QColor(pixel));
        for (int canale = 0; canale < 3; ++canale)
            punto.fisso[canale] += presa * proprio[canale];
    }
}

void Modello::aggiungiSfumatura(const QImage &pezzo, float chiarezza, bool isSoloSuiCorpi)
{
    const Piano sfumatura = sfoca(getCopertura(pezzo), isSoloSuiCorpi && chiarezza == 0 ? 6 : 10);
    for (int i = 0; i < PUNTI; ++i) {
        Punto &punto = m_punti[i];
        const float quanto = sfumatura[i] * (isSoloSuiCorpi ? punto.corpo : 1);
        punto.copri(quanto);
        for (float &canale : punto.fisso)
            canale += quanto * chiarezza;
    }
}

QImage Modello::fotografa(const QColor &colore, const Motivo &motivo) const
{
    const bool isChiaro = colore.lightnessF() > 0.72F;
    const std::array<float, 3> primo = getCanali(colore);
    const std::array<float, 3> secondo = getCanali(isChiaro ? QColor(0x2c, 0x45, 0x6e) : QColor(0xf6, 0xf2, 0xe9));
    // The ground takes a breath of the article's colour; a pale article gets a darker one to stand out from.
    const std::array<float, 3> fondo = getCanali(QColor::fromHslF(
        std::max(colore.hslHueF(), 0.0F), std::min(colore.hslSaturationF(), 0.26F), isChiaro ? 0.85F : 0.91F));

    QImage foto(LATO, LATO, QImage::Format_RGB32);
    auto *pixel = reinterpret_cast<QRgb *>(foto.bits());
    for (int i = 0; i < PUNTI; ++i) {
        const Punto &punto = m_punti[i];
        const float x = float(i % LATO) - LATO / 2;
        const float y = float(i / LATO) - LATO / 2;
        const float alone = 0.75F * std::max(0.0F, 1 - (x * x + (y + 50) * (y + 50)) / (0.42F * PUNTI));
        const float disegno =
            punto.stoffa > 0.001F ? motivo(x * (1.12F - 0.12F * m_altezza[i]), y - 14 * m_altezza[i]) : 0;
        const auto canale = [&](int c) {
            const float valore = punto.fisso[c] + punto.tinta * primo[c]
                                 + punto.stoffa * std::lerp(primo[c], secondo[c], disegno)
                                 + (1 - punto.opacita) * std::lerp(fondo[c], 1.0F, alone);
            return std::clamp(int(valore * 255), 0, 255);
        };
        pixel[i] = qRgb(canale(0), canale(1), canale(2));
    }
    return foto;
}
