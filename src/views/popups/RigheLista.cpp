#include "views/popups/RigheLista.h"

#include "objects/catalogo/TabellaGenerica.h"

void RigheLista::setOggetti(const QVariantList &oggetti)
{
    m_oggetti = oggetti;
    filtra({});
}

void RigheLista::setMostra(Mostra mostra)
{
    beginResetModel();
    m_mostra = std::move(mostra);
    endResetModel();
}

void RigheLista::filtra(const QString &testo)
{
    beginResetModel();
    m_visibili.clear();
    for (int i = 0; i < m_oggetti.size(); ++i) {
        if (getTesto(m_oggetti.at(i)).contains(testo, Qt::CaseInsensitive))
            m_visibili += i;
    }
    endResetModel();
}

int RigheLista::rowCount(const QModelIndex &genitore) const
{
    return genitore.isValid() ? 0 : int(m_visibili.size());
}

QVariant RigheLista::data(const QModelIndex &indice, int ruolo) const
{
    return ruolo == Qt::DisplayRole ? mostraOggetto(m_oggetti.at(m_visibili.at(indice.row()))) : QVariant();
}

QString RigheLista::getTesto(const QVariant &oggetto)
{
    if (const auto voce = oggetto.value<std::shared_ptr<TabellaGenerica>>())
        return voce->toString();
    return oggetto.toString();
}
