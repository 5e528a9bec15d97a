#pragma once

#include <QString>

#include <functional>

class ArticoloOrdinabile;

/// What the user is typing into one of a screen's fields. It counts when he has finished, or before whatever else he
/// does: neither the back key nor a row that scrolls away tells a field that it was left.
class Digitazione
{
public:
    /// Throws for what is no quantity of a unit's row: "1.200" must not order one piece, nor a scanned code millions,
    /// and nobody gets another quantity than he has typed.
    static void controllaQuantita(const QString &testo, const ArticoloOrdinabile &unita);
    static bool isQuantita(const QString &testo);
    /// The same of pieces, for an article with this step.
    static bool isPezzi(const QString &testo, double step);
    /// Says that a text is none, in a toast: a popup would take the next code of a scanner for its answer.
    static void rifiutaQuantita(const QString &testo);
    /// Says which packs the current article is ordered in.
    static void rifiutaConfezioni();
    /// Throws for a term that is no percentage, and would count as none.
    static void controllaSconto(const QString &testo);
    static bool isSconto(const QString &testo);

    /// The field has a new text, and this is what the text will do. What another field still holds counts now.
    void ricorda(const QString &campo, std::function<void()> effetto)
    {
        const std::function<void()> prima = std::exchange(m_effetto, std::move(effetto));
        if (std::exchange(m_campo, campo) != campo)
            prova(prima);
    }
    void applica() { prova(std::exchange(m_effetto, nullptr)); }
    /// Whether the last text had no effect but a message. It answers once.
    bool isRifiutato() { return std::exchange(m_isRifiutato, false); }

private:
    void prova(const std::function<void()> &effetto)
    {
        if (!effetto)
            return;
        m_isRifiutato = true;
        effetto();
        m_isRifiutato = false;
    }

    QString m_campo;
    std::function<void()> m_effetto;
    bool m_isRifiutato = false;
};
