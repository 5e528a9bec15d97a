#pragma once

#include <QByteArrayView>

/// Follows an XML document while it arrives, in pieces cut anywhere, and tells whether it is whole. It is as lenient as
/// HelperXML: undeclared Latin-1 and the entities of HTML don't disturb it.
class FineXML
{
public:
    void segui(QByteArrayView byte);
    /// Its root is closed, and nothing behind it is half there.
    bool isIntero() const { return m_isRadice && m_profondita == 0 && m_parte == Parte::Testo && !m_isAltro; }

private:
    enum class Parte { Testo, Marcatura, Elemento, Chiusura, Istruzione, Commento, Cdata, Dichiarazione };

    void leggi(char byte);
    void leggiTesto(char byte);
    void leggiMarcatura(char byte);
    void leggiElemento(char byte);

    Parte m_parte = Parte::Testo;
    quint32 m_ultimi = 0; ///< three bytes of this part
    char m_virgolette = 0; ///< of the attribute that is read
    int m_profondita = 0;
    int m_dichiarazioni = 0; ///< one within the other
    bool m_isRadice = false;
    bool m_isAltro = false; ///< it is no XML document
};
