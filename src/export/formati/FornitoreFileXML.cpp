#include "export/formati/FornitoreFileXML.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "export/formati/ModelloXML.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// A server that misses a file, or a network that wants a login, may answer with a page and call it a success.
bool isPaginaWeb(const QString &testo, const QString &nome)
{
    static const QRegularExpression inizio(uR"(\A(?:\s++|<\?xml[^>]*+>|<!--.*?-->)*+<(?:!doctype\s+html|html)[\s>])"_s,
                                           QRegularExpression::CaseInsensitiveOption
                                               | QRegularExpression::DotMatchesEverythingOption);
    const QString estensione = HelperFile::getEstensione(nome).toLower();
    return estensione != "htm"_L1 && estensione != "html"_L1 && inizio.match(testo).hasMatch();
}
} // namespace

QString FornitoreFileXML::getFileModello(const QString &nome)
{
    if (nome != pulisciNome(nome))
        throw EccezioneUtente(M::m(M::FILE_NON_ESISTENTE) + ": "_L1 + nome);
    return HelperFile::getPercorsoSicuro(
        HelperFile::getSottocartellaInterna(GestoreAccount::getNomeCartellaModelli(GestoreAccount::getSuffisso())),
        nome);
}

QString FornitoreFileXML::componiNome(const Ordine &ordine)
{
    const QString chiave = ModelloXML::getChiave(D::DESCRIZIONE_EXPORTXML_NOMEFILE, m_indice);
    return GestoreDescrizioni::elaboraOrdine(Preferenze::getPreferenzaString(chiave, u"ordini_[coda]_[nume].xml"_s),
                                             &ordine);
}

void FornitoreFileXML::esporta(const std::shared_ptr<Ordine> &ordine, const QString &file)
{
    const QString nome = Preferenze::getPreferenzaString(ModelloXML::getChiave(D::FORNITORE_XML_PATTERN, m_indice));
    if (nome.isEmpty())
        return fallisci(EccezioneUtente(M::m(MCatalogo::FORNITOREXML_PATTERNVUOTO)));
    m_modello = getFileModello(nome);
    if (QFile::exists(m_modello))
        return FornitoreFileBase::esporta(ordine, file);
    QStringList indirizzi{PreferenzeStatiche::urlBase + nome};
    if (!PreferenzeStatiche::urlPatternXML.isEmpty())
        indirizzi.append(PreferenzeStatiche::urlPatternXML + nome);
    scarica(ordine, file, indirizzi);
}

void FornitoreFileXML::esportaListaOrdini(const QList<std::shared_ptr<Ordine>> &ordini, const QString &file)
{
    if (ordini.isEmpty())
        throw EccezioneUtente(u"Nessun documento fornito"_s);
    m_ordini = ordini;
    esporta(Ordine::sommaOrdini(ordini), file);
}

void FornitoreFileXML::esportaListaVisite(const QList<std::shared_ptr<Visita>> &visite, const QString &file)
{
    if (visite.isEmpty())
        throw EccezioneUtente(u"Nessun documento fornito"_s);
    m_visite = visite;
    esporta(Ordine::sommaVisite(visite), file);
}

void FornitoreFileXML::scrivi(const Ordine &ordine, const QString &file)
{
    const ModelloXML modello(HelperFile::getStringaDaFile(m_modello), m_indice);
    const QString fineRiga = getFineRiga(ModelloXML::getChiave(D::FORNITORE_XML_SEPARATORE_RIGA, m_indice));
    const QStringList righe = modello.riempi({ordine, m_ordini, m_visite});
    scriviConCodifica(file, righe.isEmpty() ? QString() : righe.join(fineRiga) + fineRiga);
}

void FornitoreFileXML::fallisci(const Errore &errore) const
{
    if (getListener())
        getListener()->errore(errore);
}

void FornitoreFileXML::scarica(const std::shared_ptr<Ordine> &ordine, const QString &file, QStringList indirizzi) const
{
    const QString indirizzo = indirizzi.takeFirst();
    const auto copia = std::make_shared<FornitoreFileXML>(*this);
    const QString provvisorio = m_modello + ".in_arrivo"_L1; // a reply that goes to a file is known to be whole
    const EccezioneUtente nonScaricato(M::m(MCatalogo::FORNITOREXML_ERRORE_DOWNLOAD));
    const auto fallito = [=](const Errore &errore) {
        if (!indirizzi.isEmpty())
            copia->scarica(ordine, file, indirizzi);
        else
            copia->fallisci(HelperURL::isDellaRete(errore) ? nonScaricato : errore);
    };
    const auto arrivato = [=] {
        const QString testo = HelperFile::getStringaDaFile(provvisorio);
        QFile::remove(provvisorio);
        if (testo.trimmed().isEmpty() || isPaginaWeb(testo, copia->m_modello))
            return fallito(nonScaricato);
        try {
            HelperFile::scriviStringaSuFile(copia->m_modello, testo);
            HelperFile::escludiDaBackup(copia->m_modello);
            copia->FornitoreFileBase::esporta(ordine, file);
        } catch (const std::exception &errore) {
            copia->fallisci(Errore::da(errore));
        }
    };
    HelperURL(Esito().completato(arrivato).errore(fallito)).downloadFile(provvisorio, indirizzo);
}
