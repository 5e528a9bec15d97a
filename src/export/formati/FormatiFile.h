#pragma once

#include <QStringView>

#include <memory>

class FornitoreFile;

/// Every format in which an order can be exported.
class FormatiFile
{
public:
    /// A new writer by the name of its class, none for another name. The index chooses a template where there are some.
    static std::shared_ptr<FornitoreFile> crea(QStringView classe, int indice = 1);
};
