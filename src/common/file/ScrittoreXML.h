#pragma once

#include "common/file/TipiXML.h"

#include <QByteArray>

/// Writes elements the way that the receivers of our files expect: an element a line, two blanks a level, no
/// declaration, texts without blanks at their ends.
class ScrittoreXML
{
public:
    enum class Vuoti {
        Chiusi, ///< <a/>
        Aperti, ///< <a></a>, unless an attribute holds "/" or ">"
    };

    explicit ScrittoreXML(Vuoti vuoti = Vuoti::Chiusi) : m_vuoti(vuoti) { }

    /// The element with all it holds, as UTF-8 without a line break at its end.
    QByteArray scrivi(const ElementoXML &elemento);

    /// Removes what XML has no place for, not even as a reference: most control characters, U+FFFE, U+FFFF and the half
    /// that a cut left of a surrogate pair.
    static void togliNonAmmessi(QString &testo);

private:
    void scriviNodo(const ElementoXML &nodo, qsizetype livello);
    void scriviAttributi(const ElementoXML &elemento);
    void scriviTesto(const char *testo, bool isAttributo = false);
    void vaiACapo(qsizetype livello);

    Vuoti m_vuoti;
    QByteArray m_testo;
};
