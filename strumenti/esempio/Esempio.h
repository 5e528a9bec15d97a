#pragma once

#include <QString>

/// The example company, Tessaluna: its folder as its own software would publish it, and the pictures that the build
/// has drawn for it.
class Esempio
{
public:
    static QString getCartella();
    static QString getCartellaFigure();

    /// Gives the current account the company's settings and its agent, as a login would, but no company id, folder
    /// address or user.
    static void applicaImpostazioni();
    /// Reads the company's files into the open database. What the readers keep follows the account's settings.
    static void caricaDati();
    /// Copies the pictures, and the files that lie among them on a device.
    static void copiaFigure(const QString &cartella);
};
