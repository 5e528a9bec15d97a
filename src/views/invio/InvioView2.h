#pragma once

#include "views/invio/RigheDaInviare.h"
#include "views/invio/SchermataInvio.h"

/// Lists what waits to be sent, and sends what the user leaves ticked. Invio2Page.qml shows it.
class InvioView2 : public SchermataInvio
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QAbstractItemModel *oggetti READ getOggetti CONSTANT)
    Q_PROPERTY(Fase fase READ getFase NOTIFY statoChanged)
    Q_PROPERTY(bool isInviabile READ isInviabile NOTIFY statoChanged)
    Q_PROPERTY(bool isInControllo READ isInControllo NOTIFY statoChanged)
    Q_PROPERTY(int percentuale MEMBER m_percentuale NOTIFY percentualeChanged)

public:
    enum Fase { Scelta, InCorso, Completato };
    Q_ENUM(Fase)

    InvioView2();

    void inizializza() override;

    QAbstractItemModel *getOggetti() { return &m_righe; }
    Fase getFase() const { return m_fase; }
    bool isInviabile() const { return m_fase == Scelta && m_disponibilita == Disponibilita::Bastante; }
    /// The server is being asked whether the goods are there.
    bool isInControllo() const { return m_disponibilita == Disponibilita::Richiesta; }

    Q_INVOKABLE void inverti(int riga) { m_righe.inverti(riga); }
    Q_INVOKABLE void invia();
    Q_INVOKABLE void apriRegistro();

Q_SIGNALS:
    void statoChanged();
    void percentualeChanged();

private:
    enum class Disponibilita { Bastante, Richiesta, Mancante };

    void controllaDisponibilita();
    void fallito(const Errore &errore) override;
    void mostraElenco();
    void setFase(Fase fase);
    void setPercentuale(int percentuale);

    RigheDaInviare m_righe;
    Fase m_fase = Scelta;
    Disponibilita m_disponibilita = Disponibilita::Bastante;
    int m_percentuale = 0;

    static inline int s_numeroTentativi = 0;
};
