// Draws the pictures of the application when it is built: the icons, those of the controls, and the drawings.
//   disegna_atlante ASSETS THEME DRAWINGS ICON-TYPEFACE ITS-STYLE-SHEET

#include "Atlante.h"
#include "FigureTema.h"
#include "Glifi.h"
#include "themes/Icone.h"

#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QSvgRenderer>

#include <memory>

using namespace Qt::StringLiterals;

namespace {
constexpr int LATO_ICONA = 64;

std::shared_ptr<QSvgRenderer> leggiDisegno(const QString &file)
{
    auto disegno = std::make_shared<QSvgRenderer>(file);
    if (!disegno->isValid())
        qFatal("Can't read the drawing %s", qPrintable(file));
    return disegno;
}

Atlante::Figura getIcona(const QString &nome, const QString &fonte, const QString &disegni, const Glifi &glifi)
{
    if (fonte.endsWith(u".svg"_s)) {
        const auto disegno = leggiDisegno(disegni + u'/' + fonte);
        return {nome, disegno->defaultSize(), [disegno](QPainter &p) {
                    disegno->render(&p, QRectF({0, 0}, QSizeF(disegno->defaultSize())));
                }};
    }
    const QString colore = fonte.section(u'#', 1);
    return {nome, {LATO_ICONA, LATO_ICONA}, [=, &glifi](QPainter &p) {
                p.fillPath(glifi.traccia(fonte.section(u'#', 0, 0), LATO_ICONA),
                           colore.isEmpty() ? QColor(Qt::white) : QColor(u'#' + colore));
            }};
}

/// A drawing as a picture of its own, large enough to be sharp on every screen. The splash screen's are small there,
/// and the start waits for them.
void scriviDisegno(const QString &fonte, const QString &file, int lato)
{
    const auto disegno = leggiDisegno(fonte);
    QImage immagine(disegno->defaultSize().scaled(lato, lato, Qt::KeepAspectRatio),
                    QImage::Format_ARGB32_Premultiplied);
    immagine.fill(Qt::transparent);
    QPainter pennello(&immagine);
    disegno->render(&pennello);
    if (!immagine.save(file, nullptr, file.endsWith(u".jpg") ? 90 : -1))
        qFatal("Can't write %s", qPrintable(file));
}
} // namespace

int main(int argc, char **argv)
{
    const QGuiApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    if (argomenti.size() != 6)
        qFatal("disegna_atlante ASSETS THEME DRAWINGS ICON-TYPEFACE ITS-STYLE-SHEET");
    const QString &uscita = argomenti.at(1);
    const QString &disegni = argomenti.at(3);
    const Glifi glifi(argomenti.at(4), argomenti.at(5));

    Atlante icone;
#define AGGIUNGI(costante, nome, fonte)                                                                                \
    icone.aggiungi(getIcona(QStringLiteral(nome), QStringLiteral(fonte), disegni, glifi));
    ICONE(AGGIUNGI)
#undef AGGIUNGI
    Atlante tema;
    disegnaFigureTema(tema, glifi);
    for (int scala : {1, 2, 3}) {
        icone.scrivi(u"%1/icons/%2x"_s.arg(uscita).arg(scala), scala);
        tema.scrivi(u"%1/%2x"_s.arg(argomenti.at(2)).arg(scala), scala);
    }
    for (const QString &nome :
         {u"immaginecatalogo.jpg"_s, u"immagineordini.jpg"_s, u"logo.png"_s, u"title.png"_s, u"velmora.png"_s})
        scriviDisegno(disegni + u'/' + nome.section(u'.', 0, 0) + u".svg"_s, uscita + u'/' + nome,
                      nome.endsWith(u".png") ? 512 : 1024);
    QDir(uscita).mkpath(u"logo"_s);
    scriviDisegno(disegni + u"/logo.svg"_s, uscita + u"/logo/logo128.png"_s, 128);
    return 0;
}
