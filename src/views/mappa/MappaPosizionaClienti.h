#pragma once

#include "geo/FornitoreMappaWebGUI.h"
#include "geo/VistaWeb.h"
#include "views/common/CatalogoView.h"

/// Goes through the customers who have no place: the user confirms the one that the geocoding page finds, or skips the
/// customer. MappaPosizionaPage.qml shows it.
class MappaPosizionaClienti : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QObject *web READ getWeb CONSTANT)
    Q_PROPERTY(QString denominazione MEMBER m_denominazione NOTIFY cambiata)
    Q_PROPERTY(QString indirizzo MEMBER m_indirizzo NOTIFY cambiata)
    Q_PROPERTY(QString avanzamento MEMBER m_avanzamento NOTIFY cambiata) ///< which one of how many
    Q_PROPERTY(Fase fase MEMBER m_fase NOTIFY cambiata)
    Q_PROPERTY(int durataScorrimento MEMBER DURATA_SCORRIMENTO CONSTANT)

public:
    enum Fase {
        Inattiva, ///< before the run, and after it
        Ferma, ///< only now the buttons work
        Uscita, ///< the customer's panel slides out
        Entrata, ///< and the next one's in
    };
    Q_ENUM(Fase)

    static constexpr int DURATA_SCORRIMENTO = 200;

    void inizializza() override;
    void transizioneCompletata() override;
    void goBack() override;

    VistaWeb *getWeb() { return &m_web; }
    Q_INVOKABLE void conferma();
    Q_INVOKABLE void salta();

Q_SIGNALS:
    void cambiata();

private:
    /// Runs the step that stores the user's answer, and moves on whatever comes of it.
    void rispondi(const std::function<void()> &salva);
    void scorri();
    void mostraCliente();
    void cerca(const QString &indirizzo = {});
    void chiediAltroIndirizzo();
    /// The browser may lie over all else: it is away until the popup that was opened last has closed.
    void nascondiSottoIlPopup();
    void setFase(Fase fase);

    VistaWeb m_web;
    FornitoreMappaWebGUI m_fornitore;
    QTimer m_scorrimento;
    Fase m_fase = Inattiva;
    QString m_denominazione;
    QString m_indirizzo;
    QString m_avanzamento;
    int m_popupAperti = 0;
};
