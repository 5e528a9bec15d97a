#pragma once

#include "views/modulo/Modulo.h"
#include "views/popups/Popup.h"

/// Sets the number that the next document of a type and a year gets. Only its save button stores anything.
class PopupNumeroDocumenti : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)

public:
    PopupNumeroDocumenti();

    Modulo *getModulo() { return &m_modulo; }
    /// Says how it went, and stays open.
    Q_INVOKABLE void salva();

private:
    QString getTipo() const { return m_modulo.getCampo(u"tipo").getValore(); } ///< empty without document types
    QString getAnno() const { return m_modulo.getCampo(u"anno").getValore(); }
    void aggiornaNumero();

    Modulo m_modulo;
};
