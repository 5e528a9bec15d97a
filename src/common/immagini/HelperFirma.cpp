#include "common/immagini/HelperFirma.h"

#include "common/HelperNumber.h"
#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"

#include <QDir>

using namespace Qt::StringLiterals;

namespace {
const QString PREFISSO = u"sig"_s;
const QString ESTENSIONE = u".png"_s;

bool isTotale(QStringView testo)
{
    return !testo.isEmpty() && HelperNumber::getTesto(HelperNumber::parseRigoroso(testo)) == testo;
}

/// Whether the order may have a file at all.
bool isConFile(const IOrdineFirmabile *ordine)
{
    return ordine && ordine->getId() != u"0"_s && PreferenzeStatiche::isFirmaAbilitata;
}

/// The signature files whose names begin with the order's id.
QStringList getCandidati(const QDir &cartella, const IOrdineFirmabile &ordine)
{
    return cartella.entryList({PREFISSO + ordine.getId() + u'*' + ESTENSIONE}, QDir::Files | QDir::CaseSensitive);
}

/// Whether a file belongs to this order and can't belong to another. Its name holds the id and the total with nothing
/// between them: order 12 with total 3100 and order 123 with total 100 share theirs.
bool isSoloDi(const IOrdineFirmabile &ordine, const QString &nome)
{
    const qsizetype lunghezzaId = ordine.getId().size();
    const QStringView idETotale = QStringView(nome).chopped(ESTENSIONE.size()).sliced(PREFISSO.size());
    for (qsizetype i = 1; i < idETotale.size() && idETotale[i - 1].isDigit(); ++i) {
        if (i != lunghezzaId && isTotale(idETotale.sliced(i))
            && ordine.isOrdineEsistente(idETotale.first(i).toString()))
            return false;
    }
    return isTotale(idETotale.sliced(lunghezzaId));
}
} // namespace

QString HelperFirma::getFileFirma(IOrdineFirmabile *ordine)
{
    if (!isConFile(ordine))
        return u""_s;
    const QDir cartella(HelperFile::getCartellaInterna());
    const QString atteso =
        PREFISSO + ordine->getId() + HelperNumber::getTesto(ordine->getTotaleScontato()) + ESTENSIONE;
    bool isAmbiguo = false;
    for (const QString &nome : getCandidati(cartella, *ordine)) {
        const bool isSuo = isSoloDi(*ordine, nome);
        if (nome == atteso)
            isAmbiguo = !isSuo;
        else if (isSuo)
            QFile::remove(cartella.filePath(nome));
    }
    return isAmbiguo ? u""_s : cartella.filePath(atteso);
}

bool HelperFirma::isFirmatoLegacy(IOrdineFirmabile *ordine)
{
    // Lists ask this of every order: the total, which may have to be computed, only counts where there are files.
    return isConFile(ordine) && !getCandidati(HelperFile::getCartellaInterna(), *ordine).isEmpty()
           && QFile::exists(getFileFirma(ordine));
}

void HelperFirma::caricaFirmaLegacy(const std::shared_ptr<IOrdineFirmabile> &ordine,
                                    const ProgressListenerPtr &listener)
{
    const QString file = getFileFirma(ordine.get());
    if (file.isEmpty()) {
        if (listener)
            listener->setDati({});
        return;
    }
    Esito lettore;
    if (listener) {
        lettore.inoltra(listener).errore(
            [listener](const Errore &) { listener->errore(Errore(M::m(MCatalogo::HELPERFIRMA_ERRORE))); });
    } else {
        lettore.dati<QImage>([ordine](const QImage &firma) { ordine->setFirmaBD(firma, 1); });
    }
    HelperImmagini::loadBitmapData(file, lettore);
}

void HelperFirma::caricaFirmaStringAsincrono(const QString &testo, const ProgressListenerPtr &listener)
{
    HelperImmagini::decodifica(
        QByteArray::fromBase64(testo.toLatin1()), [listener](const HelperImmagini::Lettura &lettura) {
            if (lettura.immagine.isNull())
                listener->errore(Errore(QString::number(lettura.codice) + u' ' + lettura.errore, lettura.codice));
            else
                listener->setDati(lettura.immagine);
        });
}
