#pragma once

#include "common/processi/ProgressListener.h"
#include "views/popups/Popup.h"

#include <QImage>

class Visita;

/// One photo, or one PDF, for the visit of an order. Nothing reaches the visit before the user confirms.
class PopupFoto : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apri")
    Q_PROPERTY(QVariant immagine READ getImmagine NOTIFY cambiato)
    Q_PROPERTY(bool isImmagine READ isImmagine NOTIFY cambiato)
    Q_PROPERTY(QString messaggio MEMBER m_messaggio NOTIFY cambiato)
    Q_PROPERTY(bool isInLettura MEMBER m_isInLettura NOTIFY cambiato) ///< a new one is being taken or read
    Q_PROPERTY(QString titoloScelta READ getTitoloScelta CONSTANT)
    Q_PROPERTY(QString filtroScelta READ getFiltroScelta CONSTANT)

public:
    static PopupFoto *apri(std::shared_ptr<Visita> visita);

    explicit PopupFoto(std::shared_ptr<Visita> visita);

    QVariant getImmagine() const { return m_immagine; }
    bool isImmagine() const { return !m_immagine.isNull(); }
    static QString getTitoloScelta();
    static QString getFiltroScelta();

    /// The camera on a phone or tablet, elsewhere the choice of a file.
    Q_INVOKABLE void scatta();
    Q_INVOKABLE void scegliFile(const QUrl &indirizzo);
    Q_INVOKABLE void ruota();
    Q_INVOKABLE void conferma();

Q_SIGNALS:
    void cambiato();
    /// The page opens the system's dialog, and answers with scegliFile.
    void chiediFile();

private:
    void acquisisci();
    ProgressListenerPtr getListenerNuova();
    void mostra(const QImage &immagine, const QString &documento = {});

    std::shared_ptr<Visita> m_visita;
    QImage m_immagine;
    QImage m_salvata; ///< as the visit's file holds it
    QString m_documento; ///< the PDF that was chosen in place of a picture
    QString m_messaggio;
    bool m_isInLettura = false;
};
