#pragma once

#include <QKeyEvent>

#include <memory>
#include <vector>

class QQuickWindow;

/// What is typed while a popup comes or goes, for the field that has the focus afterwards.
class CodaTasti
{
public:
    /// Keeps a key that writes. What would press or answer something is left out.
    void tieni(const QKeyEvent &tasto);
    /// The same, but an Enter after a text is kept as well: a scanner ends each code with one.
    void tieniLettura(const QKeyEvent &tasto);
    bool isVuota() const { return m_tasti.empty(); }
    void svuota() { m_tasti.clear(); }
    /// Types all this, unless the focus is on a button.
    void consegna(QQuickWindow *finestra);

private:
    std::vector<std::unique_ptr<QKeyEvent>> m_tasti;
};
