#include "views/rapporti/RigheSerie.h"

#include "themes/AppAssets.h"

#include <QColor>

using namespace Qt::StringLiterals;

namespace {
Chiave getIconaSerie(const QString &tipo)
{
    if (tipo == SoggettoRapporto::TIPO_AGENTE)
        return AppAssets::AGENTE;
    if (tipo == SoggettoRapporto::TIPO_CLIENTE)
        return AppAssets::CLIENTE;
    return tipo == SoggettoRapporto::TIPO_ORDINI ? AppAssets::ORDINI : AppAssets::PRODOTTO;
}
} // namespace

RigheSerie::RigheSerie()
    : RigheDi({
        {"titolo", [](const SoggettoRapporto &serie) { return serie.denominazione.trimmed(); }},
        {"sottotitolo", [](const SoggettoRapporto &serie) { return QString(serie.label + ": "_L1 + serie.importo); }},
        {"icona", [](const SoggettoRapporto &serie) { return getIconaSerie(serie.tipo).toString(); }},
        {"colore", [](const SoggettoRapporto &serie) { return QColor(serie.color); }},
        {"isVisibile", &SoggettoRapporto::isVisibile},
    })
{
    connect(this, &QAbstractItemModel::modelReset, this, &RigheSerie::daRidisegnare);
}

void RigheSerie::mostraNascondi(int riga)
{
    if (const std::shared_ptr<SoggettoRapporto> serie = getRiga(riga))
        setVisibili(riga, 1, !serie->isVisibile);
}

void RigheSerie::mostraNascondiTutte()
{
    if (rowCount() > 0)
        setVisibili(0, rowCount(), !isQualcunaVisibile());
}

void RigheSerie::setVisibili(int prima, int quante, bool isVisibile)
{
    for (const std::shared_ptr<SoggettoRapporto> &serie : getRighe().sliced(prima, quante))
        serie->isVisibile = isVisibile;
    rinfresca(prima, quante);
    Q_EMIT daRidisegnare();
}
