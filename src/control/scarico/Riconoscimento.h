#pragma once

#include "control/scarico/Omonimi.h"

#include <algorithm>

/// Finds the stored customer whom a row of the company's file means, by the surest thing that names him: his code; his
/// VAT number with his name, for the shops of a chain share the number; the number alone, where nobody else has it.
/// Whom this leaves in doubt comes as somebody new, or orders that wait would go to another one.
class Riconoscimento
{
public:
    struct Nomi
    {
        QString codice;
        QString nome; ///< as it is written: it is made comparable only where it is needed
        QString numero; ///< his VAT number, or what stands for it: private persons share theirs
        QString getNome() const { return Riconoscimento::getNome({}, nome); }
        QString getCodice() const { return codice.isEmpty() ? u'\r' + getNome() : codice; } ///< or what stands for it
    };
    /// Capitals, blanks and the forms of accents make no other name.
    static QString getNome(const QString &numero, const QString &denominazione)
    {
        return numero + u'\n' + denominazione.normalized(QString::NormalizationForm_C).simplified().toCaseFolded();
    }

    /// First each row of the file.
    void conta(const Nomi &riga) { m_omonimi.conta(riga.getCodice()); }
    bool isNelFile(const Nomi &salvato) const { return m_omonimi.isNelFile(salvato.getCodice()); }

    /// Then each stored customer: one whose code doesn't come may be free for another.
    void conosci(const Nomi &salvato, const QString &id, bool isLibero)
    {
        if (const QString codice = salvato.getCodice(); m_omonimi.isNelFile(codice)) {
            QList<Salvato> &suoi = m_perCodice[codice];
            const bool isRipetuto = m_omonimi.isRipetuto(codice); // else the newest is meant
            suoi.insert(isRipetuto ? suoi.size() : 0, {id, qHash(isRipetuto ? salvato.getNome() : salvato.nome)});
            m_isInDubbio |= isRipetuto || suoi.size() > 1;
        } else if (isLibero) {
            m_isInDubbio = true;
            m_liberi[salvato.getNome()].append(id);
            m_liberi[salvato.numero].append(id);
        }
    }

    /// Whether names are needed: else a code tells who is meant, or that nobody is.
    bool isInDubbio() const { return m_isInDubbio; }

    /// Then each row again, to see who else is meant by what names him.
    void confronta(const Nomi &riga)
    {
        if (!m_liberi.isEmpty() && !m_perCodice.contains(riga.getCodice())) {
            const QString nome = riga.getNome();
            m_omonimi.conta(nome);
            for (const QString &id : m_liberi.value(nome))
                m_nominati.insert(id);
        }
        if (m_liberi.contains(riga.numero))
            m_omonimi.conta(riga.numero);
    }

    /// At last the id for each row, or "".
    QString prendi(const Nomi &riga)
    {
        const QString codice = riga.getCodice();
        if (const auto suoi = m_perCodice.find(codice); suoi != m_perCodice.end()) {
            // Of several with one code, each keeps his record, in whatever order they come.
            const bool isRipetuto = m_omonimi.isRipetuto(codice);
            const size_t segno = qHash(isRipetuto ? riga.getNome() : riga.nome);
            const auto suo = std::ranges::find(*suoi, segno, &Salvato::second);
            if (suo != suoi->end())
                return suoi->takeAt(suo - suoi->begin()).first;
            return isRipetuto ? QString() : suoi->first().first;
        }
        const QString nome = m_liberi.isEmpty() ? QString() : riga.getNome();
        const bool isPerNome = m_liberi.contains(nome);
        const QString &chiave = isPerNome ? nome : riga.numero;
        const QStringList suoi = m_liberi.value(chiave);
        const bool isSuo = suoi.size() == 1 && !m_omonimi.isRipetuto(chiave);
        return isSuo && (isPerNome || !m_nominati.contains(suoi.first())) ? suoi.first() : QString();
    }

private:
    using Salvato = std::pair<QString, size_t>; ///< the id, and a hash of the name

    Omonimi m_omonimi;
    bool m_isInDubbio = false;
    QHash<QString, QList<Salvato>> m_perCodice;
    QHash<QString, QStringList> m_liberi; ///< by name, and by number
    QSet<QString> m_nominati; ///< those free ones whom a name tells
};
