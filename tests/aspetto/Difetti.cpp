#include "Difetti.h"

#include "Sorgenti.h"
#include "common/file/HelperXML.h"
#include "views/PagineProva.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QRegularExpression>
#include <QSet>

using namespace Qt::StringLiterals;

namespace {
constexpr double TOLLERANZA = 3; // accents reach into the line above

struct Scritta
{
    const QQuickItem *voce;
    QString testo;
    QRectF intera;
    QRectF inVista; ///< what its surroundings leave of it
};

/// The application's own texts, in small letters.
const QSet<QString> &getPropri(const QString &lingua)
{
    static QSet<QString> propri;
    if (propri.isEmpty()) {
        for (const QString &nome : {u"m"_s, u"mcatalogo"_s}) {
            const DocumentoXML file =
                HelperXML::getXMLdaFileSincrono(nelleSorgenti(u"lang/%1.%2.xml"_s.arg(nome, lingua)));
            for (const ElementoXML &testo : file->document_element().children())
                propri += HelperXML::getTesto(testo).toLower();
        }
    }
    return propri;
}

double misura(const QQuickItem &voce, const char *nome)
{
    return voce.property(nome).toDouble();
}

/// Where the letters of a text are, not its item.
QRectF getArea(const QQuickItem &voce)
{
    const QRectF posto = QRectF(0, 0, voce.width(), voce.height())
                             .adjusted(misura(voce, "leftPadding"), misura(voce, "topPadding"),
                                       -misura(voce, "rightPadding"), -misura(voce, "bottomPadding"));
    QRectF area(posto.topLeft(), QSizeF(misura(voce, "contentWidth"), misura(voce, "contentHeight")));
    const int orizzontale = voce.property("effectiveHorizontalAlignment").toInt();
    const int verticale = voce.property("verticalAlignment").toInt();
    if (orizzontale & Qt::AlignHCenter)
        area.moveCenter({posto.center().x(), area.center().y()});
    else if (orizzontale & Qt::AlignRight)
        area.moveRight(posto.right());
    if (verticale & Qt::AlignVCenter)
        area.moveCenter({area.center().x(), posto.center().y()});
    else if (verticale & Qt::AlignBottom)
        area.moveBottom(posto.bottom());
    return area;
}

/// What can be scrolled into sight is not cut.
bool isScorrevole(const QQuickItem *voce, const char *contenuto, double (QQuickItem::*lato)() const)
{
    while (voce && !(voce->inherits("QQuickFlickable") && misura(*voce, contenuto) > (voce->*lato)()))
        voce = voce->parentItem();
    return voce;
}

/// The texts in sight, the lowest first.
QList<Scritta> getScritte(const QQuickWindow &finestra, QStringList &difetti)
{
    QList<Scritta> scritte;
    for (const QQuickItem *voce : PagineProva::getVisibili(finestra.contentItem())) {
        const bool isCampo = voce->inherits("QQuickTextInput") || voce->inherits("QQuickTextEdit");
        const QString testo = voce->property("text").toString();
        if ((!isCampo && !voce->inherits("QQuickText")) || testo.trimmed().isEmpty())
            continue;
        QRectF area = voce->mapRectToScene(getArea(*voce));
        if (isCampo)
            area &= voce->mapRectToScene(voce->boundingRect());
        QRectF inVista = area;
        for (const QQuickItem *sopra = voce; sopra; sopra = sopra->parentItem()) {
            if (sopra->clip() || !sopra->parentItem())
                inVista &= sopra->mapRectToScene({0, 0, sopra->width(), sopra->height()});
        }
        if (inVista.isEmpty())
            continue;
        const bool isStretta =
            inVista.width() < area.width() - TOLLERANZA && !isScorrevole(voce, "contentWidth", &QQuickItem::width);
        const bool isBassa =
            inVista.height() < area.height() - TOLLERANZA && !isScorrevole(voce, "contentHeight", &QQuickItem::height);
        if (!isCampo && (isStretta || isBassa))
            difetti += u"cut at an edge: "_s + testo;
        scritte.append({voce, testo, area, inVista});
    }
    return scritte;
}

/// The outermost item around one text that is not around the other.
QQuickItem *getRamo(const QQuickItem *uno, const QQuickItem *altro)
{
    while (uno->parentItem() && !uno->parentItem()->isAncestorOf(altro))
        uno = uno->parentItem();
    return const_cast<QQuickItem *>(uno);
}

/// Something filled that is drawn with the upper text, and hides the lower one.
bool isCoperta(const Scritta &una, const Scritta &altra, const QRectF &comune)
{
    QQuickItem *sotto = getRamo(una.voce, altra.voce);
    QQuickItem *sopra = getRamo(altra.voce, una.voce);
    if (sotto->z() > sopra->z())
        std::swap(sotto, sopra);
    return std::ranges::any_of(PagineProva::getVisibili(sopra), [&comune](const QQuickItem *voce) {
        const bool isPiena = voce->inherits("QQuickRectangle")
                                 ? voce->property("color").value<QColor>().alphaF() > 0.9
                                 : voce->inherits("FiguraTesa") && !voce->property("figura").toString().isEmpty()
                                       && voce->property("tinta").value<QColor>().alpha() > 0;
        return isPiena && voce->mapRectToScene(voce->boundingRect()).contains(comune.center());
    });
}
} // namespace

QStringList Difetti::trova(const QQuickWindow &finestra, const QString &lingua)
{
    static const QRegularExpression chiave(uR"(\b[A-Z]{2,}(_[A-Z0-9]+)+\b)"_s);
    static const QRegularExpression importo(uR"(\d[.,]\d\d\b)"_s);
    QStringList difetti;
    const QList<Scritta> scritte = getScritte(finestra, difetti);
    for (qsizetype i = 0; i < scritte.size(); ++i) {
        const Scritta &scritta = scritte[i];
        const QQuickItem &voce = *scritta.voce;
        if (scritta.testo.contains(chiave))
            difetti += u"a key in place of a text: "_s + scritta.testo;
        const bool isTroncata = voce.inherits("QQuickText")
                                    ? voce.property("truncated").toBool()
                                    : voce.inherits("QQuickTextInput") && !voce.hasActiveFocus()
                                          && misura(voce, "contentWidth") > voce.width() - misura(voce, "leftPadding")
                                                                                - misura(voce, "rightPadding") + 1;
        if (isTroncata && (getPropri(lingua).contains(scritta.testo.toLower()) || scritta.testo.contains(importo)))
            difetti += u"cut off: "_s + scritta.testo;
        for (qsizetype j = 0; j < i; ++j) {
            const QRectF comune = scritte[j].inVista & scritta.inVista;
            if (comune.width() > TOLLERANZA && comune.height() > TOLLERANZA && !isCoperta(scritte[j], scritta, comune))
                difetti += u"\"%1\" lies over \"%2\""_s.arg(scritta.testo, scritte[j].testo);
        }
    }
    return difetti;
}
