#pragma once

/// The settings that this product lays down in its accounts.
class PreferenzeProdotto
{
public:
    /// At every start, account switch and wipe: some always, most where they are empty, the company's last of all.
    static void setBloccate();
    /// Once an account.
    static void setPrimoAvvio();
};
