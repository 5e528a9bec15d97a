#pragma once

#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"

/// The end of a day of selling from the van: its prints and its closing. TentataVenditaPage.qml shows it.
class TentataVenditaView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isChiudibile READ isChiudibile NOTIFY chiudibileChanged)
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT)

public:
    TentataVenditaView();

    /// A day is open, and no closing is under way.
    bool isChiudibile() const;
    Lavoro *getLavoro() { return &m_lavoro; }

    Q_INVOKABLE void stampaDocumenti();
    Q_INVOKABLE void stampaIncassi();
    Q_INVOKABLE void chiudi();

Q_SIGNALS:
    void chiudibileChanged();

private:
    ProgressListenerPtr ascolta();

    Lavoro m_lavoro;
};
