// Every kind of field in one form.
#include "views/modulo/Modulo.h"
#include "Scene.h"
#include "themes/AppAssets.h"

#include <QQuickItem>

using namespace Qt::StringLiterals;

namespace {
QList<OpzioneCampo> getLingueEsempio()
{
    return {{u"it"_s, u"Italiano"_s}, {u"en"_s, u"English"_s}};
}

constexpr VoceModulo GENERI[] = {
    {.nome = u"veloce",
     .etichetta = u"Cerca mentre scrivo",
     .genere = GenereCampo::INTERRUTTORE,
     .impostazione = {u"A", u"1"},
     .spiegazione = u"Conviene spegnerla con i cataloghi molto grandi.",
     .gruppo = u"Impostazioni"},
    {.nome = u"ivati", .etichetta = u"Prezzi con IVA inclusa", .genere = GenereCampo::INTERRUTTORE},
    {.nome = u"ricarico",
     .etichetta = u"Ricarico %",
     .genere = GenereCampo::CONTATORE,
     .impostazione = {u"B", u"12"},
     .limiti = LimitiCampo{}},
    {.nome = u"backup",
     .etichetta = u"Salva una copia",
     .genere = GenereCampo::AZIONE,
     .azione = {AppAssets::CLOUD},
     .impostazione = {u"C", u"ieri"}},
    {.nome = u"lingua",
     .etichetta = u"Lingua",
     .impostazione = {u"D", u"it"},
     .opzioni = getLingueEsempio,
     .gruppo = u"Campi"},
    {.nome = u"password",
     .etichetta = u"Password",
     .genere = GenereCampo::PASSWORD,
     .impostazione = {u"E", u"segreta"}},
    {.nome = u"consegna",
     .etichetta = u"Consegna",
     .genere = GenereCampo::DATA,
     .impostazione = {u"F", u"1781078400000"}},
    {.nome = u"nota",
     .etichetta = u"Nota",
     .genere = GenereCampo::NOTA,
     .impostazione = {u"G", u"Dal cortile,\nprima delle 11"}},
    {.nome = u"totale",
     .etichetta = u"Totale di listino",
     .genere = GenereCampo::LETTURA_TOTALE,
     .impostazione = {u"H", u"1420"},
     .gruppo = u""},
};
} // namespace

SCENA(FoglioModulo)
{
    Scene::mostraFoglio(u"FoglioModulo.qml"_s);
    QQuickItem *foglio = Scene::trova(u"foglioModulo"_s);
    auto *modulo = new Modulo(GENERI);
    modulo->setParent(foglio);
    modulo->leggiImpostazioni();
    foglio->setProperty("modulo", QVariant::fromValue(modulo));
}
