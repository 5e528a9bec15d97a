#pragma once

#include "views/popups/PopupFumetto.h"
#include "views/popups/RigheLista.h"

class ListaFumetto;

/// A list of values in a callout. Its screen keeps it and gives it fresh rows before it opens; a choice does not close
/// it.
class CalloutGenerico
{
public:
    ~CalloutGenerico() { close(); }

    template<class T>
    void setLista(const QList<T> &oggetti)
    {
        m_righe->setLista(oggetti);
    }
    void setMostra(RigheLista::Mostra mostra) { m_righe->setMostra(std::move(mostra)); }
    /// A line below that many rows sets them apart from the others.
    void setSeparatore(int righe) { m_separatore = righe; }
    void setCedevole(bool isCedevole) { m_isCedevole = isCedevole; }
    void setChanging(std::function<void()> cambio) { m_cambio = std::move(cambio); }

    /// Shows the list beside a control of the page, unless it is empty. Height 0: as high as its rows.
    void open(QObject *origine, bool isModale = false, int altezza = 0);
    /// The same for these texts. A choice closes the list, and then its place among them is told.
    void offri(QObject *origine, const QStringList &testi, const std::function<void(int indice)> &scelta = {},
               bool isModale = false);
    void close();
    /// The place of the choice among the items, -1 without one.
    int getIndex() const { return m_indice; }

private:
    std::shared_ptr<RigheLista> m_righe = std::make_shared<RigheLista>();
    std::function<void()> m_cambio;
    QPointer<ListaFumetto> m_callout;
    int m_indice = -1;
    int m_separatore = 0;
    bool m_isCedevole = false;
};

/// The callout itself, while it is open.
class ListaFumetto : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)
    Q_PROPERTY(bool isModale MEMBER m_isModale CONSTANT)
    Q_PROPERTY(int altezza MEMBER m_altezza CONSTANT)
    Q_PROPERTY(int separatore MEMBER m_separatore CONSTANT)

public:
    ListaFumetto(QObject *origine, std::shared_ptr<RigheLista> righe, bool isModale, int altezza = 0,
                 int separatore = 0, bool isCedevole = false);
    QAbstractItemModel *getRighe() const { return m_righe.get(); }
    /// The width of the longest row at this size of text.
    Q_INVOKABLE int getLarghezzaTesti(int carattere) const;

Q_SIGNALS:
    void scelta(int riga);

private:
    std::shared_ptr<RigheLista> m_righe;
    bool m_isModale;
    int m_altezza;
    int m_separatore;
};
