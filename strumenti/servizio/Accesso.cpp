// The login: the company's settings, then its user.
#include "ServizioEsempio.h"

#include <QCryptographicHash>

#include <sstream>

using namespace Qt::StringLiterals;

namespace {
QByteArray getMarkup(const pugi::xml_node &elemento)
{
    std::ostringstream markup;
    elemento.print(markup);
    return QByteArray::fromStdString(markup.str());
}
} // namespace

void ServizioEsempio::serviAccesso()
{
    setRisposta(u"/velmora.wellknown"_s, {.corpo = "1"});
    setRisposta(u"/server/"_s, {.corpo = "0"}); // the company has no server of its own
    setRisposta(u"/trace/"_s, {.corpo = "<ok/>"});

    setGestore(u"/upload/auth_azienda.php"_s, [this](const Richiesta &richiesta) -> Risposta {
        if (richiesta.campi().value(u"a"_s).compare(m_azienda, Qt::CaseInsensitive) != 0)
            return {.corpo = "no such company", .stato = 404};
        pugi::xml_document impostazioni;
        const QString nome = u"impostazioni.xml"_s;
        if (!leggi(nome, impostazioni))
            return {.corpo = getFile(nome).value_or("")}; // who logs in learns of it, too
        QMap<QString, QString> altre{{u"CIFRATURA_ID_AZIENDA"_s, m_azienda}, {u"URLBase"_s, url(getCartella())}};
        altre.insert(impostazioniLogin);
        for (const auto &[chiave, valore] : altre.asKeyValueRange()) {
            pugi::xml_node voce = impostazioni.document_element().append_child("set");
            voce.append_child("k").text() = chiave.toUtf8().constData();
            voce.append_child("v").text() = valore.toUtf8().constData();
        }
        return {.corpo = getMarkup(impostazioni)};
    });

    // Nobody learns another user's digest, nor his own by a wrong password.
    setGestore(u"/auth2/"_s, [this](const Richiesta &richiesta) -> Risposta {
        pugi::xml_document utenti;
        if (!leggi(u"auth.xml"_s, utenti))
            return {.corpo = "no users", .stato = 500}; // which dismisses nobody
        const QMap<QString, QString> campi = richiesta.campi();
        const QByteArray utente = getUtente(campi.value(u"user"_s), campi.value(u"pass"_s));
        // A list without a row would leave a user who was dismissed all that he has.
        return {.corpo = "<utenti>" + (utente.isEmpty() ? "<user/>"_ba : utente) + "</utenti>"};
    });
}

bool ServizioEsempio::leggi(const QString &nome, pugi::xml_document &documento) const
{
    const std::optional<QByteArray> file = getFile(nome);
    const QByteArray testo = file.value_or("");
    const pugi::xml_parse_result esito = documento.load_buffer(testo.constData(), size_t(testo.size()));
    if (!file)
        qWarning("There is no %s in %s", qPrintable(nome), qPrintable(m_cartelleAzienda.first()));
    else if (!esito)
        qWarning("%s, line %d: %s", qPrintable(nome), int(testo.left(esito.offset).count('\n') + 1),
                 esito.description());
    return esito;
}

QByteArray ServizioEsempio::getUtente(const QString &nome, const QString &password) const
{
    // As the application compares them
    using Metodo = QCryptographicHash;
    const auto isPassword = [&password](const QByteArray &impronta) {
        return impronta == Metodo::hash(password.toUtf8(), Metodo::Sha512).toHex()
               || impronta == Metodo::hash(password.toUtf8(), Metodo::Md5).toHex();
    };
    pugi::xml_document utenti;
    leggi(u"auth.xml"_s, utenti);
    for (const pugi::xml_node &utente : utenti.document_element().children("user")) {
        const QString suo = QString::fromUtf8(utente.child_value("nome")).trimmed();
        if (nome.toLower() == suo.toLower() && isPassword(QByteArray(utente.child_value("pass")).trimmed()))
            return getMarkup(utente);
    }
    return {};
}

void ServizioEsempio::setGestoreAutenticato(const QString &percorso, const Gestore &gestore)
{
    setGestore(percorso, [this, gestore](const Richiesta &richiesta) -> Risposta {
        const QMap<QString, QString> campi = richiesta.campi();
        if (getUtente(campi.value(u"u"_s), campi.value(u"p"_s)).isEmpty())
            return {.corpo = "who are you?", .stato = 401};
        return gestore(richiesta);
    });
}
