#include "views/incassi/IncassoView.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/eccezioni/Tenta.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/RipartoIncasso.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"
#include "views/Schermate.h"
#include "views/camera/GestoreCamera.h"
#include "views/common/SeVive.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupOk.h"

#include <QDateTime>
#include <QFile>

using namespace Qt::StringLiterals;

SCHERMATA(IncassoView, "IncassoPage");

namespace {
constexpr VoceModulo CAMPI_INCASSO[] = {
    {.nome = IncassoView::IMPORTO, .etichetta = MCatalogo::INCASSO_IMPORTO, .genere = GenereCampo::TOTALE},
    {.nome = IncassoView::DATA, .etichetta = MCatalogo::INCASSO_DATA, .genere = GenereCampo::DATA},
    {.nome = IncassoView::NOTA, .etichetta = MCatalogo::INCASSO_DESCRIZIONE, .isLargo = true},
};

/// Nobody pays a part of a cent.
bool isInCentesimi(double importo)
{
    return importo == HelperNumber::arrotonda(importo, 2) || importo == HelperNumber::arrotondaTotale(importo);
}
} // namespace

IncassoView::IncassoView() : m_modulo(CAMPI_INCASSO)
{ }

IncassoView::~IncassoView()
{
    scartaFoto();
}

void IncassoView::inizializza()
{
    m_cliente = data().get<std::shared_ptr<Soggetto>>(NavigatorData::CLIENTE);
    if (const auto scelti = data().get<std::optional<ListaDi<Sospeso>>>(NavigatorData::SOSPESI_SELEZIONATI)) {
        m_sospesi = *scelti;
        const double saldo = HelperNumber::arrotondaTotale(RipartoIncasso::getSaldo(m_sospesi));
        m_modulo.getCampo(IMPORTO).inizia(HelperNumber::getTesto(saldo));
    }

    CampoModulo &giorno = m_modulo.getCampo(DATA);
    const qint64 adesso = QDateTime::currentMSecsSinceEpoch();
    giorno.inizia(QString::number(adesso), HelperDate::getDMYnumerico(adesso));
    giorno.setScelta([&giorno](QObject *origine) { // from today, whatever was picked before
        const auto scelto = [&giorno] { giorno.setValore(QString::number(PopupData::value)); };
        PopupData::apriPopupData(origine, seVive(&giorno, scelto));
    });
}

void IncassoView::goBack()
{
    m_isConcluso = true;
    scartaFoto();
    CatalogoView::goBack();
}

QString IncassoView::getCliente() const
{
    return m_cliente ? m_cliente->getDenominazione() : QString();
}

QVariantList IncassoView::getSospesi() const
{
    QVariantList voci;
    for (const std::shared_ptr<Sospeso> &sospeso : m_sospesi) {
        voci += QVariantMap{{u"riferimento"_s, GestoreDescrizioni::interpretaSospesoRiferimento(*sospeso)},
                            {u"saldo"_s, GestoreDescrizioni::interpretaSospesoSaldo(*sospeso)}};
    }
    return voci;
}

void IncassoView::scatta()
{
    GestoreCamera &camera = GestoreCamera::getInstance();
    camera.setListener(
        Esito(this).dati<QString>([this](const QString &file) { setFoto(file); }).errore(&PopupOk::apriErrore));
    camera.getImmagineSingola();
}

void IncassoView::setFoto(const QString &file)
{
    if (file != m_foto)
        scartaFoto();
    m_foto = file;
    m_anteprima = {};
    Q_EMIT fotoChanged();
    HelperImmagini::loadBitmapData(file, Esito(this).dati<QImage>([this, file](const QImage &immagine) {
        if (file != m_foto)
            return;
        m_anteprima = immagine;
        Q_EMIT fotoChanged();
    }));
}

void IncassoView::scartaFoto()
{
    if (QFile foto(std::exchange(m_foto, {})); !foto.fileName().isEmpty() && !foto.remove())
        GestoreEccezioni::gestisciEccezioneNascosta(foto.errorString());
}

void IncassoView::salva()
{
    if (m_isConcluso)
        return;
    const double importo = HelperNumber::parse(m_modulo.getCampo(IMPORTO).getValore());
    const auto incasso = std::make_shared<Visita>();
    incasso->setAcconto(importo);
    incasso->setDataEffettiva(m_modulo.getCampo(DATA).getValore().toLongLong());
    incasso->setNote(m_modulo.getCampo(NOTA).getValore());
    incasso->setIdSoggetto(m_cliente ? m_cliente->getId() : QString());
    incasso->setCampi(RipartoIncasso::getCampi(importo, m_sospesi));
    m_modulo.controlla([&] {
        if (!incasso->isIncassoSalvabile() || !isInCentesimi(importo)
            || NumeroDigitato::isFrainteso(m_modulo.getCampo(IMPORTO).getTesto(),
                                           PreferenzeStaticheCommon::decimaliTotali))
            throw EccezioneCampo(M::m(MCatalogo::INCASSO_DATI_MANCANTI), IMPORTO);
    });
    incasso->salva();

    // The money is on record: whatever fails from here on must not make the agent save it again.
    m_isConcluso = true;
    const bool isFotoSalvata = tenta([&] { conservaFoto(*incasso); });
    dispatchEvent(COMPLETE);
    if (!isFotoSalvata)
        PopupOk::apriPopupOk(M::m(MCatalogo::INCASSO_FOTO_PERSA));
}

/// As the visit's picture too, which is the one that the list of visits shows and the company can receive.
void IncassoView::conservaFoto(Visita &incasso)
{
    incasso.setAllegato(m_foto);
    incasso.salvaAllegati();
    incasso.assegnaFile(m_foto);
    m_foto.clear();
}
