#pragma once

#include "control/scarico/Omonimi.h"

/// Finds the stored customer whom a row of the company's file means, by the surest thing that names him: his code; his
/// VAT number with his name, for the shops of a chain share the number; the number alone, where it is only his. Whom
/// this leaves in doubt comes as somebody new, or orders that wait would go to another one.
class Riconoscimento
{
public:
    struct Nomi
    {
        QString codice;
        QString nome;
        QString numero;
        QString getCodice() const { return codice.isEmpty() ? u'\r' + nome : codice; } ///< or what stands for it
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
        if (isNelFile(salvato)) {
            m_salvati[salvato.getCodice()].append(id);
        } else if (isLibero) {
            m_salvati[salvato.nome].append(id);
            m_salvati[salvato.numero].append(id);
        }
    }

    /// Then each row again: where a name tells, the number alone doesn't.
    void confronta(const Nomi &riga)
    {
        if (!m_salvati.contains(riga.getCodice()) && m_salvati.contains(riga.nome)) {
            m_omonimi.conta(riga.nome);
            m_salvati.remove(riga.numero);
        }
    }

    /// At last the id for each row, or "".
    QString prendi(const Nomi &riga)
    {
        const QString codice = riga.getCodice();
        if (m_salvati.contains(codice))
            return m_omonimi.prendi(codice, [&] { return m_salvati.value(codice); });
        const QStringList suoi = m_salvati.take(m_salvati.contains(riga.nome) ? riga.nome : riga.numero);
        if (suoi.size() != 1 || m_omonimi.isRipetuto(riga.nome) || m_presi.contains(suoi.first()))
            return {};
        m_presi.insert(suoi.first());
        return suoi.first();
    }

private:
    Omonimi m_omonimi;
    QHash<QString, QStringList> m_salvati; ///< ids, the oldest first
    QSet<QString> m_presi; ///< those who took another code
};
