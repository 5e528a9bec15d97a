#pragma once

/// The console's commands that report on the device, or try what it can write and open.
class DiagnosiConsole
{
public:
    static void mostraArchivio();
    static void mostraDisplay();
    static void eliminaAnteprime();
    static void eliminaPattern();
    /// The first order without and with pictures.
    static void provaPDF();
    static void provaStampa();
    static void provaBarcode();
    static void provaZip();
    static void provaCifratura();
};
