#pragma once

#include <QString>

/// Counts the starts in a row that died before the picture folder was chosen, and after three of them moves the
/// pictures to storage that can be trusted. A file marks the start that is under way: one that goes well writes no
/// setting.
class GuardiaAvvio
{
public:
    void inizia();
    void conclude();

private:
    QString m_segno;
};
