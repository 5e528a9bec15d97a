#pragma once

#include "views/common/CatalogoView.h"

/// The way into the maps: to the customers who have a place, or to placing the others. MappaSelezionaPage.qml shows it.
class MappaSelezionaView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString testoCerca MEMBER m_testoCerca NOTIFY cambiata)
    Q_PROPERTY(QString testoPosiziona MEMBER m_testoPosiziona NOTIFY cambiata)
    Q_PROPERTY(bool isPosizionabile MEMBER m_isPosizionabile NOTIFY cambiata)
    Q_PROPERTY(bool isIgnorati MEMBER m_isIgnorati NOTIFY cambiata) ///< some are left out of the placing

public:
    CHIAVE_COME(GO_MAPPA_CLIENTI, "goMappaClienti");
    CHIAVE_COME(GO_MAPPA_POSIZIONA_CLIENTI, "goMappaPosizionaClienti");

    void mostrata() override;

    Q_INVOKABLE void cerca() { dispatchEvent(GO_MAPPA_CLIENTI); }
    Q_INVOKABLE void posiziona() { dispatchEvent(GO_MAPPA_POSIZIONA_CLIENTI); }

Q_SIGNALS:
    void cambiata();

private:
    QString m_testoCerca;
    QString m_testoPosiziona;
    bool m_isPosizionabile = false;
    bool m_isIgnorati = false;
};
