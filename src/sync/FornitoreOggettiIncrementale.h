#pragma once

#include "control/ciclo/FornitoreOggetti.h"

#include <QSet>

/// The company publishes articles, customers and stock as numbered data files, and for each of the three types an index
/// of their names; the journal says which are done. A type that the journal does not know starts afresh, from a short
/// series of files that hold all of it. Held by a shared pointer.
class FornitoreOggettiIncrementale : public FornitoreOggetti,
                                     public std::enable_shared_from_this<FornitoreOggettiIncrementale>
{
public:
    FornitoreOggettiIncrementale();

    /// With a code, a run changes nothing and only tells which files name that article.
    static void setDebug(const QString &codice) { s_codiceDebug = codice; }
    /// Fetches the remote settings, and completes whether or not there are any.
    static void downloadImpostazioni(const ProgressListenerPtr &listener);

    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void elaboraListaAggiornamenti() override;
    void elaboraAggiornamento(const QString &nome) override;
    bool isSincronizzazioneRegistrabile() const override { return true; }
    /// A name that holds the agent's file suffix, which may be his password, is kept as a digest after its type.
    QString getCodiceGiornale(const QString &nome) const override;
    void getImmaginiArticoliModificati(const ProgressListenerPtr &listener) override;
    void chiudiAsincrono() override;

    QStringList getChecks() const override;
    void setOpzioni(const QStringList &opzioni) override;
    void resetArticoli() override;
    void resetClienti() override;

private:
    enum Parte { ARTICOLI, CLIENTI, DISPONIBILITA, IMMAGINI };
    struct Indice
    {
        QString tipo;
        QString suffisso;
    };
    /// What a run knows of a type that it meets for the first time.
    struct PrimaVolta
    {
        bool isDaSvuotare = true;
        QSet<QString> serie; ///< none: the files of the index are fetched
        bool isSerieCompleta = false;
    };

    QList<Indice> getListaIndici() const;
    void downloadIndice(const Indice &indice, const std::function<void()> &seguito);
    void leggiIndice(const Indice &indice, QStringList nuovi);
    void dopoDownloadIndici();
    void cercaCodiceDebug();

    static inline QString s_codiceDebug;
    ProgressListenerPtr m_listener;
    std::array<bool, 4> m_isElabora{true, true, true, true};

    QSet<QString> m_partiteIvaAltrui; ///< also of the runs before: one that was cut may have cleared who has them

    // One run
    QSet<QString> m_aggiornamentiEseguiti;
    QStringList m_aggiornamentiNuovi;
    QHash<QString, PrimaVolta> m_primaVolta; ///< by type
    QHash<QString, QString> m_tipoIndice; ///< for each new name, the type of the index that it comes from
};
