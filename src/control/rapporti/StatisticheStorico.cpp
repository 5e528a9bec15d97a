#include "control/rapporti/StatisticheStorico.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/testi/MCatalogo.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/ordini/StoricoArticolo.h"
#include "objects/rapporti/Statistica.h"

#include <QDateTime>

#include <map>
#include <optional>
#include <vector>

namespace {
/// Reads each text once: a million records share a few thousand articles, days and discounts.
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
            return leggi(testo.toString());
        Posto &posto = m_posti[chiave * 0x9E3779B97F4A7C15 >> (64 - BIT)]; // two texts of one place take turns
        if (posto.chiave != chiave)
            posto = {chiave, leggi(testo.toString())};
        return posto.valore;
    }

private:
    static constexpr int BIT = 15;
    struct Posto
    {
        quint64 chiave = 0;
        Valore valore{};
    };

    Valore leggi(const QString &testo)
    {
        const auto noto = m_letti.constFind(testo);
        return noto != m_letti.cend() ? *noto : *m_letti.insert(testo, m_leggi(testo));
    }

    std::function<Valore(const QString &)> m_leggi;
    QHash<QString, Valore> m_letti;
    std::vector<Posto> m_posti = std::vector<Posto>(1 << BIT);
};

/// What was bought, by the name of an article or a category and by month. Both go by numbers.
class Acquisti
{
public:
    struct Somma
    {
        double valore = 0;
        bool isUsata = false;
    };

    /// A month's year is as written: it names the series also when the date is no date.
    std::map<std::pair<QString, QString>, size_t> mesi;
    QHash<QString, size_t> nomi;
    std::vector<std::vector<Somma>> somme; ///< by name, then by month

    size_t getMese(const QString &data)
    {
        const QDate giorno = QDateTime::fromMSecsSinceEpoch(data.size() == 8 ? HelperDate::getFromYMD(data) : 0).date();
        const QString label = QString::asprintf("%04d-%02d", giorno.year(), giorno.month());
        return mesi.try_emplace({data.left(4), label}, mesi.size()).first->second;
    }
    size_t getNome(const QString &nome)
    {
        if (!nomi.contains(nome)) {
            nomi.insert(nome, somme.size());
            somme.emplace_back();
        }
        return nomi.value(nome);
    }

    /// The sums of thousands of articles don't fit the processor's cache. Reached in batches, they are fetched many at
    /// a time.
    void aggiungi(size_t nome, size_t mese, double valore)
    {
        m_lotto.push_back({nome, mese, valore});
        if (m_lotto.size() == LOTTO)
            sommaLotto();
    }
    void sommaLotto()
    {
        for (const Acquisto &acquisto : m_lotto) {
            std::vector<Somma> &sue = somme[acquisto.nome];
            if (acquisto.mese >= sue.size())
                sue.resize(mesi.size());
            sue[acquisto.mese] = {sue[acquisto.mese].valore + acquisto.valore, true};
        }
        m_lotto.clear();
    }

private:
    static constexpr size_t LOTTO = 1024;
    struct Acquisto
    {
        size_t nome;
        size_t mese;
        double valore;
    };

    std::vector<Acquisto> m_lotto;
};

Acquisti sommaAcquisti(const Soggetto *cliente, bool perCategoria, bool perImporto)
{
    using S = StoricoArticolo;
    Acquisti acquisti;
    Letture<size_t> leggiMese([&acquisti](const QString &data) { return acquisti.getMese(data); });
    Letture<double> leggiSconto(&HelperSconto::getSconto);
    Letture<std::optional<size_t>> leggiNome([&](const QString &codice) {
        const std::optional<QString> nome = S::getNomeGruppo(codice, perCategoria);
        return nome ? std::optional(acquisti.getNome(*nome)) : std::nullopt;
    });
    S::perOgniNota(cliente, [&](const QString &codice, const QString &nota) {
        const std::optional<size_t> nome = leggiNome(codice);
        if (!nome)
            return;
        S::perOgniRecord(nota, [&](std::span<const QStringView> campi) {
            double valore = HelperNumber::parse(campi[S::QUANTITA]);
            if (perImporto) {
                valore *= HelperNumber::parse(campi[S::PREZZO]);
                valore -= valore * leggiSconto(campi[S::SCONTI]) / 100;
            }
            acquisti.aggiungi(*nome, leggiMese(campi[S::DATA]), valore);
        });
    });
    acquisti.sommaLotto();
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
    for (const auto &[nome, posto] : acquisti.nomi.asKeyValueRange()) {
        const std::vector<Acquisti::Somma> &somme = acquisti.somme[posto];
        std::optional<QString> annoAperto;
        for (const auto &[mese, numero] : acquisti.mesi) {
            if (numero >= somme.size() || !somme[numero].isUsata)
                continue;
            const auto &[anno, label] = mese;
            if (annoAperto != anno) {
                annoAperto = anno;
                serie.emplaceBack(std::make_shared<SoggettoRapporto>(modello))->denominazione = conAnno(nome, anno);
            }
            serie.last()->graphicValues.append({label, somme[numero].valore});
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
