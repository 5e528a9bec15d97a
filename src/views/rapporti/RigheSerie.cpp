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

void RigheSerie::setSerie(const QList<std::shared_ptr<SoggettoRapporto>> &serie)
{
    beginResetModel();
    m_serie = serie;
    endResetModel();
    Q_EMIT daRidisegnare();
}

bool RigheSerie::isQualcunaVisibile() const
{
    return std::ranges::any_of(m_serie, &SoggettoRapporto::isVisibile);
}

void RigheSerie::mostraNascondi(int riga)
{
    if (const std::shared_ptr<SoggettoRapporto> serie = m_serie.value(riga))
        setVisibili(riga, riga, !serie->isVisibile);
}

void RigheSerie::mostraNascondiTutte()
{
    if (!m_serie.isEmpty())
        setVisibili(0, getNumeroRighe() - 1, !isQualcunaVisibile());
}

void RigheSerie::setVisibili(int prima, int ultima, bool isVisibile)
{
    for (int riga = prima; riga <= ultima; ++riga)
        m_serie.at(riga)->isVisibile = isVisibile;
    Q_EMIT dataChanged(index(prima), index(ultima), {Visibile});
    Q_EMIT daRidisegnare();
}

QHash<int, QByteArray> RigheSerie::roleNames() const
{
    return {{Nome, "titolo"},
            {Informazioni, "sottotitolo"},
            {Icona, "icona"},
            {Colore, "colore"},
            {Visibile, "isVisibile"}};
}

QVariant RigheSerie::getDato(int riga, int ruolo) const
{
    const SoggettoRapporto &serie = *m_serie.at(riga);
    switch (ruolo) {
    case Nome:
        return serie.denominazione.trimmed();
    case Informazioni:
        return QString(serie.label + ": "_L1 + serie.importo);
    case Icona:
        return getIconaSerie(serie.tipo).toString();
    case Colore:
        return QColor(serie.color);
    default:
        return serie.isVisibile;
    }
}
