#pragma once

#include "common/preferenze/Chiave.h"
#include "views/common/CatalogoView.h"

#include <QUrl>

#include <functional>
#include <optional>
#include <span>

/// One of the screens that the navigator can show.
struct VoceSchermata
{
    Chiave id;
    Chiave classe;
    Chiave altraClasse = u""; ///< shown instead when the condition holds
    bool (*isAltra)() = nullptr;
};

/// What becomes of the screens below when a way is taken.
enum class Arrivo {
    Sopra, ///< they stay, and "complete" leads back
    AlPosto, ///< the screen that sends the event goes
    DaCapo, ///< all go: a home is where the user starts
};

/// A way: from this screen this event leads to that one.
struct Via
{
    Chiave da;
    Chiave evento;
    Chiave a;
    Arrivo arrivo = Arrivo::Sopra;
};

/// Every screen of the system and every way between them. A class joins with SCHERMATA at the end of its file; a screen
/// whose class has not joined can't be reached.
class Schermate
{
public:
    using Creatore = std::function<std::unique_ptr<common::CatalogoView>()>;
    struct Classe
    {
        QUrl pagina;
        Creatore creatore;
    };

    static std::span<const VoceSchermata> getSchermate();
    static std::span<const Via> getVie();

    static bool aggiungi(const char *classe, const QUrl &pagina, Creatore creatore);
    static std::optional<Classe> trova(const QString &classe);
    /// The address of a page of ours: its file's name without ".qml".
    static QUrl getPagina(const QString &nome);
};

#define NOME_SCHERMATA_DI(numero) schermataAggiunta##numero
#define NOME_SCHERMATA(numero) NOME_SCHERMATA_DI(numero)
/// SCHERMATA(ClientiView, "ClientiPage");
#define SCHERMATA(Classe, pagina)                                                                                      \
    static const bool NOME_SCHERMATA(__COUNTER__) = Schermate::aggiungi(                                               \
        #Classe, Schermate::getPagina(QStringLiteral(pagina)), [] { return std::make_unique<Classe>(); })
