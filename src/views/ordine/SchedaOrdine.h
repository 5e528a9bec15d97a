#pragma once

#include "views/modulo/Modulo.h"

#include <QTimer>

class Ordine;

/// The header of an order as a form, with its state and its totals. A field that the user has finished goes into the
/// order at once, so that the totals are never behind; a field that he has not touched leaves the order's value alone.
class SchedaOrdine : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of the order form")
    Q_PROPERTY(Modulo *modulo READ getModulo NOTIFY moduloChanged)
    Q_PROPERTY(bool isBloccata READ isBloccata NOTIFY riempita)
    Q_PROPERTY(bool isVuota MEMBER m_isVuota NOTIFY totaliChanged) ///< the order has no line yet
    Q_PROPERTY(QString pezzi MEMBER m_pezzi NOTIFY totaliChanged)
    Q_PROPERTY(QString totListino MEMBER m_totListino NOTIFY totaliChanged)
    Q_PROPERTY(QString totScontato MEMBER m_totScontato NOTIFY totaliChanged)
    Q_PROPERTY(QString totIvato MEMBER m_totIvato NOTIFY totaliChanged)
    Q_PROPERTY(QString valuta MEMBER m_valuta NOTIFY totaliChanged)
    Q_PROPERTY(QString notaFirma MEMBER m_notaFirma NOTIFY totaliChanged)
    Q_PROPERTY(bool isFirmata MEMBER m_isFirmata NOTIFY totaliChanged)
    Q_PROPERTY(QString testoStato READ getTestoStato NOTIFY statoChanged) ///< after its caption
    Q_PROPERTY(QString iconaStato READ getIconaStato NOTIFY statoChanged)
    Q_PROPERTY(QVariantList stati READ getStati CONSTANT) ///< to choose from: codice, text, thumbnail

public:
    SchedaOrdine();

    /// Shows an order, with the fields that the settings give it now.
    void apri(std::shared_ptr<Ordine> ordine);
    /// The same after the order has been changed and stored elsewhere: its totals are those that it was stored with.
    void riapri();
    Ordine &getOrdine() const { return *m_ordine; }
    Modulo *getModulo() const { return m_modulo; }
    CampoModulo &getCampo(QStringView nome) const { return m_modulo->getCampo(nome); }
    /// Nobody orders in this mode, or the order can't change any more.
    bool isBloccata() const;

    /// Shows the order as it is, in place of what the user has changed.
    void riempiCampi();
    /// Writes the form into the order, also what is still being typed, and prices the order in full.
    void salvaCampi();
    /// The same for what is typed alone, and for the crash copy too. The fields stay as they are, and so do the totals:
    /// the user may go on typing.
    void annota(bool isInPausa = false);
    /// The order takes a state or a mark only with salvaCampi, and one was chosen; or a text is still to be mended.
    bool isSceltaInSospeso() const;
    /// Works them out again when something has changed that they depend on.
    void mostraTotali();
    /// Marks an amount whose text is no number and says so; "" when there is none.
    QString controllaImporti();

    QString getStato() const; ///< the one chosen, else the order's
    QString getTestoStato() const;
    QString getIconaStato() const;
    QVariantList getStati() const;
    /// The order takes it with salvaCampi.
    Q_INVOKABLE void scegliStato(const QString &codice);

Q_SIGNALS:
    /// There are other fields now.
    void moduloChanged();
    void riempita();
    void totaliChanged();
    void statoChanged();

private:
    void creaModulo();
    void proponi();
    void applicaBlocchi();
    void seguiStato();
    void modificato(CampoModulo *campo);
    void scrivi(CampoModulo &campo);
    void scriviCampi(bool isInPausa = false);
    void rileggi(QStringView nome);
    void mostra(QStringView nome, const std::function<QString()> &testo);
    QString getMargine() const;
    QString getSospesoAcconto() const;

    std::shared_ptr<Ordine> m_ordine;
    Modulo *m_modulo = nullptr;
    QString m_statoScelto; ///< "" while the order's own holds
    QString m_statoNoto; ///< the order's, as the form last read or wrote it
    QVariantList m_condizioni; ///< what its totals were worked out from
    QTimer m_pausa; ///< runs since the last key
    bool m_isVuota = true;
    bool m_isFirmata = false;
    QString m_pezzi;
    QString m_totListino;
    QString m_totScontato;
    QString m_totIvato;
    QString m_valuta;
    QString m_notaFirma;
};
