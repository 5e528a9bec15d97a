#include "objects/catalogo/CategoriaDescriptor.h"

#include "common/eccezioni/Tenta.h"
#include "control/articoli/GestoreCategorie.h"

#include <QVariant>

void CategoriaDescriptor::seleziona(uint indice)
{
    if (indice >= uint(getLista().size()))
        return;
    const QString scelta = m_lista[indice];
    m_testoVisualizzato = scelta;
    Q_EMIT testoVisualizzatoChanged();
    GestoreCategorie::selezionaCategoriaUno(scelta, livelloUno);
}

void CategoriaDescriptor::setTesto(const QString &testo)
{
    m_testoVisualizzato = testo;
    Q_EMIT testoVisualizzatoChanged();
    if (isMostrato())
        QMetaObject::invokeMethod(m_renderer, "setLabel", Q_ARG(QVariant, testo));
}

const QStringList &CategoriaDescriptor::getLista() const
{
    if (const std::function<QStringList()> leggi = std::exchange(m_leggiLista, {}))
        tenta([&] { m_lista = leggi(); });
    return m_lista;
}

void CategoriaDescriptor::setLista(const QStringList &lista)
{
    setListaDifferita([lista] { return lista; });
}

void CategoriaDescriptor::setListaDifferita(const std::function<QStringList()> &leggi)
{
    m_lista.clear();
    m_leggiLista = leggi;
    Q_EMIT listaChanged();
    if (isMostrato())
        QMetaObject::invokeMethod(m_renderer, "setLista", Q_ARG(QVariant, getLista()));
}

bool CategoriaDescriptor::isMostrato() const
{
    return m_renderer
           && (m_renderer->property("alwaysVisible").isValid()
               || m_renderer->property("itemIndex").toInt() == livelloUno - 1);
}
