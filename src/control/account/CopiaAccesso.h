#pragma once

/// The settings of the current account, with the file that its company sent, as they were before a login. The copy lies
/// among the settings themselves, so that it outlives a process that dies half-way and ends with the account.
class CopiaAccesso
{
public:
    /// Throws when the copy can't be kept.
    static void crea();
    /// Puts everything back, if there is a copy.
    static void ripristina();
    /// The login has come through.
    static void scarta();
};
