#include "control/clienti/ListaClienti.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

ListaClienti::ListaClienti(const QStringList &id)
{
    m_voci.reserve(id.size());
    for (const QString &uno : id)
        m_voci.append({uno});
}

std::shared_ptr<Soggetto> ListaClienti::getCliente(qsizetype posizione)
{
    Voce &voce = m_voci[posizione];
    if (!voce.cliente) {
        const bool isConSospeso = PreferenzeStatiche::isCaricaSempreSospesi;
        const ListaDi<Soggetto> trovati = ResolverGenerico::getInstance().getLista<Soggetto>(
            isConSospeso ? u"SELECT *, (SELECT TOTAL(totale) - TOTAL(saldato) FROM sospesi WHERE soggetto = ?1) "
                           "AS sospeso FROM soggetti WHERE id = ?1"_s
                         : u"SELECT * FROM soggetti WHERE id = ?1"_s,
            {voce.id});
        if (!trovati.isEmpty())
            voce.cliente = trovati.first();
    }
    return voce.cliente;
}
