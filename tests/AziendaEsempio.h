#pragma once

#include "Esempio.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"

/// Fills the current account, which is empty, with the example company of esempio/azienda and its pictures.
///   UO001  polo, 4 sizes x 3 colours, 16.50, less from 12 and 48 pieces     AC001  bag in 3 colours
///   DO001  dress, 4 sizes x 2 colours     CA001  cushion in packs of 4      AC009  backpack without variants
///   UO002  polo on offer, 20% off
///   C001   Boutique Aurora: list NEGOZI, a branch, open items, a history    C002   5% on everything
///   C003   8% on Donna, no open items     C004   list CATENE, three branches
class AziendaEsempio
{
public:
    enum Impostazioni {
        SenzaImpostazioni, ///< as a fresh installation has it: one category level, sizes and colours as plain lists
        ConImpostazioni, ///< as its agent has it after a login, but for the company's id and addresses
    };

    static void carica(Impostazioni impostazioni = ConImpostazioni)
    {
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.apriSeChiuso();
        if (impostazioni == ConImpostazioni)
            Esempio::applicaImpostazioni();
        if (!articolo(QStringLiteral("UO001"))) // a second call only resets the settings
            Esempio::caricaDati();
        PreferenzeStatiche::aggiornaCartellaImmagini();
        Esempio::copiaFigure(PreferenzeStaticheCommon::cartellaImmagini);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_SYNC);
    }

    static std::shared_ptr<Articolo> articolo(const QString &codice) { return Articolo::getArticoloCodice(codice); }
    static std::shared_ptr<Soggetto> cliente(const QString &codice)
    {
        return ResolverCatalogo::getInstance()
            .getLista<Soggetto>(QStringLiteral("SELECT * FROM soggetti WHERE codice = ?"), {codice})
            .value(0);
    }
};
