#pragma once

#include "views/OperazioniPianificateCatalogoSchermi.h"

/// The lifecycle object of this product: the live one. It knows every floor, and so makes the providers.
class OperazioniPianificateZelvoCatalog : public OperazioniPianificateCatalogoSchermi
{
public:
    static OperazioniPianificateZelvoCatalog &getInstance() { return getIstanza<OperazioniPianificateZelvoCatalog>(); }

    void setPreferenzeBloccate() override;
    void setPreferenzePrimoAvvio() override;
    void chiediAutorizzazione() override;

protected:
    void installaGanci() override;
    std::shared_ptr<FornitoreInvio> creaFornitoreInvio(QStringView classe) override;
    std::shared_ptr<FornitoreFile> creaFornitoreFile(QStringView classe, int indice) override;
    std::shared_ptr<FornitoreLogin> creaFornitoreLogin(QStringView classe) override;
    std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView classe) override;
};
