#pragma once

#include "geo/FornitoreMappaNativo.h"
#include "geo/VistaWeb.h"
#include "views/popups/Popup.h"

/// The map's self-test over the whole window, for the service console.
class PopupMappaProva : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apri")
    Q_PROPERTY(QObject *web READ getWeb CONSTANT)

public:
    static void apri();

    PopupMappaProva();
    VistaWeb *getWeb() { return &m_web; }

private:
    VistaWeb m_web;
    FornitoreMappaNativo m_fornitore;
};
