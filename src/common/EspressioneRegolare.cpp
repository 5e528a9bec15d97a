#include "common/EspressioneRegolare.h"

#include <optional>

using namespace Qt::StringLiterals;

namespace {
/// Rewrites an ECMAScript pattern in the dialect of QRegularExpression, which reads some of the same signs otherwise.
class Traduttore
{
public:
    explicit Traduttore(QStringView modello) : m_modello(modello) { }

    /// None when the pattern is broken, or holds what only the other dialect knows (recursion, possessive groups).
    std::optional<QString> traduci()
    {
        while (m_posizione < m_modello.size()) {
            if (!traduciSegno(m_modello[m_posizione++]))
                return {};
        }
        return m_tradotto;
    }

private:
    bool traduciSegno(QChar segno)
    {
        switch (segno.unicode()) {
        case u'\\':
            return traduciEscape(false);
        case u'[':
            return traduciClasse();
        case u'(':
            return traduciGruppo();
        case u'*':
        case u'+':
        case u'?':
        case u'{':
            return traduciQuantificatore(segno);
        case u'$':
            m_tradotto += u"\\z"; // there it matches before a last line feed too
            return true;
        case u'.':
            m_tradotto += u"[^\\n\\r\\x{2028}\\x{2029}]";
            return true;
        default:
            m_tradotto += segno;
            return true;
        }
    }

    bool traduciEscape(bool isClasse)
    {
        if (m_posizione == m_modello.size())
            return false;
        const QChar segno = m_modello[m_posizione++];
        if (segno == u's')
            m_tradotto += u"\\p{Xsp}"; // the no-break space is a blank
        else if (segno == u'S')
            m_tradotto += u"\\P{Xsp}";
        else if (u"dDwWbtnrfc"_s.contains(segno) || (!isClasse && (segno == u'B' || segno == u'k')))
            m_tradotto += u'\\' + QString(segno);
        else if (segno >= u'1' && segno <= u'9' && !isClasse)
            traduciRiferimento();
        else if (segno == u'v')
            scriviLetterale(u'\v');
        else if (segno == u'0')
            scriviLetterale(u'\0');
        else if (segno == u'x')
            scriviLetterale(leggiCodice(2).value_or(segno));
        else if (segno == u'u')
            scriviLetterale(leggiCodice(4).value_or(segno));
        else
            scriviLetterale(segno);
        return true;
    }

    /// A reference to a group that took no part matches the empty text.
    void traduciRiferimento()
    {
        const qsizetype inizio = m_posizione - 1;
        while (m_posizione < m_modello.size() && m_modello[m_posizione] >= u'0' && m_modello[m_posizione] <= u'9')
            ++m_posizione;
        const QString numero = m_modello.sliced(inizio, m_posizione - inizio).toString();
        m_tradotto += u"(?("_s + numero + u")\\"_s + numero + u')';
    }

    bool traduciClasse()
    {
        if (prendi(u"]") || prendi(u"^]")) { // no character, or any
            m_tradotto += m_modello[m_posizione - 2] == u'^' ? u"[\\s\\S]"_s : u"(?!)"_s;
            return true;
        }
        m_tradotto += u'[';
        bool isDopoInsieme = false;
        while (m_posizione < m_modello.size()) {
            const bool isInsieme = segueInsieme();
            const QChar segno = m_modello[m_posizione++];
            // Beside a set, as in [\w-.], a hyphen makes no range.
            const bool isTrattino = segno == u'-' && (isDopoInsieme || segueInsieme());
            isDopoInsieme = isInsieme;
            if (segno == u'\\') {
                if (!traduciEscape(true))
                    return false;
            } else if (segno == u'[' || isTrattino) {
                scriviLetterale(segno);
            } else {
                m_tradotto += segno;
                if (segno == u']')
                    return true;
            }
        }
        return false;
    }

    bool traduciGruppo()
    {
        m_tradotto += u'(';
        for (const QString &inizio : {u"?:"_s, u"?="_s, u"?!"_s, u"?<="_s, u"?<!"_s, u"?<"_s}) {
            if (prendi(inizio)) {
                m_tradotto += inizio;
                return true;
            }
        }
        return !segueUnoDi(u"?*");
    }

    bool traduciQuantificatore(QChar segno)
    {
        if (segno == u'{') {
            static const QRegularExpression conteggio(u"\\G\\d+(,\\d*)?\\}"_s);
            const auto trovato = conteggio.match(m_modello.toString(), m_posizione);
            if (!trovato.hasMatch()) {
                scriviLetterale(segno);
                return true;
            }
            m_tradotto += segno + trovato.captured();
            m_posizione = trovato.capturedEnd();
        } else {
            m_tradotto += segno;
        }
        if (prendi(u"?"))
            m_tradotto += u'?';
        return !segueUnoDi(u"*+?");
    }

    void scriviLetterale(QChar carattere)
    {
        if (carattere.unicode() < 128 && !carattere.isLetterOrNumber())
            m_tradotto += u'\\';
        m_tradotto += carattere;
    }

    std::optional<QChar> leggiCodice(int cifre)
    {
        static const QRegularExpression esadecimale(u"^[0-9A-Fa-f]+$"_s);
        const QString testo = m_modello.mid(m_posizione, cifre).toString();
        if (testo.size() < cifre || !esadecimale.match(testo).hasMatch())
            return {};
        m_posizione += cifre;
        return QChar(testo.toUShort(nullptr, 16));
    }

    bool prendi(QStringView testo)
    {
        if (!m_modello.sliced(m_posizione).startsWith(testo))
            return false;
        m_posizione += testo.size();
        return true;
    }

    /// An escape that stands for many characters.
    bool segueInsieme() const
    {
        const QStringView resto = m_modello.sliced(m_posizione);
        return resto.size() > 1 && resto[0] == u'\\' && u"dDwWsS"_s.contains(resto[1]);
    }

    bool segueUnoDi(QStringView segni) const
    {
        return m_posizione < m_modello.size() && segni.contains(m_modello[m_posizione]);
    }

    QStringView m_modello;
    qsizetype m_posizione = 0;
    QString m_tradotto;
};

/// Appends a replacement with its "$" signs filled in. A number that is no group stays as it is written.
void espandi(QString &testo, const QString &sostituto, const QRegularExpressionMatch &trovato, int gruppi)
{
    for (qsizetype i = 0; i < sostituto.size(); ++i) {
        const QStringView resto = QStringView(sostituto).sliced(i);
        const auto cifra = [resto](qsizetype posizione) {
            const int valore = posizione < resto.size() ? resto[posizione].unicode() - u'0' : -1;
            return valore >= 0 && valore <= 9 ? valore : -1;
        };
        const int una = cifra(1);
        const int due = una >= 0 && cifra(2) >= 0 ? una * 10 + cifra(2) : -1;
        if (resto[0] != u'$') {
            testo += resto[0];
        } else if (resto.startsWith(u"$$")) {
            testo += u'$';
            i += 1;
        } else if (resto.startsWith(u"$&")) {
            testo += trovato.capturedView();
            i += 1;
        } else if (due > 0 && due <= gruppi) {
            testo += trovato.capturedView(due);
            i += 2;
        } else if (una > 0 && una <= gruppi) {
            testo += trovato.capturedView(una);
            i += 1;
        } else {
            testo += u'$';
        }
    }
}
} // namespace

EspressioneRegolare::EspressioneRegolare(const QString &modello)
{
    // The limit ends a search that goes on for ever; an unclosed group stands for what can't be translated.
    m_espressione.setPattern(u"(*LIMIT_MATCH=1000000)"_s + Traduttore(modello).traduci().value_or(u"("_s));
}

EspressioneRegolare::Esito EspressioneRegolare::cerca(const QString &testo) const
{
    if (!isValida())
        return Esito::Ignoto;
    const auto trovato = m_espressione.match(testo);
    if (!trovato.isValid())
        return Esito::Ignoto;
    return trovato.hasMatch() ? Esito::Trovato : Esito::Assente;
}

QString EspressioneRegolare::sostituisci(const QString &testo, const QString &sostituto) const
{
    if (!isValida())
        return testo;
    const int gruppi = m_espressione.captureCount();
    QString risultato;
    qsizetype copiati = 0;
    auto opzione = QRegularExpression::NoMatchOption;
    for (qsizetype posizione = 0; posizione <= testo.size();) {
        const auto trovato = m_espressione.match(testo, posizione, QRegularExpression::NormalMatch, opzione);
        if (!trovato.isValid())
            return testo;
        if (!trovato.hasMatch())
            break;
        risultato += QStringView(testo).sliced(copiati, trovato.capturedStart() - copiati);
        espandi(risultato, sostituto, trovato, gruppi);
        copiati = posizione = trovato.capturedEnd();
        if (trovato.capturedLength() == 0)
            posizione += posizione < testo.size() && testo[posizione].isHighSurrogate() ? 2 : 1;
        opzione = QRegularExpression::DontCheckSubjectStringMatchOption;
    }
    return copiati == 0 && risultato.isEmpty() ? testo : risultato + testo.sliced(copiati);
}

QString EspressioneRegolare::sostituisciPrimo(const QString &testo, const QString &sostituto) const
{
    const auto trovato = isValida() ? m_espressione.match(testo) : QRegularExpressionMatch();
    if (!trovato.hasMatch())
        return testo;
    QString risultato = testo.first(trovato.capturedStart());
    espandi(risultato, sostituto, trovato, m_espressione.captureCount());
    return risultato + testo.sliced(trovato.capturedEnd());
}
