#include "export/pdf/StampaVirtualePDF.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"

#include <QBuffer>
#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>
#include <QPdfWriter>

#include <map>

using namespace Qt::StringLiterals;

namespace {
constexpr int RISOLUZIONE_PDF = 1200;
constexpr double PUNTI_AL_MM = RISOLUZIONE_PDF / 25.4;

QRectF inPunti(const QRectF &area)
{
    return {area.topLeft() * PUNTI_AL_MM, area.size() * PUNTI_AL_MM};
}

uint getQualitaAccount()
{
    static DellAccount<std::optional<uint>> qualita;
    if (!qualita)
        qualita = Preferenze::getPreferenzaUInt(Definizioni::LOGO_QUALITA);
    return *qualita;
}
} // namespace

/// Paints pages, one after the other, on the writer.
class StampaVirtualePDF::Pittore
{
public:
    Pittore(QPdfWriter &scrittore, uint qualita) : m_scrittore(scrittore), m_pittore(&scrittore), m_qualita(qualita) { }

    void dipingi(const Pagina &pagina);
    bool concludi() { return m_pittore.isActive() && m_pittore.end(); }

private:
    /// A font with the widths of its letters: asking Qt for the width of a text costs as much as drawing it.
    struct Carattere
    {
        QFont font;
        QFontMetricsF misure;
        double altezzaMaiuscole;
        std::array<double, 256> larghezze = {};

        double getLarghezza(const QString &testo);
    };

    Carattere &scegli(const Segno &segno);
    void setColore(QRgb colore);
    void scrivi(const QString &testo, QPointF base, double larghezza, double massima);
    void dipingiTesto(const Segno &segno);
    void dipingiCella(const Segno &segno);
    void dipingiLinea(const QLineF &linea, QRgb colore, double spessore);
    void dipingiImmagine(const Segno &segno);
    void dipingiBarre(const Segno &segno);

    QPdfWriter &m_scrittore;
    QPainter m_pittore;
    uint m_qualita;
    bool m_isPrima = true;
    std::map<std::pair<double, bool>, Carattere> m_caratteri;
    Carattere *m_carattere = nullptr;
    QHash<qint64, QImage> m_ridotte; ///< the writer embeds the same QImage once
    std::vector<QRectF> m_inchiostro; ///< what is on this page so far
};

double StampaVirtualePDF::Pittore::Carattere::getLarghezza(const QString &testo)
{
    double somma = 0;
    for (const QChar lettera : testo) {
        if (lettera.unicode() >= larghezze.size())
            return misure.horizontalAdvance(testo);
        double &larghezza = larghezze[lettera.unicode()];
        if (larghezza == 0)
            larghezza = misure.horizontalAdvance(lettera);
        somma += larghezza;
    }
    return somma;
}

void StampaVirtualePDF::Pittore::dipingi(const Pagina &pagina)
{
    if (!std::exchange(m_isPrima, false))
        m_scrittore.newPage();
    m_inchiostro.clear();
    for (const Segno &segno : pagina) {
        switch (segno.tipo) {
        case Segno::Testo:
            dipingiTesto(segno);
            break;
        case Segno::Cella:
            dipingiCella(segno);
            break;
        case Segno::Linea:
            dipingiLinea({segno.area.topLeft() * PUNTI_AL_MM, segno.area.bottomRight() * PUNTI_AL_MM}, segno.colore,
                         segno.misura);
            break;
        case Segno::Immagine:
            dipingiImmagine(segno);
            break;
        case Segno::Barre:
            dipingiBarre(segno);
            break;
        }
    }
}

StampaVirtualePDF::Pittore::Carattere &StampaVirtualePDF::Pittore::scegli(const Segno &segno)
{
    const std::pair chiave(segno.misura, segno.isGrassetto);
    auto trovato = m_caratteri.find(chiave);
    if (trovato == m_caratteri.end()) {
        QFont font(getCarattere(segno.isGrassetto), &m_scrittore);
        font.setPointSizeF(std::clamp(segno.misura, 1.0, 500.0));
        const QFontMetricsF misure(font, &m_scrittore);
        trovato = m_caratteri.emplace(chiave, Carattere{font, misure, misure.capHeight()}).first;
    }
    if (std::exchange(m_carattere, &trovato->second) != &trovato->second)
        m_pittore.setFont(m_carattere->font);
    setColore(segno.colore);
    return *m_carattere;
}

void StampaVirtualePDF::Pittore::setColore(QRgb colore)
{
    if (m_pittore.pen().color() != QColor(colore))
        m_pittore.setPen(QColor(colore));
}

void StampaVirtualePDF::Pittore::scrivi(const QString &testo, QPointF base, double larghezza, double massima)
{
    // Narrower than this nobody could read it: the rest is left out, and the text says so.
    constexpr double MINIMO = 0.4;
    const double altezza = m_carattere->altezzaMaiuscole;
    m_inchiostro.emplace_back(base.x(), base.y() - altezza, std::min(larghezza, massima), altezza);
    if (larghezza <= massima)
        return m_pittore.drawText(base, testo);
    const double fattore = std::max(massima / larghezza, MINIMO);
    m_pittore.save();
    m_pittore.translate(base);
    m_pittore.scale(fattore, 1);
    m_pittore.drawText(
        QPointF(), fattore > MINIMO ? testo : m_carattere->misure.elidedText(testo, Qt::ElideRight, massima / MINIMO));
    m_pittore.restore();
}

void StampaVirtualePDF::Pittore::dipingiTesto(const Segno &segno)
{
    const QRectF area = inPunti(segno.area);
    const QString testo = QString(segno.testo).replace(u'\r', u' ').replace(u'\n', u' ');
    scrivi(testo, area.topLeft(), scegli(segno).getLarghezza(testo), std::max(area.width(), 1.0));
}

void StampaVirtualePDF::Pittore::dipingiCella(const Segno &segno)
{
    const QRectF area = inPunti(segno.area);
    const StileCella &stile = segno.stile;
    const auto isSotto = [&area](const QRectF &altro) {
        return altro.bottom() > area.top() && altro.top() < area.bottom() && altro.right() > area.left()
               && altro.left() < area.right();
    };
    // White on empty paper would only make the file larger and slower.
    if (stile.isRiempita && (segno.sfondo != 0xFFFFFF || std::ranges::any_of(m_inchiostro, isSotto)))
        m_pittore.fillRect(area, QColor(segno.sfondo));
    if (stile.isBordo) {
        m_pittore.setPen(QPen(Qt::black, 0.15 * PUNTI_AL_MM, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        m_pittore.drawRect(area);
    }
    if (segno.testo.isEmpty())
        return;

    Carattere &carattere = scegli(segno);
    // The share of the room left over that comes before the text
    const double quota = stile.allineamento == Allineamento::Destra   ? 1
                         : stile.allineamento == Allineamento::Centro ? 0.5
                                                                      : 0;
    const double rientro = stile.isBordo ? 0.7 * PUNTI_AL_MM : 0;
    const bool isStaccata = quota == 0 && stile.isContenuta && !stile.isBordo;
    const QRectF interno = area.adjusted(isStaccata ? PUNTI_AL_MM : rientro, 0, -rientro, 0);
    const double larghezza = carattere.getLarghezza(segno.testo);
    const double massima = stile.isContenuta ? std::max(interno.width(), 1.0) : larghezza;
    const double x = interno.left() + quota * (interno.width() - std::min(larghezza, massima));
    // The rule between two rows runs 1 mm above the lower one: without a frame the text keeps to the top, clear of it.
    const double sopra = stile.isBordo ? (area.height() - carattere.altezzaMaiuscole) / 2 : 0.05 * PUNTI_AL_MM;
    scrivi(segno.testo, {x, area.top() + sopra + carattere.altezzaMaiuscole}, larghezza, massima);
}

void StampaVirtualePDF::Pittore::dipingiLinea(const QLineF &linea, QRgb colore, double spessore)
{
    m_pittore.setPen(QPen(QColor(colore), spessore * PUNTI_AL_MM, Qt::SolidLine, Qt::FlatCap));
    m_pittore.drawLine(linea);
}

void StampaVirtualePDF::Pittore::dipingiImmagine(const Segno &segno)
{
    constexpr int LATO_PICCOLO = 512;
    QImage &ridotta = m_ridotte[segno.immagine.cacheKey()];
    if (ridotta.isNull()) {
        const double pixelAlMm = std::clamp(m_qualita, 12U, 100U) * 6 / 25.4;
        const QSize massime = (segno.area.size() * pixelAlMm).toSize().expandedTo({LATO_PICCOLO, LATO_PICCOLO});
        ridotta = segno.immagine.scaled(segno.immagine.size().boundedTo(massime), Qt::IgnoreAspectRatio,
                                        Qt::SmoothTransformation);
    }
    m_inchiostro.push_back(inPunti(segno.area));
    m_pittore.drawImage(m_inchiostro.back(), ridotta);
}

/// As shapes: a picture would be stored as JPEG, and its blurred bars would not scan.
void StampaVirtualePDF::Pittore::dipingiBarre(const Segno &segno)
{
    const QRectF area = inPunti(segno.area);
    QPainterPath forma;
    for (const QRectF &barra : segno.getBarre(area))
        forma.addRect(barra);
    m_pittore.fillPath(forma, Qt::black);
    m_inchiostro.push_back(area);
}

StampaVirtualePDF::StampaVirtualePDF() : StampaVirtualePDF(getQualitaAccount())
{ }

StampaVirtualePDF::StampaVirtualePDF(uint qualita) : StampaVirtuale(12), m_qualita(qualita)
{ }

void StampaVirtualePDF::prepara()
{
    QBuffer byte;
    byte.open(QIODevice::WriteOnly);
    QPdfWriter scrittore(&byte);
    scrittore.setCreator(u"Zelvo Catalog"_s);
    scrittore.setResolution(RISOLUZIONE_PDF);
    scrittore.setPageLayout({QPageSize(QPageSize::A4), QPageLayout::Portrait, {}});
    Pittore pittore(scrittore, m_qualita);
    for (const Pagina &pagina : getPagine())
        pittore.dipingi(pagina);
    if (!pittore.concludi())
        throw Errore(u"Impossibile creare il PDF"_s);
    m_byte = byte.data();
}

void StampaVirtualePDF::save(const QString &file)
{
    if (m_byte.isEmpty())
        prepara();
    HelperFile::scriviByteSuFile(file, std::exchange(m_byte, {}));
}
