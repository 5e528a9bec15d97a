#pragma once

#include "views/popups/CalloutGenerico.h"

#include <QQmlEngine>
#include <QSize>

class CategoriaDescriptor;

/// The catalogue's filter buttons, one for each level of categories, with the lists that they open.
class SelettoriCategorie : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of the catalogue's screen")
    Q_PROPERTY(int numero READ getNumero NOTIFY cambiati)
    Q_PROPERTY(QStringList testi READ getTesti NOTIFY cambiati)
    Q_PROPERTY(QList<bool> scelte READ getScelte NOTIFY cambiati) ///< which of them filter

public:
    SelettoriCategorie();

    /// Takes the selectors as the catalogue has them now.
    void leggi();

    int getNumero() const { return int(m_selettori.size()); }
    QStringList getTesti() const;
    QList<bool> getScelte() const;
    /// Of each button, with its share of the gaps, in a bar of this width on a page of that size.
    Q_INVOKABLE double getLarghezza(double barra, QSizeF pagina) const;

    Q_INVOKABLE void apri(int indice, QObject *origine);

Q_SIGNALS:
    void cambiati();

private:
    /// Of the entries that stand above the categories themselves.
    static int getNumeroSpeciali(const CategoriaDescriptor &selettore);

    QList<CategoriaDescriptor *> m_selettori;
    CalloutGenerico m_voci;
};
