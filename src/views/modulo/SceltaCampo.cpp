#include "views/modulo/SceltaCampo.h"

#include "common/testi/MCatalogo.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "views/common/SeVive.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

namespace {
/// An empty choice is there to be seen, too.
QStringList getTesti(const QList<OpzioneCampo> &opzioni)
{
    QStringList testi;
    for (const OpzioneCampo &opzione : opzioni)
        testi.append(opzione.testo.isEmpty() ? u"\u2014"_s : opzione.testo);
    return testi;
}

void apriFumetto(CampoModulo &campo, QObject *origine, const QList<OpzioneCampo> &opzioni)
{
    if (opzioni.isEmpty())
        return;
    const auto righe = std::make_shared<RigheLista>();
    righe->setLista(getTesti(opzioni));
    auto fumetto = std::make_unique<ListaFumetto>(origine, righe, false);
    QObject::connect(fumetto.get(), &ListaFumetto::scelta, &campo, [&campo, opzioni, aperto = fumetto.get()](int riga) {
        aperto->close();
        campo.setValore(opzioni.at(riga).valore);
    });
    GestorePopup::getInstance().apri(std::move(fumetto));
}
} // namespace

void SceltaCampo::daElenco(CampoModulo &campo, const QString &titolo, QList<Opzione> opzioni)
{
    if (!campo.getValore().isEmpty())
        opzioni.prepend({u""_s, u""_s});
    const auto scelta = [&campo, opzioni](int indice) {
        campo.setValore(opzioni.at(indice).valore, opzioni.at(indice).testo);
    };
    PopupListaGenerico::apri(&campo, titolo, getTesti(opzioni), scelta, true);
}

void SceltaCampo::daFumetto(CampoModulo &campo, QObject *origine, QStringList valori)
{
    if (!campo.getValore().isEmpty())
        valori.prepend(u""_s);
    QList<Opzione> opzioni;
    for (const QString &valore : std::as_const(valori))
        opzioni.append({valore, valore});
    apriFumetto(campo, origine, opzioni);
}

void SceltaCampo::daOpzioni(CampoModulo &campo, QObject *origine)
{
    apriFumetto(campo, origine, campo.getVoce().opzioni());
}

void SceltaCampo::daTabella(CampoModulo &campo)
{
    const TabellaCampo &tabella = campo.getVoce().tabella;
    QList<Opzione> opzioni;
    for (const std::shared_ptr<TabellaGenerica> &riga : TabellaGenerica::getTabelleGeneriche(tabella.tipo))
        opzioni.append({tabella.isDescrizione ? riga->getDescrizione() : riga->getCodice(), riga->getDescrizione()});
    if (opzioni.isEmpty())
        PopupOk::apriPopupOk(M::m(MCatalogo::TABELLA_GENERICA_NESSUN_DATO));
    else
        daElenco(campo, M::m(tabella.titolo), opzioni);
}

void SceltaCampo::daCalendario(CampoModulo &campo, QObject *origine)
{
    const auto scelto = seVive(&campo, [&campo] { campo.setValore(QString::number(PopupDataSiNo::value)); });
    PopupDataSiNo::apriPopupDataSiNo(origine, scelto, campo.getValore().toLongLong(), true);
}

void SceltaCampo::daGiorno(CampoModulo &campo, QObject *origine)
{
    const auto scelto = seVive(&campo, [&campo] { campo.setValore(QString::number(PopupData::value)); });
    PopupData::apriPopupData(origine, scelto, campo.getValore().toLongLong());
}
