#pragma once
#include "Types/Bytes.h"
#include "Types/List.h"

namespace pugi {
class xml_document;
struct xml_node_struct;
} // namespace pugi

namespace Engine {

// An element of an XML document. The document lives as long as one of its elements is held.
class XmlElement {
public:
    // The root of a new document.
    explicit XmlElement(const String& name);

    // Parses an untrusted document and returns its root. Document types are refused, so no external entity is read.
    // Errors name line and column.
    static XmlElement Parse(std::string_view text);

    // Serializes the element, indented with tabs.
    Bytes ToText() const;

    String Name() const;
    // Returns an absent string for a missing attribute.
    String Attribute(const String& name) const;
    // All the text inside, that of its children too.
    String Text() const;

    // The elements that an XPath 1.0 expression finds from here, in the order of the document.
    List<XmlElement> Select(const String& path) const;

    XmlElement Add(const String& name);
    void SetAttribute(const String& name, const String& value);

private:
    XmlElement(std::shared_ptr<pugi::xml_document> document, pugi::xml_node_struct* node)
        : _document(std::move(document)), _node(node) {}

    std::shared_ptr<pugi::xml_document> _document;
    pugi::xml_node_struct* _node;
};

} // namespace Engine
