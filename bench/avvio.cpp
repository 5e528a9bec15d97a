// What the settings cost a start: the first one of an account, with its defaults and the company's settings file, and
// the next one. Each runs in a process of its own and counts how often it wrote each store. Beside them, the bare
// reading and parsing of the same stores.
#include "CasaProva.h"
#include "CicloTerra.h"
#include "Misura.h"
#include "common/Ganci.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"

#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>

#include <sys/inotify.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

namespace {
constexpr int IMPOSTAZIONI = 400;

QString getCartella()
{
    return HelperFile::getCartellaInterna() + u"/preferenze"_s;
}

/// Tells how often each store of a folder was written since it was made.
class Scritture
{
public:
    explicit Scritture(const QString &cartella) : m_coda(inotify_init1(IN_NONBLOCK))
    {
        inotify_add_watch(m_coda, cartella.toUtf8().constData(), IN_CREATE | IN_MOVED_TO);
    }
    ~Scritture() { close(m_coda); }
    Q_DISABLE_COPY_MOVE(Scritture)

    QMap<QString, int> conta() const
    {
        QMap<QString, int> scritture;
        alignas(inotify_event) char eventi[65536];
        for (ssize_t letti = 0; (letti = read(m_coda, eventi, sizeof(eventi))) > 0;) {
            for (ssize_t i = 0; i < letti;) {
                const auto *evento = reinterpret_cast<const inotify_event *>(eventi + i);
                // A file written beside ends otherwise until it is renamed.
                if (const QString nome = QString::fromUtf8(evento->name); nome.endsWith(u".json"))
                    ++scritture[nome];
                i += ssize_t(sizeof(inotify_event) + evento->len);
            }
        }
        return scritture;
    }

private:
    int m_coda;
};

void prepara(const QString &fileAzienda)
{
    Ganci &ganci = Ganci::get();
    ganci.isApplicazioneAttiva = [](bool) { return true; };
    ganci.suffissoAccount = [] {
        Preferenze::cambiaAccount(u"mario@ditta"_s);
        return u"mario@ditta"_s;
    };
    CicloTerra::get().preferenzeBloccate = [fileAzienda] {
        for (int i = 0; i < 60; ++i)
            Preferenze::setPreferenzaVuota(u"PREDEFINITA_"_s + QString::number(i), u"valore"_s);
        Preferenze::getFromFile(fileAzienda);
    };
}

void avvia(const char *nome)
{
    QDir().mkpath(getCartella());
    const Scritture scritture(getCartella());
    QElapsedTimer orologio;
    orologio.start();
    Preferenze::getPreferenzaString(u"PRIMA");
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE);
    const double nostro = getMillisecondi(orologio);

    const double nudo = cronometra([] {
        for (const QFileInfo &info : QDir(getCartella()).entryInfoList(QDir::Files))
            QJsonDocument::fromJson(HelperFile::getByteArray(info.filePath())).object();
    });
    int massimo = 0;
    for (const int volte : scritture.conta())
        massimo = std::max(massimo, volte);
    Cifra(nome, nostro).accanto("the stores parsed", nudo);
    Cifra("  writes of any one store", massimo, "").entro(1);
}
} // namespace

int main(int argc, char **argv)
{
    const QCoreApplication applicazione(argc, argv);
    if (argc > 2) {
        prepara(QString::fromLocal8Bit(argv[1]));
        avvia(argv[2]);
        return 0;
    }
    const CasaProva casa;
    QString azienda = u"<azienda>"_s;
    for (int i = 0; i < IMPOSTAZIONI; ++i)
        azienda += u"<set><k>CHIAVE_%1</k><v>%1</v><p>0</p></set>"_s.arg(i);
    HelperFile::scriviStringaSuFile(casa.filePath(u"azienda.xml"_s), azienda + u"</azienda>"_s);
    for (const QString &nome : {u"the settings of an account's first start"_s, u"the settings of its next start"_s})
        QProcess::execute(QCoreApplication::applicationFilePath(), {casa.filePath(u"azienda.xml"_s), nome});
}
