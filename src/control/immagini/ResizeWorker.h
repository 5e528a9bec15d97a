#pragma once

#include "control/immagini/LavoratoreImmagini.h"

class QFileInfo;
class QImage;

/// Makes JPEG thumbnails of picture files, on white. It answers 200 with the thumbnail's address, 404 with the path of
/// a picture that is missing, 500 with the address of one that is broken or too large.
class ResizeWorker : public LavoratoreImmagini
{
public:
    /// The length of a thumbnail's longer side. As plain text "r250" sets it, and "q85" the quality.
    explicit ResizeWorker(int lato = 200) : m_lato(lato) { }

    /// Whether a thumbnail is there, and not older than its picture.
    static bool isAttuale(const QFileInfo &anteprima, const QFileInfo &immagine);

protected:
    bool isFatto(const Lavoro &lavoro) const override;
    QString getDettaglio(const Lavoro &lavoro) const override;
    void esegui(const Lavoro &lavoro) override;
    bool imposta(const QString &testo) override;

private:
    QImage leggi(const QString &file) const;

    int m_lato;
    int m_qualita = 70;
};
