#include "common/preferenze/CopiaPreferenze.h"

#include "common/preferenze/Preferenze.h"

#include <vector>

using namespace Qt::StringLiterals;

QString CopiaPreferenze::crea()
{
    const QMap<QString, QString> preferenze = Preferenze::getTuttePreferenze();
    QString testo;
    for (auto voce = preferenze.begin(); voce != preferenze.end(); ++voce) {
        // CR LF ends an entry, so a value's own line breaks are kept as LF.
        testo += voce.key() + u'|' + QString(voce.value()).replace("\r\n"_L1, "\n"_L1) + "\r\n"_L1;
    }
    return testo;
}

int CopiaPreferenze::ripristina(const QString &testo)
{
    std::vector<std::pair<QString, QString>> voci;
    // A text that was edited by hand may have lost its CRs.
    for (const QString &riga : testo.split(testo.contains("\r\n"_L1) ? u"\r\n"_s : u"\n"_s)) {
        const qsizetype separatore = riga.indexOf(u'|');
        if (separatore > 0)
            voci.emplace_back(riga.first(separatore), riga.sliced(separatore + 1));
        else if (separatore < 0 && !voci.empty())
            voci.back().second += riga;
    }

    const Preferenze::Gruppo gruppo;
    for (const auto &[chiave, valore] : voci)
        Preferenze::setPreferenzaString(chiave, valore);
    return int(voci.size());
}
