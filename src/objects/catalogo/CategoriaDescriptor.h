#pragma once

#include <QObject>
#include <QPointer>
#include <QStringList>

#include <functional>

/// The state of one category selector of the catalogue, for a level of the categories or a virtual one: what it shows
/// and what it offers.
class CategoriaDescriptor : public QObject
{
    Q_OBJECT
    Q_PROPERTY(QString testoVisualizzato READ getTestoVisualizzato WRITE setTesto NOTIFY testoVisualizzatoChanged)
    Q_PROPERTY(QStringList lista READ getLista WRITE setLista NOTIFY listaChanged)
    Q_PROPERTY(int livelloUno MEMBER livelloUno CONSTANT)

public:
    using QObject::QObject;

    const QString &getTestoVisualizzato() const { return m_testoVisualizzato; }
    void setTesto(const QString &testo);
    const QStringList &getLista() const;
    void setLista(const QStringList &lista);
    /// The entries are read when somebody wants to see them, so that the articles need not wait for them.
    void setListaDifferita(const std::function<QStringList()> &leggi);
    int livelloUno = 0; ///< from 1; virtual categories continue after the last level

    /// Shows an entry of the list and filters the articles by it.
    Q_INVOKABLE void seleziona(uint indice);
    /// The item that shows this selector: it has an itemIndex, setLabel and setLista, and alwaysVisible when it shows
    /// no other.
    Q_INVOKABLE void setRenderer(QObject *renderer) { m_renderer = renderer; }

Q_SIGNALS:
    void testoVisualizzatoChanged();
    void listaChanged();

private:
    bool isMostrato() const;

    QString m_testoVisualizzato = QStringLiteral("");
    mutable QStringList m_lista;
    mutable std::function<QStringList()> m_leggiLista; ///< while the entries are not read
    QPointer<QObject> m_renderer;
};
