#pragma once

#include "control/clienti/GestoreAllegati.h"
#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/popups/CalloutGenerico.h"

/// The documents that the company's service keeps for one customer, a group at a time. AllegatiPage.qml shows them.
class AllegatiView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *allegati READ getAllegati CONSTANT)
    Q_PROPERTY(QString gruppo MEMBER m_gruppo NOTIFY gruppoChanged) ///< of the documents shown
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT)

public:
    void inizializza() override;

    QAbstractItemModel *getAllegati() { return &m_righe; }
    Lavoro *getLavoro() { return &m_lavoro; }

    /// Groups that did not come are asked for again.
    Q_INVOKABLE void apriGruppi(QObject *origine);
    void scegliGruppo(const QString &gruppo);
    Q_INVOKABLE void condividi(int riga);
    Q_INVOKABLE void apri(int riga);

Q_SIGNALS:
    void gruppoChanged();

private:
    void chiediGruppi(const std::function<void()> &seguito);
    /// None while another download is under way: all of them go to one file.
    std::shared_ptr<Allegato> getScaricabile(int riga) const;

    std::shared_ptr<Soggetto> m_cliente;
    QStringList m_gruppi;
    QString m_gruppo;
    QString m_gruppoScelto; ///< the last one; its documents may still be on their way
    GestoreAllegati::Lista m_allegati;
    RigheLista m_righe;
    CalloutGenerico m_scelta;
    Lavoro m_lavoro;
};
