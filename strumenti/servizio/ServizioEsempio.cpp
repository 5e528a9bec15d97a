#include "ServizioEsempio.h"

using namespace Qt::StringLiterals;

ServizioEsempio::ServizioEsempio(quint16 porta) : ServerProva(porta)
{
    serviAccesso();
    serviCartella();
    serviScarico();
}

QMap<QString, QString> ServizioEsempio::getInstallazione() const
{
    QMap<QString, QString> valori;
    for (const QString &server : {u"SITO"_s, u"PRODOTTO"_s, u"DOCUMENTI"_s, u"INVIO"_s, u"INVIO_CLOUD"_s})
        valori.insert("SERVER_"_L1 + server, url({}));
    valori.insert(u"SITO_CATALOGO"_s, url(u"/"_s));
    return valori;
}
