#include "views/articoli/PopupRenderersOrdinamento.h"

#include "common/testi/MCatalogo.h"
#include "control/articoli/ArticoliOrdinamento.h"
#include "views/articoli/renderers/RendererDescriptor.h"
#include "views/common/TentaGui.h"
#include "views/popups/PopupListaGenerico.h"

#include <QPointer>

using namespace Qt::StringLiterals;

PopupRenderersOrdinamento::PopupRenderersOrdinamento()
    : Popup(u"PopupRenderersOrdinamentoPage"_s), m_dimensioneTesto(RendererDescriptor::getDimensioneTesto())
{
    connect(this, &Popup::chiuso, this,
            [this] { tentaGui(this, [this] { RendererDescriptor::salvaDimensioneTesto(m_dimensioneTesto); }); });
}

QVariantList PopupRenderersOrdinamento::getLayout() const
{
    QVariantList voci;
    for (const RendererDescriptor &layout : RendererDescriptor::getRendererDescriptors()) {
        voci.append(QVariantMap{{u"testo"_s, M::m(layout.testo)},
                                {u"icona"_s, QString(layout.icona)},
                                {u"isScelto"_s, &layout == &RendererDescriptor::getTipoItemRenderer()}});
    }
    return voci;
}

QString PopupRenderersOrdinamento::getOrdinamento() const
{
    return ArticoliOrdinamento::getOrdinamentoAttuale();
}

void PopupRenderersOrdinamento::scegliLayout(int indice)
{
    const auto layout = RendererDescriptor::getRendererDescriptors();
    if (isChiuso() || indice < 0 || indice >= int(layout.size()))
        return;
    RendererDescriptor::setTipoRenderer(layout[indice]);
    close();
    Q_EMIT rendererModificato();
}

void PopupRenderersOrdinamento::scegliOrdinamento()
{
    auto lista = std::make_unique<PopupListaGenerico>();
    lista->setLista(ArticoliOrdinamento::getOrdinamentiPossibili());
    lista->setChangingFacile([popup = QPointer(this)](const QVariant &scelto) {
        ArticoliOrdinamento::setOrdinamento(scelto.toString());
        if (popup)
            Q_EMIT popup->ordinamentoChanged();
    });
    PopupListaGenerico::apri(std::move(lista), M::m(MCatalogo::ARTICOLI_ORDINAMENTO));
}
