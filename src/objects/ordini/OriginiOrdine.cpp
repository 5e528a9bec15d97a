#include "objects/ordini/OriginiOrdine.h"

#include "common/preferenze/Definizioni.h"
#include "common/rete/HelperJSON.h"
#include "control/prezzi/NumeroFinito.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

namespace {
constexpr Chiave ORIGINI = u"ori";
constexpr Chiave SPESE = u"spe";
constexpr Chiave PROPRIE = u"pro";
constexpr Chiave DIGITATE = u"dig";

constexpr std::pair<Chiave, bool OriginiOrdine::*> SEGNI[] = {
    {u"lis", &OriginiOrdine::isListinoDelCliente},  {u"pag", &OriginiOrdine::isPagamentoProposto},
    {u"sco", &OriginiOrdine::isScontoDelPagamento}, {u"met", &OriginiOrdine::isSpedizioneScelta},
    {u"cos", &OriginiOrdine::isProprieDelMetodo},   {u"not", &OriginiOrdine::isNotaDelCliente},
};
} // namespace

OriginiOrdine OriginiOrdine::da(const QString &cacheTotali)
{
    const QJsonObject membri = HelperJSON::getObjectDaString(cacheTotali)[ORIGINI].toObject();
    OriginiOrdine origini;
    for (const auto &[nome, segno] : SEGNI)
        origini.*segno = membri[nome].toBool();
    origini.spese = Spese(std::clamp(membri[SPESE].toInt(), int(Spese::Proprie), int(Spese::Promozione)));
    origini.proprie = numeroFinito(membri[PROPRIE].toDouble());
    origini.isProprieDigitate = membri[DIGITATE].toBool();
    return origini;
}

QString OriginiOrdine::scrivi(const QString &cacheTotali) const
{
    QJsonObject membri;
    for (const auto &[nome, segno] : SEGNI) {
        if (this->*segno)
            membri[nome] = true;
    }
    if (spese != Spese::Proprie) {
        membri[SPESE] = int(spese);
        membri[PROPRIE] = proprie;
        membri[DIGITATE] = isProprieDigitate;
    }
    QJsonObject cache = HelperJSON::getObjectDaString(cacheTotali);
    if (cache[ORIGINI].toObject() == membri)
        return cacheTotali;
    cache[ORIGINI] = membri;
    return QString::fromUtf8(QJsonDocument(cache).toJson(QJsonDocument::Compact));
}
