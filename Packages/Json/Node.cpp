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

    // The same names come again and again and share their text; ids don't.
    String ReadName() {
        // Ids were objects once, also as names.
        if (_lexer.Peek() == '{') return Engine::ToText(Read()["creationIndex"].Integer());
        const std::string_view name = _lexer.Text();
        if (!name.empty() && IsDigit(name[0])) return name;
        if (const String* known = _names.Find(name)) return *known;
        return _names.Add(name, name);
    }

    Lexer _lexer;
    Map<String, String> _names;
};

class NodeWriter {
public:
    std::string WriteAll(const Node& node) {
        Write(node);
        return _json.Text();
    }

private:
    void Write(const Node& node) {
        if (node.IsNull())
            _json.Append("null");
        else if (node.Is<bool>())
            _json.Append(node.Bool() ? "true" : "false");
        else if (node.Is<int64_t>())
            _json.Append(NumberText(node.Integer()));
        else if (node.Is<String>())
            Writer::Quote(node.Text(), _json);
        else if (node.Is<NodeList>())
            WriteItems("[]", node.Items(), [&](const Node& item) { Write(item); });
        else
            WriteItems("{}", node.Members(), [&](const auto& member) {
                WriteName(member.key);
                Write(member.value);
            });
    }

    template<class Range, class F> void WriteItems(std::string_view brackets, const Range& range, F write) {
        char before = brackets[0];
        for (const auto& item : range) {
            _json.Append(std::exchange(before, ','));
            write(item);
        }
        if (range.IsEmpty()) _json.Append(before);
        _json.Append(brackets[1]);
    }

    // Ids stand without quotes, as the codec has them.
    void WriteName(std::string_view name) {
        if (!name.empty() && IsDigit(name[0]) && TryParse<int32_t>(name))
            _json.Append(name);
        else
            Writer::Quote(name, _json);
        _json.Append(':');
    }

    TextBuffer _json;
};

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

std::string Node::ToJson() const { return NodeWriter().WriteAll(*this); }

void Node::ThrowOther() const {
    throw InvalidCastException("Something else was expected than " + String(ToJson().substr(0, 100)) + ".");
}

} // namespace Kvd::JSON
