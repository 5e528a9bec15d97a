#pragma once

#include "database/DBObject.h"

class ArticoloOrdinabile;
class ImageDescriptor;
class RigaOrdine;
class TipoOmaggio;

/// Turns the entry into lines of the open order. A unit's new line takes the place of all that it had. What
/// the user has not changed stays with each line: only terms that he has chosen hold for all of the article's lines.
class AggiuntaRighe
{
public:
    /// What the quick add answers for an article whose unit has to be chosen.
    CHIAVE_COME(SCELTA_UNITA, "203");

    /// Commits every unit or, when it throws the user's text, none. Answers "".
    static QString inserisciRighe(const QString &nota, bool isArrotonda, const TipoOmaggio *tipoOmaggio = nullptr);
    /// The same for a screen that asks only for quantities: lines keep their note, and new ones take the article's.
    static void inserisciQuantita();
    /// The quick add: makes the article current and changes its line by a number of presses, or of pieces. Answers ""
    /// or why not; the article's notice is thrown. A popup tells what there is to say of its companions, unless the
    /// caller takes that.
    static QString aggiungiID(const std::shared_ptr<ImageDescriptor> &articolo, double variazione, bool isPezzi = false,
                              QStringList *deiCompagni = nullptr);
    /// Gives a line its unit's price, discounts and price list, and what they follow from. Answers "".
    static QString impostaPrezziCorrentiRiga(RigaOrdine &riga, const ArticoloOrdinabile &unita, bool isNetto);

    // Lines of the open order as they are; the entry stays as it is
    using PassoRiga = std::function<void(RigaOrdine &riga, const ArticoloOrdinabile &unita)>;
    /// Each line whose article exists, while that is the current one.
    static void perOgniRiga(const ListaDi<RigaOrdine> &righe, const PassoRiga &passo);
    /// The same without free goods.
    static void perOgniPagata(const ListaDi<RigaOrdine> &righe, const PassoRiga &passo);
    /// At today's rules, by what was given to each. The withdrawn ones can stay as they are.
    static void riprezza(const ListaDi<RigaOrdine> &righe, bool isConRitirate = true);

    // Other articles that a change brings along; the entry stays as it is
    static void aggiungiArticoliPacchetto(const ImageDescriptor &articolo, double pacchetti,
                                          QStringList *messaggi = nullptr);
    static void aggiungiArticoliPacchettoInterno(const ImageDescriptor &articolo, double pacchetti,
                                                 const ListaDi<ImageDescriptor> &compagni,
                                                 QStringList *messaggi = nullptr);
    /// Prices the other lines of the article's group for its new quantity. True: the caller is itself part of such a
    /// run, and has nothing more to do.
    static bool ricalcolaRigheGruppoCorrente();
};
