#pragma once

#include "geo/VistaWeb.h"
#include "views/common/CatalogoView.h"

class FornitoreMappa;

/// The map with what the last search found. MappaPage.qml shows it.
class MappaView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(QObject *web READ getWeb CONSTANT)
    Q_PROPERTY(bool isErrore MEMBER m_isErrore NOTIFY erroreChanged) ///< there is no map to be had

public:
    void inizializza() override;
    void transizioneCompletata() override;
    void goBack() override;

    VistaWeb *getWeb() { return &m_web; }

Q_SIGNALS:
    void erroreChanged();

private:
    void mostraMappa();
    void mostraErrore();

    QString m_titolo;
    VistaWeb m_web;
    std::shared_ptr<FornitoreMappa> m_fornitore;
    bool m_isErrore = false;
};
