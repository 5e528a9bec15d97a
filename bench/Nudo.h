/*
 * Loads a download into SQLite through its C interface, and can delete half of the articles again.
 * The constructor opens the file and runs the schema, whose tables scarica() and scaricaClienti()
 * need for preparing their inserts. Both parse the XML and bind its texts by position; the
 * inserisci() overloads bind the fields, and concludi() adds the id and runs the row. Each load or
 * deletion runs in one transaction.
 */
#pragma once

#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"

#include <QRandomGenerator>

#include <sqlite3.h>

/// A download without any of our code: the parser's texts bound to SQLite's own statements.
class Nudo
{
public:
    Nudo(const QString &file, const QStringList &schema)
    {
        sqlite3_open(file.toUtf8().constData(), &m_database);
        for (const QString &comando : schema)
            esegui(comando.toUtf8().constData());
    }
    ~Nudo()
    {
        // Finalizing a null statement does nothing, so this also holds when scarica() has not run.
        // It must come before sqlite3_close(), which refuses to close while statements are left.
        for (sqlite3_stmt *istruzione : {m_articolo, m_variante, m_listino, m_categoria, m_immagine})
            sqlite3_finalize(istruzione);
        sqlite3_close(m_database);
    }
    Q_DISABLE_COPY_MOVE(Nudo)

    void scarica(const QString &file)
    {
        // The texts are bound without a copy, so the document has to live until the last row is
        // stepped.
        pugi::xml_document documento;
        documento.load_file(file.toUtf8().constData());
        // Prepared once here and reused for each row; the destructor finalizes them, so an object
        // loads articles once.
        m_articolo = prepara(Articolo::tabella());
        m_variante = prepara(Variante::tabella());
        m_listino = prepara(Listino::tabella());
        m_categoria = prepara(Categoria::tabella());
        m_immagine = prepara(ImmagineAggiuntiva::tabella());
        // Without it SQLite would commit after every insert.
        esegui("BEGIN");
        for (const pugi::xml_node &xar : documento.document_element().children("xar"))
            inserisci(xar);
        esegui("COMMIT");
    }

    void scaricaClienti(const QString &file)
    {
        pugi::xml_document documento;
        documento.load_file(file.toUtf8().constData());
        sqlite3_stmt *cliente = prepara(Soggetto::tabella());
        // The order must be that of the insert's parameters from 3 on: den is 3 and cod, the 25th,
        // is 27.
        static constexpr const char *CAMPI[] = {"den", "ind", "com", "cf",  "pi",  "tel", "fax", "cel", "ema",
                                                "pec", "sco", "pag", "ban", "iba", "cap", "pro", "chi", "lis",
                                                "fid", "scp", "age", "tip", "naz", "not", "cod"};
        esegui("BEGIN");
        for (const pugi::xml_node &xs : documento.document_element().children("xs"))
            inserisci(cliente, getId(), xs, CAMPI, 0);
        esegui("COMMIT");
        sqlite3_finalize(cliente);
    }

    void eliminaMeta()
    {
        esegui("BEGIN");
        std::vector<sqlite3_int64> articoli;
        sqlite3_stmt *elenco = prepara("SELECT id FROM articoli WHERE id % 2 = 0");
        // The ids are gathered before anything is deleted, so the query doesn't run over a table
        // that changes under it.
        while (sqlite3_step(elenco) == SQLITE_ROW)
            articoli.push_back(sqlite3_column_int64(elenco, 0));
        sqlite3_finalize(elenco);
        // The rows that refer to an article go before the article itself.
        for (const char *comando :
             {"DELETE FROM categorie WHERE articolo = ?", "DELETE FROM listini WHERE articolo = ?",
              "DELETE FROM immaginiaggiuntive WHERE articolo = ?", "DELETE FROM varianti WHERE articolo = ?",
              "DELETE FROM articoli WHERE id = ?"}) {
            sqlite3_stmt *istruzione = prepara(comando);
            for (const sqlite3_int64 id : articoli) {
                sqlite3_bind_int64(istruzione, 1, id);
                sqlite3_step(istruzione);
                // A statement that has been stepped takes new values only after a reset.
                sqlite3_reset(istruzione);
            }
            sqlite3_finalize(istruzione);
        }
        esegui("COMMIT");
    }

private:
    void esegui(const char *comando) { sqlite3_exec(m_database, comando, nullptr, nullptr, nullptr); }
    sqlite3_stmt *prepara(const QByteArray &comando)
    {
        sqlite3_stmt *istruzione = nullptr;
        sqlite3_prepare_v2(m_database, comando.constData(), -1, &istruzione, nullptr);
        return istruzione;
    }
    sqlite3_stmt *prepara(const Tabella &tabella) { return prepara(tabella.getQueryInsert().toUtf8()); }

    void inserisci(const pugi::xml_node &xar)
    {
        // Kept from the download and handed to the rows below as their parent. It must not be 0,
        // which the other inserisci() takes for no parent.
        const sqlite3_int64 articolo = xar.child("id").text().as_llong();
        // One text for each column of the insert; "" where the download has none, numbers as SQLite converts them.
        static constexpr const char *CAMPI[] = {"cod", "des", "cat", "va1", "pre", "imm", "ord", "va2",
                                                "sco", "bar", "ste", "um",  "iva", "dis", "url", "off",
                                                "det", "pes", "nu1", "nu2", "ca1", "ca2", "ca3", "hid",
                                                "gru", "cor", "va3", "va4", "va5", "va6", "sts", "civ"};
        inserisci(m_articolo, articolo, xar, CAMPI, 0);
        for (const pugi::xml_node &xva : xar.children("xva")) {
            static constexpr const char *VARIANTE[] = {"va1", "va2", "bar", "imm", "dis", "pre", "va3",
                                                       "va4", "va5", "va6", "lis", "nu1", "nu2", "ste"};
            inserisci(m_variante, getId(), xva, VARIANTE, articolo);
        }
        for (const pugi::xml_node &xli : xar.children("xli")) {
            // Bound by hand: the article stands in parameter 4, after the code, and the price goes
            // in as a number.
            sqlite3_bind_text(m_listino, 3, xli.child_value("cod"), -1, SQLITE_STATIC);
            sqlite3_bind_int64(m_listino, 4, articolo);
            sqlite3_bind_int64(m_listino, 5, 0);
            sqlite3_bind_double(m_listino, 6, xli.child("pre").text().as_double());
            sqlite3_bind_double(m_listino, 7, 0);
            sqlite3_bind_int(m_listino, 8, 0);
            concludi(m_listino, getId());
        }
        for (const pugi::xml_node &xca : xar.children("xca")) {
            static constexpr const char *CATEGORIA[] = {"cat", "liv", "azi", "imm"};
            inserisci(m_categoria, getId(), xca, CATEGORIA, articolo);
        }
        for (const pugi::xml_node &im2 : xar.children("im2")) {
            sqlite3_bind_int64(m_immagine, 3, articolo);
            sqlite3_bind_text(m_immagine, 4, im2.child_value(), -1, SQLITE_STATIC);
            concludi(m_immagine, getId());
        }
    }

    // Parameters 1 and 2 are left to concludi(). The parent, if there is one, takes 3 and the
    // fields follow in order, so campi must match the insert's columns: a variant has its article
    // in 3 and its 14 fields in 4 to 17.
    template<size_t N>
    void inserisci(sqlite3_stmt *istruzione, sqlite3_int64 id, const pugi::xml_node &xml, const char *const (&campi)[N],
                   sqlite3_int64 genitore)
    {
        int posizione = 3;
        if (genitore)
            sqlite3_bind_int64(istruzione, posizione++, genitore);
        for (const char *campo : campi)
            sqlite3_bind_text(istruzione, posizione++, xml.child_value(campo), -1, SQLITE_STATIC);
        concludi(istruzione, id);
    }

    void concludi(sqlite3_stmt *istruzione, sqlite3_int64 id)
    {
        sqlite3_bind_int64(istruzione, 1, id);
        sqlite3_bind_int64(istruzione, 2, 1'700'000'000'000);
        sqlite3_step(istruzione);
        // A reset keeps the bound values, so the next row has to bind its parameters anew, as the
        // callers do.
        sqlite3_reset(istruzione);
    }
    // From 1 to 4294967294: the upper limit is left out, and 0 doesn't come up.
    static sqlite3_int64 getId() { return QRandomGenerator::global()->bounded(1U, 4294967295U); }

    sqlite3 *m_database = nullptr;
    sqlite3_stmt *m_articolo = nullptr;
    sqlite3_stmt *m_variante = nullptr;
    sqlite3_stmt *m_listino = nullptr;
    sqlite3_stmt *m_categoria = nullptr;
    sqlite3_stmt *m_immagine = nullptr;
};
