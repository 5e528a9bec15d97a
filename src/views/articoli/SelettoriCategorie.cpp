#include "views/articoli/SelettoriCategorie.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Definizioni.h"
#include "common/preferenze/Preferenze.h"
#include "control/articoli/GestoreCategorie.h"
#include "objects/catalogo/CategoriaDescriptor.h"

void SelettoriCategorie::leggi()
{
    tenta([this] { m_selettori = GestoreCategorie::getCategorieDescriptors(); });
    for (const CategoriaDescriptor *selettore : std::as_const(m_selettori)) {
        connect(selettore, &CategoriaDescriptor::testoVisualizzatoChanged, this, &SelettoriCategorie::cambiati,
                Qt::UniqueConnection);
    }
    Q_EMIT cambiati();
}

QStringList SelettoriCategorie::getTesti() const
{
    QStringList testi;
    for (const CategoriaDescriptor *selettore : m_selettori)
        testi.append(selettore->getTestoVisualizzato());
    return testi;
}

QList<bool> SelettoriCategorie::getScelte() const
{
    QList<bool> scelte;
    for (const CategoriaDescriptor *selettore : m_selettori) {
        const std::optional<CategoriaVirtuale> virtuale = GestoreCategorie::getCategoriaVirtuale(selettore->livelloUno);
        const QString tutte =
            virtuale ? virtuale->titolo : GestoreCategorie::getDescrizioneCategoria1(selettore->livelloUno);
        scelte.append(selettore->getTestoVisualizzato() != tutte);
    }
    return scelte;
}

double SelettoriCategorie::getLarghezza(double barra, QSizeF pagina) const
{
    constexpr double PREDEFINITA = 200;
    // A button across a whole tablet would not look like one.
    if (getNumero() <= 2)
        return barra > 900 ? 360 : barra / std::max(1, getNumero());
    QString impostata = Preferenze::getPreferenzaString(Definizioni::CATEGORIE_LARGHEZZA);
    const bool isQuota = impostata.contains(u'%');
    const double numero = HelperNumber::parse(impostata.remove(u'%'));
    if (numero <= 0)
        return PREDEFINITA;
    return isQuota ? std::min(pagina.width(), pagina.height()) * numero / 100 : numero;
}

void SelettoriCategorie::apri(int indice, QObject *origine)
{
    CategoriaDescriptor *selettore = m_selettori.value(indice);
    if (!selettore)
        return;
    const QStringList voci = selettore->getLista();
    m_voci.setLista(voci);
    m_voci.setChanging([this, selettore, voci] {
        m_voci.close();
        // A download may have changed the categories meanwhile.
        if (const qsizetype indice = selettore->getLista().indexOf(voci.value(m_voci.getIndex())); indice >= 0)
            selettore->seleziona(uint(indice));
    });
    m_voci.open(origine, true);
}
