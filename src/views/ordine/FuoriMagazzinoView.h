#pragma once

#include "views/common/CatalogoView.h"
#include "views/modulo/Modulo.h"

#include <QDeadlineTimer>

class RigaOrdine;

/// The lines of the open order for goods that the catalogue does not have: typed, listed and removed here, saved with
/// the order. FuoriMagazzinoPage.qml shows them.
class FuoriMagazzinoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)
    Q_PROPERTY(QVariantList righe MEMBER m_testi NOTIFY righeChanged) ///< each with "sopra" and "sotto"

public:
    FuoriMagazzinoView();

    void inizializza() override { mostra(); }
    Modulo *getModulo() { return &m_modulo; }

    Q_INVOKABLE void aggiungi();
    /// After asking.
    Q_INVOKABLE void elimina(int riga);

Q_SIGNALS:
    void righeChanged();

private:
    std::shared_ptr<RigaOrdine> leggiRiga() const;
    double leggiNumero(Chiave nome, Chiave obbligo, Chiave rifiuto) const;
    void setRighe(const ListaDi<RigaOrdine> &righe);
    void mostra();

    Modulo m_modulo;
    ListaDi<RigaOrdine> m_righe;
    QVariantList m_testi;
    QDeadlineTimer m_secondoTocco; ///< runs for as long as one may still come after a line was added
};
