#pragma once

#include "geo/VistaWeb.h"
#include "views/common/CatalogoView.h"

/// Tries out web pages: it shows the one whose address is typed, and holds back and signals whatever would lead away
/// from it. MappaWebPage.qml shows it.
class MappaWebView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QObject *web READ getWeb CONSTANT)
    Q_PROPERTY(bool isPannelloTesting MEMBER m_isPannelloTesting CONSTANT)
    Q_PROPERTY(QString titoloPagina MEMBER m_titoloPagina NOTIFY trattenuta)

public:
    void inizializza() override;
    void goBack() override;

    VistaWeb *getWeb() { return &m_web; }
    Q_INVOKABLE void mostra() { m_web.setVisibile(true); }
    Q_INVOKABLE void nascondi() { m_web.setVisibile(false); }
    Q_INVOKABLE void chiediUrl();
    Q_INVOKABLE void apriAzioni();

Q_SIGNALS:
    /// The page wanted to go elsewhere.
    void trattenuta();

private:
    VistaWeb m_web;
    bool m_isPannelloTesting = false;
    QString m_titoloPagina;
};
