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
    void goBack() override;
    Modulo *getModulo() { return &m_modulo; }

    Q_INVOKABLE void aggiungi();
    /// After asking.
    Q_INVOKABLE void elimina(int riga);

Q_SIGNALS:
    void righeChanged();

private:
    QStringList getDigitati() const;
    void aggiungi(bool isQuantitaObbligatoria);
    std::shared_ptr<RigaOrdine> leggiRiga(bool isQuantitaObbligatoria) const;
    double leggiNumero(Chiave nome, bool isObbligatorio, Chiave rifiuto) const;
    void setRighe(const ListaDi<RigaOrdine> &righe);
    void mostra();

    Modulo m_modulo;
    ListaDi<RigaOrdine> m_righe;
    QVariantList m_testi;
    QStringList m_rifiutati; ///< what was in the fields when the back key could not add it
    QDeadlineTimer m_secondoTocco; ///< runs for as long as one may still come after a line was added
};
