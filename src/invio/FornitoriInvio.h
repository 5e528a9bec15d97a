#pragma once

#include <QStringView>

#include <memory>

class FornitoreInvio;

/// The senders that the application has.
class FornitoriInvio
{
public:
    /// A new one, by the name of its class; none for another name.
    static std::shared_ptr<FornitoreInvio> crea(QStringView classe);
    /// Lets the controllers send orders and visits.
    static void installaGanci();
};
