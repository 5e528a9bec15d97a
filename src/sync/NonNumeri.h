#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

/// Names in the log of a download what the company has written in place of a number ("12,50", "22%"): the first three
/// of a file with their article, customer or discount, and how many there are.
class NonNumeri
{
public:
    /// Only what such a reading meets counts: between the slices of an import the user reads other things.
    /// Answers whether every number was one.
    bool controlla(const std::function<void()> &lettura);
    /// The line, if there is something to say.
    void annota(ProgressListener &listener) const;

private:
    QStringList m_primi;
    qsizetype m_numero = 0;
};
