#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace vociimpostazioni;

namespace {
// Each by its code, and in its own words: who looks for his language may not read the present one.
constexpr VoceModulo VOCI_LINGUE[] = {azione(M::IT, u"Italiano"), azione(M::EN, u"English"), azione(M::ES, u"Español")};

/// The choice of the language. A touch takes it and leads back.
class LinguaView : public ImpostazioniModuloView
{
public:
    LinguaView() : ImpostazioniModuloView(T::LINGUA_TITLE, VOCI_LINGUE, Ricarica::No) { }

protected:
    void carica() override
    {
        const QString inUso = Preferenze::getPreferenzaString(D::LINGUA, M::IT).toUpper();
        for (const VoceModulo &lingua : VOCI_LINGUE) {
            if (lingua.nome == inUso)
                getCampo(lingua.nome).inizia(M::m(T::LINGUA_IN_USO));
            quando(lingua.nome, [this](CampoModulo &scelta) {
                M::setLingua(scelta.getNome());
                goBack();
            });
        }
    }
};
} // namespace

SCHERMATA(LinguaView, "ImpostazioniModuloPage");
