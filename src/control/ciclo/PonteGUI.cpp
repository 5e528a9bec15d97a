#include "control/ciclo/PonteGUI.h"

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<PonteGUI> s_istanza;

[[noreturn]] void rifiuta()
{
    throw Errore(u"Non implementato"_s);
}
} // namespace

PonteGUI &PonteGUI::getInstance()
{
    if (!s_istanza)
        throw Errore(u"PonteGUI non sovrascritto"_s);
    return *s_istanza;
}

bool PonteGUI::isInstallato()
{
    return s_istanza != nullptr;
}

void PonteGUI::setInstance(std::shared_ptr<PonteGUI> istanza)
{
    s_istanza = std::move(istanza);
}

void PonteGUI::popupOk(QObject *, const QString &, int, const Seguito &)
{
    rifiuta();
}

void PonteGUI::popupSiNo(QObject *, const QString &, const RispostaSiNo &)
{
    rifiuta();
}

void PonteGUI::popupBivio(QObject *, const QString &, const RispostaSiNo &)
{
    rifiuta();
}

void PonteGUI::popUpInput(QObject *, const QString &, const ProgressListenerPtr &)
{
    rifiuta();
}

void PonteGUI::mostraPopupSync(QObject *, const QString &)
{
    rifiuta();
}

void PonteGUI::toast(const QString &, int, QObject *)
{ }

void PonteGUI::mostraViewOrdine(QObject *)
{
    rifiuta();
}

void PonteGUI::aggiornaPulsanteOrdine()
{
    rifiuta();
}

QWindow *PonteGUI::getWindow(QObject *)
{
    rifiuta();
}
