#pragma once

#include "sync/ScaricoProva.h"
#include "sync/ravik/FornitoreLoginRavik.h"
#include "sync/ravik/FornitoreOggettiRavik.h"

/// The lifecycle object with the customer firm's providers. Make it before a ScaricoProva, which then keeps it.
class CicloRavikProva : public CicloScaricoProva
{
public:
    static CicloRavikProva &getInstance() { return getIstanza<CicloRavikProva>(); }

protected:
    std::shared_ptr<FornitoreOggetti> creaFornitoreOggetti(QStringView) override
    {
        return std::make_shared<FornitoreOggettiRavik>();
    }
    std::shared_ptr<FornitoreLogin> creaFornitoreLogin(QStringView) override
    {
        return std::make_shared<FornitoreLoginRavik>();
    }
};
