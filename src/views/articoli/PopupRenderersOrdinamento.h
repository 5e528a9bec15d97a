#pragma once

#include "common/preferenze/Preferenze.h"
#include "views/popups/Popup.h"

/// Where the user chooses how the catalogue is shown: the layout of its tiles, their text size and their order.
class PopupRenderersOrdinamento : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the catalogue")
    Q_PROPERTY(QVariantList layout READ getLayout CONSTANT) ///< each with testo, icona and isScelto
    Q_PROPERTY(int dimensioneTesto MEMBER m_dimensioneTesto NOTIFY dimensioneTestoChanged)
    Q_PROPERTY(int dimensioneMinima READ getDimensioneMinima CONSTANT)
    Q_PROPERTY(int dimensioneMassima READ getDimensioneMassima CONSTANT)
    Q_PROPERTY(bool isOrdinamento READ isOrdinamento CONSTANT)
    Q_PROPERTY(QString ordinamento READ getOrdinamento NOTIFY ordinamentoChanged)

public:
    PopupRenderersOrdinamento();

    QVariantList getLayout() const;
    int getDimensioneMinima() const { return Definizioni::DIMENSIONE_TESTO_UNO; }
    int getDimensioneMassima() const { return Definizioni::DIMENSIONE_TESTO_CINQUE; }
    bool isOrdinamento() const { return Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_ORDINA_UTENTE); }
    QString getOrdinamento() const;

    /// Stores it, and closes.
    Q_INVOKABLE void scegliLayout(int indice);
    Q_INVOKABLE void scegliOrdinamento();

Q_SIGNALS:
    /// At each step; it is stored when the popup closes.
    void dimensioneTestoChanged(int dimensione);
    void rendererModificato();
    void ordinamentoChanged();

private:
    int m_dimensioneTesto;
};
