#include "export/formati/FornitoreFilePipe.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "export/formati/DatiExport.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/EspansioneRighe.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

namespace {
/// The records of one export, with the settings that decide on them.
class RecordPipe
{
public:
    RecordPipe(const Ordine &ordine, const QString &fineRiga) : m_ordine(ordine), m_fineRiga(fineRiga) { }

    QString scrivi(const QString &agente);

private:
    using P = Preferenze;
    /// How many fields each version of the layout has, from 1 on; later versions, and 0, have them all.
    static constexpr std::array CAMPI_TESTATA{22, 22, 22, 23, 23, 25};
    static constexpr std::array CAMPI_RIGA{17, 19, 22, 22, 23, 23};

    static QString pulito(QString testo);
    static QString piano(const QString &testo) { return pulito(HelperString::rimuoviReturn(testo)); }
    static QStringList getAnagrafica(const QString &tipo, const Soggetto *soggetto);
    QString importo(double valore) const
    {
        return m_isPunto ? numero(valore) : HelperNumber::rappresentaTotale(valore);
    }
    QString prezzo(double valore) const
    {
        return m_isPunto ? numero(valore) : HelperNumber::rappresentaIntermedio(valore);
    }
    /// What a price is multiplied by keeps all its decimals.
    QString fattore(double valore) const
    {
        const QString arrotondato = importo(valore);
        return HelperNumber::parse(arrotondato) == valore ? arrotondato : numero(valore).replace(u'.', u',');
    }
    QString getConsegna() const;
    QString getCodice(const RigaOrdine &riga) const;
    QString getDescrizione(const RigaOrdine &riga) const;
    QString getQuantita(const RigaOrdine &riga) const;
    QString getVarianteLibera(const RigaOrdine &riga, uint numero) const;

    void aggiungi(const QStringList &campi) { m_testo += campi.join(u'|') + m_fineRiga; }
    void aggiungi(QStringList campi, const std::array<int, 6> &perVersione);
    void aggiungiTestata(const QString &agente);
    void aggiungiSoggetti(const Soggetto *cliente);
    void aggiungiRiga(const RigaOrdine &riga, int posizione);
    /// A line that has no article: its first eleven fields, and its kind.
    void aggiungiRigaLibera(const QStringList &inizio, const QString &genere);
    void aggiungiNoteCliente(const Soggetto &cliente, int righeScritte);

    const Ordine &m_ordine;
    const QString m_fineRiga;
    const uint m_versione = P::getPreferenzaUInt(D::PIPE_VERSIONE);
    const bool m_isPunto = P::getPreferenzaBoolean(D::PIPE_SEPARATORE_PUNTO);
    const bool m_isCodiceForzato = P::getPreferenzaBoolean(D::PIPE_CODICE_RIGA_FORZATO);
    const bool m_isBarcode = P::getPreferenzaBoolean(D::BARCODE_CODICE_PIPE);
    const bool m_isConfezioni = P::getPreferenzaBoolean(D::PIPE_QUANTITA_CONFEZIONI);
    const bool m_isScontoTestuale = P::getPreferenzaBoolean(D::PIPE_SCONTO_TESTUALE);
    const bool m_isScontoPadre = P::getPreferenzaBoolean(D::OMAGGI_SCONTO_PADRE);
    /// From this one on, the fields of the variants carry the article's free fields.
    const uint m_primaVarianteLibera = P::getPreferenzaBoolean(D::PIPE_VARIANTI456_LIBERI)  ? 4
                                       : P::getPreferenzaBoolean(D::PIPE_VARIANTI56_LIBERI) ? 5
                                                                                            : 7;
    const QString m_modelloDescrizione = P::getPreferenzaString(D::PIPE_PATTERN_DESCRIZIONE_RIGA);
    const QString m_primaDiVariante = P::getPreferenzaString(D::PIPE_VARIANTE1_DESCRIZIONE);
    const QString m_omaggioVuoto = P::getPreferenzaString(D::PIPE_TIPO_OMAGGIO_VUOTO);
    QString m_testo;
};

QString RecordPipe::scrivi(const QString &agente)
{
    const std::shared_ptr<Soggetto> cliente = m_ordine.getCliente();
    aggiungiTestata(agente);
    aggiungiSoggetti(cliente.get());

    ListaDi<RigaOrdine> righe = m_ordine.getRighe(P::getPreferenzaBoolean(D::OMAGGI_PIPE_LEGACY),
                                                  P::getPreferenzaBoolean(D::PIPE_SDOPPIA_RIGHE_NOTE),
                                                  P::getPreferenzaBoolean(D::PIPE_RIGA_NOTA_ORDINE), true);
    RigaOrdine::caricaArticoli(righe);
    if (P::getPreferenzaBoolean(D::PIPE_ESPLODI_DISTINTA))
        righe = EspansioneRighe::getRigheEsplodiDistinta(righe);
    int posizione = 0;
    for (const auto &riga : std::as_const(righe))
        aggiungiRiga(*riga, ++posizione);

    if (const QString tipo = P::getPreferenzaString(D::PIPE_PREFISSO_FUORI_MAGAZZINO); !tipo.isEmpty()) {
        for (const auto &riga : m_ordine.getRigheFuoriMagazzino()) {
            aggiungiRigaLibera({tipo,
                                QString::number(++posizione),
                                pulito(riga->getCodiceForzato()),
                                pulito(riga->getDescrizioneArticolo()),
                                {},
                                {},
                                fattore(riga->getQuantita()),
                                prezzo(riga->getPrezzo()),
                                u"0"_s,
                                importo(riga->getPrezzoUnitarioScontato()),
                                importo(riga->getAliquotaIva())},
                               u"0"_s);
        }
    }
    if (cliente && P::getPreferenzaBoolean(D::PIPE_NOTE_CLIENTE))
        aggiungiNoteCliente(*cliente, posizione);
    return m_testo;
}

QString RecordPipe::pulito(QString testo)
{
    return testo.remove(u'|').replace(u'\r', "\\r"_L1).replace(u'\n', "\\n"_L1);
}

QStringList RecordPipe::getAnagrafica(const QString &tipo, const Soggetto *soggetto)
{
    using S = Soggetto;
    QStringList campi{tipo, oppure(soggetto ? pulito(soggetto->getCodice()) : QString(), u"0"_s)};
    for (const auto campo :
         {&S::getDenominazione, &S::getCodiceFiscale, &S::getPartitaIva, &S::getIndirizzo, &S::getComune, &S::getCap,
          &S::getProvincia, &S::getNazione, &S::getTelefono, &S::getFax, &S::getCellulare, &S::getEmail, &S::getPec})
        campi.append(soggetto ? pulito((soggetto->*campo)()) : QString());
    campi.append(soggetto ? piano(soggetto->getNote()) : QString());
    return campi;
}

QString RecordPipe::getConsegna() const
{
    if (m_ordine.getDataPrevista() > HelperDate::getDataMaxOrario(m_ordine.getData()))
        return HelperDate::getYMD(m_ordine.getDataPrevista());
    return P::getPreferenzaBoolean(D::PIPE_DATA_PREVISTA_UGUALE_VUOTA) ? QString()
                                                                       : HelperDate::getYMD(m_ordine.getData());
}

QString RecordPipe::getCodice(const RigaOrdine &riga) const
{
    const QString codice = oppure(m_isCodiceForzato ? riga.getCodiceForzato() : QString(), riga.getCodiceArticolo());
    return m_isBarcode && riga.getArticolo() ? oppure(riga.getArticolo()->getBarcode(), codice) : codice;
}

QString RecordPipe::getDescrizione(const RigaOrdine &riga) const
{
    if (!m_modelloDescrizione.isEmpty())
        return GestoreDescrizioni::interpreta(m_modelloDescrizione, &riga);
    if (m_primaDiVariante.isEmpty() || riga.getVariante1().isEmpty())
        return riga.getDescrizioneArticolo();
    return riga.getDescrizioneArticolo() + m_primaDiVariante + riga.getVariante1();
}

QString RecordPipe::getQuantita(const RigaOrdine &riga) const
{
    if (!m_isConfezioni)
        return fattore(riga.getQuantita());
    return numero(riga.getQuantita() / (riga.getArticolo() ? riga.getArticolo()->getStep() : 1));
}

QString RecordPipe::getVarianteLibera(const RigaOrdine &riga, uint numero) const
{
    if (numero < m_primaVarianteLibera)
        return riga.getVariante(numero);
    return riga.getCampoArticolo(numero - m_primaVarianteLibera + 1);
}

void RecordPipe::aggiungi(QStringList campi, const std::array<int, 6> &perVersione)
{
    if (m_versione >= 1 && m_versione <= perVersione.size())
        campi.resize(perVersione[m_versione - 1]);
    aggiungi(campi);
}

void RecordPipe::aggiungiTestata(const QString &agente)
{
    const Ordine &o = m_ordine;
    const double imponibile = o.getTotaleImponibile(); // first: it brings the costs up to date
    double acconto = 0;
    tenta([&] { acconto = getAcconto(o); });
    const double ultimaSync = P::getPreferenzaNumber(D::ULTIMA_SYNC_RIUSCITA);
    const QDate scaricato =
        ultimaSync > 0 ? QDateTime::fromMSecsSinceEpoch(qint64(std::min(ultimaSync, 1e14))).date() : QDate(1970, 1, 1);
    const QStringList campi{
        u"01"_s,
        oppure(P::getPreferenzaString(D::PIPE_CODICE_AGENTE_FORZATO), agente),
        QString::number(o.getNumeroOrdine()),
        HelperDate::getYMD(o.getData()),
        getConsegna(), // 5
        pulito(o.getLuogoConsegna()),
        piano(o.getNota()),
        pulito(o.getTipoPagamento()),
        importo(o.getSpesePagamento()),
        pulito(o.getSpedizione()), // 10
        importo(o.getSpeseSpedizione()),
        importo(o.getScontoImporto()),
        importo(o.getScontoPercentuale()),
        o.getTipoDocumento(),
        importo(acconto), // 15
        pulito(o.getAzienda()),
        numero(imponibile),
        numero(o.getTotaleIva()),
        numero(o.getTotaleIvato()),
        Modalita::getModalitaLettera(), // 20
        o.getListino(),
        HelperDate::getYMD(o.getDataFine() != 0 ? o.getDataFine() : o.getData()),
        pulito(o.getSezionaleForzato()),
        HelperDate::getYMD(QDateTime::currentMSecsSinceEpoch()),
        scaricato.toString(u"yyyyMMdd"), // 25
        pulito(GestoreDescrizioni::getIdentificativoDocumento(o)),
        pulito(o.getCampo1()),
        pulito(o.getCampo2()),
        pulito(o.getCampo3()),
        pulito(o.getCampo4()), // 30
    };
    aggiungi(campi, CAMPI_TESTATA);
}

void RecordPipe::aggiungiSoggetti(const Soggetto *cliente)
{
    const std::shared_ptr<Soggetto> sede = m_ordine.getSede();
    if (cliente) {
        QStringList campi = getAnagrafica(u"02"_s, cliente);
        for (const QString &campo :
             {sede ? sede->getCodice() : QString(), cliente->getCodiceFattura(), cliente->getCampo1(),
              cliente->getCampo2(), cliente->getCampo3(), cliente->getCoordinate(), cliente->getAgente()})
            campi.append(pulito(campo));
        aggiungi(campi);
    }
    if (sede || P::getPreferenzaBoolean(D::PIPE_SEDE_OBBLIGATORIA))
        aggiungi(getAnagrafica(u"03"_s, sede.get()));
}

void RecordPipe::aggiungiRiga(const RigaOrdine &riga, int posizione)
{
    const QString &sconti = riga.getSconti();
    const QStringList campi{
        u"99"_s,
        QString::number(posizione),
        pulito(getCodice(riga)),
        pulito(getDescrizione(riga)),
        pulito(riga.getVariante1()), // 5
        pulito(riga.getVariante2()),
        getQuantita(riga),
        prezzo(riga.getPrezzo()),
        m_isScontoTestuale ? HelperSconto::rappresenta(ValoriRiga::getScontiEsatti(riga), HelperSconto::TIPO_EXPORT)
                           : fattore(riga.getScontoLegacy()),
        importo(riga.getPrezzoUnitarioScontato()), // 10
        importo(riga.getAliquotaIva()),
        piano(riga.getNota()),
        piano(riga.getVariante3()),
        piano(getVarianteLibera(riga, 4)),
        piano(getVarianteLibera(riga, 5)), // 15
        piano(getVarianteLibera(riga, 6)),
        numero(riga.getQuantitaOmaggio()),
        oppure(riga.getTipoOmaggio(m_isScontoPadre), m_omaggioVuoto),
        numero(riga.getAliquotaIvaOmaggio()),
        numero(HelperSconto::getScontoLivello(sconti, 1)), // 20
        numero(HelperSconto::getScontoLivello(sconti, 2)),
        numero(HelperSconto::getScontoLivello(sconti, 3)),
        u"0"_s,
    };
    aggiungi(campi, CAMPI_RIGA);
}

void RecordPipe::aggiungiRigaLibera(const QStringList &inizio, const QString &genere)
{
    const QString zero = u"0"_s;
    aggiungi(inizio + QStringList{{}, {}, {}, {}, {}, zero, {}, zero, zero, zero, zero, genere}, CAMPI_RIGA);
}

void RecordPipe::aggiungiNoteCliente(const Soggetto &cliente, int righeScritte)
{
    const uint campo = P::getPreferenzaUInt(D::PIPE_NOTE_CLIENTE_CAMPO);
    if (campo < 1 || campo > 3)
        return;
    const double aliquota = P::getPreferenzaNumber(D::ALIQUOTA_IVA);
    for (const QString &voce : cliente.getCampoNumero(int(campo)).split(u'|', Qt::SkipEmptyParts)) {
        ++righeScritte;
        QStringList parti = voce.split(u'=');
        if (parti.size() < 2)
            continue;
        const QString genere = parti[0].startsWith(u'S') ? u"4"_s : parti[0].startsWith(u'T') ? u"6"_s : u"0"_s;
        const QString chiave = parti[0].sliced(genere == u'0' ? 0 : 1);
        const QString valore = parti[1].replace("\r\n"_L1, "\n"_L1).replace(u'\r', u'\n').replace(u'\n', "&#13;"_L1);
        aggiungiRigaLibera({u"99"_s,
                            QString::number(righeScritte),
                            pulito(chiave),
                            pulito(valore),
                            {},
                            {},
                            importo(1),
                            importo(0),
                            u"0"_s,
                            importo(0),
                            importo(aliquota)},
                           genere);
    }
}
} // namespace

QString FornitoreFilePipe::componiNome(const Ordine &ordine)
{
    m_codiceAgente = Modalita::getCodiceAgenteOppureCliente();
    if (const QString modello = Preferenze::getPreferenzaString(D::PIPE_NOME_FILE); !modello.isEmpty())
        return GestoreDescrizioni::interpretaOrdineStringa(ordine, modello);
    return "ordini_"_L1 + esigiAgente(m_codiceAgente) + u'_' + getNumero(ordine) + ".csv"_L1;
}

void FornitoreFilePipe::scrivi(const Ordine &ordine, const QString &file)
{
    scriviConCodifica(file, RecordPipe(ordine, getFineRiga(D::PIPE_SEPARATORE_RIGA)).scrivi(m_codiceAgente));
}
