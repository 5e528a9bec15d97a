#include "control/ordini/AntiCRASH.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/DellAccount.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/ordini/Ordine.h"

#include <QGuiApplication>
#include <QPointer>
#include <QRegularExpression>
#include <QTimer>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// The order that the copy was made of, or recovered into.
std::weak_ptr<Ordine> ordineCopiato;

QTimer &getAttesaCopia()
{
    static QPointer<QTimer> timer;
    if (!timer) {
        timer = new QTimer(qApp);
        timer->setSingleShot(true);
        timer->callOnTimeout(&AntiCRASH::dopoAggiuntaRiga);
        // A phone stops the timers of an application that is out of sight, and may end it without another word.
        QObject::connect(qApp, &QCoreApplication::aboutToQuit, timer, &AntiCRASH::concludi);
        if (const auto *applicazione = qobject_cast<QGuiApplication *>(QCoreApplication::instance()))
            QObject::connect(applicazione, &QGuiApplication::applicationStateChanged, timer, &AntiCRASH::concludi);
    }
    return *timer;
}

/// The copy that was there becomes the older one.
void sostituisciCopia(const QString &copia)
{
    getAttesaCopia().stop();
    const Preferenze::Gruppo insieme;
    const QString precedente = Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE);
    if (!precedente.isEmpty())
        Preferenze::setPreferenzaString(D::ANTICRASH_OLD, precedente);
    Preferenze::setPreferenzaString(D::ANTICRASH_ORDINE, copia);
}

/// The row of the copy's order, also when the end came between its first save and the copy that would have its id.
std::shared_ptr<Ordine> getSalvatoDellaCopia(const ElementoXML &xml)
{
    const auto leggi = [&xml](const char *nome) { return HelperXML::getString(xml, nome); };
    if (DBObject::isIdValido(leggi("id")))
        return ElencoOrdini::getFromId(leggi("id"));
    return CondizioniOrdini()
        .e(u"numeroordine = ? AND data = ? AND cliente = ?"_s, {leggi("num"), leggi("dat"), leggi("cli")})
        .diTipo({leggi("tip")})
        .getUltimo();
}

/// What a sending or a download has written since is not the copy's to undo: the order would go out a second time.
void riprendiSegni(ElementoXML xml, const Ordine &salvato)
{
    const auto scrivi = [&xml](const char *nome, const QString &testo) {
        xml.remove_child(nome);
        HelperXML::aggiungiFiglioNonVuoto(xml, nome, testo);
    };
    scrivi("id", salvato.getId());
    scrivi("clo", QString::number(salvato.getCloud()));
    scrivi("st3", salvato.getStato3());
    if (StatiOrdine::isAlmenoInviato(salvato)) {
        scrivi("sta", salvato.getStato());
        scrivi("rei", QString::number(salvato.isReinvia()));
    }
}

void apriDaCopia(const QString &copia)
{
    const DocumentoXML documento = HelperXML::analizza(copia.toUtf8());
    const ElementoXML xml = documento->child(Ordine::XML_ROOT);
    if (!xml)
        throw Errore(u"La copia di sicurezza non contiene un ordine"_s);
    if (const std::shared_ptr<Ordine> salvato = getSalvatoDellaCopia(xml))
        riprendiSegni(xml, *salvato);

    const auto ordine = std::make_shared<Ordine>();
    ordine->ripristina(xml);
    OrdineCorrente::setOrdine(ordine);
}

bool riapriCopia(Chiave chiave)
{
    const QString copia = Preferenze::getPreferenzaString(chiave);
    return PreferenzeStatiche::isAnticrashAbilitato && !copia.isEmpty() && tenta([&copia] { apriDaCopia(copia); });
}
} // namespace

int AntiCRASH::getAttesa()
{
    return int(qBound(0.0, PreferenzeStatiche::anticrashTimer, double(std::numeric_limits<int>::max())));
}

void AntiCRASH::dopoAggiuntaRigaAsincrono()
{
    if (PreferenzeStatiche::isAnticrashAbilitato && !getAttesaCopia().isActive())
        getAttesaCopia().start(getAttesa());
}

void AntiCRASH::dopoAggiuntaRiga()
{
    const std::shared_ptr<Ordine> ordine = OrdineCorrente::getOrdine();
    if (PreferenzeStatiche::isAnticrashAbilitato && ordine
        && tenta([&ordine] { sostituisciCopia(ordine->getTestoCopia()); }))
        ordineCopiato = ordine;
}

void AntiCRASH::dopoModificaTestata()
{
    tenta([ordine = OrdineCorrente::getOrdine()] {
        if (ordine && !ordine->getRigheTutte(false).isEmpty())
            dopoAggiuntaRigaAsincrono();
    });
}

void AntiCRASH::dopoSalvataggio(const Ordine &ordine)
{
    if (OrdineCorrente::getOrdine().get() == &ordine && isOrdinePresente())
        dopoAggiuntaRiga();
}

void AntiCRASH::concludi()
{
    if (getAttesaCopia().isActive())
        dopoAggiuntaRiga();
    getAttesaCopia().stop();
}

void AntiCRASH::eliminaOrdineTemporaneo()
{
    if (PreferenzeStatiche::isAnticrashAbilitato)
        tenta([] { sostituisciCopia(u""_s); });
}

void AntiCRASH::dopoUscitaSenzaModifiche()
{
    getAttesaCopia().stop();
    if (const std::shared_ptr<Ordine> copiato = ordineCopiato.lock(); copiato && copiato == OrdineCorrente::getOrdine())
        eliminaOrdineTemporaneo();
}

QStringList AntiCRASH::getNominati(const QString &elemento)
{
    static DellAccount<QHash<QString, QStringList>> nominati; // who deletes a whole catalogue asks for each record
    static DellAccount<QString> letta;
    const QString copia = Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE);
    if (copia.constData() != letta.constData()) {
        static const QRegularExpression nominato(u"<(art|cli|sed)>(\\d+)<"_s);
        letta = copia;
        nominati.clear();
        for (const QRegularExpressionMatch &trovato : nominato.globalMatch(copia))
            nominati[trovato.captured(1)].append(trovato.captured(2));
    }
    return nominati.value(elemento);
}

bool AntiCRASH::isOrdinePresente()
{
    return PreferenzeStatiche::isAnticrashAbilitato && !Preferenze::getPreferenzaString(D::ANTICRASH_ORDINE).isEmpty();
}

bool AntiCRASH::getOrdineTemporaneo()
{
    if (!riapriCopia(D::ANTICRASH_ORDINE))
        return false;
    ordineCopiato = OrdineCorrente::getOrdine();
    return true;
}

bool AntiCRASH::getOrdineOld()
{
    return riapriCopia(D::ANTICRASH_OLD);
}
