#include "export/pdf/StampaVirtuale.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Sfondo.h"

#include <QFontMetricsF>
#include <QReadWriteLock>
#include <QScopeGuard>
#include <QTransform>

using namespace Qt::StringLiterals;

namespace {
QStringList getRigheCella(const QString &testo)
{
    return testo.split(testo.contains("\r\n"_L1) ? u"\r\n"_s : u"\n"_s);
}

/// Which the typeface itself may lack. All of Latin-1 is in it.
bool isOltreLatino(char32_t carattere)
{
    return carattere > 0xFF;
}

/// Joiners, accents and the like, which are nothing without the character before them.
bool isSeguito(char32_t carattere)
{
    const QChar::Category genere = QChar::category(carattere);
    return genere <= QChar::Mark_Enclosing || genere == QChar::Other_Format;
}

/// Leaves out what no font at hand can draw, such as most emoji, each with the blank before it.
QString getDisegnabile(const QString &testo, const QFont &carattere)
{
    const QFontMetricsF misure(carattere);
    QString disegnabile;
    bool isTolto = false; // the character before this one
    for (const char32_t lettera : testo.toStdU32String()) {
        const bool isDiSeguito = isSeguito(lettera) || (lettera == U' ' && disegnabile.isEmpty());
        isTolto = (isTolto && isDiSeguito) || (isOltreLatino(lettera) && !misure.inFontUcs4(lettera));
        if (!isTolto)
            disegnabile += QString::fromUcs4(&lettera, 1);
        else if (!isDiSeguito && disegnabile.endsWith(u' '))
            disegnabile.chop(1);
    }
    return disegnabile;
}
} // namespace

double StampaVirtuale::getMisura(QStringView chiave, double predefinita)
{
    constexpr double MASSIMA = 10'000;
    const double misura = Preferenze::getPreferenzaNumber(chiave, predefinita);
    return std::abs(misura) <= MASSIMA ? misura : predefinita;
}

QList<QRectF> StampaVirtuale::Segno::getBarre(const QRectF &sopra) const
{
    const QTransform stira(sopra.width(), 0, 0, sopra.height(), sopra.left(), sopra.top());
    QList<QRectF> stirate;
    for (const QRectF &barra : barre)
        stirate.append(stira.mapRect(barra));
    return stirate;
}

StampaVirtuale::StampaVirtuale(double corpo)
    : m_corpo(corpo), m_altezzaRigaNuova(getMisura(Definizioni::PDF_ALTEZZA_RIGA_NUOVA, 5))
{ }

void StampaVirtuale::addPage()
{
    m_pagine.emplace_back();
    beginFill(0xFFFFFF);
    textStyle(0x000000);
}

void StampaVirtuale::addText(const QString &testo, double x, double y, double larghezzaMassima)
{
    constexpr double MARGINE = 5;
    if (testo.isEmpty())
        return;
    const double larghezza = larghezzaMassima > 0 ? larghezzaMassima : LARGHEZZA - MARGINE - x;
    aggiungi({.tipo = Segno::Testo,
              .area = {x, y, larghezza, 0},
              .testo = testo,
              .misura = m_corpo,
              .isGrassetto = m_isGrassetto,
              .colore = m_colore});
}

void StampaVirtuale::addCell(double larghezza, double altezza, const QString &testo, const StileCella &stile)
{
    QRectF area(m_posizione, QSizeF(larghezza, altezza));
    const auto aggiungiRiga = [&](const QString &riga) {
        aggiungi({Segno::Cella, area, riga, m_corpo, m_isGrassetto, stile, m_colore, m_sfondo});
        area.translate(0, m_altezzaRigaNuova);
    };
    if (testo.contains(u'\n'))
        std::ranges::for_each(getRigheCella(testo), aggiungiRiga);
    else
        aggiungiRiga(testo);
    m_posizione.rx() += larghezza;
}

void StampaVirtuale::addLine(QRgb colore, double spessore, double x1, double y1, double x2, double y2)
{
    aggiungi({.tipo = Segno::Linea, .area = {QPointF(x1, y1), QPointF(x2, y2)}, .misura = spessore, .colore = colore});
}

void StampaVirtuale::addImage(const QImage &immagine, double x, double y, double larghezza, double altezza)
{
    if (!immagine.isNull() && larghezza > 0 && altezza > 0)
        aggiungi(
            {.tipo = Segno::Immagine, .area = {x, y - getOffsetRigaY(), larghezza, altezza}, .immagine = immagine});
}

void StampaVirtuale::addImageProporzionata(const QImage &immagine, double x, double y, double larghezza, double altezza)
{
    const QSizeF misure = QSizeF(immagine.size()).scaled(larghezza, altezza, Qt::KeepAspectRatio);
    addImage(immagine, x + (larghezza - misure.width()) / 2, y + (altezza - misure.height()) / 2, misure.width(),
             misure.height());
}

void StampaVirtuale::addBarre(const QList<QRectF> &barre, double x, double y, double larghezza, double altezza)
{
    if (!barre.isEmpty())
        aggiungi({.tipo = Segno::Barre, .area = {x, y - getOffsetRigaY(), larghezza, altezza}, .barre = barre});
}

double StampaVirtuale::getDiscesa(const QString &testo) const
{
    return double(getRigheCella(testo).size() - 1) * m_altezzaRigaNuova;
}

void StampaVirtuale::preparaInSfondo(const std::shared_ptr<StampaVirtuale> &stampa, const std::function<void()> &pronta)
{
    // Its fonts go with the application, and Qt waits for other threads only after that. So closing waits for the pages
    // that are being made, and no others are begun.
    static QReadWriteLock caratteri(QReadWriteLock::Recursive);
    [[maybe_unused]] static const auto chiusura =
        QObject::connect(qApp, &QCoreApplication::aboutToQuit, [] { caratteri.lockForWrite(); });
    const auto lavoro = [stampa] {
        if (!caratteri.tryLockForRead())
            return false;
        const auto finito = qScopeGuard([] { caratteri.unlock(); });
        try {
            stampa->prepara();
            return true;
        } catch (const std::exception &) {
            return false; // save tries again, and tells why not
        }
    };
    Sfondo::esegui(lavoro, [pronta](bool) { pronta(); });
}

QFont StampaVirtuale::getCarattere(bool isGrassetto)
{
    QFont carattere(u"Lato"_s);
    carattere.setBold(isGrassetto);
    // Ligatures would cost a search or a copy their "ti" and "tt"; without kerning a text is as wide as its letters.
    carattere.setStyleStrategy(QFont::PreferNoShaping);
    carattere.setKerning(false);
    carattere.setHintingPreference(QFont::PreferNoHinting);
    return carattere;
}

void StampaVirtuale::aggiungi(Segno segno)
{
    if (m_pagine.isEmpty())
        throw Errore(u"StampaVirtuale: addPage"_s);
    if (std::ranges::any_of(std::as_const(segno.testo), [](QChar c) { return isOltreLatino(c.unicode()); }))
        segno.testo = getDisegnabile(segno.testo, getCarattere(segno.isGrassetto));
    m_pagine.last().append(std::move(segno));
}
