#pragma once

#include "giornata/Diario.h"
#include "giornata/Dito.h"

#include <memory>

class Aziende;
class BootstrapApp;

/// An agent's working day, by touch on the screens of the whole application. Every step begins and ends at the home,
/// and can be tried again after an Intoppo, or by another process with the same diary.
class Giornata
{
public:
    /// From the first login to the restore. Each process begins with Passo::Avvio, which is not among them.
    static QList<Diario::Tappa> getProgramma();
    static const char *getNome(Passo passo);

    Giornata(Aziende &aziende, Diario &diario);
    ~Giornata();

    /// Called before each touch and each long wait of a step. It may throw an Intoppo.
    std::function<void()> primaDelGesto = [] {};

    /// What comes next: the start, the way to the company of the diary's first step, or that step.
    Diario::Tappa getProssima() const;
    /// Does that, and strikes it from the diary.
    void prosegui();
    /// From wherever he is. He finishes an order that he finds on his way.
    void tornaACasa();

private:
    void avvia();
    void accedi();
    void cambiaAzienda();
    void scarica();
    void sfogliaCatalogo();
    void ordina();
    void invia();
    void incassa();
    void leggiStatoOrdine();
    void faiBackup();
    void ripristina();

    void apri(const QString &tasti, const QString &schermata);
    void cercaArticolo(const QString &codice);
    void scegliCliente(const QString &ricerca);
    void concludiOrdine();
    void attendiMessaggio(QStringView chiave);
    void controllaEstranei() const;
    QString getNuovaNota();

    Aziende &m_aziende;
    Diario &m_diario;
    QString m_azienda; ///< of the step under way
    std::unique_ptr<BootstrapApp> m_applicazione;
    std::unique_ptr<Dito> m_dito;
};
