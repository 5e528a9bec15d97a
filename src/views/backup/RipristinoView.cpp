#include "views/backup/RipristinoView.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/manutenzione/ManutenzioneDB.h"
#include "control/ordini/AntiCRASH.h"
#include "objects/ResolverCatalogo.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

namespace {
constexpr int PRESSIONI_DI_CONFERMA = 3;

void mostraEsito(QStringView chiave)
{
    PopupOk::apriPopupOk(M::m(chiave));
}
} // namespace

struct RipristinoView::Azione
{
    enum Tipo { Innocua, Eliminazione, Contata };

    Chiave nome;
    Chiave titolo; ///< the key of its description has "_DESCRIZIONE" after it
    Chiave icona;
    void (RipristinoView::*esegui)();
    Tipo tipo;
    bool (*isAttiva)() = [] { return true; };
};

std::span<const RipristinoView::Azione> RipristinoView::getAzioni()
{
    using T = MCatalogo;
    using V = RipristinoView;
    static const Azione AZIONI[] = {
        {u"geolocation", T::RIPRISTINO_GEOLOCATION, u"map2.png", &V::ripristinaGeolocation, Azione::Innocua,
         [] { return PreferenzeStatiche::isGeolocalizzazione; }},
        {u"duplicati", T::RIPRISTINO_ELIMINA_DUPLICATI, u"copia.png", &V::eliminaDuplicati, Azione::Eliminazione},
        {u"articoli", T::RIPRISTINO_ELIMINA_ARTICOLI, u"articoli.png", &V::eliminaArticoli, Azione::Eliminazione},
        {u"soggetti", T::RIPRISTINO_ELIMINA_SOGGETTI, u"clienti.png", &V::eliminaSoggetti, Azione::Eliminazione},
        {u"preferenze", T::RIPRISTINO_REIMPOSTA_PREFERENZE, u"impostazioni.png", &V::eliminaPreferenze, Azione::Contata,
         [] { return !PreferenzeStatiche::isLoginMultiplo; }},
        {u"database", T::RIPRISTINO_ELIMINA_DATABASE, u"cestino.png", &V::eliminaDatabase, Azione::Contata},
        {u"allegati", T::RIPRISTINO_ELIMINA_ALLEGATI, u"allegati.png", &V::eliminaAllegati, Azione::Contata},
        {u"anticrash", T::RIPRISTINO_ANTICRASH, u"storico.png", &V::anticrash, Azione::Innocua},
    };
    return AZIONI;
}

void RipristinoView::inizializza()
{
    for (const Azione &azione : getAzioni()) {
        m_azioni.append(QVariantMap{{u"nome"_s, azione.nome.toString()},
                                    {u"titolo"_s, M::m(azione.titolo)},
                                    {u"descrizione"_s, M::m(azione.titolo + u"_DESCRIZIONE"_s)},
                                    {u"icona"_s, azione.icona.toString()},
                                    {u"isAttiva"_s, azione.isAttiva()},
                                    {u"isPericolo"_s, azione.tipo != Azione::Innocua}});
    }
}

void RipristinoView::premi(const QString &nome)
{
    const auto azioni = getAzioni();
    const auto azione = std::ranges::find(azioni, nome, [](const Azione &voce) { return voce.nome.toString(); });
    if (m_lavoro.isInCorso() || azione == azioni.end() || !azione->isAttiva())
        return;
    if (azione->tipo != Azione::Innocua)
        GestoreAccount::controllaLibero();
    if (azione->tipo != Azione::Contata || conta(nome))
        std::invoke(azione->esegui, this);
}

bool RipristinoView::conta(const QString &operazione)
{
    if (std::exchange(m_ultimaOperazione, operazione) != operazione)
        m_pressioni = 0;
    else if (m_pressioni < PRESSIONI_DI_CONFERMA && ++m_pressioni == PRESSIONI_DI_CONFERMA)
        return true;
    PopupOk::apriPopupOk(M::m(MCatalogo::RIPRISTINO_SE_SEI_SICURO) + u' '
                         + QString::number(PRESSIONI_DI_CONFERMA - m_pressioni) + u' '
                         + M::m(MCatalogo::RIPRISTINO_VOLTE));
    return false;
}

void RipristinoView::ripristinaGeolocation()
{
    const QString numero = QString::number(ManutenzioneDB::ripristinaGeolocation());
    PopupOk::apriPopupOk(M::m(MCatalogo::RIPRISTINO_GEOLOCATION_MESSAGGIO).replace("[num]"_L1, numero));
}

void RipristinoView::eliminaDuplicati()
{
    ManutenzioneDB::eliminaDuplicati(m_isDuplicatiEliminati);
    m_isDuplicatiEliminati = true;
    mostraEsito(MCatalogo::RIPRISTINO_ELIMINA_DUPLICATI_MESSAGGIO);
}

void RipristinoView::eliminaArticoli()
{
    mostraEsito(MCatalogo::RIPRISTINO_ELIMINA_ARTICOLI_MESSAGGIO);
    // The account stays until the last slice, also when the user has left the screen.
    const auto finita = [inCorso = std::make_shared<TrasferimentoInCorso>()] {
        mostraEsito(MCatalogo::RIPRISTINO_ELIMINA_ARTICOLI_MESSAGGIO_OK);
    };
    ManutenzioneDB::eliminaArticoliTuttiAsincrono(finita, m_lavoro.iniziaSenzaEsito());
}

void RipristinoView::eliminaSoggetti()
{
    ManutenzioneDB::eliminaSoggettiSincrono();
    mostraEsito(MCatalogo::RIPRISTINO_OPERAZIONE_COMPLETATA);
}

void RipristinoView::eliminaPreferenze()
{
    ManutenzioneDB::eliminaPreferenze();
    mostraEsito(MCatalogo::RIPRISTINO_OPERAZIONE_COMPLETATA);
}

void RipristinoView::eliminaDatabase()
{
    mostraEsito(ManutenzioneDB::eliminaDatabase() ? MCatalogo::RIPRISTINO_ELIMINA_DATABASE_MESSAGGIO_OK
                                                  : MCatalogo::RIPRISTINO_ELIMINA_DATABASE_MESSAGGIO_ERRORE);
}

void RipristinoView::eliminaAllegati()
{
    HelperFile::eliminaSottocartellaEsterna(ResolverCatalogo::getInstance().getNomeCartella());
    PreferenzeStatiche::aggiornaCartellaImmagini(); // the pictures' folder may have been in there
    mostraEsito(MCatalogo::RIPRISTINO_OPERAZIONE_COMPLETATA_SYNC);
}

void RipristinoView::anticrash()
{
    if (AntiCRASH::getOrdineOld())
        dispatchEvent(GO_ORDINE);
    else
        mostraEsito(MCatalogo::ANTICRASH_ERRORE);
}

SCHERMATA(RipristinoView, "RipristinoPage");
