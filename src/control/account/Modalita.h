#pragma once

#include "common/Ganci.h"
#include "common/preferenze/Chiave.h"
#include "common/processi/ProgressListener.h"

#include <QObject>

/// The operating mode of the current account: who works with it, and what follows from that. The owner is an agent too.
class Modalita
{
public:
    CHIAVE_COME(MODALITA_AGENTE, "agente");
    CHIAVE_COME(MODALITA_TITOLARE, "titolare");
    CHIAVE_COME(MODALITA_CLIENTE, "cliente");
    CHIAVE_COME(MODALITA_PUBBLICO, "pubblico");

    /// Throws for a text that is no mode. Forgets the agent's catalogue file; another mode reloads the settings.
    static void setModalita(const QString &modalita);
    /// Public while the account has no valid mode.
    static ModalitaOperativa getModalita();

    static bool isModalitaAgente();
    static bool isModalitaTitolare() { return getModalita() == ModalitaOperativa::Titolare; }
    static bool isModalitaCliente() { return getModalita() == ModalitaOperativa::Cliente; }
    static bool isModalitaPubblico() { return getModalita() == ModalitaOperativa::Pubblico; }
    static bool isOrdinePossibile() { return !isModalitaPubblico(); }
    /// The letter of documents and export files. On demand the owner has the agent's.
    static QString getModalitaLettera(bool isFormaAgente = false);
    static QString getCodiceAgenteOppureCliente();

    // The catalogue file of an agent, by his suffix, which is a password; without one the public file
    static QString getNomeFileDaPassword(const QString &password);
    static QString getURLdaPassword(const QString &password);
    static QString getURL();
    /// Makes the user an agent when the company's folder has a catalogue file for the password.
    static void setModalitaPassword(const QString &password, const ProgressListenerPtr &listener);

    /// Logs in again with the stored login when it is time. Only a user who is about to lose his access hears of a
    /// failure, over the given screen.
    static void riautentica(QObject *navigatore);
};
