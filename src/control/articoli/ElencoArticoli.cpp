#include "control/articoli/ElencoArticoli.h"

#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"

using namespace Qt::StringLiterals;

namespace {
constexpr int TESSERE_PER_PAGINA = 40; // read well within a frame
constexpr int PAGINE_TENUTE = 25;

std::shared_ptr<ImageDescriptor> nuovoSeparatore(const QString &testo)
{
    const auto tessera = std::make_shared<ImageDescriptor>();
    tessera->setSeparatore();
    tessera->setDescrizione(testo);
    return tessera;
}
} // namespace

void ElencoArticoli::Tessere::aggiungi(std::span<const qint64> articoli)
{
    m_articoli.insert(m_articoli.end(), articoli.begin(), articoli.end());
    m_fini.push_back(int(m_articoli.size()));
}

std::span<const qint64> ElencoArticoli::Tessere::operator[](int indice) const
{
    return {m_articoli.begin() + (indice == 0 ? 0 : m_fini[indice - 1]), m_articoli.begin() + m_fini[indice]};
}

ElencoArticoli::ElencoArticoli(Tessere tessere, Lettura lettura, Memoria memoria)
    : m_tessere(std::move(tessere)), m_lettura(std::move(lettura)),
      m_pagine(memoria == Memoria::Tutte ? std::numeric_limits<int>::max() : PAGINE_TENUTE)
{ }

ElencoArticoliPtr ElencoArticoli::getVuoto()
{
    return std::make_shared<ElencoArticoli>(Tessere(), Lettura());
}

ElencoArticoliPtr ElencoArticoli::getAvviso(const QString &testo)
{
    Tessere unica;
    unica.aggiungi({});
    const auto elenco = std::make_shared<ElencoArticoli>(unica, Lettura());
    elenco->m_pagine.insert(0, new ListaDi<ImageDescriptor>{nuovoSeparatore(testo)});
    return elenco;
}

std::shared_ptr<ImageDescriptor> ElencoArticoli::at(int indice) const
{
    if (indice < 0 || indice >= size())
        return nullptr;
    const int pagina = indice / TESSERE_PER_PAGINA;
    if (!m_pagine.contains(pagina)) {
        const ListaDi<ImageDescriptor> lette = leggiPagina(pagina);
        m_pagine.insert(pagina, new ListaDi<ImageDescriptor>(lette));
    }
    return m_pagine[pagina]->at(indice % TESSERE_PER_PAGINA);
}

ListaDi<ImageDescriptor> ElencoArticoli::leggiPagina(int pagina) const
{
    const int prima = pagina * TESSERE_PER_PAGINA;
    ListaDi<ImageDescriptor> lette(std::min(TESSERE_PER_PAGINA, size() - prima));
    QStringList liste;
    for (int posto = 0; posto < lette.size(); ++posto) {
        QStringList articoli;
        for (const qint64 id : m_tessere[prima + posto])
            articoli.append(QString::number(id));
        liste.append(u'[' + articoli.join(u',') + u']');
    }
    Valori valori = m_lettura.valori;
    valori.first() = QString(u'[' + liste.join(u',') + u']');
    ResolverGenerico::getInstance().perOgniRiga(m_lettura.sql, valori, [&](const Riga &riga) {
        const auto tessera = std::make_shared<ImageDescriptor>();
        tessera->getFromRS(riga);
        lette[riga.getIntero(0)] = tessera;
    });
    for (std::shared_ptr<ImageDescriptor> &tessera : lette) {
        if (!tessera)
            tessera = nuovoSeparatore(u""_s);
    }
    return lette;
}

ListaDi<ImageDescriptor> ElencoArticoli::getPrime(int numero) const
{
    ListaDi<ImageDescriptor> prime;
    for (int indice = 0; indice < size() && indice != numero; ++indice)
        prime.append(at(indice));
    return prime;
}

int ElencoArticoli::indexOf(const QString &idArticolo) const
{
    const qint64 id = idArticolo.toLongLong();
    for (int indice = 0; indice < size(); ++indice) {
        if (const auto articoli = m_tessere[indice]; std::ranges::find(articoli, id) != articoli.end())
            return indice;
    }
    return -1;
}

ElencoArticoliPtr ElencoArticoli::conAggiunte(const Tessere &aggiunte) const
{
    Tessere tutte = m_tessere;
    for (int indice = 0; indice < aggiunte.size(); ++indice)
        tutte.aggiungi(aggiunte[indice]);
    return std::make_shared<ElencoArticoli>(std::move(tutte), m_lettura);
}
