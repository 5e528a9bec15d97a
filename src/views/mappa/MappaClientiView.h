#pragma once

#include "views/common/CatalogoView.h"

/// The choice of which customers the map shows. MappaClientiPage.qml shows it.
class MappaClientiView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(Modo modo MEMBER m_modo NOTIFY modoChanged)

public:
    enum Modo { Tutti, Giorno, Gruppo, Distanza };
    Q_ENUM(Modo)

    CHIAVE_COME(GO_SELEZIONE_DATE, "goSelezioneDate");
    CHIAVE_COME(GO_SELEZIONE_GRUPPO, "goSelezioneGruppo");
    CHIAVE_COME(GO_SELEZIONE_DISTANZA, "goSelezioneDistanza");
    CHIAVE_COME(GO_MAPPA, "goMappa");

    Q_INVOKABLE void cerca();

Q_SIGNALS:
    void modoChanged();

private:
    Modo m_modo = Tutti;
};
