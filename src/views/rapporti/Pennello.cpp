#include "views/rapporti/Pennello.h"

#include <cmath>
#include <limits>
#include <vector>

namespace {
/// A straight piece of a line, in pixels.
struct Pezzo
{
    Pezzo(QPointF da, QPointF a) : x(float(da.x())), y(float(da.y())), dx(float(a.x()) - x), dy(float(a.y()) - y)
    {
        const float quadrato = dx * dx + dy * dy;
        inverso = quadrato > 0 ? 1 / quadrato : 0;
    }

    float getDistanzaQuadrata(float px, float py) const
    {
        px -= x;
        py -= y;
        const float lungo = std::min(std::max((px * dx + py * dy) * inverso, 0.F), 1.F);
        px -= lungo * dx;
        py -= lungo * dy;
        return px * px + py * py;
    }
    /// Its height at a place; that of its nearer end beside it.
    float getY(float px) const { return px <= x ? y : px >= x + dx ? y + dy : y + (px - x) / dx * dy; }

    float x, y, dx, dy;
    float inverso; ///< of its squared length
};

/// So many 256ths of the colour over the ground.
QRgb mescola(QRgb fondo, QRgb colore, uint parti)
{
    const auto canali = [&](uint maschera) {
        return (((colore & maschera) * parti + (fondo & maschera) * (256 - parti)) >> 8) & maschera;
    };
    return 0xFF000000 | canali(0xFF00FF) | canali(0x00FF00);
}
} // namespace

Pennello::Pennello(QImage &tela, bool isSfumato) : m_tela(tela), m_isSfumato(isSfumato)
{
    Q_ASSERT(tela.format() == QImage::Format_RGB32);
}

void Pennello::traccia(const QPolygonF &linea, double spessore, QRgb colore) const
{
    const double scala = m_tela.devicePixelRatio();
    std::vector<Pezzo> pezzi;
    pezzi.reserve(linea.size());
    for (qsizetype i = 1; i < linea.size(); ++i)
        pezzi.emplace_back(linea.at(i - 1) * scala, linea.at(i) * scala);
    if (pezzi.empty())
        return;

    // A pixel takes colour up to this distance of its middle from the line, and all of it one pixel nearer.
    const auto portata = float(spessore * scala / 2 + 0.5);
    const auto entro = [](float posto, float fine) { return int(posto > 0 ? std::min(posto, fine) : 0); };
    const auto larghezza = float(m_tela.width());
    const auto altezza = float(m_tela.height());
    auto *const pixel = reinterpret_cast<QRgb *>(m_tela.bits());
    const qsizetype passo = m_tela.bytesPerLine() / qsizetype(sizeof(QRgb));

    // The pieces within reach of the column
    auto primo = pezzi.cbegin();
    auto oltre = primo + 1;
    const int fine = entro(pezzi.back().x + pezzi.back().dx + portata + 1, larghezza);
    for (int colonna = entro(primo->x - portata, larghezza); colonna < fine; ++colonna) {
        const float x = float(colonna) + 0.5F;
        while (oltre != pezzi.cend() && oltre->x < x + portata)
            ++oltre;
        while (primo + 1 != oltre && primo[1].x < x - portata)
            ++primo;
        float alto = oltre[-1].getY(x + portata);
        float basso = alto;
        for (auto pezzo = primo; pezzo != oltre; ++pezzo) {
            const float y = pezzo->getY(x - portata);
            alto = std::min(alto, y);
            basso = std::max(basso, y);
        }

        const int ultima = entro(basso + portata + 0.5F, altezza);
        for (int riga = entro(alto - portata + 0.5F, altezza); riga < ultima; ++riga) {
            float quadrato = std::numeric_limits<float>::max();
            for (auto pezzo = primo; pezzo != oltre; ++pezzo)
                quadrato = std::min(quadrato, pezzo->getDistanzaQuadrata(x, float(riga) + 0.5F));
            const float coperto = std::min(std::max(portata - std::sqrt(quadrato), 0.F), 1.F);
            QRgb &punto = pixel[riga * passo + colonna];
            punto = mescola(punto, colore, m_isSfumato ? uint(coperto * 256) : coperto < 0.5F ? 0 : 256);
        }
    }
}
