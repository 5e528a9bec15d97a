#include "views/ordine/PopupDatiMancanti.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using T = MCatalogo;

namespace {
constexpr VoceModulo DATO_TESTO{.nome = u"dato", .etichetta = u""};
constexpr VoceModulo DATO_CODICE{.nome = u"codice", .etichetta = u"", .genere = GenereCampo::CODICE};
constexpr VoceModulo DATO_EMAIL{.nome = u"email", .etichetta = u"", .genere = GenereCampo::EMAIL};

const VoceModulo &getVoce(const QString &codice)
{
    const bool isCodice =
        T::CLIENTI_PARTITAIVA == codice || T::CLIENTI_CODICEFISCALE == codice || T::CLIENTI_CAP == codice;
    return T::CLIENTI_MAIL == codice ? DATO_EMAIL : isCodice ? DATO_CODICE : DATO_TESTO;
}
} // namespace

void PopupDatiMancanti::apriPopupDatiMancanti(const QList<DatoMancante> &dati, Continua continua)
{
    GestorePopup::apri<PopupDatiMancanti>(dati, std::move(continua));
}

PopupDatiMancanti::PopupDatiMancanti(const QList<DatoMancante> &dati, Continua continua)
    : Popup(u"PopupDatiMancantiPage"_s), m_dati(dati), m_continua(std::move(continua))
{
    for (const DatoMancante &dato : dati)
        aggiungiCampo(dato);
}

void PopupDatiMancanti::aggiungiCampo(const DatoMancante &dato)
{
    auto *campo = new CampoModulo(getVoce(dato.codice));
    campo->setParent(this);
    campo->setEtichetta(dato.descrizione);
    campo->inizia(dato.testo);
    if (!dato.valori.isEmpty()) {
        campo->setScelta([campo, valori = dato.valori](QObject *) {
            PopupListaGenerico::apri(campo, {}, valori,
                                     [campo, valori](int indice) { campo->setValore(valori.at(indice)); });
        });
    }
    m_campi.append(campo);
}

QString PopupDatiMancanti::getText() const
{
    const auto isMailConsigliata = [](const DatoMancante &dato) {
        return T::CLIENTI_MAIL == dato.codice && !dato.isNecessario;
    };
    QString testo = M::m(T::ORDINE_DATI_MANCANTI);
    if (std::ranges::any_of(m_dati, &DatoMancante::isNecessario))
        testo += u'\n' + M::m(T::ORDINE_DATI_MANCANTI_ASTERISCO);
    if (std::ranges::any_of(m_dati, isMailConsigliata))
        testo += u'\n' + M::m(T::ORDINE_DATI_MANCANTI_EMAIL);
    return testo;
}

void PopupDatiMancanti::avanti()
{
    if (isChiuso())
        return;
    const bool isForzati = Preferenze::getPreferenzaBoolean(Definizioni::DATI_MANCANTI_FORZATI);
    for (qsizetype i = 0; i < m_dati.size(); ++i) {
        m_dati[i].testo = m_campi.at(i)->getValore();
        if (isForzati && m_dati[i].isNecessario && m_dati[i].testo.isEmpty()) {
            m_campi.at(i)->segnala();
            return PopupOk::apriPopupOk(M::m(T::DATI_MANCANTI_ERRORE));
        }
        try {
            m_campi.at(i)->controllaTenuto(Clienti::getTenuto(m_dati.at(i)));
        } catch (const EccezioneCampo &) {
            m_campi.at(i)->segnala();
            throw;
        }
    }
    if (m_continua(m_dati))
        close();
}
