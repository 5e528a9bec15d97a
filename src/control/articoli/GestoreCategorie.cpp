#include "control/articoli/GestoreCategorie.h"

#include "common/preferenze/Preferenze.h"
#include "database/ResolverGenerico.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace {
/// "01 Alfa" sorts as "Alfa".
QString senzaCodice(QString azienda)
{
    static const QRegularExpression codice(u"\\d+ (?=.)"_s);
    const QRegularExpressionMatch trovato = codice.match(azienda);
    return azienda.remove(trovato.capturedStart(), trovato.capturedLength());
}
} // namespace

QStringList GestoreCategorie::getAziendePossibili()
{
    QStringList aziende =
        ResolverGenerico::getInstance().getValoriCampoQuery(u"SELECT DISTINCT categoria FROM articoli "
                                                            "WHERE categoria <> '' AND nascosto = 0 "
                                                            "ORDER BY categoria"_s);
    if (Preferenze::getPreferenzaBoolean(Definizioni::MULTIAZIENDA_ORDINA_CODICE))
        std::stable_sort(aziende.begin(), aziende.end(),
                         [](const QString &a, const QString &b) { return senzaCodice(a) < senzaCodice(b); });
    return aziende;
}
