#include "views/TastieraProva.h"

#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QtGui/private/qinputmethod_p.h>
#include <qpa/qplatforminputcontext.h>

struct TastieraProva::Contesto : QPlatformInputContext
{
    const QQuickWindow &finestra;
    QString parola;

    Contesto(const QQuickWindow &dove, const QString &quale) : finestra(dove), parola(quale) { }
    bool isValid() const override { return true; }
    void commit() override
    {
        QInputMethodEvent evento;
        evento.setCommitString(std::exchange(parola, {}));
        QCoreApplication::sendEvent(finestra.activeFocusItem(), &evento);
    }
};

TastieraProva::TastieraProva(const QQuickWindow &finestra, const QString &parola)
    : m_contesto(std::make_unique<Contesto>(finestra, parola))
{
    QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = m_contesto.get();
    QInputMethodEvent evento(parola, {});
    QCoreApplication::sendEvent(finestra.activeFocusItem(), &evento);
}

TastieraProva::~TastieraProva()
{
    QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = nullptr;
}
