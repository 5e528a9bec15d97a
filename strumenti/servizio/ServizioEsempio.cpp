#include "ServizioEsempio.h"
#include "Esempio.h"

using namespace Qt::StringLiterals;

ServizioEsempio::ServizioEsempio(quint16 porta, const QString &azienda)
    : ServerProva(porta), m_azienda(azienda), m_cartelleAzienda{Esempio::getCartella(), Esempio::getCartellaFigure()}
{
    serviAccesso();
    serviAllegati();
    serviBackup();
    serviCartella();
    serviGeocodifica();
    serviScarico();
    serviInvio();
}

QMap<QString, QString> ServizioEsempio::getInstallazione() const
{
    QMap<QString, QString> valori;
    for (const QString &server : {u"SITO"_s, u"PRODOTTO"_s, u"DOCUMENTI"_s, u"INVIO"_s, u"INVIO_CLOUD"_s})
        valori.insert("SERVER_"_L1 + server, url({}));
    valori.insert(u"SITO_CATALOGO"_s, url(u"/"_s));
    valori.insert(u"MAPPA_INDIRIZZI"_s, url(u"/geo/cerca?q={q}"_s));
    // As public as the example's password; they let stored documents come back.
    valori.insert(u"CIFRATURA_PREFISSO"_s, u"esempio"_s);
    valori.insert(u"CIFRATURA_VETTORE"_s, u"0123456789012345"_s);
    return valori;
}
