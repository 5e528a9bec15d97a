#pragma once

#include "views/Lavoro.h"
#include "views/common/CatalogoView.h"
#include "views/invio/RigheStorico.h"

#include <QPointer>

/// Lists the copies that the server keeps of sent documents, and fetches the ticked ones. ScaricaStoricoPage.qml shows
/// it.
class ScaricaStoricoView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *documenti READ getDocumenti CONSTANT)
    Q_PROPERTY(QString dataInizio READ getDataInizio NOTIFY statoChanged)
    Q_PROPERTY(QString dataFine READ getDataFine NOTIFY statoChanged)
    Q_PROPERTY(QObject *campoAperto READ getCampoAperto NOTIFY statoChanged)
    Q_PROPERTY(QString agente READ getAgente WRITE setAgente NOTIFY statoChanged)
    Q_PROPERTY(bool isRinumera MEMBER isRinumera NOTIFY statoChanged)
    Q_PROPERTY(bool isCercato MEMBER m_isCercato NOTIFY statoChanged)
    Q_PROPERTY(bool isSenzaDocumenti READ isSenzaDocumenti NOTIFY statoChanged)
    Q_PROPERTY(Lavoro *ricerca READ getRicerca CONSTANT)
    Q_PROPERTY(Lavoro *scaricamento READ getScaricamento CONSTANT)

public:
    QAbstractItemModel *getDocumenti() { return &m_righe; }
    bool isSenzaDocumenti() const { return m_righe.isSenzaDocumenti(); }
    Lavoro *getRicerca() { return &m_ricerca; }
    Lavoro *getScaricamento() { return &m_scaricamento; }

    // What narrows the rows that are shown; "" for nothing
    QString getDataInizio() const;
    QString getDataFine() const;
    QString getAgente() const { return m_righe.getFiltro().agente; }
    void setAgente(const QString &agente);
    Q_INVOKABLE void selezionaData(QObject *origine, bool isFine);
    QObject *getCampoAperto() const { return m_campoAperto; } ///< the field whose date is being picked
    Q_INVOKABLE void annullaDate() { setFiltro({.agente = getAgente()}); }

    Q_INVOKABLE void cerca();
    Q_INVOKABLE void inverti(int riga) { m_righe.inverti(riga); }
    Q_INVOKABLE void scarica();

    bool isRinumera = false; ///< every document becomes a further one on this device

Q_SIGNALS:
    void statoChanged();

private:
    void mostra(const std::any &dati);
    void setFiltro(const RigheStorico::Filtro &filtro);

    RigheStorico m_righe;
    QPointer<QObject> m_campoAperto;
    Lavoro m_ricerca;
    Lavoro m_scaricamento;
    bool m_isCercato = false;
};
