#pragma once

#include "control/clienti/DatoMancante.h"
#include "views/modulo/CampoModulo.h"
#include "views/popups/Popup.h"

/// Asks for what a customer's record lacks, before his order is saved. The back key answers nothing.
class PopupDatiMancanti : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the order form")
    Q_PROPERTY(QString text READ getText CONSTANT)
    Q_PROPERTY(QList<QObject *> campi READ getCampi CONSTANT) ///< one for each row

public:
    /// Gets the rows with their answers. False keeps the popup open for a correction.
    using Continua = std::function<bool(const QList<DatoMancante> &dati)>;

    static void apriPopupDatiMancanti(const QList<DatoMancante> &dati, Continua continua);

    PopupDatiMancanti(const QList<DatoMancante> &dati, Continua continua);

    QString getText() const;
    QList<QObject *> getCampi() const { return {m_campi.begin(), m_campi.end()}; }
    Q_INVOKABLE bool isNecessario(int riga) const { return m_dati.at(riga).isNecessario; }
    Q_INVOKABLE void avanti();

protected:
    void backButton() override { }

private:
    void aggiungiCampo(const DatoMancante &dato);

    QList<DatoMancante> m_dati;
    QList<CampoModulo *> m_campi;
    Continua m_continua;
};
