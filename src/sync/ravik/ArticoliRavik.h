#pragma once

#include "control/scarico/Omonimi.h"
#include "sync/ravik/CategorieRavik.h"
#include "sync/ravik/ImmaginiRavik.h"

class Articolo;
class RigaRavik;

/// Brings the stored articles to what the firm's files say: first the price lists and the extra codes are read, then
/// each article is saved with those of its code. One serves one run, and is held by a shared pointer.
class ArticoliRavik : public std::enable_shared_from_this<ArticoliRavik>
{
public:
    /// Without pictures, the articles keep those that they have.
    ArticoliRavik(bool isImmagini, bool isSovrascriviImmagini);
    ~ArticoliRavik();
    Q_DISABLE_COPY_MOVE(ArticoliRavik)

    // Each takes the lines of its file, and ends with completato or errore.
    /// Where it is left out, the articles keep their prices.
    void elaboraListini(const QStringList &linee, const ProgressListenerPtr &listener);
    void elaboraAggiuntivi(const QStringList &linee, const ProgressListenerPtr &listener);
    /// Their stock is that of the moment at which the file was written.
    void elaboraArticoli(const QStringList &linee, qint64 scritto, const ProgressListenerPtr &listener);

    /// The stored articles that the file has not kept; of each only the id is set.
    const ListaDi<DBObject> &getEliminati() const { return m_eliminati; }
    const QList<ImmagineScaricabile> &getImmagini() const { return m_immagini.daScaricare; }

private:
    struct Prezzo
    {
        QString listino;
        double prezzo;
    };
    struct Aggiuntivo
    {
        QString barcode;
        QString variante1;
        QString variante2;
        double disponibilita;
    };

    void elaboraRigaListino(const RigaRavik &riga, const QStringList &autorizzati);
    void elaboraRigaAggiuntivo(const RigaRavik &riga);
    void elaboraRigaArticolo(const RigaRavik &riga, ProgressListener &listener);
    /// The id of the stored article that a row of this code is about, or "".
    QString prendiEsistente(const QString &codice);
    void setCampi(Articolo &articolo, const RigaRavik &riga) const;
    void setImmagini(Articolo &articolo, const RigaRavik &riga, ProgressListener &listener);
    void setListini(Articolo &articolo, const QString &codice) const;
    void setVarianti(Articolo &articolo, const QString &codice) const;
    void elimina(const QString &id);

    const int m_numeroFoto;
    const bool m_isOrdinamentoAlfabetico;
    const bool m_isCategoriaObbligatoria;
    const CategorieRavik m_categorie;
    ImmaginiRavik m_immagini;

    // By article code
    struct Esistenti
    {
        QStringList id; ///< the newest last
        bool isNominato = false;
    };
    std::optional<QHash<QString, QList<Prezzo>>> m_prezzi;
    QHash<QString, QList<Aggiuntivo>> m_aggiuntivi;
    QHash<QString, Esistenti> m_esistenti;
    Omonimi m_omonimi;

    ListaDi<DBObject> m_eliminati;
};
