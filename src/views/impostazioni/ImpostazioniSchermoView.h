#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// How the application uses the display. All but the first setting belong to the device.
class ImpostazioniSchermoView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniSchermoView();

protected:
    void carica() override;
    void salva() override;

private:
    void mostraRotazione(const QString &orientamento);
    void applicaMargine();
    void avvisaRisoluzione(int passo);

    int m_risoluzione = 0; ///< the step of which the user knows
};
