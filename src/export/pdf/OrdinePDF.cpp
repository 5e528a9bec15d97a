#include "export/pdf/OrdinePDF.h"

#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/CartellaImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/testi/MCatalogo.h"
#include "control/account/TrasferimentoInCorso.h"
#include "export/pdf/BlocchiOrdinePDF.h"
#include "export/pdf/PiedeOrdinePDF.h"
#include "export/pdf/RigheOrdinePDF.h"
#include "export/pdf/StampaVirtualePDF.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QDeadlineTimer>
#include <QScopedValueRollback>

#include <deque>

using namespace Qt::StringLiterals;
using D = Definizioni;

/// What lasts from one call to the next.
struct OrdinePDF::Documento
{
    ProgressListenerPtr listener;
    std::shared_ptr<StampaVirtuale> stampa;
    FoglioOrdine::Opzioni opzioni;
    int numeroPagina = 0;
    bool isInCorso = false;
};

/// One call, as a list of steps. Each starts from the event loop, and ends by asking for the next, at once or when its
/// picture has come; what it throws ends them all.
class OrdinePDF::Lavoro : public std::enable_shared_from_this<Lavoro>
{
public:
    Lavoro(const std::shared_ptr<Documento> &documento, const std::shared_ptr<Ordine> &ordine, const QString &file)
        : m_documento(documento), m_ordine(ordine), m_file(file), m_listener(Esito().inoltra(documento->listener))
    { }

    void avvia();

private:
    using Passo = void (Lavoro::*)();

    void prosegui();
    void concludi(const std::optional<Errore> &errore);
    /// Puts the picture there, if one comes, and goes on.
    ProgressListenerPtr attendi(QImage &immagine, bool isAssenzaDaDire = false);
    /// True when a file is being read: its arrival goes on then.
    bool avviaLetturaFoto(const RigaOrdine &riga);

    void ricalcola();
    void caricaLogo();
    void caricaFirma();
    void caricaFoto();
    void caricaCondizioni();
    void caricaSecondaFirma();
    void disegna();
    void disegnaCondizioni();
    void prepara();
    void salva();

    const std::shared_ptr<Documento> m_documento;
    const std::shared_ptr<Ordine> m_ordine;
    const QString m_file;
    const ProgressListenerPtr m_listener;
    std::optional<TrasferimentoInCorso> m_account; ///< half a document must not get another company's header
    std::deque<Passo> m_passi;
    ImmaginiPDF m_immagini;
    QImage m_condizioni;
    QImage m_secondaFirma;
    ListaDi<RigaOrdine> m_righeFoto;
    qsizetype m_fotoCaricate = 0;
    QHash<QString, QImage> m_fotoPerFile;
};

void OrdinePDF::Lavoro::avvia()
{
    m_account.emplace();
    m_passi = {&Lavoro::ricalcola,  &Lavoro::caricaLogo,       &Lavoro::caricaFirma,
               &Lavoro::caricaFoto, &Lavoro::caricaCondizioni, &Lavoro::caricaSecondaFirma,
               &Lavoro::disegna,    &Lavoro::prepara,          &Lavoro::salva};
    prosegui();
}

void OrdinePDF::Lavoro::prosegui()
{
    const auto esegui = [io = shared_from_this()] {
        if (io->m_passi.empty())
            return io->concludi({});
        const Passo passo = io->m_passi.front();
        io->m_passi.pop_front();
        try {
            (*io.*passo)();
        } catch (const std::exception &errore) {
            io->concludi(Errore::da(errore));
        }
    };
    QMetaObject::invokeMethod(
        QCoreApplication::instance(), [esegui] { tenta(esegui); }, Qt::QueuedConnection);
}

void OrdinePDF::Lavoro::concludi(const std::optional<Errore> &errore)
{
    m_passi.clear();
    m_account.reset();
    m_documento->isInCorso = false;
    if (!errore)
        return m_listener->completato();
    if (errore->numero() == HelperFile::ACCESSO_NEGATO && HelperFile::chiediPermessoMemoria)
        tenta(HelperFile::chiediPermessoMemoria);
    m_listener->errore(*errore);
}

ProgressListenerPtr OrdinePDF::Lavoro::attendi(QImage &immagine, bool isAssenzaDaDire)
{
    const auto io = shared_from_this();
    const auto arrivata = [io, &immagine](const std::any &dati) {
        if (const auto *letta = std::any_cast<QImage>(&dati))
            immagine = *letta;
        io->prosegui();
    };
    return Esito().datiQualsiasi(arrivata).errore([io, isAssenzaDaDire](const Errore &errore) {
        io->prosegui();
        if (isAssenzaDaDire)
            io->m_listener->info(errore.messaggio());
    });
}

void OrdinePDF::Lavoro::ricalcola()
{
    m_ordine->ricalcola(true, false);
    m_ordine->getTotaleImponibile(); // the settings may skip that run, and the rows show what the totals find
    if (PreferenzeStatiche::isImmaginiPDF)
        m_righeFoto = m_ordine->getRighe(false);
    prosegui();
}

void OrdinePDF::Lavoro::caricaLogo()
{
    if (!Preferenze::getPreferenzaBoolean(D::LOGO_PDF))
        return prosegui();
    HelperImmagini::getLoaderImmagineAsincrono(ImmaginiPDF::getFileLogo(), attendi(m_immagini.logo));
}

void OrdinePDF::Lavoro::caricaFirma()
{
    if (!m_ordine->isFirmato())
        return prosegui();
    m_ordine->getFirmaBDAsincrono(1, attendi(m_immagini.firma));
}

void OrdinePDF::Lavoro::caricaFoto()
{
    if (m_fotoCaricate == m_righeFoto.size())
        return prosegui();
    m_passi.push_front(&Lavoro::caricaFoto);
    const QDeadlineTimer fetta(20);
    while (m_fotoCaricate < m_righeFoto.size() && !fetta.hasExpired()) {
        const RigaOrdine &riga = *m_righeFoto[m_fotoCaricate++];
        m_listener->info(M::m(MCatalogo::ORDINEPDF_CARICAMENTO_FOTO)
                         + u" %1/%2"_s.arg(m_fotoCaricate).arg(m_righeFoto.size()));
        if (avviaLetturaFoto(riga))
            return;
    }
    prosegui();
}

bool OrdinePDF::Lavoro::avviaLetturaFoto(const RigaOrdine &riga)
{
    if (riga.getImmagine().isEmpty())
        tenta([&riga] { riga.caricaImmagine(); });
    const QString nome = riga.getImmagine();
    if (nome.isEmpty() || m_immagini.foto.contains(nome))
        return false;
    const QString file = ImmaginiPDF::getFileFoto(nome);
    m_immagini.foto.insert(nome, m_fotoPerFile.value(file));
    if (file.isEmpty() || m_fotoPerFile.contains(file))
        return false;
    const auto letta = [io = shared_from_this(), nome, file](const QImage &foto) {
        io->m_immagini.foto[nome] = io->m_fotoPerFile[file] = foto;
        io->prosegui();
    };
    const QSizeF riquadro = ImmaginiPDF::getRiquadroFoto() * PreferenzeStatiche::pdfMoltiplicatoreFoto;
    Sfondo::esegui([file, riquadro] { return ImmaginiPDF::leggiFoto(file, riquadro); }, letta);
    return true;
}

void OrdinePDF::Lavoro::caricaCondizioni()
{
    if (!Preferenze::getPreferenzaBoolean(D::ORDINE_SECONDA_FIRMA))
        return prosegui();
    HelperImmagini::getLoaderImmagineAsincrono(CartellaImmagini::getDellAccount() + "/condizioni.png"_L1,
                                               attendi(m_condizioni, true));
}

void OrdinePDF::Lavoro::caricaSecondaFirma()
{
    if (m_condizioni.isNull() || m_ordine->getFirma2().isEmpty())
        return prosegui();
    m_ordine->getFirmaBDAsincrono(2, attendi(m_secondaFirma));
}

void OrdinePDF::Lavoro::disegna()
{
    if (!m_documento->stampa)
        m_documento->stampa = std::make_shared<StampaVirtualePDF>();
    // Its columns show the prices in any case, so the company's own texts do too.
    const QScopedValueRollback conPrezzi(PreferenzeStatiche::isNascondiPrezzo, false);
    FoglioOrdine foglio(*m_documento->stampa, *m_ordine, m_immagini, m_documento->opzioni, m_documento->numeroPagina);
    double fineCorpo = 0;
    double provvigioni = 0;
    if (Preferenze::getPreferenzaBoolean(D::PDF_ABBIGLIAMENTO)) {
        fineCorpo = BlocchiOrdinePDF(foglio).disegna();
    } else {
        RigheOrdinePDF righe(foglio);
        fineCorpo = righe.disegna();
        provvigioni = righe.getTotaleProvvigioni();
    }
    PiedeOrdinePDF(foglio, provvigioni).disegna(fineCorpo);
    if (!m_condizioni.isNull())
        disegnaCondizioni();
    prosegui();
}

void OrdinePDF::Lavoro::disegnaCondizioni()
{
    const auto mm = &StampaVirtuale::getMisura;
    StampaVirtuale &stampa = *m_documento->stampa;
    stampa.addPage();
    stampa.addImage(m_condizioni, mm(D::PDF_CONDIZIONI_LEFT, 10), mm(D::PDF_CONDIZIONI_TOP, 10),
                    mm(D::PDF_CONDIZIONI_LARGHEZZA, 190), mm(D::PDF_CONDIZIONI_ALTEZZA, 250));
    stampa.addImageProporzionata(m_secondaFirma, mm(D::PDF_CONDIZIONI_FIRMA_LEFT, 20),
                                 mm(D::PDF_CONDIZIONI_FIRMA_TOP, 240), mm(D::PDF_CONDIZIONI_FIRMA_LARGHEZZA, 38),
                                 mm(D::PDF_CONDIZIONI_FIRMA_ALTEZZA, 19));
}

void OrdinePDF::Lavoro::prepara()
{
    StampaVirtuale::preparaInSfondo(m_documento->stampa, [io = shared_from_this()] { io->prosegui(); });
}

void OrdinePDF::Lavoro::salva()
{
    m_documento->stampa->save(m_file);
    prosegui();
}

OrdinePDF::OrdinePDF() : m_documento(std::make_shared<Documento>())
{ }

void OrdinePDF::crea(const std::shared_ptr<Ordine> &ordine, const QString &file, bool isPreventivo,
                     const ProgressListenerPtr &listener)
{
    OrdinePDF documento;
    documento.setListener(listener);
    if (isPreventivo) {
        documento.setTipoDocumentoForzato(M::m(MCatalogo::ORDINEPDF_PREVENTIVO));
        documento.setIgnoraColonne(ColonnePDF::PROVVIGIONE);
    }
    documento.creaPDFAsincrono(ordine, file);
}

void OrdinePDF::setListener(const ProgressListenerPtr &listener)
{
    m_documento->listener = listener;
}

void OrdinePDF::setStampaVirtuale(const std::shared_ptr<StampaVirtuale> &stampa)
{
    m_documento->stampa = stampa;
}

void OrdinePDF::setTipoDocumentoForzato(const QString &testo)
{
    m_documento->opzioni.tipoDocumentoForzato = testo;
}

void OrdinePDF::setIgnoraColonne(const QString &colonne)
{
    m_documento->opzioni.colonneIgnorate = colonne.split(u';');
}

void OrdinePDF::creaPDFAsincrono(const std::shared_ptr<Ordine> &ordine, const QString &file)
{
    if (std::exchange(m_documento->isInCorso, true))
        throw Errore(u"OrdinePDF: documento già in corso"_s);
    std::make_shared<Lavoro>(m_documento, ordine, file)->avvia();
}
