#include "objects/ordini/RigaOrdine.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"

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
        colonna<&RigaOrdine::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&RigaOrdine::m_unitadimisura>("unitadimisura", "VARCHAR(5)"),
        colonna<&RigaOrdine::m_step>("step", "FLOAT"),
        colonna<&RigaOrdine::m_quantitaOmaggio>("quantitaomaggio", "FLOAT"),
        colonna<&RigaOrdine::m_ivaOmaggio>("ivaomaggio", "FLOAT"),
        colonna<&RigaOrdine::m_tipoOmaggio>("tipoomaggio", "VARCHAR(20)"),
        colonna<&RigaOrdine::m_campo1>("campo1", "VARCHAR(200)"),
        colonna<&RigaOrdine::m_campo2>("campo2", "VARCHAR(200)"),
        colonna<&RigaOrdine::m_codiceIva>("codiceiva", "VARCHAR(20)"),
        colonna<&RigaOrdine::m_codiceIvaOmaggio>("codiceivaomaggio", "VARCHAR(20)"),
    };
    static const Tabella tabella{"righe", colonne};
    return tabella;
}

RigaOrdine::RigaOrdine() : m_aliquotaIva(PreferenzeStatiche::aliquotaIvaDefault)
{ }

void RigaOrdine::getFromRS(const Riga &riga)
{
    DBObject::getFromRS(riga);
    if (m_sconti.isEmpty()) {
        const auto aggiungi = [&](const char *colonna, QStringView tipo) {
            m_sconti = HelperSconto::setSconto(m_sconti, HelperNumber::getTesto(riga.getNumero(colonna)), tipo);
        };
        aggiungi("sconto", HelperSconto::SCONTO_MANUALE);
        aggiungi("sconto2", HelperSconto::SCONTO_QUANTITA);
    }
    setModificato(true);
}

bool RigaOrdine::riguarda(const ArticoloOrdinabile &unita) const
{
    if (unita.getCodice() != getCodiceArticolo())
        return false;
    const std::array varianti{getVariante1(), m_variante2, m_variante3, m_variante4, m_variante5, m_variante6};
    for (uint i = 0; i < varianti.size(); ++i) {
        // The value that carries the details of the discounts tells no variants apart.
        if (i + 1 != PreferenzeStatiche::numeroVarianteDettagliSconto && varianti[i] != unita.getVarianti()[i])
            return false;
    }
    return m_codice.isEmpty() || m_codice == unita.getCodiceForzato();
}

void RigaOrdine::setOrdine(const DBObject *ordine)
{
    imposta(m_ordine, ordine ? ordine->getId() : getRiferimento({}));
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
    if (!m_articoloLetto)
        m_articoloLetto = ResolverGenerico::getInstance().getOggetto<Articolo>(m_articolo);
    return m_articoloLetto;
}

const QString &RigaOrdine::getCodiceArticolo() const
{
    if (m_codiceArticolo.isEmpty()) {
        if (const std::shared_ptr<Articolo> articolo = getArticolo())
            m_codiceArticolo = articolo->getCodice().isEmpty() ? articolo->getId() : articolo->getCodice();
    }
    return m_codiceArticolo;
}

QString RigaOrdine::getCodiceForzato() const
{
    const bool isForzato = PreferenzeStatiche::isVariantiForzaCodice && !m_codice.isEmpty();
    return isForzato || isFuoriMagazzino() ? m_codice : getCodiceArticolo();
}

QString RigaOrdine::getVariante1() const
{
    const bool isNota =
        isFuoriMagazzino() && Preferenze::getPreferenzaBoolean(Definizioni::FUORI_MAGAZZINO_VARIANTE1_NOTA);
    return isNota ? m_nota : m_variante1;
}

QString RigaOrdine::getNota() const
{
    return isFuoriMagazzino() ? u""_s : m_nota;
}

void RigaOrdine::setPrezzo(double prezzo)
{
    imposta(m_prezzo, HelperNumber::arrotondaIntermedio(prezzo));
}

void RigaOrdine::salva()
{
    if (isSegnatoModificato())
        DBObject::salva();
}

void RigaOrdine::getFromXML(const ElementoXML &xml)
{
    DBObject::getFromXML(xml);
}
