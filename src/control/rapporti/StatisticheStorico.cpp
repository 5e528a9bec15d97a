#include "control/rapporti/StatisticheStorico.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>

#include <map>
#include <optional>
#include <vector>

namespace {
/// Reads each short text once: a million records share a few thousand days, prices and discounts.
template<class Valore>
class Letture
{
public:
    explicit Letture(std::function<Valore(const QString &)> leggi) : m_leggi(std::move(leggi)) { }

    Valore operator()(QStringView testo)
    {
        // Up to nine ASCII characters fit one number, behind a bit that marks where they start.
        quint64 chiave = 1;
        char16_t tutti = 0;
        for (const QChar carattere : testo) {
            chiave = chiave << 7 | carattere.unicode();
            tutti |= carattere.unicode();
        }
        if (testo.size() > 9 || tutti > 0x7F)
            return m_leggi(testo.toString());
        Posto &posto = m_posti[chiave * 0x9E3779B97F4A7C15 >> (64 - BIT)]; // two texts of one place take turns
        if (posto.chiave != chiave)
            posto = {chiave, m_leggi(testo.toString())};
        return posto.valore;
    }

private:
    static constexpr int BIT = 15;
    struct Posto
    {
        quint64 chiave = 0;
        Valore valore{};
    };

    std::function<Valore(const QString &)> m_leggi;
    std::vector<Posto> m_posti = std::vector<Posto>(1 << BIT);
};

/// What was bought, by the name of an article or a category and by month.
struct Acquisti
{
    /// A number for each month that occurs. Its year is as written: it names the series also when the date is no date.
    std::map<std::pair<QString, QString>, size_t> mesi;
    QHash<QString, std::vector<std::optional<double>>> somme; ///< by those numbers

    size_t getMese(const QString &data)
    {
        const QDate giorno = QDateTime::fromMSecsSinceEpoch(data.size() == 8 ? HelperDate::getFromYMD(data) : 0).date();
        const QString label = QString::asprintf("%04d-%02d", giorno.year(), giorno.month());
        return mesi.try_emplace({data.left(4), label}, mesi.size()).first->second;
    }
};

Acquisti sommaAcquisti(const Soggetto *cliente, bool perCategoria, bool perImporto)
{
    using S = StoricoArticolo;
    Acquisti acquisti;
    QHash<QString, size_t> giorni; // a date is too slow to read to be read twice
    Letture<size_t> leggiMese([&](const QString &data) {
        const auto noto = giorni.constFind(data);
        return noto != giorni.cend() ? *noto : *giorni.insert(data, acquisti.getMese(data));
    });
    Letture<double> leggiNumero(&HelperNumber::parse);
    Letture<double> leggiSconto(&HelperSconto::getSconto);
    S::perOgniNota(cliente, perCategoria, [&](const QString &nome, const QString &nota) {
        std::vector<std::optional<double>> &somme = acquisti.somme[nome];
        S::perOgniRecord(nota, [&](std::span<const QStringView> campi) {
            double valore = leggiNumero(campi[S::QUANTITA]);
            if (perImporto) {
                valore *= leggiNumero(campi[S::PREZZO]);
                valore -= valore * leggiSconto(campi[S::SCONTI]) / 100;
            }
            const size_t mese = leggiMese(campi[S::DATA]);
            somme.resize(acquisti.mesi.size());
            somme[mese] = somme[mese].value_or(0) + valore;
        });
    });
    return acquisti;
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
    QList<std::shared_ptr<SoggettoRapporto>> &serie = statistica->soggettiRapporti;
    const Acquisti acquisti = sommaAcquisti(cliente, gruppo == PerCategoria, misura == Importo);
    for (const auto &[nome, somme] : acquisti.somme.asKeyValueRange()) {
        std::optional<QString> annoAperto;
        for (const auto &[mese, numero] : acquisti.mesi) {
            if (numero >= somme.size() || !somme[numero])
                continue;
            const auto &[anno, label] = mese;
            if (annoAperto != anno) {
                annoAperto = anno;
                serie.emplaceBack(std::make_shared<SoggettoRapporto>(modello))->denominazione = conAnno(nome, anno);
            }
            serie.last()->graphicValues.append({label, *somme[numero]});
        }
    }
    for (const std::shared_ptr<SoggettoRapporto> &una : std::as_const(serie)) {
        double totale = 0;
        for (const GraphicValue &punto : std::as_const(una->graphicValues))
            totale += punto.value;
        una->importo = HelperNumber::rappresentaTotale(totale);
    }
    statistica->normalizzaAnnoMese();
    statistica->ordinaPerNome();
    return serie.isEmpty() ? nullptr : statistica;
}
