#include "sync/ImportazioneCatalogo.h"
#include "OrdineProva.h"
#include "Prova.h"
#include "ScaricoProva.h"
#include "common/file/HelperXML.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

/// A whole download passes over the articles that it would leave as they are. Whatever has happened to them before, the
/// database is afterwards what reading them all makes of it.
class ImportazioneCatalogoTest : public QObject
{
    Q_OBJECT

    static constexpr int ELEMENTI = 64; // the log tells of the 30th and of the 60th

    /// Settings that change what is read, and their values.
    static constexpr std::pair<const char *, const char *> IMPOSTAZIONI[] = {{"VARIANTI_TABELLA", "1 0"},
                                                                             {"BARCODE_MULTIPLI", "0 1"},
                                                                             {"VARIANTI_GRUPPO", "0 1"},
                                                                             {"CATEGORIA_1_DA_ARTICOLO", "0 1"},
                                                                             {"MULTIAZIENDA_ABILITATO", "0 1"},
                                                                             {"QUANTITA_PER_CONFEZIONI_IGNORA", "0 1"},
                                                                             {"CodiceAgenteDanea", "A1 A2"},
                                                                             {"DISPONIBILITA_CODICE_AGENTE", "0 1"},
                                                                             {"ARTICOLI_DESCRIZIONE_MAX", "255 3"},
                                                                             {"XML_DECODIFICA_HTML", "0 1"}};

    QRandomGenerator m_caso;
    QByteArrayList m_elementi;
    QByteArray m_radice;

    int caso(int quanti) { return m_caso.bounded(quanti); }
    QByteArray numero() { return QByteArray::number(caso(3)); }
    template<class Lista>
    auto scegli(const Lista &lista)
    {
        return lista[caso(int(std::size(lista)))];
    }
    QString casoImpostazione()
    {
        const auto &[chiave, valori] = scegli(IMPOSTAZIONI);
        return QLatin1StringView(chiave) + u'=' + scegli(QString::fromLatin1(valori).split(u' '));
    }

    /// Now and then one has the code of its neighbour, or none.
    QByteArray casoElemento(int posto)
    {
        static constexpr const char *FIGLI[] = {
            "<des>Maglia &amp;egrave; %</des>",
            "<pre>%</pre>",
            "<dis>%</dis><dis_A1>1%</dis_A1><dis_A2>2%</dis_A2>",
            "<ste>%</ste>",
            "<cat>C%</cat>",
            "<gru>%</gru><com>B=%</com>",
            "<hid>%</hid>",
            "<im2>%.jpg</im2>",
            "<co2>80%</co2>",
            "<xca><cat>D%</cat><liv>1</liv></xca>",
            "<xca><cat>E%</cat><liv>2</liv></xca>",
            "<xli><cod>L%</cod><pre>%</pre></xli>",
            "<xva><va1>S</va1><dis>%</dis></xva>",
            "<xva><va1>M</va1><bar>%</bar></xva>",
        };
        QByteArray xml = "<id>" + QByteArray::number(1000 + posto) + "</id>";
        if (caso(20) > 0)
            xml += "<cod>A" + QByteArray::number(caso(20) > 0 ? posto : posto / 2 * 2) + "</cod>";
        for (const char *figlio : FIGLI) {
            if (caso(3) > 0)
                xml += QByteArray(figlio).replace('%', numero());
        }
        return "<xar>" + xml + "</xar>";
    }
    FileXMLPtr getFile() const
    {
        const auto file = std::make_shared<FileXML>();
        file->documento = HelperXML::analizza("<r" + m_radice + ">" + m_elementi.join() + "</r>");
        file->radice = file->documento->document_element();
        for (const ElementoXML &figlio : file->radice.children()) {
            file->figli.append(figlio);
            file->perNome[figlio.name()].append(figlio);
        }
        return file;
    }

    /// The function is called after the 30th article and after the 60th.
    QString importa(const std::function<void(int parte)> &durante)
    {
        const auto importazione = std::make_shared<ImportazioneCatalogo>();
        auto diario = std::make_shared<DiarioProva>();
        diario->suRiga = [&, parte = 0](const QString &riga) mutable {
            if (riga.startsWith("<art_aggiunti>"_L1))
                durante(++parte);
        };
        importazione->importa(getFile(), diario);
        if (const QString errore = diario->attendi(); !errore.isEmpty())
            return errore;
        diario = std::make_shared<DiarioProva>();
        importazione->eliminaNonSincronizzati(diario);
        return diario->attendi();
    }

    /// Everything but ids, which are drawn by lot, and times.
    static QStringList getContenuto()
    {
        QStringList righe;
        for (const QString &tabella : u"articoli varianti listini categorie immaginiaggiuntive"_s.split(u' ')) {
            ResolverGenerico &resolver = ResolverGenerico::getInstance();
            QStringList colonne = resolver.getConnection().getColonne(tabella).sliced(2);
            const bool isArticolo = !colonne.removeAll(u"articolo"_s);
            const QString articolo =
                isArticolo ? u"rowid"_s : u"(SELECT rowid FROM articoli WHERE articoli.id = articolo)"_s;
            righe +=
                resolver.getValoriCampoQuery("SELECT '%1 ' || %2 || ' ' || quote(%3) FROM %1 ORDER BY %2, rowid"_L1.arg(
                    tabella, articolo, colonne.join(u") || ',' || quote("_s)));
        }
        return righe;
    }

    /// What the agent, the maintenance or another kind of download may do to an article.
    void tocca()
    {
        static constexpr const char *SCRITTURE[] = {
            "UPDATE articoli SET disponibilita = 99 WHERE id = ?",
            "UPDATE varianti SET disponibilita = 99 WHERE articolo = ?",
            "UPDATE listini SET prezzo = 99 WHERE articolo = ?",
            "UPDATE categorie SET categoria = 'X' WHERE articolo = ?",
            "UPDATE immaginiaggiuntive SET immagine = 'x.jpg' WHERE articolo = ?",
            "DELETE FROM varianti WHERE articolo = ?",
            "DELETE FROM listini WHERE articolo = ?",
            "DELETE FROM categorie WHERE articolo = ?",
            "DELETE FROM immaginiaggiuntive WHERE articolo = ?",
        };
        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        const QString id = scegli(resolver.getValoriCampoQuery(u"SELECT id FROM articoli"_s));
        const std::shared_ptr<Articolo> articolo = resolver.getOggetto<Articolo>(id);
        const FileXMLPtr file = getFile();
        switch (const int modo = caso(12)) {
        case 9:
            return articolo->nascondi();
        case 10:
            return articolo->elimina();
        case 11: // its row alone deleted, and brought back without its stock
            resolver.eseguiQueryUpdate(u"DELETE FROM articoli WHERE id = ?"_s, {id});
            for (const ElementoXML &xar : file->figli) {
                if (HelperXML::getString(xar, Articolo::XML_CODICE) == articolo->getCodice()) {
                    Articolo nuovo;
                    nuovo.getFromXML(xar, true);
                    return nuovo.salva();
                }
            }
            return;
        default:
            resolver.eseguiQueryUpdate(QString::fromLatin1(SCRITTURE[modo]), {id});
        }
    }

    void vivi()
    {
        for (int volte = 0; volte < 8; ++volte)
            tocca();
        if (caso(5) == 0)
            OrdineProva::imposta(casoImpostazione());
        if (caso(10) == 0)
            m_radice = m_radice.isEmpty() ? " xmlns:a=\"b\"" : "";
        if (caso(5) == 0) { // a download that fails; what it had when somebody else wrote stays
            importa([this](int parte) {
                if (parte == 2)
                    throw Errore(u"stop"_s);
                QTimer::singleShot(0, this, [this] { tocca(); });
                QTest::qSleep(11); // ends the slice
            });
        }
        for (int volte = caso(4); volte > 0; --volte) {
            const int posto = caso(ELEMENTI);
            m_elementi[posto] = caso(5) > 0 ? casoElemento(posto) : QByteArray();
        }
    }

private Q_SLOTS:
    void leavesWhatAWholeReadingWould_data()
    {
        QTest::addColumn<uint>("seme");
        for (uint seme = 1; seme <= 3; ++seme)
            QTest::addRow("history %u", seme) << seme;
    }
    void leavesWhatAWholeReadingWould()
    {
        QFETCH(uint, seme);
        m_caso.seed(seme);
        const ScaricoProva account;
        OrdineProva::imposta(u"VARIANTI_TABELLA=1 IMMAGINI_WORKER=0 SYNC_ITERAZIONI_SINCRONE=1"_s);
        m_elementi.clear();
        for (int posto = 0; posto < ELEMENTI; ++posto)
            m_elementi.append(casoElemento(posto));
        QCOMPARE(importa([](int) {}), u""_s);

        ResolverGenerico &resolver = ResolverGenerico::getInstance();
        const QString copia = resolver.getFileDatabase() + ".copia"_L1;
        for (int giorno = 0; giorno < 15; ++giorno) {
            vivi();
            const QString durante = casoImpostazione();
            const QString chiave = durante.section(u'=', 0, 0);
            const QString prima = chiave + u'=' + Preferenze::getPreferenzaString(chiave);
            const auto cambia = [&, isCambiata = caso(4) == 0](int) {
                if (isCambiata)
                    OrdineProva::imposta(durante);
            };

            resolver.chiudiDatabase();
            QFile::remove(copia);
            QVERIFY(QFile::copy(resolver.getFileDatabase(), copia));
            resolver.inizializza();
            resolver.eseguiQueryUpdate(u"DELETE FROM impronte"_s);
            QCOMPARE(importa(cambia), u""_s);
            const QStringList intero = getContenuto();

            OrdineProva::imposta(prima);
            resolver.eliminaDatabase();
            QVERIFY(QFile::copy(copia, resolver.getFileDatabase()));
            resolver.inizializza();
            QCOMPARE(importa(cambia), u""_s);
            QCOMPARE(getContenuto(), intero);
        }
    }
};

PROVA(ImportazioneCatalogoTest);
#include "ImportazioneCatalogoTest.moc"
