#pragma once

#include <QString>
#include <QStringView>

/// A text constant: it costs nothing at start, and "+" completes it to a longer key.
class Chiave : public QStringView
{
public:
    template<size_t N>
    constexpr Chiave(const char16_t (&testo)[N]) : QStringView(testo, N - 1)
    { }
    operator QString() const { return toString(); }

    friend QString operator+(Chiave chiave, QStringView resto)
    {
        QString intera;
        intera.reserve(chiave.size() + resto.size());
        return intera.append(chiave).append(resto);
    }
    friend QString operator+(Chiave chiave, const QString &resto) { return chiave + QStringView(resto); }
    friend QString operator+(Chiave chiave, int numero) { return chiave + QString::number(numero); }

    // Without these a comparison with a QString could go two ways.
    friend bool operator==(Chiave a, Chiave b) { return QStringView(a) == QStringView(b); }
    friend bool operator==(Chiave a, const QString &b) { return QStringView(a) == QStringView(b); }
};

/// The key of a setting, with what holds while nobody has set it.
template<typename Valore>
class Impostazione : public Chiave
{
public:
    template<size_t N>
    constexpr Impostazione(const char16_t (&testo)[N], Valore valore) : Chiave(testo), predefinito(valore)
    { }

    Valore predefinito;
};

/// Declares a constant whose text is its own name.
#define CHIAVE(nome) static constexpr Chiave nome = u"" #nome
/// Declares a constant whose text differs from its name.
#define CHIAVE_COME(nome, testo) static constexpr Chiave nome = u"" testo

// Declare a setting by what is read: its name, its default, and the text of its key where that differs from the name.
#define CHIAVE_SI_NO(nome, ...) IMPOSTAZIONE(bool, nome, __VA_ARGS__, #nome, )
#define CHIAVE_INTERO(nome, ...) IMPOSTAZIONE(quint32, nome, __VA_ARGS__, #nome, )
#define CHIAVE_NUMERO(nome, ...) IMPOSTAZIONE(double, nome, __VA_ARGS__, #nome, )
#define CHIAVE_TESTO(nome, ...) IMPOSTAZIONE(Chiave, nome, __VA_ARGS__, #nome, )
#define IMPOSTAZIONE(tipo, nome, valore, testo, ...) static constexpr auto nome = Impostazione<tipo>(u"" testo, valore)
