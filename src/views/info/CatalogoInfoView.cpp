#include "views/info/CatalogoInfoView.h"

#include "common/preferenze/Preferenze.h"
#include "control/ciclo/FunzioniNative.h"
#include "themes/AppAssets.h"
#include "views/Schermate.h"

#include <QUrl>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
using Azione = void (*)(const QString &valore);

struct Riga
{
    Chiave chiave;
    Chiave figura;
    Azione azione;
    Chiave descrizione = u""; ///< what stands before the value
    Chiave chiaveDescrizione = u""; ///< the setting that may replace it
};

void mostraSullaMappa(const QString &indirizzo)
{
    FunzioniNative::inviaRichiesta(u"https://www.openstreetmap.org/search?query="_s
                                   + QString::fromLatin1(QUrl::toPercentEncoding(indirizzo)));
}

void apriSito(const QString &indirizzo)
{
    FunzioniNative::aprisito(indirizzo);
}

void scriviWhatsapp(const QString &numero)
{
    FunzioniNative::aprisito(u"https://wa.me/"_s + numero);
}

constexpr Riga righe[] = {
    {D::INFO_INDIRIZZO, AppAssets::MAP, &mostraSullaMappa},
    {D::INFO_INDIRIZZO2, AppAssets::MAP, &mostraSullaMappa},
    {D::INFO_TELEFONO_1, AppAssets::TEL2, &FunzioniNative::telefona, u"Telefono:"},
    {D::INFO_TELEFONO_2, AppAssets::TEL2, &FunzioniNative::telefona, u"Telefono:"},
    {D::INFO_FAX_1, AppAssets::TELFAX, &FunzioniNative::telefona, D::INFO_FAX_1_DESCRIZIONE_DEFAULT,
     D::INFO_FAX_1_DESCRIZIONE},
    {D::INFO_FAX_2, AppAssets::TELFAX, &FunzioniNative::telefona, D::INFO_FAX_2_DESCRIZIONE_DEFAULT,
     D::INFO_FAX_2_DESCRIZIONE},
    {D::INFO_EMAIL, AppAssets::MAIL, &FunzioniNative::email},
    {D::INFO_SITO_WEB, AppAssets::WEB, &apriSito},
    {D::INFO_WHATSAPP, AppAssets::CONTATTO_WHATSAPP, &scriviWhatsapp},
};

QString getTesto(const Riga &riga, const QString &valore)
{
    if (riga.descrizione.isEmpty())
        return valore;
    const QString descrizione = riga.chiaveDescrizione.isEmpty()
                                    ? riga.descrizione.toString()
                                    : Preferenze::getPreferenzaString(riga.chiaveDescrizione, riga.descrizione);
    return descrizione + u' ' + valore;
}
} // namespace

void CatalogoInfoView::inizializza()
{
    m_nomeAzienda = Preferenze::getPreferenzaString(D::INFO_NOME_AZIENDA);
    for (const Riga &riga : righe) {
        const QString valore = Preferenze::getPreferenzaString(riga.chiave);
        if (valore.isEmpty())
            continue;
        m_gruppo += QVariant::fromValue(RecapitoAzienda{riga.figura, getTesto(riga, valore)});
        m_azioni += [azione = riga.azione, valore] { azione(valore); };
    }
}

SCHERMATA(CatalogoInfoView, "CatalogoInfoPage");
