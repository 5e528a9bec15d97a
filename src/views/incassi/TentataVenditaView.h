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
    void inizializza() override;

    bool isChiudibile() const { return m_isChiudibile; }
    Lavoro *getLavoro() { return &m_lavoro; }

    Q_INVOKABLE void stampaDocumenti();
    Q_INVOKABLE void stampaIncassi();
    /// Can be asked for again only after a failure.
    Q_INVOKABLE void chiudi();

Q_SIGNALS:
    void chiudibileChanged();

private:
    ProgressListenerPtr ascolta(const std::function<void()> &dopoErrore = {});
    void setChiudibile(bool chiudibile);

    Lavoro m_lavoro;
    bool m_isChiudibile = false;
};
