#pragma once

#include "views/common/CatalogoView.h"
#include "views/popups/PopupRicercaClienti.h"

/// Finds the customers near the device, or near one of them. MappaDistanzaPage.qml shows it.
class MappaSelezionaDistanza : public common::CatalogoView, public IRicercaClientiCaller
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(bool isDaCliente MEMBER m_isDaCliente NOTIFY cambiata)
    Q_PROPERTY(QString cliente READ getNomeCliente NOTIFY cambiata)
    Q_PROPERTY(double distanza MEMBER m_distanza NOTIFY cambiata) ///< only its whole kilometres count
    Q_PROPERTY(QString testoDistanza READ getTestoDistanza NOTIFY cambiata)
    Q_PROPERTY(bool isInAttesa READ isInAttesa NOTIFY cambiata) ///< of the device's position

public:
    void goBack() override;
    void setCliente(const std::shared_ptr<Soggetto> &cliente) override;

    QString getNomeCliente() const;
    QString getTestoDistanza() const;
    bool isInAttesa() const { return m_attesa != nullptr; }

    Q_INVOKABLE void scegliMiaPosizione();
    Q_INVOKABLE void scegliCliente();
    Q_INVOKABLE void cerca();

Q_SIGNALS:
    void cambiata();

private:
    void cercaDallaMiaPosizione();
    void smettiDiAttendere();
    void mostraAttorno(Chiave tipo, const std::shared_ptr<Soggetto> &centro);

    bool m_isDaCliente = false;
    std::shared_ptr<Soggetto> m_cliente;
    double m_distanza = 10;
    std::shared_ptr<const void> m_attesa; ///< the position is heard as long as this lives
};
