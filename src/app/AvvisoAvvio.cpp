#include "app/AvvisoAvvio.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QPainter>
#include <QPalette>
#include <QTimer>

#include <cstdio>

using namespace std::chrono_literals;

void AvvisoAvvio::mostra(const QString &testo)
{
    std::fprintf(stderr, "%s\n", qPrintable(testo));
    AvvisoAvvio avviso(testo);
    avviso.setFlags(Qt::Dialog | Qt::WindowStaysOnTopHint);
    avviso.resize(420, 140);
    avviso.show();
    QEventLoop attesa; // there may be one at work already
    QObject::connect(&avviso, &QWindow::visibleChanged, &attesa, &QEventLoop::quit);
    QTimer::singleShot(4s, &avviso, &QWindow::close);
    attesa.exec();
}

void AvvisoAvvio::paintEvent(QPaintEvent *)
{
    constexpr int MARGINE = 24;
    const QRect tutta(QPoint(), size());
    QPainter pittore(this);
    pittore.fillRect(tutta, QGuiApplication::palette().window());
    pittore.setPen(QGuiApplication::palette().windowText().color());
    QFont carattere = pittore.font();
    carattere.setPixelSize(16);
    pittore.setFont(carattere);
    pittore.drawText(tutta.adjusted(MARGINE, 0, -MARGINE, 0), Qt::AlignCenter | Qt::TextWordWrap, m_testo);
}
