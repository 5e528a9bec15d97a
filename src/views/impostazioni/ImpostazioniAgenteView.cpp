#include "common/NumeroDigitato.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/GestoreStampa.h"
#include "invio/FornitoreInvioMailFTP.h"
#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/PopupNumeroDocumenti.h"
#include "views/impostazioni/VociImpostazioni.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupListaGenerico.h"

using namespace vociimpostazioni;

namespace {
/// What is typed stays as it is: the screen must see whether it is a number.
constexpr GenereCampo ALIQUOTA{.tastiera = Qt::ImhFormattedNumbersOnly};

template<const auto &chiave>
bool isImpostata()
{
    return Preferenze::getPreferenzaBoolean(chiave);
}

bool isInvioMailFTP()
{
    auto *operazioni = OperazioniPianificateCatalogo::getInstance();
    return operazioni && std::dynamic_pointer_cast<FornitoreInvioMailFTP>(operazioni->getFornitoreInvio());
}

constexpr VoceModulo VOCI_AGENTE[] = {
    gruppo(T::BOTTONI_IMPOSTAZIONI_AGENTE, campo(u"nome", T::IMPOSTAZIONI_AGENTE_NOME, {D::NOME_AGENTE})),
    campo(u"email", T::IMPOSTAZIONI_AGENTE_MAIL, {D::EMAIL_AGENTE}, GenereCampo::EMAIL),
    campo(u"codice", T::IMPOSTAZIONI_AGENTE_CODICE, {D::CODICE_AGENTE_DANEA}),
    campo(u"aliquota", T::IMPOSTAZIONI_AGENTE_ALIQUOTA,
          {.mostrata = intero<D::ALIQUOTA_IVA, uint(D::ALIQUOTA_IVA_DEFAULT)>}, ALIQUOTA),
    interruttore(u"geoAvvio", T::GEO_AVVIO, {D::GEO_AVVIO}, isImpostata<D::GEO_ABILITATA>),

    gruppo(T::IMPOSTAZIONI_GRUPPO_ORDINI, interruttore(u"ordineVeloce", T::ORDINE_VELOCE, {D::ORDINE_VELOCE})),
    interruttore(u"taglieColori", T::IMPOSTAZIONI_AGENTE_TAGLIE_COLORI,
                 {.chiave = D::TAGLIE_COLORI_POPUP, .mostrata = inUso<PS::isTaglieColoriPopup>}),
    interruttore(u"prezzoManuale", T::IMPOSTAZIONI_AGENTE_PREZZO_MANUALE_RIGA, {D::PREZZO_MANUALE_IN_RIGA_ORDINE},
                 [] { return !PS::isPrezzoManualeProibito || Modalita::isModalitaTitolare(); }),
    interruttore(u"chiediQuantita", T::ORDINA_INTERA_CHIEDI_QUANTITA, {D::ORDINA_INTERA_CHIEDI_QUANTITA, acceso()},
                 isImpostata<D::ORDINA_INTERA_CATEGORIA_2>),
    interruttore(u"nascondiTotale", T::NASCONDI_TOTALE,
                 {.chiave = D::ORDINE_MOSTRA_TOTALE_PARZIALE, .predefinito = acceso(), .isInversa = true}),
    // It can be switched off here, never on.
    interruttore(u"autosalva", T::IMPOSTAZIONI_AGENTE_SALVATAGGIO_AUTOMATICO, {D::AUTOSALVAORDINI},
                 isImpostata<D::AUTOSALVAORDINI>),

    // What it shows may be the choice of one document type, which must not become everybody's by itself.
    gruppo(T::BOTTONI_IMPOSTAZIONI_CATALOGO,
           interruttore(u"nascondiIndisponibili", T::IMPOSTAZIONI_AGENTE_NASCONDI_ARTICOLI,
                        {.chiave = D::ARTICOLI_NASCONDI_INDISPONIBILI,
                         .mostrata = inUso<PS::isNascondiIndisponibili>,
                         .scrittura = Scrittura::SeCambiata})),
    interruttore(u"soloFoto", T::IMPOSTAZIONI_AGENTE_SOLO_FOTO, {D::ARTICOLI_FILTRA_FOTO}),
    interruttore(u"salvaPosizione", T::ARTICOLI_SALVA_POSIZIONE, {D::ARTICOLI_SALVA_POSIZIONE}),

    gruppo(T::IMPOSTAZIONI_GRUPPO_DOCUMENTI,
           interruttore(u"immaginiPDF", T::IMPOSTAZIONI_AGENTE_IMMAGINI_PDF, {D::PDF_IMMAGINI_PRODOTTI})),
    interruttore(u"ignoraErroreMail", T::INVIO_IGNORA_ERRORE_MAIL,
                 {D::INVIO_IGNORA_ERRORE_MAIL, acceso(D::INVIO_IGNORA_ERRORE_MAIL_DEFAULT)}, isInvioMailFTP),
    campo(u"stampa", T::STAMPA_METODO, {.mostrata = GestoreStampa::getMetodoCorrente}, GenereCampo::AZIONE,
          [] { return PS::isStampaAbilitata; }),
    azione(u"numerazione", T::IMPOSTAZIONI_AGENTE_NUMERAZIONE),
};

/// Who the agent is, and his own choices for orders and the catalogue. It leads to the numbering of documents.
class ImpostazioniAgenteView : public ImpostazioniModuloView
{
public:
    ImpostazioniAgenteView() : ImpostazioniModuloView(T::IMPOSTAZIONI_AGENTE_TITLE, VOCI_AGENTE, Ricarica::Si) { }

protected:
    void carica() override
    {
        const bool isBloccato = isImpostata<D::AGENTE_VERIFICATO>() && isImpostata<D::AGENTE_CAMPI_BLOCCATI>();
        getCampo(u"email").setAttivo(!isImpostata<D::AGENTE_EMAIL_PROIBITA>());
        getCampo(u"codice").setAttivo(!isBloccato && !isImpostata<D::AGENTE_CODICE_BLOCCATO>());
        getCampo(u"numerazione").setAttivo(!isBloccato);
        getCampo(u"prezzoManuale").setAttivo(!PS::isPrezzoManualeDinamico);
        quando(u"stampa", [this](CampoModulo &) { scegliMetodoStampa(); });
        quando(u"numerazione", [](CampoModulo &) { GestorePopup::apri<PopupNumeroDocumenti>(); });
    }

    /// A slip of the finger must not make the next orders free of VAT: what is no rate leaves the stored one.
    void salva() override
    {
        const CampoModulo &digitata = getCampo(u"aliquota");
        bool isNumero = false;
        const double aliquota = QString(digitata.getValore()).remove(u'%').replace(u',', u'.').toDouble(&isNumero);
        if (digitata.isCambiato() && isNumero && !NumeroDigitato::isCodice(digitata.getValore()) && aliquota >= 0
            && aliquota <= std::numeric_limits<quint32>::max())
            Preferenze::setPreferenzaUInt(D::ALIQUOTA_IVA, quint32(aliquota));
    }

private:
    void scegliMetodoStampa()
    {
        const QStringList metodi = GestoreStampa::getMetodi();
        CampoModulo &campo = getCampo(u"stampa");
        PopupListaGenerico::apri(&campo, M::m(T::STAMPA_METODO), metodi, [metodi, &campo](int indice) {
            GestoreStampa::setMetodo(metodi.at(indice));
            campo.inizia(metodi.at(indice));
        });
    }
};
} // namespace

SCHERMATA(ImpostazioniAgenteView, "ImpostazioniModuloPage");
