#include "Files/Xml.h"

#include <pugixml.hpp>

namespace Engine {

namespace {

constexpr size_t MaxSize = 8 << 20;
constexpr int MaxDepth = 200;

[[noreturn]] void Refuse(std::string_view text, size_t offset, const char* reason) {
    const std::string_view before = text.substr(0, offset);
    const size_t line = std::ranges::count(before, '\n') + 1, column = before.size() - (before.rfind('\n') + 1) + 1;
    throw InvalidDataException(
        "XML, line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + reason);
}

// Lets callers walk down without a thought for the stack.
struct DepthCheck : pugi::xml_tree_walker {
    explicit DepthCheck(std::string_view text) : text(text) {}

    bool for_each(pugi::xml_node& node) override {
        if (depth() >= MaxDepth) Refuse(text, node.offset_debug(), "Too many elements inside each other");
        return true;
    }

    std::string_view text;
};

} // namespace

XmlElement::XmlElement(const String& name) : _document(std::make_shared<pugi::xml_document>()) {
    _node = _document->append_child(name.CString()).internal_object();
}

XmlElement XmlElement::Parse(std::string_view text) {
    if (text.size() > MaxSize) throw InvalidDataException("The XML is too large.");
    if (const size_t zero = text.find('\0'); zero != std::string_view::npos) Refuse(text, zero, "A zero byte");
    auto document = std::make_shared<pugi::xml_document>();
    const pugi::xml_parse_result result =
        document->load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_doctype, pugi::encoding_utf8);
    if (!result) Refuse(text, result.offset, result.description());
    const pugi::xml_node root = document->document_element();
    for (const pugi::xml_node& node : document->children())
        if (node != root)
            Refuse(text, node.offset_debug(),
                node.type() == pugi::node_doctype ? "A document type is not allowed" : "More than one root");
    DepthCheck check(text);
    document->traverse(check);
    return {std::move(document), root.internal_object()};
}

Bytes XmlElement::ToText() const {
    struct : pugi::xml_writer {
        void write(const void* data, size_t size) override { text.append(static_cast<const char*>(data), size); }
        Bytes text;
    } writer;
    pugi::xml_node(_node).print(writer, "\t", pugi::format_indent, pugi::encoding_utf8);
    return writer.text;
}

String XmlElement::Name() const { return pugi::xml_node(_node).name(); }

String XmlElement::Attribute(const String& name) const {
    const pugi::xml_attribute attribute = pugi::xml_node(_node).attribute(name.CString());
    return attribute ? String(attribute.value()) : String();
}

String XmlElement::Text() const { return pugi::xpath_query("string()").evaluate_string(pugi::xml_node(_node)); }

List<XmlElement> XmlElement::Select(const String& path) const {
    List<XmlElement> elements;
    try {
        pugi::xpath_node_set found = pugi::xml_node(_node).select_nodes(path.CString());
        found.sort();
        for (const pugi::xpath_node& node : found)
            if (node.node().type() == pugi::node_element) elements.Add({_document, node.node().internal_object()});
    } catch (const pugi::xpath_exception& error) {
        throw ArgumentException("The XPath " + path + " is wrong: " + error.what(), "path");
    }
    return elements;
}

XmlElement XmlElement::Add(const String& name) {
    return {_document, pugi::xml_node(_node).append_child(name.CString()).internal_object()};
}

void XmlElement::SetAttribute(const String& name, const String& value) {
    pugi::xml_node node(_node);
    pugi::xml_attribute attribute = node.attribute(name.CString());
    if (!attribute) attribute = node.append_attribute(name.CString());
    attribute.set_value(value.CString());
}

} // namespace Engine
