#pragma once

#include "views/popups/Popup.h"
#include "views/prodotto/GrigliaTaglieColori.h"
#include "views/prodotto/ITaglieColoriCaller.h"

class ImageDescriptor;

/// The quantities of all sizes and colours of the current article at once. They reach the open order with OK.
class PopupTaglieColori : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apri")
    Q_PROPERTY(QString titolo MEMBER m_titolo CONSTANT)
    Q_PROPERTY(QString sottotitolo MEMBER m_sottotitolo CONSTANT)
    Q_PROPERTY(QString immagine MEMBER m_immagine CONSTANT)
    Q_PROPERTY(QAbstractItemModel *righe READ getRighe CONSTANT)
    Q_PROPERTY(QStringList intestazioni READ getIntestazioni CONSTANT)
    Q_PROPERTY(int larghezzaColori MEMBER m_larghezzaColori CONSTANT)
    Q_PROPERTY(QString paroleColori READ getParoleColori CONSTANT) ///< each on a line
    Q_PROPERTY(bool isSinistra MEMBER m_isSinistra CONSTANT) ///< the sizes stand at the left of their columns
    Q_PROPERTY(bool conCopiaIncolla MEMBER m_conCopiaIncolla CONSTANT)
    Q_PROPERTY(QString descrizione READ getDescrizione NOTIFY selezioneChanged)
    Q_PROPERTY(QString quantita READ getQuantita NOTIFY selezioneChanged)
    Q_PROPERTY(bool isRigaSelezionata READ isRigaSelezionata NOTIFY selezioneChanged)
    Q_PROPERTY(bool isSpostabile READ isSpostabile NOTIFY selezioneChanged)

public:
    /// Makes the article current and opens its grid. The caller must outlive the popup, unless it is a QObject.
    static PopupTaglieColori *apri(const std::shared_ptr<ImageDescriptor> &articolo,
                                   ITaglieColoriCaller *caller = nullptr);

    PopupTaglieColori();
    void setCaller(ITaglieColoriCaller *caller);

    QAbstractItemModel *getRighe() { return &m_griglia; }
    QStringList getIntestazioni() const { return m_griglia.getIntestazioni(); }
    QString getParoleColori() const { return m_griglia.getColori().join(u'\n').replace(u' ', u'\n'); }
    /// The size and the colour of the selected cells.
    QString getDescrizione() const;
    /// Their quantity, or the range of their quantities.
    QString getQuantita() const;
    bool isRigaSelezionata() const { return m_ultima == Selezione::Riga; }
    bool isSpostabile() const { return m_ultima == Selezione::Riga || m_ultima == Selezione::Cella; }

    // The selection
    Q_INVOKABLE void toccaCella(int riga, int colonna);
    Q_INVOKABLE void selezionaRiga(int riga);
    Q_INVOKABLE void selezionaColonna(int colonna);
    /// To the next row or cell with 1, to the one before with -1.
    Q_INVOKABLE void sposta(int verso);
    /// The arrow keys: by a row, or along it. Without a selection they begin at the first cell.
    Q_INVOKABLE void muovi(int righe, int colonne);

    // Its quantities
    Q_INVOKABLE void incrementaSelezione(int verso);
    /// What stands in the field so far. It counts before whatever else the user does.
    Q_INVOKABLE void digita(const QString &testo) { m_digitato = testo; }
    Q_INVOKABLE void applicaDigitato();
    Q_INVOKABLE void copia();
    Q_INVOKABLE void incolla();

    Q_INVOKABLE void ok();

Q_SIGNALS:
    void selezioneChanged();
    /// The arrows have led to this cell.
    void raggiunta(int riga, int colonna);
    /// The order has taken the quantities.
    void change();

private:
    enum class Selezione { Nessuna, Cella, Riga, Colonna };

    void backButton() override;
    void iniziaSelezione(Selezione genere);
    void selezionaArticoloOrdinabile(GrigliaTaglieColori::Posto posto, bool seleziona);
    void incrementa(int verso);
    /// False when the stock kept it lower.
    bool setQuantita(const std::shared_ptr<ArticoloOrdinabile> &cella, double quantita);
    void aggiorna(bool isBastata = true);

    ListaDi<ArticoloOrdinabile> m_aos;
    GrigliaTaglieColori m_griglia;
    ITaglieColoriCaller *m_caller = nullptr;
    QString m_titolo;
    QString m_sottotitolo;
    QString m_immagine;
    int m_larghezzaColori;
    bool m_isSinistra;
    bool m_conCopiaIncolla;
    bool m_isDeseleziona;
    bool m_isModificata = false;
    Selezione m_ultima = Selezione::Nessuna;
    int m_rigaSelezionata = 0;
    std::optional<QString> m_digitato;
    QHash<QString, double> m_quantitaCopiate; ///< by size
};
