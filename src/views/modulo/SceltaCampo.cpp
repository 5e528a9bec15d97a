#include "views/modulo/SceltaCampo.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

#include <QPointer>

void SceltaCampo::daElenco(CampoModulo &campo, const QString &titolo, const QList<Opzione> &opzioni)
{
    QStringList testi;
    for (const Opzione &opzione : opzioni)
        testi.append(opzione.testo);
    auto popup = std::make_unique<PopupListaGenerico>();
    popup->setLista(testi);
    popup->addRicerca();
    popup->setChanging([campo = QPointer(&campo), opzioni](int indice) {
        if (campo)
            campo->setValore(opzioni.at(indice).valore, opzioni.at(indice).testo);
    });
    PopupListaGenerico::apri(std::move(popup), titolo);
}

void SceltaCampo::daFumetto(CampoModulo &campo, QObject *origine, const QStringList &valori)
{
    if (valori.isEmpty())
        return;
    const auto righe = std::make_shared<RigheLista>();
    righe->setLista(valori);
    auto fumetto = std::make_unique<ListaFumetto>(origine, righe, false, 0);
    QObject::connect(fumetto.get(), &ListaFumetto::scelta, &campo, [&campo, valori, aperto = fumetto.get()](int riga) {
        campo.setValore(valori.at(riga));
        aperto->close();
    });
    GestorePopup::getInstance().apri(std::move(fumetto));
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
    const auto scelto = [campo = QPointer(&campo)] {
        if (campo)
            campo->setValore(QString::number(PopupDataSiNo::value));
    };
    PopupDataSiNo::apriPopupDataSiNo(origine, scelto, campo.getValore().toLongLong(), true);
}
