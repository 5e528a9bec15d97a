#include "control/descrizioni/UscitaDescrizioni.h"

#include "common/file/ScrittoreXML.h"
#include "control/descrizioni/ModelloDescrizione.h"

using namespace Qt::StringLiterals;

namespace {
QList<EspressioneRegolare> s_esclusi;
}

UscitaDescrizioni::UscitaDescrizioni() : UscitaDescrizioni(Opzioni())
{ }

UscitaDescrizioni::UscitaDescrizioni(const Opzioni &opzioni)
    : m_eraSuFile(std::exchange(s_isSuFile, true)), m_eraMaiuscolo(std::exchange(isMaiuscolo, opzioni.isMaiuscolo)),
      m_eraXML(std::exchange(isXML, opzioni.isXML)), m_eraCampoCSV(std::exchange(isCampoCSV, opzioni.isCampoCSV)),
      m_eranoEsclusi(std::exchange(s_esclusi, {opzioni.caratteriEsclusi.cbegin(), opzioni.caratteriEsclusi.cend()}))
{ }

UscitaDescrizioni::~UscitaDescrizioni()
{
    s_isSuFile = m_eraSuFile;
    isMaiuscolo = m_eraMaiuscolo;
    isXML = m_eraXML;
    isCampoCSV = m_eraCampoCSV;
    s_esclusi = m_eranoEsclusi;
}

void UscitaDescrizioni::normalizza(QString &valore)
{
    if (isMaiuscolo)
        valore = valore.toUpper();
    for (const EspressioneRegolare &escluso : std::as_const(s_esclusi))
        valore = escluso.sostituisci(valore, u""_s);
}

void UscitaDescrizioni::proteggi(QString &valore)
{
    if (isCampoCSV) {
        ModelloDescrizione::convertiACapo(valore);
        valore.replace("\r\n"_L1, " "_L1).replace(u'\r', u' ').replace(u'\n', u' ').replace(u';', u' ');
    }
    if (!isXML)
        return;
    ModelloDescrizione::convertiACapo(valore); // afterwards the mark could not be told from text
    ScrittoreXML::togliNonAmmessi(valore);
    // The template may have put the value in an attribute, within either kind of quotes.
    valore.replace(u'&', u"&amp;"_s).replace(u'<', u"&lt;"_s).replace(u'"', u"&quot;"_s).replace(u'\'', u"&apos;"_s);
    // A ">" does harm only after "]]", which may begin before the value.
    valore.replace(u"]>"_s, u"]&gt;"_s);
    if (valore.startsWith(u'>'))
        valore.replace(0, 1, u"&gt;"_s);
}
