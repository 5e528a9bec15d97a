#include "objects/ordini/Ordine.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

const Tabella &Ordine::tabella()
{
    static constexpr Colonna colonne[] = {
        colonna<&Ordine::m_data>("data", "BIGINT"),
        colonna<&Ordine::getIdCliente, &Ordine::setIdCliente>("cliente", "BIGINT"),
        colonna<&Ordine::m_stato>("stato", "VARCHAR(50)"),
        colonna<&Ordine::m_dataPrevista>("dataprevista", "BIGINT"),
        colonna<&Ordine::m_luogoConsegna>("luogoconsegna", "VARCHAR(255)"),
        colonna<&Ordine::m_numeroOrdine>("numeroordine", "VARCHAR(50)"),
        colonna<&Ordine::m_nota>("nota", "VARCHAR(255)"),
        colonna<&Ordine::m_tipoPagamento>("tipopagamento", "VARCHAR(50)"),
        colonna<&Ordine::m_spedizione>("spedizione", "VARCHAR(50)"),
        colonna<&Ordine::m_speseSpedizione>("spesespedizione", "FLOAT"),
        colonna<&Ordine::m_spesePagamento>("spesepagamento", "FLOAT"),
        colonna<&Ordine::m_tipoDocumento>("tipodocumento", "VARCHAR(5)"),
        colonna<&Ordine::m_scontoImporto>("scontoimporto", "FLOAT DEFAULT 0"),
        colonna<&Ordine::m_scontoPercentuale>("scontopercentuale", "FLOAT DEFAULT 0"),
        colonna<&Ordine::m_tsRighe>("tsrighe", "BIGINT"),
        colonna<&Ordine::m_dataFine>("datafine", "BIGINT"),
        colonna<&Ordine::m_isInviaMailCliente>("inviamailcliente", "SMALLINT"),
        colonna<&Ordine::getIdSede, &Ordine::setIdSede>("sede", "BIGINT"),
        colonna<&Ordine::m_isReinvia>("reinvia", "SMALLINT"),
        colonna<&Ordine::m_azienda>("azienda", "VARCHAR(50)"),
        colonna<&Ordine::m_agente>("agente", "VARCHAR(50)"),
        colonna<&Ordine::m_cloud>("cloud", "SMALLINT"),
        colonna<&Ordine::m_sconti>("sconti", "VARCHAR(50)"),
        colonna<&Ordine::m_scontiPredefinitiRighe>("scontipredefinitirighe", "VARCHAR(50)"),
        colonna<&Ordine::m_listino>("listino", "VARCHAR(50)"),
        colonna<&Ordine::m_firma1>("firma1", "VARCHAR(20000)"),
        colonna<&Ordine::m_firma2>("firma2", "VARCHAR(20000)"),
        colonna<&Ordine::m_stato2>("stato2", "SMALLINT"),
        colonna<&Ordine::m_isIgnoraSconti>("ignorasconti", "SMALLINT"),
        colonna<&Ordine::m_isSpeseSpedizioneManuali>("spesespedizionemanuali", "SMALLINT"),
        colonna<&Ordine::m_sezionale>("sezionale", "VARCHAR(10)"),
        colonna<&Ordine::m_stato3>("stato3", "VARCHAR(2000)"),
        colonna<&Ordine::m_cacheTotali>("cachetotali", "VARCHAR(2000)"),
        colonna<&Ordine::m_campo1>("campo1", "VARCHAR(200)"),
        colonna<&Ordine::m_campo2>("campo2", "VARCHAR(200)"),
        colonna<&Ordine::m_campo3>("campo3", "VARCHAR(200)"),
        colonna<&Ordine::m_campo4>("campo4", "VARCHAR(200)"),
    };
    static const Tabella tabella{"ordini", colonne};
    return tabella;
}

Ordine::Ordine()
    : m_data(QDateTime::currentMSecsSinceEpoch()), m_stato(Definizioni::ORDINE_STATO_BOZZA),
      m_tipoDocumento(PreferenzeStatiche::tipoDocumentoPredefinito),
      m_isInviaMailCliente(Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_PROPONI_EMAIL_CLIENTE, true))
{
    if (const uint giorni = Preferenze::getPreferenzaUInt(Definizioni::DATA_PREVISTA_GIORNI_FUTURI))
        m_dataPrevista = QDateTime::fromMSecsSinceEpoch(m_data).addDays(giorni).toMSecsSinceEpoch();
}

QString Ordine::getTipoDocumento() const
{
    return m_tipoDocumento.isEmpty() ? Definizioni::TIPODOCUMENTO_ORDINE.toString() : m_tipoDocumento;
}

void Ordine::setNota(const QString &nota)
{
    m_nota = nota.left(PreferenzeStatiche::lunghezzaNotaOrdine);
}

void Ordine::setSpeseSpedizione(double importo, bool forza)
{
    if (m_isSpeseSpedizioneManuali && !forza)
        return;
    m_isSpeseSpedizioneManuali = false;
    m_speseSpedizione = importo;
}
