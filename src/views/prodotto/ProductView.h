#pragma once

#include "views/common/CatalogoView.h"
#include "views/prodotto/ITaglieColoriCaller.h"
#include "views/prodotto/RigheCorrelati.h"

#include <QRectF>

/// One article on a page of its own: its pictures, its texts and the articles that go with it. The user steps through
/// the catalogue's list from here, and orders. ProductPage.qml shows it.
class ProductView : public common::CatalogoView, public ITaglieColoriCaller
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QString descrizione MEMBER m_descrizione NOTIFY testiChanged)
    Q_PROPERTY(QString dettagli MEMBER m_dettagli NOTIFY testiChanged)
    Q_PROPERTY(QString prezzo MEMBER m_prezzo NOTIFY testiChanged)
    Q_PROPERTY(QString quantita MEMBER m_quantita NOTIFY testiChanged)
    Q_PROPERTY(bool isOrdine MEMBER m_isOrdine NOTIFY testiChanged) ///< there is an order to put it in
    Q_PROPERTY(QString immagine READ getImmagine NOTIFY immagineChanged) ///< the one that is chosen, "" for none
    Q_PROPERTY(int indiceImmagine READ getIndiceImmagine NOTIFY immagineChanged)
    Q_PROPERTY(QStringList immagini MEMBER m_immagini NOTIFY immaginiChanged) ///< to choose from: none, or several
    Q_PROPERTY(bool hasPrevious READ hasPrevious NOTIFY testiChanged)
    Q_PROPERTY(bool hasNext READ hasNext NOTIFY testiChanged)
    Q_PROPERTY(QAbstractItemModel *correlati READ getCorrelati CONSTANT)
    Q_PROPERTY(bool conCorrelati READ conCorrelati NOTIFY testiChanged)
    // What the settings say of the pictures
    Q_PROPERTY(bool isAnteprime MEMBER m_isAnteprime CONSTANT) ///< thumbnails in place of dots
    Q_PROPERTY(bool isRitagliata MEMBER m_isRitagliata CONSTANT) ///< it fills its square
    Q_PROPERTY(double scalaImmagine MEMBER m_scalaImmagine CONSTANT) ///< 1 for the usual size
    Q_PROPERTY(int latoAnteprima MEMBER m_latoAnteprima CONSTANT)
    Q_PROPERTY(int latoCorrelato MEMBER m_latoCorrelato CONSTANT)

public:
    ProductView();

    void inizializza() override;
    void mostrata() override { aggiornaLabels(); }
    void aggiornaQuantita() override { }
    void aggiornaLabels() override;

    QString getImmagine() const { return m_immagini.value(m_indiceImmagine.value_or(-1), m_principale); }
    int getIndiceImmagine() const { return m_indiceImmagine.value_or(0); }
    Q_INVOKABLE void scegliImmagine(int indice);
    /// The picture grows from where it is in the window.
    Q_INVOKABLE void zoom(const QRectF &posto);

    bool hasPrevious() const;
    bool hasNext() const;
    /// To the next article of the catalogue's list with 1, to the one before with -1.
    Q_INVOKABLE void sfoglia(int verso);
    QAbstractItemModel *getCorrelati() { return &m_correlati; }
    bool conCorrelati() const { return m_correlati.rowCount() > 0; }
    Q_INVOKABLE void apriCorrelato(int riga);

    Q_INVOKABLE void plus();
    Q_INVOKABLE void minus();
    /// To the screen that orders the article.
    Q_INVOKABLE void ordina();

Q_SIGNALS:
    void testiChanged();
    void immagineChanged();
    void immaginiChanged();
    void articoloChanged();

private:
    void mostra(const std::shared_ptr<ImageDescriptor> &articolo);
    /// Reads the catalogue's list and the article again: prices may be others, and articles gone.
    void rileggi();
    void leggiImmagini();
    void leggiCorrelati();
    bool isCorrelato() const;
    /// At once where the article needs no choice, else on the screen that orders it.
    void aggiungi(int variazione);

    std::shared_ptr<ImageDescriptor> m_articolo;
    QString m_idInElenco; ///< of the article at which the catalogue's list stands; a related one may be shown
    RigheCorrelati m_correlati;
    QString m_descrizione;
    QString m_dettagli;
    QString m_prezzo;
    QString m_quantita;
    QString m_principale;
    QStringList m_immagini;
    std::optional<int> m_indiceImmagine; ///< none: the main picture, which the list may lack
    bool m_isOrdine = false;
    bool m_isAnteprime;
    bool m_isRitagliata;
    double m_scalaImmagine;
    int m_latoAnteprima;
    int m_latoCorrelato;
};
