#pragma once

#include "common/preferenze/PreferenzeStatiche.h"
#include "database/DBObject.h"
#include "objects/ordini/TipoOmaggio.h"
#include "views/popups/CalloutGenerico.h"

class Digitazione;
class ImageDescriptor;
class Listino;
class StoricoArticolo;

/// The terms of the lines that the article being ordered will get: price list, price, discount, type of free goods and
/// note, with the customer's earlier purchases to go by.
class CondizioniArticolo : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of a screen")
    // What the settings and the article allow
    Q_PROPERTY(bool conPrezzo MEMBER m_conPrezzo CONSTANT)
    Q_PROPERTY(bool isPrezzoModificabile MEMBER m_isPrezzoModificabile CONSTANT)
    Q_PROPERTY(int tastieraPrezzo MEMBER m_tastieraPrezzo CONSTANT)
    Q_PROPERTY(bool conForza MEMBER m_conForza CONSTANT)
    Q_PROPERTY(bool conListini MEMBER m_conListini CONSTANT)
    Q_PROPERTY(bool conSconto MEMBER m_conSconto CONSTANT)
    Q_PROPERTY(bool isScontoModificabile MEMBER m_isScontoModificabile CONSTANT)
    Q_PROPERTY(bool isScontoDaLista MEMBER m_isScontoDaLista CONSTANT)
    Q_PROPERTY(bool conTipoOmaggio MEMBER m_conTipoOmaggio CONSTANT)
    Q_PROPERTY(bool conNota MEMBER m_conNota CONSTANT)
    Q_PROPERTY(bool conStorico MEMBER m_conStorico CONSTANT)
    Q_PROPERTY(QString storico READ getStorico CONSTANT) ///< one purchase a line
    Q_PROPERTY(int altezzaStorico READ getAltezzaStorico CONSTANT)
    // A field shows one text, and is edited from another
    Q_PROPERTY(QString prezzo READ getPrezzo NOTIFY prezziChanged)
    Q_PROPERTY(QString prezzoDaModificare READ getPrezzoDaModificare NOTIFY prezziChanged)
    Q_PROPERTY(QString sconto READ getSconto NOTIFY prezziChanged)
    Q_PROPERTY(QString scontoDaModificare READ getScontoDaModificare NOTIFY prezziChanged)
    Q_PROPERTY(QString didascaliaSconto READ getDidascaliaSconto NOTIFY prezziChanged) ///< while it is edited
    Q_PROPERTY(bool isForzato READ isForzato WRITE setForzato NOTIFY forzatoChanged)
    Q_PROPERTY(QString tipoOmaggio READ getDescrizioneOmaggio NOTIFY tipoOmaggioChanged)
    Q_PROPERTY(QString nota MEMBER m_nota NOTIFY notaChanged)

public:
    explicit CondizioniArticolo(Digitazione &digitazione) : m_digitazione(digitazione) { }

    /// The article is the current one.
    void inizializza(const ImageDescriptor &articolo);
    void aggiornaLabelPrezzi();
    /// Makes the lines with these terms.
    void inserisciRighe(bool isArrotonda) const;

    bool isForzato() const { return m_isForzato; }
    void setForzato(bool forzato);
    QString getPrezzo() const;
    QString getPrezzoDaModificare() const;
    QString getSconto() const;
    QString getScontoDaModificare() const;
    QString getDidascaliaSconto() const;
    QString getDescrizioneOmaggio() const { return m_tipoOmaggio ? m_tipoOmaggio->descrizione : QString(); }
    QString getStorico() const;
    int getAltezzaStorico() const { return int(PreferenzeStatiche::altezzaStoricoArticolo); }

    // What stands in a field so far
    Q_INVOKABLE void digitaPrezzo(const QString &testo);
    Q_INVOKABLE void digitaSconto(const QString &testo);

    Q_INVOKABLE void apriListini();
    Q_INVOKABLE void apriSconti();
    Q_INVOKABLE void apriLegenda(QObject *origine);
    Q_INVOKABLE void apriStorico(QObject *origine);
    Q_INVOKABLE void apriTipiOmaggio(QObject *origine);

Q_SIGNALS:
    void prezziChanged();
    void forzatoChanged();
    void tipoOmaggioChanged();
    void notaChanged();

private:
    void inizializzaPrezzo();
    void applicaSconto(const QString &testo);
    void applicaStorico(const StoricoArticolo &acquisto);

    Digitazione &m_digitazione;
    CalloutGenerico m_callout;
    ListaDi<Listino> m_listini;
    ListaDi<StoricoArticolo> m_storico;
    std::optional<TipoOmaggio> m_tipoOmaggio;
    QString m_nota;
    int m_tastieraPrezzo = Qt::ImhFormattedNumbersOnly;
    bool m_isForzato = false;
    bool m_isForzatoDalPrezzo = false; ///< by one above the article's, with which the tick goes again
    bool m_eraForzato = false; ///< when the screen opened
    bool m_isForzaScelta = false; ///< the user has changed that himself
    bool m_conPrezzo = false;
    bool m_isPrezzoModificabile = false;
    bool m_conForza = false;
    bool m_conListini = false;
    bool m_conSconto = false;
    bool m_isScontoModificabile = false;
    bool m_isScontoDaLista = false;
    bool m_conTipoOmaggio = false;
    bool m_conNota = false;
    bool m_conStorico = false;
};
