#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

/// Names in the log of a download what the company has written in place of a number, a switch or a moment ("12,50",
/// "22%", "S", "20260131"): the first three of a file with their article, customer or discount, and how many there are.
class NonNumeri
{
public:
    /// Only what such a reading meets counts: between the slices of an import the user reads other things.
    /// Answers whether every amount was a number. The rest may stand in each article of a company as it means it, "N"
    /// for a switch that is off: an Update need not read them all again to name it.
    bool controlla(const std::function<void()> &lettura);
    /// The line, if there is something to say.
    void annota(ProgressListener &listener) const;

private:
    QStringList m_primi;
    qsizetype m_numero = 0;
};
