#include "views/articoli/CategorieGraficheView.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreCategorieGrafiche.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "views/Schermate.h"

using namespace Qt::StringLiterals;

void CategorieGraficheView::inizializza()
{
    using P = PreferenzeStatiche;
    m_isOrizzontale = P::isCategorieGraficheOrizzontale;
    m_altezza = int(m_isOrizzontale ? P::categorieGraficheAltezzaRenderer : P::categorieGraficheAltezzaVerticale);
    m_larghezzaImmagine = int(P::categorieGraficheLarghezza);
    for (const auto &categoria : GestoreCategorieGrafiche::getCategorieGrafiche(GestoreCategorie::getCategorie())) {
        m_nomi.append(categoria.label);
        // A tile with neither name nor picture would say nothing.
        m_categorie.append(QVariantMap{{u"nome"_s, categoria.label},
                                       {u"isNome"_s, categoria.label_visibile || categoria.image.isEmpty()},
                                       {u"immagine"_s, categoria.image.toString(QUrl::FullyEncoded)}});
    }
    if (m_nomi.isEmpty())
        dispatchEvent(GO_ARTICOLI);
}

double CategorieGraficheView::getPosizione() const
{
    return GestoreIngressoCatalogo::getPosizioneCategorie();
}

void CategorieGraficheView::scegli(int indice, double posizione)
{
    if (const QString nome = m_nomi.value(indice); !nome.isEmpty()) {
        Articoli::setCategoriaSenzaAggiornareArticoliZero(nome, 0);
        for (int livello = 1; livello < int(PreferenzeStatiche::categorieAbilitate); ++livello)
            Articoli::setCategoriaSenzaAggiornareArticoliZero(u""_s, livello);
        Articoli::setCategoriaGraficaUnaTantum(nome);
    }
    GestoreIngressoCatalogo::setPosizioneCategorie(posizione);
    dispatchEvent(GO_ARTICOLI);
}

SCHERMATA(CategorieGraficheView, "CategorieGrafichePage");
