#pragma once

#include "views/popups/Popup.h"
#include "views/popups/RigheLista.h"

/// A list in the middle of the screen from which the user takes one item.
class PopupListaGenerico : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(bool isRicerca MEMBER m_isRicerca CONSTANT)
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)

public:
    PopupListaGenerico();

    template<class T>
    void setLista(const QList<T> &oggetti)
    {
        m_righe.setLista(oggetti);
    }
    void setMostra(RigheLista::Mostra mostra) { m_righe.setMostra(std::move(mostra)); }
    /// Called when the user cancels, but not when he only touches beside the list.
    void setAnnulla(std::function<void()> annulla) { m_annulla = std::move(annulla); }
    // The last of these two holds. Both are called once, after the popup has closed.
    /// Gets the place of the choice among the items.
    void setChanging(std::function<void(int indice)> cambio) { m_cambio = std::move(cambio); }
    void setChangingFacile(std::function<void(const QVariant &oggetto)> cambio);
    void addRicerca() { m_isRicerca = true; }

    /// Shows the list, unless it is empty.
    static void apri(std::unique_ptr<PopupListaGenerico> popup, const QString &titolo);
    /// The same for texts. The place of the choice among them is told while its owner lives.
    static void apri(QObject *proprietario, const QString &titolo, const QStringList &testi,
                     const std::function<void(int indice)> &scelta, bool conRicerca = false);

    QAbstractItemModel *getRighe() { return &m_righe; }
    Q_INVOKABLE void cerca(const QString &testo) { m_righe.filtra(testo); }
    Q_INVOKABLE void scegli(int riga);
    Q_INVOKABLE void annulla();

private:
    QString m_titolo;
    bool m_isRicerca = false;
    RigheLista m_righe;
    std::function<void(int)> m_cambio;
    std::function<void()> m_annulla;
};
