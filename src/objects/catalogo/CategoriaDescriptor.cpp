#include "objects/catalogo/CategoriaDescriptor.h"

#include "control/articoli/GestoreCategorie.h"

void CategoriaDescriptor::seleziona(uint indice)
{
    if (indice >= uint(m_lista.size()))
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

void CategoriaDescriptor::setLista(const QStringList &lista)
{
    m_lista = lista;
    Q_EMIT listaChanged();
    if (isMostrato())
        QMetaObject::invokeMethod(m_renderer, "setLista", Q_ARG(QVariant, lista));
}

bool CategoriaDescriptor::isMostrato() const
{
    return m_renderer
           && (m_renderer->property("alwaysVisible").isValid()
               || m_renderer->property("itemIndex").toInt() == livelloUno - 1);
}
