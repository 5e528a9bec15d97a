#include "common/file/FineXML.h"

#include <string_view>
#include <utility>

namespace {
/// Up to three bytes as one number.
constexpr quint32 insieme(std::string_view byte)
{
    quint32 numero = 0;
    for (const char c : byte)
        numero = numero << 8 | uchar(c);
    return numero;
}

/// May stand beside the root: blanks, and a byte-order mark.
bool isBianco(char byte)
{
    return std::string_view(" \t\r\n\xEF\xBB\xBF").find(byte) != std::string_view::npos;
}
} // namespace

void FineXML::segui(QByteArrayView byte)
{
    for (auto c = byte.begin(); c != byte.end() && !m_isAltro; ++c)
        leggi(*c);
}

void FineXML::leggi(char byte)
{
    m_ultimi = (m_ultimi << 8 | uchar(byte)) & 0xFFFFFF;
    bool isFinita = false;
    switch (m_parte) {
    case Parte::Testo:
        return leggiTesto(byte);
    case Parte::Marcatura:
        return leggiMarcatura(byte);
    case Parte::Elemento:
        return leggiElemento(byte);
    case Parte::Chiusura:
        isFinita = byte == '>';
        m_profondita -= isFinita;
        break;
    case Parte::Istruzione:
        isFinita = (m_ultimi & 0xFFFF) == insieme("?>");
        break;
    case Parte::Commento:
        isFinita = m_ultimi == insieme("-->");
        break;
    case Parte::Cdata:
        isFinita = m_ultimi == insieme("]]>");
        break;
    case Parte::Dichiarazione:
        m_dichiarazioni += (byte == '<') - (byte == '>');
        isFinita = m_dichiarazioni == 0;
        break;
    }
    if (isFinita)
        m_parte = Parte::Testo;
}

void FineXML::leggiTesto(char byte)
{
    if (byte == '<') {
        m_parte = Parte::Marcatura;
        m_ultimi = 0;
    } else if (m_profondita == 0 && !isBianco(byte)) {
        m_isAltro = true;
    }
}

/// The first bytes tell what it is.
void FineXML::leggiMarcatura(char byte)
{
    if (m_ultimi == insieme("!") || m_ultimi == insieme("!-"))
        return;
    if (m_ultimi == insieme("!--")) {
        m_parte = Parte::Commento;
    } else if (m_ultimi == insieme("![")) {
        m_parte = Parte::Cdata;
    } else if (m_ultimi >> 8 == insieme("!")) {
        m_parte = Parte::Dichiarazione;
        m_dichiarazioni = 1;
    } else if (byte == '?') {
        m_parte = Parte::Istruzione;
    } else if (byte == '/') {
        m_parte = Parte::Chiusura;
    } else {
        m_isAltro = m_profondita == 0 && std::exchange(m_isRadice, true);
        m_parte = Parte::Elemento;
    }
    m_ultimi = 0;
}

void FineXML::leggiElemento(char byte)
{
    if (m_virgolette != 0) {
        m_virgolette = byte == m_virgolette ? 0 : m_virgolette;
    } else if (byte == '"' || byte == '\'') {
        m_virgolette = byte;
    } else if (byte == '>') {
        m_profondita += (m_ultimi & 0xFFFF) != insieme("/>");
        m_parte = Parte::Testo;
    }
}
