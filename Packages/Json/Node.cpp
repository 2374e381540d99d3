#include "Json/Node.h"

#include "Json/Lexer.h"
#include "Json/Writer.h"
#include "Text/Parse.h"

namespace Kvd::JSON {

namespace {

class NodeReader {
public:
    explicit NodeReader(std::string_view json) : _lexer(json) {}

    Node ReadAll() {
        Node node = Read();
        _lexer.Finish();
        return node;
    }

private:
    Node Read() {
        switch (_lexer.Peek()) {
        case '{': return ReadMembers();
        case '[': return ReadItems();
        case '"': return String(_lexer.Text());
        default: return ReadWord();
        }
    }

    Node ReadMembers() {
        NodeMap members;
        _lexer.Open('{');
        while (_lexer.Next('}')) {
            String name = ReadName();
            _lexer.Colon();
            members.Add(std::move(name), Read());
        }
        return members;
    }

    Node ReadItems() {
        NodeList items;
        _lexer.Open('[');
        while (_lexer.Next(']')) items.Add(Read());
        return items;
    }

    Node ReadWord() {
        const std::string_view word = _lexer.Text();
        if (word == "null") return {};
        if (word == "true" || word == "false") return word == "true";
        if (const auto number = TryParse<int64_t>(word)) return *number;
        return String(word);
    }

    // The same names come again and again: they share their text.
    String ReadName() {
        // Ids were objects once, also as names.
        if (_lexer.Peek() == '{') return Engine::ToText(Read()["creationIndex"].Integer());
        const std::string_view name = _lexer.Text();
        if (const String* known = _names.Find(name)) return *known;
        return _names.Add(name, name);
    }

    Lexer _lexer;
    Map<String, String> _names;
};

void Append(std::string& json, const Node& node);

// Ids stand without quotes, as the codec has them.
void AppendName(std::string& json, const String& name) {
    if (TryParse<int32_t>(name))
        json.append(name);
    else
        json.append(Writer::Quote(name));
    json.push_back(':');
}

template<class Range, class Item>
void AppendAll(std::string& json, std::string_view brackets, const Range& range, Item item) {
    json.push_back(brackets[0]);
    for (const auto& one : range) {
        if (json.back() != brackets[0]) json.push_back(',');
        item(one);
    }
    json.push_back(brackets[1]);
}

void Append(std::string& json, const Node& node) {
    if (node.IsNull())
        json.append("null");
    else if (node.Is<bool>())
        json.append(node.Bool() ? "true" : "false");
    else if (node.Is<int64_t>())
        json.append(NumberText(node.Integer()));
    else if (node.Is<String>())
        json.append(Writer::Quote(node.Text()));
    else if (node.Is<NodeList>())
        AppendAll(json, "[]", node.Items(), [&](const Node& item) { Append(json, item); });
    else
        AppendAll(json, "{}", node.Members(), [&](const auto& member) {
            AppendName(json, member.key);
            Append(json, member.value);
        });
}

} // namespace

Node Node::Clone() const {
    if (Is<NodeList>()) {
        NodeList items;
        items.Reserve(Items().Count());
        for (const Node& item : Items()) items.Add(item.Clone());
        return items;
    }
    if (Is<NodeMap>()) {
        NodeMap members;
        members.Reserve(Members().Count());
        for (const auto& [name, member] : Members()) members.Add(name, member.Clone());
        return members;
    }
    if (Is<String>()) return Text();
    if (Is<int64_t>()) return Integer();
    return Is<bool>() ? Node(Bool()) : Node();
}

bool operator==(const Node& a, const Node& b) {
    if (a._value.index() != b._value.index()) return false;
    if (a.Is<NodeList>()) return std::ranges::equal(a.Items(), b.Items());
    if (a.Is<NodeMap>())
        return a.Members().Count() == b.Members().Count() && std::ranges::all_of(a.Members(), [&](const auto& member) {
            const Node* other = b.Members().Find(member.key);
            return other && member.value == *other;
        });
    if (a.Is<String>()) return a.Text() == b.Text();
    if (a.Is<int64_t>()) return a.Integer() == b.Integer();
    return a.IsNull() || a.Bool() == b.Bool();
}

Node Node::Parse(std::string_view json) { return NodeReader(json).ReadAll(); }

std::string Node::ToJson() const {
    std::string json;
    Append(json, *this);
    return json;
}

void Node::ThrowOther() const {
    throw InvalidCastException("Something else was expected than " + String(ToJson().substr(0, 100)) + ".");
}

} // namespace Kvd::JSON
