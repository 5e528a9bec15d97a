#include "objects/articoli/ArticoloOrdinabile.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/HelperVarianti.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

void ArticoloOrdinabile::getFromRS(const Riga &riga)
{
    if (PreferenzeStatiche::isVariantiTabella)
        return getFromRSTabella(riga);
    DBObject::getFromRS(riga);
    leggiVarianti(riga);
}

void ArticoloOrdinabile::getFromRSTabella(const Riga &riga)
{
    DBObject::getFromRS(riga);
    setIdArticolo(riga.getTesto("articolo"));
    setId(m_idArticolo);
    leggiVarianti(riga);
    setDisponibilita(riga.getNumero("disponibilita"));
    if (riga.getIndice("prezzo") >= 0)
        setPrezzo(riga.getNumero("prezzo"));
}

void ArticoloOrdinabile::leggiVarianti(const Riga &riga)
{
    setVarianti({riga.getTesto("variante1"), riga.getTesto("variante2"), riga.getTesto("variante3"),
                 riga.getTesto("variante4"), riga.getTesto("variante5"), riga.getTesto("variante6")});
    m_deposito = riga.getTesto("deposito");
    m_immagine = riga.getTesto("immagine");
}

std::shared_ptr<ArticoloOrdinabile> ArticoloOrdinabile::getFromImageDescriptor(const ImageDescriptor &descriptor)
{
    const auto unita = std::make_shared<ArticoloOrdinabile>();
    unita->setId(descriptor.getIdArticolo());
    unita->setIdArticolo(descriptor.getIdArticolo());
    unita->setDisponibilita(descriptor.getDisponibilitaRaw());
    unita->m_immagine = descriptor.getImmagine();
    return unita;
}

std::shared_ptr<ArticoloOrdinabile> ArticoloOrdinabile::getFromVariante(const Variante &variante,
                                                                        const ImageDescriptor &descriptor)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = getFromImageDescriptor(descriptor);
    unita->m_immagine = variante.getImmagine();
    unita->setVarianti({variante.getVariante1(), variante.getVariante2(), variante.getVariante3(),
                        variante.getVariante4(), variante.getVariante5(), variante.getVariante6()});
    unita->m_numerico1 = variante.getNumerico1();
    unita->m_numerico2 = variante.getNumerico2();
    unita->m_step = variante.getStepGrezzo();
    unita->setDisponibilita(variante.getDisponibilita());
    if (PreferenzeStatiche::isVariantiForzaCodice)
        unita->m_codiceForzato = variante.getBarcode();

    unita->m_prezzo = variante.getPrezzo();
    if (PreferenzeStatiche::isVariantiListini) {
        unita->m_prezziListini = {{variante.getListini(), variante.getPrezzo()}};
        unita->m_prezzo = unita->getPrezzoVariante(AggiuntaPrezzi::getCodiceListinoCorrente());
    }
    return unita;
}

std::shared_ptr<Articolo> ArticoloOrdinabile::getArticolo() const
{
    if (!m_articolo) {
        m_articolo = ResolverGenerico::getInstance().getOggetto<Articolo>(
            PreferenzeStatiche::isVariantiTabella ? m_idArticolo : getId());
    }
    return m_articolo;
}

std::shared_ptr<Articolo> ArticoloOrdinabile::getArticoloOVuoto() const
{
    const std::shared_ptr<Articolo> articolo = getArticolo();
    return articolo ? articolo : std::make_shared<Articolo>();
}

QString ArticoloOrdinabile::getCodice() const
{
    const std::shared_ptr<Articolo> articolo = getArticolo();
    if (!articolo)
        return u""_s;
    return articolo->getCodice().isEmpty() ? articolo->getId() : articolo->getCodice();
}

QString ArticoloOrdinabile::getCodiceForzato(bool fallback) const
{
    return fallback && m_codiceForzato.isEmpty() ? getArticoloOVuoto()->getCodice() : m_codiceForzato;
}

QString ArticoloOrdinabile::getNota() const
{
    return getArticoloOVuoto()->getNota();
}

QString ArticoloOrdinabile::getBarcode() const
{
    return getArticoloOVuoto()->getBarcode();
}

double ArticoloOrdinabile::getScontomax() const
{
    return getArticoloOVuoto()->getScontoMax();
}

double ArticoloOrdinabile::getAliquotaIva() const
{
    return getArticoloOVuoto()->getAliquotaiva();
}

void ArticoloOrdinabile::setVariante(size_t indice, const QString &valore)
{
    m_varianti[indice] = Testo<2000>(valore);
    getStringaOrdinamento();
}

void ArticoloOrdinabile::setVarianti(const std::array<QString, 6> &valori)
{
    std::transform(valori.begin(), valori.end(), m_varianti.begin(),
                   [](const QString &valore) { return Testo<2000>(valore).valore(); });
    getStringaOrdinamento();
}

bool ArticoloOrdinabile::isOmaggio() const
{
    return M::isTestoDi(MCatalogo::OMAGGIO_VARIANTE, getVariante1());
}

QString ArticoloOrdinabile::getStringaOrdinamento()
{
    stringaOrdinamento =
        getVariante2()
        + (PreferenzeStatiche::isOrdinamentoTaglie ? HelperVarianti::getNumeroTaglia(getVariante1()) : getVariante1());
    return stringaOrdinamento;
}

double ArticoloOrdinabile::getStepValido() const
{
    return m_step != 0 ? m_step : getArticoloOVuoto()->getStep();
}

std::shared_ptr<ArticoloOrdinabile> ArticoloOrdinabile::clone() const
{
    const auto copia = std::make_shared<ArticoloOrdinabile>(*this);
    copia->m_isClone = true;
    copia->m_taglio = 0;
    copia->isSolaLettura = false;
    copia->m_prezzoOriginario = 0;
    copia->m_labelAggiuntivaVarianti = u""_s;
    return copia;
}

void ArticoloOrdinabile::diventaCloneDi(ArticoloOrdinabile &unita)
{
    if (unita.m_codiceForzato.isEmpty())
        unita.m_codiceForzato = m_codiceForzato;
    if (unita.m_prezzo == 0)
        unita.m_prezzo = m_prezzo;
    unita.m_prezziListini += m_prezziListini;
    unita.m_merce->disponibilita = std::max(unita.m_merce->disponibilita, m_merce->disponibilita);
    m_merce = unita.m_merce;
    m_isClone = true;
}

double ArticoloOrdinabile::getPrezzoVariante(const QString &listino) const
{
    if (m_prezziListini.isEmpty() || listino.isEmpty())
        return m_prezzo;
    double prezzo = 0;
    for (qsizetype i = 0; prezzo == 0 && i < m_prezziListini.size(); ++i) {
        prezzo = m_prezziListini[i].second;
        for (const QString &voce : m_prezziListini[i].first.split(u';')) {
            const QStringList parti = voce.split(u'=');
            if (parti.size() == 2 && parti[0] == listino)
                prezzo = HelperNumber::parse(parti[1]);
        }
    }
    return prezzo;
}

void ArticoloOrdinabile::setPrezzo(double prezzo)
{
    if (m_prezzoOriginario == 0)
        m_prezzoOriginario = m_prezzo;
    m_prezzo = prezzo;
}

double ArticoloOrdinabile::getPrezzoOriginario() const
{
    return m_prezzoOriginario != 0 ? m_prezzoOriginario : getPrezzoApplicabile();
}

double ArticoloOrdinabile::getPrezzoApplicabile() const
{
    if (m_prezzo != 0)
        return m_prezzo;
    const std::shared_ptr<Articolo> articolo = getArticolo();
    if (!articolo)
        return 0;
    const QString listinoOrdine = Ordini::getCodiceListinoCorrente();
    return listinoOrdine.isEmpty() ? articolo->getPrezzo()
                                   : articolo->getPrezzoListino(Listino::getCheVale(*articolo, listinoOrdine));
}

double ArticoloOrdinabile::getDisponibilita() const
{
    return HelperDisponibilita::getDisponibilita(*this);
}

QString ArticoloOrdinabile::getImmagine() const
{
    return GestoreImmaginiArticoli::getUrlImmagineNome(m_immagine, false, false);
}

double ArticoloOrdinabile::getOrdinati() const
{
    double ordinati = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : Ordini::getRigheAttuali()) {
        if (riga->riguarda(*this))
            ordinati += riga->getQuantita() + riga->getQuantitaOmaggio();
    }
    return ordinati;
}

double ArticoloOrdinabile::getOrdinatiConfezioni() const
{
    return getOrdinati() / getArticoloOVuoto()->getStep();
}

QString ArticoloOrdinabile::getDescrizioneOrdinati() const
{
    return getArticoloOVuoto()->getDescrizioneOrdinati(getOrdinati());
}

QString ArticoloOrdinabile::getVariantiPrezzo() const
{
    QStringList parti;
    if (!getVariante1().isEmpty())
        parti << Preferenze::getPreferenzaString(Definizioni::VARIANTE1) + u' ' + getVariante1();
    if (!getVariante2().isEmpty())
        parti << Preferenze::getPreferenzaString(Definizioni::VARIANTE2) + u' ' + getVariante2();
    const std::shared_ptr<Articolo> articolo = getArticoloOVuoto();
    if (m_prezzo > 0) {
        const QString &unita = articolo->getUnitadimisura();
        parti << "Prezzo "_L1 + HelperNumber::rappresenta(m_prezzo, 2) + u' ' + PreferenzeStatiche::valuta
                     + (unita.isEmpty() ? u""_s : u'/' + unita);
    }
    QString testo = parti.join(u' ');
    if (const double step = articolo->getStep(); step != 1)
        testo += " qta/conf: "_L1 + HelperNumber::rappresenta(step, 0);
    return testo;
}
