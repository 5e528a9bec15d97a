#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// Who the agent is, and his own choices for orders and the catalogue. It leads to the numbering of documents.
class ImpostazioniAgenteView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniAgenteView();

protected:
    void carica() override;
    void salva() override;

private:
    void scegliMetodoStampa();
};
