#include "views/ordini/PopupFoto.h"

#include "common/HelperString.h"
#include "common/dispositivo/Properties.h"
#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Visita.h"
#include "views/camera/FornitoreImmaginiCameraNativa.h"
#include "views/common/SeVive.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

PopupFoto *PopupFoto::apri(std::shared_ptr<Visita> visita)
{
    return GestorePopup::apri<PopupFoto>(std::move(visita));
}

PopupFoto::PopupFoto(std::shared_ptr<Visita> visita) : Popup(u"PopupFotoPage"_s), m_visita(std::move(visita))
{
    const auto letta = [this](const QImage &salvata) {
        if (!isImmagine() && m_documento.isEmpty()) // else the user was quicker
            mostra(m_salvata = salvata);
    };
    m_immagine = m_visita->getBitmapDataSyncAsync(Esito(this).dati<QImage>(letta).errore(&PopupOk::apriErrore));
    const bool isDocumentoInAttesa = m_visita->isAllegato() && !m_visita->isImmagineAllegata();
    if (isDocumentoInAttesa || m_visita->isFileAllegato(QString::fromLatin1(Visita::ESTENSIONE_PDF)))
        m_messaggio = M::m(T::ORDINE_ALLEGATO_NON_VISUALIZZABILE);
}

QString PopupFoto::getTitoloScelta()
{
    return u"Seleziona foto"_s;
}

QString PopupFoto::getFiltroScelta()
{
    QString maschera = Preferenze::getPreferenzaString(D::VISITE_ALLEGATO_FILEMASK, u"*.jpg;*.jpeg;*.png;*.pdf"_s,
                                                       false, Ordini::getTipoDocumentoCorrente());
    return u"Immagini supportate (%1)"_s.arg(maschera.replace(u';', u' '));
}

void PopupFoto::scatta()
{
    if (isChiuso() || m_isInLettura)
        return;
    if (m_visita->getFileAllegati().isEmpty())
        return acquisisci();
    const auto risposta = seVive(this, [this](bool si) {
        if (si)
            acquisisci();
    });
    PopupSiNo::apriPericolo(M::m(T::ORDINE_ALLEGATO_SOVRASCRIVI), risposta);
}

void PopupFoto::acquisisci()
{
    const auto dispositivo = Properties::getInstance();
    if (!dispositivo->isAndroid() && !dispositivo->isIos()) {
        Q_EMIT chiediFile();
        return;
    }
    m_isInLettura = true; // who confirms before the photo has been read would lose it
    Q_EMIT cambiato();
    FornitoreImmaginiCameraNativa fotocamera;
    fotocamera.setListener(getListenerNuova());
    fotocamera.getImmagineSingola();
}

void PopupFoto::scegliFile(const QUrl &indirizzo)
{
    const QString file = indirizzo.toLocalFile();
    if (file.isEmpty())
        throw EccezioneUtente(u"Errore selezione file"_s);
    const QString estensione = HelperFile::getEstensione(file).toLower();
    if (HelperImmagini::isImmagineCaricabile(file)) {
        m_isInLettura = true;
        Q_EMIT cambiato();
        HelperImmagini::getLoaderImmagineAsincrono(file, getListenerNuova());
    } else if (estensione == QLatin1StringView(Visita::ESTENSIONE_PDF)) {
        mostra({}, file);
    } else {
        throw EccezioneUtente(
            HelperString::rimpiazzaPrimo(M::m(T::ALLEGATI_ESTENSIONE_ERRATA), "[desc]"_L1, estensione));
    }
}

/// Only a new picture takes the default rotation: the visit's own had it already.
ProgressListenerPtr PopupFoto::getListenerNuova()
{
    return Esito(this)
        .dati<QImage>([this](const QImage &letta) {
            QImage nuova = letta;
            if (letta.hasAlphaChannel()) // on white: the file that is kept of it would be black
                nuova = HelperImmagini::ridimensionaBitmapData(letta, qMax(letta.width(), letta.height()));
            const int gradi = int(Preferenze::getPreferenzaUInt(D::ORDINE_FOTO_ROTAZIONE_DEFAULT, 0, true));
            m_isInLettura = false;
            mostra(gradi > 0 ? HelperImmagini::rotateBitmapData(nuova, gradi) : nuova);
        })
        .errore([this](const Errore &errore) {
            m_isInLettura = false;
            Q_EMIT cambiato();
            PopupOk::apriPopupOk(FornitoreImmaginiCameraNativa::getMessaggio(errore));
        });
}

void PopupFoto::mostra(const QImage &immagine, const QString &documento)
{
    m_immagine = immagine;
    m_documento = documento;
    m_messaggio = documento.isEmpty() ? QString() : M::m(T::ORDINE_ALLEGATO_NON_VISUALIZZABILE);
    Q_EMIT cambiato();
}

void PopupFoto::ruota()
{
    if (isImmagine())
        mostra(HelperImmagini::rotateBitmapData(m_immagine, 90));
}

void PopupFoto::conferma()
{
    if (isChiuso() || m_isInLettura)
        return;
    // Written anew, a photo's file would differ, and a sent order go again.
    if (!m_documento.isEmpty() || (isImmagine() && m_immagine != m_salvata))
        m_visita->sostituisciAllegati(m_immagine, m_documento);
    close();
}
