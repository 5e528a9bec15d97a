#pragma once

#include "OrdineProva.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"

#include <QProcess>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

using namespace Qt::StringLiterals;
using D = Definizioni;
using Impostazioni = QMap<QString, QString>;

/// What the tests of all documents share: an agent's account, an order, a folder and the programs that read back.
class DocumentiProva : public QObject
{
protected:
    /// What an operation told its listener.
    struct Ascolto
    {
        int completati = 0;
        QStringList errori;
        QStringList info;
        std::any dati;

        /// It counts every outcome, also one too many.
        ProgressListenerPtr listener()
        {
            struct Contatore : ProgressListener
            {
                explicit Contatore(Ascolto &ascolto) : a(ascolto) { }
                void completato() override { ++a.completati; }
                void errore(const Errore &errore) override { a.errori << errore.messaggio(); }
                void percentuale(uint) override { }
                void info(const QString &riga) override { a.info << riga; }
                void popupOk(const QString &) override { }
                void richiedi(const QString &, const Risposta &) override { }
                void setDati(const std::any &valore) override { a.dati = valore; }
                Ascolto &a;
            };
            return std::make_shared<Contatore>(*this);
        }
        bool attendi() const
        {
            // Qt Test's own wait would sleep between any two steps of a document.
            QTimer limite;
            limite.setSingleShot(true);
            limite.start(60'000);
            while (completati == 0 && errori.isEmpty() && !dati.has_value() && limite.isActive())
                QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            return limite.isActive();
        }
    };

    void apri()
    {
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        imposta({{D::CODICE_AGENTE_DANEA, u"ag1"_s}, {D::NOME_AGENTE, u"Anna Neri"_s}});
        m_cartella.emplace();
    }
    static void imposta(const Impostazioni &valori)
    {
        const Preferenze::Gruppo insieme;
        for (const auto &[chiave, valore] : valori.asKeyValueRange())
            Preferenze::setPreferenzaString(chiave, valore);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_PREFERENZA_MANUALE);
    }
    QString percorso(const QString &nome) const { return m_cartella->filePath(nome); }

    /// Number 202400017 of 5 March 2024: 3 + 1 free of A at 10 less 10+5 %, 2.5 of B at 4, and a line typed by hand.
    /// The text goes into every field that takes one.
    static std::shared_ptr<Ordine> ordineCampione(const QString &testo = {})
    {
        const auto a = OrdineProva::articolo(u"A"_s, 10, 22, [&](Articolo &articolo) {
            articolo.setDescrizione(u"Caffè"_s + testo);
            articolo.setBarcode(u"8001234567897"_s);
            articolo.setUnitadimisura(u"PZ"_s);
            articolo.setCampo3(u"I22"_s + testo);
        });
        const auto b =
            OrdineProva::articolo(u"B"_s, 4, 10, [](Articolo &articolo) { articolo.setUnitadimisura(u"KG"_s); });
        const auto cliente = OrdineProva::cliente(u"Rossi"_s + testo, [&](Soggetto &soggetto) {
            soggetto.setCodice(u"C01"_s);
            soggetto.setIndirizzo(u"Via Roma 1"_s + testo);
            soggetto.setCap(u"20100"_s);
            soggetto.setComune(u"Milano"_s + testo);
            soggetto.setProvincia(u"MI"_s);
            soggetto.setPartitaIva(u"01234567890"_s);
        });
        const auto prima = OrdineProva::riga(a, 3, u"M10+Q5"_s, 1);
        prima->setNota(u"fragile"_s + testo);
        prima->setVariante1(u"M"_s + testo);
        const auto ordine = OrdineProva::ordine(
            {prima, OrdineProva::riga(b, 2.5), OrdineProva::rigaFuoriMagazzino(u"Montaggio"_s + testo, 20)}, cliente);
        ordine->setNumeroOrdine(202400017);
        ordine->setData(QDateTime(QDate(2024, 3, 5), QTime(10, 0)).toMSecsSinceEpoch());
        ordine->setTsRighe(ordine->getData());
        ordine->setNota(u"urgente"_s + testo);
        return ordine;
    }
    static QString testoOstile() { return u" & <b> \"x\" 'y' àè 😀\r\n;|fine"_s; }

    /// What the program prints; when it fails, "FAILED" and its complaint.
    static QString esegui(const QString &programma, const QStringList &argomenti)
    {
        QProcess processo;
        processo.start(programma, argomenti);
        if (!processo.waitForFinished(120'000) || processo.exitCode() != 0)
            return u"FAILED "_s + programma + u' ' + QString::fromUtf8(processo.readAllStandardError());
        return QString::fromUtf8(processo.readAllStandardOutput());
    }
    static QString xpath(const QString &file, const QString &espressione)
    {
        return esegui(u"xmllint"_s, {u"--xpath"_s, espressione, file}).trimmed();
    }
    /// Rows parted by line feeds and cells by "|"; numbers have a "#" in front.
    static QString leggiFoglio(const QString &file)
    {
        const QString lettore = uR"(
import sys, warnings
warnings.simplefilter('error', UserWarning)
if sys.argv[1].endswith('xlsx'):
    import openpyxl
    rows = openpyxl.load_workbook(sys.argv[1], read_only=True).active.iter_rows(values_only=True)
else:
    import xlrd
    sheet = xlrd.open_workbook(sys.argv[1], logfile=sys.stderr).sheet_by_index(0)
    rows = map(sheet.row_values, range(sheet.nrows))
text = lambda v: '#%.15g' % v if isinstance(v, (int, float)) else v or ''
sys.stdout.buffer.write('\n'.join('|'.join(map(text, row)) for row in rows).encode())
)"_s;
        return esegui(u"/usr/bin/python3"_s, {u"-c"_s, lettore, file});
    }

private:
    std::optional<QTemporaryDir> m_cartella;
};
