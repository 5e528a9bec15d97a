#pragma once

#include "common/dispositivo/ReaderNativo.h"
#include "views/popups/Popup.h"

#include <QThreadPool>

class QImage;
class QVideoFrame;
class QVideoSink;
Q_MOC_INCLUDE(<QVideoSink>)

/// Shows what the camera sees until a code is read in it or the user gives up.
class PopupScanner : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by a Reader")
    Q_PROPERTY(QString annulla MEMBER m_annulla CONSTANT)

public:
    /// From now on readers scan with the device's camera, where it has one.
    static void installa();
    /// The first code of one of these symbologies in a picture, "" for none.
    static QString decodifica(const QImage &figura, const QStringList &codifiche);

    PopupScanner(const QStringList &codifiche, const QString &annulla, ScannerPiattaforma::Risultato risultato);

    /// Reads the frames that the page shows.
    Q_INVOKABLE void guarda(QVideoSink *mirino);

private:
    /// Frames that come while one is being read are passed over.
    void leggi(const QVideoFrame &fotogramma);
    void suLettura(const QString &codice);

    QStringList m_codifiche;
    QString m_annulla;
    ScannerPiattaforma::Risultato m_risultato;
    bool m_isInLettura = false;
    QThreadPool m_filo; ///< last, so that it ends before what it reads
};
