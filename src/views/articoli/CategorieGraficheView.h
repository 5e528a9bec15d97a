#pragma once

#include "views/common/CatalogoView.h"

/// The first level of categories as pictures, before the catalogue.
class CategorieGraficheView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QVariantList categorie MEMBER m_categorie CONSTANT) ///< each with nome, isNome and immagine
    Q_PROPERTY(bool isOrizzontale MEMBER m_isOrizzontale CONSTANT) ///< the name stands beside the picture
    Q_PROPERTY(int altezza MEMBER m_altezza CONSTANT)
    Q_PROPERTY(int larghezzaImmagine MEMBER m_larghezzaImmagine CONSTANT) ///< beside the name
    Q_PROPERTY(double posizione READ getPosizione CONSTANT)

public:
    CHIAVE_COME(GO_ARTICOLI, "goArticoli");

    void inizializza() override;
    double getPosizione() const;
    Q_INVOKABLE void scegli(int indice, double posizione);

private:
    QVariantList m_categorie;
    QStringList m_nomi;
    bool m_isOrizzontale = false;
    int m_altezza = 0;
    int m_larghezzaImmagine = 0;
};
