#pragma once

#include "common/file/HelperFile.h"
#include "database/ResolverGenerico.h"

/// A stored record with children, and the database that holds them.
class Riquadro : public DBObject, public OggettoFiglio
{
public:
    static constexpr int TIPO = 2;
    static const Tabella &tabella()
    {
        static constexpr Colonna colonne[] = {
            colonna<&Riquadro::m_scaffale>("scaffale", "BIGINT"),
            colonna<&Riquadro::m_testo>("testo", "VARCHAR(20)"),
        };
        static const Tabella tabella{"riquadri", colonne};
        return tabella;
    }
    int getTipoBean() const override { return TIPO; }
    const Tabella *getTabellaRecord() const override { return &tabella(); }
    bool isFoglia() const override { return true; }
    void setGenitore(const DBObject &genitore) override { m_scaffale = genitore.getId(); }
    const char *getCampoGenitore() const override { return "scaffale"; }

    QString m_scaffale;
    Testo<20> m_testo;
};

class Scaffale : public DBObject
{
public:
    static constexpr int TIPO = 1;
    static const Tabella &tabella()
    {
        static constexpr Colonna colonne[] = {
            colonna<&Scaffale::m_nome>("nome", "VARCHAR(5)"),
            colonna<&Scaffale::m_peso>("peso", "FLOAT default 0"),
            colonna<&Scaffale::m_aperto>("aperto", "SMALLINT"),
        };
        static const Tabella tabella{"scaffali", colonne};
        return tabella;
    }
    int getTipoBean() const override { return TIPO; }
    const Tabella *getTabellaRecord() const override { return &tabella(); }

    Testo<5> m_nome;
    double m_peso = 0;
    bool m_aperto = false;
    SottolistaDi<Riquadro> m_riquadri;

protected:
    bool isReinseribile() const override { return true; }
    void salvaSottoliste() override { ResolverGenerico::getInstance().salvaSottolista(*this, m_riquadri); }
    void eliminaSottoliste() override
    {
        ResolverGenerico::getInstance().getConnection().esegui(
            QStringLiteral("DELETE FROM riquadri WHERE scaffale = ?"), {getId()});
    }
};

class ResolverProva : public ResolverGenerico
{
public:
    QString getTabella(int tipo) const override
    {
        return tipo == Scaffale::TIPO ? Scaffale::tabella().nome() : Riquadro::tabella().nome();
    }
    DBObjectPtr getNuovoDBObject(int tipo) const override
    {
        if (tipo == Scaffale::TIPO)
            return std::make_shared<Scaffale>();
        return std::make_shared<Riquadro>();
    }

protected:
    QString getNomeDatabase() const override { return QStringLiteral("prova.sqlite"); }
    void controllaTabelle(Connessione &connessione) override
    {
        ResolverGenerico::controllaTabelle(connessione);
        for (const Tabella *tabella : {&Scaffale::tabella(), &Riquadro::tabella()}) {
            if (!connessione.isTabellaEsistente(tabella->nome())) {
                connessione.esegui(QStringLiteral("CREATE TABLE ") + tabella->nome() + u' '
                                   + tabella->getQueryTabella());
            }
        }
    }
};
