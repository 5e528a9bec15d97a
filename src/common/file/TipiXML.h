#pragma once

#include <pugixml.hpp>

#include <memory>

/// A parsed document. Its elements are valid as long as it lives.
using DocumentoXML = std::shared_ptr<pugi::xml_document>;
using ElementoXML = pugi::xml_node;
