#pragma once

#include "common/preferenze/Chiave.h"

/// The names of what the application's use could be counted by. Nothing is recorded, stored or sent.
class Statistiche
{
public:
    CHIAVE(TABLET);
    CHIAVE(SMARTPHONE);
    CHIAVE(POLLICI);
    CHIAVE(PORTRAIT);
    CHIAVE(LANDSCAPE);
    CHIAVE(SALVA_ORDINE_NO_CLIENTE);
    CHIAVE(ORDINE_PRONTO_NON_GIALLO);
    CHIAVE(RICERCA);
    CHIAVE(RICERCA_TESTUALE);
    CHIAVE(RICERCA_BARCODE);
    CHIAVE(SYNC);
    CHIAVE(INVIO);
    CHIAVE(NUOVO_ORDINE);
    CHIAVE(NUOVO_ORDINE_CLIENTE);
    CHIAVE(NUOVO_ORDINE_ORDINI);
    CHIAVE(NUOVO_ORDINE_ARTICOLI_VIEW);
    CHIAVE(PERMESSO_FILE);
    CHIAVE(PERMESSO_FILE_SI);
    CHIAVE(PERMESSO_FILE_NO);

    static void inizializza() { }
    static void registraDevice() { }
    static void addDevice(QStringView, QStringView, QStringView) { }
    static void addStatistica(QStringView, QStringView = {}) { }
};
