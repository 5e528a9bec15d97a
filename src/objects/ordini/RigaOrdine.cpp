#include "objects/ordini/RigaOrdine.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/aggiunta/AggiuntaCondizioni.h"
#include "control/articoli/TestoSql.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

#include <QDir>
#include <QUrl>

using namespace Qt::StringLiterals;

const Tabella &RigaOrdine::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&RigaOrdine::getIdArticolo, &RigaOrdine::setIdArticolo>("articolo", "BIGINT"),
        colonna<&RigaOrdine::m_quantita>("quantita", "FLOAT"),
        colonna<&RigaOrdine::getPrezzo, &RigaOrdine::setPrezzo>("prezzo", "FLOAT"),
        colonnaDisusata("sconto", "FLOAT"),
        colonna<&RigaOrdine::m_nota>("nota", "VARCHAR(255)"),
        colonna<&RigaOrdine::m_ordine>("ordine", "BIGINT"),
        colonna<&RigaOrdine::m_variante1>("variante1", "VARCHAR(255)"),
        colonna<&RigaOrdine::m_variante2>("variante2", "VARCHAR(255)"),
        colonna<&RigaOrdine::m_aliquotaIva>("aliquotaiva", "FLOAT"),
        colonna<&RigaOrdine::m_codice>("codice", "VARCHAR(50)"),
        colonna<&RigaOrdine::m_listino>("listino", "VARCHAR(50)"),
        colonna<&RigaOrdine::m_variante3>("variante3", "VARCHAR(255)"),
        colonna<&RigaOrdine::m_variante4>("variante4", "VARCHAR(255)"),
        colonnaDisusata("sconto2", "FLOAT"),
        colonna<&RigaOrdine::m_variante5>("variante5", "VARCHAR(255)"),
        colonna<&RigaOrdine::m_variante6>("variante6", "VARCHAR(255)"),
        colonna<&RigaOrdine::getSconti, &RigaOrdine::setSconti>("sconti", "VARCHAR(50)"),
        colonna<&RigaOrdine::getUnitadimisuraForzata, &RigaOrdine::setUnitadimisura>("unitadimisura", "VARCHAR(5)"),
        colonna<&RigaOrdine::m_step>("step", "FLOAT"),
        colonna<&RigaOrdine::m_quantitaOmaggio>("quantitaomaggio", "FLOAT"),
        colonna<&RigaOrdine::m_ivaOmaggio>("ivaomaggio", "FLOAT"),
        colonna<&RigaOrdine::m_tipoOmaggio>("tipoomaggio", "VARCHAR(20)"),
        colonna<&RigaOrdine::m_campo1>("campo1", "VARCHAR(200)"),
        colonna<&RigaOrdine::m_campo2>("campo2", "VARCHAR(200)"),
        colonna<&RigaOrdine::m_codiceIva>("codiceiva", "VARCHAR(20)"),
        colonna<&RigaOrdine::m_codiceIvaOmaggio>("codiceivaomaggio", "VARCHAR(20)"),
        colonna<&RigaOrdine::m_accordo>("accordo", "VARCHAR(500)"),
    };
    static const Tabella tabella{"righe", colonne};
    return tabella;
}

RigaOrdine::RigaOrdine() : m_aliquotaIva(PreferenzeStatiche::aliquotaIvaDefault)
{ }

std::shared_ptr<RigaOrdine> RigaOrdine::getRigaOrdine(const ArticoloOrdinabile &unita)
{
    const auto nuova = std::make_shared<RigaOrdine>();
    nuova->setIdArticolo(unita.getId());
    const QString codice = unita.getCodice();
    if (const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine()) {
        for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe(false)) {
            if (riga->getCodiceArticolo() != codice || !riga->riguarda(unita))
                continue;
            nuova->m_righeImportate.append(riga);
            nuova->m_quantita = HelperNumber::pulisci(nuova->m_quantita + riga->m_quantita);
            nuova->m_quantitaOmaggio = HelperNumber::pulisci(nuova->m_quantitaOmaggio + riga->m_quantitaOmaggio);
        }
    }

    const ListaDi<RigaOrdine> &importate = nuova->m_righeImportate;
    if (!importate.isEmpty()) {
        const RigaOrdine &ultima = *importate.last();
        nuova->m_tipoOmaggio = ultima.m_tipoOmaggio;
        nuova->m_nota = ultima.m_nota;
        nuova->m_campo1 = ultima.m_campo1;
        nuova->m_campo2 = ultima.m_campo2;
        nuova->m_accordo = ultima.m_accordo;
    }
    if (importate.size() == 1) {
        const RigaOrdine &unica = *importate.first();
        nuova->m_sconti = unica.m_sconti;
        nuova->m_listino = unica.m_listino;
        if (PreferenzeStatiche::isArticoliStepMultipliEsclusivi) {
            nuova->m_step = unica.m_step;
            nuova->m_unitadimisura = unica.m_unitadimisura;
        }
    }

    const double prezzo = importate.isEmpty() ? unita.getPrezzoApplicabile() : importate.last()->m_prezzo;
    nuova->m_prezzo = numeroFinito(HelperNumber::arrotondaCalcolo(prezzo));
    nuova->m_codiceArticolo = codice;
    nuova->setVarianti(unita.getVarianti());
    nuova->m_barcode = unita.getBarcode();
    nuova->setAliquotaIva(AggiuntaCondizioni::getAliquotaIva(unita));
    nuova->m_immagine = unita.getImmagine();
    if (PreferenzeStatiche::isVariantiForzaCodice)
        nuova->setCodiceForzato(unita.getCodiceForzato());
    nuova->setModificato(false);
    return nuova;
}

bool RigaOrdine::riguarda(const ArticoloOrdinabile &unita) const
{
    for (uint numero = 1; numero <= 6; ++numero) {
        // The value that carries the details of the discounts tells no variants apart.
        if (numero != PreferenzeStatiche::numeroVarianteDettagliSconto
            && getVariante(numero) != unita.getVarianti()[numero - 1])
            return false;
    }
    return unita.getCodice() == getCodiceArticolo() && (m_codice.isEmpty() || m_codice == unita.getCodiceForzato());
}

std::shared_ptr<RigaOrdine> RigaOrdine::getUnitadimisuraStepForzati(const ImageDescriptor &descriptor)
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (!ordine)
        return nullptr;
    for (const std::shared_ptr<RigaOrdine> &riga : ordine->getRighe(false)) {
        if (!std::ranges::all_of(riga->getVarianti(), &QString::isEmpty))
            return nullptr;
        if (riga->getCodiceArticolo() == descriptor.getCodice())
            return riga;
    }
    return nullptr;
}

ListaDi<RigaOrdine> RigaOrdine::getRigheArticolo(const Articolo &articolo)
{
    return ResolverGenerico::getInstance().getLista<RigaOrdine>(u"SELECT * FROM righe WHERE articolo = ?"_s,
                                                                {articolo.getId()});
}

std::shared_ptr<RigaOrdine> RigaOrdine::clone(const RigaOrdine &riga)
{
    const auto copia = std::make_shared<RigaOrdine>(riga);
    static_cast<DBObject &>(*copia) = DBObject();
    return copia;
}

void RigaOrdine::getFromRS(const Riga &riga)
{
    DBObject::getFromRS(riga);
    if (!PreferenzeStatiche::isVariantiTabella) { // the M of "S, M" was once stored with its blank
        for (QString *valore : {&m_variante1, &m_variante2, &m_variante3, &m_variante4, &m_variante5, &m_variante6})
            *valore = valore->trimmed();
    }
    if (m_sconti.isEmpty() && m_accordo.isEmpty())
        setScontiLegacy(riga.getNumero("sconto"), riga.getNumero("sconto2"));
    m_codiceArticolo = riga.getTesto("codicearticolo");
    setModificato(true);
}

void RigaOrdine::setScontiLegacy(double manuale, double quantita)
{
    const auto testo = [](double sconto) { return HelperNumber::getTesto(numeroFinito(sconto)); };
    const QString primo = HelperSconto::setSconto({}, testo(manuale), HelperSconto::SCONTO_MANUALE);
    setSconti(HelperSconto::setSconto(primo, testo(quantita), HelperSconto::SCONTO_QUANTITA));
}

void RigaOrdine::salva()
{
    if (isSegnatoModificato())
        DBObject::salva();
}

std::shared_ptr<Ordine> RigaOrdine::getOrdine() const
{
    return ResolverGenerico::getInstance().getOggetto<Ordine>(m_ordine);
}

void RigaOrdine::setOrdine(const DBObject *ordine)
{
    cambia(m_ordine, ordine ? ordine->getId() : getRiferimento({}));
}

void RigaOrdine::setGenitore(const DBObject &genitore)
{
    if (genitore.getTipoBean() == Definizioni::ORDINE && genitore.getId() != m_ordine)
        setOrdine(&genitore);
}

void RigaOrdine::setIdArticolo(const QString &id)
{
    m_articolo = getRiferimento(id);
    m_codiceArticolo.clear();
    m_articoloLetto.reset();
}

const std::shared_ptr<Articolo> &RigaOrdine::getArticolo() const
{
    if (!m_articoloLetto && !isFuoriMagazzino())
        m_articoloLetto = ResolverGenerico::getInstance().getOggetto<Articolo>(m_articolo);
    if (m_articoloLetto) {
        const QString &codice = m_articoloLetto->getCodice();
        m_codiceArticolo = codice.isEmpty() ? m_articoloLetto->getId() : codice;
    }
    return m_articoloLetto;
}

void RigaOrdine::setArticolo(const std::shared_ptr<Articolo> &articolo)
{
    const std::shared_ptr<Articolo> nuovo = articolo; // it may be this line's own
    setIdArticolo(nuovo ? nuovo->getId() : QString());
    m_articoloLetto = nuovo;
    setPrezzo(nuovo ? nuovo->getPrezzo() : 0);
    if (HelperSconto::getScontoSpecifico(m_sconti, HelperSconto::SCONTO_SOGGETTO) != 0)
        return;
    if (const std::shared_ptr<Soggetto> cliente = OrdineCorrente::getCliente())
        HelperSconto::setScontoRiga(this, cliente->getSconti(), HelperSconto::SCONTO_SOGGETTO);
}

void RigaOrdine::caricaArticoli(const ListaDi<RigaOrdine> &righe)
{
    QMultiHash<QString, const RigaOrdine *> attese;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        if (!riga->m_articoloLetto && !riga->isFuoriMagazzino())
            attese.insert(riga->m_articolo, riga.get());
    }
    if (attese.isEmpty())
        return;
    const ListaDi<Articolo> articoli = ResolverGenerico::getInstance().getLista<Articolo>(
        u"SELECT * FROM articoli WHERE id IN (SELECT CAST(value AS INTEGER) FROM json_each(?))"_s,
        {TestoSql::getElenco(attese.uniqueKeys())});
    for (const std::shared_ptr<Articolo> &articolo : articoli) {
        for (auto [riga, fine] = attese.equal_range(articolo->getId()); riga != fine; ++riga)
            (*riga)->m_articoloLetto = articolo;
    }
}

void RigaOrdine::caricaCodici(const ListaDi<RigaOrdine> &righe)
{
    ListaDi<RigaOrdine> senzaCodice;
    std::ranges::copy_if(righe, std::back_inserter(senzaCodice),
                         [](const auto &riga) { return riga->m_codiceArticolo.isEmpty(); });
    caricaArticoli(senzaCodice);
}

const QString &RigaOrdine::getCodiceArticolo() const
{
    if (m_codiceArticolo.isEmpty())
        getArticolo();
    return m_codiceArticolo;
}

QString RigaOrdine::getCampoArticolo(uint numero) const
{
    const Articolo *articolo = getArticolo().get();
    if (!articolo || numero < 1 || numero > 3)
        return {};
    return numero == 1 ? articolo->getCampo1() : numero == 2 ? articolo->getCampo2() : articolo->getCampo3();
}

QString RigaOrdine::getCodiceForzato() const
{
    const bool isForzato = (PreferenzeStatiche::isVariantiForzaCodice || m_isCodiceImposto) && !m_codice.isEmpty();
    return isForzato || isFuoriMagazzino() ? m_codice : getCodiceArticolo();
}

void RigaOrdine::imponiCodice(const QString &codice)
{
    setCodiceForzato(codice);
    m_isCodiceImposto = true;
}

QString RigaOrdine::getDescrizioneArticolo() const
{
    if (isFuoriMagazzino())
        return m_nota;
    return getArticolo() ? m_articoloLetto->getDescrizione() : u""_s;
}

double RigaOrdine::getPeso() const
{
    return getArticolo() ? HelperNumber::arrotonda(m_articoloLetto->getPeso() * m_quantita, 2) : 0;
}

double RigaOrdine::getNumerico1() const
{
    return getArticolo() ? m_articoloLetto->getNumerico1() : 0;
}

double RigaOrdine::getNumerico2() const
{
    return getArticolo() ? m_articoloLetto->getNumerico2() : 0;
}

QString RigaOrdine::caricaImmagine() const
{
    if (isFuoriMagazzino())
        return u""_s;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    const QStringList dellaVariante = resolver.getValoriCampoQuery(
        u"SELECT immagine FROM varianti WHERE articolo = ? AND immagine <> '' AND IFNULL(variante1, '') = ?"
        " AND IFNULL(variante2, '') = ? AND IFNULL(variante3, '') = ? AND IFNULL(variante4, '') = ?"
        " AND IFNULL(variante5, '') = ? AND IFNULL(variante6, '') = ? ORDER BY rowid LIMIT 1"_s,
        {m_articolo, m_variante1, m_variante2, m_variante3, m_variante4, m_variante5, m_variante6});
    m_immagine = dellaVariante.value(0, m_immagine);
    if (m_immagine.isEmpty()) {
        m_immagine =
            resolver
                .getValoriCampoQuery(u"SELECT immagine FROM articoli WHERE id = ? AND immagine <> ''"_s, {m_articolo})
                .value(0);
    }
    return m_immagine;
}

QString RigaOrdine::caricaImmagineUrl() const
{
    QString file = caricaImmagine();
    if (file.isEmpty())
        return u""_s;
    if (const QUrl url(file); url.isLocalFile())
        file = url.toLocalFile();
    else if (!file.contains(u':') && !file.contains(u'/'))
        file = QDir(PreferenzeStaticheCommon::cartellaImmagini).filePath(file);
    const QFileInfo info(file);
    return info.isAbsolute() && info.isFile() ? QUrl::fromLocalFile(file).toString() : u""_s;
}

QString RigaOrdine::getVariante1() const
{
    const bool isNota =
        isFuoriMagazzino() && Preferenze::getPreferenzaBoolean(Definizioni::FUORI_MAGAZZINO_VARIANTE1_NOTA);
    return isNota ? m_nota : m_variante1;
}

std::array<QString, 6> RigaOrdine::getVarianti() const
{
    return {getVariante1(), m_variante2, m_variante3, m_variante4, m_variante5, m_variante6};
}

void RigaOrdine::setVarianti(const std::array<QString, 6> &valori)
{
    for (uint i = 0; i < valori.size(); ++i)
        setVariante(i + 1, valori[i]);
}

QString RigaOrdine::*RigaOrdine::getCampoVariante(uint numero)
{
    static constexpr std::array campi{&RigaOrdine::m_variante1, &RigaOrdine::m_variante2, &RigaOrdine::m_variante3,
                                      &RigaOrdine::m_variante4, &RigaOrdine::m_variante5, &RigaOrdine::m_variante6};
    return numero >= 1 && numero <= campi.size() ? campi[numero - 1] : nullptr;
}

QString RigaOrdine::getVariante(uint numero) const
{
    if (numero == 1)
        return getVariante1();
    const auto campo = getCampoVariante(numero);
    return campo ? this->*campo : u""_s;
}

void RigaOrdine::setVariante(uint numero, const QString &valore)
{
    if (const auto campo = getCampoVariante(numero))
        cambia(this->*campo, valore);
}

QString RigaOrdine::getNota() const
{
    return isFuoriMagazzino() ? u""_s : m_nota;
}

bool RigaOrdine::isOmaggio() const
{
    return M::isTestoDi(MCatalogo::OMAGGIO_VARIANTE, getVariante1());
}

QString RigaOrdine::getTipoOmaggio(bool forza) const
{
    return forza || m_quantitaOmaggio != 0 || getScontoLegacy() >= 100 ? m_tipoOmaggio : u""_s;
}

void RigaOrdine::setPrezzo(double prezzo)
{
    cambia(m_prezzo, HelperNumber::arrotondaIntermedio(prezzo));
}

void RigaOrdine::setSconti(const QString &sconti)
{
    // Half a term would be another discount: M12 for M12.5.
    constexpr qsizetype LUNGHEZZA = 50;
    m_sconti =
        sconti.size() <= LUNGHEZZA ? sconti : sconti.first(std::max<qsizetype>(0, sconti.lastIndexOf(u'+', LUNGHEZZA)));
}

double RigaOrdine::getScontoLegacy() const
{
    return numeroFinito(HelperSconto::getSconto(m_sconti));
}

void RigaOrdine::cambia(QString &campo, const QString &valore)
{
    campo = valore;
    setModificato(true);
}

void RigaOrdine::cambia(double &campo, double valore)
{
    campo = numeroFinito(valore);
    setModificato(true);
}
