#pragma once

#include "views/modulo/CampoModulo.h"
#include "views/popups/PopupFumetto.h"

/// The swatches from which the user picks the colour of a field. Its value is the number 0xRRGGBB, in decimal.
class FumettoColori : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its field")
    Q_PROPERTY(QList<int> colori MEMBER m_colori CONSTANT)

public:
    // The kinds of such fields, by their palette. RigaCampione.qml shows them.
    static const GenereCampo PRIMARIO;
    static const GenereCampo SFONDO;
    static const GenereCampo QUALSIASI;

    FumettoColori(CampoModulo &campo, QObject *origine, const QList<quint32> &colori);

    Q_INVOKABLE void scegli(int colore);

private:
    QPointer<CampoModulo> m_campo;
    QList<int> m_colori;
};
