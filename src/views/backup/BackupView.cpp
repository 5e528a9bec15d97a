#include "views/backup/BackupView.h"

#include "backup/GestoreBackup.h"
#include "common/testi/M.h"
#include "themes/ZelvoTheme.h"
#include "views/Schermate.h"
#include "views/Toast.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupBivio.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

namespace {
/// Always answers, once: with nothing when the user cancels.
void chiediAllUtente(const QString &domanda, const ProgressListener::Risposta &risposta)
{
    if (!domanda.startsWith(u'?')) { // what a restore replaces
        auto popup = std::make_unique<PopupBivio>(domanda, risposta, [risposta] { risposta(std::any()); });
        popup->setPericolo();
        return GestorePopup::getInstance().apri(std::move(popup));
    }
    const auto testo = std::make_shared<std::any>();
    auto popup = std::make_unique<PopupInput>(
        domanda.sliced(1), Esito().datiQualsiasi([testo](const std::any &dati) { *testo = dati; }), QString());
    QObject::connect(popup.get(), &Popup::rimosso, [=] { tentaGui(nullptr, [&] { risposta(*testo); }); });
    GestorePopup::getInstance().apri(std::move(popup));
}
} // namespace

BackupView::BackupView()
{
    for (const Lavoro *lavoro : {&m_lavoro, &m_ripristino})
        connect(lavoro, &Lavoro::inCorsoChanged, this, &BackupView::statoChanged);
}

void BackupView::inizializza()
{
    m_gestore = data().get<std::shared_ptr<GestoreBackup>>(NavigatorData::GESTORE_BACKUP);
    data().set(NavigatorData::GESTORE_BACKUP, nullptr); // it goes with this screen
    if (!m_gestore)
        PopupOk::apriPopupOk(u"Data non è un GestoreBackup"_s);
}

void BackupView::goBack()
{
    if (m_ripristino.isInCorso())
        Toast::apriToast(M::m(u"COMANDO_ATTENDERE"));
    else
        CatalogoView::goBack();
}

QStringList BackupView::getPunti() const
{
    QStringList descrizioni;
    for (const FileId &punto : m_punti.value_or(QList<FileId>()))
        descrizioni.append(punto.toString());
    return descrizioni;
}

void BackupView::inizializzaGestore()
{
    if (!m_gestore)
        throw EccezioneUtente(u"Nessun GestoreBackup specificato"_s);
    if (isInCorso())
        return;
    m_isInizializzato = false;
    avvia(m_lavoro.inizia().completato([this] { m_isInizializzato = true; })).inizializza();
}

void BackupView::eseguiBackup()
{
    if (isPronto())
        avvia(inizia(m_lavoro)).eseguiBackup();
}

void BackupView::elencaPunti()
{
    if (!isPronto())
        return;
    avvia(m_lavoro.inizia().dati<QList<FileId>>([this](const QList<FileId> &punti) {
        setPunti(punti);
        if (punti.isEmpty())
            PopupOk::apriPopupOk(M::m(M::BACKUP_NESSUN_PUNTO_RIPRISTINO));
    })).getListaFileRestore();
}

void BackupView::ripristina(int punto)
{
    if (!isPronto() || punto < 0 || punto >= getPunti().size())
        return;
    const auto risposta = seVive(this, [this, id = m_punti->at(punto).getId()](bool si) {
        if (si && isPronto())
            avvia(inizia(m_ripristino)).eseguiRestore(id);
    });
    PopupSiNo::apriPericolo(M::m(M::BACKUP_CONFERMA_RIPRISTINO), risposta);
}

void BackupView::setPunti(const std::optional<QList<FileId>> &punti)
{
    m_punti = punti;
    Q_EMIT puntiChanged();
}

GestoreBackup &BackupView::avvia(const ProgressListenerPtr &listener)
{
    m_gestore->setListener(listener);
    return *m_gestore;
}

Esito BackupView::inizia(Lavoro &lavoro)
{
    const auto dimenticaPunti = seVive(this, [this] { setPunti({}); }); // there is one more by now
    return lavoro.iniziaOvunque().richiedi(&chiediAllUtente).completato([dimenticaPunti] {
        dimenticaPunti();
        ZelvoTheme::getInstance().ricarica(); // restored settings have their colours
        PopupOk::apriPopupOk(M::m(M::BACKUP_OPERAZIONE_COMPLETATA));
    });
}

SCHERMATA(BackupView, "BackupPage");
