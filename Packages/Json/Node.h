#pragma once
#include "Types/List.h"
#include "Types/Map.h"

namespace Kvd::JSON {

class Node;
using NodeList = List<Node>;
using NodeMap = Map<String, Node>;

// Any JSON value, for texts whose types are not known. What is written without quotes and is neither an integer nor a
// truth value is a text here, such as 2.5. It is moved, or copied by Clone().
class Node {
public:
    Node() = default;
    Node(std::nullptr_t) {}
    template<std::integral T> Node(T value) {
        if constexpr (std::same_as<T, bool>)
            _value = value;
        else
            _value = int64_t{value};
    }
    Node(String text) {
        if (!text.IsNull()) _value = std::move(text);
    }
    template<TextLike T> Node(const T& text) : Node(String(text)) {}
    Node(NodeList items) : _value(std::move(items)) {}
    Node(NodeMap members) : _value(std::move(members)) {}

    Node Clone() const;

    bool IsNull() const { return Is<std::monostate>(); }
    // Does the node hold a T? T is bool, int64_t, String, NodeList or NodeMap.
    template<class T> bool Is() const { return std::holds_alternative<T>(_value); }

    // What it holds; an error when that is something else.
    bool Bool() const { return Get<bool>(); }
    int64_t Integer() const { return Get<int64_t>(); }
    const String& Text() const { return Get<String>(); }
    const NodeList& Items() const { return Get<NodeList>(); }
    NodeList& Items() { return const_cast<NodeList&>(Get<NodeList>()); }
    const NodeMap& Members() const { return Get<NodeMap>(); }
    NodeMap& Members() { return const_cast<NodeMap&>(Get<NodeMap>()); }

    // The member of this name; an error when there is none.
    const Node& operator[](std::string_view name) const { return Members().Get(name); }
    Node& operator[](std::string_view name) { return Members().Get(name); }

    // Members may stand in any order.
    friend bool operator==(const Node& a, const Node& b);

    static Node Parse(std::string_view json);
    std::string ToJson() const;

private:
    template<class T> const T& Get() const {
        if (const T* value = std::get_if<T>(&_value)) return *value;
        ThrowOther();
    }
    [[noreturn]] void ThrowOther() const;

    std::variant<std::monostate, bool, int64_t, String, NodeList, NodeMap> _value;
};

// Removes the entries for which the test holds.
template<class Test> void RemoveIf(NodeMap& entries, Test test) {
    List<String> names;
    for (auto& [name, value] : entries)
        if (test(name, value)) names.Add(name);
    for (const String& name : names) entries.Remove(name);
}

} // namespace Kvd::JSON
