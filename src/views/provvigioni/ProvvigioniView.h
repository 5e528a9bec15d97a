#pragma once

#include "views/common/CatalogoView.h"
#include "views/elenco/RigheDi.h"
#include "views/popups/CalloutGenerico.h"

class Sospeso;

/// The commissions of the agent or of one of his sub-agents, paid or pending. ProvvigioniPage.qml shows them.
class ProvvigioniView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *provvigioni READ getProvvigioni CONSTANT)
    Q_PROPERTY(bool isSceltaAgente READ isSceltaAgente CONSTANT)
    Q_PROPERTY(QString agente READ getAgente NOTIFY cambiate) ///< the caption of that choice
    Q_PROPERTY(bool isSospese MEMBER m_isSospese WRITE setSospese NOTIFY cambiate)
    Q_PROPERTY(QString totali MEMBER m_totali NOTIFY cambiate)

public:
    ProvvigioniView();

    void inizializza() override;

    QAbstractItemModel *getProvvigioni() { return &m_righe; }
    bool isSceltaAgente() const { return m_codici.size() > 1; }
    QString getAgente() const;
    void setSospese(bool sospese);

    Q_INVOKABLE void apriAgenti(QObject *origine);
    void scegliAgente(int agente);

Q_SIGNALS:
    void cambiate();

private:
    void carica();

    QStringList m_codici;
    QStringList m_nomi; ///< one for each code
    int m_agente = 0;
    bool m_isSospese = false;
    QString m_totali;
    RigheDi<Sospeso> m_righe;
    CalloutGenerico m_scelta;
};
