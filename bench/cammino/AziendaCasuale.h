/*
 * Makes up the data files of a test company from random draws that a seed repeats, and hands them
 * to a test download service. One generator depends on the seed alone and the other on the edition
 * too. Nearly every value goes through one chooser that draws from both and usually keeps the
 * first one's, so editions resemble each other without being equal. Articles, customers and rules
 * are put together from such fields as nested XML. Publishing uses the generators up as it goes,
 * so an object stands for one edition and is meant to be published once. The settings come from a
 * generator of their own and are the same for all editions.
 */
#pragma once

#include "sync/ScaricoProva.h"

#include <QRandomGenerator>

/// The files of a small company, made up from a seed: its prices, rules and customers. Each edition of them has a third
/// of its values anew.
class AziendaCasuale
{
public:
    // The articles are A0 to A5 and the customers K0 to K3. The rules name A0 to A4 by hand, so
    // fewer articles would leave rules that match nothing.
    static constexpr int ARTICOLI = 6, CLIENTI = 4;

    // The multiplication wraps at 32 bits, and as the factor is odd, different editions give
    // different seeds. Edition 0 leaves the seed as it is, so both generators then start alike.
    AziendaCasuale(quint32 seme, quint32 edizione, const QDate &oggi)
        : m_prima(seme), m_nuovo(seme ^ (edizione * 2654435761U)), m_oggi(oggi)
    { }

    // A second call on the same object would go on drawing where the first one stopped and publish
    // other data.
    void pubblica(ScaricoProva &servizio)
    {
        QByteArray catalogo;
        for (int i = 0; i < ARTICOLI; ++i)
            catalogo += elemento("xar", getArticolo(i));
        servizio.setXML(ScaricoProva::CATALOGO, catalogo);
        QByteArray clienti;
        for (int i = 0; i < CLIENTI; ++i)
            clienti += elemento("xs", getCliente(i));
        servizio.setXML(ScaricoProva::CLIENTI, clienti);
        QByteArray regole;
        // Nine rules for everyone. Each customer brings one more of its own, inside its element.
        for (int i = 0; i < 9; ++i)
            regole += getRegola(true);
        servizio.setXML(QStringLiteral("sconti.xml"), regole);
        servizio.setXML(QStringLiteral("paym.xml"), uno({"<xpa><cod>P1</cod><des>P1</des></xpa>"
                                                         "<xpa><cod>P2</cod><des>P2</des><scs>3</scs></xpa>",
                                                         "<xpa><cod>P1</cod><des>P1</des><scs>2</scs></xpa>"}));
        servizio.setXML(QStringLiteral("sped.xml"), uno({"<xsp><cod>S1</cod><des>S1</des><cos>9.5</cos></xsp>",
                                                         "<xsp><cod>S1</cod><des>S1</des><cos>12</cos></xsp>"}));
    }

    /// Those that prices, packs and stock depend on, KEY=value parted by blanks. About half of them are set.
    static QStringList getImpostazioni(quint32 seme)
    {
        // An entry that stands here twice is drawn twice: it is set in 16 of 25 cases instead of 2
        // of 5, and may then appear twice in the result. The values can't hold blanks, since the
        // text is split at them.
        static const QStringList VOCI =
            QStringLiteral(
                "ListiniAbilitati=1 ListiniAbilitati=1 ListiniPrezzoPerQuantita=1 "
                "LISTINI_PREZZO_PER_QUANTITA_VARIANTE=1 "
                "LISTINI_QUANTITA_GRUPPI=1 LISTINI_SCONTO_PER_QUANTITA=1 LISTINI_MULTIPLI_CLIENTE=1 "
                "LISTINI_MULTIPLI_FALLBACK=1 LISTINO_DEFAULT=L LISTINO_RIFERIMENTO=N ListiniProponiUltimoPrezzo=1 "
                "LISTINI_MOSTRA_SCONTI_QUANTITA=1 SCONTI_ABILITATI=1 SCONTI_ABILITATI=1 SCONTI_CATEGORIE=1 "
                "SCONTI_CATEGORIE_QUANTITA=1 SCONTI_GRUPPI_CLIENTI=1 SCONTI_LISTINI_SENZA_QUANTITA=1 "
                "SCONTI_DATI_OPZIONALI=step SCONTI_PAGAMENTO=1 SCONTO_MANUALE_IMPEDISCE_RICALCOLO=1 "
                "SCONTO_MAX_AGENTE=12 "
                "PREZZO_MANUALE_IN_RIGA_ORDINE=1 PREZZI_IVATI=1 ARTICOLI_MOSTRA_PREZZO_ORDINATO=1 VARIANTI_TABELLA=1 "
                "VARIANTI_LISTINI=1 ALIQUOTA_DIFFERENZIATA_CLIENTE=0 CALCOLA_QUANTITA=0 CALCOLA_ORDINATI_ID=1 "
                "OrdinaConfezioni=0 ORDINA_CONFEZIONI_VINCOLA=1 ORDINA_MINIMO_INCREMENTO=1 "
                "QUANTITA_PER_CONFEZIONI_MINIMA=1 "
                "QUANTITA_PER_CONFEZIONI_VARIANTI=1 ORDINA_ARTICOLI_IGNORA_CONFEZIONI=1 QUANTITA_NEGATIVA=1 "
                "OMAGGI_ABILITATI=1 OMAGGI_GESTIONE_NUOVA=1 OMAGGI_ALIQUOTA_PADRE=1 VINCOLA_QUANTITA_DISPONIBILE=1 "
                "VINCOLA_QUANTITA_DISPONIBILE_PR=0 OrdinaConfezioni_PR=0 DISPONIBILITA_STIMATA=1 "
                "DISPONIBILITA_SEDE_TIPIDOCUMENTO=NC|OR ARTICOLI_NASCONDI_INDISPONIBILI=1 "
                "ARTICOLI_NASCONDI_INDISPONIBILI_NC=0 ORDINE_SCONTO_PREDEFINITO_VISIBILE=1 AUTOSALVAORDINI=1 "
                "GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=50=5;200=10 "
                "ARTICOLI_STEP_MULTIPLI=1 ARTICOLI_STEP_MULTIPLI_ESCLUSIVI=1 ARTICOLI_PACCHETTO=1 LISTINI_BLOCCATI=1 "
                "SCONTI_MASSIMO_ESCLUSIVO=CBQ SCONTI_TIPI_MODIFICABILI=MXS SCONTI_RICARICO_SU_LISTINO=N "
                "SCONTI_RICARICO_SU_LISTINO_J=0 DecimaliIntermedi=3 DecimaliTotali=3")
                .split(u' ');
        QRandomGenerator caso(seme);
        // The first entry is one text with several settings and is there for every seed. Callers
        // that shorten the list count on it being at index 0.
        QStringList scelte{QStringLiteral(
            "TIPI_DOCUMENTO_ABILITA=1 TIPI_DOCUMENTO=OR,Order|PR,Quote|NC,Credit ORDINI_TRASFORMA=PR,OR "
            "PagamentiAbilitati=1 SpedizioniAbilitate=1 SpeseSpedizioneAbilitate=1 IMAGEDESCRIPTOR_CAMPILIBERI=1 "
            "IMAGEDESCRIPTOR_GRUPPO=1 DecimaliQuantita=2")};
        for (const QString &voce : VOCI)
            if (caso.bounded(5) < 2)
                scelte.append(voce);
        return scelte;
    }

private:
    /// Equal ones fall as often as they stand here. Every edition asks for the same things in the same order.
    QByteArray uno(const QByteArrayList &valori)
    {
        // Both generators draw at each call, whichever value wins, so the choice itself doesn't
        // move m_prima. With draws 1 and 2 the result is entry 2 in one case of three and entry 1
        // otherwise. When both draws agree, the value stays the same in any case. The list must
        // not be empty.
        const int prima = m_prima.bounded(int(valori.size())), poi = m_nuovo.bounded(int(valori.size()));
        return valori[m_nuovo.bounded(3) == 0 ? poi : prima];
    }
    static QByteArray elemento(const char *nome, const QByteArray &valore)
    {
        // An empty value leaves the whole element out, so "" in the lists of choices means that
        // the field is missing, not that it is blank.
        return valore.isEmpty() ? QByteArray() : QByteArray("<") + nome + '>' + valore + "</" + nome + '>';
    }
    QByteArray campo(const char *nome, const QByteArrayList &valori) { return elemento(nome, uno(valori)); }

    QByteArray getArticolo(int numero)
    {
        const QByteArray codice = "A" + QByteArray::number(numero);
        // Repeated entries set the odds: hid is there in one case of six, and the VAT rate is 22
        // in two of four.
        QByteArray xml = elemento("cod", codice) + elemento("des", codice) + elemento("um", "PZ")
                         + campo("pre", {"10", "12.35", "7.99", "0.5", "100"}) + campo("iva", {"22", "22", "10", "4"})
                         + campo("ste", {"", "", "6", "4", "1.44"}) + campo("dis", {"-1", "40", "7", "0"})
                         + campo("gru", {"", "G", "G,2", "H"}) + campo("sco", {"", "", "20"})
                         + campo("sts", {"", "PZ=1;CF=6"}) + campo("ca1", {"", "x", "y"})
                         + campo("nu1", {"", "2", "12"}) + campo("hid", {"", "", "", "", "", "1"})
                         + campo("off", {"", "1"}) + elemento("xca", campo("cat", {"C", "D"}) + elemento("liv", "1"));
        for (const char *listino : {"L", "M", "N"}) {
            const QByteArray suo = elemento("cod", listino);
            // One draw in four leaves the article without a price in this list.
            if (uno({"1", "1", "1", ""}).isEmpty())
                continue;
            xml += elemento("xli", suo + campo("pre", {"9", "8.5", "11.11"}) + campo("fix", {"", "", "", "1"}));
            // Half of the lists that are there get a second row, with a lower price from a
            // quantity of 3, 6 or 12.
            if (!uno({"1", ""}).isEmpty())
                xml += elemento("xli", suo + campo("pre", {"7", "6.66"}) + campo("qta", {"3", "6", "12"}));
        }
        // Only A0 and A1 have variants, so that both kinds of article occur in every company.
        if (numero >= 2)
            return xml;
        for (const char *taglia : {"S", "M"}) {
            // Most variants have no price of their own, and half have no prices by list. The stock
            // is always given.
            xml +=
                elemento("xva", elemento("va1", taglia) + campo("pre", {"", "", "", "9.9"}) + campo("dis", {"9", "3"})
                                    + campo("ste", {"", "", "2"}) + campo("lis", {"", "", "L=8;M=9"}));
        }
        return xml;
    }

    QByteArray getCliente(int numero)
    {
        // The code serves as the name too. The price list may be missing, a single one, or two
        // parted by a comma.
        const QByteArray codice = "K" + QByteArray::number(numero);
        return elemento("cod", codice) + elemento("den", codice) + campo("lis", {"", "L", "L", "M", "N", "L,M"})
               + campo("scs", {"", "", "5", "10+5"}) + campo("iva", {"", "", "", "0", "10"}) + campo("gru", {"", "U"})
               + campo("pag", {"", "P1", "P2"}) + getRegola(false);
    }

    /// Some end tonight, others begin then.
    QByteArray getRegola(bool isDiTutti)
    {
        // Noon UTC in milliseconds, fra days from the company's today. Noon falls on the same date
        // in nearly all time zones, so the rule doesn't slip to the day before or after.
        const auto giorno = [this](int fra) {
            return QByteArray::number(QDateTime(m_oggi.addDays(fra), QTime(12, 0), Qt::UTC).toMSecsSinceEpoch());
        };
        // A rule is a target, a discount or a price, and maybe a quantity, a date and a note.
        // Three in five have no date. The others begin or end by one, today for daf and tomorrow
        // for dai, so that a walk past midnight changes which rules hold.
        return elemento(
            "xsc",
            uno({"<art>A0</art>", "<art>A1</art>", "<art>A2</art>", "<art>A3</art>", "<art>A4</art>",
                 "<cat>C</cat><liv>1</liv>", "<gru>gru_U</gru>", isDiTutti ? "<gru>xli_L</gru>" : "<cat>D</cat>"})
                + uno({"<scs>10</scs>", "<scs>5+5</scs>", "<scs>3.5</scs>", "<scs>-20</scs>", "<pre>6.5</pre>"})
                + uno({"", "", "<qti>3</qti>", "<qti>6</qti><qtf>12</qtf>", "<qti>12</qti>"})
                + uno({"", "", "", "<daf>" + giorno(0) + "</daf>", "<dai>" + giorno(1) + "</dai>"})
                + campo("not", {"", "", "4", "6"}));
    }

    // Every draw moves these on, so what a field gets depends on all the draws before it. A new
    // field in the middle changes the rest of the company for the same seed.
    QRandomGenerator m_prima, m_nuovo;
    QDate m_oggi;
};
