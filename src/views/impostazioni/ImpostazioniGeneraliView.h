#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// How the catalogue loads and searches, how prices show, and how files and pictures travel.
class ImpostazioniGeneraliView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniGeneraliView();

protected:
    void carica() override;
    void salva() override;

private:
    void applicaRicarico();
};
