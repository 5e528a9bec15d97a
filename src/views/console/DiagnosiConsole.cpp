#include "views/console/DiagnosiConsole.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/file/HelperZip.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "export/formati/FornitoreFileXML.h"
#include "export/pdf/CodiceABarre.h"
#include "export/pdf/OrdinePDF.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "objects/ResolverCatalogo.h"
#include "objects/ordini/Ordine.h"
#include "views/ZelvoScreenDensityScaleFactorManager.h"
#include "views/console/TestCatalogo.h"

#include <QDesktopServices>
#include <QDir>
#include <QPainter>
#include <QStandardPaths>
#include <QThreadPool>
#include <QUrl>

#ifdef Q_OS_ANDROID
#include <QJniObject>
#endif

using namespace Qt::StringLiterals;

namespace {
QString getFileDiProva(const QString &nome)
{
    return HelperFile::getCartellaEsterna() + u'/' + nome;
}

std::shared_ptr<Ordine> getPrimoOrdine()
{
    return ResolverCatalogo::getInstance()
        .getLista<Ordine>(u"SELECT * FROM ordini ORDER BY data DESC LIMIT 1"_s)
        .value(0);
}

/// "" when it is out of reach, which the user is told.
QString cercaCartellaAccount(QLatin1StringView descrizione, bool isLegacy)
{
    try {
        return HelperFile::getSottocartellaEsterna(ResolverCatalogo::getInstance().getNomeCartella(), isLegacy);
    } catch (const Errore &errore) {
        TestCatalogo::mostra(descrizione + " errore: "_L1 + errore.messaggio());
        return {};
    }
}

void elencaCartella(QLatin1StringView descrizione, const QString &percorso)
{
    if (percorso.isEmpty())
        return;
    const QDir cartella(percorso);
    if (!cartella.isReadable())
        return TestCatalogo::mostra(u"Errore lista %1: %2"_s.arg(descrizione, qt_error_string(EACCES)));
    const QStringList nomi = cartella.entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
    TestCatalogo::mostra(u"%1: %2 (%3: %4)"_s.arg(descrizione, QDir::toNativeSeparators(percorso),
                                                  QString::number(nomi.size()), nomi.mid(0, 4).join(u',')));
}

void apriPDFDiProva(QString file)
{
    if (HelperFile::isAndroid()) {
        const QString copia = QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + "/allegatoApp.pdf"_L1;
        ScrittoreFile::copia(std::exchange(file, copia), copia);
    }
    TestCatalogo::mostra(QDesktopServices::openUrl(QUrl::fromLocalFile(file)) ? u"0: true"_s : u"0: false"_s);
}

/// Nothing happens where it is not installed; only Android has such applications.
void avviaApplicazione([[maybe_unused]] const QString &pacchetto, [[maybe_unused]] const QString &extras)
{
#ifdef Q_OS_ANDROID
    const auto testo = [](const QString &valore) { return QJniObject::fromString(valore); };
    const QJniObject contesto = QNativeInterface::QAndroidApplication::context();
    const QJniObject richiesta =
        contesto.callObjectMethod("getPackageManager", "()Landroid/content/pm/PackageManager;")
            .callObjectMethod("getLaunchIntentForPackage", "(Ljava/lang/String;)Landroid/content/Intent;",
                              testo(pacchetto).object<jstring>());
    if (!richiesta.isValid())
        return;
    if (!extras.isEmpty()) {
        richiesta.callObjectMethod("putExtra", "(Ljava/lang/String;Ljava/lang/String;)Landroid/content/Intent;",
                                   testo(u"extras"_s).object<jstring>(), testo(extras).object<jstring>());
    }
    contesto.callMethod<void>("startActivity", "(Landroid/content/Intent;)V", richiesta.object());
#endif
}
} // namespace

void DiagnosiConsole::mostraArchivio()
{
    QString legacy = cercaCartellaAccount("legacy"_L1, true);
    PreferenzeStaticheCommon::isCartellaAndroidEsterna = true;
    QString esterna = cercaCartellaAccount("esterno"_L1, false);
    PreferenzeStaticheCommon::isCartellaAndroidEsterna = false;
    const QString interna = cercaCartellaAccount("interno"_L1, false);

    if (esterna.isEmpty())
        TestCatalogo::mostra(u"Percorso esterno non accessibile"_s);
    const auto scartaSeUguale = [](QString &cartella, const QString &altra, const QString &messaggio) {
        if (cartella.isEmpty() || cartella != altra)
            return;
        cartella.clear();
        TestCatalogo::mostra(messaggio);
    };
    scartaSeUguale(esterna, interna, u"Percorso esterno uguale a quello interno"_s);
    scartaSeUguale(legacy, esterna, u"Percorso legacy uguale a esterno"_s);
    scartaSeUguale(legacy, interna, u"Percorso legacy uguale a interno"_s);
    elencaCartella("Legacy"_L1, legacy);
    elencaCartella("Esterno"_L1, esterna);
    elencaCartella("Interno"_L1, interna);
}

void DiagnosiConsole::mostraDisplay()
{
    const auto *densita = ZelvoScreenDensityScaleFactorManager::getInstance();
    QString testo = u"Fact: %1\nDPI: %2/%3\nDensity: %4\nVariation: %5\nDim: %6x%7"_s;
    for (const QString &valore : densita ? densita->info() : ZelvoScreenDensityScaleFactorManager({}).info())
        testo = testo.arg(valore);
    TestCatalogo::mostra(testo);
}

void DiagnosiConsole::eliminaAnteprime()
{
    const QString percorso = PreferenzeStaticheCommon::cartellaImmagini + "/thumbs"_L1;
    if (PreferenzeStaticheCommon::cartellaImmagini.isEmpty() || !QDir(percorso).exists())
        return TestCatalogo::mostra(u"La cartella delle anteprime non esiste"_s);
    QThreadPool::globalInstance()->start([percorso] {
        QDir cartella(percorso);
        for (const QString &nome : cartella.entryList({u"*.jpg"_s}, QDir::Files, QDir::Unsorted))
            cartella.remove(nome);
    });
}

void DiagnosiConsole::eliminaPattern()
{
    const QString nome = Preferenze::getPreferenzaString(Definizioni::FORNITORE_XML_PATTERN);
    if (nome.isEmpty())
        return TestCatalogo::mostra(M::m(MCatalogo::FORNITOREXML_PATTERNVUOTO));
    tenta(TestCatalogo::getListener(), [&nome] {
        if (QFile file(FornitoreFileXML::getFileModello(nome)); file.exists() && !file.remove())
            throw Errore(file.errorString());
        TestCatalogo::mostra(u"File pattern eliminato"_s);
    });
}

void DiagnosiConsole::provaPDF()
{
    const std::shared_ptr<Ordine> ordine = getPrimoOrdine();
    if (!ordine)
        return TestCatalogo::mostra(u"Nessun ordine"_s);
    const auto pdf = std::make_shared<OrdinePDF>();
    const auto scrivi = [ordine](OrdinePDF &scrittore, bool isConImmagini, const QString &file, const Esito &esito) {
        PreferenzeStatiche::isImmaginiPDF = isConImmagini;
        scrittore.setListener(esito);
        scrittore.creaPDFAsincrono(ordine, file);
    };
    const QString secondo = getFileDiProva(u"pdf2.pdf"_s);
    scrivi(*pdf, false, getFileDiProva(u"pdf1.pdf"_s), Esito().completato([=] {
        scrivi(*pdf, true, secondo, Esito().completato([secondo] { apriPDFDiProva(secondo); }));
    }));
}

void DiagnosiConsole::provaStampa()
{
    const QString extras = uR"([{"key":"print","value":true,"print_content":"Prova di stampa"}])"_s;
    avviaApplicazione(Preferenze::getPreferenzaString(Definizioni::ORDINE_STAMPA_PACKAGE),
                      Preferenze::getPreferenzaBoolean(Definizioni::ORDINE_STAMPA_EXTRAS) ? extras : QString());
}

void DiagnosiConsole::provaBarcode()
{
    constexpr int MODULI_EAN13 = 95; // one pixel each
    constexpr int ALTEZZA = 60;
    QImage immagine(500, 500, QImage::Format_ARGB32);
    immagine.fill(Qt::transparent);
    QPainter pittore(&immagine);
    pittore.fillRect(QRect(50, 50, MODULI_EAN13, ALTEZZA).adjusted(-12, -4, 12, 4), Qt::white);
    pittore.translate(50, 50);
    pittore.scale(MODULI_EAN13, ALTEZZA);
    for (const QRectF &barra : CodiceABarre::crea(u"123456789012"_s, u"ean13"_s).barre) // it adds the check digit
        pittore.fillRect(barra, Qt::black);
    pittore.end();
    ScrittoreFile file(getFileDiProva(u"test.png"_s));
    immagine.save(&file, "PNG");
    file.conferma();
}

void DiagnosiConsole::provaZip()
{
    HelperZip zip;
    zip.inizializza();
    zip.aggiungiByte({}, u"a/vuoto.txt"_s);
    zip.salvaFile(getFileDiProva(u"test.zip"_s));
}

void DiagnosiConsole::provaCifratura()
{
    const std::shared_ptr<Ordine> ordine = getPrimoOrdine();
    if (!ordine)
        throw Errore(u"Nessun ordine"_s);
    pugi::xml_document documento;
    const QString xml = HelperXML::getMarkup(ordine->toXMLCompleto(documento));
    FornitoreInvioHTTP2::getStringaCompressa(xml);
    FornitoreInvioHTTP2::getStringaCifrata(xml);
}
