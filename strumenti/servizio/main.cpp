// Plays a company's service on this machine until it is ended, and writes the file that sends an installation to it.
//   servizio_esempio PORT INSTALLATION_FILE [COMPANY_FOLDER]
// Without a folder it is the example company. The folder's name is what logins have after the "@".
// A port that is taken is passed over for the next free one. With A_PEZZI=1 all answers come in chunks, like a
// script's.
#include "ServizioEsempio.h"

#include <QCoreApplication>
#include <QDir>
#include <QSaveFile>
#include <QTcpServer>
#include <QTimer>

namespace {
quint16 trovaLibera(quint16 porta)
{
    for (quint16 libera = porta; libera < porta + 100; ++libera) {
        if (QTcpServer().listen(QHostAddress::LocalHost, libera))
            return libera;
    }
    return porta;
}
} // namespace

int main(int argc, char **argv)
{
    const QCoreApplication applicazione(argc, argv);
    const QStringList argomenti = QCoreApplication::arguments();
    if (argomenti.size() != 3 && argomenti.size() != 4)
        qFatal("servizio_esempio PORT INSTALLATION_FILE [COMPANY_FOLDER]");
    const bool isEsempio = argomenti.size() == 3;
    const QString cartella = isEsempio ? QString() : QDir(argomenti[3]).absolutePath();
    const QString azienda = isEsempio ? ServizioEsempio::AZIENDA : QDir(cartella).dirName();
    ServizioEsempio servizio(trovaLibera(argomenti[1].toUShort()), azienda);
    servizio.isAPezzi = qEnvironmentVariableIntValue("A_PEZZI") != 0;
    servizio.setCartellaRicevuti(QFileInfo(argomenti[2]).absoluteDir().filePath(QStringLiteral("ricevuti")));
    if (isEsempio) {
        // Tests choose these themselves. Whoever tries the application finds them at work.
        for (const char *chiave : {"INCASSI_ABILITATI", "INCASSI_SU_ESTRATTO", "OMAGGI_ABILITATI",
                                   "OMAGGI_GESTIONE_NUOVA", "BARCODE_MULTIPLI", "VISITE_INVIA"})
            servizio.impostazioniLogin.insert(QLatin1StringView(chiave), QStringLiteral("1"));
    } else {
        servizio.setCartellaAzienda(cartella);
    }

    // The start of a second run looks for both lines.
    QByteArray testo = "# Written by servizio_esempio, for as long as it runs.\n# Company: " + cartella.toUtf8() + '\n';
    for (const auto &[nome, valore] : servizio.getInstallazione().toStdMap())
        testo += nome.toUtf8() + '=' + valore.toUtf8() + '\n';
    QSaveFile file(argomenti[2]);
    if (!file.open(QIODevice::WriteOnly) || file.write(testo) != testo.size() || !file.commit())
        qFatal("Can't write %s", qPrintable(argomenti[2]));
    if (isEsempio) {
        qInfo("The example company answers at %s. Log in as %s with the password %s.", qPrintable(servizio.url({})),
              qPrintable(ServizioEsempio::LOGIN), qPrintable(ServizioEsempio::PASSWORD));
    } else {
        qInfo("The company in %s answers at %s. Log in as one of its users (auth.xml), such as user@%s.",
              qPrintable(cartella), qPrintable(servizio.url({})), qPrintable(azienda));
    }
    servizio.controlla();
    qInfo("What is sent to it is kept in %s.", qPrintable(servizio.getCartellaRicevuti()));

    // Only tests look at the requests.
    QTimer pulizia;
    pulizia.callOnTimeout([&servizio] { servizio.richieste.clear(); });
    pulizia.start(60'000);
    return QCoreApplication::exec();
}
