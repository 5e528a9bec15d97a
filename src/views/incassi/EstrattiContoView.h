#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/elenco/RigheDi.h"

class Soggetto;
class Sospeso;

/// A customer's account statement: what he owes, mailed to him or chosen for a collection. EstrattiContoPage.qml shows
/// it.
class EstrattiContoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *sospesi READ getSospesi CONSTANT)
    Q_PROPERTY(Lavoro *lavoro READ getLavoro CONSTANT) ///< the mail on its way
    Q_PROPERTY(QString cliente READ getCliente CONSTANT)
    Q_PROPERTY(bool isInviabile READ isInviabile CONSTANT)
    Q_PROPERTY(bool isIncassi READ isIncassi CONSTANT)
    Q_PROPERTY(bool isListaIncassi READ isListaIncassi CONSTANT)
    Q_PROPERTY(QString dare MEMBER m_dare NOTIFY cambiato)
    Q_PROPERTY(QString avere MEMBER m_avere NOTIFY cambiato)
    Q_PROPERTY(QString saldo MEMBER m_saldo NOTIFY cambiato)
    Q_PROPERTY(QString testoIncasso READ getTestoIncasso NOTIFY cambiato)

public:
    CHIAVE_COME(GO_INCASSO, "goIncasso");
    CHIAVE_COME(GO_INCASSI, "goIncassi");

    EstrattiContoView();

    void inizializza() override;
    void mostrata() override;

    QAbstractItemModel *getSospesi() { return &m_righe; }
    Lavoro *getLavoro() { return &m_lavoro; }
    QString getCliente() const;
    static bool isInviabile() { return PreferenzeStatiche::isEstrattiContoInviabili; }
    static bool isIncassi() { return PreferenzeStatiche::isIncassi; }
    static bool isListaIncassi() { return isIncassi() && Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_LISTA); }
    QString getTestoIncasso() const;

    /// Chooses an item to collect, or lets it go again.
    Q_INVOKABLE void scegli(int riga);
    Q_INVOKABLE void incassa();
    Q_INVOKABLE void apriIncassi() { dispatchEvent(GO_INCASSI); }
    Q_INVOKABLE void invia();

Q_SIGNALS:
    void cambiato();

private:
    std::shared_ptr<Soggetto> m_cliente;
    RigheDi<Sospeso> m_righe;
    ListaDi<Sospeso> m_scelti; ///< in the order in which they were chosen
    Lavoro m_lavoro;
    QString m_dare;
    QString m_avere;
    QString m_saldo;
    bool m_isSceltaIniziata = false;
};
