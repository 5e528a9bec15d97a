#include "control/rapporti/StatisticheStorico.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>

namespace {
/// Reads each text once: a million records share a few thousand days, prices and discounts.
template<auto leggi>
class Letture
{
public:
    using Valore = decltype(leggi(QString()));

    /// The answer holds until the next call.
    const Valore &operator()(QStringView testo)
    {
        auto letto = m_letti.constFind(QString::fromRawData(testo.data(), testo.size()));
        if (letto == m_letti.cend()) {
            const QString copia = testo.toString();
            letto = m_letti.insert(copia, leggi(copia));
        }
        return *letto;
    }

private:
    QHash<QString, Valore> m_letti;
};

struct MeseDiAcquisto
{
    QString anno; ///< as it is written: it names the series also when the date can't be read
    QString label;
};

MeseDiAcquisto leggiMese(const QString &data)
{
    const QDate giorno = QDateTime::fromMSecsSinceEpoch(data.size() == 8 ? HelperDate::getFromYMD(data) : 0).date();
    return {data.left(4), QString::asprintf("%04d-%02d", giorno.year(), giorno.month())};
}

/// What was bought of one article or category. It has few years, and a year few months: both are searched in a row.
class Acquisti
{
public:
    struct Anno
    {
        QString anno;
        QList<GraphicValue> mesi;
        double totale = 0;
    };

    void aggiungi(const MeseDiAcquisto &mese, double valore)
    {
        Anno &anno = trova(anni, &Anno::anno, mese.anno);
        anno.totale += valore;
        trova(anno.mesi, &GraphicValue::label, mese.label).value += valore;
    }

    QList<Anno> anni;

private:
    template<class Voce>
    static Voce &trova(QList<Voce> &voci, QString Voce::*chiave, const QString &cercata)
    {
        for (Voce &voce : voci) {
            if (std::ranges::equal(std::as_const(voce.*chiave), cercata))
                return voce;
        }
        voci.emplaceBack().*chiave = cercata;
        return voci.last();
    }
};

QHash<QString, Acquisti> sommaAcquisti(const Soggetto *cliente, bool perCategoria, bool perImporto)
{
    using S = StoricoArticolo;
    Letture<&leggiMese> mese;
    Letture<&HelperNumber::parse> numero;
    Letture<&HelperSconto::getSconto> sconto;
    QHash<QString, Acquisti> somme;
    S::perOgniNota(cliente, perCategoria, [&](const QString &nome, const QString &nota) {
        Acquisti &acquisti = somme[nome];
        S::perOgniRecord(nota, [&](std::span<const QStringView> campi) {
            double valore = numero(campi[S::QUANTITA]);
            if (perImporto) {
                valore *= numero(campi[S::PREZZO]);
                valore -= valore * sconto(campi[S::SCONTI]) / 100;
            }
            acquisti.aggiungi(mese(campi[S::DATA]), valore);
        });
    });
    return somme;
}
} // namespace

std::shared_ptr<Statistica> StatisticheStorico::getStatisticaStorico(const QString &titolo, const Soggetto *cliente,
                                                                     Gruppo gruppo, Misura misura)
{
    SoggettoRapporto modello;
    modello.tipo = SoggettoRapporto::TIPO_PRODOTTI;
    modello.label = M::m(misura == Importo ? MCatalogo::RAPPORTI_IMPORTO : MCatalogo::RAPPORTI_NUMERO);
    const auto conAnno = StoricoArticolo::getChiaveConAnno();

    const auto statistica = std::make_shared<Statistica>(Statistica{titolo, {}});
    QHash<QString, Acquisti> somme = sommaAcquisti(cliente, gruppo == PerCategoria, misura == Importo);
    for (auto [nome, acquisti] : somme.asKeyValueRange()) {
        for (Acquisti::Anno &anno : acquisti.anni) {
            SoggettoRapporto &serie =
                *statistica->soggettiRapporti.emplaceBack(std::make_shared<SoggettoRapporto>(modello));
            serie.denominazione = conAnno(nome, anno.anno);
            serie.importo = HelperNumber::rappresentaTotale(anno.totale);
            serie.graphicValues = std::move(anno.mesi);
        }
    }
    statistica->normalizzaAnnoMese();
    statistica->ordinaPerNome();
    return statistica->soggettiRapporti.isEmpty() ? nullptr : statistica;
}
