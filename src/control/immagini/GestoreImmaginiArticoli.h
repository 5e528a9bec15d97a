#pragma once

#include <QObject>

class Articolo;
class ImageDescriptor;

/// Chooses the picture that stands for an article: its thumbnail, its file, its remote address or a default. An answer
/// is an address that a picture can be loaded from, "" for none; nothing here throws.
class GestoreImmaginiArticoli : public QObject
{
    Q_OBJECT

public:
    static QString getUrlImmaginePrincipale(const ImageDescriptor &tessera, bool anteprima);
    static QString getUrlImmagineNome(const QString &nome, bool anteprima, bool fallback = true);
    static QString getUrlFallback();

    // The path of the local file. A name with folders is looked for whole, then by its last part.
    static QString getFileImmaginePrincipaleImgDesc(const ImageDescriptor &tessera, bool anteprima);
    static QString getFileImmaginePrincipaleNome(const QString &nome, bool anteprima);
    // Without a name no picture is missing.
    static bool isImmagineEsistente(const Articolo &articolo);
    static bool isImmagineEsistenteNome(const QString &nome);

    static bool isIndirizzoWeb(const QString &testo);
    /// The name under which a picture of the company's folder is kept: the last part of its path.
    static QString getNomeLocale(const QString &percorso);
    static QString getCartellaAnteprime();

    /// The sender of the signal.
    static GestoreImmaginiArticoli &getAvvisi();

Q_SIGNALS:
    /// A picture or its thumbnail was written, under this local name: who shows it asks again.
    void immagineArrivata(const QString &nome);
};
