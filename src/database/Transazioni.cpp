#include "database/Transazioni.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "database/Connessione.h"
#include "database/DBObject.h"

#include <QScopedValueRollback>

using namespace Qt::StringLiterals;

Transazioni::Transazioni(Connessione &connessione) : m_connessione(connessione)
{
    m_connessione.setPrimaDiScrivere([this] { primaDiScrivere(); });
}

Transazioni::~Transazioni()
{
    // What is still open is undone by the closing of the file.
    ripristina(0, 0);
    for (Cammino *cammino : m_cammini) {
        cammino->m_isPerso |= cammino == m_cammino;
        cammino->m_transazioni = nullptr;
    }
    m_connessione.setPrimaDiScrivere({});
}

void Transazioni::dopoConferma(std::function<void()> funzione)
{
    if (isAperta())
        m_seguiti.push_back({std::move(funzione), {}});
    else
        funzione();
}

void Transazioni::seAnnullata(std::function<void()> funzione)
{
    if (isAperta())
        m_seguiti.push_back({{}, std::move(funzione)});
}

void Transazioni::ricorda(DBObject &oggetto)
{
    m_voci.push_back({&oggetto, oggetto.m_voce, oggetto.m_id, oggetto.m_tsObbligato, oggetto.m_sottolisteAttese,
                      oggetto.m_modificato});
    oggetto.m_voce = int(m_voci.size()) - 1;
    oggetto.m_transazioni = this;
}

void Transazioni::dimentica(DBObject &, int voce)
{
    for (; voce >= 0; voce = m_voci[size_t(voce)].precedente)
        m_voci[size_t(voce)].oggetto = nullptr;
    // A download's records go one by one: its walk must not keep a million entries for them.
    while (m_profondita == 0 && !m_voci.empty() && !m_voci.back().oggetto)
        m_voci.pop_back();
}

void Transazioni::ripristina(size_t voci, size_t seguiti)
{
    for (; m_voci.size() > voci; m_voci.pop_back()) {
        const Voce &voce = m_voci.back();
        if (DBObject *oggetto = voce.oggetto) {
            oggetto->m_id = voce.id;
            oggetto->m_tsObbligato = voce.tsObbligato;
            oggetto->m_sottolisteAttese |= voce.sottolisteAttese;
            oggetto->m_modificato = voce.isModificato;
            oggetto->m_voce = voce.precedente;
        }
    }
    while (m_seguiti.size() > seguiti) {
        const Seguito seguito = std::move(m_seguiti.back());
        m_seguiti.pop_back();
        if (seguito.annullata)
            seguito.annullata();
    }
}

void Transazioni::conclusa()
{
    m_cammino = nullptr;
    for (const Voce &voce : m_voci) {
        if (voce.oggetto)
            voce.oggetto->m_voce = -1;
    }
    m_voci.clear();
    for (const Seguito &seguito : std::exchange(m_seguiti, {})) {
        try {
            if (seguito.confermata)
                seguito.confermata();
        } catch (const std::exception &errore) {
            GestoreEccezioni::gestisciEccezioneNascosta(errore);
        }
    }
}

void Transazioni::primaDiScrivere()
{
    if (m_isComando)
        return;
    if (isCamminoFermo())
        concludiCammino();
    else if (isAperta() && !m_connessione.isInTransazione())
        throw Errore(u"Il database ha annullato la transazione in corso"_s);
}

/// Commits what a walk has so far. When that fails the walk has lost it, not whoever writes now.
void Transazioni::concludiCammino()
{
    try {
        esegui(u"COMMIT"_s);
        conclusa();
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
        m_cammino->m_isPerso = true;
        m_cammino->annulla();
    }
}

void Transazioni::esegui(const QString &comando)
{
    const QScopedValueRollback guardia(m_isComando, true);
    m_connessione.esegui(comando);
}

Transazioni::Punto::Punto(Transazioni &transazioni) : m_transazioni(transazioni)
{
    transazioni.primaDiScrivere();
    m_voci = transazioni.m_voci.size();
    m_seguiti = transazioni.m_seguiti.size();
    m_isEsterno = !transazioni.isAperta();
    m_isIndiviso = transazioni.m_cammino && transazioni.m_cammino->m_isIndiviso;
    if (!m_isIndiviso)
        transazioni.esegui(u"SAVEPOINT punto"_s);
    ++transazioni.m_profondita;
}

Transazioni::Punto::~Punto()
{
    if (m_isConfermato)
        return;
    --m_transazioni.m_profondita;
    try {
        if (!m_transazioni.m_connessione.isInTransazione()) {
            // The engine has undone everything already.
        } else if (m_isEsterno || m_isIndiviso) {
            m_transazioni.esegui(u"ROLLBACK"_s);
        } else {
            m_transazioni.esegui(u"ROLLBACK TO punto"_s);
            m_transazioni.esegui(u"RELEASE punto"_s);
        }
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
    }
    m_transazioni.ripristina(m_voci, m_seguiti);
}

void Transazioni::Punto::conferma()
{
    if (!m_isIndiviso)
        m_transazioni.esegui(u"RELEASE punto"_s);
    m_isConfermato = true;
    --m_transazioni.m_profondita;
    if (m_isEsterno)
        m_transazioni.conclusa();
}

Transazioni::Cammino::Cammino(Transazioni &transazioni, bool isIndiviso)
    : m_transazioni(&transazioni), m_isIndiviso(isIndiviso)
{
    transazioni.m_cammini.push_back(this);
}

Transazioni::Cammino::~Cammino()
{
    try {
        annulla();
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
    }
    if (m_transazioni)
        std::erase(m_transazioni->m_cammini, this);
}

void Transazioni::Cammino::controllaIntero() const
{
    if (m_isPerso)
        throw Errore(u"Il database ha annullato una parte del lavoro"_s);
}

void Transazioni::Cammino::conferma()
{
    controllaIntero();
    if (!m_transazioni || m_transazioni->m_cammino != this)
        return;
    m_transazioni->esegui(u"COMMIT"_s);
    m_transazioni->conclusa();
}

void Transazioni::Cammino::annulla()
{
    if (!m_transazioni || m_transazioni->m_cammino != this)
        return;
    if (m_transazioni->m_connessione.isInTransazione())
        m_transazioni->esegui(u"ROLLBACK"_s);
    m_transazioni->ripristina(0, 0);
    m_transazioni->m_cammino = nullptr;
}

Transazioni::Fetta::Fetta(Cammino &cammino) : m_cammino(cammino)
{
    Transazioni *transazioni = cammino.m_transazioni;
    if (!transazioni)
        throw Errore(u"Resolver non è stato inizializzato"_s);
    cammino.controllaIntero();
    m_precedente = transazioni->m_fetta;
    if (transazioni->m_cammino != &cammino)
        transazioni->primaDiScrivere(); // another walk's transaction ends here
    if (!transazioni->isAperta()) {
        transazioni->esegui(u"BEGIN"_s);
        transazioni->m_cammino = &cammino;
    }
    transazioni->m_fetta = &cammino; // last: without its slice nobody would take it back
}

Transazioni::Fetta::~Fetta()
{
    if (m_cammino.m_transazioni) // else the file was closed meanwhile
        m_cammino.m_transazioni->m_fetta = m_precedente;
}
