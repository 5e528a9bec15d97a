#include "control/ordini/RiepilogoArticoli.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/processi/OperazioneAsincrona.h"
#include "common/rete/SoggettoEmail.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/TrasferimentoInCorso.h"
#include "control/ciclo/FornitoreInvio.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QRegularExpression>

#include <map>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

namespace {
constexpr Chiave NOME_RIEPILOGO = u"Riepilogo";

/// The rows of the file, as they grow order by order.
class SommaArticoli
{
public:
    void aggiungi(const Ordine &ordine)
    {
        // A credit for free goods is money, not goods that come back.
        for (const std::shared_ptr<RigaOrdine> &riga : ordine.getRighe(!m_isCredito)) {
            const QStringList chiave{riga->getCodiceArticolo(), riga->getVariante1(), riga->getVariante2()};
            const auto [posto, isNuova] = m_posti.try_emplace(chiave, m_voci.size());
            if (isNuova)
                m_voci.append(
                    {chiave, riga->getDescrizioneArticolo(), m_conCategorie ? getPercorso(*riga) : QString()});
            m_voci[posto->second].quantita += riga->getQuantita() + riga->getQuantitaOmaggio();
        }
    }

    QString getCSV() const
    {
        static const QRegularExpression separatori(u"\r\n|[;\r\n]"_s); // the format has no quoting
        QString testo;
        for (const Voce &voce : m_voci) {
            // Sums of binary fractions leave dust behind the last digit that anybody typed.
            const QString quantita = HelperNumber::getTesto(HelperNumber::arrotonda(voce.quantita, 6));
            QStringList campi{voce.chiave[0], voce.descrizione, quantita,
                              voce.chiave[1], voce.chiave[2],   voce.categorie};
            testo += campi.replaceInStrings(separatori, u" "_s).join(u';') + "\r\n"_L1;
        }
        return testo;
    }

private:
    struct Voce
    {
        QStringList chiave; ///< the article's code and the first two variants
        QString descrizione;
        QString categorie;
        double quantita = 0;
    };

    static QString getPercorso(const RigaOrdine &riga)
    {
        if (!riga.getArticolo())
            throw EccezioneUtente(M::m(T::ORDINI_RIEPILOGO_ARTICOLO_ASSENTE));
        QString percorso;
        for (const std::shared_ptr<Categoria> &categoria : riga.getArticolo()->getCategorieEsterne()) {
            if (categoria->getLivello() == 1)
                percorso.prepend(categoria->getCategoria() + u'-');
            else if (categoria->getLivello() == 2)
                percorso += categoria->getCategoria();
        }
        return percorso;
    }

    const bool m_conCategorie = Preferenze::getPreferenzaBoolean(D::ORDINI_RIEPILOGO_SOTTOCATEGORIE);
    const bool m_isCredito = Preferenze::getPreferenzaBoolean(D::OMAGGI_LEGACY_NEGATIVO);
    std::map<QStringList, qsizetype> m_posti;
    QList<Voce> m_voci;
};

QHash<QString, QString> getSegnaposti(const ListaDi<Ordine> &ordini, qint64 dataInizio, qint64 dataFine)
{
    const auto giorno = [](qint64 data) { return data == 0 ? u""_s : HelperDate::getDMYnumerico(data); };
    QStringList numeri;
    for (const std::shared_ptr<Ordine> &ordine : ordini)
        numeri += QString::number(ordine->getNumeroOrdine());
    const QString codice = Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA);
    const QString nome = Preferenze::getPreferenzaString(D::NOME_AGENTE);
    return {{u"[dati]"_s, giorno(dataInizio)},
            {u"[datf]"_s, giorno(dataFine)},
            {u"[agec]"_s, codice},
            {u"[agen]"_s, nome.isEmpty() ? codice : nome},
            {u"[numo]"_s, QString::number(ordini.size())},
            {u"[docs]"_s, numeri.join(", "_L1)}};
}

/// The setting of that name, else the text of that name, with its placeholders filled in.
QString getTestoRiepilogo(Chiave chiave, const QHash<QString, QString> &segnaposti)
{
    static const QRegularExpression forma(u"\\[[a-z]+\\]"_s);
    const QString modello = Preferenze::getPreferenzaString(chiave, M::m(chiave));
    QString testo;
    qsizetype copiati = 0;
    for (const QRegularExpressionMatch &trovato : forma.globalMatch(modello)) {
        testo += modello.sliced(copiati, trovato.capturedStart() - copiati)
                 + segnaposti.value(trovato.captured(), trovato.captured());
        copiati = trovato.capturedEnd();
    }
    return testo + modello.sliced(copiati);
}
} // namespace

RiepilogoArticoli::RiepilogoArticoli()
    : m_nomeFile(Preferenze::getPreferenzaString(D::ORDINI_RIEPILOGO_NOMEFILE, NOME_RIEPILOGO))
{ }

void RiepilogoArticoli::inviaRiepilogo(const ListaDi<Ordine> &ordini, qint64 dataInizio, qint64 dataFine) const
{
    const ProgressListenerPtr listener = m_listener ? m_listener : ProgressListenerPtr(Esito());
    if (ordini.isEmpty())
        return listener->errore(EccezioneUtente(M::m(T::ORDINI_RIEPILOGO_VUOTO)));
    const auto fallito = [listener](const Errore &errore) { listener->errore(errore); };
    const auto inviato = [listener] {
        listener->popupOk(M::m(T::ORDINI_RIEPILOGO_OK));
        listener->completato();
    };
    const auto somma = std::make_shared<SommaArticoli>();
    const auto invia = [=, nome = m_nomeFile, inCorso = std::make_shared<TrasferimentoInCorso>()] {
        const QString file = HelperFile::getPercorsoSicuro(GestoreAccount::getCartellaUscita(), nome + ".csv"_L1,
                                                           NOME_RIEPILOGO + u".csv"_s);
        HelperFile::scriviByteSuFile(file, somma->getCSV().toUtf8());
        const auto azienda = std::make_shared<SoggettoEmail>(Preferenze::getPreferenzaString(D::NOME_DITTA),
                                                             Preferenze::getPreferenzaString(D::DESTINATARIO));
        const QHash<QString, QString> segnaposti = getSegnaposti(ordini, dataInizio, dataFine);
        FornitoreInvio::inviaFile(Esito().completato(inviato).errore(fallito), file,
                                  getTestoRiepilogo(D::ORDINI_RIEPILOGO_OGGETTO, segnaposti),
                                  getTestoRiepilogo(D::ORDINI_RIEPILOGO_TESTO, segnaposti), azienda, true);
    };
    OperazioneAsincrona<std::shared_ptr<Ordine>>::percorri(
        ordini, [somma](const std::shared_ptr<Ordine> &ordine) { somma->aggiungi(*ordine); },
        Esito().completato(invia).errore(fallito));
}
