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
    /// Their paid pieces, or the range of these; while a keyboard types, what it has typed.
    QString getQuantita() const;
    bool isRigaSelezionata() const { return m_ultima == Selezione::Riga; }
    bool isSpostabile() const { return m_ultima == Selezione::Riga || m_ultima == Selezione::Cella; }

    // The selection
    Q_INVOKABLE void toccaCella(int riga, int colonna);
    Q_INVOKABLE void selezionaRiga(int riga);
    Q_INVOKABLE void selezionaColonna(int colonna);
    /// The buttons to the next row or cell with 1, and to the one before with -1.
    Q_INVOKABLE void sposta(int verso);

    // Its quantities
    Q_INVOKABLE void incrementaSelezione(int verso);
    /// What stands in the field so far. It counts before whatever else the user does; with nothing chosen it is
    /// refused.
    Q_INVOKABLE void digita(const QString &testo);
    /// False when it was refused.
    Q_INVOKABLE bool applicaDigitato();
    Q_INVOKABLE void copia();
    Q_INVOKABLE void incolla();

    /// A key of a real keyboard, or of a scanner. False when the grid has no use for it.
    Q_INVOKABLE bool premi(int tasto, const QString &testo);
    Q_INVOKABLE void ok();

Q_SIGNALS:
    void selezioneChanged();
    /// A key or a button has led to this cell.
    void raggiunta(int riga, int colonna);
    /// The order has taken the quantities.
    void change();

private:
    enum class Selezione { Nessuna, Cella, Riga, Colonna };
    using Posto = GrigliaTaglieColori::Posto;

    void backButton() override;
    void iniziaSelezione(Selezione genere);
    void selezionaCella(Posto posto);
    /// Whether anything is chosen; says so when nothing is.
    bool isScelto();
    /// An arrow key: by a row, or along it.
    void muovi(int righe, int colonne);
    // False where there is no such cell
    bool vaiAccanto(int verso);
    bool vai(std::optional<Posto> posto);
    void scrivi(const QString &testo);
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
    bool m_isSenzaScelta = false; ///< digits were refused: the Enter behind them means these
    QHash<QString, double> m_quantitaCopiate; ///< by size
};
