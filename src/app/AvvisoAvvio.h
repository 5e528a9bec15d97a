#pragma once

#include <QRasterWindow>

/// Says why the application does not start. It needs no page, theme or setting, which are not ours to touch then.
class AvvisoAvvio : public QRasterWindow
{
public:
    /// On the error output, and in a window until it is dismissed or some seconds have passed.
    static void mostra(const QString &testo);

protected:
    void paintEvent(QPaintEvent *) override;
    void mouseReleaseEvent(QMouseEvent *) override { close(); }
    void keyPressEvent(QKeyEvent *) override { close(); }

private:
    explicit AvvisoAvvio(const QString &testo) : m_testo(testo) { }

    QString m_testo;
};
