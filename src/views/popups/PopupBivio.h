#pragma once

#include "views/popups/PopupSiNo.h"

/// A question whose "no" throws something away, or goes ahead all the same: the back key must not give that answer.
class PopupBivio : public PopupSiNo
{
public:
    using Ritirata = std::function<void()>;

    /// The back key takes the question back, which is told when the popup has gone. With nobody to tell, it stays.
    static void apri(const QString &text, Callback callback, Ritirata ritirata = {});

    PopupBivio(const QString &text, Callback callback, Ritirata ritirata);

private:
    void backButton() override;
    void closeAnimationComplete() override;

    Ritirata m_ritirata;
    bool m_isRitirata = false;
};
