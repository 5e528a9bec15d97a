#include "views/articoli/SelettoriCategorie.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/GestoreCategorie.h"
#include "objects/catalogo/CategoriaDescriptor.h"

namespace {
/// What stands for no single category is stored between brackets, which say nothing to the user.
QString senzaParentesi(const QString &voce)
{
    return voce.startsWith(u'<') && voce.endsWith(u'>') ? voce.sliced(1).chopped(1) : voce;
}
} // namespace

SelettoriCategorie::SelettoriCategorie()
{
    m_voci.setMostra([](const QVariant &voce) { return senzaParentesi(voce.toString()); });
}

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
        testi.append(senzaParentesi(selettore->getTestoVisualizzato()));
    return testi;
}

QList<bool> SelettoriCategorie::getScelte() const
{
    QList<bool> scelte;
    for (const CategoriaDescriptor *selettore : m_selettori)
        scelte.append(selettore->getTestoVisualizzato()
                      != GestoreCategorie::getDescrizioneCategoria1(selettore->livelloUno));
    return scelte;
}

double SelettoriCategorie::getLarghezza(double barra, QSizeF pagina) const
{
    constexpr double PREDEFINITA = 200;
    if (getNumero() <= 2)
        return barra / std::max(1, getNumero());
    QString impostata = Preferenze::getPreferenzaString(Definizioni::CATEGORIE_LARGHEZZA);
    const bool isQuota = impostata.contains(u'%');
    const double numero = HelperNumber::parse(impostata.remove(u'%'));
    if (numero <= 0)
        return PREDEFINITA;
    return isQuota ? std::min(pagina.width(), pagina.height()) * numero / 100 : numero;
}

int SelettoriCategorie::getNumeroSpeciali(const CategoriaDescriptor &selettore)
{
    const std::optional<CategoriaVirtuale> virtuale = GestoreCategorie::getCategoriaVirtuale(selettore.livelloUno);
    const QStringList speciali =
        virtuale ? QStringList{virtuale->titolo} : GestoreCategorie::getCategorieSpeciali(selettore.livelloUno);
    const QStringList &voci = selettore.getLista();
    return int(std::ranges::find_if(voci, [&](const QString &voce) { return !speciali.contains(voce); })
               - voci.begin());
}

void SelettoriCategorie::apri(int indice, QObject *origine)
{
    CategoriaDescriptor *selettore = m_selettori.value(indice);
    if (!selettore)
        return;
    const QStringList voci = selettore->getLista();
    m_voci.setSeparatore(getNumeroSpeciali(*selettore));
    m_voci.setCedevole(PreferenzeStatiche::isArticoliFocusRicerca);
    const auto scelta = [selettore, voci](int riga) {
        // A download may have changed the categories meanwhile.
        if (const qsizetype posto = selettore->getLista().indexOf(voci.at(riga)); posto >= 0)
            selettore->seleziona(uint(posto));
    };
    m_voci.offri(origine, voci, scelta, true);
}
