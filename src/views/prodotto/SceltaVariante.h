#pragma once

#include "views/popups/CalloutGenerico.h"

class ImageDescriptor;

/// The values from which the user composes a variant on demand: one chooser for each level, or a text of his own.
class SceltaVariante : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen")
    Q_PROPERTY(bool isTestoLibero MEMBER m_isTestoLibero CONSTANT)
    Q_PROPERTY(int livelli READ getLivelli CONSTANT)
    Q_PROPERTY(QStringList testi READ getTesti NOTIFY testiChanged) ///< for each chooser its value, or its prompt

public:
    /// Without it there is nothing to choose.
    void inizializza(const ImageDescriptor &articolo);

    int getLivelli() const { return int(m_livelli.size()); }
    QStringList getTesti() const;
    /// Offers the values of a chooser beside its button.
    Q_INVOKABLE void apri(int scelta, QObject *origine);
    /// Takes what was chosen, or asks for the text.
    Q_INVOKABLE void crea();

Q_SIGNALS:
    void testiChanged();
    /// By level, "" for one that has no values.
    void composta(const QStringList &valori);

private:
    struct VarianteDescriptor
    {
        int livelloZero;
        QString invito;
        QStringList lista;
        QString valore = {};
    };
    void chiediTesto();

    QList<VarianteDescriptor> m_livelli;
    CalloutGenerico m_callout;
    bool m_isTestoLibero = false;
};
