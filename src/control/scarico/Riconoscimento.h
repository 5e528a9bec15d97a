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
            m_salvati[salvato.getCodice()].append({id, qHash(salvato.nome)});
        } else if (isLibero) {
            m_salvati[salvato.nome].append({id, 0});
            m_salvati[salvato.numero].append({id, 0});
        }
    }

    /// Then each row again.
    void confronta(const Nomi &riga)
    {
        const QString codice = riga.getCodice();
        if (const auto suoi = m_salvati.find(codice); suoi != m_salvati.end()) {
            if (suoi->size() > 1 || m_omonimi.isRipetuto(codice))
                riserva(*suoi, riga);
        } else if (m_salvati.contains(riga.nome)) {
            m_omonimi.conta(riga.nome);
            for (const Salvato &suo : m_salvati.value(riga.nome))
                m_nominati.insert(suo.id);
        }
        if (m_salvati.contains(riga.numero))
            m_omonimi.conta(riga.numero);
    }

    /// At last the id for each row, or "".
    QString prendi(const Nomi &riga)
    {
        const QString codice = riga.getCodice();
        if (m_salvati.contains(codice)) {
            const auto riservati = m_salvati.find(codice + riga.nome);
            return riservati != m_salvati.end() && !riservati->isEmpty()
                       ? riservati->takeFirst().id
                       : m_omonimi.prendi(codice, [&] { return getId(m_salvati.value(codice)); });
        }
        const bool isPerNome = m_salvati.contains(riga.nome);
        const QString &chiave = isPerNome ? riga.nome : riga.numero;
        const QStringList suoi = getId(m_salvati.value(chiave));
        const bool isSuo = suoi.size() == 1 && !m_omonimi.isRipetuto(chiave);
        return isSuo && (isPerNome || !m_nominati.contains(suoi.first())) ? suoi.first() : QString();
    }

private:
    struct Salvato
    {
        QString id;
        size_t nome; ///< tells those of one code apart
    };
    using Salvati = QList<Salvato>;

    static QStringList getId(const Salvati &salvati)
    {
        QStringList id;
        for (const Salvato &uno : salvati)
            id.append(uno.id);
        return id;
    }
    /// Of several with one code, each keeps his record, in whatever order they come.
    void riserva(Salvati &salvati, const Nomi &riga)
    {
        const auto suo = std::ranges::find(salvati, qHash(riga.nome), &Salvato::nome);
        if (suo == salvati.end())
            return;
        const Salvato riservato = *suo;
        salvati.erase(suo);
        m_salvati[riga.getCodice() + riga.nome].append(riservato);
    }

    Omonimi m_omonimi;
    QHash<QString, Salvati> m_salvati; ///< the oldest first
    QSet<QString> m_nominati; ///< ids of those whom a name tells
};
